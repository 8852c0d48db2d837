#include "platform/host/recognition/lines/margin_notes.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <span>
#include <tuple>
#include <utility>

#include "platform/host/recognition/lines/line_pairs.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the next line stands right below the other one, in its column.
bool FollowsBelow(const LayoutLine& line, const LayoutLine& next) {
  constexpr double kFarthest = 2;
  const double step = (line.baseline - next.baseline) / std::max(line.look.size, next.look.size);
  return step > 0.5 && step < kFarthest && next.start < line.end && next.end > line.start;
}

/// Whether a paragraph begins with the line: it doesn't follow the one above, or had room there. The lines go down the
/// page.
bool BeginsParagraph(const std::vector<LayoutLine>& lines, size_t index, double columnEnd) {
  const LayoutLine& last = lines[index - 1];
  return !FollowsBelow(last, lines[index]) || columnEnd - last.end > lines[index].firstWord + last.look.size / 2;
}

bool LooksLike(const LayoutLine& a, const LayoutLine& b) {
  const auto lookOf = [](const LayoutLine& line) {
    return std::tuple(line.look.size, line.look.isBold, line.look.isItalic, line.look.color);
  };
  return lookOf(a) == lookOf(b);
}

using Lines = std::span<const LayoutLine>;

/// Returns the first of the lines, and those that stand flush below it and look alike.
Lines FirstColumn(Lines lines) {
  size_t count = 1;
  while (count < lines.size() && lines[count].start == lines[0].start && LooksLike(lines[0], lines[count]) &&
         FollowsBelow(lines[count - 1], lines[count]))
    ++count;
  return lines.first(count);
}

/// Whether each line had room for the beginning of the next one, so that none goes on there.
bool AreEntries(Lines column, double columnEnd) {
  for (size_t i = 1; i < column.size(); ++i)
    if (columnEnd - column[i - 1].end < column[i].firstWord + column[i].look.size) return false;
  return true;
}

/// Returns where the next text behind the column begins, or where the page ends.
double EndOf(Lines column, Lines all) {
  double pageEnd = 0;
  double next = std::numeric_limits<double>::max();
  for (const LayoutLine& line : all) {
    pageEnd = std::max(pageEnd, line.end);
    for (const LayoutLine& own : column)
      if (std::abs(line.baseline - own.baseline) < 1 && line.start > own.end) next = std::min(next, line.start);
  }
  return std::min(pageEnd, next);
}

/// Returns how far the lines near this one in its column reach. A single one may run over the edge.
double ColumnEndAt(Lines lines, size_t index) {
  constexpr size_t kAround = 20;
  size_t first = index;
  while (first > 0 && index - first < kAround && FollowsBelow(lines[first - 1], lines[first])) --first;
  double end = 0;
  double furthest = lines[first].end;
  for (size_t i = first + 1; i < lines.size() && i < index + kAround && FollowsBelow(lines[i - 1], lines[i]); ++i) {
    end = std::max(end, std::min(furthest, lines[i].end));
    furthest = std::max(furthest, lines[i].end);
  }
  return end;
}

/// Returns the first line of the paragraph that the line belongs to. `below` is where the line below that one starts,
/// and `leading` the usual distance of two lines.
std::vector<LayoutLine>::iterator FirstOfParagraph(std::vector<LayoutLine>& lines,
                                                   std::vector<LayoutLine>::iterator line, double below,
                                                   double leading) {
  constexpr double kIndent = 0.5;  // of the size
  constexpr double kOneLeading = 1.15;
  const double columnEnd = ColumnEndAt(lines, line - lines.begin());
  const auto goesOn = [&] {
    const LayoutLine& last = *(line - 1);
    const bool isSentence = BeginsSmall(line->text) && !last.text.empty() && !EndsStatement(last.text.back());
    return isSentence || (last.look.isFixed && line->look.isFixed)
               ? FollowsBelow(last, *line)
               : !BeginsParagraph(lines, line - lines.begin(), columnEnd);
  };
  while (line != lines.begin() && goesOn() &&
         line->start - std::min(below, (line - 1)->start) < kIndent * line->look.size &&
         (line - 1)->baseline - line->baseline < kOneLeading * leading)
    below = (line--)->start;
  return line;
}

/// Whether a sentence ends with the last of the lines.
bool EndSentence(Lines lines) {
  HeardText text = HeardTextOf(lines[0]);
  for (const LayoutLine& line : lines.subspan(1)) text.Add(HeardTextOf(line));
  return text.EndsSentence();
}

/// Returns the distance from one line of a paragraph to the next. It is one of the shorter distances, for there may be
/// as many paragraphs as lines. Program text doesn't count.
double LeadingOf(Lines lines) {
  std::vector<double> steps;
  for (size_t i = 1; i < lines.size(); ++i)
    if (FollowsBelow(lines[i - 1], lines[i]) && !lines[i].look.isFixed)
      steps.push_back(lines[i - 1].baseline - lines[i].baseline);
  if (steps.empty()) return 0;
  const auto usual = steps.begin() + steps.size() / 4;
  std::ranges::nth_element(steps, usual);
  return *usual;
}

}  // namespace

