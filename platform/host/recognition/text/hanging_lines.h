// Lists of books and the like, in which each entry begins further out than its other lines.
#pragma once

#include <vector>

#include "platform/host/recognition/text/line_breaking.h"

namespace host {

enum class Hanging : char {
  kNone,
  kBegins,
  kGoesOn,
};

/// What each line does in such a list; nothing for the items that have labels.
std::vector<Hanging> FindHanging(const std::vector<LayoutLine>& lines, const LineBreaking& breaking);

}  // namespace host
