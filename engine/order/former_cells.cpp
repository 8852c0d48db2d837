/*
 * Remembers which table cell content was in when it loses its place there, and puts it back when
 * it is framed again. `CellNotes` is made before an edit and describes the cell or text of each
 * piece; its `Keep`, called after the edit, writes these notes to the annotation, to the artifact
 * mark or to the new element, wherever the content has ended up. `FormerCells` reads them: `Part`
 * sorts the framed pieces by table and row, and `Return` finds or makes the table, fills the cells
 * and hands back what is left. `FindNote` is the common way to read a note.
 */
#include "engine/order/former_cells.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "engine/content/content_marks.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/document/undo_manager.h"
#include "engine/order/annotation_tagger.h"
#include "engine/order/bare_figures.h"
#include "engine/order/document_place.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/field_place.h"
#include "engine/order/former_places.h"
#include "engine/order/free_rows.h"
#include "engine/order/kid_place.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/place_note.h"
#include "engine/order/row_finder.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/kept_entries_undo_item.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

constexpr char kArtifactTag[] = "Artifact";
/// Of an element: one for each cell that its content was in, with the place of that on the page.
constexpr char kNotes[] = "TableCells";
// Added to the copy of a note that an element keeps: the box of the content from that cell, by
// which `FindNote` tells several notes apart.
constexpr char kPlace[] = "BBox";
// An entry that marks the note of a text outside of tables. Cells are described by `RowNote`
// instead.
constexpr char kTextType[] = "Text";
// The box of all words of that text on the page, against which `WereWholeTexts` measures a frame.
constexpr char kWords[] = "Words";

QPD_Dictionary* GetNote(const MarkItem& artifact) {
  return PDFDictionaryGetDict(artifact.GetProperties(), RowNote::kKey);
}

MarkItem AddNote(const MarkItem& artifact, QPD_Dictionary* note) {
  const MarkItem noted = artifact.CopyWithMCID(-1);
  QPD_Dictionary* known = noted.GetProperties();
  // The properties are copied too, so that the old mark and whatever else uses its dictionary do
  // not get the note.
  const DictionaryHolder properties = known ? CopyDictionary(known) : DictionaryHolder(PDFDictionaryNew());
  PDFDictionarySetDirect(properties, RowNote::kKey, AsObject(CopyDictionary(note).Detach()));
  noted.SetProperties(properties);
  return noted;
}

/// Of a field or an element. Null takes the entry away.
void SetEntry(QPD_Document* document, QPD_Dictionary* owner, const char* key, QPD_Object* value) {
  // Taking away what isn't there changes nothing, so it leaves no step to undo.
  if (!value && !PDFDictionaryKeyExist(owner, key)) return;
  auto undo = std::make_unique<KeptEntriesUndoItem>(document);
  // Has to come before the change, while the old value can still be kept.
  undo->Keep(owner, key);
  GetUndoManager().AddUndoItem(document, std::move(undo));
  value ? PDFDictionarySetDirect(owner, key, value) : PDFDictionaryRemoveKey(owner, key);
}

/// For content with that reference, or without any. Null when it was in no cell.
QPD_Dictionary* FindNote(const ContentPiece& piece, const Node& reference) {
  // There are three places for a note: fields carry it themselves, untagged content has it in its
  // artifact mark, and tagged content finds it in the element right above its reference.
  if (piece.annotation) return PDFDictionaryGetDict(piece.annotation, RowNote::kKey);
  if (!reference) return GetNote(FindArtifactOfCell(ObjectContainerGetAt(piece.list, piece.position)));
  QPD_Array* notes = PDFDictionaryGetArray(reference->GetParentNode()->GetNodeDict(), kNotes);
  QPD_Dictionary* found = nullptr;
  // Blanks that part the words now stand out of the place.
  float greatest = 0;
  for (int i = 0; i < PDFArrayGetCount(notes); ++i) {
    QPD_Dictionary* note = PDFArrayGetDict(notes, i);
    FloatRect common = PDFDictionaryGetRect(note, kPlace);
    FloatRectIntersect(&common, piece.rect);
    // The note whose place covers most of the piece wins, and the first one if two cover the same.
    // A piece that overlaps none of them gets null.
    if (GetArea(common) <= greatest) continue;
    found = note;
    greatest = GetArea(common);
  }
  return found;
}

