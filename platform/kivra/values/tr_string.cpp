/*
 * Copies the key and the found text together, with no new lookup.
 */
#include "platform/kivra/values/tr_string.h"

namespace Kivra {

TrString::TrString(const TrString& other) = default;
TrString& TrString::operator=(const TrString& other) = default;

}  // namespace Kivra
