#include "platform/host/recognition/scans/scanned_grids.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/scans/seen_pictures.h"
#include "platform/host/recognition/scans/text_rows.h"

namespace host {

namespace {

bool IsScan(const PagePieces& page) {
  const auto scanned = std::ranges::count_if(page.texts, &TextPiece::isScanned);
  return 2 * scanned > std::ssize(page.texts);
}

/// Whether several rows below each other have a short text that stands apart. Tables without such texts may be ruled,
/// too, but a scan takes long to decode, and most scans hold prose.
bool MayHoldTable(const std::vector<TextPiece>& texts) {
  // How far apart cells stand, and how long a short text is at most, in font sizes.
  constexpr double kApart = 1.2;
  constexpr double kShort = 12;
  constexpr int kEnough = 5;
  const auto hasCell = [&texts](const std::vector<int>& row) {
    double start = texts[row.front()].box.left;
    bool isParted = false;
    bool hasShort = false;
    for (size_t i = 0; i < row.size(); ++i) {
      const TextPiece& piece = texts[row[i]];
      const TextPiece* next = i + 1 < row.size() ? &texts[row[i + 1]] : nullptr;
      if (next && next->box.left - piece.box.right < kApart * piece.size) continue;
      hasShort |= piece.box.right - start < kShort * piece.size;
      isParted |= next != nullptr;
      if (next) start = next->box.left;
    }
    return isParted && hasShort;
  };
  // Cells may go on in the next line, so one row without a short text doesn't end a table.
  int near = 0;
  for (const std::vector<int>& row : TextRows(texts, true)) {
    near = std::max(near + (hasCell(row) ? 2 : -1), 0);
    if (near >= kEnough) return true;
  }
  return false;
}

/// Whether the line is a stroke of large letters, or of many letters in a row.
bool IsInWords(const Rule& rule, const std::vector<TextPiece>& texts) {
  constexpr double kMost = 0.5;
  constexpr double kTallest = 1.5;  // of the size
  const FloatRect line = rule.Box();
  double covered = 0;
  for (const TextPiece& piece : texts) {
    const double foot = piece.baseline - 0.05 * piece.size;
    if (piece.turn != 0 || piece.isUnread || (!rule.isHorizontal && rule.to - rule.from > kTallest * piece.size) ||
        line.left > piece.box.right || line.right < piece.box.left || line.top < foot || line.bottom > piece.box.top)
      continue;
    covered += rule.isHorizontal ? std::min(line.right, piece.box.right) - std::max(line.left, piece.box.left)
                                 : std::min(line.top, piece.box.top) - std::max<double>(line.bottom, foot);
  }
  return covered > kMost * (rule.to - rule.from);
}

/// Whether the rule underlines a heading. On paper nothing but its place tells a heading from a row: it stands alone
/// over the rule, away from the text above.
bool IsBelowHeading(const Rule& rule, const std::vector<TextPiece>& texts) {
  // How near a heading stands to its rule, how far apart cells are, and how far away the text above is, in font sizes.
  constexpr double kNear = 1.3;
  constexpr double kApart = 1.2;
  constexpr double kNextLine = 1.6;
  const auto isOver = [&](const TextPiece& piece) {
    return piece.IsRunning() && piece.baseline > rule.position && piece.box.right > rule.from &&
           piece.box.left < rule.to;
  };
  const TextPiece* nearest = nullptr;
  for (const TextPiece& piece : texts)
    if (isOver(piece) && (!nearest || piece.baseline < nearest->baseline)) nearest = &piece;
  if (!nearest || nearest->baseline - rule.position > kNear * nearest->size) return false;
  const double size = nearest->size;
  std::vector<FloatRect> words;
  for (const TextPiece& piece : texts) {
    if (!isOver(piece)) continue;
    if (piece.baseline == nearest->baseline)
      words.push_back(piece.box);
    else if (piece.baseline - nearest->baseline < kNextLine * size)
      return false;
  }
  std::ranges::sort(words, {}, &FloatRect::left);
  const auto areApart = [&](const FloatRect& a, const FloatRect& b) { return b.left - a.right > kApart * size; };
  return words.front().left < rule.from + size && words.back().right < (rule.from + rule.to) / 2 &&
         std::ranges::adjacent_find(words, areApart) == words.end();
}

/// Returns the matrix that leads from the sheet as it lay on the glass to where its texts are.
Matrix Straightening(const PagePieces& page) {
  const double x = (page.sheet.left + page.sheet.right) / 2;
  const double y = (page.sheet.bottom + page.sheet.top) / 2;
  const double cosine = std::cos(page.slant);
  const double sine = std::sin(page.slant);
  return Matrix::Translation(-x, -y) * Matrix{cosine, -sine, sine, cosine} * Matrix::Translation(x, y);
}

FloatPoint PlaceOf(const FloatPoint& point, const Matrix& matrix) {
  return {static_cast<float>(matrix.X(point.x, point.y)), static_cast<float>(matrix.Y(point.x, point.y))};
}

Rule RuleOf(const PictureLine& line, const Matrix& matrix) {
  const FloatPoint from = PlaceOf(line.from, matrix);
  const FloatPoint to = PlaceOf(line.to, matrix);
  if (std::abs(to.x - from.x) > std::abs(to.y - from.y))
    return {true, (from.y + to.y) / 2, std::min(from.x, to.x), std::max(from.x, to.x), line.width};
  return {false, (from.x + to.x) / 2, std::min(from.y, to.y), std::max(from.y, to.y), line.width};
}

/// Lines that touch each other.
struct Net {
  FloatRect box;
  std::vector<Rule> rules;

