// One of several choices. Ticking it, also from code, clears the others of its group.
#pragma once

#include <vector>

#include "platform/kivra/button.h"

namespace Kivra {

class KIVRA_API RadioButton : public Button {
 public:
  /// The radio buttons that exclude each other.
  using Group = std::vector<RadioButton*>;

  RadioButton(KIVObject* parent, std::shared_ptr<Group> group);
  ~RadioButton() override;

  void SetCheck(int check, bool redraw = true) override;

 protected:
  int CheckAfterClick() const override { return 1; }

 private:
  std::shared_ptr<Group> group_;
};

}  // namespace Kivra