/// What an element says of a picture that is background is heard, too.
Node FindHeard(CTagTree& tree, const BareFigures& bareFigures, QPD_Page* page, const ContentPiece& piece) {
  if (piece.annotation) {
    const bool isField = IsWidgetAnnotation(piece.annotation);
    // Annotations that are not form fields count as not heard.
    return isField ? tree.FindAnnotRefRaw(PDFPageGetDict(page), piece.annotation) : nullptr;
  }
  const PageObjectLocation object = {page, piece.list, piece.position};
  const Node reference = FindReferenceTo(tree, object);
  // Untagged words have no reference to give, but an untagged picture may belong to a figure that
  // is matched by its box.
  if (!reference) return piece.IsText() ? nullptr : bareFigures.Find(piece.rect);
  return IsHeardThrough(reference, GetObjectAtLocation(object)) ? reference : nullptr;
}

/// Of its innermost table; empty for what is in none.
Node FindCellInTable(const Node& node) {
  const Node cell = node ? FindCellAround(node) : nullptr;
  // The cell must belong to a row of a real table; whatever else `FindCellAround` may return is
  // turned down.
  const bool isInTable =
      cell && IsOfType(cell, {u"TD", u"TH"}) && IsOfType(FindTableOfRow(cell->GetParentNode()), {u"Table"});
  return isInTable ? cell : nullptr;
}

}  // namespace

CellNotes::CellNotes(CTagTree& tree, QPD_Page* page, int pageIndex, const ContentPieces& pieces)
    : tree_(tree), page_(page), pageIndex_(pageIndex) {
  const BareFigures bareFigures(tree, page);
  for (const ContentPiece& piece : pieces) {
    // The rest of a text tells where it was.
    if (piece.IsText() && IsPartOfText(piece)) continue;
    const Node heard = FindHeard(tree, bareFigures, page, piece), cell = FindCellInTable(heard);
    // The present cell comes first, then a note from an earlier edit, and the text around the
    // content last.
    QPD_Dictionary* note = cell ? Describe(cell) : FindNote(piece, heard);
    if (!note && heard && !piece.annotation) note = DescribeText(heard);
    if (!note) continue;
    if (!cell) {
      // The edit may change the dictionary that the old note lies in, so a copy is made now.
      // Pieces with the same note share one copy, since `Keep` groups contents by the address of
      // their note.
      DictionaryHolder& copy = formerNotes_[note];
      if (!copy) copy = CopyDictionary(note);
      note = copy;
    }
    QPD_PageObject* object = piece.annotation ? nullptr : ObjectContainerGetAt(piece.list, piece.position);
    // The object is kept rather than its position, as positions may change with the edit. `Keep`
    // looks them up again.
    contents_.push_back({cell, note, piece.rect, object, piece.annotation});
  }
  wereInTable_ = std::ranges::any_of(contents_, [](const Content& one) { return one.cell != nullptr; });
}

QPD_Dictionary* CellNotes::DescribeText(const Node& reference) {
  const Node text = FindAround(reference, {u"Caption", u"P", u"H", u"H1", u"H2", u"H3", u"H4", u"H5", u"H6"});
  if (!text) return nullptr;
  // All pieces of a text share one note, made when the first of them is described.
  DictionaryHolder& note = textNotes_[text];
  if (!note) {
    note = DictionaryHolder(PDFDictionaryNew());
    PDFDictionarySetName(note, kTextType, WideToUtf8(text->GetRoleMappedType()).c_str());
    // Covers the whole text on this page and not just the framed pieces. Parts without text, such
    // as pictures, do not widen it.
    FloatRect words;
    for (const Node& part : CollectContentKids(text))
      if (!part->GetContentText(0, -1).value_or(u"").empty())
        words = FloatRectUnion(words, Unite(part->GetPageIndexes()[pageIndex_]));
    PDFDictionarySetDirect(note, kWords, AsObject(MakeArray(words)));
  }
  return note;
}

