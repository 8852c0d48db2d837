#include "engine/order/former_cells.h"

#include <algorithm>
#include <iterator>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/order/bare_figures.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/row_finder.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

constexpr char kArtifactTag[] = "Artifact";
constexpr char kNote[] = "TableCell";

QPD_Dictionary* GetNote(const MarkItem& artifact) { return PDFDictionaryGetDict(artifact.GetProperties(), kNote); }

MarkItem FindArtifactWithNote(const ContentPiece& piece) {
  for (const MarkItem& item : GetMarkItems(ObjectContainerGetAt(piece.list, piece.position)))
    if (item.GetTag() == kArtifactTag && GetNote(item)) return item;
  return {};
}

MarkItem AddNote(const MarkItem& artifact, QPD_Dictionary* note) {
  const MarkItem noted = artifact.CopyWithMCID(-1);
  QPD_Dictionary* known = noted.GetProperties();
  const DictionaryHolder properties = known ? CopyDictionary(known) : DictionaryHolder(PDFDictionaryNew());
  PDFDictionarySetDirect(properties, kNote, AsObject(CopyDictionary(note).Detach()));
  noted.SetProperties(properties);
  return noted;
}

/// Its innermost table has it. The element may also describe a picture that is background.
Node FindCellInTable(CTagTree& tree, const BareFigures& bareFigures, QPD_Page* page, const ContentPiece& piece) {
  const PageObjectLocation object = {page, piece.list, piece.position};
  Node element = FindReferenceTo(tree, object);
  if (element && !IsHeardThrough(element, GetObjectAtLocation(object))) return nullptr;
  if (!element && !piece.IsText()) element = bareFigures.Find(piece.rect);
  const Node cell = element ? FindCellAround(element) : nullptr;
  const bool isInTable =
      cell && IsOfType(cell, {u"TD", u"TH"}) && IsOfType(FindTableOfRow(cell->GetParentNode()), {u"Table"});
  return isInTable ? cell : nullptr;
}

}  // namespace

SilencedCells::SilencedCells(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces)
    : tree_(tree), page_(page), pageIndex_(pageIndex) {
  const BareFigures bareFigures(tree, page);
  for (const ContentPiece& piece : pieces) {
    cells_.push_back(FindCellInTable(tree, bareFigures, page, piece));
    if (cells_.back()) Describe(cells_.back());
  }
}

QPD_Dictionary* SilencedCells::Describe(const Node& cell) {
  DictionaryHolder& note = notes_[cell];
  if (note) return note;
  const Node row = cell->GetParentNode(), table = FindTableOfRow(row);
  DictionaryHolder &ofRow = notes_[row], &ofTable = notes_[table];
  if (!ofTable) ofTable = RowNote::Describe(table, pageIndex_);
  if (!ofRow) ofRow = RowNote::AddRow(ofTable, row, pageIndex_);
  const ITagTree::Nodes cells = GetCells(row);
  note = RowNote::AddCell(ofRow, static_cast<int>(std::ranges::find(cells, cell) - cells.begin()));
  return note;
}

void SilencedCells::KeepPlaces(const std::vector<PageObjectLocation>& objects) {
  const PageReferences page(tree_, page_);
  PageContentEdit edit(tree_.GetDocument());
  std::map<Node, MarkItemSuccessors> artifacts;
  for (size_t i = 0; i < objects.size(); ++i) {
    const Node& cell = cells_[i];
    // What goes from among other words comes back beside them.
    if (!cell || (tree_.ContainsNode(cell) && HasWordsOn(page, pageIndex_, cell))) continue;
    MarkItems marks = GetMarkItems(GetObjectAtLocation(objects[i]));
    const auto artifact = std::ranges::find(marks, kArtifactTag, &MarkItem::GetTag);
    if (artifact == marks.end()) continue;
    *artifact = artifacts[cell].Get(*artifact, [&](const MarkItem& old) { return AddNote(old, notes_[cell]); });
    edit.SetMarks(objects[i], marks);
  }
}

ContentPieces FormerCells::Return(const ContentPieces& pieces) {
  std::map<std::vector<float>, Rows> tables;
  ContentPieces rest;
  std::vector<QPD_Dictionary*> annotations;
  for (const ContentPiece& piece : pieces) {
    const bool isTagged = !FindReferencesTo(tree_, page_, {piece}).empty();
    const MarkItem artifact = piece.annotation ? MarkItem() : FindArtifactWithNote(piece);
    if (piece.annotation) {
      if (!isTagged) annotations.push_back(piece.annotation);
    } else if (isTagged) {
      return pieces;
    } else if (!artifact.Get()) {
      rest.push_back(piece);
    } else {
      const RowNote note(GetNote(artifact));
      Row& row = tables[note.GetState()].try_emplace(note.GetRow(), Row{artifact, note, {}}).first->second;
      row.contents[note.GetCell()].push_back(piece);
    }
  }
  bool isAnyReturned = false;
  // What was taken out while the table had more rows comes first.
  for (auto& [state, rows] : tables) {
    FindCells(rows);
    for (const auto& [number, row] : rows) {
      for (const auto& [index, content] : row.contents) {
        const auto cell = row.cells.find(index);
        if (cell == row.cells.end()) {
          std::ranges::copy(content, std::back_inserter(rest));
          continue;
        }
        OrderTagger(tree_, page_, pageIndex_, cell->second).TagItemsAsType(content, kTagAsCell);
        isAnyReturned = true;
      }
    }
  }
  if (!isAnyReturned) return pieces;
  std::erase_if(annotations, [](QPD_Dictionary* one) { return IsLinkAnnotation(one) || IsPopupAnnotation(one); });
  OrderTagger(tree_, page_, pageIndex_, nullptr).PutBesideTexts(annotations);
  std::erase_if(rest, [](const ContentPiece& piece) { return IsBlankText(piece) || IsPath(piece); });
  return rest;
}

Node FormerCells::FindTable(const RowNote& note) {
  Node nearest;
  float share = 0;
  for (const int offset : {0, -1, 1}) {
    const FloatRect former = note.GetTable(offset);
    if (nearest || !HasExtent(former)) continue;
    const int index = pageIndex_ + offset;
    const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(tree_.GetDocument(), index);
    for (const Node& table : page.GetPage() ? tree_.EnumPageNodes(page.GetPage()) : ITagTree::Nodes()) {
      if (!IsOfType(table, {u"Table"})) continue;
      const FloatRect box = Unite(table->GetPageIndexes()[index]);
      FloatRect common = box;
      FloatRectIntersect(&common, former);
      // It may have lost rows since, and no more than that.
      const bool isSame = GetArea(common) > GetArea(box) / 2;
      const float own = GetArea(common) / GetArea(FloatRectUnion(box, former));
      if (!isSame || own <= share) continue;
      nearest = table;
      share = own;
    }
  }
  return nearest;
}

void FormerCells::FindCells(Rows& rows) {
  const Node table = FindTable(rows.begin()->second.note);
  if (!table) return;
  RowFinder finder(tree_, page_, pageIndex_, table);
  for (auto& [number, row] : rows) row.cells = finder.FindCells(row.note, row.contents);
}

}  // namespace lumarch
