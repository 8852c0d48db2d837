/*
 * Finds the characters that lie under the rectangles of a comment. The constructor collects the
 * page's marked text objects and sees that each has a box with an extent. `FindCoveredText` then
 * passes one `CoveredText` through `Cover` for rectangle after rectangle: the first covered
 * character fixes the run and the offset, later ones can only add struck text. The answer points
 * into `runs_`, so that list must not change after construction.
 */
#include "extension/commented_text.h"

#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace accessibility_plugin {

using lumarch::GetGap;

namespace {

/// A character of a text, in page space.
struct Character {
  // Empty for a character with code 0, which still counts in offsets.
  std::u16string text;
  /// A blank has a piece of the base line as its box.
  FloatRect box;
  float advance;
};

// Both `first` and `last` are included.
FloatRect Measure(const PageTextEntry& run, int first, int last) {
  return lumarch::GetCharRangeBox(run.object, first, last, run.matrix, lumarch::CharacterBox::kGlyph);
}

std::vector<Character> ListCharacters(const PageTextEntry& run) {
  constexpr float kGlyphUnitsPerSize = 1000;
  const float size = MatrixTransformDistance(run.matrix, TextStateGetScaledSize(PageObjectGetTextState(run.object)));
  std::vector<Character> characters;
  for (int i = 0, count = TextObjectCountChars(run.object); i < count; ++i) {
    const std::optional<std::u16string> text = GetCharacterText(run.object, i);
    // Leaves no entry, so a place in the list can be smaller than `i`. Offsets count the entries
    // of the list.
    if (!text) continue;
    const uint32_t code = TextObjectGetCharPos(run.object, i).code;
    const auto width = static_cast<float>(PDFFontGetCharWidth(TextObjectGetFont(run.object), code));
    // Font widths are thousandths of the text size: a width of 500 at size 12 gives an advance of
    // 6.
    characters.push_back({code == 0 ? u"" : *text, Measure(run, i, i), width * size / kGlyphUnitsPerSize});
  }
  return characters;
}

// Boxes that merely touch, with a gap of 0, do not meet.
bool Meets(const FloatRect& box, const FloatRect& rect) { return lumarch::HasExtent(box) && GetGap(box, rect) < 0; }

/// Whether the comment is about the character. One that the rectangle only grazes does not count, except for a caret.
bool IsCovered(const Character& character, const FloatRect& rect, CommentKind kind) {
  if (!Meets(character.box, rect)) return false;
  const float overlap = std::min(character.box.right, rect.right) - std::max(character.box.left, rect.left);
  // At least half of the box or of the advance, whichever is narrower, must be covered: with a box
  // of 6 and an advance of 5, that is 2.5. A rectangle narrower than the advance might never reach
  // half, so any overlap is enough for it.
  return kind == kInsertionComment || FloatRectWidth(rect) < character.advance ||
         2 * overlap >= std::min(FloatRectWidth(character.box), character.advance);
}

}  // namespace

CommentedText::CommentedText(QPD_Page* page) : runs_(CollectPageTextEntries(page)) {
  // Text without an MCID has no place in the structure tree to report.
  std::erase_if(runs_, [](const PageTextEntry& text) { return lumarch::GetObjectMCID(text.object) < 0; });
  for (PageTextEntry& run : runs_)
    if (!lumarch::HasExtent(run.box)) run.box = Measure(run, 0, TextObjectCountChars(run.object) - 1);
  // Drops what has no extent even after its glyphs were measured.
  std::erase_if(runs_, [](const PageTextEntry& run) { return !lumarch::HasExtent(run.box); });
}

CoveredText CommentedText::FindCoveredText(const std::vector<FloatRect>& rects, CommentKind kind) const {
  CoveredText covered;
  for (const FloatRect& rect : rects) {
    if (FloatRectIsEmpty(rect)) continue;
    // A fallback from the first usable rectangle. `Cover` replaces it once a character is covered.
    if (!covered.run) covered.run = FindNearestText(rect);
    Cover(rect, kind, covered);
  }
  return covered;
}

void CommentedText::Cover(const FloatRect& rect, CommentKind kind, CoveredText& covered) const {
  // Collected up front because the loop below treats the last hit differently.
  std::vector<const PageTextEntry*> hits;
  for (const PageTextEntry& run : runs_)
    if (Meets(run.box, rect)) hits.push_back(&run);
  for (const PageTextEntry* run : hits) {
    const std::vector<Character> characters = ListCharacters(*run);
    const auto start =
        std::ranges::find_if(characters, [&](const Character& one) { return IsCovered(one, rect, kind); });
    if (start == characters.end()) continue;
    if (!covered.offset) {
      covered.run = run;
      // A caret stands behind the character it meets: on the one with index 3, the offset is 4.
      covered.offset = static_cast<int>(start - characters.begin()) + (kind == kInsertionComment ? 1 : 0);
    }
    // Other kinds need only the place, which the first run with a covered character has settled.
    if (kind != kStrikeOutComment && kind != kReplacementComment) return;
    // Text is taken from the first covered character to the end of the run. Only in the last run
    // are characters cut from the end until one lies within the sides of the rectangle. With boxes
    // 0–5, 5–10 and 10–15 and a rectangle 0–12, the third is cut and two remain.
    auto end = characters.end();
    const auto isInside = [&](const Character& one) {
      return one.box.left >= rect.left && one.box.right <= rect.right;
    };
    while (run == hits.back() && end != start && !isInside(end[-1])) --end;
    for (auto character = start; character != end; ++character) covered.text += character->text;
  }
}

const PageTextEntry* CommentedText::FindNearestText(const FloatRect& rect) const {
  // An overlap counts as distance 0, and among equals the first run wins.
  const auto nearest = std::ranges::min_element(
      runs_, {}, [&](const PageTextEntry& run) { return std::max(GetGap(run.box, rect), 0.F); });
  return nearest == runs_.end() ? nullptr : &*nearest;
}

}  // namespace accessibility_plugin
