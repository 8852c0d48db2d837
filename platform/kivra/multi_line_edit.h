// A field for a text of several lines.
#pragma once

#include "platform/kivra/edit.h"

namespace Kivra {

class KIVRA_API MultiLineEdit : public Edit {
 public:
  explicit MultiLineEdit(KIVObject* parent) : MultiLineEdit(GUIType::kMultiLineEdit, parent) {}
  ~MultiLineEdit() override;

  bool WantsReturn() const override { return true; }

 protected:
  MultiLineEdit(GUIType type, KIVObject* parent) : Edit(type, parent) {}
};

}  // namespace Kivra
