#include "platform/host/recognition/page/figure_finder.h"

#include <algorithm>
#include <unordered_set>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/figures/arrows.h"
#include "platform/host/recognition/figures/clusters.h"
#include "platform/host/recognition/figures/figure_labels.h"
#include "platform/host/recognition/figures/marks.h"
#include "platform/host/recognition/figures/mosaics.h"
#include "platform/host/recognition/figures/word_grounds.h"
#include "platform/host/recognition/scans/image_words.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

class FigureFinder {
 public:
  FigureFinder(const PagePieces& page, const std::vector<FoundTable>& tables, const std::vector<Chart>& charts)
      : page_(page),
        tables_(tables),
        charts_(charts),
        labels_(page, charts),
        arrows_(FindArrows(page, labels_.Words())),
        isInNode_(page.texts.size()) {
    for (const FoundTable& table : tables)
      for (const FoundCell& cell : table.cells)
        for (const FoundFigure::Part& part : cell.symbols.parts) taken_.insert(part.object);
  }

  std::vector<FoundFigure> Find() {
    // Some programs cut images to strips, which are one picture or one background together.
    for (const Drawing& drawing : page_.drawings)
      if (drawing.isImage && !taken_.contains(drawing.object))
        AddCluster({drawing.box, drawing.textsBefore, {}, true}, AreStrips, &clusters_);
    JoinClusters(AreStrips, &clusters_);
    std::erase_if(clusters_, [this](const Cluster& cluster) { return IsGroundOfText(cluster.box); });
    for (Cluster& cluster : clusters_) cluster.hasPhoto = IsPicture(cluster.box);
    AddDrawings();
    for (const Chart& chart : charts_)
      if (chart.HasAllLabels()) Add({chart.box, chart.firstText, chart.box, false, false, true});
    AddArrows();
    for (const Mosaic& mosaic : FindMosaics(page_))
      Add({.box = mosaic.box, .textsBefore = mosaic.textsBefore, .drawn = {}, .hasImage = true, .hasPhoto = true});
    if (clusters_.empty()) return {};
    JoinClusters(AreParts, &clusters_);
    std::vector<JoinedWords> words = labels_.Words();
    std::erase_if(words, [this](const JoinedWords& one) { return IsInTable(one.box); });
    AddMarks(words, &clusters_);
    AddGrounds();
    AddFrames();
    JoinClusters(AreParts, &clusters_);
    std::vector<FoundFigure> figures;
    for (const Cluster& cluster : clusters_) {
      const FloatRect& box = cluster.box;
      const bool isBackground = !IsEmpty(cluster.drawn) && IsBackground(box);
      // A scroll bar with arrows at its ends is no picture.
      const bool isDrawn = cluster.hasImage || (IsPicture(cluster.drawn) && !cluster.isArrow);
      if (cluster.textsBefore < 0 || !IsPicture(box) || !isDrawn || (isBackground && !cluster.hasPhoto) ||
          HoldsTable(box))
        continue;
      figures.push_back({box, {}, {}, cluster.textsBefore});
      AddObjects(&figures.back());
      if (cluster.hasDrawing && !isBackground && !DecoratesPage(cluster.drawn))
        figures.back().texts = labels_.Find(box, cluster.drawn);
      std::erase_if(figures.back().texts, [this](int text) { return IsInTable(page_.texts[text].box); });
    }
    std::sort(figures.begin(), figures.end(),
              [](const FoundFigure& a, const FoundFigure& b) { return a.textsBefore < b.textsBefore; });
    return figures;
  }

 private:
  void Add(const Cluster& added) { AddCluster(added, AreParts, &clusters_); }

