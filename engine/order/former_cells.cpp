#include "engine/order/former_cells.h"

#include <algorithm>
#include <iterator>

#include "engine/content/content_marks.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/undo_manager.h"
#include "engine/order/bare_figures.h"
#include "engine/order/field_place.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/row_finder.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/kept_entries_undo_item.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

constexpr char kArtifactTag[] = "Artifact";
constexpr char kNote[] = "TableCell";

QPD_Dictionary* GetNote(const MarkItem& artifact) { return PDFDictionaryGetDict(artifact.GetProperties(), kNote); }

MarkItem AddNote(const MarkItem& artifact, QPD_Dictionary* note) {
  const MarkItem noted = artifact.CopyWithMCID(-1);
  QPD_Dictionary* known = noted.GetProperties();
  const DictionaryHolder properties = known ? CopyDictionary(known) : DictionaryHolder(PDFDictionaryNew());
  PDFDictionarySetDirect(properties, kNote, AsObject(CopyDictionary(note).Detach()));
  noted.SetProperties(properties);
  return noted;
}

/// Null takes the note away.
void SetNote(QPD_Document* document, QPD_Dictionary* field, QPD_Dictionary* note) {
  if (!note && !PDFDictionaryKeyExist(field, kNote)) return;
  auto undo = std::make_unique<KeptEntriesUndoItem>(document);
  undo->Keep(field, kNote);
  GetUndoManager().AddUndoItem(document, std::move(undo));
  note ? PDFDictionarySetDirect(field, kNote, AsObject(CopyDictionary(note).Detach()))
       : PDFDictionaryRemoveKey(field, kNote);
}

/// What an element says of a picture that is background is heard, too.
Node FindHeard(CTagTree& tree, const BareFigures& bareFigures, QPD_Page* page, const ContentPiece& piece) {
  if (piece.annotation) {
    const bool isField = IsWidgetAnnotation(piece.annotation);
    return isField ? tree.FindAnnotRefRaw(PDFPageGetDict(page), piece.annotation) : nullptr;
  }
  const PageObjectLocation object = {page, piece.list, piece.position};
  const Node reference = FindReferenceTo(tree, object);
  if (!reference) return piece.IsText() ? nullptr : bareFigures.Find(piece.rect);
  return IsHeardThrough(reference, GetObjectAtLocation(object)) ? reference : nullptr;
}

/// Of its innermost table; empty for what is in none.
Node FindCellInTable(const Node& node) {
  const Node cell = node ? FindCellAround(node) : nullptr;
  const bool isInTable =
      cell && IsOfType(cell, {u"TD", u"TH"}) && IsOfType(FindTableOfRow(cell->GetParentNode()), {u"Table"});
  return isInTable ? cell : nullptr;
}

/// Word processors print the heads of a table on each page, but tag them once.
bool RepeatsHead(const Node& table, int pageIndex, const ContentPiece& piece) {
  const std::u16string text = GetTextObjectText(ObjectContainerGetAt(piece.list, piece.position));
  const ITagTree::Nodes rows = CollectRows(table);
  const auto saysSo = [&](const Node& one) {
    return one->GetPageIndex() < pageIndex && one->GetContentText(0, -1).value_or(u"").find(text) != text.npos;
  };
  for (const Node& row : rows) {
    if (row != rows.front() && !IsHeaderRow(row)) return false;
    if (!text.empty() && FindReference(row, saysSo)) return true;
  }
  return false;
}

}  // namespace

