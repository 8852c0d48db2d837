#include "platform/host/recognition/text/section_names.h"

#include <algorithm>
#include <tuple>

#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/ligatures.h"

namespace host {

namespace {

constexpr size_t kLongest = 120;

/// Returns the letters and digits of the words, all small. Signs and the way of writing may differ: "2. Methods" and "2
/// METHODS".
std::u16string LettersOf(std::u16string_view words) {
  std::u16string letters;
  for (const char16_t unit : words)
    if (IsLetter(unit) || IsDigit(unit)) letters += SmallLetter(unit);
  PartLigatures(&letters);
  return letters;
}

bool BeginsWithNumber(std::u16string_view words) { return !words.empty() && IsDigit(words.front()); }

}  // namespace

void SectionNames::Add(int page, const LayoutLine& line) {
  if (line.text.size() > kLongest || !HasLetter(line.text)) return;
  const Heading heading = {page, line.look.size, line.isAllBold};
  const auto [known, isNew] = headings_.try_emplace(LettersOf(line.text), heading);
  const auto rank = [](const Heading& one) { return std::tuple(one.size, one.isBold); };
  if (!isNew && rank(known->second) < rank(heading)) known->second = heading;
}

bool SectionNames::IsHeading(std::u16string_view words, int page, const LayoutLine& line) const {
  constexpr double kLarger = 1.09;
  constexpr double kAsLarge = 0.98;
  const auto known = headings_.find(LettersOf(words));
  if (known == headings_.end() || known->second.page > page) return false;
  const bool isBolder = known->second.isBold && !line.isAllBold;
  return known->second.size > (isBolder ? kAsLarge : kLarger) * line.look.size;
}

bool SectionNames::Has(int page, const LayoutLine& line) const {
  const std::u16string_view text = line.text;
  if (text.size() > 2 * kLongest) return false;
  if (BeginsWithNumber(text) && IsHeading(text, page, line)) return true;
  const auto isPart = [&](std::u16string_view part) { return !HasLetter(part) || IsHeading(part, page, line); };
  // The title of the chapter may stand beside that of the section, or the number of the page.
  for (size_t blank = text.find(u' '); blank != text.npos; blank = text.find(u' ', blank + 1)) {
    const std::u16string_view left = text.substr(0, blank);
    const std::u16string_view right = text.substr(blank + 1);
    const bool isNumbered =
        (BeginsWithNumber(left) && HasLetter(left)) || (BeginsWithNumber(right) && HasLetter(right));
    if (isNumbered && isPart(left) && isPart(right)) return true;
  }
  return false;
}

bool SectionNames::IsOpen(std::u16string_view words, int page) const {
  const auto known = headings_.find(LettersOf(words));
  if (known == headings_.end() || known->second.page == 0) return known != headings_.end();
  const Heading& heading = known->second;
  return std::ranges::none_of(headings_, [&](const auto& other) {
    return other.second.page > heading.page && other.second.page < page && other.second.size >= heading.size &&
           other.second.isBold >= heading.isBold;
  });
}

bool SectionNames::HasAll(int page, const LayoutLine& line) const {
  constexpr std::u16string_view kBetween = u"|·•–—";
  if (line.isAllBold || line.text.size() > 2 * kLongest) return false;
  for (std::u16string_view rest = line.text; !rest.empty();) {
    const size_t end = std::min(rest.find_first_of(kBetween), rest.size());
    // The large first letter of a text is no heading.
    if (LettersOf(rest.substr(0, end)).size() < 2 || !IsHeading(rest.substr(0, end), page - 1, line) ||
        !IsOpen(rest.substr(0, end), page))
      return false;
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return true;
}

}  // namespace host
