/*
 * Tells what returns on nearly every page from what changes. `Add` counts on how many pages the
 * same key stands, made of text, picture hash and rounded box; `Finish` then erases the keys that
 * are not parts of the sheet. `Take` and `Has` only look a key up in what is left. `Finish` has to
 * run before them, since until then every key that was counted matches.
 */
#include "platform/host/recognition/document/sheet_parts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <set>

#include "platform/host/content/image_object.h"
#include "platform/host/content/path_object.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Returns a hash that is the same for pictures that look alike.
uint64_t HashOf(const FoundFigure& figure) {
  uint64_t hash = 0xCBF29CE484222325;
  const auto add = [&hash](uint64_t value) { hash = (hash ^ value) * 0x100000001B3; };
  for (const FoundFigure::Part& part : figure.parts) {
    add(part.object->Type());
    // A picture that many pages draw from one stream gives the same value each time, as the stream
    // counts by its address. Two streams with equal bytes count as different pictures.
    if (part.object->Type() == kPageObjectImage)
      add(reinterpret_cast<uintptr_t>(static_cast<const ImageObject*>(part.object)->Stream()));
    if (part.object->Type() == kPageObjectInlineImage) add(reinterpret_cast<uintptr_t>(part.object));
    if (part.object->Type() != kPageObjectPath) continue;
    for (const PathSegment& segment : static_cast<const PathObject*>(part.object)->Outline()) {
      // A closing segment adds no point. A curve counts with its third point, where it ends; its
      // control points are left out, so two curves with the same ends hash alike.
      if (segment.kind == PathSegment::kClose) continue;
      const PathSegment::Point& end = segment.points[segment.kind == PathSegment::kCurve ? 2 : 0];
      add(std::lround(end.x));
      add(std::lround(end.y));
    }
  }
  return hash;
}

}  // namespace

// Rounding to whole units lets boxes match that differ by a hair: 71.8 and 72.3 both become 72.
SheetParts::Key SheetParts::KeyOf(const std::u16string& text, uint64_t picture, const FloatRect& box) {
  return {text, picture, std::lround(box.left), std::lround(box.bottom), std::lround(box.right), std::lround(box.top)};
}

SheetParts::Key SheetParts::KeyOf(const FoundFigure& figure) { return KeyOf({}, HashOf(figure), figure.box); }

void SheetParts::Add(const std::vector<LayoutLine>& lines, const std::vector<FoundFigure>& figures,
                     const std::vector<AnnotationPiece>& annotations) {
  // The set makes a thing that stands twice on a page count once, so no count exceeds `pages_`.
  std::set<Key> found;
  for (const LayoutLine& line : lines) found.insert(KeyOf(line));
  for (const FoundFigure& figure : figures)
    if (figure.texts.empty()) found.insert(KeyOf(figure));
  for (const AnnotationPiece& annotation : annotations)
    if (annotation.kind == AnnotationPiece::kLink) found.insert(KeyOf(annotation));
  for (const Key& key : found) ++pagesWith_[key];
  ++pages_;
}

void SheetParts::Finish(const TextLook& body) {
  constexpr int kFewestPages = 3;
  constexpr int kFewestForText = 5;
  constexpr double kNearlyAll = 0.7;
  const double small = 0.8 * body.size;
  const auto returns = [this](int pages) { return pages >= kNearlyAll * pages_; };
  double returning = 0;  // slides have few words, but large ones: this counts room, not letters
  double others = 0;
  long from = std::numeric_limits<long>::max();
  long to = std::numeric_limits<long>::min();
  for (const auto& [key, pages] : pagesWith_) {
    const auto& [text, picture, left, bottom, right, top] = key;
    if (!HasLetter(text)) continue;
    (returns(pages) ? returning : others) += double(pages) * (right - left) * (top - bottom);
    // Only text that changes and is not small sets the strip between `from` and `to`. If there is
    // none, the limits stay crossed and any text counts as beside it.
    if (returns(pages) || top - bottom < small) continue;
    from = std::min(from, left);
    to = std::max(to, right);
  }
  // The labels of a form stand among what is filled in, and are seldom small, so they stay text.
  std::erase_if(pagesWith_, [&](const auto& part) {
    const auto& [text, picture, left, bottom, right, top] = part.first;
    const bool isBeside = right < from || left > to;
    // On fewer than 5 pages all words stay text, so only figures and links, whose key has no text,
    // can be left.
    const bool canBeText = pages_ < kFewestForText || !isBeside || top - bottom >= small;
    return !returns(part.second) || (!text.empty() && canBeText);
  });
  if (pages_ < kFewestPages || returning >= others) pagesWith_.clear();
}

std::vector<LayoutLine> SheetParts::Take(std::vector<LayoutLine>* lines) const {
  if (pagesWith_.empty()) return {};
  const auto isText = [this](const LayoutLine& line) { return !pagesWith_.contains(KeyOf(line)); };
  const auto first = std::stable_partition(lines->begin(), lines->end(), isText);
  std::vector<LayoutLine> taken(std::make_move_iterator(first), std::make_move_iterator(lines->end()));
  lines->erase(first, lines->end());
  return taken;
}

bool SheetParts::Has(const FoundFigure& figure) const {
  return figure.texts.empty() && !pagesWith_.empty() && pagesWith_.contains(KeyOf(figure));
}

bool SheetParts::Has(const AnnotationPiece& annotation) const {
  return annotation.kind == AnnotationPiece::kLink && !pagesWith_.empty() && pagesWith_.contains(KeyOf(annotation));
}

}  // namespace host
