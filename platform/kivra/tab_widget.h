// Pages of which one is shown at a time, each with a tab that brings it to the front.
#pragma once

#include <vector>

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/signal.h"

namespace Kivra {

class KIVRA_API TabWidget : public BaseGUIObject {
 public:
  explicit TabWidget(KIVObject* parent) : BaseGUIObject(GUIType::kTabWidget, parent) {}
  ~TabWidget() override;

  /// The page that came to the front, also when code brought it there.
  Signal<int> currentChanged;

  int GetCount() const { return static_cast<int>(tabs_.size()); }
  int GetCurrentIndex() const { return current_; }
  void SetCurrentIndex(int index);

  std::u16string GetTabText(int index) const;
  /// A disabled tab cannot be chosen by the user; its page stays as it is. The last argument is 0.
  void EnableTab(int index, bool enable, int zero = 0);
  bool IsTabEnabled(int index) const;
  /// Goes to the next tab, as Control and Tab do. False when there is no other tab to go to.
  bool PickNext();

 private:
  friend class Layout;

  struct Tab {
    std::u16string text;
    /// The window that the page's controls lie in.
    HWND page;
    bool isEnabled = true;
  };

  bool Has(int index) const { return index >= 0 && index < GetCount(); }

  std::vector<Tab> tabs_;
  int current_ = 0;
};

}  // namespace Kivra
