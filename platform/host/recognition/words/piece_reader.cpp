/*
 * Collects what a page paints into one result: pieces of text, rules, filled boxes and drawings.
 * The texts of the page are read first, and for each text object the number of pieces up to its
 * last one is noted. ReadGraphics then walks the objects in their order, goes down into forms, and
 * looks these numbers up, so that boxes and drawings know how many texts were painted before them.
 * On the way down it carries the placement on the page, the part still visible, and whether a mask
 * applies. AddPath sorts the outlines of a path by shape into rules, boxes and a single drawing.
 */
#include "platform/host/recognition/words/piece_reader.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/layers.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/transparency.h"
#include "platform/host/pdf/object.h"
#include "platform/host/recognition/words/color_hash.h"
#include "platform/host/recognition/words/font_look.h"
#include "platform/host/recognition/words/outlines.h"
#include "platform/host/recognition/words/text_cutter.h"
#include "platform/host/recognition/words/woven_letters.h"

namespace host {

namespace {

/// A page with more objects is not read to its end: forms that repeat forms make endless pages out of little files.
constexpr int kMostObjects = 300'000;

FloatPoint CenterOf(const FloatRect& box) { return {(box.left + box.right) / 2, (box.bottom + box.top) / 2}; }

/// Returns the part of the box that lies inside the clip; empty if none does.
FloatRect Inside(const FloatRect& clip, const FloatRect& box) {
  const FloatRect left = Common(box, clip);
  // Boxes that don't meet, or only touch, become the default box here, so callers need no test but
  // IsEmpty.
  return HasArea(left) ? left : FloatRect();
}

/// Returns the part of the box that the object's clip leaves, in the space of the object's list.
FloatRect Clipped(const QPD_PageObject& object, const FloatRect& box) {
  const Frame* frame = object.state->frame.get();
  return frame && frame->isClipped ? Inside(frame->clipBox, box) : box;
}

/// Whether the object is a thin image of a single sample. Some programs paint the lines of tables so.
bool IsPaintedLine(const QPD_PageObject& object, const FloatRect& box) {
  const auto* image = dynamic_cast<const ImageObject*>(&object);
  return image && std::min(box.right - box.left, box.top - box.bottom) < kThin && image->Image()->Width() == 1 &&
         image->Image()->Height() == 1;
}

/// Whether the path is a single stroke with one bend at most.
bool IsLine(const PathObject& path, const Path& segments) {
  // The segments must not be empty, for the first one is read unchecked. A path that closes itself
  // is no line.
  constexpr size_t kMostSegments = 3;
  return !path.IsFilled() && segments.size() <= kMostSegments && segments.front().kind == PathSegment::kMove &&
         std::all_of(segments.begin() + 1, segments.end(),
                     [](const PathSegment& segment) { return segment.kind == PathSegment::kLine; });
}

/// Whether the box is small and painted at the end of the line, as the tip of an arrow is.
bool IsTip(const FloatRect& box, const FloatRect& line) {
  constexpr float kLongest = 12;
  return std::max(box.right - box.left, box.top - box.bottom) < kLongest && Gap(box, line) < 1;
}

}  // namespace

// Takes the first artifact mark that has a Type; one without it doesn't count. The result is owned
// by the mark, not by the caller.
const QPD_Dictionary* ArtifactOf(const QPD_PageObject& object) {
  if (!object.marks) return nullptr;
  const auto artifact = std::ranges::find_if(*object.marks, [](const MarkItem& item) {
    return item->tag == "Artifact" && item->Properties() && item->Properties()->Has("Type");
  });
  return artifact == object.marks->end() ? nullptr : (*artifact)->Properties();
}

void PieceReader::ReadTexts(const QPD_PageObjectHolder& content, bool isSelection) {
  const PlacedTexts texts(content);
  constexpr size_t kEntriesOfWord = 5;
  size_t pieces = 0;
  // An estimate that only saves reallocations: an object with 12 entries counts as 1 + 2 = 3
  // pieces.
  for (const PlacedText& text : texts.All()) pieces += 1 + text.object->Entries().size() / kEntriesOfWord;
  out_.texts.reserve(pieces);
  const Layers layers(*content.Document());
  const ScannedTexts scanned(texts.All(), CenterOf(out_.sheet));
  out_.slant = scanned.Slant();
  for (const PlacedText& text : texts.All()) {
    const QPD_Dictionary* artifact = ArtifactOf(*text.object);
    if (artifact && artifact->IsName("Type", "Layout")) continue;  // there for the look alone
    const size_t first = out_.texts.size();
    ReadText(text, scanned);
    const QPD_Dictionary* hiding = layers.HidingLayer(*text.object);
    for (size_t i = first; i < out_.texts.size(); ++i) {
      out_.texts[i].hiddenBy = hiding;
      out_.texts[i].isArtifact = artifact && !isSelection;
    }
  }
  out_.copies.assign(texts.Copies().begin(), texts.Copies().end());
  WeaveLetters(&out_);
  // Later pieces overwrite earlier ones, so the last piece of an object counts: with pieces 4 to 6
  // it gets 7. This comes after WeaveLetters, which is given the whole result and may change the
  // list that these places refer to.
  for (size_t i = 0; i < out_.texts.size(); ++i) textEnds_[out_.texts[i].object] = static_cast<int>(i) + 1;
}

// Unlike the reading of a whole page, this keeps artifacts of the type Layout, and sets neither
// layers, copies nor the ends that ReadGraphics looks up.
void PieceReader::ReadTexts(std::span<const PlacedText> texts) {
  const ScannedTexts scanned(texts, CenterOf(out_.sheet));
  for (const PlacedText& text : texts) {
    const size_t first = out_.texts.size();
    ReadText(text, scanned);
    for (size_t i = first; i < out_.texts.size(); ++i) out_.texts[i].isArtifact = ArtifactOf(*text.object) != nullptr;
  }
}

void PieceReader::ReadText(const PlacedText& text, const ScannedTexts& scanned) {
  FontLooks& looks = text.object->holder->Document()->Part<FontLooks>();
  CutText(text, looks.Of(text.object->State().font), scanned.Find(text), &out_);
}

void PieceReader::ReadGraphics(const QPD_PageObjectHolder& content, const Matrix& placement, const FloatRect& seen) {
  for (QPD_PageObject* object : content.Objects()) {
    // The count runs on through all nested forms, and AddPath adds the segments of its paths, so a
    // few huge paths can use it up too. Once it is passed, the outer lists stop at their next
    // object.
    if (++visited_ > kMostObjects) return;
    switch (object->Type()) {
      case kPageObjectForm: {
        const auto& form = static_cast<const FormObject&>(*object);
        const FloatRect inside = Inside(seen, placement.Box(Clipped(form, form.Box())));
        // What lies in a masked form is masked as well, at any depth. The old value is put back
        // below, so that the objects after the form are not affected.
        const bool wasMasked = std::exchange(isMasked_, isMasked_ || IsMasked(*form.state));
        // A form is read even if nothing of it is visible, and its texts still move textsBefore_
        // on.
        if (const QPD_Form* inner = form.Form()) ReadGraphics(*inner, form.PreciseMatrix() * placement, inside);
        isMasked_ = wasMasked;
        break;
      }
      case kPageObjectText:
        // Texts that gave no pieces are not in the map and leave the number as it was.
        if (const auto end = textEnds_.find(object); end != textEnds_.end()) textsBefore_ = end->second;
        break;
      case kPageObjectPath:
        AddPath(object, placement, seen);
        break;
      case kPageObjectImage:
      case kPageObjectInlineImage:
      case kPageObjectShading: {
        const FloatRect box = Inside(seen, placement.Box(Clipped(*object, object->Box())));
        if (IsEmpty(box)) break;
        if (IsPaintedLine(*object, box))
          AddRule(box, 0, object);
        else
          out_.drawings.push_back(
              {box, object->Type() != kPageObjectShading, object, textsBefore_, 0, false, placement});
        break;
      }
      default:
        break;
    }
  }
}

void PieceReader::AddLines(const std::vector<FloatPoint>& outline, double width, QPD_PageObject* object) {
  for (size_t i = 1; i < outline.size(); ++i) {
    const FloatPoint& a = outline[i - 1];
    const FloatPoint& b = outline[i];
    // Sides may be slightly off level, so a rule gets the mean of both ends: from (10, 20) to
    // (110, 20.4) it lies at 20.2 and runs from 10 to 110.
    const bool isHorizontal = std::abs(a.y - b.y) < std::abs(a.x - b.x);
    if (isHorizontal)
      out_.rules.push_back({true, (a.y + b.y) / 2, std::min(a.x, b.x), std::max(a.x, b.x), width, object});
    else
      out_.rules.push_back({false, (a.x + b.x) / 2, std::min(a.y, b.y), std::max(a.y, b.y), width, object});
  }
}

void PieceReader::AddRule(const FloatRect& box, double stroke, QPD_PageObject* object) {
  const double across = box.right - box.left;
  const double up = box.top - box.bottom;
  // The shorter side is the thickness, and a stroke adds its width: a level line without height,
  // stroked with 1, gives 0 + 1 = 1, and a filled box of 200 by 0.5 gives 0.5.
  out_.rules.push_back(across >= up
                           ? Rule{true, (box.bottom + box.top) / 2, box.left, box.right, up + stroke, object}
                           : Rule{false, (box.left + box.right) / 2, box.bottom, box.top, across + stroke, object});
}

void PieceReader::AddPath(QPD_PageObject* object, const Matrix& placement, const FloatRect& seen) {
  const auto& path = static_cast<const PathObject&>(*object);
  if (!path.IsFilled() && !path.IsStroked()) return;
  const Matrix matrix = path.state->UserMatrix() * placement;
  const double width = path.IsStroked() ? path.state->lineWidth * std::hypot(matrix.a, matrix.b) : 0;
  const Path segments = path.Outline();
  visited_ += static_cast<int>(segments.size());
  FloatRect drawing;
  double slanted = 0;
  // Some programs fill the whole page for each cell, clipped to that cell.
  const FloatRect shown = placement.Box(Clipped(*object, object->Box()));
  const std::vector<Outline> outlines = OutlinesOf(segments, matrix);
  for (const Outline& outline : outlines) {
    const bool isGround = outline.isStraight && !path.IsStroked();
    // Only a plain fill is cut to what is visible. A stroked or curved outline keeps its full box
    // here, and drawings are cut after the loop.
    const FloatRect box = isGround ? Common(Common(outline.box, shown), seen) : outline.box;
    // Boxes that don't meet have their sides reversed. Testing for that, and not for an area,
    // keeps filled lines that have no height.
    if (isGround && (box.left > box.right || box.bottom > box.top)) continue;
    // The margin of 1 gives a level or upright line an area; without it each such line would count
    // as invisible.
    if (IsEmpty(Inside(seen, {box.left - 1, box.bottom - 1, box.right + 1, box.top + 1}))) continue;
    const double across = box.right - box.left;
    const double up = box.top - box.bottom;
    // A small round shape, such as a circle of 2 by 2, is thin both ways but no line, so it goes
    // to the drawings. A curved shape of 100 by 2 still becomes a rule.
    const bool isDot = !outline.isStraight && std::max(across, up) < 2 * kThin;
    if (std::min(across, up) < kThin && !isDot) {
      AddRule(box, width, object);
    } else if (outline.isStraight) {
      const bool hidesTexts = textsBefore_ > 0 && HidesTexts(path);
      const bool isMasked = isMasked_ || IsMasked(*path.state);
      // A path that is both filled and stroked gives a box and the rules around it.
      if (path.IsFilled()) out_.boxes.push_back({box, ColorOf(path), object, textsBefore_, hidesTexts, isMasked});
      if (path.IsStroked()) AddLines(outline.points, width, object);
    } else {
      drawing = Union(drawing, box);
      slanted += SlantedLength(outline.points);
    }
  }
  // Kept to see below how much the clip took away.
  const FloatRect whole = drawing;
  drawing = Inside(Inside(seen, shown), drawing);
  if (IsEmpty(drawing)) return;
  // The sizes are equal only while the line is still the last drawing, so a tip counts only if no
  // other drawing came between; rules and boxes may. This has to happen before the tip is added as
  // a drawing itself. The test for 0 keeps back() from an empty list.
  if (lineEnd_ > 0 && lineEnd_ == out_.drawings.size() && path.IsFilled() && IsTip(drawing, out_.drawings.back().box))
    out_.drawings.back().isArrow = true;
  out_.drawings.push_back({drawing, false, object, textsBefore_, slanted, false, placement});
  if (IsLine(path, segments)) lineEnd_ = out_.drawings.size();
  // Drawings that are clipped have their ends where the clip ends, and no corners.
  if (Overhang(whole, drawing) < kThin) out_.drawings.back().corners = CornersOf(outlines, path.IsFilled());
}

}  // namespace host
