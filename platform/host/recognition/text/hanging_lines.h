// Finds lists of books and the like, in which each entry begins further out than its other lines.
#pragma once

#include <vector>

#include "platform/host/recognition/text/line_breaking.h"

namespace host {

enum class Hanging : char {
  kNone,
  kBegins,
  kGoesOn,
};

/// Returns for each line whether it begins an entry of such a list or goes on with one. Items that have labels are
/// none.
std::vector<Hanging> FindHanging(const std::vector<LayoutLine>& lines, const LineBreaking& breaking);

}  // namespace host
