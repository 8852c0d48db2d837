// A field for a text of several lines.
#pragma once

#include "platform/kivra/edit.h"

namespace Kivra {

class KIVRA_API MultiLineEdit : public Edit {
 public:
  explicit MultiLineEdit(KIVObject* parent) : MultiLineEdit(GUIType::kMultiLineEdit, parent) {}
  ~MultiLineEdit() override;

  /// Style bits to take away and to add.
  void SetStyle(uint32_t remove, uint32_t add) { style_ = (style_ & ~remove) | add; }
  uint32_t GetStyle() const { return style_; }
  /// 0 shows a scroll bar when the text needs one.
  void SetScrollBarPolicy(int policy) { scrollBarPolicy_ = policy; }
  int GetScrollBarPolicy() const { return scrollBarPolicy_; }
  bool WantsReturn() const override { return true; }

 protected:
  MultiLineEdit(GUIType type, KIVObject* parent) : Edit(type, parent) {}

 private:
  uint32_t style_ = 0;
  int scrollBarPolicy_ = 0;
};

}  // namespace Kivra
