// A box that the user ticks.
#pragma once

#include "platform/kivra/button.h"

namespace Kivra {

class KIVRA_API CheckBox : public Button {
 public:
  explicit CheckBox(KIVObject* parent) : Button(GUIType::kCheckBox, parent) {}
  ~CheckBox() override;

  void SetCheck(int check, bool redraw = true) override;
  /// Lets a long text go on in a second line.
  void SetWrap(bool wrap) { isWrapped_ = wrap; }
  bool IsWrapped() const { return isWrapped_; }

 protected:
  int CheckAfterClick() const override { return !check_; }

 private:
  bool isWrapped_ = false;
};

}  // namespace Kivra
