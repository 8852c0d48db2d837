/*
 * Holds only the defaulted destructor of the multi-line field.
 */
#include "platform/kivra/multi_line_edit.h"

namespace Kivra {

MultiLineEdit::~MultiLineEdit() = default;

}  // namespace Kivra
