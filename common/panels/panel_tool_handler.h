// What every side panel of the plug-in has in common.
#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "platform/interface/types.h"
#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Registers one side panel with the host and answers its callbacks. The application makes one handler for each panel.
class IPanelToolHandler {
 public:
  IPanelToolHandler() = default;
  IPanelToolHandler(const IPanelToolHandler&) = delete;
  IPanelToolHandler& operator=(const IPanelToolHandler&) = delete;
  virtual ~IPanelToolHandler() = default;

  virtual bool Register() = 0;
  /// Takes the panel back from the host, which calls nothing of it afterwards.
  bool Unregister();
  /// Brings the document's view in step with the document. 0 when that is done, or when there was nothing to do.
  virtual uint32_t RefreshDocument(QN_Document*) { return 0; }

 protected:
  QN_Panel* panel_ = nullptr;
};

/// What a panel shows of one document. It is made when somebody first needs it, and dropped when the document closes.
/// Code that lets the user act holds it meanwhile.
class IPanelView {
 public:
  virtual ~IPanelView() = default;

  /// Called when the view was made and its handler can find it. `command` is the name of the panel.
  virtual void CreateInPanel(const char* /*command*/) {}
  /// Null while the view has no window.
  virtual HWND GetWindow() = 0;
  /// Prepares the view for being shown. False when there is nothing to show: the panel stays hidden.
  virtual bool ShowInPanel() = 0;
  /// Called when the window has got its place in the panel.
  virtual void UpdateInPanel() {}
  virtual void HideInPanel() {}
};

/// What the host writes on and beside a panel. Texts are translation keys.
struct PanelLabels {
  /// The name of the command that shows the panel.
  const char* command;
  const char16_t* title;
  const char16_t* description;
  const char16_t* menuText;
  /// The names of the panel's icon in the host's skins, for the sizes 16, 24 and 32.
  std::array<const char16_t*, 3> icons;
};

/// A panel with a view for each document. Derived handlers say what stands on it and make the views.
///
///   class CTagReportPanelToolHandler : public CPanelToolHandler<CTagReportPanelView> { ... };
class PanelToolHandlerBody : public IPanelToolHandler {
 public:
  explicit PanelToolHandlerBody(const PanelLabels& labels) : labels_(labels) {}

  bool Register() override;
  /// Brings the panel up in the document's window, with the focus.
  void Show(QN_Document* document) const;

 protected:
  virtual std::shared_ptr<IPanelView> MakeView(QPD_Document* document, HWND parent) = 0;
  /// The document's view. Null when the document's window does not have the panel, and when there is no view yet unless
  /// `create` is set.
  std::shared_ptr<IPanelView> FindPanelView(QPD_Document* document, bool create);

 private:
  // The host's callbacks
  void AddDocument(QPD_Document* document, HWND parent);
  void RemoveDocument(QPD_Document* document);
  HWND GetViewWindow(QPD_Document* document);
  HWND ShowView(QPD_Document* document);
  void UpdateView(QPD_Document* document);
  void HideView(QPD_Document* document);
  int MoveFocus(bool backwards);

  PanelLabels labels_;
};

template <typename View>
class CPanelToolHandler : public PanelToolHandlerBody {
 public:
  using PanelToolHandlerBody::PanelToolHandlerBody;

  /// The document's view; see `FindPanelView`.
  std::shared_ptr<View> FindView(QPD_Document* document, bool create = false) {
    return std::static_pointer_cast<View>(FindPanelView(document, create));
  }
};

}  // namespace accessibility_plugin
