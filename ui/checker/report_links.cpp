/*
 * Recognises a link to a place by its marker, and reads the page and the rectangle behind it. Only
 * the numbers count, the words between them are skipped, and there must be exactly five.
 */
#include "ui/checker/report_links.h"

#include <charconv>
#include <regex>
#include <vector>

#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

template <typename Number>
Number ToNumber(const std::string& text, Number value) {
  // Leaves `value` as it is when the text does not parse or overflows, so the argument is the
  // default.
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

}  // namespace

std::optional<ReportPlace> ReadReportPlace(const std::u16string& link) {
  const size_t start = link.find(kPlaceLink);
  if (start == link.npos) return std::nullopt;
  // std::size counts the closing zero of the marker, hence the - 1.
  const std::string text = WideToUtf8(link.substr(start + std::size(kPlaceLink) - 1));
  static const std::regex number(R"(-?[0-9]+(\.[0-9]*)?|-?\.[0-9]+)");
  std::vector<std::string> numbers;
  for (std::sregex_iterator found(text.begin(), text.end(), number), end; found != end; ++found) {
    numbers.push_back(found->str());
  }
  if (numbers.size() != 5) return std::nullopt;
  const int pageIndex = ToNumber(numbers[0], -1);
  if (pageIndex < 0) return std::nullopt;
  const auto side = [&](int i) { return ToNumber(numbers[i], 0.0f); };
  return ReportPlace{pageIndex, {side(1), side(2), side(3), side(4)}};
}

}  // namespace accessibility_plugin
