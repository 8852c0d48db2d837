// Matrices in dictionaries: of forms, patterns and fonts.
#pragma once

#include <string_view>

#include "platform/host/base/matrix.h"
#include "platform/interface/types.h"

namespace host {

/// The six numbers under the key; `otherwise` when there are not six.
Matrix ReadMatrix(const QPD_Dictionary& dictionary, std::string_view key, const Matrix& otherwise = {});

}  // namespace host
