#include "platform/host/recognition/text/line_breaking.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/text/text_measures.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr double kExact = 0.4;
constexpr double kNarrowestText = 15;  // of the size

int InHalfPoints(double length) { return static_cast<int>(std::lround(2 * length)); }

bool IsItem(const LayoutLine& line) { return line.label.kind == LineLabel::kBullet || line.label.IsNumbering(); }

/// Whether the line is a row with no other row right above or below, such as the buttons above a text. Several rows
/// below each other are a table, and as wide as the text.
bool IsRowAlone(std::span<const LayoutLine> lines, int index) {
  const auto isRow = [&](int i) { return i >= 0 && i < static_cast<int>(lines.size()) && lines[i].IsRow(); };
  return isRow(index) && !isRow(index - 1) && !isRow(index + 1);
}

/// Calls `use` with the index of each line that stands near this one in its column and looks like it.
template <typename Use>
void ForLinesAround(std::span<const LayoutLine> lines, int index, Use use) {
  constexpr int kAround = 10;
  const LayoutLine& line = lines[index];
  for (const int step : {1, -1})
    for (int i = index; std::abs(i - index) < kAround; i += step) {
      const int next = i + step;
      if (next < 0 || next >= static_cast<int>(lines.size())) break;
      const int upper = std::min(i, next);
      if (lines[upper + 1].isBehindAnswer) continue;
      if (!AreStacked(lines[upper], lines[upper + 1])) break;
      if (AreAlike(lines[next].look, line.look) && lines[next].look.isFixed == line.look.isFixed) use(next);
    }
}

/// Returns how far the column reaches beyond the end of the line, judged by the lines around it. Where several lines
/// end with this one, the column ends there, too: a long address or a title may reach further. Items of a list may be
/// equally long by chance. Running text beside a box that narrows it has no more room than the other lines there.
double RoomBehind(std::span<const LayoutLine> lines, int index, const LayoutLine& next) {
  constexpr int kFlush = 2;
  int flush = 0;
  const LayoutLine& line = lines[index];
  const bool goesOn = HeardTextOf(line).GoesOnBelow(HeardTextOf(next));
  const bool isText =
      !line.IsRow() && (line.Width() > kNarrowestText * line.look.size || goesOn || IsMidSentence(line, next));
  double end = line.end;
  bool isNarrowed = false;
  if (isText) ForLinesAround(lines, index, [&](int other) { isNarrowed |= lines[other].end > line.beside; });
  ForLinesAround(lines, index, [&](int other) {
    // Where the row stands right below, it may be the next line of the text.
    const bool isApart = other != index + 1 && IsRowAlone(lines, other);
    if (isText && (isApart || (isNarrowed && lines[other].beside > line.beside))) return;
    end = std::max(end, lines[other].end);
    const bool isEndOfItem =
        other + 1 < static_cast<int>(lines.size()) && IsItem(lines[other]) && IsItem(lines[other + 1]);
    flush += !isEndOfItem && std::abs(lines[other].end - line.end) < kExact;
  });
  // A line that ends far before the box was not broken by it.
  constexpr double kWidestMargin = 3;  // of the size
  if (isNarrowed && AreStacked(line, next) && !IsMidSentence(line, next))
    end = std::max(end, line.beside - kWidestMargin * line.look.size);
  return flush < kFlush ? end - line.end : 0;
}

bool BeginWithEachOther(const LayoutLine& a, const LayoutLine& b) { return std::abs(a.start - b.start) < kExact; }

/// Whether a sentence with a capital and a full stop runs across these lines. What is said beside terms has neither.
bool IsWholeSentence(std::span<const LayoutLine> lines, int index) {
  constexpr int kLongest = 10;  // lines on either side
  int first = index;
  while (first > std::max(index - kLongest, 0) && HeardTextOf(lines[first - 1]).GoesOnBelow(HeardTextOf(lines[first])))
    --first;
  const std::u16string& begin = lines[first].text;
  if (BeginsSmall(begin) && begin.find(u". ") == begin.npos) return false;
  HeardText sentence = HeardTextOf(lines[index]);
  const int end = std::min(index + kLongest, static_cast<int>(lines.size()));
  for (int i = index + 1; i < end && AreStacked(lines[i - 1], lines[i]); ++i) {
    if (!BeginWithEachOther(lines[i], lines[index + 1])) return false;
    sentence.Add(HeardTextOf(lines[i]));
    if (sentence.EndsSentence()) return true;
  }
  return false;
}

