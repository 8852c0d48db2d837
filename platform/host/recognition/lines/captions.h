// Tells whether a text is what a picture or a table is called: "Figure 3. A hill".
#pragma once

#include <string_view>

namespace host {

/// Whether the text begins like "Figure 3.", "Table 2.1:" or "Fig. 3 Plan", or is nothing but "Table 3". Headings such
/// as "Day 2: Florence" begin so, too.
bool IsCaption(std::u16string_view text);

/// Whether the first word names pictures, tables or the like: "Fig.".
bool BeginsName(std::u16string_view text);

/// Whether the text begins with the name and number of a picture, a table or the like, as no heading does.
bool NamesObject(std::u16string_view text);
/// Whether the text begins with the name and number of something drawn, and not of a table or a box.
bool NamesPicture(std::u16string_view text);
/// Whether the text begins with the name and number of a table.
bool NamesTable(std::u16string_view text);
/// Whether the text begins with the name and number of a box with text.
bool NamesBox(std::u16string_view text);

}  // namespace host
