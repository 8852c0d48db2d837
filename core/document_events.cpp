/*
 * Binds the host's document events to the panels, tools, finder and application object. A save
 * first flushes noted pages, a reload rebuilds everything drawn from the structure, and a switch
 * of documents or page views clears what belonged to the former one. Annotation events go on to
 * the functions that follow annotations and, for form fields, update the remembered tag state. The
 * handlers use panels and tools without a test, so they rely on a finished `Init`; the finder may
 * be absent and is tested each time.
 */
#include "core/document_events.h"

#include "common/drawing/highlights.h"
#include "common/theme/theme_listeners.h"
#include "core/annotation_changes.h"
#include "core/event_procedure.h"
#include "engine/content/content_mgr.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/annotation.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/records.h"
#include "platform/interface/view.h"
#include "ui/checker/check_panel.h"
#include "ui/checker/fix_steps.h"
#include "ui/content/element_finder.h"
#include "ui/order/order_changes.h"
#include "ui/order/order_overlay.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/properties/property_sheet_request.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

namespace {

void OnDocFlushPages(QN_Document* document) {
  lumarch::DropLostHeaders(DocumentGetPDFDocument(document));
  // `MarkPageModified` only notes pages. They are written here, before the save, or the file would
  // get their former content.
  theApp.FlushModifiedPages(document);
}

// `ForgetDocument` lets the finder and the tools release the document before it drops the
// document's record.
void OnDocClosing(QN_Document* document) { theApp.ForgetDocument(document); }

void OnDocRefreshTagsView(QN_Document* document) {
  if (!document) return;
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  // The order matters: the table editor leaves before the tag tree is released, the content items
  // are reloaded next, and the panels and the check come after that, so that they work on the new
  // structure.
  theApp.GetTableEditorToolHandler()->LeaveOnChange(pdfDocument);
  // The structure may be another one now.
  lumarch::GetTagTreeManager().ReleaseTagTree(pdfDocument);
  lumarch::ReloadContentItems(pdfDocument);
  NoteOrderOfDocumentChanged(document);
  theApp.GetTagPanel()->RefreshDocument(document);
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResultOf(document);
  CheckAfterReload(document);
}

void OnDocRefreshPermissionRule(QN_Document* document) {
  // A change of security touches only the extraction rule. Without a view in the check panel there
  // is no state to refresh.
  if (const auto view = theApp.GetCheckPanel()->FindView(DocumentGetPDFDocument(document)))
    view->RefreshRuleState(kExtractionRule);
}

void OnDocDrawView(QN_DocView* view, HDC deviceContext) {
  DrawReadingOrderOverlay(view, deviceContext);
  // Drawn after the reading order overlay, so the finder's highlight lies on top where both meet.
  if (const auto finder = theApp.GetElementFinder()) finder->DrawHighlight(view, deviceContext);
}

// Highlights and search results refer to places in the document. After pages are renumbered or
// content is replaced these may be wrong, so both events clear them.
void OnPlacesChanged() { CGeneralUtils::ClearHighlightsAndSearch(); }

int OnContentReplaced() {
  OnPlacesChanged();
  return 0;
}

void OnFinderSuspend() {
  if (const auto finder = theApp.GetElementFinder()) finder->Suspend();
}

void OnFinderResume() {
  if (const auto finder = theApp.GetElementFinder()) finder->Resume();
}

/// Whether the highlights stay when another page view is shown: those of the Order panel and its tool belong to no view
/// in particular.
bool KeepsHighlights(QN_PageView* pageView) {
  QN_Document* document = PageViewGetDocument(pageView);
  // The document needs a view in the Order panel in any case, and besides that either the panel is
  // shown or the reading order tool is current. With the tool current but no such view, the
  // highlights go.
  return theApp.GetOrderPanel()->FindView(DocumentGetPDFDocument(document)) &&
         (CReadingOrderPanelToolHandler::IsShown(document) || theApp.GetReadingOrderTool()->IsCurrent());
}

int OnPageViewChanged(QN_PageView* pageView) {
  if (const auto finder = theApp.GetElementFinder()) finder->OnPageViewChanged();
  if (!KeepsHighlights(pageView)) CGeneralUtils::ClearHighlights();
  theApp.RefreshPropertySheet();
  return 0;
}

void OnDocViewActivated(QN_Document* document) {
  if (!document) return;
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  if (const auto finder = theApp.GetElementFinder()) finder->OnDocumentActivated(document);
  // `OnDocViewDeactivated` empties both pages of the sheet, so the Tags page is brought up to date
  // here. The request never makes a sheet.
  theApp.ShowPropertySheet({PropertySheetRequest::kUpdate, PropertySheetRequest::kTagsPanel});
  NotifyThemeListeners(pdfDocument);
}

// Clears highlights, finder result, selection and areas, makes the tools give way and closes the
// dialog. The sheet is emptied last, after the steps that could still have changed what it shows.
void OnDocViewDeactivated(QN_Document* document) {
  CGeneralUtils::ClearHighlights();
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResultOf(document);
  theApp.GetReadingOrderTool()->ClearSelection();
  theApp.GetAreaTool()->ClearAreas();
  theApp.GetReadingOrderTool()->LeaveForHand();
  theApp.GetTableEditorToolHandler()->LeaveForHand();
  theApp.DestroyReadingOrderDialog();
  theApp.RefreshPropertySheet();
}

void NoteFormFieldChange(QN_Document* document, QN_Annot* annotation) {
  if (annotation && AnnotIsFormField(annotation)) theApp.UpdateFormTagState(kFormFieldsChanged, document);
}

// Annotations of another kind are ignored altogether, form state included. The structure is
// followed first, since that needs the annotation while it is still on its page.
void OnAnnotRemoved(QN_Document* document, QN_Annot* annotation, int kind) {
  if (kind != kAnnotationOnPage) return;
  FollowAnnotationRemoved(annotation);
  NoteFormFieldChange(document, annotation);
}

// The form state is left alone here: a new form field is reported through the callback object made
// at startup, which sets `kFormFieldsUntagged`.
void OnAnnotAdded(QN_Document*, QN_Annot* annotation, int kind) {
  if (kind == kAnnotationOnPage) FollowAnnotationAdded(annotation);
}

// The annotation already stands on its new page, so the former one has to be passed along.
void OnAnnotMoved(QN_Document* document, QN_Annot* annotation, QN_Page* formerPage) {
  NoteFormFieldChange(document, annotation);
  FollowAnnotationMoved(annotation, formerPage);
}

}  // namespace

