#include "platform/host/recognition/tables/signs/calendar.h"

#include <algorithm>
#include <optional>

#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

namespace {

/// Returns the number that the first word of the cell says. It may have been painted digit by digit.
std::optional<int> DayOf(const PagePieces& page, const FoundCell& cell) {
  constexpr int kMost = 999;
  int day = 0;
  for (size_t i = std::ranges::min(cell.texts);; ++i) {
    for (const char16_t c : page.texts[i].text) {
      if (c >= u'0' && c <= u'9') day = 10 * day + (c - u'0');
      if (day > kMost || (c != u'.' && (c < u'0' || c > u'9'))) return {};
    }
    if (i + 1 == page.texts.size() || page.texts[i].hasBlankBehind || !Touch(page.texts[i], page.texts[i + 1]))
      return day;
  }
}

}  // namespace

bool IsCalendar(const PagePieces& page, const FoundTable& table) {
  std::optional<int> last;
  bool goesOnBelow = false;
  for (const FoundCell& cell : table.cells) {
    if (cell.isHeader || cell.texts.empty()) continue;
    const std::optional<int> day = DayOf(page, cell);
    if (!day || (last && *day != *last + 1)) return false;
    goesOnBelow |= last && cell.column == 0;
    last = day;
  }
  return goesOnBelow && table.columns > 2;
}

}  // namespace host