QPD_Dictionary* CellNotes::Describe(const Node& cell) {
  DictionaryHolder& note = notes_[cell];
  if (note) return note;
  const Node row = cell->GetParentNode(), table = FindTableOfRow(row);
  // `notes_` holds the notes of tables, rows and cells together. References into a `std::map` stay
  // valid when entries are added, so all three can be held at once.
  DictionaryHolder &ofRow = notes_[row], &ofTable = notes_[table];
  // The order matters: the note of the row is built on that of the table, and the note of the cell
  // on that of the row.
  if (!ofTable) ofTable = RowNote::Describe(table, pageIndex_, FindFreeRows(PageReferences(tree_, page_), table));
  if (!ofRow) ofRow = RowNote::AddRow(ofTable, row, pageIndex_);
  const ITagTree::Nodes cells = GetCells(row);
  note = RowNote::AddCell(ofRow, static_cast<int>(std::ranges::find(cells, cell) - cells.begin()));
  return note;
}

void CellNotes::Keep() {
  if (contents_.empty()) return;
  // Finds out where each object is now, since the edit may have moved it.
  std::map<QPD_PageObject*, PageObjectLocation> locations;
  ForEachObjectList(page_, [&](QPD_PageObjectHolder* list, const FloatMatrix&) {
    for (const auto& [position, object] : ListObjects(list)) locations[object] = {page_, list, position};
  });
  const PageReferences page(tree_, page_);
  PageContentEdit edit(tree_.GetDocument());
  // New marks are kept apart by note, so two contents that shared an artifact mark but came from
  // different cells do not end up with the same note.
  std::map<QPD_Dictionary*, MarkItemSuccessors> artifacts;
  std::map<Node, std::map<QPD_Dictionary*, FloatRect>> elements;
  std::map<Node, QPD_Dictionary*> left;
  struct Returned {
    QPD_Dictionary* note;
    std::map<int, Node> rows;
  };
  // Contents that came back into cells, grouped by the state of their former table, with the row
  // that each former row number has now.
  std::map<std::vector<float>, Returned> returned;
  for (const auto& [cell, note, rect, object, field] : contents_) {
    const PageObjectLocation location = locations[object];
    // The object is no longer on the page, so there is nothing to write a note to.
    if (!field && !location.list) continue;
    const Node reference =
        field ? tree_.FindAnnotRefRaw(PDFPageGetDict(page_), field) : FindReferenceTo(tree_, location);
    // What goes from among other words comes back beside them.
    const bool isAmongWords = cell && tree_.ContainsNode(cell) && HasWordsOn(page, pageIndex_, cell);
    const bool wasText = PDFDictionaryKeyExist(note, kTextType) != 0;
    const Node newCell = FindCellInTable(reference);
    // Beside no table it is what somebody wants it to be.
    if (wasText && (!reference || !(newCell || wereInTable_))) continue;
    // A note is needed for what is now outside of any cell, and for former texts that were drawn
    // into a table. It isn't when the old cell still has words on the page.
    const bool isKept = !isAmongWords && (wasText || !newCell);
    // The row has content again, so it no longer waits for what it had before.
    if (newCell) SetEntry(tree_.GetDocument(), newCell->GetParentNode()->GetNodeDict(), RowNote::kKey, nullptr);
    // Had no cell before the edit, but a sound note of one, and is in a cell now: this content has
    // returned. The first note of each state is kept for the table as a whole.
    if (const RowNote former(note); newCell && !cell && former.IsSound())
      returned.try_emplace(former.GetState(), Returned{note, {}}).first->second.rows[former.GetRow()] =
          newCell->GetParentNode();
    // It waits for its own content, not for that of the next row.
    if (isKept && cell && tree_.ContainsNode(cell) && IsEmpty(cell->GetParentNode()))
      left[cell->GetParentNode()] = note;
    if (field) {
      // Writing null removes an outdated note from a field that is back in a cell.
      SetEntry(tree_.GetDocument(), field, RowNote::kKey, isKept ? AsObject(CopyDictionary(note).Detach()) : nullptr);
    } else if (isKept && reference) {
      // Several pieces from one cell may now be in the same element, so their boxes are united to
      // one place for each note.
      FloatRect& place = elements[reference->GetParentNode()][note];
      place = FloatRectUnion(place, rect);
    } else if (isKept && !FindArtifactOfCell(object).Get()) {
      MarkItems marks = GetMarkItems(object);
      const auto artifact = std::ranges::find(marks, kArtifactTag, &MarkItem::GetTag);
      if (artifact == marks.end()) continue;
      *artifact = artifacts[note].Get(*artifact, [&note](const MarkItem& old) { return AddNote(old, note); });
      edit.SetMarks(location, marks);
    }
  }
  for (const auto& [state, former] : returned) {
    const Node table = FindTableOfRow(former.rows.begin()->second);
    const RowNote note(former.note);
    // Fields may have filled them.
    const bool areThere = std::ssize(CollectRows(table)) >= note.CountRows() || !FindFreeRows(page, table).empty();
    if (!areThere) note.MakeFreeRows(tree_, page_, former.rows);
  }
  for (const auto& [row, note] : left)
    SetEntry(tree_.GetDocument(), row->GetNodeDict(), RowNote::kKey, AsObject(CopyDictionary(note).Detach()));
  for (const auto& [element, places] : elements) {
    // The array replaces the former one of the element. Each note is copied before its place is
    // added, because the same note may go to other elements with another place.
    QPD_Array* notes = PDFArrayNew();
    for (const auto& [note, place] : places) {
      DictionaryHolder placed = CopyDictionary(note);
      PDFDictionarySetDirect(placed, kPlace, AsObject(MakeArray(place)));
      PDFArrayAdd(notes, AsObject(placed.Detach()), nullptr);
    }
    SetEntry(tree_.GetDocument(), element->GetNodeDict(), kNotes, AsObject(notes));
  }
}

