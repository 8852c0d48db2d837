/*
 * Radio buttons of a group share one list of raw pointers; each enters it when built and leaves it
 * when destroyed, so SetCheck can clear the others without meeting a dead one.
 */
#include "platform/kivra/radio_button.h"

namespace Kivra {

RadioButton::RadioButton(KIVObject* parent, std::shared_ptr<Group> group)
    : Button(GUIType::kRadioButton, parent), group_(std::move(group)) {
  group_->push_back(this);
}

RadioButton::~RadioButton() { std::erase(*group_, this); }

void RadioButton::SetCheck(int check, bool redraw) {
  if (check)
    for (RadioButton* other : *group_) other->check_ = 0;
  check_ = check != 0;
  if (redraw) Repaint();
}

}  // namespace Kivra
