/*
 * Groups the images and drawings of a page into figures by joining boxes that touch. Images are
 * joined and judged first, so that strips of a background are dropped as a whole before paths
 * could attach to them. Then drawings, charts and filled boxes are added and joined again. Groups
 * that are too small, lie behind running text or hold a table are left out. The rest receive their
 * objects and, if paths or charts are among them, the texts on them.
 */
#include "platform/host/recognition/figure_finder.h"

#include <algorithm>
#include <unordered_set>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/charts.h"

namespace host {

namespace {

/// What is smaller in either direction is a sign or an ornament.
constexpr float kSmallest = 20;
/// Pages with more drawings are maps and plans: one figure for all.
constexpr size_t kMostDrawings = 2000;

double AreaOf(const FloatRect& box) { return double(box.right - box.left) * (box.top - box.bottom); }

// Boxes up to `near` apart count as touching, so 3 allows a gap from 10 to 13.
bool Touch(const FloatRect& a, const FloatRect& b, float near) {
  return a.left <= b.right + near && b.left <= a.right + near && a.bottom <= b.top + near && b.bottom <= a.top + near;
}

bool Holds(const FloatRect& outer, const FloatRect& box) {
  constexpr float kHair = 2;
  return box.left >= outer.left - kHair && box.right <= outer.right + kHair && box.bottom >= outer.bottom - kHair &&
         box.top <= outer.top + kHair;
}

class FigureFinder {
 public:
  FigureFinder(const PagePieces& page, const std::vector<FoundTable>& tables) : page_(page), tables_(tables) {}

  std::vector<FoundFigure> Find() {
    // Writers cut images to strips, which are a picture or a background together.
    for (const Drawing& drawing : page_.drawings)
      if (drawing.isImage) Add(drawing.box, drawing.textsBefore, false);
    // Has to come before the background test: single strips may each be too small, or carry too
    // few letters, to be recognised.
    Join();
    std::erase_if(clusters_, [this](const Cluster& cluster) { return IsBackground(cluster.box); });
    for (const Drawing& drawing : page_.drawings)
      if (!drawing.isImage && !IsBackground(drawing.box)) Add(drawing.box, drawing.textsBefore, true);
    // Charts and filled boxes come in with -1 and can't make a figure by themselves, so without a
    // cluster by now there is nothing to find.
    if (clusters_.empty()) return {};
    for (const FloatRect& chart : FindCharts(page_)) Add(chart, -1, true);
    for (const FilledBox& box : page_.boxes)
      if (!IsInTable(box.box) && !IsBackground(box.box)) Add(box.box, -1, false);
    Join();
    std::vector<FoundFigure> figures;
    for (const Cluster& cluster : clusters_) {
      const FloatRect& box = cluster.box;
      // Tested again on the joined box, since a group may cover running text or a table that none
      // of its members did.
      if (cluster.textsBefore < 0 || box.right - box.left < kSmallest || box.top - box.bottom < kSmallest ||
          IsBackground(box) || HoldsTable(box))
        continue;
      figures.push_back({box, {}, {}, cluster.textsBefore});
      AddObjects(&figures.back());
      if (cluster.isDrawn) AddTexts(&figures.back());
    }
    std::sort(figures.begin(), figures.end(),
              [](const FoundFigure& a, const FoundFigure& b) { return a.textsBefore < b.textsBefore; });
    return figures;
  }

 private:
  struct Cluster {
    FloatRect box;
    /// -1 as long as there are only filled boxes, which are no picture.
    int textsBefore;
    /// Made of paths. Words in it are labels, while words on an image are read like any others.
    bool isDrawn;
  };

  void Add(const FloatRect& box, int textsBefore, bool isDrawn) {
    // Once the limit is reached, the last cluster grows around each further box. Its `textsBefore`
    // and `isDrawn` stay as they were.
    if (clusters_.size() < kMostDrawings)
      clusters_.push_back({box, textsBefore, isDrawn});
    else
      clusters_.back().box = Union(clusters_.back().box, box);
  }

