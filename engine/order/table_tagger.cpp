#include "engine/order/table_tagger.h"

#include <algorithm>
#include <cmath>

#include "engine/content/object_container.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/order_tagger.h"
#include "engine/order/recognized_table.h"
#include "engine/order/structure_place.h"
#include "engine/order/text_cutter.h"
#include "engine/order/text_measures.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

struct TableCell {
  std::u16string type;
  ContentPieces pieces;
};

struct TableRow {
  std::u16string group;
  std::vector<TableCell> cells;
  FloatRect rect;
};

/// Puts the chosen content into rows and cells.
class TablePlan {
 public:
  TablePlan(const ContentPieces& pieces, std::vector<RecognizedRow> recognized)
      : left_(pieces), recognized_(std::move(recognized)) {}

  std::vector<TableRow> Make() {
    std::vector<TableRow> rows;
    for (const RecognizedRow& recognized : recognized_) {
      TableRow row = {recognized.group, {}, {}};
      for (const RecognizedCell& cell : recognized.cells) row.cells.push_back({cell.type, TakeInto(cell)});
      for (const TableCell& cell : row.cells)
        for (const ContentPiece& piece : cell.pieces) row.rect = FloatRectUnion(row.rect, piece.rect);
      const auto hasContent = [](const TableCell& cell) { return !cell.pieces.empty(); };
      if (std::ranges::any_of(row.cells, hasContent)) rows.push_back(std::move(row));
    }
    for (TableRow& row : MakeRowsOfTheRest()) Insert(std::move(row), rows);
    return rows;
  }

 private:
  ContentPieces TakeInto(const RecognizedCell& cell) {
    ContentPieces taken, left;
    for (const ContentPiece& piece : left_) {
      QPD_PageObject* object = piece.annotation ? nullptr : ObjectContainerGetAt(piece.list, piece.position);
      const auto found = cell.objects.find(object);
      if (cell.annotations.contains(piece.annotation) || (found != cell.objects.end() && !piece.IsText())) {
        taken.push_back(piece);
      } else if (found == cell.objects.end() || !TakeCharacters(object, piece, found->second, taken, left)) {
        left.push_back(piece);
      }
    }
    left_ = std::move(left);
    return taken;
  }

  /// A text may run across several cells.
  static bool TakeCharacters(QPD_PageObject* text, const ContentPiece& piece, const std::set<int>& entries,
                             ContentPieces& taken, ContentPieces& left) {
    const auto first = entries.lower_bound(piece.first);
    const auto end = entries.upper_bound(piece.last);
    if (first == end) return false;
    const auto add = [&](int from, int to, ContentPieces& pieces) {
      if (HoldsNothingVisible(text, from, to + 1)) return;
      ContentPiece part = piece;
      part.first = from;
      part.last = to;
      if (from > piece.first || to < piece.last)
        part.rect = MeasureCharacters(text, from, to, piece.matrix, CharacterBox::kFont);
      pieces.push_back(part);
    };
    add(piece.first, *first - 1, left);
    add(*first, *std::prev(end), taken);
    add(*std::prev(end) + 1, piece.last, left);
    return true;
  }

  std::vector<TableRow> MakeRowsOfTheRest() const {
    constexpr float kSameLine = 2;
    std::vector<TableRow> rows;
    for (const ContentPiece& piece : left_) {
      const auto isOnLine = [&](const TableRow& row) {
        return std::abs(row.cells[0].pieces[0].rect.bottom - piece.rect.bottom) <= kSameLine;
      };
      const auto row = std::ranges::find_if(rows, isOnLine);
      if (row == rows.end()) {
        rows.push_back({u"", {{u"TD", {piece}}}, piece.rect});
      } else {
        row->cells[0].pieces.push_back(piece);
        row->rect = FloatRectUnion(row->rect, piece.rect);
      }
    }
    return rows;
  }

  /// Behind the rows that lie above.
  static void Insert(TableRow row, std::vector<TableRow>& rows) {
    const auto isAbove = [&](const TableRow& other) {
      return other.rect.bottom + other.rect.top > row.rect.bottom + row.rect.top;
    };
    const auto last = std::find_if(rows.rbegin(), rows.rend(), isAbove);
    if (last != rows.rend()) row.group = last->group;
    if (last == rows.rend() && !rows.empty()) row.group = rows.front().group;
    rows.insert(last.base(), std::move(row));
  }