std::unique_ptr<_qn_doc_event_callbacks_> RegisterDocumentEvents() {
  auto events = std::make_unique<_qn_doc_event_callbacks_>();
  events->beforeSave = kOnEvent<OnDocFlushPages>;
  events->closing = kOnEvent<OnDocClosing>;
  events->reloaded = kOnEvent<OnDocRefreshTagsView>;
  events->securityChanged = kOnEvent<OnDocRefreshPermissionRule>;
  events->viewPainted = kOnEvent<OnDocDrawView>;
  events->pagesRenumbered = kOnEvent<OnPlacesChanged>;
  events->suspended = kOnEvent<OnFinderSuspend>;
  events->resumed = kOnEvent<OnFinderResume>;
  events->pageViewChanged = kOnEvent<OnPageViewChanged>;
  events->contentReplaced = kOnEvent<OnContentReplaced>;
  events->activated = kOnEvent<OnDocViewActivated>;
  events->deactivated = kOnEvent<OnDocViewDeactivated>;
  events->annotationRemoved = kOnEvent<OnAnnotRemoved>;
  events->annotationAdded = kOnEvent<OnAnnotAdded>;
  events->annotationMoved = kOnEvent<OnAnnotMoved>;
  // A refusal by the host gives null, by which `RegisterEvents` knows to try again at the next
  // `Init`. Otherwise the caller owns the record and keeps it until `Cleanup`.
  if (!AppRegisterDocEventCallbacks(events.get())) events.reset();
  return events;
}

}  // namespace accessibility_plugin
