#include "platform/host/recognition/tables/symbol_page.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <numeric>

#include "platform/host/base/boxes.h"
#include "platform/host/content/path_object.h"
#include "platform/host/recognition/figures/drawn_lines.h"
#include "platform/host/recognition/figures/mosaics.h"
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
  constexpr float kWidestRim = 0.2F;  // of the height
  const auto* path = dynamic_cast<const PathObject*>(part.object);
  if (!path) return false;
  const std::vector<Outline> outlines = OutlinesOf(path->Outline(), {});
  const auto isClosed = [](const Outline& outline) {
    return LineLength(outline.points.front(), outline.points.back()) < kHair;
  };
  if (!path->IsFilled()) return std::ranges::all_of(outlines, isClosed);
  if (ColorOf(*path) == HashOfPaper() && IsSquare(part.box)) return true;
  if (outlines.size() != 2) return false;
  const auto [inner, outer] = std::minmax(outlines.front().box, outlines.back().box,
                                          [](const FloatRect& a, const FloatRect& b) { return Area(a) < Area(b); });
  return Overhang(inner, outer) < 0 && Overhang(outer, inner) < kWidestRim * (outer.top - outer.bottom);
}

/// Returns the small drawings of the page, joined where they overlap.
std::vector<FoundFigure> SmallDrawings(const PagePieces& page) {
  constexpr size_t kMost = 2000;  // more are no table
  constexpr float kHighest = 40;
  constexpr double kHighestSquare = 1.2;  // of the size; others are grounds of cells
  const double size = SizeOfText(page);
  std::vector<FoundFigure> drawings;
  const auto add = [&](const auto& drawing) {
    if (drawing.box.top - drawing.box.bottom < kHighest)
      drawings.push_back({drawing.box, {{drawing.box, drawing.object}}, {}, drawing.textsBefore});
  };
  std::ranges::for_each(page.drawings, add);
  const std::vector<Mosaic> mosaics = FindMosaics(page);
  for (const FilledBox& filled : page.boxes) {
    const auto isAround = [&](const Mosaic& mosaic) { return HoldsCenter(mosaic.box, filled.box); };
    if (IsSquare(filled.box) && filled.box.top - filled.box.bottom < kHighestSquare * size &&
        std::ranges::none_of(mosaics, isAround))
      add(filled);
  }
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

/// Whether it is about as large as a letter. Bars, arrows and the strokes through an empty cell are longer. Only images
/// show several symbols.
bool IsAsLargeAsLetter(const FoundFigure& drawing, double size) {
  constexpr double kLowest = 0.2;  // both of the size
  constexpr double kHighest = 2.5;
  constexpr double kLongest = 2;  // of the height
  const double width = drawing.box.right - drawing.box.left;
  const double height = drawing.box.top - drawing.box.bottom;
  const auto isPath = [](const FoundFigure::Part& part) { return part.object->Type() == kPageObjectPath; };
  return height > kLowest * size && height < kHighest * size &&
         (width < std::min(kLongest * height, kHighest * size) || std::ranges::none_of(drawing.parts, isPath));
}

/// Whether its paths draw nothing else, such as the line in front of the tip of an arrow.
bool IsWhole(const PagePieces& page, const FoundFigure& drawing) {
  const auto isOther = [&](const FilledBox& filled) {
    return Overhang(filled.box, drawing.box) > kHair &&
           std::ranges::find(drawing.parts, filled.object, &FoundFigure::Part::object) != drawing.parts.end();
  };
  return std::ranges::none_of(page.boxes, isOther);
}

/// Returns the tips of arrows.
std::vector<FloatRect> TipsOn(const PagePieces& page) {
  std::vector<FloatRect> tips;
  for (const DrawnLine& line : FindLines(page).lines)
    for (const DrawnLine::End& end : line.ends)
      if (!IsEmpty(end.tip)) tips.push_back(end.tip);
  return tips;
}

/// Whether a field or a link lies on the drawing, which is the box to tick or a part of the link then.
bool IsOnAnnotation(const PagePieces& page, const FloatRect& drawing) {
  return std::ranges::any_of(page.annotations, [&](const AnnotationPiece& annotation) {
    return annotation.kind != AnnotationPiece::kOther && Gap(annotation.box, drawing) < 0;
  });
}

/// Returns the text nearest to the symbol on its line, or on one that is half a line higher or lower; null when there
/// is none.
const TextPiece* FindBeside(const PagePieces& page, const FloatRect& symbol) {
  constexpr double kOneLine = 0.8;  // of the size
  const double middle = (symbol.bottom + symbol.top) / 2;
  const TextPiece* nearest = nullptr;
  for (const TextPiece& text : page.texts) {
    if (!text.IsRunning() || std::abs(text.Middle() - middle) > kOneLine * text.size) continue;
    if (!nearest || Gap(text.box, symbol) < Gap(nearest->box, symbol)) nearest = &text;
  }
  return nearest;
}

/// Returns a word in the place of the symbol, which looks like the text beside it.
TextPiece WordFor(const FloatRect& symbol, const TextPiece& beside) {
  constexpr double kOneLine = 0.3;  // of the size
  TextPiece word = beside;
  word.text = u"\u2713";
  word.isBold = word.isItalic = false;
  word.count = word.blanksBehind = 0;
  word.hasBlankBefore = word.hasBlankBehind = word.isBlankHalfway = false;
  const double above = (symbol.bottom + symbol.top) / 2 - word.Middle();
  if (std::abs(above) > kOneLine * word.size) {
    word.baseline += above;
    word.box.bottom += static_cast<float>(above);
    word.box.top += static_cast<float>(above);
  }
  word.box.left = symbol.left;
  word.box.right = symbol.right;
  return word;
}

}  // namespace

