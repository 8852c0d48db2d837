#include "core/document_events.h"

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "common/theme/theme_listeners.h"
#include "core/annotation_changes.h"
#include "core/event_procedure.h"
#include "engine/content/content_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/annotation.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/records.h"
#include "platform/interface/view.h"
#include "ui/checker/check_panel.h"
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

void OnBeforeSave(QN_Document* document) { theApp.FlushModifiedPages(document); }

void OnClosing(QN_Document* document) { theApp.ForgetDocument(document); }

void OnReloaded(QN_Document* document) {
  if (!document) return;
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  theApp.GetTableEditorToolHandler()->LeaveOnChange(pdfDocument);
  // The structure may be another one now.
  lumarch::GetTagTreeManager().ReleaseTagTree(pdfDocument);
  lumarch::ReloadContentItems(pdfDocument);
  NoteOrderOfDocumentChanged(document);
  theApp.GetTagPanel()->RefreshDocument(document);
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResultOf(document);
}

void OnSecurityChanged(QN_Document* document) {
  if (const auto view = theApp.GetCheckPanel()->FindView(DocumentGetPDFDocument(document)))
    view->RefreshRuleState(kExtractionRule);
}

void OnViewPainted(QN_DocView* view, HDC deviceContext) {
  DrawReadingOrderOverlay(view, deviceContext);
  if (const auto finder = theApp.GetElementFinder()) finder->DrawHighlight(view, deviceContext);
}

void OnPlacesChanged() { CGeneralUtils::ClearHighlights(true); }

int OnContentReplaced() {
  OnPlacesChanged();
  return 0;
}

void OnSuspended() {
  if (const auto finder = theApp.GetElementFinder()) finder->Suspend();
}

void OnResumed() {
  if (const auto finder = theApp.GetElementFinder()) finder->Resume();
}

/// The highlights of the Order panel and its tool belong to no page view in particular.
bool KeepsHighlights(QN_PageView* pageView) {
  QN_Document* document = PageViewGetDocument(pageView);
  return theApp.GetOrderPanel()->FindView(DocumentGetPDFDocument(document)) &&
         (CReadingOrderPanelToolHandler::IsShown(document) || theApp.GetReadingOrderTool()->IsCurrent());
}

int OnPageViewChanged(QN_PageView* pageView) {
  if (const auto finder = theApp.GetElementFinder()) finder->OnPageViewChanged();
  if (!KeepsHighlights(pageView)) CGeneralUtils::ClearHighlights(false);
  theApp.RefreshPropertySheet();
  return 0;
}

void OnActivated(QN_Document* document) {
  if (!document) return;
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  if (const auto finder = theApp.GetElementFinder()) finder->OnDocumentActivated(document);
  theApp.ShowPropertySheet({PropertySheetRequest::kUpdate, PropertySheetRequest::kTagsPanel});
  NotifyThemeListeners(pdfDocument);
}

void OnDeactivated(QN_Document* document) {
  CGeneralUtils::ClearHighlights(false);
  if (const auto finder = theApp.GetElementFinder()) finder->ClearResultOf(document);
  theApp.GetReadingOrderTool()->ClearSelection();
  theApp.GetAreaTool()->ClearAreas();
  theApp.GetReadingOrderTool()->LeaveForHand();
  theApp.DestroyReadingOrderDialog();
  theApp.RefreshPropertySheet();
}

void NoteFormFieldChange(QN_Document* document, QN_Annot* annotation) {
  if (annotation && AnnotIsFormField(annotation)) theApp.UpdateFormTagState(kFormFieldsChanged, document, true);
}

void OnAnnotationRemoved(QN_Document* document, QN_Annot* annotation, int kind) {
  if (kind != kAnnotationOnPage) return;
  FollowAnnotationRemoved(annotation);
  NoteFormFieldChange(document, annotation);
}

void OnAnnotationAdded(QN_Document*, QN_Annot* annotation, int kind) {
  if (kind == kAnnotationOnPage) FollowAnnotationAdded(annotation);
}

void OnAnnotationMoved(QN_Document* document, QN_Annot* annotation, QN_Page* formerPage) {
  NoteFormFieldChange(document, annotation);
  FollowAnnotationMoved(annotation, formerPage);
}

}  // namespace

std::unique_ptr<_qn_doc_event_callbacks_> RegisterDocumentEvents() {
  auto events = std::make_unique<_qn_doc_event_callbacks_>();
  events->beforeSave = kOnEvent<OnBeforeSave>;
  events->closing = kOnEvent<OnClosing>;
  events->reloaded = kOnEvent<OnReloaded>;
  events->securityChanged = kOnEvent<OnSecurityChanged>;
  events->viewPainted = kOnEvent<OnViewPainted>;
  events->pagesRenumbered = kOnEvent<OnPlacesChanged>;
  events->suspended = kOnEvent<OnSuspended>;
  events->resumed = kOnEvent<OnResumed>;
  events->pageViewChanged = kOnEvent<OnPageViewChanged>;
  events->contentReplaced = kOnEvent<OnContentReplaced>;
  events->activated = kOnEvent<OnActivated>;
  events->deactivated = kOnEvent<OnDeactivated>;
  events->annotationRemoved = kOnEvent<OnAnnotationRemoved>;
  events->annotationAdded = kOnEvent<OnAnnotationAdded>;
  events->annotationMoved = kOnEvent<OnAnnotationMoved>;
  if (!AppRegisterDocEventCallbacks(events.get())) events.reset();
  return events;
}

}  // namespace accessibility_plugin
