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

  /// A report that the plug-in wrote: its file follows the theme.
  void ShowOwnReport(const std::u16string& path);
  /// Any other HTML file. It is left as it is.
  void ShowFile(const std::u16string& path);
  void ShowNothing();

 protected:
  /// Brings the report up to date. False when the document must not be shown.
  virtual bool UpdateReport() { return true; }
  /// The user clicks a link: true when that is done with, so that the view stays where it is.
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
  /// What a foreign file is shown through.
  std::optional<PrivateFile> copy_;
  ThemeSubscription theme_;
};

/// Made anew from the last check's results each time the panel is shown.
class CCheckReportPanelView : public CReportPanelView {
 public:
  CCheckReportPanelView(QPD_Document* document, HWND parent) : CReportPanelView(document, parent, u"AccReport_Panel") {}

 protected:
  bool UpdateReport() override;
};

/// Its links lead to places in the document.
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
