// A dialog or a panel of the UI library in front of the person.
#pragma once

#include "platform/host/terminal/controls.h"
#include "platform/host/terminal/front.h"

namespace host::terminal {

class DialogFront : public Front {
 public:
  explicit DialogFront(Kivra::Dialog& dialog) : dialog_(dialog) {}

  void Print() const override;
  HWND GetWindow() const override { return dialog_.GetHandle(); }
  void Click(const std::u16string& label) override;
  void Type(const std::u16string& label, const std::u16string& text) override;
  void Pick(const std::u16string& label, const std::u16string& entry) override;
  void Cancel() override;

 private:
  /// The enabled control of that label among those that `fits` takes; refuses when there is none.
  Control Find(const std::u16string& label, std::u16string_view what, bool (*fits)(const Kivra::BaseGUIObject&)) const;

  Kivra::Dialog& dialog_;
};

}  // namespace host::terminal