void ShareCellNotes(QPD_Document* document, const Node& element, const Node& part) {
  QPD_Array* known = PDFDictionaryGetArray(element->GetNodeDict(), kNotes);
  if (!known) return;
  QPD_Array* notes = PDFArrayNew();
  // Both elements get all the notes, as copies of their own. Which of them fits a piece is decided
  // by its box when `FindNote` reads them.
  for (int i = 0; i < PDFArrayGetCount(known); ++i)
    PDFArrayAdd(notes, AsObject(CopyDictionary(PDFArrayGetDict(known, i)).Detach()), nullptr);
  SetEntry(document, part->GetNodeDict(), kNotes, AsObject(notes));
}

bool WasInCell(CTagTree& tree, QPD_Page* page, const ContentPiece& piece) {
  const ITagTree::Nodes references = FindReferencesTo(tree, page, {piece});
  return RowNote(FindNote(piece, references.empty() ? nullptr : references.front())).IsSound();
}

FormerText FindFormerText(CTagTree& tree, QPD_Page* page, const ContentPiece& piece) {
  if (piece.annotation) return {};
  if (const Node reference = FindReferenceTo(tree, {page, piece.list, piece.position})) {
    // Content that is in a cell now is not treated as a former text, whatever note it has.
    if (FindCellInTable(reference)) return {};
    QPD_Dictionary* note = FindNote(piece, reference);
    return {HostText(PDFDictionaryGetUnicodeText, note, kTextType), note};
  }
  const auto place = PlaceNote::Read(ObjectContainerGetAt(piece.list, piece.position));
  // Without tags the type comes from the note on the object itself, and a former cell takes
  // precedence over it.
  return {place && IsTextType(place->type) && !WasInCell(tree, page, piece) ? place->type : u""};
}

