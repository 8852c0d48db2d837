// What the signatures of a document say of its file. Nobody looks at the certificates here: what counts is whether a
// change would break a signature that still belongs to the file.
#pragma once

#include "platform/interface/types.h"

namespace host {

/// True when somebody's signature covers the file as it was opened.
bool IsSigned(QPD_Document& document);
/// True when the author has certified the file and allowed no change at all.
bool IsCertifiedAsFinal(QPD_Document& document);
// True when a publisher has signed the rights to fill in and to comment. No reader grants them in a file that was
// written anew, and some refuse to work with it while it has them.
bool HasUsageRights(QPD_Document& document);
void DropUsageRights(QPD_Document& document);

}  // namespace host