/// Returns how far the column reaches beyond the end of a line whose sentence goes on in the next one. A single line
/// that reaches further, such as a long address, proves no room. A quote may end before the text around it.
double RoomInSentence(std::span<const LayoutLine> lines, int index) {
  const bool isWhole = IsWholeSentence(lines, index);
  double end = lines[index].end;
  double furthest = end;
  ForLinesAround(lines, index, [&](int other) {
    if (isWhole && !BeginWithEachOther(lines[other], lines[index + 1])) return;
    end = std::max(end, std::min(furthest, lines[other].end));
    furthest = std::max(furthest, lines[other].end);
  });
  return end - lines[index].end;
}

bool HasRoom(const LayoutLine& line, double room, const LayoutLine& next) {
  return next.firstWord + 0.6 * line.look.size < room;
}

bool MayRunOn(const LayoutLine& last, const LayoutLine& next) {
  return IsMidSentence(last, next) || MayBeMidSentence(last, next);
}

/// Whether a sentence runs from one of the lines to the next because it had no room in the first.
bool HasText(std::span<const LayoutLine> lines) {
  return std::ranges::adjacent_find(lines, [](const LayoutLine& last, const LayoutLine& next) {
           return AreStacked(last, next) && AreAlike(last.look, next.look) && MayRunOn(last, next) &&
                  !HasRoom(last, next.end - last.end, next);
         }) != lines.end();
}

}  // namespace

void LineBreaking::Add(const std::vector<LayoutLine>& lines, const TextMeasures& measures) {
  for (size_t i = 1; i < lines.size(); ++i) {
    const LayoutLine& last = lines[i - 1];
    const LayoutLine& next = lines[i];
    if (!AreStacked(last, next) || !AreAlike(last.look, next.look) || last.look.isFixed || next.look.isFixed) continue;
    const double distance = last.baseline - next.baseline;
    const bool isSentence = IsMidSentence(last, next);
    const bool isFull = MayRunOn(last, next) && IsFull(lines, static_cast<int>(i) - 1, next);
    Spacing& spacing = spacings_[{InHalfPoints(next.look.size), InHalfPoints(distance)}];
    ++spacing.pairs;
    spacing.sentences += isFull;
    if (distance > 1.2 * measures.Leading(last.look.size)) continue;
    ++pairs_;
    exact_ += std::abs(last.end - next.end) < kExact;
    sentences_ += isSentence;
    early_ += isSentence && !isFull;
  }
}

bool LineBreaking::IsLineSpacing(double distance, double size) const {
  constexpr double kWidest = 3;  // of the size
  Spacing total;
  for (const int rounded : {-1, 0, 1}) {
    const auto spacing = spacings_.find({InHalfPoints(size), InHalfPoints(distance) + rounded});
    if (spacing == spacings_.end()) continue;
    total.pairs += spacing->second.pairs;
    total.sentences += spacing->second.sentences;
  }
  return distance < kWidest * size && 3 * total.sentences > total.pairs;
}

bool LineBreaking::HasSentenceIn(double size) const {
  return std::ranges::any_of(spacings_, [rounded = InHalfPoints(size)](const auto& spacing) {
    return spacing.first.first == rounded && spacing.second.sentences > 0;
  });
}

bool LineBreaking::IsFull(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const {
  return !HasRoom(lines[index], RoomBehind(lines, index, next), next);
}

bool LineBreaking::EndsEarly(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const {
  constexpr double kShort = 0.2;  // of the line
  const LayoutLine& last = lines[index];
  if (last.endsProof) return true;
  const bool isSentence = IsMidSentence(last, next);
  double room = RoomBehind(lines, index, next);
  if (isSentence && last.Width() > kNarrowestText * last.look.size && HeardTextOf(last).GoesOnBelow(HeardTextOf(next)))
    room = std::min(room, RoomInSentence(lines, index));
  if (!HasRoom(last, room, next)) return false;
  const bool isShort = room > kShort * (last.Width() + room);
  return isSentence ? IsFilled() && isShort : IsFilled() || isShort;
}

bool LineBreaking::EndsColumnEarly(std::span<const LayoutLine> lines, int index, const LayoutLine& next) const {
  // Single lines, such as the title of a slide, have no edge to be measured against.
  if (!HasText(lines)) return !IsMidSentence(lines[index], next) && !lines[index].text.ends_with(u',');
  if (EndsEarly(lines, index, next)) return true;
  // Only the last line of a justified paragraph ends just before the edge. Programs round lengths, so other lines may
  // end a little before it.
  return IsJustified() && !IsMidSentence(lines[index], next) && index > 0 &&
         AreStacked(lines[index - 1], lines[index]) && RoomBehind(lines, index - 1, lines[index]) < kExact &&
         RoomBehind(lines, index, next) > 2 * kExact;
}

}  // namespace host