bool WereWholeTexts(CTagTree& tree, const std::vector<PageObjectLocation>& objects) {
  constexpr float kHair = 1;
  FloatRect framed;
  std::vector<FloatRect> texts;
  for (const PageObjectLocation& object : objects) {
    const ContentPiece piece = MakePiece(object, {});
    Node node = FindReferenceTo(tree, object);
    if (!node || !piece.IsText() || IsBlankText(piece)) continue;
    // A margin of one unit on each side, so that tiny differences between the boxes do not make a
    // whole text look cut.
    framed = FloatRectUnion(framed, FloatRectInflate(piece.rect, kHair, kHair));
    // It may have become a text within its cell since.
    QPD_Dictionary* note = nullptr;
    // Starts at the reference and climbs until an element has a note that fits the piece.
    for (; !note && !node->IsRoot(); node = node->GetParentNode()) note = FindNote(piece, node);
    texts.push_back(PDFDictionaryGetRect(note, kWords));
  }
  // Compared after the loop, when `framed` covers all pieces. A text without a known extent makes
  // the whole answer false.
  const auto isWhole = [&](const FloatRect& text) { return HasExtent(text) && FloatRectContains(framed, text); };
  // Without any words the answer is no, though `all_of` would say yes to an empty list.
  return !texts.empty() && std::ranges::all_of(texts, isWhole);
}

MarkItem FindArtifactOfCell(QPD_PageObject* object) {
  for (const MarkItem& item : GetMarkItems(object))
    if (item.GetTag() == kArtifactTag && GetNote(item)) return item;
  return {};
}

std::optional<FormerCells::Parts> FormerCells::Part(const ContentPieces& pieces, uint32_t type) {
  const bool isForTable = type == kTagAsCell || type == kTagAsTable;
  Parts parts;
  auto& [tables, rest, heard, annotations] = parts;
  // Weigh the frame: `noted` counts pieces that go back to cells, `others` visible words and
  // tagged pictures that do not. Three against four gives no result; three against three is still
  // accepted.
  int others = 0, noted = 0;
  for (const ContentPiece& piece : pieces) {
    const ITagTree::Nodes references = FindReferencesTo(tree_, page_, {piece});
    const bool isInCell = !references.empty() && FindCellInTable(references.front());
    QPD_Dictionary* dictionary =
        isInCell ? nullptr : FindNote(piece, references.empty() ? nullptr : references.front());
    // Tagged content follows its note just when a cell or a table is asked for. Otherwise its
    // present tags stand.
    if (RowNote(dictionary).IsSound() && (references.empty() || isForTable)) {
      // The row keeps a copy of its own, as the dictionary may change when the content is tagged
      // again.
      DictionaryHolder copy = CopyDictionary(dictionary);
      const RowNote note(copy);
      Row& row = tables[note.GetState()].try_emplace(note.GetRow(), Row{std::move(copy), note, {}}).first->second;
      // The cell number is read from the original, since the copy has been moved into the row. It
      // is limited to the cells the row knows: cell 4 in a row of three goes to index 2, the last
      // one.
      row.contents[std::min(RowNote(dictionary).GetCell(), row.note.CountCells() - 1)].push_back(piece);
      ++noted;
    } else if (isForTable && !references.empty() && PDFDictionaryKeyExist(dictionary, kTextType)) {
      rest.push_back(piece);
    } else if (piece.annotation &&
               (references.empty() || (isForTable && !isInCell && IsWidgetAnnotation(piece.annotation)))) {
      // One that had no place in the table is heard with its label.
      annotations.push_back(piece.annotation);
    } else if (!references.empty()) {
      // Borders of the cells beside stay where they are, and what has come back before.
      if (type == kTagAsTable && !isInCell && IsWidgetAnnotation(piece.annotation))
        annotations.push_back(piece.annotation);
      if (piece.annotation || IsBlankText(piece) || IsPath(piece)) continue;
      // Asked for something else than a cell or table, the frame holds visible content that is
      // tagged outside of cells, so nothing is returned at all.
      if (!isInCell && !isForTable) return std::nullopt;
      if (!isInCell) heard.push_back(piece);
      ++others;
    } else {
      rest.push_back(piece);
      // Its page was cleared since.
      if (piece.IsText() && !IsBlankText(piece) && !IsArtifact(piece)) ++others;
    }
  }
  // Whoever frames much more than that wants something else of it.
  return noted < others ? std::nullopt : std::optional(std::move(parts));
}

