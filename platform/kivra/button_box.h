// The buttons that end a dialog.
#pragma once

#include <map>

#include "platform/kivra/button.h"

namespace Kivra {

enum StandardButton : uint32_t {
  kOKButton = 0x400,
  kCancelButton = 0x400000,
};

class KIVRA_API ButtonBox : public BaseGUIObject {
 public:
  explicit ButtonBox(KIVObject* parent) : BaseGUIObject(GUIType::kButtonBox, parent) {}
  ~ButtonBox() override;

  /// The button of that kind; null when the layout does not give the box one.
  std::shared_ptr<Button> GetButton(uint32_t standardButton) const;

  // Enables or disables the box with all its buttons.
  void Enable(bool enabled, bool redraw = true) override;

 private:
  friend class Layout;

  std::map<uint32_t, std::shared_ptr<Button>> buttons_;
};

}  // namespace Kivra
