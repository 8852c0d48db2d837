/*
 * Tells real numbering from numbers that merely happen to begin a line, by looking for a second
 * line near by that carries on the count at about the same left edge. Lines are judged first by
 * their labels and then by a name with a number behind it, and both feed one vector of flags.
 * Separate passes supply labels where the blank is missing, and mark runs of numbered blocks that
 * stand as close as the lines of a list.
 */
#include "platform/host/recognition/text/numbered_lines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Sets `isNumbered` for lines near each other that have the same name and successive numbers.
void FindNamed(const std::vector<LayoutLine>& lines, size_t near, std::vector<bool>* isNumbered) {
  std::vector<NamedNumber> numbers;
  for (const LayoutLine& line : lines) numbers.push_back(NamedNumberOf(line.text));
  for (size_t i = 0; i < lines.size(); ++i) {
    if (numbers[i].value == 0) continue;
    for (size_t next = i + 1; next < std::min(i + near, lines.size()); ++next)
      if (numbers[i].IsFollowedBy(numbers[next]) && std::abs(lines[next].start - lines[i].start) < lines[i].look.size)
        (*isNumbered)[i] = (*isNumbered)[next] = true;
  }
}

}  // namespace

// The name is a view into `line`, whose text has to outlive the result. "§ 12. Fees" is cut at its
// blanks into "§" and "12.", and the full stop goes before the number is read, which gives 12.
// Without a blank the whole line becomes the name.
NamedNumber NamedNumberOf(std::u16string_view line) {
  constexpr std::u16string_view kBehindNumber = u".:)";
  const size_t blank = std::min(line.find(u' '), line.size());
  std::u16string_view number = line.substr(std::min(blank + 1, line.size()));
  number = number.substr(0, number.find(u' '));
  if (!number.empty() && kBehindNumber.find(number.back()) != kBehindNumber.npos) number.remove_suffix(1);
  if (number == u"1er") number.remove_suffix(2);  // French begins so, and goes on with "2"
  const LineLabel label = LabelOf(number);
  return {line.substr(0, blank), label.IsBareNumber() && !BeginsSmall(line) ? label.value : 0};
}

std::vector<bool> FindNumbered(const std::vector<LayoutLine>& lines) {
  constexpr size_t kNear = 40;
  constexpr size_t kNearInContents = 4;  // sections are named within their text, too
  std::vector<bool> isNumbered(lines.size());
  for (size_t i = 0; i < lines.size(); ++i) {
    const LayoutLine& line = lines[i];
    const bool isSection = line.label.kind == LineLabel::kSection;
    const bool isNumber = line.label.IsNumbering();
    if (!isNumber && (line.label.kind != LineLabel::kDash || !line.label.hangs)) continue;
    for (size_t next = i + 1; next < std::min(i + (isSection ? kNearInContents : kNear), lines.size()); ++next) {
      const LineLabel& other = lines[next].label;
      if (!(isNumber ? line.label.IsFollowedBy(other) : line.label == other) ||
          std::abs(lines[next].start - line.start) > line.look.size)
        continue;
      isNumbered[i] = isNumbered[next] = true;
      // One successor is enough, as that line looks for its own when its turn comes. A long list
      // is thus flagged link by link.
      break;
    }
  }
  FindNamed(lines, kNear, &isNumbered);
  return isNumbered;
}

bool CountsOn(const LayoutLine& line, const LayoutLine& next) {
  return NamedNumberOf(line.text).IsFollowedBy(NamedNumberOf(next.text));
}

void FindCloseNumbers(std::vector<LayoutLine>* lines) {
  for (LayoutLine& line : *lines) {
    // In "10.Planning" the first other character is at 3, so "10." is tried as the number. Digits
    // alone give `npos`, which the check against the size turns away.
    const size_t text = line.text.find_first_not_of(u"0123456789.)");
    if (line.label.kind != LineLabel::kNone || text == 0 || text >= line.text.size() || !IsLetter(line.text[text]))
      continue;
    const LineLabel number = LabelOf(std::u16string_view(line.text).substr(0, text));
    // Labels set earlier in this loop count, too: once "10.Planning" has its label, "11.Staff"
    // further on in the vector can build on it.
    const auto last = std::find_if(lines->rbegin(), lines->rend(), [&](const LayoutLine& other) {
      return other.baseline > line.baseline && other.label.IsNumbering() && other.label.IsFollowedBy(number) &&
             std::abs(other.start - line.start) < line.look.size;
    });
    if (last != lines->rend()) line.label = number;
  }
}

void FindListed(std::vector<TextBlock>* blocks) {
  constexpr ptrdiff_t kFewest = 3;
  constexpr double kNextLine = 1.5;  // of the size
  const auto isNext = [&](const TextBlock& last, const TextBlock& next) {
    const LayoutLine& upper = last.FirstLine();
    const LayoutLine& lower = next.FirstLine();
    return last.lines.size() == 1 && last.label.kind == LineLabel::kNumber && last.label.IsFollowedBy(next.label) &&
           AreStacked(upper, lower) && upper.baseline - lower.baseline < kNextLine * lower.look.size;
  };
  for (auto begin = blocks->begin(); begin != blocks->end();) {
    // The run grows while its last block is a single line, so just the final one may be longer. At
    // size 10 the first lines must be less than 15 apart.
    auto end = begin + 1;
    while (end != blocks->end() && isNext(end[-1], *end)) ++end;
    const bool isList =
        end - begin >= kFewest && std::any_of(begin, end, [](const TextBlock& block) { return !block.look.isBold; });
    for (; begin != end; ++begin) begin->isListed = isList;
  }
}

}  // namespace host
