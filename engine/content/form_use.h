// Which content paints which form XObjects.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// Whether the first list paints the other one through forms, at any depth, or both are of the same content.
bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other);

}  // namespace lumarch
