// The side panels that show HTML reports: of the check, and of automatic tagging.
#pragma once

#include <optional>
#include <string>

#include "common/panels/panel_tool_handler.h"
#include "common/private_file.h"
#include "common/theme/theme_listeners.h"
#include "platform/windows/mfc.h"
#include "ui/checker/themed_report.h"

namespace accessibility_plugin {

/// Shows the report of one document in the editor's theme. The window is made when the panel first shows it.
class CReportPanelView : public CWnd, public IPanelView {
 public:
  CReportPanelView(QPD_Document* document, HWND parent, const char16_t* windowClass);

  HWND GetWindow() override { return GetSafeHwnd(); }
  bool ShowInPanel() override;

  /// Shows a report that the plug-in wrote. Its file is written anew when the theme changes.
  void ShowOwnReport(const std::u16string& path);
  /// Shows any other HTML file, which is left as it is.
  void ShowFile(const std::u16string& path);
  void ShowNothing();

 protected:
  /// Called before the report is shown, to bring it up to date. False when the document must not be shown.
  virtual bool UpdateReport() { return true; }
  /// Called when the user clicks a link. True when the link was dealt with, so that the view stays where it is.
  virtual bool FollowLink(const std::u16string&) { return false; }

  QPD_Document* const document_;

 private:
  bool CreatePanelWindow();
  void ApplyTheme(bool dark);
  void ShowPage(const std::u16string& address);
  LRESULT WindowProc(UINT message, WPARAM wParam, LPARAM lParam) override;

  HWND parent_;
  const char16_t* windowClass_;
  ThemedReport report_;
  /// A copy of the foreign file that is shown.
  std::optional<PrivateFile> copy_;
  ThemeSubscription theme_;
};

/// The panel of the check's report, which is made anew from the results of the last check each time the panel is shown.
class CCheckReportPanelView : public CReportPanelView {
 public:
  CCheckReportPanelView(QPD_Document* document, HWND parent) : CReportPanelView(document, parent, u"AccReport_Panel") {}

 protected:
  bool UpdateReport() override;
};

/// The panel of the tag report. Its links lead to places in the document.
class CTagReportPanelView : public CReportPanelView {
 public:
  CTagReportPanelView(QPD_Document* document, HWND parent) : CReportPanelView(document, parent, u"TagReport_Panel") {}

 protected:
  bool FollowLink(const std::u16string& address) override;
};

class CCheckReportPanelToolHandler : public CPanelToolHandler<CCheckReportPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideReport";
  CCheckReportPanelToolHandler();

 protected:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

class CTagReportPanelToolHandler : public CPanelToolHandler<CTagReportPanelView> {
 public:
  static constexpr char kCommand[] = "ShowHideAuTagReort";
  CTagReportPanelToolHandler();

 protected:
  std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) override;
};

}  // namespace accessibility_plugin
