#include "platform/host/recognition/order/order_search.h"

#include <algorithm>
#include <numeric>

#include "platform/host/recognition/order/order_cost.h"
#include "platform/host/recognition/order/order_piece.h"
#include "platform/host/recognition/order/painting.h"
#include "platform/host/recognition/order/piece_maker.h"
#include "platform/host/recognition/order/piece_places.h"
#include "platform/host/recognition/order/piece_texts.h"

namespace host {

namespace {

class OrderSearch {
 public:
  explicit OrderSearch(const OrderCost& cost, size_t count) : cost_(cost), order_(count) {
    std::iota(order_.begin(), order_.end(), 0);
  }

  std::vector<int> Find() {
    constexpr int kMostMoves = 200;
    for (int i = 0; i < kMostMoves && MoveBest();) ++i;
    return std::move(order_);
  }

 private:
  /// A move has to gain at least this much: one that hardly pays is as often wrong as right.
  static constexpr float kLeastGain = 0.9F;
  /// Moves the pieces from `first` to `end` in front of the one at `to`.
  struct Move {
    int first = 0;
    int end = 0;
    int to = 0;
    float cost = -kLeastGain;
  };

  /// Returns the piece at the place; -1 before the first piece and behind the last one.
  int At(int place) const { return place < 0 || place >= std::ssize(order_) ? -1 : order_[place]; }
  float NextAt(int place, int next) const { return cost_.OfNext(At(place), At(next)); }

  bool MoveBest() {
    const int count = static_cast<int>(order_.size());
    constexpr int kLongPage = 100;
    constexpr int kLongestRun = 20;  // on long pages
    const int longest = count > kLongPage ? kLongestRun : count;
    Move best;
    std::vector<float> gains(count);
    for (int first = 0; first < count; ++first) {
      // How much more it costs to hear the run before the piece at each place than behind it.
      std::ranges::fill(gains, 0.F);
      for (int last = first; last < count && last - first < longest; ++last) {
        for (int i = 0; i < count; ++i)
          gains[i] += cost_.OfBefore(order_[last], order_[i]) - cost_.OfBefore(order_[i], order_[last]);
        const float left = NextAt(first - 1, last + 1) - NextAt(first - 1, first) - NextAt(last, last + 1);
        const auto consider = [&](float moved, int to) {
          const float cost = moved + left + NextAt(to - 1, first) + NextAt(last, to) - NextAt(to - 1, to);
          if (cost < best.cost) best = {first, last + 1, to, cost};
        };
        float moved = 0;
        for (int to = first - 1; to >= 0; --to) consider(moved += gains[to], to);
        moved = 0;
        for (int to = last + 2; to <= count; ++to) consider(moved -= gains[to - 1], to);
      }
    }
    if (best.end == 0) return false;
    const auto at = [this](int place) { return order_.begin() + place; };
    if (best.to < best.first)
      std::rotate(at(best.to), at(best.first), at(best.end));
    else
      std::rotate(at(best.first), at(best.end), at(best.to));
    return true;
  }

  const OrderCost& cost_;
  std::vector<int> order_;
};

}  // namespace

std::optional<FoundOrder> FindOrder(const OrderPage& page) {
  // Pages with more lines or pieces are no text to read.
  constexpr int kMostLines = 1000;
  constexpr size_t kMostPieces = 300;
  if (page.LineCount() > kMostLines) return std::nullopt;
  const std::vector<OrderPiece> pieces = MakePieces(page);
  if (pieces.size() > kMostPieces) return std::nullopt;
  const PiecePlaces places(page, pieces);
  const PieceTexts texts(page, pieces, places);
  const Painting painting(page, pieces, places, texts);
  if (!painting.IsOutOfTurn()) return std::nullopt;
  const OrderCost cost(page, pieces, places, texts, painting.Trust());
  FoundOrder found;
  found.lineRanks.resize(page.LineCount());
  found.objectRanks.resize(page.Objects().size());
  int rank = 0;
  for (const int i : OrderSearch(cost, pieces.size()).Find()) {
    const OrderPiece& piece = pieces[i];
    const auto addObjects = [&] {
      for (const int object : piece.objects) found.objectRanks[object] = rank++;
    };
    if (!piece.isNamedBefore) addObjects();
    for (const int line : piece.lines) found.lineRanks[line] = rank++;
    if (piece.isNamedBefore) addObjects();
    found.lines.insert(found.lines.end(), piece.lines.begin(), piece.lines.end());
  }
  return found;
}

}  // namespace host