  void AddDrawings() {
    std::vector<const Drawing*> drawings;
    FloatRect background;
    for (const Drawing& drawing : page_.drawings) {
      const FloatRect& box = drawing.box;
      if (drawing.isImage || taken_.contains(drawing.object) || IsGround(drawing) || IsBorder(box)) continue;
      // The shades of a background grow smaller step by step, and belong to it.
      const bool isShade = Overhang(box, background) <= 0 && Overhang(background, box) < kSmallestPicture;
      if (isShade || IsBackground(box))
        background = box;
      else
        drawings.push_back(&drawing);
    }
    WordGrounds grounds(page_, drawings, arrows_);
    for (const Drawing* drawing : drawings)
      if (!grounds.Has(*drawing))
        Add({drawing->box, drawing->textsBefore, drawing->box, false, drawing->isArrow, true});
    std::erase_if(clusters_,
                  [&](const Cluster& cluster) { return IsEmpty(cluster.drawn) && grounds.HasShadow(cluster.box); });
  }

  /// Adds arrows with the things that they join, unless a box there says more than a label: that stays text. A frame
  /// around other things doesn't count as such a box.
  void AddArrows() {
    const auto saysMuch = [&](const FloatRect& thing) {
      return SaysMuch(thing) && std::ranges::none_of(arrows_, [&](const Arrow& arrow) {
               return std::ranges::any_of(arrow.things,
                                          [&](const FloatRect& other) { return Overhang(other, thing) < -kHair; });
             });
    };
    for (const Arrow& arrow : arrows_)
      for (const FloatRect& thing : arrow.things)
        if (!SaysMuch(thing)) AddNode(thing);
    for (const Arrow& arrow : arrows_) {
      const FloatRect box = Union(arrow.things[0], arrow.things[1]);
      const auto isThere = [&](const FoundTable& table) { return Gap(table.box, box) < 0; };
      if (std::ranges::none_of(tables_, isThere) && !IsBackground(box) && std::ranges::none_of(arrow.things, saysMuch))
        Add({box, arrow.textsBefore, box, false, false, true});
    }
  }

  void AddNode(const FloatRect& thing) {
    for (size_t i = 0; i < page_.texts.size(); ++i)
      if (HoldsCenter(thing, page_.texts[i].box)) isInNode_[i] = true;
  }

  /// Whether the box is as thin and long as a side of a dashed frame.
  static bool IsBorder(const FloatRect& box) {
    return IsLine(box) && std::max(box.right - box.left, box.top - box.bottom) > kSmallestPicture;
  }

  /// Whether the drawing is a shading or a frame with round corners, which lie behind something else.
  static bool IsGround(const Drawing& drawing) {
    constexpr double kRoundCorners = 0.1;  // of the sides
    const FloatRect& box = drawing.box;
    return !drawing.isImage && drawing.slanted < kRoundCorners * (box.right - box.left + box.top - box.bottom);
  }

  /// Adds filled boxes to the pictures that they touch, such as the boxes of a plan and the bars of a chart. Boxes that
  /// carry text of the page, such as the title of a slide, only lie beside a picture.
  void AddGrounds() {
    const size_t pictures = clusters_.size();
    for (const FilledBox& filled : page_.boxes)
      if (!IsInTable(filled.box) && !CarriesText(filled.box, pictures))
        Add({filled.box, -1, IsSmall(filled.box) && !IsLine(filled.box) ? filled.box : FloatRect()});
    // The strips of a wide border surround the text of the page together, and all of its pictures, and belong to none.
    const auto isBorder = [&](const Cluster& grounds) { return CarriesText(grounds.box, pictures); };
    clusters_.erase(
        std::remove_if(clusters_.begin() + static_cast<std::ptrdiff_t>(pictures), clusters_.end(), isBorder),
        clusters_.end());
  }

  /// Whether the ground is too thin for text.
  static bool IsLine(const FloatRect& ground) {
    constexpr float kLowestText = 5;
    return std::min(ground.right - ground.left, ground.top - ground.bottom) < kLowestText;
  }
  bool IsSmall(const FloatRect& ground) const {
    constexpr float kSmall = 0.2;  // of the page
    const FloatRect& page = page_.visible;
    return ground.right - ground.left < kSmall * (page.right - page.left) &&
           ground.top - ground.bottom < kSmall * (page.top - page.bottom);
  }

