#pragma once

#include <string>

#include "platform/host/pdf/document.h"

namespace host {

/// Names where a link leads: equal for links that lead to the same place. Empty for a link that leads nowhere.
std::string LinkTarget(const QPD_Dictionary& link);

/// What a link does that leads to no address: the number of the page that it shows, the name of a destination that is
/// not there, or of a command such as "NextPage".
std::u16string TargetInDocument(QPD_Document& document, const QPD_Dictionary& link);

}  // namespace host
