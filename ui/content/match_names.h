// What the element finder calls the things that it has found.
#pragma once

#include <string>
#include <vector>

#include "engine/find/find.h"

namespace accessibility_plugin {

/// What the matches are called in the user's language. A form field has its own name. "None" without matches.
std::u16string GetMatchName(const std::vector<lumarch::FindInfo>& matches, lumarch::PDFFindType type);

}  // namespace accessibility_plugin
