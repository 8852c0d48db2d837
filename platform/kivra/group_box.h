// A frame with a title round other controls. The controls are not part of it: each is shown and hidden by itself.
#pragma once

#include "platform/kivra/base_gui_object.h"

namespace Kivra {

class KIVRA_API GroupBox : public BaseGUIObject {
 public:
  explicit GroupBox(KIVObject* parent) : BaseGUIObject(GUIType::kGroupBox, parent) {}
  ~GroupBox() override;

  const std::u16string& GetText() const { return text_; }
  void SetText(const std::u16string& text, bool redraw = true);

 private:
  std::u16string text_;
};

}  // namespace Kivra
