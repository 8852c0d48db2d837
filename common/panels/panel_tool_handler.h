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
  /// The host calls nothing of the panel afterwards.
  bool Unregister();
  /// Brings the document's view in step with the document. 0: done, or nothing to do.
  virtual uint32_t RefreshDocument(QN_Document*) { return 0; }

 protected:
  QN_Panel* panel_ = nullptr;
};

/// What a panel shows of one document. Made when somebody first needs it and let go when the document closes; whoever
/// lets the user act holds it meanwhile.
class IPanelView {
 public:
  virtual ~IPanelView() = default;

  /// The view was made, and its handler finds it from now on. `command` is the name of the panel.
  virtual void CreateInPanel(const char* /*command*/) {}
  /// Null while the view has no window.
  virtual HWND GetWindow() = 0;
  /// The panel comes up with this view. False when there is nothing to show: the panel stays hidden.
  virtual bool ShowInPanel() = 0;
  /// The window has got its place in the panel.
  virtual void UpdateInPanel() {}
  virtual void HideInPanel() {}
};

/// What the host writes on and beside a panel. Texts are translation keys.
struct PanelLabels {
  /// By which the panel is shown.
  const char* command;
  const char16_t* title;
  const char16_t* description;
  const char16_t* menuText;
  /// Skin names of the sizes 16, 24 and 32.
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
  /// Null for a document whose window does not have the panel, and for a view that nobody needed yet unless `create` is
  /// set.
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
