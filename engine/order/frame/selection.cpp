/*
 * Keeps a selection as one list of pieces per object, in the order in which the objects were first
 * added. To add to or remove from a text, its pieces become a set of entry numbers, which is then
 * cut into runs again, so overlaps merge and gaps split.
 */
#include "engine/order/frame/selection.h"

#include <algorithm>
#include <set>

#include "engine/content/text_measures.h"

namespace lumarch {

namespace {

std::set<int> GetEntries(const ContentPieces& pieces) {
  std::set<int> entries;
  for (const ContentPiece& piece : pieces)
    for (int i = piece.first; i <= piece.last; ++i) entries.insert(i);
  return entries;
}

/// Returns a piece of the text for each run of entries that holds a character.
ContentPieces MakeRuns(const ContentPiece& ofText, const std::set<int>& entries) {
  QPD_PageObject* text = ofText.GetPageObject();
  ContentPieces runs;
  // Entries 2, 3, 4 and 7 give the runs 2 to 4 and 7 to 7.
  for (auto next = entries.begin(); next != entries.end();) {
    ContentPiece run = ofText;
    run.first = run.last = *next;
    while (++next != entries.end() && *next == run.last + 1) run.last = *next;
    if (IsCodelessCharRange(text, run.first, run.last)) continue;
    run.rect = GetCharRangeBox(text, run.first, run.last, run.matrix, CharacterBox::kFont);
    runs.push_back(run);
  }
  return runs;
}

}  // namespace

std::vector<FloatRect> CPDF_OrderDataInRect::GetItems() {
  std::vector<FloatRect> rects;
  for (const ContentPiece& piece : GetPieces()) rects.push_back(piece.rect);
  return rects;
}

ContentPieces CPDF_OrderDataInRect::GetPieces() const {
  ContentPieces pieces;
  for (const ContentPieces& ofObject : chosen_) std::ranges::copy(ofObject, std::back_inserter(pieces));
  return pieces;
}

ContentPieces* CPDF_OrderDataInRect::FindChosenOf(const ContentPiece& piece) {
  const auto index = indexes_.find({piece.annotation, piece.position});
  if (index == indexes_.end()) return nullptr;
  ContentPieces& chosen = chosen_[index->second];
  // Pieces that are no longer current go first, or their entries would mix with the new ones. The
  // list may end up empty but keeps its place.
  std::erase_if(chosen, [](const ContentPiece& known) { return !known.IsCurrent(); });
  return &chosen;
}

void CPDF_OrderDataInRect::Add(const ContentPieces& pieces) {
  for (const ContentPiece& piece : pieces) {
    if (textOnly_ && !piece.IsText()) continue;
    ContentPieces* chosen = FindChosenOf(piece);
    if (!chosen) {
      // The size before the list is appended is its index. Add and Remove only empty lists, so
      // indexes stay valid.
      indexes_[{piece.annotation, piece.position}] = chosen_.size();
      chosen = &chosen_.emplace_back();
    }
    chosen->push_back(piece);
    // A lone piece keeps the box it came with; merged runs are measured anew. Anything but text is
    // replaced by the newest piece.
    if (chosen->size() > 1) *chosen = piece.IsText() ? MakeRuns(piece, GetEntries(*chosen)) : ContentPieces{piece};
  }
}

void CPDF_OrderDataInRect::Remove(const ContentPieces& pieces) {
  for (const ContentPiece& piece : pieces) {
    ContentPieces* chosen = FindChosenOf(piece);
    if (!chosen) continue;
    std::set<int> left = GetEntries(*chosen);
    // Both ends are included: taking 3 to 5 out of 0 to 9 leaves 0 to 2 and 6 to 9.
    left.erase(left.lower_bound(piece.first), left.upper_bound(piece.last));
    *chosen = piece.IsText() ? MakeRuns(piece, left) : ContentPieces();
  }
}

}  // namespace lumarch