  ContentPieces left_;
  const std::vector<RecognizedRow> recognized_;
};

class TableBuilder {
 public:
  TableBuilder(CTagTree& tree, QPD_Page* page) : tree_(tree), page_(page), emptied_(tree) {}

  void Build(const std::vector<TableRow>& rows, int pageIndex, const Node& parent) {
    // Texts are cut once for all cells, from their ends.
    ContentPieces objects;
    for (const TableRow& row : rows)
      for (const TableCell& cell : row.cells)
        std::ranges::copy_if(cell.pieces, std::back_inserter(objects),
                             [](const auto& piece) { return !piece.annotation; });
    const std::vector<PageObjectLocation> locations = CutOut(tree_.GetDocument(), page_, objects);
    emptied_.Watch(locations);

    const TagNodeInsertPos place = parent ? TagNodeInsertPos{parent, parent->GetLastChild(), nullptr}
                                          : EnterDocument(tree_, FindPlace(pageIndex, locations));
    const Node table = Create(place.parent, place.anchor, u"Table");
    Node group;
    ITagTree::Nodes cells;
    auto next = locations.begin();
    for (const TableRow& row : rows) {
      if (row.group.empty()) {
        group = table;
      } else if (!group || group->GetType() != row.group) {
        group = Create(table, table->GetLastChild(), row.group);
      }
      const Node rowNode = Create(group, group->GetLastChild(), u"TR");
      for (const TableCell& cell : row.cells) {
        const Node cellNode = Create(rowNode, rowNode->GetLastChild(), cell.type);
        std::vector<PageObjectLocation> content;
        for (const ContentPiece& piece : cell.pieces)
          piece.annotation ? TagAnnotation(piece.annotation, cellNode) : content.push_back(*next++);
        tree_.TagPageContent(content, cellNode, nullptr);
        cells.push_back(cellNode);
      }
    }
    emptied_.Delete();
    NameSequences(tree_.GetDocument(), page_, cells);
    SeparateWords(tree_.GetDocument(), cells);
  }

 private:
  TagNodeInsertPos FindPlace(int pageIndex, const std::vector<PageObjectLocation>& objects) {
    return objects.empty() ? FindEndOfPage(tree_, pageIndex) : FindPlaceForObject(tree_, pageIndex, objects[0], false);
  }

  Node Create(const Node& parent, const Node& anchor, const std::u16string& type) {
    return tree_.CreateNode({{parent, anchor, PDFPageGetDict(page_)}, u"", type});
  }

  void TagAnnotation(QPD_Dictionary* annotation, const Node& cell) {
    const std::string subtype = HostBytes(PDFDictionaryGetString, annotation, "Subtype");
    if (const Node old = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation)) emptied_.Watch(old);
    const Node element = Create(cell, cell->GetLastChild(),
                                subtype == "Widget" ? u"Form"
                                : subtype == "Link" ? u"Link"
                                                    : u"Annot");
    tree_.AddContentItems({{annotation, page_}}, element, nullptr);
  }

  CTagTree& tree_;
  QPD_Page* page_;
  EmptiedElements emptied_;
};

}  // namespace

bool TagAsTable(QPD_Document* document, QPD_Page* page, int pageIndex, const ContentPieces& pieces,
                const Node& element) {
  ContentPieces chosen = SortByContent(page, pieces);
  LeaveOutPaths(chosen);
  std::ranges::copy_if(pieces, std::back_inserter(chosen),
                       [](const auto& piece) { return piece.annotation != nullptr; });
  // With the lines around the table, which tell where its cells are.
  FloatRect area;
  for (const ContentPiece& piece : pieces) area = FloatRectUnion(area, piece.rect);
  auto recognized = chosen.empty() ? std::nullopt : RecognizeTables(page, area);
  const auto tree = recognized ? GetStructureForTagging(document) : nullptr;
  if (!tree) return false;
  TableBuilder(*tree, page).Build(TablePlan(chosen, std::move(*recognized)).Make(), pageIndex, element);
  return true;
}

}  // namespace lumarch
