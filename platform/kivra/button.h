// A push button, and what check boxes and radio buttons share with it.
#pragma once

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/image.h"
#include "platform/kivra/signal.h"

namespace Kivra {

/// A colour that is left to the skin.
inline constexpr uint32_t kNoColor = 0xFFFFFFFF;

class KIVRA_API Button : public BaseGUIObject {
 public:
  explicit Button(KIVObject* parent) : Button(GUIType::kButton, parent) {}
  ~Button() override;

  Signal<> clicked;

  const std::u16string& GetText() const { return text_; }
  void SetText(const std::u16string& text, bool redraw = true);
  /// What a screen reader calls the button: its text, or the one that it had before an image took its place.
  const std::u16string& GetSpokenText() const { return spokenText_; }

  const Image& GetImage() const { return image_; }
  void SetImage(Image image) { image_ = std::move(image); }

  void SetBackgroundColor(const RGBColor&, bool redraw = true) {
    if (redraw) Repaint();
  }
  /// One colour for each state: normal, under the pointer, pressed, disabled, with the focus.
  void SetBackgroundColor(const RGBColor& /*normal*/, const RGBColor& /*hot*/, const RGBColor& /*pressed*/,
                          const RGBColor& /*disabled*/, const RGBColor& /*focused*/) {}

  /// 1 when it is ticked, else 0. Always 0 for a push button.
  int GetCheck() const { return check_; }
  /// Does not count as a click.
  virtual void SetCheck(int, bool redraw = true);

  /// What a click does: it changes the tick where there is one, then tells the owner. Nothing while disabled.
  void Click();
  bool WantsReturn() const override { return Type() == GUIType::kButton; }

 protected:
  Button(GUIType type, KIVObject* parent) : BaseGUIObject(type, parent) {}

  /// The tick after a click.
  virtual int CheckAfterClick() const { return 0; }
  bool OnEvent(Event& event) override;

  int check_ = 0;

 private:
  std::u16string text_;
  std::u16string spokenText_;
  Image image_;
};

}  // namespace Kivra
