#include "platform/host/recognition/figures/scores.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <set>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/clusters.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Returns the places where five lines, or four as in chant, are equally long and equally far apart, closer than lines
/// of text.
std::vector<FloatRect> FindCloseLines(const PagePieces& page) {
  constexpr double kWidestSpace = 10;
  constexpr double kSameSpace = 0.15;
  std::map<std::pair<long, long>, std::set<double>> lines;
  for (const Rule& rule : page.rules)
    if (rule.isHorizontal) lines[{std::lround(rule.from), std::lround(rule.to)}].insert(rule.position);
  std::vector<FloatRect> found;
  for (const auto& [ends, positions] : lines) {
    const std::vector<double> y(positions.begin(), positions.end());
    for (size_t first = 0, last; first + 1 < y.size(); first = last) {
      const double space = y[first + 1] - y[first];
      last = first + 1;
      while (last + 1 < y.size() && std::abs(y[last + 1] - y[last] - space) < kSameSpace * space) ++last;
      const size_t spaces = last - first;
      if ((spaces == 3 || spaces == 4) && space < kWidestSpace)
        found.push_back({static_cast<float>(ends.first), static_cast<float>(y[first]), static_cast<float>(ends.second),
                         static_cast<float>(y[last])});
    }
  }
  return found;
}

/// Joins lines that go on in one row. Programs may draw those of each bar of music by themselves.
std::vector<FloatRect> JoinBars(std::vector<FloatRect> bars) {
  std::ranges::sort(bars, {}, [](const FloatRect& bar) { return std::pair(bar.bottom, bar.left); });
  std::vector<FloatRect> lines;
  for (const FloatRect& bar : bars) {
    if (!lines.empty() && lines.back().bottom == bar.bottom && lines.back().top == bar.top &&
        bar.left < lines.back().right + kHair)
      lines.back().right = std::max(lines.back().right, bar.right);
    else
      lines.push_back(bar);
  }
  return lines;
}

/// Returns the typefaces that words are written in. Letters of fonts for music stand apart.
std::set<size_t> FindFacesOfWords(const std::vector<TextPiece>& texts) {
  constexpr size_t kWord = 5;     // different letters; signs for loudness have fewer
  constexpr double kTouch = 0.1;  // of the size
  std::set<size_t> faces;
  std::set<char16_t> letters;
  const TextPiece* last = nullptr;
  for (const TextPiece& text : texts) {
    const bool goesOn = last && last->face == text.face && last->baseline == text.baseline &&
                        Distance(last->box, text.box) < kTouch * text.size;
    if (!goesOn) letters.clear();
    for (const char16_t unit : text.text)
      if (IsLetter(unit) && !IsPrivate(unit)) letters.insert(unit);
    if (letters.size() >= kWord) faces.insert(text.face);
    last = &text;
  }
  return faces;
}

class ScoreFinder {
 public:
  explicit ScoreFinder(const PagePieces& page) : page_(page) {
    constexpr size_t kMostStaves = 200;
    const std::vector<FloatRect> lines = JoinBars(FindCloseLines(page));
    if (lines.empty() || lines.size() > kMostStaves) return;
    const std::set<size_t> words = FindFacesOfWords(page.texts);
    for (const FloatRect& staff : lines)
      if (IsStaff(staff, words)) scores_.push_back(WithRoomForNotes(staff));
  }

  std::vector<Chart> Find() {
    std::vector<Chart> scores;
    if (scores_.empty()) return scores;
    JoinStaves();
    FindNotes();
    for (FloatRect& box : scores_) {
      AddNotes(&box);
      scores.push_back({box, static_cast<int>(page_.texts.size()), true, {}});
      Chart& score = scores.back();
      for (int i = 0; i < std::ssize(page_.texts); ++i) {
        if (!HoldsCenter(box, page_.texts[beginnings_[i]].box)) continue;
        score.firstText = std::min(score.firstText, i);
        if (isNote_[i]) score.notes.push_back(i);
      }
    }
    return scores;
  }

 private:
  static constexpr float kNear = 20;  // as lines of text