void PutNotes(std::vector<LayoutLine> notes, std::vector<LayoutLine>* lines) {
  const double leading = LeadingOf(*lines);
  const auto isNext = [](const LayoutLine& last, const LayoutLine& next) { return !FollowsBelow(last, next); };
  for (auto note = notes.begin(), end = note; note != notes.end(); note = end) {
    end = std::adjacent_find(note, notes.end(), isNext);
    if (end != notes.end()) ++end;
    const auto distanceOf = [&note](const LayoutLine& line) { return std::abs(line.baseline - note->baseline); };
    const auto beside = std::ranges::min_element(*lines, {}, distanceOf);
    const auto next = beside + 1;
    const double below = next != lines->end() && FollowsBelow(*beside, *next) ? next->start : beside->start;
    auto place = FirstOfParagraph(*lines, beside, below, leading);
    // What was written in front of a paragraph stands beside the last line of the one before.
    if (place != beside && next != lines->end() && FirstOfParagraph(*lines, next, next->start, leading) == next)
      place = next;
    note->isPaired = place->isPaired = true;
    lines->insert(place, std::make_move_iterator(note), std::make_move_iterator(end));
  }
}

void PutValuesBehindNames(std::vector<LayoutLine>* lines) {
  for (size_t first = 0, end; first < lines->size(); first = end) {
    const Lines rest = Lines(*lines).subspan(first);
    const Lines names = FirstColumn(rest);
    end = first + names.size();
    if (names.size() < 2 || names.size() == rest.size()) continue;
    const Lines values = FirstColumn(rest.subspan(names.size()));
    const auto standsBehind = [](const LayoutLine& name, const LayoutLine& value) {
      return std::abs(name.baseline - value.baseline) < 1 && value.start > name.end;
    };
    if (LooksLike(names[0], values[0]) || !std::ranges::equal(names, values, standsBehind) ||
        !AreEntries(names, values[0].start) || !AreEntries(values, EndOf(values, *lines)))
      continue;
    end += values.size();
    std::vector<LayoutLine> pairs;
    for (size_t i = 0; i < names.size(); ++i) pairs.insert(pairs.end(), {names[i], values[i]});
    for (LayoutLine& line : pairs) line.isPaired = true;
    std::ranges::move(pairs, lines->begin() + static_cast<std::ptrdiff_t>(first));
  }
}

void MoveNotes(std::vector<LayoutLine>* lines) {
  constexpr double kNarrowestText = 15;  // of the size
  auto noted = lines->end();             // the last line with a note
  for (auto line = lines->begin(); line != lines->end(); ++line) {
    const double em = line->look.size;
    const auto isBeside = [&](const LayoutLine& other) {
      return (other.end + em / 2 < line->start || other.start > line->end + em) && 2 * other.Width() < line->Width();
    };
    const auto note = line + 1;
    if (line->Width() < kNarrowestText * em || line->look.isFixed || note == lines->end() || !isBeside(*note)) continue;
    auto next = note + 1;
    while (next != lines->end() && isBeside(*next) && FollowsBelow(*(next - 1), *next)) ++next;
    // One line on the right may be the end of a row.
    const bool isRow = next - note == 1 && note->start > line->end;
    if (isRow || next == lines->end() || !FollowsBelow(*line, *next)) continue;
    // Where another note stands beside the line, this one had to go lower: then a sentence goes on around it. In rows
    // each note stands beside a text of its own.
    const auto takesPlace = [&](const LayoutLine& other) {
      return isBeside(other) && std::abs(other.baseline - line->baseline) < em;
    };
    const auto isLevelWith = [&](const LayoutLine& text) {
      return std::abs(note->baseline - text.baseline) < 0.3 * em;
    };
    const bool isInRow = next - note == 1 && isLevelWith(*next);
    if (!isLevelWith(*line) &&
        (isInRow || !IsMidSentence(*line, *next) || std::none_of(lines->begin(), line, takesPlace)))
      continue;
    const auto first = FirstOfParagraph(*lines, line, next->start, line->baseline - next->baseline);
    // Entries without white between them look like one paragraph, but each has its own name beside it.
    const bool isEntry = first <= noted && noted < line && EndSentence({noted, line});
    std::rotate(isEntry ? line : first, note, next);
    line = noted = next - 1;
  }
}

void FindTerms(std::vector<LayoutLine>* all) {
  constexpr size_t kMost = 3000;  // pages with more are no text to read
  std::vector<LayoutLine>& lines = *all;
  if (lines.size() > kMost) return;
  for (size_t begin = 0, end; begin < lines.size(); begin = end) {
    for (end = begin + 1;
         end < lines.size() && lines[end].start == lines[begin].start && lines[end].baseline < lines[end - 1].baseline;)
      ++end;
    if (end == lines.size() || lines[end].baseline < lines[begin].baseline || lines[end].start > lines[begin].end ||
        IsRunningText(HeardTextsOf(Lines(lines).subspan(begin, end - begin))))
      continue;
    // Another column may stand behind that of the text.
    const auto columnEndAt = [&](const LayoutLine& text) {
      double columnEnd = 0;
      for (size_t i = end; i < lines.size(); ++i)
        if (lines[i].start < text.end && lines[i].end > text.start) columnEnd = std::max(columnEnd, lines[i].end);
      return columnEnd;
    };
    std::vector<std::pair<size_t, size_t>> pairs;
    for (size_t text = end + 1; text < lines.size(); ++text)
      for (size_t term = begin; term < end; ++term)
        if (std::abs(lines[term].baseline - lines[text].baseline) < 1 && lines[text].start > lines[term].end)
          pairs.emplace_back(term, text);
    const auto beginsParagraph = [&](const auto& pair) {
      return BeginsParagraph(lines, pair.second, columnEndAt(lines[pair.second]));
    };
    // Where most texts begin beside their term, the last line of one may be full by chance.
    const bool areTerms = 2 * std::ranges::count_if(pairs, beginsParagraph) > std::ssize(pairs);
    for (const auto& pair : pairs)
      lines[pair.first].isPaired = lines[pair.second].isPaired =
          (areTerms && !IsMidSentence(lines[pair.second - 1], lines[pair.second])) || beginsParagraph(pair);
  }
}

}  // namespace host
