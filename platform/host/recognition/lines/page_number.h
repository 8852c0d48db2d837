// The numbers by which pages are called.
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace host {

/// The parts of a page number, which order pages as the document has them: "12", "3-12", "B-2", and "iv" before all
/// those. Empty for words that are none.
std::vector<int> PageNumberOf(std::u16string_view word);

/// Fewer dots at the end of a title lead nowhere.
inline constexpr size_t kFewestLeaders = 3;
size_t LeadersBehind(std::u16string_view title);

/// True for an entry of the contents or of an index: "Index ........ 12, 14".
bool LeadsToPage(std::u16string_view text);

}  // namespace host
