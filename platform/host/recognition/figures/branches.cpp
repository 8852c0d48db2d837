#include "platform/host/recognition/figures/branches.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

/// Words that a line may lead to.
struct Name {
  FloatRect box;
  double size;
};

bool IsName(const JoinedWords& words) {
  return !IsSentence(words) && !words.first->isFixed && HasLetterOrDigit(words.text) &&
         !LabelOf(words.text).IsNumbering();
}

/// Whether the words are the next line of the name: centred below it, or flush with it when a sentence goes on.
bool IsNextLine(const Name& name, const JoinedWords& words) {
  const FloatRect& box = words.box;
  const bool isCentred = std::abs(name.box.left + name.box.right - box.left - box.right) < 2 * kHair;
  const bool isFlush = std::abs(name.box.left - box.left) < kHair;
  return (isCentred || (isFlush && BeginsSmall(words.text))) && 2 * Distance(name.box, box) < name.size;
}

bool IsLong(const DrawnLine& line) { return line.isSlanted && LengthOf(line.Box()) > kLongestTip; }

/// Whether the line runs between two things, rather than beside two that stand below each other.
bool Joins(const DrawnLine& line, const Arrow& branch) {
  const auto& [one, other] = branch.things;
  const FloatRect box = line.Box();
  return !IsEmpty(one) && !IsEmpty(other) && 2 * Gap(one, other) > std::min(box.right - box.left, box.top - box.bottom);
}

bool ShareName(const Arrow& one, const Arrow& other) {
  return std::ranges::any_of(one.things, [&](const FloatRect& thing) {
    return std::ranges::any_of(other.things, [&](const FloatRect& known) { return HoldsCenter(known, thing); });
  });
}

class BranchFinder {
 public:
  BranchFinder(const std::vector<DrawnLine>& lines, const std::vector<JoinedWords>& words) : lines_(lines) {
    for (const JoinedWords& one : words) {
      if (!IsName(one)) continue;
      if (!names_.empty() && IsNextLine(names_.back(), one))
        names_.back().box = Union(names_.back().box, one.box);
      else
        names_.push_back({one.box, one.first->size});
    }
  }

  std::vector<Arrow> Find() {
    constexpr size_t kMost = 1000;
    constexpr size_t kMostCompared = 10'000'000;
    for (const DrawnLine& line : lines_) {
      compared_ += names_.size();
      if (compared_ > kMostCompared || forks_.size() + others_.size() + found_.size() > kMost) break;
      Add(line);
    }
    for (const auto& [line, branch] : forks_) {
      // A line that is painted twice is no fork.
      const auto isFork = [&](const auto& other) {
        return Overhang(other.first, line) > kTouchingLine && ShareName(other.second, branch);
      };
      (std::ranges::any_of(forks_, isFork) ? found_ : others_).push_back(branch);
    }
    const auto isPart = [this](const Arrow& branch) {
      if (std::ranges::none_of(found_, [&](const Arrow& known) { return ShareName(branch, known); })) return false;
      found_.push_back(branch);
      return true;
    };
    while (std::erase_if(others_, isPart) > 0) {
    }
    return std::move(found_);
  }

 private:
  void Add(const DrawnLine& line) {
    // Both distances are parts of the letter size.
    constexpr double kClose = 0.5;
    constexpr double kNear = 1;
    if (IsLong(line)) {
      Arrow branch = {{NameAt(line, 0, kClose), NameAt(line, 1, kClose)}, line.textsBefore};
      if (Joins(line, branch)) return found_.push_back(branch);
      const size_t unnamed = IsEmpty(branch.things[0]) ? 0 : 1;
      if (!line.HasTip() && IsEmpty(branch.things[unnamed]) && !IsEmpty(branch.things[1 - unnamed])) {
        branch.things[unnamed] = LineAt(line, unnamed);
        if (!IsEmpty(branch.things[unnamed])) return found_.push_back(branch);
      }
    }
    const Arrow branch = {{NameAt(line, 0, kNear), NameAt(line, 1, kNear)}, line.textsBefore};
    if (!Joins(line, branch)) return;
    if (line.isSlanted)
      forks_.emplace_back(line.Box(), branch);
    else
      others_.push_back(branch);
  }

  /// Returns the box of the nearest name at that end of the line. An arrow's tip may lie between them.
  FloatRect NameAt(const DrawnLine& line, size_t which, double near) const {
    const auto& [place, tip] = line.ends[which];
    const FloatRect name = NameAt(place, line, near);
    return IsEmpty(name) && !IsEmpty(tip) ? NameAt(tip, line, near) : name;
  }

  /// Returns the nearest name within reach of the end. However large its letters are, it may not be further off than
  /// the line is long.
  FloatRect NameAt(const FloatRect& end, const DrawnLine& line, double near) const {
    const FloatRect box = line.Box();
    // Words beside a level or an upright line are not what it leads to.
    const auto isBeside = [&](const FloatRect& name) {
      const float x = (name.left + name.right) / 2;
      const float y = (name.bottom + name.top) / 2;
      return !line.isSlanted && (box.left == box.right || (x > box.left && x < box.right)) &&
             (box.bottom == box.top || (y > box.bottom && y < box.top));
    };
    FloatRect nearest;
    double gap = 0;
    for (const Name& name : names_) {
      const double here = Gap(name.box, end);
      if (here > std::min<double>(near * name.size, LengthOf(box)) || (!IsEmpty(nearest) && here >= gap) ||
          isBeside(name.box))
        continue;
      gap = here;
      nearest = name.box;
    }
    return nearest;
  }

  /// Returns the box of another line that begins at that end, or an empty one. The root of a tree may have no name.
  FloatRect LineAt(const DrawnLine& line, size_t which) {
    compared_ += lines_.size();
    const auto isThere = [&](const DrawnLine& other) {
      return IsLong(other) && other.object != line.object &&
             std::ranges::any_of(other.ends, [&](const DrawnLine::End& end) {
               return Gap(end.place, line.ends[which].place) < kTouchingLine;
             });
    };
    const auto other = std::ranges::find_if(lines_, isThere);
    return other == lines_.end() ? FloatRect() : other->Box();
  }

  const std::vector<DrawnLine>& lines_;
  std::vector<Name> names_;
  std::vector<Arrow> found_;
  /// Slanted lines that are short, or end further away from their names. One alone doesn't tell a drawing.
  std::vector<std::pair<FloatRect, Arrow>> forks_;
  std::vector<Arrow> others_;
  size_t compared_ = 0;
};

}  // namespace

std::vector<Arrow> FindBranches(const std::vector<DrawnLine>& lines, const std::vector<JoinedWords>& words) {
  return BranchFinder(lines, words).Find();
}

}  // namespace host