SilencedCells::SilencedCells(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces)
    : tree_(tree), page_(page), pageIndex_(pageIndex) {
  const BareFigures bareFigures(tree, page);
  for (const ContentPiece& piece : pieces) {
    const Node cell = FindCellInTable(FindHeard(tree, bareFigures, page, piece));
    // The rest of a text tells where it was.
    if (!cell || (piece.IsText() && IsPartOfText(piece))) continue;
    Describe(cell);
    contents_.push_back({cell, {page, piece.list, piece.position}, piece.annotation});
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

void SilencedCells::KeepPlaces() {
  const PageReferences page(tree_, page_);
  PageContentEdit edit(tree_.GetDocument());
  std::map<Node, MarkItemSuccessors> artifacts;
  for (const auto& [cell, object, field] : contents_) {
    // What goes from among other words comes back beside them.
    const bool isAmongWords = tree_.ContainsNode(cell) && HasWordsOn(page, pageIndex_, cell);
    if (field) SetNote(tree_.GetDocument(), field, isAmongWords ? nullptr : notes_[cell].Get());
    MarkItems marks = field || isAmongWords ? MarkItems() : GetMarkItems(GetObjectAtLocation(object));
    const auto artifact = std::ranges::find(marks, kArtifactTag, &MarkItem::GetTag);
    if (artifact == marks.end()) continue;
    const auto addNote = [&, &note = notes_[cell]](const MarkItem& old) { return AddNote(old, note); };
    *artifact = artifacts[cell].Get(*artifact, addNote);
    edit.SetMarks(object, marks);
  }
}

MarkItem FindArtifactOfCell(QPD_PageObject* object) {
  for (const MarkItem& item : GetMarkItems(object))
    if (item.GetTag() == kArtifactTag && GetNote(item)) return item;
  return {};
}

ContentPieces FormerCells::Return(const ContentPieces& pieces) {
  std::map<std::vector<float>, Rows> tables;
  ContentPieces rest;
  std::vector<QPD_Dictionary*> annotations;
  int tagged = 0, noted = 0;
  for (const ContentPiece& piece : pieces) {
    const ITagTree::Nodes references = FindReferencesTo(tree_, page_, {piece});
    const MarkItem artifact =
        piece.annotation ? MarkItem() : FindArtifactOfCell(ObjectContainerGetAt(piece.list, piece.position));
    QPD_Dictionary* dictionary = piece.annotation ? PDFDictionaryGetDict(piece.annotation, kNote) : GetNote(artifact);
    if (!references.empty()) {
      // Borders of the cells beside stay where they are, and what has come back before.
      if (piece.annotation || IsBlankText(piece) || IsPath(piece)) continue;
      if (!FindCellInTable(references.front())) return pieces;
      ++tagged;
    } else if (const RowNote note(dictionary); note.IsSound()) {
      Row& row = tables[note.GetState()].try_emplace(note.GetRow(), Row{artifact, note, {}}).first->second;
      row.contents[std::min(note.GetCell(), row.note.CountCells() - 1)].push_back(piece);
      ++noted;
    } else if (piece.annotation) {
      annotations.push_back(piece.annotation);
    } else {
      rest.push_back(piece);
    }
  }
  // Whoever frames much more than that wants something else of it.
  if (noted < tagged) return pieces;
  bool isAnyReturned = false;
  // What was taken out while the table had more rows comes first.
  for (auto& [state, rows] : tables) {
    const Node table = FindCells(rows);
    FloatRect returned;
    for (const auto& [number, row] : rows)
      for (const auto& [index, content] : row.contents) returned = FloatRectUnion(returned, GetBox(content));
    const auto isHead = [&](const ContentPiece& piece) {
      return GetCentre(piece.rect).y > returned.top && RepeatsHead(table, pageIndex_, piece);
    };
    if (table) std::erase_if(rest, isHead);
    for (const auto& [number, row] : rows) {
      for (const auto& [index, content] : row.contents) {
        const auto cell = row.cells.find(index);
        if (cell == row.cells.end()) {
          std::ranges::copy(content, std::back_inserter(rest));
          continue;
        }
        FillCell(cell->second, content);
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

Node FormerCells::FindCells(Rows& rows) {
  const Node table = FindTable(rows.begin()->second.note);
  if (!table) return nullptr;
  RowFinder finder(tree_, page_, pageIndex_, table);
  for (auto& [number, row] : rows) row.cells = finder.FindCells(row.note, row.contents);
  return table;
}

void FormerCells::FillCell(const Node& cell, const ContentPieces& pieces) {
  ContentPieces content;
  std::vector<QPD_Dictionary*> fields;
  for (const ContentPiece& piece : pieces)
    piece.annotation ? fields.push_back(piece.annotation) : content.push_back(piece);
  if (!content.empty()) OrderTagger(tree_, page_, pageIndex_, cell).TagItemsAsType(content, kTagAsCell);
  for (QPD_Dictionary* field : fields) {
    const Node form =
        tree_.CreateNode({{cell, cell->GetLastChild(), PDFPageGetDict(page_)}, u"", GetTypeOfAnnotation(field)});
    tree_.CreateAnnotRefNode({form, nullptr, PDFPageGetDict(page_)}, field);
    SetNote(tree_.GetDocument(), field, nullptr);
  }
  if (!content.empty()) PutFieldsBesideTexts(tree_, page_, fields);
}

}  // namespace lumarch