bool FormerCells::CanReturn(const ContentPieces& pieces) {
  const auto parts = Part(pieces, kTagAsCell);
  // Looks for a table that is still there, on this page or the ones beside it; none is made for
  // this answer. Each entry of `tables` has at least one row, so taking the first is fine.
  return parts && std::ranges::any_of(parts->tables, [&](const auto& table) {
           return FindTable(table.second.begin()->second.note) != nullptr;
         });
}

ContentPieces FormerCells::Return(const ContentPieces& pieces, uint32_t type) {
  auto parts = Part(pieces, type);
  if (!parts) return pieces;
  auto& [tables, rest, heard, annotations] = *parts;
  ContentPieces heads;
  bool isAnyReturned = false;
  for (auto& [state, rows] : tables) {
    // Rows are grouped by the state of the table, so the note of any of them can speak for it.
    const RowNote& note = rows.begin()->second.note;
    Node table = FindTable(note);
    // With free rows its heads may have nothing below them that tells what they are, unless fields fill those.
    if (!table && (type == kTagAsCell || (note.KnowsFreeRows() && !HoldsField(pieces)))) table = MakeTable(rows);
    if (table) FindCells(rows, table);
    FloatRect returned;
    for (const auto& [number, row] : rows)
      for (const auto& [index, content] : row.contents) returned = FloatRectUnion(returned, GetBox(content));
    // A piece above everything that returns, and with the words of the table's head, is a repeated
    // head. It is taken out of `rest`, so that the caller doesn't tag it again.
    const auto isHead = [&](const ContentPiece& piece) {
      return GetCentre(piece.rect).y > returned.top && RepeatsHead(table, pageIndex_, piece);
    };
    if (table) std::erase_if(rest, isHead);
    // A wrong button made it heard.
    if (table && type == kTagAsTable) std::ranges::copy_if(heard, std::back_inserter(heads), isHead);
    for (const auto& [number, row] : rows) {
      for (const auto& [index, content] : row.contents) {
        // Content goes on to `rest` when no cell was found for it, which is the case for all rows
        // when there is no table.
        const auto cell = row.cells.find(index);
        if (cell == row.cells.end()) {
          std::ranges::copy(content, std::back_inserter(rest));
          continue;
        }
        FillCell(cell->second, content);
        isAnyReturned = true;
      }
    }
    // Comes after the cells are filled, because cut words go just to cells that have content on
    // this page.
    if (table && isAnyReturned) ReturnCutWords(table, rest);
  }
  // Nothing found its cell, so the caller gets the pieces as they came and not the sorted rest.
  if (!isAnyReturned) return pieces;
  if (type == kTagAsTable) FreeWords(pieces);
  // Links and popups aren't read with a label, so they are not placed beside one.
  std::erase_if(annotations, [](QPD_Dictionary* one) { return IsLinkAnnotation(one) || IsPopupAnnotation(one); });
  EmptiedElements emptied(tree_, page_);
  // The elements around the annotations must be noted before these are moved; those left empty are
  // deleted afterwards.
  for (QPD_Dictionary* one : annotations) emptied.Watch(one);
  AnnotationTagger(tree_, page_, pageIndex_).PutBesideTexts(annotations, nullptr);
  emptied.Delete();
  if (!heads.empty()) OrderTagger(tree_, page_, pageIndex_, nullptr).TagItemsAsType(heads, kTagAsArtifact);
  std::erase_if(rest, [](const ContentPiece& piece) { return IsBlankText(piece) || IsPath(piece); });
  return rest;
}

