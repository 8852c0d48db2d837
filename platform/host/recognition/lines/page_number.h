// Reads the numbers by which pages are called.
#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace host {

/// Returns the parts of a page number, which order pages as the document has them: "12", "3-12", "B-2", and "iv" before
/// all those. Empty for a word that is none.
std::vector<int> PageNumberOf(std::u16string_view word);

/// How many dots at the end of a title lead to a page. Fewer lead nowhere.
inline constexpr size_t kFewestLeaders = 3;
size_t LeadersBehind(std::u16string_view title);

/// Whether the text is an entry of the contents or of an index: "Index ........ 12, 14".
bool LeadsToPage(std::u16string_view text);

}  // namespace host
