/*
 * Shows HTML reports in a child window that holds a web view. ShowInPanel creates the window when
 * there is none, then has UpdateReport choose the content. Each page goes through ShowPage, whose
 * callback hands clicked links to FollowLink before the web view follows them. `report_` remembers
 * the file on show, so that a change of theme can be applied to it and the page loaded again.
 */
#include "ui/checker/report_panel.h"

#include "common/document_access.h"
#include "common/drawing/highlights.h"
#include "core/application.h"
#include "platform/interface/document.h"
#include "platform/interface/html_view.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/theme.h"
#include "platform/windows/errors.h"
#include "platform/windows/files.h"
#include "ui/checker/accessibility_check.h"
#include "ui/checker/check_option.h"
#include "ui/checker/report_file.h"
#include "ui/checker/report_links.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kNoPage[] = u"about:blank";

}  // namespace

CReportPanelView::CReportPanelView(QPD_Document* document, HWND parent, const char16_t* windowClass)
    : document_(document),
      parent_(parent),
      windowClass_(windowClass),
      theme_(document, [this](bool dark) { ApplyTheme(dark); }) {}

void CReportPanelView::ApplyTheme(bool dark) {
  // Without an open report there is nothing to bring into the new theme.
  if (report_.GetPath().empty()) return;
  report_.Apply(dark);
  ShowPage(report_.GetPath());
}

bool CReportPanelView::ShowInPanel() { return (GetSafeHwnd() || CreatePanelWindow()) && UpdateReport(); }

bool CReportPanelView::CreatePanelWindow() {
  const WNDCLASSW windowClass{.lpszClassName = windowClass_};
  // Another panel may have registered the class before, which is no failure.
  if (!AfxRegisterClass(&windowClass) && GetLastError() != ERROR_CLASS_ALREADY_EXISTS) return false;
  constexpr UINT kControlId = 222;
  return CreateEx(0, windowClass_, u"", WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS, {0, 0, 300, 400}, FromHandle(parent_),
                  kControlId);
}

LRESULT CReportPanelView::WindowProc(UINT message, WPARAM wParam, LPARAM lParam) {
  // The base class goes first, because its result tells whether the creation succeeded: -1 for
  // WM_CREATE means that the window is about to be destroyed.
  const LRESULT result = CWnd::WindowProc(message, wParam, lParam);
  if (message == WM_CREATE && result != -1) {
    if (QN_Theme* theme = ThemeManagerGetCurrent()) ThemeApplyToWindow(theme, GetSafeHwnd());
  } else if (message == WM_SIZE) {
    // WM_SIZE packs the width into the low word and the height into the high one: 0x0190012C is
    // 300 wide and 400 high.
    HtmlViewResize(GetSafeHwnd(), LOWORD(lParam), HIWORD(lParam));
    HtmlViewShow(GetSafeHwnd(), 1);
  }
  return result;
}

void CReportPanelView::ShowPage(const std::u16string& address) {
  if (!GetSafeHwnd()) return;
  QN_HtmlViewCallbacks callbacks;
  // The callback captures nothing, so the view reaches it as client data.
  callbacks.clientData = this;
  callbacks.navigate = [](void* view, void*, const char16_t* written, bool* cancel) {
    // The web view may hand over angle brackets percent-encoded, while the markers that FollowLink
    // looks for have plain ones.
    const std::u16string link = ReplaceAll(ReplaceAll(written, u"%3C", u"<"), u"%3E", u">");
    // Cancelling keeps the report on show when the link was handled here.
    if (static_cast<CReportPanelView*>(view)->FollowLink(link)) *cancel = true;
  };
  HtmlViewNew(address.c_str(), GetSafeHwnd(), &callbacks);
}

void CReportPanelView::ShowOwnReport(const std::u16string& path) {
  report_.Open(path);
  // Comes after Open, which names the file, and before ShowPage, so that the page loads with the
  // theme applied.
  report_.Apply(IsDarkTheme());
  ShowPage(path);
}

// Works on a copy, so that applying a theme leaves the given file alone. The copy is created once
// and overwritten by later calls, which the `false` allows. When copying fails, the panel keeps
// what it shows.
void CReportPanelView::ShowFile(const std::u16string& path) {
  if (!copy_) copy_.emplace(u".html");
  if (CopyFileW(path.c_str(), copy_->GetPath().c_str(), false)) ShowOwnReport(copy_->GetPath());
}

void CReportPanelView::ShowNothing() {
  // Forgets the report first, otherwise the next change of theme would bring it back.
  report_ = {};
  ShowPage(kNoPage);
}

// False when the document is not shown or may not be read. Without results it returns true and
// leaves the panel as it is.
bool CCheckReportPanelView::UpdateReport() {
  CCheckOption options = LoadCheckOptions();
  options.document = FindShownDocument(document_);
  if (!options.document || DocumentGetRestrictionState(options.document) == kRestrictedFromReading) return false;
  const auto results = theApp.GetCheck()->GetResults(options.document);
  if (!results) return true;
  const std::u16string path = GetReportPath(options);
  if (options.createReport && WriteReport(*results, path)) {
    ShowOwnReport(path);
  } else {
    // Also reached when writing fails, so that an older report does not pass for the current one.
    ShowNothing();
  }
  return true;
}

bool CTagReportPanelView::FollowLink(const std::u16string& link) {
  if (link.find(kPlaceLink) != link.npos) {
    // A link with the marker counts as handled even when its numbers cannot be read, so the web
    // view does not try to open it.
    if (const auto place = ReadReportPlace(link)) CGeneralUtils::HighlightArea(place->pageIndex, place->rect);
    return true;
  }
  // Any other link is left to the web view.
  if (link.find(kReadingOrderLink) == link.npos) return false;
  theApp.ShowReadingOrderDialog();
  return true;
}

CCheckReportPanelToolHandler::CCheckReportPanelToolHandler()
    : CPanelToolHandler(
          {.command = kCommand,
           .title = u"IDS_STR_ACCREPORT_RIBBON_TITTLE",
           .description = u"IDS_STR_RIBBON_ACCREPORT_DES",
           .menuText = u"IDS_STR_REPORT_PANEL_MENU",
           .icons = {u"Ribbon_accessibility_Accessibility_Report_16", u"left_panel_accessibility_report_24",
                     u"Ribbon_accessibility_Accessibility_Report_32"}}) {}

std::shared_ptr<IPanelView> CCheckReportPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<CCheckReportPanelView>(document, parent);
}

CTagReportPanelToolHandler::CTagReportPanelToolHandler()
    : CPanelToolHandler({.command = kCommand,
                         .title = u"IDS_STR_TAGREPORT_PANEL_TITLE",
                         .description = u"IDS_STR_TAGDOC_RIBBON_DES",
                         .menuText = u"IDS_STR_RECOGNITION_PANEL_MENU",
                         .icons = {u"left_panel_recognition_report_16", u"left_panel_recognition_report_24",
                                   u"left_panel_recognition_report_32"}}) {}

std::shared_ptr<IPanelView> CTagReportPanelToolHandler::MakeView(QPD_Document* document, HWND parent) {
  return std::make_shared<CTagReportPanelView>(document, parent);
}

}  // namespace accessibility_plugin