Node FormerCells::FindTable(const RowNote& note) {
  Node nearest;
  float share = 0;
  // This page is searched first, then the one before and the one behind. Once a table is found,
  // the other pages are not asked.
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
      // It may have lost rows since, or got some back, and no more than that.
      const bool isSame = GetArea(common) > std::min(GetArea(box), GetArea(former)) / 2;
      // Among several candidates the best fit wins, by common area over united area. For a former
      // box of 100, a table of 40 inside it gets 0.4 and one of 90 gets 0.9.
      const float own = GetArea(common) / GetArea(FloatRectUnion(box, former));
      if (!isSame || own <= share) continue;
      nearest = table;
      share = own;
    }
  }
  return nearest;
}

Node FormerCells::MakeTable(const Rows& rows) {
  ContentPieces content;
  std::vector<PageObjectLocation> objects;
  for (const auto& [number, row] : rows)
    for (const auto& [index, pieces] : row.contents)
      std::ranges::copy_if(pieces, std::back_inserter(content), [](const auto& piece) { return !piece.annotation; });
  for (const ContentPiece& piece : content) objects.push_back({page_, piece.list, piece.position});
  // Fields alone do not make a table.
  if (objects.empty()) return nullptr;
  // The place that the content had before is tried first; without one it goes where new content of
  // the page would.
  TagNodeInsertPos place = FormerPlace(tree_, page_, pageIndex_, content).Open(u"Table", objects.front());
  if (!place.parent) place = OpenPlace(tree_, FindPlaceForContent(tree_, pageIndex_, objects, NewElement::kBlock));
  return tree_.CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", u"Table"});
}

void FormerCells::FindCells(Rows& rows, const Node& table) {
  RowFinder finder(tree_, page_, pageIndex_, table);
  for (auto& [number, row] : rows) row.cells = finder.FindCells(row.note, row.contents);
}

void FormerCells::FillCell(const Node& cell, const ContentPieces& pieces) {
  ContentPieces content;
  std::vector<QPD_Dictionary*> fields;
  for (const ContentPiece& piece : pieces)
    piece.annotation ? fields.push_back(piece.annotation) : content.push_back(piece);
  if (!content.empty()) PutAmongKids(cell, content);
  AnnotationTagger tagger(tree_, page_, pageIndex_);
  for (QPD_Dictionary* field : fields) tagger.PutAt({cell, cell->GetLastChild(), nullptr}, field);
  // Fields were put last in the cell above. Once the words are in as well, the fields can be moved
  // to where they are read among them.
  if (!content.empty()) PutFieldsBesideTexts(tree_, page_, fields);
}