  bool IsInTable(const FloatRect& box) const {
    return std::any_of(tables_.begin(), tables_.end(),
                       [&](const FoundTable& table) { return HoldsCenter(table.box, box); });
  }

  /// A frame around a table is none of its own.
  bool HoldsTable(const FloatRect& box) const {
    return std::any_of(tables_.begin(), tables_.end(),
                       [&](const FoundTable& table) { return HoldsCenter(box, table.box); });
  }

  /// True when running text stands on it: more than a drawing has.
  bool IsBackground(const FloatRect& box) {
    constexpr double kSmall = 0.02;  // of the page
    constexpr size_t kRunningText = 300;
    // On a page of 600 by 800, boxes under 9600 in area are never a background. Only larger ones
    // use up `judged_`, which is shared by all calls and limits how often the texts are walked
    // through; past the limit the answer is false.
    if (AreaOf(box) < kSmall * AreaOf(page_.visible) || ++judged_ > kMostDrawings) return false;
    size_t letters = 0;
    for (const TextPiece& text : page_.texts)
      if (HoldsCenter(box, text.box)) letters += text.text.size();
    return letters > kRunningText;
  }

  /// What touches is one, until nothing touches any more.
  void Join() {
    constexpr float kNear = 3;
    constexpr int kMostRounds = 20;
    bool isJoined = true;
    for (int round = 0; isJoined && round < kMostRounds; ++round) {
      isJoined = false;
      std::vector<Cluster> joined;
      for (const Cluster& cluster : clusters_) {
        // Searches from the newest cluster back, so a box goes to the latest one that it touches.
        const auto other = std::find_if(joined.rbegin(), joined.rend(),
                                        [&](const Cluster& known) { return Touch(known.box, cluster.box, kNear); });
        isJoined |= other != joined.rend();
        if (other == joined.rend()) {
          joined.push_back(cluster);
          continue;
        }
        other->box = Union(other->box, cluster.box);
        other->isDrawn |= cluster.isDrawn;
        // A group of filled boxes takes its place in the text from the first member that has one.
        if (other->textsBefore < 0) other->textsBefore = cluster.textsBefore;
      }
      clusters_ = std::move(joined);
    }
  }

  template <typename Piece>
  void AddObjects(const std::vector<Piece>& pieces, FoundFigure* figure) {
    for (const Piece& piece : pieces)
      if (Holds(figure->box, BoxOf(piece)) && taken_.insert(piece.object).second)
        figure->parts.push_back({BoxOf(piece), piece.object});
  }
  // A rule has no box of its own, so it gets one without thickness. This overload is preferred to
  // the template, which reads `box`.
  static FloatRect BoxOf(const Rule& rule) {
    const auto place = static_cast<float>(rule.position);
    const auto from = static_cast<float>(rule.from);
    const auto to = static_cast<float>(rule.to);
    return rule.isHorizontal ? FloatRect{from, place, to, place} : FloatRect{place, from, place, to};
  }
  template <typename Piece>
  static FloatRect BoxOf(const Piece& piece) {
    return piece.box;
  }

  void AddObjects(FoundFigure* figure) {
    AddObjects(page_.drawings, figure);
    AddObjects(page_.boxes, figure);
    AddObjects(page_.rules, figure);
  }

  void AddTexts(FoundFigure* figure) {
    // Texts are chosen by their centre, so a label that sticks out of the figure still belongs to
    // it.
    for (size_t i = 0; i < page_.texts.size(); ++i)
      if (HoldsCenter(figure->box, page_.texts[i].box)) figure->texts.push_back(static_cast<int>(i));
  }

  const PagePieces& page_;
  const std::vector<FoundTable>& tables_;
  std::vector<Cluster> clusters_;
  size_t judged_ = 0;
  std::unordered_set<const QPD_PageObject*> taken_;
};

}  // namespace

std::vector<FoundFigure> FindFigures(const PagePieces& page, const std::vector<FoundTable>& tables) {
  return FigureFinder(page, tables).Find();
}

}  // namespace host
