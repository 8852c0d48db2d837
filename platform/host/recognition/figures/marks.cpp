/*
 * Sorts the words of a page into short marks and other words, gives the marks to the closest
 * drawing without images, and lets such a drawing grow over its marks step by step. The other
 * words act as barriers: a mark is not taken if one of them would come to lie in the widened box.
 * A cluster changes only at the end, once its marks prove to reach across the drawing.
 */
#include "platform/host/recognition/figures/marks.h"

#include <algorithm>
#include <string_view>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the sign relates two sides of an equation. Such a text names nothing.
bool IsRelation(char16_t unit) { return std::u16string_view(u"=<>").find(unit) != std::u16string_view::npos; }

bool IsMark(const JoinedWords& words) {
  constexpr int kLongestUnit = 2;
  constexpr double kLongest = 5;  // of the size
  if (words.first->isFixed || words.box.right - words.box.left > kLongest * words.first->size ||
      !HasLetterOrDigit(words.text) || LabelOf(words.text).IsNumbering())
    return false;
  // Counts the letters in a row and starts again at each unit that is no letter: "AB 12 cm" stays
  // at two, while "abc" reaches three and fails.
  int letters = 0;
  return std::ranges::all_of(words.text, [&](char16_t unit) {
    letters = IsLetter(unit) ? letters + 1 : 0;
    return letters <= kLongestUnit && !IsFullWidth(unit) && !IsRelation(unit) && !IsOrnament({&unit, 1});
  });
}

/// Whether a share in percent stands right below the name, as in a pie chart.
bool NamesShare(const JoinedWords& name, const JoinedWords& share) {
  return share.text.ends_with(u'%') && IsMark(share) && name.first->size == share.first->size &&
         ShareColumn(name.box, share.box) && name.box.bottom > share.box.bottom &&
         Gap(name.box, share.box) < share.first->size / 2;
}

bool IsLineDrawing(const Cluster& cluster) { return !cluster.hasImage && IsPicture(cluster.drawn); }

void AddMarksTo(Cluster* cluster, std::vector<const JoinedWords*> marks, const std::vector<JoinedWords>& others) {
  FloatRect around = cluster->drawn;
  FloatRect named;
  const auto isInside = [&](const JoinedWords* mark) { return HoldsCenter(cluster->drawn, mark->box); };
  const auto inside = std::ranges::find_if(marks, isInside);
  // The loop below erases from the marks, so this keeps the pointer to the words and not the
  // iterator.
  const JoinedWords* known = inside == marks.end() ? nullptr : *inside;
  const auto isPart = [&](const JoinedWords* mark) {
    if (Gap(around, mark->box) > mark->first->size || (known && !AreInOneFrame(*known, *mark, cluster->drawn)))
      return false;
    const FloatRect wider = Union(around, mark->box);
    const auto isBetween = [&](const JoinedWords& words) {
      return HoldsCenter(wider, words.box) && !HoldsCenter(cluster->drawn, words.box);
    };
    if (std::ranges::any_of(others, isBetween)) return false;
    around = wider;
    named = Union(named, mark->box);
    return true;
  };
  // Each mark taken widens the reach, so those left over are tried again until a pass takes none.
  // At size 10, a mark 15 away from the drawing can be reached once another between them has been
  // added.
  while (std::erase_if(marks, isPart) > 0) {
  }
  // The box around the taken marks must overlap the drawing. Marks at its left and right span it
  // and pass; a column of marks beside it does not, and the cluster stays as it was.
  if (IsEmpty(named) || Gap(named, cluster->drawn) >= 0) return;
  cluster->drawn = around;
  cluster->box = Union(cluster->box, around);
}

}  // namespace

void AddMarks(const std::vector<JoinedWords>& words, std::vector<Cluster>* clusters) {
  std::vector<const JoinedWords*> all;
  std::vector<JoinedWords> others;
  for (size_t i = 0; i < words.size(); ++i) {
    if (IsMark(words[i]) || (i + 1 < words.size() && NamesShare(words[i], words[i + 1])))
      all.push_back(&words[i]);
    else
      others.push_back(words[i]);
  }
  std::vector<std::vector<const JoinedWords*>> marks(clusters->size());
  for (const JoinedWords* mark : all) {
    // Such a number is in neither list: it neither widens a drawing nor keeps marks away from it.
    if (IsNumberOfLine(*mark, others)) continue;
    // A mark names the drawing that it stands closest to.
    const auto distanceOf = [&](const Cluster& cluster) {
      constexpr float kEndless = 1e6F;
      return IsLineDrawing(cluster) ? Gap(cluster.drawn, mark->box) : kEndless;
    };
    const auto nearest = std::ranges::min_element(*clusters, {}, distanceOf);
    marks[nearest - clusters->begin()].push_back(mark);
  }
  for (size_t i = 0; i < clusters->size(); ++i)
    if (IsLineDrawing((*clusters)[i])) AddMarksTo(&(*clusters)[i], marks[i], others);
}

}  // namespace host
