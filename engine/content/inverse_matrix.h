// The way back from the page to the space of a form.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// Returns the matrix that takes back what the given one does; the identity when that cannot be taken back.
FloatMatrix InvertMatrix(const FloatMatrix& matrix);

}  // namespace lumarch
