// A text of several lines that may hold formats. Here it has none.
#pragma once

#include "platform/kivra/multi_line_edit.h"

namespace Kivra {

class KIVRA_API RichEdit : public MultiLineEdit {
 public:
  explicit RichEdit(KIVObject* parent) : MultiLineEdit(GUIType::kRichEdit, parent) {}
  ~RichEdit() override;
};

}  // namespace Kivra
