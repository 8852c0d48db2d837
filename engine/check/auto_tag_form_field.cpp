#include "engine/check/auto_tag_form_field.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <vector>

#include "engine/content/artifact_marker.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/tagged_prints.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Returns the widgets that the structure does not know, in the order of the page's annotations.
std::vector<QPD_Dictionary*> FindUntaggedWidgets(IInnerTagTree& tree, QPD_Dictionary* page) {
  std::vector<QPD_Dictionary*> widgets;
  QPD_Array* annotations = PDFDictionaryGetArray(page, "Annots");
  const int count = PDFArrayGetCount(annotations);
  for (int i = 0; i < count; ++i) {
    QPD_Dictionary* annotation = PDFArrayGetDict(annotations, i);
    if (IsWidgetAnnotation(annotation) && !tree.FindAnnotRefRaw(page, annotation)) widgets.push_back(annotation);
  }
  return widgets;
}

/// Makes the frames that are printed of the widgets artifacts. Returns the words, such as those on a button, by the
/// widget.
std::multimap<QPD_Dictionary*, PageObjectLocation> SilenceFrames(CTagTree& tree, QPD_Page* page,
                                                                 const std::vector<QPD_Dictionary*>& widgets) {
  std::multimap<QPD_Dictionary*, PageObjectLocation> words;
  ContentItemsEdit edit(tree.GetDocument());
  ArtifactMarkers markers(edit, MarkItem("Artifact", nullptr));
  for (const auto& [widget, print] : FindTaggedPrints(tree, page)) {
    if (std::ranges::find(widgets, widget) == widgets.end()) continue;
    if (PageObjectGetType(GetObjectAtLocation(print)) == kPageObjectText)
      words.emplace(widget, print);
    else
      markers.Get(page, print.list).Choose(print.position, 0);
  }
  if (markers.Run()) edit.DeleteUnusedReferences();
  return words;
}

bool TagWidgets(CTagTree& tree, QPD_Page* page, const std::vector<QPD_Dictionary*>& widgets) {
  if (!page) return false;
  QPD_Dictionary* pageDict = PDFPageGetDict(page);
  const std::multimap<QPD_Dictionary*, PageObjectLocation> words = SilenceFrames(tree, page, widgets);
  bool all = true;
  PlaceAnnotations(tree, page, widgets, [&](QPD_Dictionary* widget, const TagNodeInsertPos& place) {
    // A damaged page can list a widget twice.
    if (tree.FindAnnotRefRaw(pageDict, widget)) return;
    const ITagTree::Node element = tree.CreateNode({{place.parent, place.anchor, pageDict}, u"", u"Form"});
    if (!element || !tree.CreateAnnotRefNode({element, nullptr, pageDict}, widget)) {
      all = false;
      return;
    }
    const auto [first, end] = words.equal_range(widget);
    for (const auto& [_, word] : std::ranges::subrange(first, end))
      tree.MergeNodesInto(tree.FindObjectContentRefRaw(pageDict, word.list, GetObjectAtLocation(word)), element,
                          element->GetLastChild());
  });
  return all;
}

}  // namespace

bool CPDF_AutoTagFormField::TagFormFields() {
  const auto tree = FindTagTree(document_);
  if (!tree) return false;
  const EditScope edit(document_);
  bool all = true;
  const int count = PDFDocumentGetPageCount(document_);
  for (int i = 0; i < count; ++i) {
    const std::vector<QPD_Dictionary*> widgets = FindUntaggedWidgets(*tree, PDFDocumentGetPage(document_, i));
    if (!widgets.empty()) all &= TagWidgets(*tree, GetProviderProxy()->GetPageProxy(document_, i).GetPage(), widgets);
  }
  return all;
}

bool CPDF_AutoTagFormField::HasUntaggedFormFields() {
  const auto tree = FindTagTree(document_);
  const int count = tree ? PDFDocumentGetPageCount(document_) : 0;
  for (int i = 0; i < count; ++i)
    if (!FindUntaggedWidgets(*tree, PDFDocumentGetPage(document_, i)).empty()) return true;
  return false;
}

}  // namespace lumarch