  void Add(const Rule& rule) {
    box = Union(box, rule.Box());
    rules.push_back(rule);
  }
  /// Whether the lines stand around a single cell.
  bool IsFrame() const {
    constexpr ptrdiff_t kSides = 2;
    const auto level = std::ranges::count_if(rules, &Rule::isHorizontal);
    const auto upright = std::ssize(rules) - level;
    return level > 0 && upright > 0 && std::max(level, upright) <= kSides;
  }
  /// Whether the lines are those of a diagram or a plan. Most lines of a table go from one of its sides to the other.
  bool IsDrawing() const {
    constexpr double kWhole = 0.9;
    constexpr double kMost = 0.5;
    double length = 0;
    double whole = 0;
    for (const Rule& rule : rules) {
      const double own = rule.to - rule.from;
      length += own;
      if (own > kWhole * (rule.isHorizontal ? box.right - box.left : box.top - box.bottom)) whole += own;
    }
    return whole < kMost * length;
  }
};

std::vector<Net> NetsOf(std::vector<Rule> rules) {
  constexpr float kTouch = 3;
  std::vector<Net> nets;
  while (!rules.empty()) {
    Net& net = nets.emplace_back();
    net.Add(rules.back());
    rules.pop_back();
    for (size_t i = 0; i < net.rules.size(); ++i) {
      const FloatRect line = net.rules[i].Box();
      const auto touching =
          std::ranges::partition(rules, [&](const Rule& rule) { return Gap(rule.Box(), line) > kTouch; });
      for (const Rule& rule : touching) net.Add(rule);
      rules.erase(touching.begin(), touching.end());
    }
  }
  return nets;
}

/// Returns the lines without those that no table has: the lines of drawings, and frames around a text.
std::vector<Rule> KeepTables(std::vector<Rule> rules) {
  constexpr float kNear = 20;
  const std::vector<Net> nets = NetsOf(std::move(rules));
  std::vector<FloatRect> drawings;
  for (const Net& net : nets)
    if (net.IsDrawing()) drawings.push_back(net.box);
  const auto isFree = [&drawings](const Rule& rule) {
    return std::ranges::none_of(drawings,
                                [&rule](const FloatRect& drawing) { return Gap(drawing, rule.Box()) < kNear; });
  };
  std::vector<Rule> kept;
  for (const Net& net : nets)
    if (!net.IsFrame()) std::ranges::copy_if(net.rules, std::back_inserter(kept), isFree);
  return kept;
}

void AddLines(const std::vector<PictureLine>& lines, const Matrix& matrix, PagePieces* page) {
  constexpr float kTouch = 3;
  std::vector<Rule> rules;
  for (const PictureLine& line : lines)
    if (const Rule rule = RuleOf(line, matrix); !IsInWords(rule, page->texts)) rules.push_back(rule);
  rules = KeepTables(std::move(rules));
  std::ranges::copy_if(rules, std::back_inserter(page->rules), [&](const Rule& rule) {
    const auto meets = [&](const Rule& other) {
      return other.isHorizontal != rule.isHorizontal && Gap(other.Box(), rule.Box()) < kTouch;
    };
    return !rule.isHorizontal || std::ranges::any_of(rules, meets) || !IsBelowHeading(rule, page->texts);
  });
}

void AddGrounds(const std::vector<PictureGround>& grounds, const Matrix& matrix, PagePieces* page) {
  constexpr int kAlike = 16;  // shades
  for (const PictureGround& ground : grounds) {
    const Rule top = RuleOf(ground.top, matrix);
    const Rule bottom = RuleOf(ground.bottom, matrix);
    const auto [lower, upper] = std::minmax({top.position, bottom.position});
    const FloatRect box = {static_cast<float>((top.from + bottom.from) / 2), static_cast<float>(lower),
                           static_cast<float>((top.to + bottom.to) / 2), static_cast<float>(upper)};
    if (top.isHorizontal && !IsInWords(top, page->texts) && !IsInWords(bottom, page->texts))
      page->boxes.push_back({box, static_cast<uint64_t>(ground.shade / kAlike + 1)});
  }
}

}  // namespace

void ReadScannedGrids(PagePieces* page) {
  constexpr double kSheet = 0.5;
  if (!IsScan(*page) || (!page->isSelection && !MayHoldTable(page->texts))) return;
  const Matrix straight = Straightening(*page);
  for (const Drawing& drawing : page->drawings) {
    if (!drawing.isImage || Area(drawing.box) < kSheet * Area(page->visible)) continue;
    const auto& image = static_cast<const ImageObject&>(*drawing.object);
    const Matrix placement = image.state->UserMatrix() * drawing.placement;
    const SeenPicture& seen = image.holder->Document()->Part<SeenPictures>().Get(image, placement, true);
    if (!seen.lines) continue;
    AddLines(seen.lines->lines, placement * straight, page);
    AddGrounds(seen.lines->grounds, placement * straight, page);
  }
}

}  // namespace host
