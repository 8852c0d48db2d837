// A push button, and what check boxes and radio buttons share with it.
#pragma once

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/image.h"
#include "platform/kivra/signal.h"

namespace Kivra {

/// Stands for a colour that is left to the skin.
inline constexpr uint32_t kNoColor = 0xFFFFFFFF;

class KIVRA_API Button : public BaseGUIObject {
 public:
  explicit Button(KIVObject* parent) : Button(GUIType::kButton, parent) {}
  ~Button() override;

  Signal<> clicked;

  const std::u16string& GetText() const { return text_; }
  void SetText(const std::u16string& text, bool redraw = true);
  /// The name that a screen reader says: the button's text, or the one that it had before an image took its place.
  const std::u16string& GetSpokenText() const { return spokenText_; }

  const Image& GetImage() const { return image_; }
  void SetImage(Image image) { image_ = std::move(image); }

  void SetBackgroundColor(const RGBColor&, bool redraw = true) {
    if (redraw) Repaint();
  }
  /// Sets one colour for each state: normal, under the pointer, pressed, disabled, with the focus.
  void SetBackgroundColor(const RGBColor& /*normal*/, const RGBColor& /*hot*/, const RGBColor& /*pressed*/,
                          const RGBColor& /*disabled*/, const RGBColor& /*focused*/) {}

  /// 1 when it is ticked, else 0. Always 0 for a push button.
  int GetCheck() const { return check_; }
  /// Ticks or unticks the button. This is no click.
  virtual void SetCheck(int, bool redraw = true);

  /// Does what a click does: it changes the tick of a button that has one, then tells the owner. Does nothing while
  /// disabled.
  void Click();
  bool WantsReturn() const override { return Type() == GUIType::kButton; }

 protected:
  Button(GUIType type, KIVObject* parent) : BaseGUIObject(type, parent) {}

  /// The tick that a click leaves.
  virtual int CheckAfterClick() const { return 0; }
  bool OnEvent(Event& event) override;

  int check_ = 0;

 private:
  std::u16string text_;
  std::u16string spokenText_;
  Image image_;
};

}  // namespace Kivra