  /// Whether there is text on the ground that none of the pictures surrounds. The text on a small ground labels a part
  /// of a drawing, unless it says more than a label, a whole picture stands on the ground, too, such as a face beside
  /// its name, or the ground only lies beside a photo or a sign.
  bool CarriesText(const FloatRect& ground, size_t pictures) {
    const auto end = clusters_.begin() + static_cast<std::ptrdiff_t>(std::min(pictures, clusters_.size()));
    const auto isApart = [&](const Cluster& cluster) {
      return Overhang(cluster.box, ground) < kHair || (AreParts(cluster.box, ground) && !IsPicture(cluster.drawn));
    };
    if (IsSmall(ground) && std::none_of(clusters_.begin(), end, isApart) && !SaysMuch(ground)) return false;
    if (!CanJudge()) return true;
    return std::ranges::any_of(page_.texts, [&](const TextPiece& text) {
      return HoldsCenter(ground, text.box) && std::none_of(clusters_.begin(), end, [&](const Cluster& cluster) {
               return HoldsCenter(cluster.drawn, text.box);
             });
    });
  }

  bool SaysMuch(const FloatRect& ground) { return !IsLine(ground) && CanJudge() && labels_.IsSentenceOn(ground); }

  /// Joins the drawings in a frame, with the boxes and words between them, if the frame holds more drawings than words.
  /// If the caption stands below the frame, or below a ground, all in it is the drawing.
  void AddFrames() {
    const std::vector<Rule>& rules = page_.rules;
    std::vector<FloatRect> drawings;
    const auto add = [&](const FloatRect& frame) {
      if (const FloatRect drawing = DrawingIn(frame); !IsEmpty(drawing)) drawings.push_back(drawing);
    };
    for (size_t i = 0, end; i < rules.size(); i = end) {
      FloatRect frame = rules[i].Box();
      for (end = i + 1; end < rules.size() && rules[end].object == rules[i].object; ++end)
        frame = Union(frame, rules[end].Box());
      if (end - i == 4) add(frame);
    }
    for (const FilledBox& ground : page_.boxes)
      if (!IsSmall(ground.box) && labels_.StandsOnCaption(ground.box)) add(ground.box);
    for (const FloatRect& drawing : drawings) Add({drawing, -1, drawing});
  }

  /// Returns the drawing in the frame, or an empty box if that holds words with a sign or a face beside them.
  FloatRect DrawingIn(const FloatRect& frame) {
    std::vector<FloatRect> parts;
    FloatRect drawing;
    double drawn = 0;
    for (const Cluster& cluster : clusters_) {
      if (cluster.textsBefore < 0 || IsEmpty(cluster.drawn) || !HoldsCenter(frame, cluster.box)) continue;
      parts.push_back(cluster.box);
      drawing = Union(drawing, cluster.drawn);
      drawn += Area(cluster.box);
    }
    if (parts.empty() || !CanJudge() || HoldsTable(frame) || IsBackground(frame)) return {};
    // If arrows lead from thing to thing in the frame, it holds nothing but a drawing.
    const auto leadsThere = [&](const Arrow& arrow) {
      return std::ranges::all_of(arrow.things, [&](const FloatRect& thing) { return HoldsCenter(frame, thing); });
    };
    if (labels_.IsCaptioned(frame) || (std::ranges::any_of(arrows_, leadsThere) && !labels_.HoldsSentence(frame)))
      return frame;
    double written = 0;
    for (const TextPiece& text : page_.texts)
      if (HoldsCenter(frame, text.box) &&
          std::ranges::none_of(parts, [&](const FloatRect& part) { return HoldsCenter(part, text.box); }))
        written += Area(text.box);
    if (drawn <= written) return {};
    return labels_.StandsOnCaption(frame) ? frame : drawing;
  }

  bool IsInTable(const FloatRect& box) const {
    return std::any_of(tables_.begin(), tables_.end(),
                       [&](const FoundTable& table) { return HoldsCenter(table.box, box); });
  }

