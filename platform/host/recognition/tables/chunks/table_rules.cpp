/*
 * Gathers the drawn rules of a page and the visible sides of its filled boxes into one list for
 * each direction, and groups those that touch into nets. The constructor does the filtering and
 * joining, and its steps build on each other: boxes are thinned out before their sides are taken,
 * and sides are added before pieces are joined. `GroundAt` and `Nets` then just read the stored
 * lists. The first relies on boxes in the order of painting, the second on horizontal rules in
 * ascending order of position.
 */
#include "platform/host/recognition/tables/chunks/table_rules.h"

#include <algorithm>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/field_frames.h"
#include "platform/host/recognition/tables/chunks/underlines.h"
#include "platform/host/recognition/words/color_hash.h"

namespace host {

namespace {

/// Rules that end this close to each other meet.
constexpr double kTouch = 3;
/// A page with more rules shows a drawing or a map.
constexpr size_t kMostRules = 2000;

/// Joins the pieces that look like one line. Cells often draw their borders each for itself, side by side or twice.
std::vector<TableRule> Join(std::vector<TableRule> pieces) {
  constexpr double kSameLine = 2;
  std::sort(pieces.begin(), pieces.end(), [](const auto& a, const auto& b) { return a.position < b.position; });
  std::vector<TableRule> joined;
  for (size_t first = 0, end; first < pieces.size(); first = end) {
    // The distance is measured from the first piece of the group, so small steps can't chain: of
    // 10, 11.5 and 12.5, the last begins a new group.
    for (end = first + 1; end < pieces.size() && pieces[end].position - pieces[first].position <= kSameLine;) ++end;
    std::sort(pieces.begin() + first, pieces.begin() + end,
              [](const auto& a, const auto& b) { return a.from < b.from; });
    // Marks where the rules of this group begin, so that a piece is never joined to a rule of the
    // group before.
    const size_t line = joined.size();
    for (size_t i = first; i < end; ++i) {
      if (joined.size() == line || pieces[i].from > joined.back().to + kTouch) {
        joined.push_back(pieces[i]);
        continue;
      }
      TableRule& rule = joined.back();
      constexpr double kSamePlace = 1.5;
      constexpr double kLongestDash = 5;
      // Records a joint where a piece carries the rule on, as at 50 for 0 to 50 and 50 to 100. A
      // border drawn twice reaches no further and adds none, nor does a short dash. This must come
      // before `rule.to` grows.
      if (pieces[i].from > rule.to - kSamePlace && pieces[i].to > rule.to + kSamePlace &&
          pieces[i].Length() > kLongestDash)
        rule.joints.push_back(rule.to);
      rule.to = std::max(rule.to, pieces[i].to);
      rule.isDrawn |= pieces[i].isDrawn;
      rule.width = std::max(rule.width, pieces[i].width);
    }
  }
  return joined;
}

/// One side of a filled box.
struct BoxSide {
  uint64_t color;
  double position;
  double from;
  double to;
  /// Whether the box is above the side, or right of it.
  bool isBefore;
};

/// Adds the parts of the sides that can be seen: where boxes of one colour touch, nothing parts them.
void AddVisible(std::vector<BoxSide> sides, std::vector<TableRule>* rules) {
  // Sides of one colour hide each other only if they are closer than this and their boxes lie on
  // opposite sides.
  constexpr double kNoGap = 1;
  std::sort(sides.begin(), sides.end(), [](const BoxSide& a, const BoxSide& b) {
    return a.color != b.color ? a.color < b.color : a.position < b.position;
  });
  for (size_t i = 0; i < sides.size(); ++i) {
    const BoxSide& side = sides[i];
    // Begins with the whole side and cuts out what each opposite side covers. If a side from 0 to
    // 100 meets one from 40 to 60, then 0 to 40 and 60 to 100 remain of it, and nothing of the
    // other. `sides` itself stays uncut, so the order of the cuts doesn't matter.
    std::vector<TableRule> parts = {{side.position, side.from, side.to}};
    const auto hide = [&](const BoxSide& other) {
      if (other.isBefore == side.isBefore || parts.empty()) return;
      std::vector<TableRule> left;
      for (const TableRule& part : parts) {
        if (other.from > part.from) left.push_back({part.position, part.from, std::min(part.to, other.from)});
        if (other.to < part.to) left.push_back({part.position, std::max(part.from, other.to), part.to});
      }
      parts = std::move(left);
    };
    // Sorting by colour and then position puts the sides within reach next to this one, so both
    // searches can stop at the first that fails.
    for (size_t j = i; j-- > 0 && sides[j].color == side.color && side.position - sides[j].position < kNoGap;)
      hide(sides[j]);
    for (size_t j = i + 1;
         j < sides.size() && sides[j].color == side.color && sides[j].position - side.position < kNoGap; ++j)
      hide(sides[j]);
    rules->insert(rules->end(), parts.begin(), parts.end());
  }
}

/// Returns the boxes whose edges can be seen. Those of a shadow fade, and a box on a ground of its own colour has none,
/// such as the ground of a line in a cell, or a white box on the sheet.
std::vector<FilledBox> VisibleBoxes(std::vector<FilledBox> all) {
  std::erase_if(all, [](const FilledBox& filled) { return filled.isMasked; });
  constexpr size_t kNear = 40;  // a ground is painted shortly before what stands on it
  constexpr float kSlack = 0.5;
  const uint64_t sheet = HashOfPaper();
  std::vector<FilledBox> visible;
  for (size_t i = 0; i < all.size(); ++i) {
    uint64_t ground = sheet;
    // Goes back to the last box painted before that holds this one. A box in the colour of the
    // sheet searches back to the first, since without a ground found it would count as white on
    // white and be dropped. For other colours, giving up early merely keeps the box.
    for (size_t j = i; j-- > 0 && (i - j < kNear || all[i].color == sheet);) {
      if (Overhang(all[i].box, all[j].box) >= kSlack) continue;
      ground = all[j].color;
      break;
    }
    if (all[i].color != ground) visible.push_back(all[i]);
  }
  return visible;
}

}  // namespace

TableRules::TableRules(const PagePieces& page, const std::vector<Chart>& charts) {
  std::vector<Rule> rules = RulesBesideFields(page);
  std::erase_if(rules, [&charts](const Rule& rule) {
    return std::ranges::any_of(
        charts, [&rule](const Chart& chart) { return chart.isScore && Overhang(rule.Box(), chart.box) <= 0; });
  });
  // Beyond the limit this step is skipped, but the rules are still kept: joining may bring their
  // number down.
  if (rules.size() <= kMostRules) rules = WithoutUnderlines(page, std::move(rules));
  for (const Rule& rule : rules)
    (rule.isHorizontal ? horizontal_ : vertical_).push_back({rule.position, rule.from, rule.to, {}, true, rule.width});
  const double pageWidth = page.visible.right - page.visible.left;
  const double pageHeight = page.visible.top - page.visible.bottom;
  std::vector<BoxSide> level;
  std::vector<BoxSide> upright;
  // With too many boxes `grounds_` stays empty: no sides are added, and `GroundAt` returns 0
  // everywhere.
  if (page.boxes.size() <= kMostRules) grounds_ = VisibleBoxes(page.boxes);
  for (const FloatRect& button : PushButtons(page))
    std::erase_if(grounds_, [&](const FilledBox& filled) { return Overhang(filled.box, button) < 1; });
  for (const FilledBox& filled : grounds_) {
    const FloatRect& box = filled.box;
    // A ground of nearly the whole page gives no sides, but it stays in `grounds_`, where
    // `GroundAt` still finds it.
    if (box.right - box.left > 0.95 * pageWidth || box.top - box.bottom > 0.9 * pageHeight) continue;
    level.push_back({filled.color, box.bottom, box.left, box.right, true});
    level.push_back({filled.color, box.top, box.left, box.right, false});
    upright.push_back({filled.color, box.left, box.bottom, box.top, true});
    upright.push_back({filled.color, box.right, box.bottom, box.top, false});
  }
  AddVisible(std::move(level), &horizontal_);
  AddVisible(std::move(upright), &vertical_);
  for (std::vector<TableRule>* rules : {&horizontal_, &vertical_}) {
    *rules = Join(std::move(*rules));
    // Lengths are checked after joining, because a dashed line consists of pieces that are each
    // too short.
    constexpr double kShortest = 5;
    std::erase_if(*rules, [](const TableRule& rule) { return rule.Length() < kShortest; });
    // A direction that still has too many rules is given up entirely, and then `Nets` finds
    // nothing.
    if (rules->size() > kMostRules) rules->clear();
  }
  // Rules from edge to edge of the sheet decorate it, such as the head and the foot of a slide.
  std::erase_if(horizontal_, [&page](const TableRule& rule) {
    // Needs the joined rules as well, since a line across the sheet may be painted in several
    // pieces.
    constexpr double kOnEdge = 2;
    return rule.from < page.sheet.left + kOnEdge && rule.to > page.sheet.right - kOnEdge;
  });
}

uint64_t TableRules::GroundAt(double x, double y) const {
  const auto holds = [x, y](const FilledBox& filled) {
    return filled.box.left < x && filled.box.right > x && filled.box.bottom < y && filled.box.top > y;
  };
  // Searches backwards, so that the box painted last wins. A place exactly on an edge is not
  // inside.
  const auto ground = std::find_if(grounds_.rbegin(), grounds_.rend(), holds);
  return ground == grounds_.rend() ? 0 : ground->color;
}

std::vector<RuleNet> TableRules::Nets() const {
  const size_t across = horizontal_.size();
  // Each rule starts as a set of its own, and sets are merged when rules touch. Horizontal rules
  // take the numbers below `across`, vertical ones follow.
  std::vector<size_t> parents(across + vertical_.size());
  std::iota(parents.begin(), parents.end(), 0);
  const auto root = [&parents](size_t i) {
    while (parents[i] != i) i = parents[i] = parents[parents[i]];
    return i;
  };
  for (size_t v = 0; v < vertical_.size(); ++v) {
    const TableRule& upright = vertical_[v];
    // Skips the horizontal rules below the lower end by bisection. With `kTouch` on each end, an
    // upright at 103 still touches a rule that ends at 100, while one at 104 doesn't.
    const auto first = std::lower_bound(horizontal_.begin(), horizontal_.end(), upright.from - kTouch,
                                        [](const TableRule& rule, double y) { return rule.position < y; });
    for (auto h = first; h != horizontal_.end() && h->position <= upright.to + kTouch; ++h)
      if (h->from <= upright.position + kTouch && h->to >= upright.position - kTouch)
        parents[root(across + v)] = root(h - horizontal_.begin());
  }

  std::vector<RuleNet> nets;
  std::vector<int> netOf(parents.size(), -1);
  for (size_t i = 0; i < parents.size(); ++i) {
    int& net = netOf[root(i)];
    if (net < 0) {
      net = static_cast<int>(nets.size());
      nets.push_back({{1e9F, 1e9F, -1e9F, -1e9F}, {}, {}});
    }
    const bool isHorizontal = i < across;
    const TableRule& rule = isHorizontal ? horizontal_[i] : vertical_[i - across];
    // Taken after the `push_back` above, which may move the nets.
    RuleNet& into = nets[net];
    (isHorizontal ? into.horizontal : into.vertical).push_back(rule);
    const auto stretch = [](double from, double to, float* low, float* high) {
      *low = std::min(*low, static_cast<float>(from));
      *high = std::max(*high, static_cast<float>(to));
    };
    stretch(isHorizontal ? rule.from : rule.position, isHorizontal ? rule.to : rule.position, &into.box.left,
            &into.box.right);
    stretch(isHorizontal ? rule.position : rule.from, isHorizontal ? rule.position : rule.to, &into.box.bottom,
            &into.box.top);
  }
  // A rule that touches none of the other direction has formed a net by itself, which goes here.
  std::erase_if(nets, [](const RuleNet& net) { return net.horizontal.empty() || net.vertical.empty(); });
  return nets;
}

}  // namespace host
