#include "engine/order/table_notes.h"

#include <algorithm>
#include <iterator>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/former_cells.h"
#include "engine/order/page_references.h"
#include "engine/order/place_note.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Around the texts and fields of the rows that have some in so many cells. A field alone may stand beside the table.
FloatRect GetBoxOfRows(const std::vector<RecognizedRow>& rows, const ContentPieces& pieces, int leastCells) {
  const auto isFilled = [](const RecognizedCell& cell) { return !cell.objects.empty() || !cell.annotations.empty(); };
  std::set<const QPD_PageObject*> texts;
  std::set<const QPD_Dictionary*> fields;
  for (const RecognizedRow& row : rows) {
    const auto filled = std::ranges::count_if(row.cells, isFilled);
    if (filled < leastCells) continue;
    for (const RecognizedCell& cell : row.cells) {
      for (const auto& [object, entries] : cell.objects) texts.insert(object);
      if (filled > 1) fields.insert(cell.annotations.begin(), cell.annotations.end());
    }
  }
  FloatRect box;
  for (const ContentPiece& piece : pieces) {
    const bool isInRow = piece.annotation
                             ? fields.contains(piece.annotation)
                             : piece.IsText() && texts.contains(ObjectContainerGetAt(piece.list, piece.position));
    if (isInRow) box = FloatRectUnion(box, piece.rect);
  }
  return box;
}

/// The lines around and between the rows of a table, as the page has them: a frame around the texts may miss them.
class LinesOfTable {
 public:
  LinesOfTable(QPD_Page* page, const std::vector<RecognizedRow>& rows, const ContentPieces& pieces)
      : rows_(GetBoxOfRows(rows, pieces, 1)), rowsOfCells_(GetBoxOfRows(rows, pieces, 2)) {
    ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
      for (const ListedObject& listed : ListObjects(list)) Add(MakePiece({page, list, listed.position}, matrix));
    });
  }

  /// Do they part what stands at the height from all rows above or below it? What is known to be in no cell may have
  /// been taken for a row, too.
  bool PartFromRows(const ContentPiece& piece, bool isAbove, bool isInNoCell) const {
    if (!HasExtent(rows_)) return false;
    const FloatRect& rows = isInNoCell && HasExtent(rowsOfCells_) ? rowsOfCells_ : rows_;
    const float height = GetCentre(piece.rect).y;
    const auto isBetween = [&](const FloatRect& rule) {
      // A dotted line within a row leads from one cell to the next.
      if (rule.left > rows.left + kHair || rule.right < rows.right - kHair) return false;
      const float place = GetCentre(rule).y;
      return isAbove ? rows.top - kHair < place && place < height : height < place && place < rows.bottom + kHair;
    };
    if (std::ranges::any_of(rules_, isBetween)) return true;
    // Lines between the columns end where the rows do.
    if (!HasExtent(columnLines_)) return false;
    return isAbove ? rowsOfCells_.top < columnLines_.top + kHair && columnLines_.top < height
                   : rowsOfCells_.bottom > columnLines_.bottom - kHair && columnLines_.bottom > height;
  }

 private:
  /// Letters reach a little over the rules around them.
  static constexpr float kHair = 2;

  void Add(const ContentPiece& piece) {
    constexpr float kThickest = 3;  // grounds are higher
    if (!IsPath(piece)) return;
    const auto& [left, bottom, right, top] = piece.rect;
    if (top - bottom < kThickest) {
      rules_.push_back(piece.rect);
    } else if (right - left < kThickest && rowsOfCells_.left < left && right < rowsOfCells_.right &&
               bottom < rows_.top && top > rows_.bottom) {
      columnLines_ = FloatRectUnion(columnLines_, piece.rect);
    }
  }

  const FloatRect rows_, rowsOfCells_;
  FloatRect columnLines_;
  std::vector<FloatRect> rules_;
};

}  // namespace

TableNotes TakeNotesOut(CTagTree* tree, QPD_Page* page, const RecognizedTable& table, ContentPieces& pieces) {
  const auto findReference = [&](const ContentPiece& piece) {
    if (!tree) return ITagTree::Node();
    return piece.annotation ? tree->FindAnnotRefRaw(PDFPageGetDict(page), piece.annotation)
                            : FindReferenceTo(*tree, {page, piece.list, piece.position});
  };
  const ITagTree::Nodes references = tree ? FindReferencesTo(*tree, page, pieces) : ITagTree::Nodes();
  const bool areInTable =
      std::ranges::any_of(references, [](const auto& reference) { return FindCellAround(reference) != nullptr; });
  const LinesOfTable lines(page, table.rows, pieces);
  ContentPieces above, below;
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    if (!piece.IsText() && !piece.annotation) return false;
    if (!piece.annotation && table.captions.contains(ObjectContainerGetAt(piece.list, piece.position))) return false;
    const ITagTree::Node reference = findReference(piece);
    // A row of one cell may end below the lines of the columns.
    if ((reference && FindCellAround(reference)) || (tree && WasInCell(*tree, page, piece))) return false;
    const bool isAbove = lines.PartFromRows(piece, /*isAbove=*/true, reference && areInTable);
    if (!isAbove && !lines.PartFromRows(piece, /*isAbove=*/false, reference && areInTable)) return false;
    (isAbove ? above : below).push_back(piece);
    return true;
  });
  std::set<ITagTree::Node> ofRows;
  for (const ITagTree::Node& reference : tree ? FindReferencesTo(*tree, page, pieces) : ITagTree::Nodes())
    ofRows.insert(reference->GetParentNode());
  const auto hasNote = [&](const ContentPiece& piece) {
    return PlaceNote::Read(ObjectContainerGetAt(piece.list, piece.position)) || (tree && WasInCell(*tree, page, piece));
  };
  // Nothing had a place yet when it all went into the background.
  const bool hadNoTags = std::ranges::all_of(pieces, [&](const ContentPiece& piece) {
    return !piece.IsText() || IsBlankText(piece) || (IsArtifact(piece) && !hasNote(piece));
  });
  const auto hasPlace = [&](const ContentPiece& piece) {
    // All may have been one element by mistake.
    if (const ITagTree::Node reference = findReference(piece))
      return ofRows != std::set<ITagTree::Node>{reference->GetParentNode()};
    // What went into the background with the rows comes back with them.
    return !piece.annotation && IsArtifact(piece) && !(references.empty() && (hadNoTags || hasNote(piece)));
  };
  std::erase_if(above, hasPlace);
  std::erase_if(below, hasPlace);
  return {above, below};
}

}  // namespace lumarch