  /// Whether a table lies in the box: a frame around a table is no picture. A drawing such as a legend may lie beside a
  /// table and touch it.
  bool HoldsTable(const FloatRect& box) const {
    return std::any_of(tables_.begin(), tables_.end(), [&](const FoundTable& table) {
      constexpr float kOverhang = 3;
      return Overhang(table.box, box) < kOverhang && Area(table.box) < Area(box);
    });
  }

  /// Whether words of the page say all that the image shows. Words on other images stay text, too.
  bool IsGroundOfText(const FloatRect& box) { return CanBeGround(box) && IsSaidByWords(page_, box); }

  bool CanBeGround(const FloatRect& box) {
    constexpr double kSmall = 0.02;  // of the page
    return Area(box) >= kSmall * Area(page_.visible) && CanJudge();
  }

  /// Whether there is time to compare texts. On a crowded page there is none left after a while.
  bool CanJudge() {
    constexpr size_t kMostCompared = 10'000'000;
    compared_ += page_.texts.size();
    return compared_ < kMostCompared;
  }

  /// Whether running text stands on the box: more letters than a drawing has.
  bool IsBackground(const FloatRect& box) {
    constexpr size_t kRunningText = 300;
    if (!CanBeGround(box)) return false;
    size_t letters = 0;
    for (size_t i = 0; i < page_.texts.size(); ++i) {
      const TextPiece& text = page_.texts[i];
      if (HoldsCenter(box, text.box) && !isInNode_[i] && !labels_.IsPlotted(text.box)) letters += text.text.size();
    }
    return letters > kRunningText;
  }

  /// Whether the drawing runs off a page that has more text beside it than on it, such as a coloured head with a name.
  bool DecoratesPage(const FloatRect& drawn) const {
    const FloatRect& sheet = page_.sheet;
    const auto runsOff = [&](const Drawing& drawing) {
      const FloatRect& box = drawing.box;
      return !drawing.isImage && !IsGround(drawing) && HoldsCenter(drawn, box) &&
             (box.left < sheet.left + kHair || box.right > sheet.right - kHair || box.bottom < sheet.bottom + kHair ||
              box.top > sheet.top - kHair);
    };
    if (std::ranges::none_of(page_.drawings, runsOff)) return false;
    size_t on = 0;
    size_t beside = 0;
    for (const TextPiece& text : page_.texts) (HoldsCenter(drawn, text.box) ? on : beside) += text.text.size();
    return beside > on;
  }

  template <typename Piece>
  void AddObjects(const std::vector<Piece>& pieces, FoundFigure* figure) {
    constexpr float kOverhang = 2;
    for (const Piece& piece : pieces)
      if (piece.object && Overhang(BoxOf(piece), figure->box) <= kOverhang && taken_.insert(piece.object).second)
        figure->parts.push_back({BoxOf(piece), piece.object});
  }
  static FloatRect BoxOf(const Rule& rule) { return rule.Box(); }
  template <typename Piece>
  static FloatRect BoxOf(const Piece& piece) {
    return piece.box;
  }

  void AddObjects(FoundFigure* figure) {
    AddObjects(page_.drawings, figure);
    AddObjects(page_.boxes, figure);
    AddObjects(page_.rules, figure);
  }

  const PagePieces& page_;
  const std::vector<FoundTable>& tables_;
  const std::vector<Chart>& charts_;
  FigureLabels labels_;
  const std::vector<Arrow> arrows_;
  /// Marks the short texts in boxes that arrows lead to. However many there are, they are no running text.
  std::vector<bool> isInNode_;
  std::vector<Cluster> clusters_;
  size_t compared_ = 0;
  std::unordered_set<const QPD_PageObject*> taken_;
};

}  // namespace

std::vector<FoundFigure> FindFigures(const PagePieces& page, const std::vector<FoundTable>& tables,
                                     const std::vector<Chart>& charts) {
  return FigureFinder(page, tables, charts).Find();
}

}  // namespace host
