// Which content paints which form XObjects.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

/// True when the lists are of the same content, and when the first paints the other one through forms, at any depth.
bool Paints(QPD_PageObjectHolder* list, QPD_PageObjectHolder* other);

}  // namespace lumarch
