#include "platform/host/recognition/tables/symbol_page.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/content/path_object.h"
#include "platform/host/recognition/figures/drawn_lines.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/recognition/words/outlines.h"
#include "platform/interface/hair.h"

namespace host {

namespace {

void Join(const FoundFigure& other, FoundFigure* figure) {
  figure->box = Union(figure->box, other.box);
  figure->textsBefore = std::min(figure->textsBefore, other.textsBefore);
  for (const FoundFigure::Part& part : other.parts)
    if (std::ranges::find(figure->parts, part.object, &FoundFigure::Part::object) == figure->parts.end())
      figure->parts.push_back(part);
}

bool IsSquare(const FloatRect& box) {
  constexpr float kAlike = 0.1F;  // of the height
  const float height = box.top - box.bottom;
  return std::abs(box.right - box.left - height) < kAlike * height;
}

/// Whether the object is a ring or a frame with nothing in it.
bool IsHollow(const FoundFigure::Part& part) {
  const auto* path = dynamic_cast<const PathObject*>(part.object);
  if (!path) return false;
  const std::vector<Outline> outlines = OutlinesOf(path->Outline(), {});
  if (path->IsFilled()) return outlines.size() == 2 || ColorOf(*path) == HashOfPaper();
  return std::ranges::all_of(outlines, [](const Outline& outline) {
    return LineLength(outline.points.front(), outline.points.back()) < kHair;
  });
}

/// Returns the small drawings of the page, joined where they overlap.
std::vector<FoundFigure> SmallDrawings(const PagePieces& page) {
  constexpr size_t kMost = 1000;          // more are no table
  constexpr double kHighest = 2.5;        // of the size
  constexpr double kHighestSquare = 1.2;  // others are grounds of cells
  const double size = SizeOfText(page);
  std::vector<FoundFigure> drawings;
  const auto add = [&](const auto& drawing, double highest) {
    if (drawing.box.top - drawing.box.bottom < highest * size)
      drawings.push_back({drawing.box, {{drawing.box, drawing.object}}, {}, drawing.textsBefore});
  };
  for (const Drawing& drawing : page.drawings) add(drawing, kHighest);
  for (const FilledBox& filled : page.boxes)
    if (IsSquare(filled.box)) add(filled, kHighestSquare);
  if (drawings.size() > kMost) return {};
  std::ranges::sort(drawings, {}, [](const FoundFigure& drawing) { return drawing.box.left; });
  std::vector<FoundFigure> joined;
  for (FoundFigure& drawing : drawings) {
    const auto overlaps = [&](const FoundFigure& other) { return Gap(other.box, drawing.box) < 0; };
    for (auto other = std::ranges::find_if(joined, overlaps); other != joined.end();
         other = std::ranges::find_if(joined, overlaps)) {
      Join(*other, &drawing);
      joined.erase(other);
    }
    joined.push_back(std::move(drawing));
  }
  std::ranges::sort(joined, {}, [](const FoundFigure& drawing) { return drawing.box.left; });
  return joined;
}

/// Whether it is longer than a letter, as bars, arrows and the strokes through an empty cell are. Only images show
/// several symbols.
bool IsLong(const FoundFigure& drawing) {
  constexpr float kLongest = 2;  // of the height
  const auto isPath = [](const FoundFigure::Part& part) { return part.object->Type() == kPageObjectPath; };
  return drawing.box.right - drawing.box.left > kLongest * (drawing.box.top - drawing.box.bottom) &&
         std::ranges::any_of(drawing.parts, isPath);
}

/// Whether its paths draw nothing else, such as the line in front of the tip of an arrow.
bool IsWhole(const PagePieces& page, const FoundFigure& drawing) {
  const auto isOther = [&](const FilledBox& filled) {
    return Overhang(filled.box, drawing.box) > kHair &&
           std::ranges::find(drawing.parts, filled.object, &FoundFigure::Part::object) != drawing.parts.end();
  };
  return std::ranges::none_of(page.boxes, isOther);
}

/// Returns the tips of arrows, and the fields, whose boxes to tick are drawn.
std::vector<FloatRect> TipsAndFields(const PagePieces& page) {
  std::vector<FloatRect> boxes = page.Fields();
  for (const DrawnLine& line : FindLines(page).lines)
    for (const DrawnLine::End& end : line.ends)
      if (!IsEmpty(end.tip)) boxes.push_back(end.tip);
  return boxes;
}

/// Returns the text nearest to the symbol on its line, or on one that is half a line higher or lower; null when there
/// is none.
const TextPiece* FindBeside(const PagePieces& page, const FloatRect& symbol) {
  constexpr double kOneLine = 0.8;  // of the size
  const double middle = (symbol.bottom + symbol.top) / 2;
  const TextPiece* nearest = nullptr;
  for (const TextPiece& text : page.texts) {
    if (std::abs(text.Middle() - middle) < kOneLine * text.size &&
        (!nearest || Gap(text.box, symbol) < Gap(nearest->box, symbol)))
      nearest = &text;
  }
  return nearest;
}

/// Whether the drawing stands on a line of text like a word. Right beside one it is a bullet, an icon or a box to tick,
/// and behind a sentence the end of a proof.
bool StandsAsWord(const PagePieces& page, const FoundFigure& drawing) {
  constexpr double kNextWord = 0.8;  // of the size
  const TextPiece* beside = FindBeside(page, drawing.box);
  return beside && Gap(beside->box, drawing.box) >= kNextWord * beside->size && !beside->text.ends_with(u'.') &&
         !IsLong(drawing) && IsWhole(page, drawing);
}

/// Returns a word in the place of the symbol, which looks like the text beside it.
TextPiece WordFor(const PagePieces& page, const FloatRect& symbol) {
  TextPiece word = *FindBeside(page, symbol);
  word.text = u"\u2713";
  word.isBold = word.isItalic = false;
  word.hasBlankBefore = word.hasBlankBehind = word.isBlankHalfway = false;
  const double above = (symbol.bottom + symbol.top) / 2 - word.Middle();
  word.baseline += above;
  word.box.bottom += static_cast<float>(above);
  word.box.top += static_cast<float>(above);
  word.box.left = symbol.left;
  word.box.right = symbol.right;
  return word;
}

}  // namespace

SymbolPage::SymbolPage(const PagePieces& page) : texts_(static_cast<int>(page.texts.size())) {
  symbols_ = SmallDrawings(page);
  std::erase_if(symbols_, [&page](const FoundFigure& drawing) { return !StandsAsWord(page, drawing); });
  if (symbols_.empty()) return;
  const std::vector<FloatRect> others = TipsAndFields(page);
  std::erase_if(symbols_, [&others](const FoundFigure& drawing) {
    return std::ranges::any_of(others, [&drawing](const FloatRect& other) { return Gap(other, drawing.box) < 0; });
  });
  pieces_ = page;
  for (const FoundFigure& symbol : symbols_) pieces_->texts.push_back(WordFor(page, symbol.box));
  order_.resize(pieces_->texts.size());
  std::iota(order_.begin(), order_.end(), 0);
  // A symbol stands before the text that was painted next.
  std::ranges::stable_sort(order_, {}, [&](int text) {
    return text < texts_ ? std::pair(text, 1) : std::pair(symbols_[text - texts_].textsBefore, 0);
  });
  pieces_->Arrange(order_);
}

std::vector<FoundContents> SymbolPage::Placed(std::vector<FoundContents> contents) const {
  std::vector<int> now(order_.size());
  for (int i = 0; i < std::ssize(order_); ++i) now[order_[i]] = i;
  const auto place = [&now](std::vector<int>* texts) {
    for (int& text : *texts) text = now[text];
  };
  for (FoundContents& one : contents) {
    for (FoundContents::Entry& entry : one.entries) {
      place(&entry.label);
      place(&entry.texts);
    }
    place(&one.leaders);
  }
  return contents;
}

void SymbolPage::TakeSymbols(FoundTable* table) const {
  const auto isSymbol = [this](int text) { return text >= texts_; };
  const auto restore = [&](std::vector<int>* texts) {
    for (int& text : *texts) text = order_[text];
    std::ranges::sort(*texts);
    const auto symbols = std::ranges::partition_point(*texts, std::not_fn(isSymbol));
    const std::vector<int> taken(symbols, texts->end());
    texts->erase(symbols, texts->end());
    return taken;
  };
  restore(&table->unread);
  restore(&table->title);
  bool areBoxes = true;
  for (FoundCell& cell : table->cells) {
    const std::vector<int> symbols = restore(&cell.texts);
    if (!cell.texts.empty()) continue;
    for (const int symbol : symbols) Join(symbols_[symbol - texts_], &cell.symbols);
    areBoxes &= std::ranges::all_of(cell.symbols.parts, IsHollow);
  }
  // Without a tick or a dot among them, empty boxes and rings wait for an answer and say nothing.
  if (areBoxes)
    for (FoundCell& cell : table->cells) cell.symbols = {};
}

}  // namespace host
