#pragma once

#include <string>

#include "platform/host/pdf/object.h"

namespace host {

/// Names where a link leads: equal for links that lead to the same place. Empty for a link that leads nowhere.
std::string LinkTarget(const QPD_Dictionary& link);

}  // namespace host
