// What a document says of itself in its metadata: that it keeps the rules of PDF/UA, or those of archives. Who reads
// that looks no further, so it must not stand there for longer than it is true.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/types.h"

namespace host {

/// Call it before a changed document is saved. Takes away claims that the document does not keep, and returns a line
/// for people about each. Of PDF/A it checks only the rules that this program breaks.
std::vector<std::u16string> DropFalseClaims(QPD_Document& document);

}  // namespace host
