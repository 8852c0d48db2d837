// What of the pages has its place already.
#pragma once

#include <unordered_map>

#include "platform/interface/types.h"

namespace host {

/// Page objects with the references of the structure that lead to them; null for artifacts. What is not in it has no
/// tags.
using TaggedContent = std::unordered_map<const QPD_PageObject*, QPD_StructNode*>;

}  // namespace host
