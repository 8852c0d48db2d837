// A row of buttons with images. Its owner makes it and its window.
#pragma once

#include <vector>

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/image.h"

namespace Kivra {

class KIVRA_API ToolBar : public BaseGUIObject {
 public:
  ToolBar() : BaseGUIObject(GUIType::kToolBar, nullptr) {}
  ~ToolBar() override;

  /// Makes the window inside the parent's, behind its controls in the tab order. False when the parent has none.
  bool Create(BaseGUIObject* parent);

  /// Style bits to take away and to add.
  void SetStyle(uint32_t, uint32_t) {}

  // Buttons, numbered from 0. Calls for a button that is not there do nothing.
  int AddItem(Image image, const std::u16string& text, std::function<void()> action, uint32_t style = 0);
  int GetCount() const { return static_cast<int>(items_.size()); }
  void SetItemImage(int index, Image image);
  void SetItemToolTip(int index, const std::u16string& tip);
  void SetItemWidth(int index, int width);
  void EnableItem(int index, bool enable);
  bool IsItemEnabled(int index) const;
  const Image& GetItemImage(int index) const;
  std::u16string GetItemToolTip(int index) const;
  /// The place of the button in the tool bar's own coordinates.
  Rect GetItemRect(int index) const;

  /// The button that the keyboard acts on; -1 for none.
  int GetHotItem() const { return hot_; }
  void SetHotItem(int index) { hot_ = index; }

  /// Clicks a button as a user does. Does nothing while it is disabled.
  void ClickItem(int index);
  bool WantsReturn() const override { return true; }

 protected:
  bool OnEvent(Event& event) override;

 private:
  struct Item {
    Image image;
    std::u16string text;
    std::u16string toolTip;
    std::shared_ptr<std::function<void()>> action;
    uint32_t style;
    int width;
    bool isEnabled = true;
  };

  Item* Find(int index);
  const Item* Find(int index) const;
  int HitTest(Point point) const;

  std::vector<Item> items_;
  int hot_ = -1;
};

}  // namespace Kivra
