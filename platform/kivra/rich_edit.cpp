/*
 * Holds only the defaulted destructor of the rich text field.
 */
#include "platform/kivra/rich_edit.h"

namespace Kivra {

RichEdit::~RichEdit() = default;

}  // namespace Kivra
