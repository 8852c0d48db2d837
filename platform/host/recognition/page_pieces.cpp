#include "platform/host/recognition/page_pieces.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <map>
#include <utility>

#include "platform/host/annotations/annot_list.h"
#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_geometry.h"
#include "platform/host/recognition/scans/scanned_bullets.h"
#include "platform/host/recognition/scans/scanned_grids.h"
#include "platform/host/recognition/scans/scanned_rules.h"
#include "platform/host/recognition/words/field_prints.h"
#include "platform/host/recognition/words/hidden_texts.h"
#include "platform/host/recognition/words/late_blocks.h"
#include "platform/host/recognition/words/line_numbers.h"
#include "platform/host/recognition/words/overlays.h"
#include "platform/host/recognition/words/piece_reader.h"
#include "platform/host/recognition/words/question_points.h"
#include "platform/host/recognition/words/sheet_headings.h"
#include "platform/host/recognition/words/spaced_letters.h"
#include "platform/host/recognition/words/watermarks.h"
#include "platform/host/recognition/words/woven_columns.h"

namespace host {

int QuarterTurns(double x, double y) { return static_cast<int>(std::lround(std::atan2(y, x) / std::acos(0.0))) & 3; }

Matrix TurnBack(int turn) {
  static constexpr Matrix kTurns[] = {
      {1, 0, 0, 1, 0, 0}, {0, -1, 1, 0, 0, 0}, {-1, 0, 0, -1, 0, 0}, {0, 1, -1, 0, 0, 0}};
  return kTurns[turn & 3];
}

namespace {

int MainTurn(const std::vector<TextPiece>& texts) {
  std::array<size_t, 4> letters = {};
  for (const TextPiece& piece : texts) letters[piece.turn] += piece.text.size();
  return static_cast<int>(std::max_element(letters.begin(), letters.end()) - letters.begin());
}

/// Turns the texts so that most of them run from left to right. Returns the matrix that turned them.
Matrix TurnUpright(std::vector<TextPiece>* texts) {
  const int main = MainTurn(*texts);
  const Matrix turn = TurnBack(main);
  for (TextPiece& piece : *texts) {
    piece.box = turn.Box(piece.box);
    piece.turn = (piece.turn - main) & 3;
    if (main % 2 != 0) piece.aslant = -piece.aslant;
  }
  return turn;
}

AnnotationPiece::Kind KindOf(std::string_view subtype) {
  if (subtype == "Link") return AnnotationPiece::kLink;
  return subtype == "Widget" ? AnnotationPiece::kField : AnnotationPiece::kOther;
}

}  // namespace

PagePieces::PagePieces(QPD_Document* document, QPD_Dictionary* page, const FloatRect* selection) {
  // How far a selection is widened to take in the outer rules of a table. They tell its cells, but nobody frames them
  // with care.
  constexpr double kAroundTexts = 10;
  isSelection = selection != nullptr;
  const QPD_PageObjectHolder* content = PageContent(document, page);
  if (!content) return;
  sheet = VisibleBox(*document, page);
  visible = selection ? Ordered(*selection) : sheet;
  QPD_AnnotList list(page);
  for (int i = 0; i < list.Count(); ++i) {
    const QPD_Annot& annotation = *list.At(i);
    if (annotation.Subtype() == "Popup") continue;
    if (selection && !HoldsCenter(*selection, annotation.Rect())) continue;
    annotations.push_back({KindOf(annotation.Subtype()), annotation.Rect(), annotation.Dict()});
  }

  PieceReader reader(this);
  reader.ReadTexts(*content, selection != nullptr);

  turn = TurnUpright(&texts);
  ShowHiddenTexts(&texts);
  if (!selection) MarkClippedTexts(&texts);
  JoinSpacedLetters(&texts);
  MarkScannedRules(&texts);
  ReadScannedBullets(&texts);
  for (size_t i = 0; i < texts.size(); ++i) texts[i].painted = static_cast<int>(i);
  GatherWovenColumns(this);
  if (!selection) MarkLineNumbers(&texts);
  if (!selection) MarkSheetHeadings(&texts);
  if (!selection) MarkWatermarks(&texts);
  visible = turn.Box(visible);
  sheet = turn.Box(sheet);
  for (AnnotationPiece& annotation : annotations) annotation.box = turn.Box(annotation.box);
  const FloatRect around = selection ? Widened(visible, kAroundTexts, {}) : visible;
  reader.ReadGraphics(*content, turn, around);
  if (!selection) DropDrawnWatermarks(this);
  if (!selection) MarkQuestionPoints(this);
  ReadScannedGrids(this);
  selection ? KeepInside(around) : FindOverlays(this);
  if (!selection) PutFieldPrintsInPlace(this);
  if (!selection) PutLateBlocksInPlace(this);
}

void PagePieces::Arrange(const std::vector<int>& order) {
  std::vector<TextPiece> arranged;
  arranged.reserve(order.size());
  std::vector<int> now(order.size());
  for (const int text : order) {
    now[text] = static_cast<int>(arranged.size());
    arranged.push_back(std::move(texts[text]));
  }
  texts = std::move(arranged);
  for (BlankText& blank : blanks) blank.behind = now[blank.behind];
  std::ranges::stable_sort(blanks, {}, &BlankText::behind);
  const auto move = [&now](int* textsBefore) {
    if (*textsBefore < std::ssize(now)) *textsBefore = now[*textsBefore];
  };
  for (FilledBox& box : boxes) move(&box.textsBefore);
  for (Drawing& drawing : drawings) move(&drawing.textsBefore);
}

void PagePieces::KeepInside(const FloatRect& around) {
  for (Rule& rule : rules) {
    rule.from = std::max<double>(rule.from, rule.isHorizontal ? around.left : around.bottom);
    rule.to = std::min<double>(rule.to, rule.isHorizontal ? around.right : around.top);
  }
  std::erase_if(rules, [&around](const Rule& rule) {
    return rule.from > rule.to || rule.position < (rule.isHorizontal ? around.bottom : around.left) ||
           rule.position > (rule.isHorizontal ? around.top : around.right);
  });
  for (Drawing& drawing : drawings) drawing.box = Common(drawing.box, visible);
  std::erase_if(drawings, [](const Drawing& drawing) { return !HasArea(drawing.box); });
}

PagePieces::PagePieces(std::span<const PlacedText> placed) {
  constexpr float kFar = std::numeric_limits<float>::max();
  visible = sheet = {-kFar, -kFar, kFar, kFar};
  PieceReader reader(this);
  std::vector<PlacedText> measured(placed.begin(), placed.end());
  for (size_t i = 1; i < measured.size(); ++i) measured[i].GoAcrossBehind(&measured[i - 1]);
  MeasureWordGaps(measured);
  reader.ReadTexts(measured);
  turn = TurnUpright(&texts);
  JoinSpacedLetters(&texts);
}

bool IsCheckBox(const FloatRect& field, double size) {
  constexpr double kWidest = 2.5;  // of the size
  const float width = field.right - field.left;
  return width < kWidest * size && width < 2 * (field.top - field.bottom);
}

std::vector<FloatRect> PagePieces::Fields() const {
  std::vector<FloatRect> fields;
  for (const AnnotationPiece& annotation : annotations)
    if (annotation.kind == AnnotationPiece::kField && !IsEmpty(annotation.box)) fields.push_back(annotation.box);
  return fields;
}

double SizeOfText(const PagePieces& page) {
  std::map<long, size_t> letters;
  for (const TextPiece& piece : page.texts)
    if (piece.IsRunning()) letters[std::lround(piece.size)] += piece.text.size();
  const auto most = std::ranges::max_element(letters, {}, &std::pair<const long, size_t>::second);
  return most == letters.end() ? 0 : static_cast<double>(most->first);
}

}  // namespace host
