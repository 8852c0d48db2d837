/*
 * Registers the entry points that read and change text objects: size and render mode through a
 * state handle, character codes and origins, matrix, font and boxes, and the replacing of the
 * whole text. An object is cast to `TextObject` on every call, and one of another kind yields
 * zero, null or a default value, or is left as it is. Indexes count entries, kerning among them,
 * so they are not numbers of visible glyphs.
 */
#include <cmath>

#include "platform/host/content/provide_parts.h"
#include "platform/host/content/state_handles.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace host {
namespace {

// Null for another kind of object and for a null `object`.
TextObject* Text(QPD_PageObject* object) { return dynamic_cast<TextObject*>(object); }

int CountEntries(QPD_PageObject* object) {
  const TextObject* text = Text(object);
  return text ? static_cast<int>(text->Entries().size()) : 0;
}

// An object that is not text has a count of 0, so no index passes the test and the cast is not
// dereferenced. The result points into the text's own entries and must not be kept across a change
// of them.
const TextEntry* EntryAt(QPD_PageObject* object, int index) {
  return index >= 0 && index < CountEntries(object) ? &Text(object)->Entries()[index] : nullptr;
}

void ProvideTextStates(FunctionTables& tables) {
  tables.Provide(TextStateGetScaledSize, [](QPD_TextState* state) {
    const TextObject* text = TextOf(state);
    if (!text) return 0.0f;
    const Matrix matrix = text->PreciseMatrix();
    // The length of (a, b) is the scale along the line of text, so turning the text does not
    // change the result. Size 12 with a = 0 and b = 2 gives 12 * 2 = 24.
    return static_cast<float>(text->State().size * std::hypot(matrix.a, matrix.b));
  });
  tables.Provide(TextStateGetRenderMode, [](QPD_TextState* state) {
    const TextObject* text = TextOf(state);
    return text ? text->State().renderMode : 0;
  });
}

void ProvideEntries(FunctionTables& tables) {
  tables.Provide(TextObjectCountChars, CountEntries);
  tables.Provide(TextObjectGetCharPos, [](QPD_PageObject* object, int index) {
    const TextEntry* entry = EntryAt(object, index);
    // A missing entry is reported with the kerning code at 0, 0, so a caller that skips kerning
    // skips it too.
    if (!entry) return TextCharPos{TextEntry::kKerning, 0, 0};
    const FloatPoint origin = Text(object)->Origin(index);
    return TextCharPos{entry->code, origin.x, origin.y};
  });
}

void ProvideMeasures(FunctionTables& tables) {
  tables.Provide(TextObjectGetTextMatrix, [](QPD_PageObject* object) {
    const TextObject* text = Text(object);
    return text ? text->Matrix() : FloatMatrix{};
  });
  tables.Provide(TextObjectGetPosX, [](QPD_PageObject* object) { return Text(object) ? Text(object)->Matrix().e : 0; });
  tables.Provide(TextObjectGetPosY, [](QPD_PageObject* object) { return Text(object) ? Text(object)->Matrix().f : 0; });
  tables.Provide(TextObjectGetFont, [](QPD_PageObject* object) -> QPD_Font* {
    QPD_Font* font = Text(object) ? Text(object)->State().font : nullptr;
    // A font without a dictionary is reported as no font.
    return font && font->Dict() ? font : nullptr;
  });
  tables.Provide(TextObjectGetFontSize, [](QPD_PageObject* object) {
    return Text(object) ? static_cast<float>(Text(object)->State().size) : 0;
  });
  tables.Provide(TextObjectGetCharBBox, [](QPD_PageObject* object, int index) {
    return Text(object) ? Text(object)->CharBox(index) : FloatRect{};
  });
  tables.Provide(TextObjectGetCharBox, [](QPD_PageObject* object, int index, int, int, FloatMatrix, QPD_CharExtent*) {
    const TextEntry* entry = EntryAt(object, index);
    // Kerning paints no glyph and so gets an empty box. For other entries the box comes straight
    // from the font by code; the object's size and matrix and the unnamed arguments do not enter
    // into it.
    const QPD_Font* font = entry && !entry->IsKerning() ? Text(object)->State().font : nullptr;
    return font ? font->GlyphBox(entry->code) : FloatRect{};
  });
}

void ProvideChanges(FunctionTables& tables) {
  // Does nothing, since everything is measured when it is asked for.
  tables.Provide(TextObjectBeforeSetChars, [](QPD_PageObject*) {});
  tables.Provide(TextObjectAfterSetChars, [](QPD_PageObject*) {});
  tables.Provide(TextObjectGetCharsAndPositions,
                 [](QPD_PageObject* object, int* count, uint32_t** codes, float** positions) {
                   // The text object keeps the arrays. Callers get pointers into them, which they
                   // must not free.
                   TextArrays* arrays = Text(object) ? Text(object)->Arrays() : nullptr;
                   if (count) *count = arrays ? static_cast<int>(arrays->codes.size()) : 0;
                   if (codes) *codes = arrays ? arrays->codes.data() : nullptr;
                   if (positions)
                     *positions = arrays && !arrays->positions.empty() ? arrays->positions.data() : nullptr;
                 });
  tables.Provide(TextObjectSetCharsAndPositions, [](QPD_PageObject* object, int count, const uint32_t* codes,
                                                    const float* positions, float x, float y) {
    // A call without codes leaves the text unchanged, so a text cannot be emptied this way.
    if (!Text(object) || !codes || count < 1) return;
    std::vector<TextEntry> entries = {{codes[0], 0}};
    // The first character has no position of its own, so `positions` holds `count - 1` values.
    // With three codes, positions[0] belongs to codes[1] and positions[1] to codes[2]. Without the
    // array these values are 0.
    for (int i = 1; i < count; ++i) entries.push_back({codes[i], positions ? positions[i - 1] : 0});
    Text(object)->SetEntries(std::move(entries), x, y);
  });
}

}  // namespace

void ProvideTextObjects(FunctionTables& tables) {
  ProvideTextStates(tables);
  ProvideEntries(tables);
  ProvideMeasures(tables);
  ProvideChanges(tables);
}

}  // namespace host
