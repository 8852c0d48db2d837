#include "platform/host/recognition/words/hidden_texts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>

#include "platform/host/base/boxes.h"
#include "platform/host/content/frame.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// The places on the page where texts stand.
class TakenPlaces {
 public:
  void Add(const TextPiece& piece) {
    std::map<float, float>& row = rows_[RowOf(piece)];
    float left = piece.box.left;
    float right = piece.box.right;
    // Places in a row never touch, so that it is enough to look at the last one before an end.
    auto place = row.upper_bound(right);
    while (place != row.begin() && std::prev(place)->second >= left) {
      --place;
      left = std::min(left, place->first);
      right = std::max(right, place->second);
      place = row.erase(place);
    }
    row[left] = right;
  }

  bool Overlap(const TextPiece& piece) const {
    for (long row = RowOf(piece) - 1; row <= RowOf(piece) + 1; ++row) {
      const auto places = rows_.find(row);
      if (places == rows_.end()) continue;
      const auto next = places->second.lower_bound(piece.box.right - kHair);
      if (next != places->second.begin() && std::prev(next)->second > piece.box.left + kHair) return true;
    }
    return false;
  }

 private:
  static long RowOf(const TextPiece& piece) {
    constexpr double kHeight = 3;  // two of them are less than a line of small print
    return std::lround(piece.Middle() / kHeight);
  }

  /// Each row has its places, from their left ends to their right ones.
  std::map<long, std::map<float, float>> rows_;
};

bool IsClippedAway(const TextPiece& piece) {
  const Frame* frame = piece.object->state->frame.get();
  return frame && frame->isClipped && !HasArea(Common(frame->clipBox, piece.object->Box()));
}

}  // namespace

void ShowHiddenTexts(std::vector<TextPiece>* texts) {
  if (std::ranges::none_of(*texts, &TextPiece::hiddenBy)) return;
  TakenPlaces taken;
  std::vector<const QPD_Dictionary*> layers;
  std::map<const QPD_Dictionary*, std::vector<TextPiece*>> hidden;
  for (TextPiece& piece : *texts) {
    if (piece.turn != 0) continue;
    if (!piece.hiddenBy) {
      taken.Add(piece);
      continue;
    }
    std::vector<TextPiece*>& layer = hidden[piece.hiddenBy];
    if (layer.empty()) layers.push_back(piece.hiddenBy);
    layer.push_back(&piece);
  }
  for (const QPD_Dictionary* layer : layers) {
    const std::vector<TextPiece*>& pieces = hidden[layer];
    if (std::ranges::any_of(pieces, [&](const TextPiece* piece) { return taken.Overlap(*piece); })) continue;
    for (TextPiece* piece : pieces) {
      piece->hiddenBy = nullptr;
      taken.Add(*piece);
    }
  }
}

void MarkClippedTexts(std::vector<TextPiece>* texts) {
  constexpr double kNear = 2;  // of the size: lines of one text
  const auto frameOf = [](const TextPiece& piece) { return piece.object->state->frame.get(); };
  for (auto first = texts->begin(), end = first; first != texts->end(); first = end) {
    FloatRect box = first->box;
    for (++end; end != texts->end() && Frame::AreSame(frameOf(*first), frameOf(*end)) &&
                Distance(box, end->box) < kNear * end->size;
         ++end)
      box = Union(box, end->box);
    const bool isClippedAway = std::all_of(first, end, IsClippedAway);
    for (auto piece = first; piece != end; ++piece) piece->isClippedAway = isClippedAway;
  }
}

}  // namespace host