void FormerCells::ReturnCutWords(const Node& table, ContentPieces& rest) {
  // The next piece continues a line when its centre is at the height of the last one and the gap
  // is less than half its own height. For letters 10 high, a gap of 4 goes on and one of 6 does
  // not.
  const auto goesOn = [](const FloatRect& one, const FloatRect& next) {
    const float height = GetCentre(next).y;
    return one.bottom < height && height < one.top && GetGap(one, next) < (next.top - next.bottom) / 2;
  };
  // Visible words without tags that do not remember being a text of their own.
  const auto isCut = [&](const ContentPiece& piece) {
    return piece.IsText() && !IsBlankText(piece) && FindReferencesTo(tree_, page_, {piece}).empty() &&
           FindFormerText(tree_, page_, piece).type.empty();
  };
  // Each letter may be painted by itself.
  std::vector<ContentPieces> runs;
  for (const ContentPiece& piece : rest) {
    if (!isCut(piece)) continue;
    // Compared with the last piece of the last run, so the pieces must come in reading order to
    // form whole words.
    if (runs.empty() || !goesOn(runs.back().back().rect, piece.rect)) runs.emplace_back();
    runs.back().push_back(piece);
  }
  const TableGrid grid(tree_.GetDocument(), page_, table);
  std::map<Node, ContentPieces> words;
  std::set<uint64_t> taken;
  for (const ContentPieces& run : runs) {
    const FloatRect box = GetBox(run);
    Node cell = grid.FindCell(box);
    if (!cell) continue;
    // The end of a number may be all that is left of its column.
    for (const Node& one : GetCells(cell->GetParentNode()))
      if (goesOn(Unite(one->GetPageIndexes()[pageIndex_]), box)) cell = one;
    // Words that were cut off belong to a cell that still has something on this page. An empty one
    // has nothing that they could continue.
    if (grid.IsEmptyHere(cell)) continue;
    for (const ContentPiece& piece : run) {
      words[cell].push_back(piece);
      taken.insert(piece.position);
    }
  }
  // Positions tell which content was taken; annotations are not in the content and stay in the
  // rest.
  std::erase_if(rest, [&](const ContentPiece& piece) { return !piece.annotation && taken.contains(piece.position); });
  // Done when all runs have their cells, so that the grid is not asked about a table that is
  // changing.
  for (const auto& [cell, content] : words) PutAmongKids(cell, content);
}

void FormerCells::FreeWords(const ContentPieces& pieces) {
  const PageReferences page(tree_, page_);
  const auto isPicture = [&](const Node& reference) {
    // Something heard that is neither an annotation nor words.
    return page.IsHeard(reference) && !reference->GetReferencedObject() &&
           reference->GetContentText(0, -1).value_or(u"").empty();
  };
  std::map<Node, ContentPieces> words;
  for (const ContentPiece& piece : pieces) {
    const Node reference = piece.IsText() ? FindReferenceTo(tree_, {page_, piece.list, piece.position}) : nullptr;
    const Node cell = FindCellInTable(reference);
    const Node mistake = cell ? FindAround(reference, {u"Caption", u"Figure"}) : nullptr;
    // A figure or caption within the cell is taken for a mistake unless it has alternate text or
    // the cell really shows a picture. One that stands around the whole table is left alone.
    if (mistake && IsWithin(mistake, cell) && mistake->GetText(kStructAlternateText).empty() &&
        !FindReference(cell, isPicture))
      words[cell].push_back(piece);
  }
  for (const auto& [cell, content] : words) PutAmongKids(cell, content);
}

void FormerCells::PutAmongKids(const Node& cell, const ContentPieces& content) {
  // Noted before tagging, as the siblings behind it are the new kids afterwards.
  const Node last = cell->GetLastChild();
  OrderTagger(tree_, page_, pageIndex_, cell).TagItemsAsType(content, kTagAsCell);
  ITagTree::Nodes added;
  // If the cell was empty, or its last kid was moved out by the tagging, nothing is collected and
  // the kids stay in the order they were made in.
  for (Node kid = last && IsWithin(last, cell) ? GetNextSibling(last) : nullptr; kid; kid = GetNextSibling(kid))
    added.push_back(kid);
  Node anchor = added.empty() ? nullptr : FindKidBefore(tree_.GetDocument(), cell, added);
  if (added.empty() || anchor == last) return;
  for (const Node& kid : added) {
    tree_.MoveNode(kid, cell, anchor);
    // Each kid goes behind the one before it, which keeps their order: C and D, added to A and B
    // with A as anchor, give A, C, D, B.
    anchor = kid;
  }
}

}  // namespace lumarch
