/*
 * Judges a line by its wording, length, size and place, and keeps no state between calls.
 * `SortedWords` and `CountsPage` both start from `WithoutNumbers`, which puts one sign in place of
 * each number and hands back the values apart. The first then sorts what is left, and the second
 * checks its pattern and compares the values with the page. `NamesItsPage` runs `CountsPage` over
 * the parts of a longer line. The other tests look for telling beginnings or signs.
 */
#include "platform/host/recognition/text/edge_lines.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Returns the text with `kAnyNumber` for each number, and adds the numbers to `numbers`.
std::u16string WithoutNumbers(std::u16string_view text, std::vector<int>* numbers) {
  constexpr size_t kLongestRoman = 7;
  constexpr int kLargest = 100'000'000;
  // Small Roman numerals count only when they are the whole text: "vii" becomes the sign alone,
  // but "Page vii" keeps its letters.
  if (text.size() <= kLongestRoman && text.find_first_not_of(u"ivxl") == text.npos) {
    numbers->push_back(LabelOf(std::u16string(text) + u'.').value);
    return std::u16string(kAnyNumber);
  }
  std::u16string out;
  bool isInside = false;
  for (const char16_t unit : text) {
    const bool wasInside = std::exchange(isInside, IsDigit(unit));
    if (!isInside) {
      out += unit;
    } else if (wasInside) {
      // The remainder drops all but the last eight digits before the next one is added, so the
      // value stays below 1,000,000,000 and can't overflow. "1234567890" gives 234567890.
      numbers->back() = numbers->back() % kLargest * 10 + DigitOf(unit);
    } else {
      out += kAnyNumber;
      numbers->push_back(DigitOf(unit));
    }
  }
  return out;
}

bool NamesOwner(const LayoutLine& line) { return line.text.starts_with(u'©'); }

/// Whether the text begins with a word for "page", as spreadsheet programs print it below each sheet.
bool NamesPage(std::u16string_view text) {
  // The blank at the end of each name keeps out longer words, such as "Pages". Capitals matter,
  // too.
  constexpr std::u16string_view kNames[] = {u"Page ",    u"Seite ",  u"Página ",   u"Pagina ",   u"Pàgina ", u"Strona ",
                                            u"Stránka ", u"Strana ", u"Stran ",    u"Sidan ",    u"Sida ",   u"Side ",
                                            u"Sivu ",    u"Sayfa ",  u"Страница ", u"Сторінка ", u"Σελίδα ", u"Blatt ",
                                            u"Pág. ",    u"Pag. ",   u"p. ",       u"S. "};
  return std::ranges::any_of(kNames, [text](std::u16string_view name) { return text.starts_with(name); });
}

/// Returns what stands between dashes, such as "3" of "- 3 -"; the whole line when there are none.
std::u16string_view BetweenDashes(std::u16string_view line) {
  constexpr std::u16string_view kDashes = u"-–—";
  constexpr std::u16string_view kAround = u"-–— ";
  if (line.size() < 3 || kDashes.find(line.front()) == kDashes.npos || line.front() != line.back()) return line;
  // In a line of dashes alone nothing is found, so `first` becomes the length and the result is
  // empty.
  const size_t first = std::min(line.find_first_not_of(kAround), line.size());
  return line.substr(first, line.find_last_not_of(kAround) + 1 - first);
}

}  // namespace

