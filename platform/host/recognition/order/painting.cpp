#include "platform/host/recognition/order/painting.h"

#include <algorithm>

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

}  // namespace

bool IsPaintedOutOfTurn(const std::vector<OrderPiece>& pieces, const PiecePlaces& places, const PieceTexts& texts) {
  const auto areFields = [&](size_t later, size_t earlier, bool) {
    return pieces[later].isLabel && pieces[earlier].isLabel;
  };
  if (CountLate(pieces.size(), places, areFields) > 0) return true;
  const auto areTexts = [&](size_t later, size_t earlier, bool) {
    return texts.IsRunning(later) && texts.IsRunning(earlier);
  };
  if (CountLate(pieces.size(), places, areTexts) == 0) return false;
  constexpr size_t kFewest = 3;  // an article has a title, and maybe a box
  size_t headings = 0;
  for (size_t heading = 0; heading < pieces.size() && headings < kFewest; ++heading)
    for (size_t text = 0; text < pieces.size(); ++text)
      if (heading != text && texts.IsRunning(text) && texts.Heads(heading, text)) {
        ++headings;
        break;
      }
  return headings == kFewest;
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
