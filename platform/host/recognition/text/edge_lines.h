// What a line at the edge of a page says of that page: its number, its owner, where it comes from. For this no other
// page is needed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Stands for each number of a line.
constexpr std::u16string_view kAnyNumber = u"#";

/// The words in the order of the alphabet, with one sign for each number; the numbers go to `numbers`, in the order of
/// the line.
std::u16string SortedWords(std::u16string_view line, std::vector<int>* numbers);

/// Who owns the page is said right below all else, and some programs put its number there.
bool CanBeClose(const LayoutLine& line);

/// What libraries and archives print at the edge of the sheets that they hand out.
bool TellsSource(const LayoutLine& line);

/// Browsers print the time and the title above a page when they have its address below, which is among the lines.
bool TellsTimeOfPrint(const LayoutLine& line, const std::vector<LayoutLine>& lines);

/// Declarations and warnings stand on each sheet of a form too.
bool CanBeDeclaration(const LayoutLine& line);

bool EndsInColon(const LayoutLine& line);

/// "3", "Page 3", "Page 3 of 8" or "3/8": such a line needs no other page to be known by.
bool CountsPage(std::u16string_view line, int page, int pages);

/// The same at one end of a longer line, where it is more than a number: "Birds Today, page 3".
bool NamesItsPage(std::u16string_view line, int page, int pages);

}  // namespace host
