/*
 * Takes a snapshot of which tags of a document have something to hear, and compares two snapshots
 * to find what a tagging step made worse. The constructor first notes, page by page, which marked
 * content is heard or merely drawn, then walks the tags and looks their references up in those
 * notes. The walk also records silent elements, text elements with blocks in them, and the heads
 * of each table cell. Snapshots hold element addresses, so both must be taken of the same loaded
 * document.
 */
#include "tests/support/heard_tags.h"

#include <algorithm>
#include <string_view>

#include "engine/content/text_measures.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/text_object.h"

namespace test {
namespace {

bool IsOneOf(std::string_view type, std::initializer_list<std::string_view> types) {
  return std::ranges::find(types, type) != types.end();
}

// "H" and "H1" pass by their length, while "H10" does not.
bool IsTextBlock(std::string_view type) { return type == "P" || (type.size() <= 2 && type.starts_with('H')); }
bool IsBlock(std::string_view type) { return IsTextBlock(type) || IsOneOf(type, {"Table", "L", "TOC", "Sect"}); }

bool IsCell(const QPD_StructElement& element) {
  return IsOneOf(element.MappedType(), {"TH", "TD"}) && element.Parent() && element.Parent()->MappedType() == "TR";
}

/// The rows of the table, but not those of tables in its cells.
void CollectRows(const QPD_StructElement& parent, std::vector<const QPD_StructElement*>& rows) {
  // Cells are not entered, which keeps the rows of nested tables out. A kid that is no element has
  // the empty type and matches neither test, so the element is not null where it is used.
  for (QPD_StructNode* kid : parent.Kids()) {
    const QPD_StructElement* element = kid->Element();
    const std::string type = element ? element->MappedType() : "";
    if (type == "TR") rows.push_back(element);
    if (IsOneOf(type, {"THead", "TBody", "TFoot", "NonStruct"})) CollectRows(*element, rows);
  }
}

int CountCells(const QPD_StructElement& table) {
  std::vector<const QPD_StructElement*> rows;
  CollectRows(table, rows);
  int count = 0;
  for (const QPD_StructElement* row : rows)
    count += static_cast<int>(std::ranges::count_if(
        row->Kids(), [](QPD_StructNode* kid) { return kid->Element() && IsCell(*kid->Element()); }));
  return count;
}

bool IsLink(const QPD_StructNode& reference) {
  // The cast needs a reference, so callers pass only kids without an element.
  const QPD_Dictionary* named = static_cast<const host::ContentReference&>(reference).Named();
  return reference.Kind() == kStructObjectReference && named && named->IsName("Subtype", "Link");
}

bool HoldsLink(const QPD_StructElement& element) {
  return std::ranges::any_of(
      element.Kids(), [](QPD_StructNode* kid) { return kid->Element() ? HoldsLink(*kid->Element()) : IsLink(*kid); });
}

// A missing span counts as 1, 0 becomes 1 and 5000 becomes 1000. The upper limit also bounds how
// far FindHeads() grows its columns.
int GetSpan(const QPD_StructElement& cell, std::string_view key) {
  constexpr int kMostColumns = 1000;
  QPD_Object* span = cell.Attribute("Table", key);
  return span ? std::clamp(span->Integer(1), 1, kMostColumns) : 1;
}

}  // namespace

HeardTags::HeardTags(QPD_Document* document) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return;
  // All pages are noted before the first Visit(), because IsHeard() only looks up what is already
  // there.
  for (int i = 0; i < document->PageCount(); ++i)
    if (QPD_Dictionary* page = document->Page(i)) Note(*host::PageContent(document, page), page, {});
  for (const QPD_StructNode* top : tree->Kids())
    if (const auto* element = const_cast<QPD_StructNode*>(top)->Element()) Visit(*element, nullptr, false);
}

// Gathers the marks around each object, those of enclosing forms included, and credits every one
// of them. An image in a form that is painted inside MCID 3 of a page therefore makes MCID 3 of
// that page heard, too.
void HeardTags::Note(const QPD_PageObjectHolder& list, const QPD_Dictionary* owner, const Content& outer) {
  for (QPD_PageObject* object : list.Objects()) {
    // A fresh copy for each object, so that marks of one do not leak to its neighbours.
    Content around = outer;
    // Notes and symbols of some fonts stand for no character.
    bool isHeard =
        object->Type() == kPageObjectImage || object->Type() == kPageObjectInlineImage ||
        (object->Type() == kPageObjectText && !lumarch::HoldsNothingVisible(object, 0, TextObjectCountChars(object)));
    for (const host::MarkItem& item : object->marks ? *object->marks : host::MarkItems()) {
      around.emplace(owner, item->Mcid());
      isHeard = isHeard || item->ReplacesText();
    }
    if (const auto* form = dynamic_cast<const host::FormObject*>(object); form && form->Form())
      Note(*form->Form(), form->Form()->Dict()->Has("StructParents") ? form->Form()->Dict() : owner, around);
    if (isHeard) heard_.insert(around.begin(), around.end());
    if (object->Type() == kPageObjectPath || object->Type() == kPageObjectShading)
      drawn_.insert(around.begin(), around.end());
  }
}

bool HeardTags::IsHeard(const QPD_StructNode& reference, bool isInPicture) const {
  const auto& content = static_cast<const host::ContentReference&>(reference);
  // A link annotation alone does not count, so a link that has lost its text comes out silent.
  if (reference.Kind() == kStructObjectReference) return content.Named() && !IsLink(reference);
  const std::pair key(content.Named(), content.Mcid());
  return heard_.contains(key) || (isInPicture && drawn_.contains(key));
}

