/*
 * Keeps the tags, the content tree and the reading order in step with annotations that are added,
 * removed or moved. Each entry point first gathers the annotation's page, document and dictionary,
 * and does nothing when these are incomplete or tracking is off. Adding and removing change the
 * tags and then the content. Moving keeps the tags and only corrects the page in the structure.
 */
#include "core/annotation_changes.h"

#include "core/application.h"
#include "engine/content/content_mgr.h"
#include "engine/document/running_edit.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/annotation.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "ui/order/order_changes.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

/// An annotation with everything around it; false when something of it is missing.
struct PlacedAnnotation {
  explicit PlacedAnnotation(QN_Annot* annotation) {
    page = AnnotGetPage(annotation);
    document = PageGetDocument(page);
    pdfDocument = DocumentGetPDFDocument(document);
    pdfAnnotation = pdfDocument ? AnnotGetPDFAnnot(annotation) : nullptr;
    dictionary = PDFAnnotGetDict(pdfAnnotation);
  }
  // The dictionary is the last link of the chain, so it is tested for all of them.
  explicit operator bool() const { return dictionary; }

  QN_Page* page;
  QN_Document* document;
  QPD_Document* pdfDocument;
  QPD_Annot* pdfAnnotation;
  QPD_Dictionary* dictionary;
};

/// Adds or removes the tags of an annotation. Form fields are left out: a command of their own tags them.
void SyncTags(const PlacedAnnotation& annotation, bool removed) {
  const auto view = theApp.GetTagPanel()->FindView(annotation.pdfDocument);
  // The tags are changed through the panel's view, so without a view of this document they are
  // left alone.
  if (!view || lumarch::IsWidgetAnnotation(annotation.dictionary)) return;
  // Held until the function ends, so that it spans the change of the tags.
  const lumarch::RunningEdit running(annotation.pdfDocument);
  view->AddAnnotationTags(annotation.dictionary, removed, PageGetPDFPage(annotation.page));
}

// The page is passed separately because a moved annotation already names its new page, while its
// old item has to be removed from the former one.
void SyncContent(const PlacedAnnotation& annotation, QN_Page* page, lumarch::ContentChange change) {
  const int pageIndex = PageGetIndex(page);
  const auto content = lumarch::GetContentMgr().GetDocContent(annotation.pdfDocument, false);
  const auto root = content ? content->GetRootItem() : nullptr;
  const auto pageItem = root ? root->GetChild(pageIndex) : nullptr;
  if (pageItem) content->SyncAnnotation(pageItem, annotation.pdfAnnotation, change);
  // The change of order is noted even when no content item was found for the page.
  NoteOrderOfPageChanged(annotation.document, pageIndex);
}

/// Writes the annotation's new page into the structure, which refers to an annotation together with its page.
void SetPageOfReference(const PlacedAnnotation& annotation, QN_Page* formerPage) {
  HostHolder<StructTreeRelease> tree(StructTreeOpen(annotation.pdfDocument, 0, 1));
  if (!tree) return;
  QPD_Dictionary* former = PDFPageGetDict(PageGetPDFPage(formerPage));
  // The structure still names the former page at this point, so the search has to use that one.
  QPD_ObjectRef* reference = StructTreeGetAnnotRef(tree, former, annotation.dictionary, 0);
  if (!reference) return;
  StructNodeSetPage(StructNodeFromObjectRef(reference), PDFPageGetDict(PageGetPDFPage(annotation.page)));
}

}  // namespace

void FollowAnnotationAdded(QN_Annot* annotation) {
  const PlacedAnnotation placed(annotation);
  if (!placed || !theApp.IsTrackingAnnotations()) return;
  SyncTags(placed, false);
  SyncContent(placed, placed.page, lumarch::kContentAdded);
}

void FollowAnnotationRemoved(QN_Annot* annotation) {
  const PlacedAnnotation placed(annotation);
  if (!placed || !theApp.IsTrackingAnnotations()) return;
  SyncTags(placed, true);
  SyncContent(placed, placed.page, lumarch::kContentRemoved);
}

void FollowAnnotationMoved(QN_Annot* annotation, QN_Page* formerPage) {
  const PlacedAnnotation placed(annotation);
  if (!placed || !formerPage || !theApp.IsTrackingAnnotations()) return;
  // This goes by the old page and rewrites the reference in place, so no tag is removed or added.
  SetPageOfReference(placed, formerPage);
  // A move from page 2 to page 5 removes the item under page 2, adds one under page 5 and notes a
  // changed order for both.
  SyncContent(placed, formerPage, lumarch::kContentRemoved);
  SyncContent(placed, placed.page, lumarch::kContentAdded);
}

}  // namespace accessibility_plugin
