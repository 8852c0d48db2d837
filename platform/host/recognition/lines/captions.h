// What a picture or a table is called: "Figure 3. A hill".
#pragma once

#include <string_view>

namespace host {

/// It begins like "Figure 3.", "Table 2.1:" or "Fig. 3 Plan", or is nothing but "Table 3". So do headings such as "Day
/// 2: Florence".
bool IsCaption(std::u16string_view text);

/// Its first word names pictures, tables or the like: "Fig.".
bool BeginsName(std::u16string_view text);

/// It begins with a number of pictures, tables or the like, which no heading does.
bool NamesObject(std::u16string_view text);
/// The same for what is drawn, and no table.
bool NamesPicture(std::u16string_view text);
/// The same for tables.
bool NamesTable(std::u16string_view text);
/// The same for a box with text.
bool NamesBox(std::u16string_view text);

}  // namespace host