bool HeardTags::IsDrawn(const QPD_StructElement& element) const {
  // Asks as if inside a picture, where paths and shadings are enough.
  return std::ranges::any_of(element.Kids(), [&](QPD_StructNode* kid) {
    return kid->Element() ? IsDrawn(*kid->Element()) : IsHeard(*kid, true);
  });
}

// Works from the kids upwards: an element is heard when anything below it is. `text` and
// `isInPicture` go down the tree, the result comes back up.
bool HeardTags::Visit(const QPD_StructElement& element, Element text, bool isInPicture) {
  const std::string type = element.MappedType();
  // Checked before `text` moves on to this element. A P in a TD marks the TD as crowded, and only
  // then becomes the text element for its own kids.
  if (text && IsBlock(type)) crowded_.insert(text);
  // A list item holds blocks in its body.
  if (IsTextBlock(type) || IsCell(element) || type == "LI") text = &element;
  if (type == "LBody") text = nullptr;
  isInPicture = isInPicture || IsOneOf(type, {"Figure", "Formula"}) || !IsBlank(element.Text(kStructAlternateText)) ||
                !IsBlank(element.Text(kStructActualText));
  bool isHeard = false;
  // Every kid is visited even after one was heard, since the visits fill the sets.
  for (QPD_StructNode* kid : element.Kids())
    isHeard |= kid->Element() ? Visit(*kid->Element(), text, isInPicture) : IsHeard(*kid, isInPicture);
  elements_.insert(&element);
  // An empty cell is ordinary in a table and is not counted as silent.
  if (!isHeard && !IsCell(element)) silent_.insert(&element);
  // Has to come after the rows were visited, because it takes some of them out of the silent set
  // again.
  if (type == "Table") FindHeads(element);
  if (type == "Table" && isHeard) cellsAndListItems_ += CountCells(element);
  if (type == "LI" && isHeard) ++cellsAndListItems_;
  return isHeard;
}

// Gives each data cell the TH cells above it in its columns and those before it in its row. With A
// and B as heads in the first row, the second cell of the next row gets B, plus a TH that opens
// its own row.
void HeardTags::FindHeads(const QPD_StructElement& table) {
  std::vector<const QPD_StructElement*> rows;
  CollectRows(table, rows);
  // For each column the heads above, and how many rows its latest cell still takes.
  std::vector<std::pair<Elements, int>> columns;
  for (const QPD_StructElement* row : rows) {
    // A cell above reaches into it.
    if (std::ranges::any_of(columns, [](const auto& column) { return column.second > 0; })) silent_.erase(row);
    Elements inRow;
    size_t column = 0;
    for (QPD_StructNode* kid : row->Kids()) {
      const QPD_StructElement* cell = kid->Element();
      if (!cell || !IsCell(*cell)) continue;
      while (column < columns.size() && columns[column].second > 0) ++column;
      // A cell at column 1 that spans 3 covers columns 1 to 3, so the end is 4 and the list grows
      // to that.
      const size_t end = column + GetSpan(*cell, "ColSpan");
      columns.resize(std::max(columns.size(), end));
      const bool isHead = cell->MappedType() == "TH";
      // Makes an entry for a TH as well, whose set stays empty.
      Elements& heads = heads_[cell];
      if (isHead) inRow.insert(cell);
      for (; column < end; ++column) {
        auto& [above, rowsLeft] = columns[column];
        if (!isHead) heads.insert(above.begin(), above.end());
        if (isHead) above.insert(cell);
        // A RowSpan of 2 is counted down to 1 at the end of this row, so the next row skips the
        // column, and then to 0.
        rowsLeft = GetSpan(*cell, "RowSpan");
      }
      if (!isHead) heads.insert(inRow.begin(), inRow.end());
    }
    for (auto& [above, rowsLeft] : columns) rowsLeft = std::max(rowsLeft - 1, 0);
  }
}

// Tells the first fault found, or nothing. Elements of the earlier snapshot are only compared by
// address and never read, as the step may have removed them.
std::string HeardTags::FindFaultsSince(const HeardTags& before, TagStep step) const {
  const auto tell = [](Element element, const char* fault) { return "A " + element->Type() + fault; };
  for (const Element element : silent_) {
    // In the Tags panel all silence is accepted. Clearing may leave an element that still holds a
    // link, and tagging may make a new element of nothing but lines.
    const bool isMeant = step == TagStep::kInTagsPanel || (step == TagStep::kClear && HoldsLink(*element)) ||
                         (step == TagStep::kTag && !before.elements_.contains(element) && IsDrawn(*element));
    if (!before.silent_.contains(element) && !isMeant) return tell(element, " is empty. ");
  }
  // Only elements known before are judged; a new one may hold a block from the start.
  for (const Element element : crowded_)
    if (before.elements_.contains(element) && !before.crowded_.contains(element) &&
        !(step == TagStep::kMove && IsCell(*element)))
      return tell(element, " holds a block. ");
  // A move compares no heads at all, as it loops over an empty map.
  for (const auto& [cell, heads] : step == TagStep::kMove ? Heads() : heads_) {
    const auto known = before.heads_.find(cell);
    if (known == before.heads_.end()) continue;
    const auto isLost = [&](Element head) { return elements_.contains(head) && !heads.contains(head); };
    // No head may be new, and one may be missing only if its element is gone. From {A, B} to {A}
    // is fine when B is no longer in the tags, but a fault while B is still there.
    if (!std::ranges::includes(known->second, heads) || std::ranges::any_of(known->second, isLost))
      return tell(cell, " has other heads. ");
  }
  return {};
}

}  // namespace test
