#include "platform/host/recognition/tables/chunks/underlines.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/tables/chunks/formulas.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Rules that end this close to each other meet.
constexpr double kMeet = 3;

bool MeetsUpright(const std::vector<Rule>& rules, const Rule& line, double end) {
  return std::ranges::any_of(rules, [&](const Rule& rule) {
    return !rule.isHorizontal && rule.from < line.position && rule.to > line.position &&
           std::abs(rule.position - end) < kMeet;
  });
}

/// Whether another rule continues the line. The borders of cells without margins are as close to their texts as
/// underlines, but go on beside them.
bool GoesOnBeside(const std::vector<Rule>& rules, const Rule& line) {
  constexpr double kOneLine = 0.5;
  return std::ranges::any_of(rules, [&](const Rule& rule) {
    return rule.isHorizontal && std::abs(rule.position - line.position) < kOneLine &&
           (std::abs(rule.to - line.from) < kMeet || std::abs(rule.from - line.to) < kMeet);
  });
}

/// Whether the line underlines a text in a cell, such as a link that fills the cell from side to side. The heads of a
/// table may be underlined to set them off, but not between upright rules.
bool UnderlinesInCell(const PagePieces& page, const std::vector<Rule>& rules, const Rule& line) {
  constexpr double kFarthest = 0.3;  // below the baseline, in font sizes
  constexpr double kBlank = 0.4;
  if (!MeetsUpright(rules, line, line.from) && !MeetsUpright(rules, line, line.to)) return false;
  double from = line.to;
  double to = line.from;
  for (const TextPiece& piece : page.texts) {
    const double distance = piece.baseline - line.position;
    if (distance < 0 || distance > kFarthest * piece.size || piece.box.left < line.from - kHair ||
        piece.box.right > line.to + kHair)
      continue;
    from = std::min<double>(from, piece.box.left);
    to = std::max(to, piece.box.right + kBlank * piece.size);
  }
  return from < line.from + kHair && to > line.to - kHair && !GoesOnBeside(rules, line);
}

const TextPiece* TextBelow(const PagePieces& page, const Rule& line) {
  const TextPiece* next = nullptr;
  for (const TextPiece& piece : page.texts)
    if (piece.IsRunning() && piece.baseline < line.position && piece.box.right > line.from &&
        piece.box.left < line.to && (!next || piece.baseline > next->baseline))
      next = &piece;
  return next;
}

/// Whether the line underlines a heading. Its letters are larger than those of the text, and the line is closer to them
/// than to what stands below. The first rule of a table is not, and the heads above it stand beside each other.
bool UnderlinesHeading(const PagePieces& page, const std::vector<Rule>& rules, const Rule& line, double sizeOfText) {
  constexpr double kLarger = 1.2;
  constexpr double kOneLine = 0.1;
  const bool beginsCell = MeetsUpright(rules, line, line.from);
  const bool endsCell = MeetsUpright(rules, line, line.to);
  if ((beginsCell && endsCell) || ((beginsCell || endsCell) && GoesOnBeside(rules, line))) return false;
  const auto isLarge = [&](const TextPiece& piece) {
    return piece.IsRunning() && piece.size > kLarger * sizeOfText && piece.baseline > line.position &&
           piece.baseline < line.position + piece.size && piece.box.right > line.from && piece.box.left < line.to;
  };
  std::vector<const TextPiece*> heading;
  for (const TextPiece& piece : page.texts)
    if (isLarge(piece)) heading.push_back(&piece);
  if (heading.empty()) return false;
  std::ranges::sort(heading, {}, [](const TextPiece* piece) { return piece->box.left; });
  const auto areApart = [](const TextPiece* word, const TextPiece* next) {
    return std::abs(word->baseline - next->baseline) > kOneLine * word->size ||
           next->box.left - word->box.right > kJustifiedSpace * word->size;
  };
  // Where letters of about the same size follow, the line parts two rows.
  const TextPiece* next = TextBelow(page, line);
  if (next && kLarger * next->size > heading.front()->size) return false;
  const FloatRect box = Union(heading.front()->box, heading.back()->box);
  return AreAligned(box, line.Box()) && std::ranges::adjacent_find(heading, areApart) == heading.end() &&
         std::ranges::none_of(page.texts, [&](const TextPiece& piece) {
           return piece.baseline < line.position && piece.box.right > box.left && piece.box.left < box.right &&
                  line.position - piece.box.top < box.bottom - line.position;
         });
}

/// Whether the line is the bar of a fraction, which stands beside the middle of "=" or another such sign.
bool IsFractionBar(const PagePieces& page, const Rule& line) {
  // All of these are in font sizes.
  constexpr double kMiddle = 0.25;
  constexpr double kOffMiddle = 0.1;
  constexpr double kFarthest = 1.5;
  return std::ranges::any_of(page.texts, [&line](const TextPiece& sign) {
    const double gap = std::max(line.from - sign.box.right, sign.box.left - line.to);
    return std::abs(sign.baseline + kMiddle * sign.size - line.position) < kOffMiddle * sign.size && gap > 0 &&
           gap < kFarthest * sign.size && IsRelation(sign.text);
  });
}

}  // namespace

std::vector<Rule> WithoutUnderlines(const PagePieces& page, std::vector<Rule> rules) {
  const std::vector<Rule> all = rules;
  const double sizeOfText = SizeOfText(page);
  std::erase_if(rules, [&](const Rule& rule) {
    return rule.isHorizontal && (UnderlinesInCell(page, all, rule) || UnderlinesHeading(page, all, rule, sizeOfText) ||
                                 IsFractionBar(page, rule));
  });
  return rules;
}

}  // namespace host
