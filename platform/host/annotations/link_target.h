#pragma once

#include <string>

#include "platform/host/pdf/document.h"

namespace host {

/// A text for the place that the link leads to, which is the same for all links to that place. Empty for a link that
/// leads nowhere.
std::string LinkTarget(const QPD_Dictionary& link);

/// Describes a link that leads to no address: by the number of the page that it shows, by the name of a destination
/// that is missing, or by that of a command such as "NextPage".
std::u16string TargetInDocument(QPD_Document& document, const QPD_Dictionary& link);

}  // namespace host
