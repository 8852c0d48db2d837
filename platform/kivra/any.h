// A value of any type that a widget keeps for its owner with an item.
#pragma once

#include <any>

namespace Kivra {

using any = std::any;
using std::any_cast;

}  // namespace Kivra