SymbolPage::SymbolPage(const PagePieces& page) : texts_(static_cast<int>(page.texts.size())) {
  constexpr double kNextWord = 0.8;  // of the size
  const std::vector<FloatRect> tips = TipsOn(page);
  for (FoundFigure& drawing : SmallDrawings(page)) {
    const TextPiece* beside = FindBeside(page, drawing.box);
    const auto isOnIt = [&](const FloatRect& tip) { return HoldsCenter(drawing.box, tip); };
    // Right beside a word it is a bullet, an icon or a box to tick.
    if (!beside || Gap(beside->box, drawing.box) < kNextWord * beside->size ||
        !IsAsLargeAsLetter(drawing, beside->size) || !IsWhole(page, drawing) || std::ranges::any_of(tips, isOnIt) ||
        IsOnAnnotation(page, drawing.box))
      continue;
    // Several side by side, such as the stars of a rating, are one.
    const auto isBefore = [&](const FoundFigure& other) {
      return AreBeside(other.box, drawing.box) && Gap(other.box, drawing.box) < kWidestSpace * beside->size;
    };
    if (const auto other = std::ranges::find_if(symbols_, isBefore); other != symbols_.end()) {
      Join(drawing, &*other);
      pieces_->texts[texts_ + (other - symbols_.begin())].box.right = other->box.right;
      continue;
    }
    if (symbols_.empty()) pieces_ = page;
    pieces_->texts.push_back(WordFor(drawing.box, *beside));
    pieces_->texts.back().painted = drawing.textsBefore < texts_ ? page.texts[drawing.textsBefore].painted : texts_;
    symbols_.push_back(std::move(drawing));
  }
  if (symbols_.empty()) return;
  const auto isSymbol = [this](const auto& drawing) {
    return std::ranges::any_of(symbols_,
                               [&](const FoundFigure& symbol) { return Overhang(drawing.box, symbol.box) <= 0; });
  };
  std::erase_if(pieces_->drawings, isSymbol);
  std::erase_if(pieces_->boxes, isSymbol);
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
    cell.box = Union(cell.box, cell.symbols.box);
    areBoxes &= std::ranges::all_of(cell.symbols.parts, IsHollow);
  }
  // Without a tick or a dot among them, empty boxes and rings wait for an answer and say nothing.
  if (areBoxes)
    for (FoundCell& cell : table->cells) cell.symbols = {};
}

}  // namespace host
