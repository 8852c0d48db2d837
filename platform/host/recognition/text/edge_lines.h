// Tells what a line at the edge of a page says about that page: its number, its owner or where it comes from. No other
// page is needed for this.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Takes the place of each number of a line, so that lines can be compared.
constexpr std::u16string_view kAnyNumber = u"#";

/// Returns the words of the line in the order of the alphabet, with `kAnyNumber` for each number. The numbers are added
/// to `numbers`, in the order of the line.
std::u16string SortedWords(std::u16string_view line, std::vector<int>* numbers);

/// Whether the line may be a running title although text stands right beside it. Who owns the page is said right below
/// all else, and some programs put its number there.
bool CanBeClose(const LayoutLine& line);

/// Whether the line says where the page comes from, as libraries and archives print it at the edge of the sheets that
/// they hand out.
bool TellsSource(const LayoutLine& line);

/// Whether the line is an address of the web and nothing else.
bool IsAddress(const LayoutLine& line);

/// Whether the line is the time at which a browser printed the page. Browsers print it above the page when they have
/// the address of the page below, so one of `lines` must be an address.
bool TellsTimeOfPrint(const LayoutLine& line, const std::vector<LayoutLine>& lines);

/// Whether the line is long enough for a declaration or a warning, and names neither an owner nor a source. Forms have
/// such lines on each sheet.
bool CanBeDeclaration(const LayoutLine& line);

bool EndsInColon(const LayoutLine& line);

/// Whether the line is only the number of its page, such as "3", "Page 3", "Page 3 of 8" or "3/8".
bool CountsPage(std::u16string_view line, int page, int pages);

/// Whether a longer line begins or ends with the number of its page and a word for it, as "Birds Today, page 3" does.
bool NamesItsPage(std::u16string_view line, int page, int pages);

}  // namespace host
