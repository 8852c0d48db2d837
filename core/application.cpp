/*
 * Keeps the plug-in's single application object and hands out what it owns. Controllers and
 * modeless dialogs appear on first use and are then shared, while panels and tools exist only
 * between `Init` and `Cleanup`. Methods that make or close a dialog switch the MFC module state
 * first, so that MFC works with this library's resources. `DrawingTarget` lends the engine a
 * device context through the provider for the length of a scope.
 */
#include "core/application.h"

#include "common/document_access.h"
#include "core/content_event_handler.h"
#include "core/provider.h"
#include "engine/content/content_mgr.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/records.h"
#include "ui/checker/accessibility_auto_tag.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/accessible_fix.h"
#include "ui/checker/check_panel.h"
#include "ui/checker/report_panel.h"
#include "ui/content/content_panel.h"
#include "ui/content/element_finder.h"
#include "ui/content/element_finder_tool.h"
#include "ui/export/export.h"
#include "ui/order/order_panel.h"
#include "ui/order/reading_order_area_tool_handler.h"
#include "ui/order/reading_order_dialog.h"
#include "ui/order/reading_order_tool_handler.h"
#include "ui/properties/property_sheet.h"
#include "ui/table/table_editor_tool_handler.h"
#include "ui/tags/tag_panel.h"

namespace accessibility_plugin {

// Built while the library loads. The constructor registers nothing, since the host is first
// addressed in `Init`.
CAccessibilityApp theApp;

// Constructor and destructor are defined here because a `unique_ptr` cannot delete an incomplete
// type, and the header only names the record behind `documentEvents_`.
CAccessibilityApp::CAccessibilityApp() = default;
CAccessibilityApp::~CAccessibilityApp() = default;

// Answers the same object until `Cleanup` drops it; a later call then makes a new one. A caller
// that still holds the old pointer keeps that object alive. The two getters below work alike.
std::shared_ptr<CAccessibilityCheck> CAccessibilityApp::GetCheck() {
  if (!check_) check_ = std::make_shared<CAccessibilityCheck>();
  return check_;
}

std::shared_ptr<CAccessibilityAutoTag> CAccessibilityApp::GetAutoTag() {
  if (!autoTag_) autoTag_ = std::make_shared<CAccessibilityAutoTag>();
  return autoTag_;
}

std::shared_ptr<CAccessibility_AccessibleFix> CAccessibilityApp::GetAccessibleFix() {
  if (!accessibleFix_) accessibleFix_ = std::make_shared<CAccessibility_AccessibleFix>();
  return accessibleFix_;
}

// Call this only between `Init` and `Cleanup`, as `tagPanel_` is used without a test.
std::shared_ptr<CTagPanelView> CAccessibilityApp::GetTagPanelView(QN_Document* document) {
  return tagPanel_->FindView(document ? DocumentGetPDFDocument(document) : GetActivePdfDocument());
}

void CAccessibilityApp::ShowPropertySheet(const PropertySheetRequest& request) {
  AFX_MAINTAIN_STATE2 state;
  // With no sheet, `kReset` and `kUpdate` requests fall through without effect. Event handlers can
  // therefore send them at every page change without opening a window.
  if (!propertySheet_ && request.kind == PropertySheetRequest::kShow) {
    propertySheet_ = std::make_shared<CDlgPropertySheet>(AppGetMainFrame());
    propertySheet_->Open(false);
  }
  if (propertySheet_) propertySheet_->UpdateFromSelection(request);
}

void CAccessibilityApp::RefreshPropertySheet() {
  ShowPropertySheet({PropertySheetRequest::kReset, PropertySheetRequest::kContentPanel});
  ShowPropertySheet({PropertySheetRequest::kReset, PropertySheetRequest::kTagsPanel});
}

void CAccessibilityApp::DestroyPropertySheetOf(QN_Window* parent) {
  AFX_MAINTAIN_STATE2 state;
  // Only the window that is the sheet's own parent takes the sheet along; the end of another
  // window, or a null parent, changes nothing.
  if (parent && propertySheet_ && propertySheet_->GetParentWindow() == parent) propertySheet_.reset();
}

std::shared_ptr<CDlgReadingOrder> CAccessibilityApp::GetReadingOrderDialog(bool create) {
  AFX_MAINTAIN_STATE2 state;
  if (!readingOrderDialog_ && create) {
    readingOrderDialog_ = std::make_shared<CDlgReadingOrder>(AppGetMainFrame());
    readingOrderDialog_->Open(false);
  }
  return readingOrderDialog_;
}

// The member is emptied before `Close` runs, so whoever asks for the dialog while it closes gets
// an empty pointer.
void CAccessibilityApp::DestroyReadingOrderDialog() {
  AFX_MAINTAIN_STATE2 state;
  // The window closes now, even when somebody else still holds the dialog.
  if (const auto dialog = std::exchange(readingOrderDialog_, nullptr)) dialog->Close();
}

void CAccessibilityApp::ShowReadingOrderDialog() {
  if (!GetVisibleReadingOrderDialog()) GetReadingOrderDialog(true)->ShowDialog(true);
}

void CAccessibilityApp::ShowElementFinder() {
  AFX_MAINTAIN_STATE2 state;
  // `GetElementFinder` also drops a finder whose window is gone. One that the user closed is thus
  // replaced here, while one that still has its window is reused.
  if (!GetElementFinder()) {
    elementFinder_ = std::make_shared<CDlg_ElementFinder>();
    elementFinder_->Open(false);
  }
  elementFinder_->ShowAnew();
}

std::shared_ptr<CDlg_ElementFinder> CAccessibilityApp::GetElementFinder() {
  if (elementFinder_ && !elementFinder_->HasWindow()) elementFinder_.reset();
  return elementFinder_;
}

std::vector<std::shared_ptr<Kivra::Dialog>> CAccessibilityApp::GetFloatingDialogs() {
  return {readingOrderDialog_, GetElementFinder(), propertySheet_};
}

// The destructor sets both values to null and does not bring back former ones. Do not nest these
// scopes: the end of the inner one would leave the outer one without a target.
DrawingTarget::DrawingTarget(HDC deviceContext, QPD_RenderDevice* device) {
  theApp.GetProvider()->SetDrawingTarget(deviceContext, device);
}

DrawingTarget::~DrawingTarget() { theApp.GetProvider()->SetDrawingTarget(nullptr, nullptr); }

lumarch::IPDF_Order* GetDocumentOrder(QPD_Document* document) {
  const auto content = lumarch::GetContentMgr().GetDocContent(document, true);
  return content ? content->GetOrder() : nullptr;
}

}  // namespace accessibility_plugin