// Sorting makes lines equal whose number changes sides: "3 Birds" and "Birds 4" both give "#
// Birds". The words are views into `text`, which must outlive them.
std::u16string SortedWords(std::u16string_view line, std::vector<int>* numbers) {
  const std::u16string text = WithoutNumbers(line, numbers);
  std::vector<std::u16string_view> words;
  for (std::u16string_view rest = text; !rest.empty();) {
    const size_t end = std::min(rest.find(u' '), rest.size());
    words.push_back(rest.substr(0, end));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  std::ranges::sort(words);
  std::u16string sorted;
  for (const std::u16string_view word : words) (sorted += word) += u' ';
  if (!sorted.empty()) sorted.pop_back();
  return sorted;
}

bool CanBeClose(const LayoutLine& line) {
  return NamesOwner(line) || line.text.find_first_not_of(u"0123456789") == line.text.npos;
}

bool TellsSource(const LayoutLine& line) {
  constexpr std::u16string_view kBeginnings[] = {
      u"Downloaded from ", u"Downloaded by ", u"Downloaded on ", u"Digitized by ", u"Digitised by ",
      u"Heruntergeladen ", u"Digitalisiert ", u"Téléchargé ",    u"Numérisé par ", u"Descargado "};
  return std::ranges::any_of(kBeginnings, [&](std::u16string_view words) { return line.text.starts_with(words); });
}

bool IsAddress(const LayoutLine& line) {
  return line.text.find(u"://") != line.text.npos && line.text.find(u' ') == line.text.npos;
}

bool TellsTimeOfPrint(const LayoutLine& line, const std::vector<LayoutLine>& lines) {
  const auto isAddress = [&line](const LayoutLine& other) {
    // Baselines grow upwards, so a smaller one is further down. Unlike in `IsAddress`, blanks may
    // stand in the line, so other words may follow the address.
    return other.baseline < line.baseline && std::abs(other.look.size - line.look.size) < 1 &&
           other.text.find(u"://") != other.text.npos;
  };
  const size_t colon = line.text.find(u':');
  const auto digits = std::ranges::count_if(line.text, IsDigit);
  constexpr int kFewest = 6;  // "1/2/26, 1:35" has 7
  // The date must begin before the time. Without any of its signs the search gives `npos`, which
  // is never less than `colon`.
  return digits >= kFewest && colon != line.text.npos && line.text.find_first_of(u"/.-") < colon &&
         std::ranges::any_of(lines, isAddress);
}

bool CanBeDeclaration(const LayoutLine& line) {
  constexpr size_t kShortest = 40;
  return line.text.size() >= kShortest && !NamesOwner(line) && !TellsSource(line);
}

bool EndsInColon(const LayoutLine& line) {
  const size_t last = line.text.find_last_not_of(u' ');
  return last != line.text.npos && line.text[last] == u':';
}

// `page` counts from 0, so the printed number must be one more. With `page` 2 and `pages` 8, "3/8"
// becomes "#/#" with 3 and 8, and passes since the last number is the count of pages and no full
// stop is there. The length is measured with one sign for each number.
bool CountsPage(std::u16string_view line, int page, int pages) {
  constexpr size_t kLongest = 20;
  std::vector<int> numbers;
  const std::u16string text = WithoutNumbers(BetweenDashes(line), &numbers);
  // Program text may hold the sign `kAnyNumber` itself, and then there is no number.
  if (numbers.empty() || numbers.front() != page + 1 || text.size() > kLongest || !text.ends_with(kAnyNumber))
    return false;
  // "1.1" numbers a section.
  const bool isNamed = numbers.size() == 1 && NamesPage(text) && text.find(u' ') + 2 == text.size();
  return text == kAnyNumber || isNamed ||
         (numbers.size() == 2 && numbers.back() == pages && text.find(u'.') == text.npos);
}

bool NamesItsPage(std::u16string_view line, int page, int pages) {
  const auto names = [&](std::u16string_view part) {
    // A part of digits alone is refused, or each title that ends in the right number would pass.
    // "Birds 3" fails on the third page, but "Birds Today, Page 3" passes by its end "Page 3".
    return part.find_first_not_of(u"0123456789") != part.npos && CountsPage(part, page, pages);
  };
  for (size_t blank = line.find(u' '); blank != line.npos; blank = line.find(u' ', blank + 1))
    if (names(line.substr(0, blank)) || names(line.substr(blank + 1))) return true;
  return names(line);
}

}  // namespace host
