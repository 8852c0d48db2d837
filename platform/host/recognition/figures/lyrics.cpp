#include "platform/host/recognition/figures/lyrics.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <set>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/scores.h"

namespace host {

namespace {

/// The texts of a score that were painted one after the other, from its first note to its last.
struct PaintedScore {
  int first;
  int last;
};

/// Adds the words that were painted before and behind the notes but stand in the same rows as its words.
void AddOuterWords(const std::vector<TextPiece>& texts, const std::vector<bool>& isNote, PaintedScore* score) {
  const auto rowOf = [&texts](int text) { return std::lround(texts[text].baseline); };
  std::set<long> rows;
  for (int i = score->first; i <= score->last; ++i)
    if (!isNote[i]) rows.insert(rowOf(i));
  while (score->first > 0 && rows.contains(rowOf(score->first - 1))) --score->first;
  while (score->last + 1 < std::ssize(texts) && rows.contains(rowOf(score->last + 1))) ++score->last;
}

/// Joins scores whose texts were painted in turns.
std::vector<PaintedScore> JoinWoven(std::vector<PaintedScore> scores) {
  std::ranges::sort(scores, {}, &PaintedScore::first);
  std::vector<PaintedScore> joined;
  for (const PaintedScore& score : scores) {
    if (joined.empty() || score.first > joined.back().last)
      joined.push_back(score);
    else
      joined.back().last = std::max(joined.back().last, score.last);
  }
  return joined;
}

/// The row of a text, counted downwards, and its place in the row.
using Place = std::pair<double, double>;

/// Finds the place of each word. Raised signs stand in the row of their word.
void FindRows(const std::vector<TextPiece>& texts, std::vector<int> words, std::vector<Place>* places) {
  std::ranges::stable_sort(words, {}, [&texts](int word) { return -texts[word].baseline; });
  double row = 0;
  for (const int word : words) {
    const TextPiece& text = texts[word];
    if (word == words.front() || text.box.top < row) row = text.baseline;
    (*places)[word] = {-row, text.box.left};
  }
}

}  // namespace

void PutLyricsInRows(PagePieces* page) {
  const std::vector<TextPiece>& texts = page->texts;
  std::vector<PaintedScore> painted;
  std::vector<bool> isNote(texts.size());
  std::vector<Place> places(texts.size());
  for (const Chart& score : FindScores(*page)) {
    if (score.notes.empty()) continue;
    painted.push_back({score.notes.front(), score.notes.back()});
    for (const int note : score.notes) {
      isNote[note] = true;
      places[note] = {-score.box.top, 0};  // before all words in the score
    }
  }
  std::vector<int> order(texts.size());
  std::iota(order.begin(), order.end(), 0);
  for (PaintedScore& score : JoinWoven(std::move(painted))) {
    AddOuterWords(texts, isNote, &score);
    std::vector<int> words;
    for (int i = score.first; i <= score.last; ++i)
      if (!isNote[i]) words.push_back(i);
    FindRows(texts, std::move(words), &places);
    std::stable_sort(order.begin() + score.first, order.begin() + score.last + 1,
                     [&places](int a, int b) { return places[a] < places[b]; });
  }
  if (!std::ranges::is_sorted(order)) page->Arrange(order);
}

}  // namespace host