  /// Whether the lines are a staff: a clef, or letters of a font for music, are as high as the lines together. Text in
  /// a table fits between two lines.
  bool IsStaff(const FloatRect& lines, const std::set<size_t>& facesOfWords) {
    constexpr float kLarge = 0.7F;
    constexpr float kSmall = 0.25F;
    const float height = lines.top - lines.bottom;
    if (lines.right - lines.left < height) return false;
    const auto isClef = [&](const Drawing& drawing) {
      return drawing.box.top - drawing.box.bottom > kLarge * height && drawing.box.right - drawing.box.left < height &&
             HoldsCenter(lines, drawing.box);
    };
    bool isStaff = std::ranges::any_of(page_.drawings, isClef);
    std::set<size_t> faces;
    for (const TextPiece& text : page_.texts) {
      if (!HoldsCenter(lines, text.box)) continue;
      if (text.size < kSmall * height) return false;
      const bool isNumber = std::ranges::any_of(text.text, IsDigit);  // the measure may be set in any font
      if (text.size > kLarge * height && !isNumber && !facesOfWords.contains(text.face)) faces.insert(text.face);
    }
    faces_.insert(faces.begin(), faces.end());
    return isStaff || !faces.empty();
  }

  /// Returns the staff with room for the notes right above and below it. Without that a small staff would be too low
  /// for a picture.
  static FloatRect WithRoomForNotes(const FloatRect& staff) {
    const float height = staff.top - staff.bottom;
    const float room = std::max(height / 4, kSmallestPicture - height);
    return {staff.left, staff.bottom - room, staff.right, staff.top + room};
  }

  /// Joins staves that a bar line connects. Stems of notes make the scores higher, too.
  void JoinStaves() {
    for (const Rule& rule : page_.rules) {
      if (rule.isHorizontal) continue;
      FloatRect box = rule.Box();
      const auto isApart = [line = box](const FloatRect& score) { return Gap(score, line) > kHair; };
      const auto joined = std::partition(scores_.begin(), scores_.end(), isApart);
      if (joined == scores_.end()) continue;
      for (auto score = joined; score != scores_.end(); ++score) box = Union(box, *score);
      scores_.erase(joined, scores_.end());
      scores_.push_back(box);
    }
  }

  static bool IsMark(const TextPiece& text) {
    return std::ranges::all_of(text.text, [](char16_t unit) { return IsDigit(unit) || IsPrivate(unit); });
  }

  /// Marks the texts that are notes. Words may be painted letter by letter, and a number right behind a word is a part
  /// of it, as in the name of a chord.
  void FindNotes() {
    constexpr double kBlank = 0.4;  // of the size
    const auto isOfFont = [this](const TextPiece& text) { return faces_.contains(text.face); };
    const std::vector<TextPiece>& texts = page_.texts;
    for (size_t i = 0; i < texts.size(); ++i) {
      const TextPiece& text = texts[i];
      const bool goesOn =
          i > 0 && !isOfFont(text) && !isOfFont(texts[i - 1]) && Gap(texts[i - 1].box, text.box) < kBlank * text.size;
      beginnings_.push_back(goesOn ? beginnings_.back() : i);
      isNote_.push_back(isOfFont(text) || (IsMark(text) && (!goesOn || isNote_.back())));
      if (isOfFont(text) || (isNote_.back() && std::ranges::none_of(text.text, IsDigit)))
        notes_.push_back({(text.box.left + text.box.right) / 2, static_cast<float>(text.Middle())});
    }
    std::ranges::sort(notes_, {}, &FloatPoint::y);
  }

  /// Widens the score to the notes above, below and in front of it, as long as each is near the one before.
  void AddNotes(FloatRect* score) const {
    constexpr float kAroundNote = 2;
    const auto add = [score](const FloatPoint& note) {
      if (note.x < score->left - kNear || note.x > score->right) return true;
      if (note.y > score->top + kNear || note.y < score->bottom - kNear) return false;
      score->left = std::min(score->left, note.x - kAroundNote);
      score->top = std::max(score->top, note.y + kAroundNote);
      score->bottom = std::min(score->bottom, note.y - kAroundNote);
      return true;
    };
    const auto first = std::ranges::lower_bound(notes_, score->bottom, {}, &FloatPoint::y);
    for (auto above = first; above != notes_.end() && add(*above);) ++above;
    for (auto below = first; below != notes_.begin() && add(*std::prev(below));) --below;
  }

  const PagePieces& page_;
  /// The boxes of the scores; at first each staff by itself.
  std::vector<FloatRect> scores_;
  /// The typefaces of notes and other signs of music.
  std::set<size_t> faces_;
  /// For each text the index of the first text of its word.
  std::vector<size_t> beginnings_;
  /// For each text whether it is a sign of music, a number or a mark.
  std::vector<bool> isNote_;
  /// The middles of all notes, from below.
  std::vector<FloatPoint> notes_;
};

}  // namespace

std::vector<Chart> FindScores(const PagePieces& page) { return ScoreFinder(page).Find(); }

}  // namespace host
