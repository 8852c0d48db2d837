#include "platform/host/recognition/order/painting.h"

#include <algorithm>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

/// How many pieces were painted behind others that are plainly heard after them. `isPlain` says for the later and the
/// earlier one whether their places count.
template <typename IsPlain>
size_t CountLate(size_t count, const PiecePlaces& places, IsPlain isPlain) {
  size_t late = 0;
  for (size_t later = 1; later < count; ++later) {
    bool isLate = false;
    for (size_t earlier = 0; earlier < later && !isLate; ++earlier) {
      const bool isAbove = places.AreInOneFrame(later, earlier) && places.IsRightAbove(later, earlier);
      const bool isLeft = places.IsLeft(later, earlier) && places.AreBeside(later, earlier);
      isLate = (isAbove || isLeft) && isPlain(later, earlier, isAbove);
    }
    late += isLate;
  }
  return late;
}

/// An article has a title, and maybe a box; a newsletter has more headings.
bool HasStories(size_t count, const PieceTexts& texts) {
  constexpr int kFewest = 3;
  int headings = 0;
  for (size_t heading = 0; heading < count; ++heading) {
    bool isHeading = false;
    for (size_t text = 0; text < count && !isHeading; ++text)
      isHeading = heading != text && texts.IsRunning(text) && texts.Heads(heading, text);
    headings += isHeading;
  }
  return headings >= kFewest;
}

}  // namespace

bool IsPaintedOutOfTurn(const OrderPage& page, const std::vector<OrderPiece>& pieces, const PiecePlaces& places,
                        const PieceTexts& texts) {
  const auto areFields = [&](size_t later, size_t earlier, bool) {
    return pieces[later].isLabel && pieces[earlier].isLabel;
  };
  const auto areTexts = [&](size_t later, size_t earlier, bool) {
    return texts.IsRunning(later) && texts.IsRunning(earlier);
  };
  // Columns alone don't tell what a box between them parts.
  const bool hasBox = std::ranges::any_of(pieces, [](const OrderPiece& piece) { return piece.frame >= 0; });
  if (CountLate(pieces.size(), places, areFields) > 0 ||
      ((hasBox || CountLate(pieces.size(), places, areTexts) > 0) && HasStories(pieces.size(), texts)))
    return true;
  // Where half of a page contradicts the rest, it is a drawing, and its labels are best heard as they were painted.
  const auto isAny = [](size_t, size_t, bool) { return true; };
  if (2 * CountLate(pieces.size(), places, isAny) > pieces.size()) return false;
  // Columns of text end at any height, and a box beside them may be painted first. Letterheads have only short lines.
  constexpr size_t kShortestText = 25;
  bool hasText = false;
  for (int i = 0; i < page.LineCount(); ++i) hasText |= page.Line(i).text.size() >= kShortestText;
  const auto isRowAbove = [&](size_t later, size_t earlier) {
    return places.IsSurelyAbove(later, earlier) &&
           (!hasText || (earlier > 0 && AreStacked(pieces[later].box, pieces[earlier].box)));
  };
  const auto isNameOf = [&](size_t later, size_t earlier) {
    return texts.TextBeside(later) == earlier && places.IsLeft(later, earlier) && !pieces[earlier].hasField;
  };
  // Values may be painted behind all names.
  const auto isValue = [&](size_t later) {
    for (size_t name = 0; name < later; ++name)
      if (places.IsLeft(name, later) && places.AreBeside(name, later)) return !texts.IsRunning(later);
    return false;
  };
  for (size_t later = 1; later < pieces.size(); ++later)
    for (size_t earlier = 0; earlier < later; ++earlier)
      if (isNameOf(later, earlier) || (isRowAbove(later, earlier) && !isValue(later))) return true;
  return false;
}

double TrustInPainting(const std::vector<OrderPiece>& pieces, const PiecePlaces& places, const PieceTexts& texts) {
  constexpr double kMost = 4;
  constexpr double kMany = 0.1;  // of all
  const auto isPlain = [&](size_t later, size_t earlier, bool isAbove) {
    return isAbove || places.AreInRow(later, earlier) || (texts.IsRunning(later) && texts.IsRunning(earlier));
  };
  const auto late = static_cast<double>(CountLate(pieces.size(), places, isPlain));
  return 1 + (kMost - 1) * std::max(0.0, 1 - late / (kMany * static_cast<double>(pieces.size())));
}

}  // namespace host
