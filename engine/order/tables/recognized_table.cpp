/*
 * Has the host recognise an area of a page and copies what it finds into plain rows, cells and
 * captions. RecognizeRegionLayout sets the options, runs the recognition and hands the root
 * element to a TableReader, which walks the tree depth first. The reader keeps its place in two
 * members: a new row takes the current group, and a new cell goes into the last row. The copy has
 * to be complete before the structure is released, because the walk reads from its elements.
 */
#include "engine/order/tables/recognized_table.h"

#include "engine/content/recognized_elements.h"

namespace lumarch {

namespace {

/// Gathers the rows of all tables below a recognised element, and their captions.
class TableReader {
 public:
  void Read(QPD_LR_StructureElementRef* element) {
    ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      if (!LRStructureElementIsEmpty(inner)) ReadInner(LRElementGetType(kid), inner);
    });
  }

  RecognizedTable Take() { return std::move(found_); }

 private:
  using enum recognized::Type;

  void ReadInner(uint32_t type, QPD_LR_StructureElementRef* element) {
    switch (type) {
      case kTableHead:
        return ReadGroup(u"THead", element);
      case kTableBody:
        return ReadGroup(u"TBody", element);
      case kTableFoot:
        return ReadGroup(u"TFoot", element);
      case kTableRow:
        // The row starts empty; the walk after the switch adds its cells, because ReadCell writes
        // to the last row.
        found_.rows.push_back({group_, {}});
        break;
      case kCaption:
        return ReadCaption(element);
      case kHeaderCell:
      case kDataCell:
        return ReadCell(type == kHeaderCell ? u"TH" : u"TD", element);
    }
    Read(element);
  }

  void ReadGroup(const char16_t* name, QPD_LR_StructureElementRef* element) {
    group_ = name;
    Read(element);
    // Rows that follow outside the group must not inherit its name.
    group_.clear();
  }

  void ReadCaption(QPD_LR_StructureElementRef* element) {
    ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      if (!LRStructureElementIsEmpty(inner)) return ReadCaption(inner);
      const std::optional<RecognizedContent> content = ReadContent(kid);
      if (content && content->object) found_.captions.insert(content->object);
    });
  }

  void ReadCell(const char16_t* type, QPD_LR_StructureElementRef* element) {
    // A cell that no row came before still needs one to go into.
    if (found_.rows.empty()) found_.rows.push_back({group_, {}});
    RecognizedCell& cell = found_.rows.back().cells.emplace_back();
    cell.shape.type = type;
    LRStructureElementGetSpans(element, &cell.shape.rowSpan, &cell.shape.columnSpan);
    ReadCellContent(element, cell);
  }

  static void ReadCellContent(QPD_LR_StructureElementRef* element, RecognizedCell& cell, bool isInFigure = false) {
    ForEachRecognizedKid(element, [&](QPD_LR_ElementRef* kid, QPD_LR_StructureElementRef* inner) {
      if (!LRStructureElementIsEmpty(inner)) {
        const bool isFigure = LRElementGetType(kid) == kFigure;
        // A picture inside another one counts as part of it, so only the outermost opens a new
        // set.
        if (isFigure && !isInFigure) cell.figures.emplace_back();
        return ReadCellContent(inner, cell, isFigure || isInFigure);
      }
      const std::optional<RecognizedContent> content = ReadContent(kid);
      if (!content) return;
      if (!content->object) {
        cell.annotations.insert(content->annotation);
        return;
      }
      // The objects of a picture are listed twice, here and in `cell.objects`, by which the
      // planner finds them.
      if (isInFigure) cell.figures.back().insert(content->object);
      std::set<int>& entries = cell.objects[content->object];
      // First 4 and count 3 add 4, 5 and 6. Several stretches of one text gather in the same set.
      for (int i = content->first; i < content->first + content->count; ++i) entries.insert(i);
    });
  }

  RecognizedTable found_;
  std::u16string group_;
};

}  // namespace

std::optional<RecognizedTable> RecognizeRegionLayout(QPD_Page* page, const FloatRect& area) {
  const HostHolder<LRRelease> context(LRCreate(page));
  if (!context) return std::nullopt;
  if (LROptions* options = LRGetOptions(context)) {
    LROptionsSetBool(options, "RecognizeDivision", 1);
    LROptionsSetBool(options, "UsePageMatrix", 0);
    LROptionsSetRect(options, "Selection", area);
  }
  const bool isRecognized = Recognize(context);
  const RecognizedElement root(LRStructureElementRefCreate());
  LRGetRootElement(context, root);
  TableReader reader;
  if (isRecognized) reader.Read(root);
  if (!LRStructureElementIsEmpty(root)) LRReleaseStructure(root);
  // A failure gives no value, whereas an area that was recognised without tables gives one with no
  // rows.
  if (!isRecognized) return std::nullopt;
  return reader.Take();
}

}  // namespace lumarch
