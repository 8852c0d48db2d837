// The structure types of PDF itself, as dialogs offer them.
#pragma once

#include <string>
#include <vector>

namespace accessibility_plugin::CGeneralUtils {

/// The 37 types from "Art" to "TR". The translation "IDS_STR_TAG_TYPE" names them in the same order.
const std::vector<std::u16string>& GetStandardTagTypes();

}  // namespace accessibility_plugin::CGeneralUtils
