/*
 * The text layer of the terminal: it cleans what is printed, reads numbers and paths, and finds
 * the label that a person means. Printed lines and the reasons of refusals both pass through
 * `OneLine`, so neither can break into several lines. For a search, `FindLabel` asks `FindNth`,
 * which normalizes both sides with `Comparable` and grades them with `Rate`.
 */
#include "platform/host/terminal/lines.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <sstream>

#include "platform/interface/control_characters.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"

namespace host::terminal {
namespace {

/// The greatest number that is read. It lies far beyond any page, and is small enough for whole pixels.
constexpr float kLargestNumber = 1e6f;

// Besides control characters this takes the Unicode line and paragraph separators and the marks
// that embed or override the writing direction, which could make a line read otherwise than it is.
bool ChangesTheLine(char16_t unit) {
  constexpr char16_t kLineSeparator = 0x2028;
  constexpr char16_t kLastDirectionOverride = 0x202E;
  return IsControl(unit) || (unit >= kLineSeparator && unit <= kLastDirectionOverride);
}

// Only A to Z are folded, so other letters must be given in the case of the label.
std::u16string Comparable(std::u16string_view label) {
  std::u16string words = Spoken(label);
  for (char16_t& unit : words)
    if (unit >= u'A' && unit <= u'Z') unit += u'a' - u'A';
  return words;
}

bool IsLetterOrDigit(char16_t unit) { return (unit >= u'a' && unit <= u'z') || (unit >= u'0' && unit <= u'9'); }

/// How well words match a label, both as `Comparable` gives them.
enum Fit { kNotAtAll, kWithinAWord, kByAPart, kByItsBeginning, kWhole };

// Grades from weak to strong, and `FindNth` compares them by that order. In "fill color" the word
// "color" is a part; in "bookmarks" the letters "ok" lie within a word.
Fit Rate(const std::u16string& label, const std::u16string& words) {
  if (label == words) return kWhole;
  if (words.empty()) return kNotAtAll;
  if (label.starts_with(words)) return kByItsBeginning;
  const size_t first = label.find(words);
  // Looks at later places too: in "bookmark mark" the first "mark" lies within a word, but the
  // second stands alone. `at` is never 0 here, since a match at the beginning has returned
  // already, so `label[at - 1]` exists.
  for (size_t at = first; at != label.npos; at = label.find(words, at + 1))
    if (!IsLetterOrDigit(label[at - 1]) || !IsLetterOrDigit(label[at])) return kByAPart;
  return first == label.npos ? kNotAtAll : kWithinAWord;
}

std::optional<size_t> FindNth(const std::vector<std::u16string>& labels, std::u16string_view wanted, int number,
                              bool areTexts) {
  const std::u16string words = Comparable(wanted);
  // Begins again with a weaker demand when a round finds too few. For "Color#2" among "Color" and
  // "Color mode", the first round counts one match; the next counts both and returns index 1.
  for (const Fit least : {kWhole, kByItsBeginning, kByAPart, kWithinAWord}) {
    // Who says "OK" does not mean "Bookmarks".
    if (least == kWithinAWord && !areTexts) break;
    // Counts down at matches only. A number of 0 goes negative at the first match and so finds
    // nothing.
    int left = number;
    for (size_t i = 0; i < labels.size(); ++i)
      if (Rate(Comparable(labels[i]), words) >= least && --left == 0) return i;
  }
  return std::nullopt;
}

}  // namespace

Refusal::Refusal(std::u16string_view why) : std::runtime_error(OneLine(why)) {}

std::string OneLine(std::u16string_view text) {
  std::u16string line(text);
  std::ranges::replace_if(line, ChangesTheLine, u' ');
  return text::ToUtf8(line);
}

// The width `2 * depth` pads an empty string to make the indent. The text is an argument and not
// the format, so a percent sign in it prints as it is.
void Say(std::u16string_view text, int depth) { std::printf("%*s%s\n", 2 * depth, "", OneLine(text).c_str()); }

// The result is built apart from the parts, so a caller may pass the very string that it assigns
// to.
std::u16string Join(std::initializer_list<std::u16string_view> parts) {
  std::u16string line;
  for (const std::u16string_view part : parts)
    if (!part.empty()) line.append(line.empty() ? u"" : u", ").append(part);
  return line;
}

std::u16string Quoted(std::u16string_view text) { return u'"' + std::u16string(text) + u'"'; }

// Returns a view into the argument, which must outlive it. For blanks alone, `npos` + 1 wraps to 0
// and the result is empty.
std::u16string_view Trimmed(std::u16string_view text) {
  constexpr char16_t kBlanks[] = u" \t\r";
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  return text.substr(0, text.find_last_not_of(kBlanks) + 1);
}

std::vector<std::u16string> Split(std::u16string_view text, char16_t separator) {
  std::vector<std::u16string> pieces;
  // The `<=` keeps the piece behind a final separator: "a," gives "a" and "", and an empty text
  // gives one empty piece.
  for (size_t start = 0; start <= text.size();) {
    const size_t end = std::min(text.find(separator, start), text.size());
    pieces.emplace_back(Trimmed(text.substr(start, end - start)));
    start = end + 1;
  }
  return pieces;
}

std::u16string Spoken(std::u16string_view label) {
  std::u16string words;
  for (size_t i = 0; i < label.size(); ++i) {
    // The mark is skipped and the character behind it kept, so "&Open" reads "Open" and "&&" reads
    // "&". Before a blank or at the end, the sign is ordinary text.
    const bool marksKey = label[i] == u'&' && i + 1 < label.size() && label[i + 1] != u' ';
    words += label[marksKey ? ++i : i];
  }
  if (words.ends_with(u"...")) words.erase(words.size() - 3);
  return std::u16string(Trimmed(words.substr(0, words.find_last_not_of(u": ") + 1)));
}

size_t FindLabel(const std::vector<std::u16string>& labels, std::u16string_view wanted, std::u16string_view what,
                 bool areTexts) {
  std::optional<size_t> found = FindNth(labels, wanted, 1, areTexts);
  // Tried only after the whole text has failed, so a label that itself contains "#2" can still be
  // named.
  if (const size_t mark = wanted.rfind(u'#'); !found && mark != wanted.npos)
    found = FindNth(labels, wanted.substr(0, mark), ReadOrdinal(wanted.substr(mark + 1)), areTexts);
  if (!found) throw Refusal(u"there is no " + std::u16string(what) + u" " + Quoted(wanted));
  return *found;
}

std::vector<float> ReadNumbers(std::u16string_view text, size_t count) {
  std::istringstream words(text::ToUtf8(text));
  std::vector<float> numbers(count);
  // A number beyond the limit is treated like unreadable input; after a failure the remaining
  // reads do nothing.
  for (float& number : numbers)
    if (words >> number && std::abs(number) > kLargestNumber) words.setstate(std::ios::failbit);
  // Something left over counts as an error too: "1 2 3" is refused when two numbers are wanted.
  if (std::string rest; !words || words >> rest)
    throw Refusal(Quoted(text) + text::Format(u" is not %d numbers", static_cast<int>(count)));
  return numbers;
}

int ReadOrdinal(std::u16string_view text) {
  const std::string digits = text::ToUtf8(text);
  int number = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // The digits must fill the whole text, so "2x" and " 2" give 0, as do a negative number and one
  // too large for an int.
  return error == std::errc() && end == digits.data() + digits.size() ? std::max(number, 0) : 0;
}

std::u16string PathForPlugin(const std::string& path) {
  // A relative path counts from the current directory. Dots are resolved in the text alone, so the
  // file need not exist yet.
  return text::WindowsPath(std::filesystem::absolute(path).lexically_normal().string());
}

}  // namespace host::terminal
