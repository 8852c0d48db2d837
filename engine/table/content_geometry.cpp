/*
 * Works out where a table's content lies on a page, what its cells say and which way its text
 * runs. One measurer serves the whole table: it follows each element's references to page objects
 * or annotations, widens the element's rectangle and counts characters by direction. Rectangles
 * grow from cells to rows to the table, and the direction is settled last, when all the text has
 * been counted.
 */
#include "engine/table/content_geometry.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/content/marked_objects.h"
#include "engine/content/rects.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Returns the text of the object. A character that the font cannot name is written as its code.
std::u16string TextOfTextObject(QPD_PageObject* object) {
  constexpr uint32_t kCodesOfOneByte = 255;
  QPD_Font* font = TextObjectGetFont(object);
  const bool hasTexts = PDFFontCanMapUnicode(font);
  const int count = font ? TextObjectCountChars(object) : 0;
  std::u16string text;
  for (int i = 0; i < count; ++i) {
    const uint32_t code = TextObjectGetCharPos(object, i).code;
    // Without a text mapping only codes below 255 are kept, and they come out as decimal numbers:
    // code 65 becomes "65". With a mapping, a code of any size is written that way if the font has
    // no text for it.
    if (code == kKerningCode || (!hasTexts && code >= kCodesOfOneByte)) continue;
    const std::u16string character = hasTexts ? HostText(PDFFontGetCodeText, font, code) : std::u16string();
    text += character.empty() ? FormatWString(u"%d", static_cast<int>(code)) : character;
  }
  return text;
}

class ContentMeasurer {
 public:
  explicit ContentMeasurer(QPD_Page* page) : page_(page), objects_(page) {}

  /// Adds the element's own content to its rectangle, and returns the text of that content.
  std::u16string Measure(TableElement& element) {
    std::u16string text;
    for (const auto& reference : element.references) {
      QPD_StructNode* node = reference->GetHostNode();
      if (QPD_ObjectRef* annotation = StructNodeGetObjectRef(node)) {
        // An annotation gives its rectangle only; it adds no text and has no say in the direction.
        Add(GetKidRect(annotation), element);
        continue;
      }
      for (const PlacedObject& placed : objects_.Find(StructNodeGetMCR(node))) {
        QPD_PageObject* object = placed.object;
        // An object without extent is left out of the area, yet its text is still read below.
        if (const FloatRect box = PageObjectGetBBox(object); HasExtent(box))
          Add(MatrixTransformRect(placed.matrix, box), element);
        if (PageObjectGetType(object) != kPageObjectText) continue;
        text += TextOfTextObject(object);
        // Weighs by characters, not by objects, so one long sideways line outweighs several short
        // upright ones. The placement matrix is included because it can turn the text as well.
        charactersByTurns_[CountTurns(MatrixConcat(TextObjectGetTextMatrix(object), placed.matrix))] +=
            TextObjectCountChars(object);
      }
    }
    return text;
  }

  /// Returns how most of the text is turned. A table without text is turned like its page.
  int GetQuarterTurns() const {
    // On a tie the first entry wins, so the smaller number of turns is taken.
    const auto most = std::ranges::max_element(charactersByTurns_);
    if (*most > 0) return static_cast<int>(most - charactersByTurns_.begin());
    return lumarch::GetQuarterTurns(page_);
  }

  static void Add(FloatRect rect, TableElement& element) {
    FloatRectNormalize(&rect);
    element.contentRect = FloatRectUnion(element.contentRect, rect);
  }

 private:
  // Looks at where the baseline points, given by `a` and `b`, and picks the nearest quarter. For
  // example, a = 0 and b = 12 gives 1, a = -12 and b = 0 gives 2, and b = -12 gives 3.
  static int CountTurns(const FloatMatrix& text) {
    if (std::abs(text.a) >= std::abs(text.b)) return text.a >= 0 ? 0 : 2;
    return text.b > 0 ? 1 : 3;
  }

  QPD_Page* page_;
  const MarkedObjects objects_;
  std::array<int, 4> charactersByTurns_ = {};
};

}  // namespace

void ComputeContentGeometry(CTableEditor_Table& table, QPD_Page* page) {
  if (table.isMeasured) return;
  // The page has to be parsed before the measurer is built, as that collects the page's marked
  // objects.
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  ContentMeasurer measurer(page);
  for (CTableEditor_RowItem& row : table.rows) {
    for (CTableEditor_DataItem& cell : row.cells) {
      cell.text = measurer.Measure(cell);
      ContentMeasurer::Add(cell.contentRect, row);
    }
    // Content tagged directly in the row widens its rectangle and counts for the direction, but
    // its text is dropped. The same holds for the table below.
    measurer.Measure(row);
    ContentMeasurer::Add(row.contentRect, table);
  }
  measurer.Measure(table);
  table.quarterTurns = measurer.GetQuarterTurns();
  table.isMeasured = true;
}

}  // namespace lumarch
