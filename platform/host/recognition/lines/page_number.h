// The numbers by which pages are called.
#pragma once

#include <string_view>
#include <vector>

namespace host {

/// The parts of a page number, which order pages as the document has them: "12", "3-12", "B-2", and "iv" before all
/// those. Empty for words that are none.
std::vector<int> PageNumberOf(std::u16string_view word);

}  // namespace host
