#include "engine/tagtree/annotation_places.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <optional>
#include <set>

#include "engine/content/cut_text.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/sequence_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/places_behind.h"
#include "engine/tagtree/shown_cells.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tagged_prints.h"
#include "platform/interface/field_cells.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

class AnnotationPlaces {
 public:
  AnnotationPlaces(CTagTree& tree, QPD_Page* page) : tree_(tree), page_(page), order_(page) {
    for (const TaggedPrint& print : FindTaggedPrints(tree, page)) prints_.insert(GetObjectAtLocation(print.location));
  }

  /// Returns where the page reads a field; -1 when it doesn't. Links and comments have no place: they belong to what
  /// they lie on.
  int GetReadingPlace(QPD_Dictionary* annotation) const {
    return IsWidgetAnnotation(annotation) ? order_.FindPlace(annotation).value_or(-1) : -1;
  }

  /// Cuts the text that the annotation stands in, so that the words behind it get marked content of their own.
  void PartTextAt(QPD_Dictionary* annotation) {
    const int place = GetReadingPlace(annotation);
    const auto text = FindTaggedTextBefore(place);
    if (!text) return;
    const std::vector<ReadingOrder::Part>& parts = order_.GetParts(GetObjectAtLocation(*text));
    const auto behind = std::ranges::find_if(parts, [&](const auto& part) { return part.place > place; });
    PageContentEdit edit(tree_.GetDocument());
    std::map<int, uint64_t>& pieces = pieces_[text->position];
    // The text may be cut there already, for another box in front of the same words.
    if (behind != parts.end() && behind != parts.begin() && !pieces.contains(behind->first))
      if (const uint64_t rest = CutText(edit, *text, behind->first)) pieces[behind->first] = rest;
    uint64_t next = text->position;
    ObjectContainerGetNext(text->list, &next);
    const int mcid = GetObjectMCID(GetObjectAtLocation(*text));
    if (next && GetObjectMCID(ObjectContainerGetAt(text->list, next)) == mcid)
      SeparateObjects(edit, &tree_, page_, text->list, {text->position});
  }

  /// Returns the places for annotations that are sorted from the last to the first.
  std::vector<TagNodeInsertPos> FindAll(const std::vector<QPD_Dictionary*>& sorted) const {
    std::vector<TagNodeInsertPos> rooms;
    std::vector<std::optional<PageObjectLocation>> labels;
    for (QPD_Dictionary* annotation : sorted) {
      rooms.push_back(cells_.FindPlace(annotation));
      labels.push_back(rooms.back().parent ? std::nullopt : FindLabelBefore(annotation));
    }
    std::vector<TagNodeInsertPos> found;
    for (size_t i = 0, end; i < sorted.size(); i = end) {
      end = i + 1;
      if (rooms[i].parent) {
        found.push_back(rooms[i]);
        continue;
      }
      while (labels[i] && end < sorted.size() && labels[end] == labels[i]) ++end;
      const PageObjectLocation* next = i > 0 && labels[i - 1] ? &*labels[i - 1] : nullptr;
      const ITagTree::Nodes cells = labels[i] ? FindCellsForFields(*labels[i], next, end - i) : ITagTree::Nodes();
      for (size_t k = i; k < end; ++k)
        found.push_back(cells.empty() ? Find(sorted[k]) : TagNodeInsertPos{cells[end - 1 - k], nullptr, nullptr});
    }
    return found;
  }

 private:
  TagNodeInsertPos Find(QPD_Dictionary* annotation) const {
    if (const auto text = FindLabelBehind(annotation)) {
      TagNodeInsertPos place = FindBehind(*text);
      place.anchor = place.anchor->GetPrevSibling();
      return place;
    }
    const int own = GetReadingPlace(annotation);
    const auto text = FindTextBefore(own);
    if (!text) return tree_.FindInsertPosNearRect(page_, PDFDictionaryGetRect(annotation, "Rect"));
    // Other fields of that text may stand in its paragraph, behind it, or each in a group of its own.
    TagNodeInsertPos place = FindBehind(*text);
    if (StandsBehindTable(annotation))
      if (const Node table = FindTableOrList(place.parent)) place = {table->GetParentNode(), table, nullptr};
    const int label = GetPartBefore(own).place;
    for (Node last = place.anchor; last && !last->IsRoot();) {
      const Node next = GetNextSibling(last);
      const Node parent = last->GetParentNode();
      if (!next && (IsGrouping(parent) || IsOfType(parent, {u"P"}))) {
        last = parent;
      } else if (next && HoldsFieldsBefore(next, order_, own) && !HoldsFieldsBefore(next, order_, label)) {
        last = next;
        place = {parent, next, nullptr};
      } else {
        break;
      }
    }
    return place;
  }

  /// Returns empty cells behind the text, one for each field; none when there are too few, and when `next`, the label
  /// of the next field, stands in the cell of the text, too.
  ITagTree::Nodes FindCellsForFields(const PageObjectLocation& text, const PageObjectLocation* next,
                                     size_t count) const {
    Node cell = FindAround(FindReference(text), {u"TD", u"TH"});
    if (!cell || (next && IsWithin(FindReference(*next), cell))) return {};
    ITagTree::Nodes behind;
    while ((cell = GetNextSibling(cell))) behind.push_back(cell);
    return ChooseCellsForFields(behind, count, [&](Node one) -> Node {
      if (!IsOfType(one, {u"TD", u"TH"}) || !IsEmpty(one)) return nullptr;
      while (one->GetChildCount() == 1) one = one->GetChild(0);
      return one;
    });
  }

  /// Returns the text that a field is read behind; nothing for other annotations.
  std::optional<PageObjectLocation> FindLabelBefore(QPD_Dictionary* annotation) const {
    const int place = GetReadingPlace(annotation);
    const bool hasLabelBefore = place >= 0 && !order_.PrecedesLabel(annotation) && !StandsBehindTable(annotation);
    return hasLabelBefore ? FindTextBefore(place) : std::nullopt;
  }
  /// Whether the text before the annotation stands in a table or list, and the annotation doesn't, such as a button
  /// below.
  bool StandsBehindTable(QPD_Dictionary* annotation) const {
    const int table = GetPartBefore(GetReadingPlace(annotation)).inTables.table;
    return table > 0 && table != order_.GetPlaceInTables(annotation).table;
  }
  TagNodeInsertPos FindBehind(const PageObjectLocation& text) const {
    const Node reference = FindReference(text);
    // A field is read in one paragraph with its label, but a heading ends before what it heads.
    const Node paragraph = reference->GetParentNode();
    return IsOfType(paragraph, {u"P"}) ? TagNodeInsertPos{paragraph, reference, nullptr}
                                       : GetHeardPlaceBehind(reference);
  }
  Node FindReference(const PageObjectLocation& object) const {
    return tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), object.list, GetObjectAtLocation(object));
  }
  /// Whether the object is a text that a field may be read beside.
  bool IsTaggedText(const PageObjectLocation& location) const {
    QPD_PageObject* object = GetObjectAtLocation(location);
    if (PageObjectGetType(object) != kPageObjectText || prints_.contains(object)) return false;
    const Node reference = FindReference(location);
    return reference && !IsInArtifact(reference);
  }
  std::optional<PageObjectLocation> FindTaggedTextBefore(int place) const {
    for (const PageObjectLocation& before : order_.GetBefore(place))
      if (IsTaggedText(before)) return before;
    return std::nullopt;
  }
  /// Returns the part of a text that is read last before the place.
  ReadingOrder::Part GetPartBefore(int place) const {
    ReadingOrder::Part last = {};
    if (const auto text = FindTaggedTextBefore(place))
      for (const ReadingOrder::Part& part : order_.GetParts(GetObjectAtLocation(*text)))
        if (part.place <= place && part.place > last.place) last = part;
    return last;
  }
  /// Returns the text whose words are read in front of the place.
  std::optional<PageObjectLocation> FindTextBefore(int place) const {
    const auto text = FindTaggedTextBefore(place);
    if (!text) return std::nullopt;
    int last = 0;
    for (const ReadingOrder::Part& part : order_.GetParts(GetObjectAtLocation(*text)))
      if (part.place <= place) last = std::max(last, part.first);
    return GetPiece(*text, last);
  }
  /// Returns the label behind the annotation; nothing without one, and when that has no tags.
  std::optional<PageObjectLocation> FindLabelBehind(QPD_Dictionary* annotation) const {
    const int place = GetReadingPlace(annotation);
    if (!order_.PrecedesLabel(annotation)) return std::nullopt;
    if (const auto before = FindTaggedTextBefore(place)) {
      const std::vector<ReadingOrder::Part>& parts = order_.GetParts(GetObjectAtLocation(*before));
      const auto behind = std::ranges::find_if(parts, [&](const auto& part) { return part.place > place; });
      if (behind != parts.end()) return GetPiece(*before, behind->first);
    }
    for (const PageObjectLocation& behind : order_.GetBehind(place))
      if (PageObjectGetType(GetObjectAtLocation(behind)) == kPageObjectText)
        return IsTaggedText(behind) ? std::optional(behind) : std::nullopt;
    return std::nullopt;
  }
  /// Returns the piece that shows the entry, after the text was cut.
  PageObjectLocation GetPiece(PageObjectLocation text, int entry) const {
    const auto pieces = pieces_.find(text.position);
    if (pieces == pieces_.end()) return text;
    const auto next = pieces->second.upper_bound(entry);
    if (next != pieces->second.begin()) text.position = std::prev(next)->second;
    return text;
  }

  CTagTree& tree_;
  QPD_Page* page_;
  const ReadingOrder order_;
  const ShownCells cells_{tree_, page_, order_};
  /// What is printed of fields. Nothing is read beside it, as its tags may stand behind all text.
  std::set<QPD_PageObject*> prints_;
  /// The pieces of the texts that were cut, by the position of the text. Each piece is found by its first entry.
  std::map<uint64_t, std::map<int, uint64_t>> pieces_;
};

}  // namespace

bool HoldsFieldsBefore(const Node& node, const ReadingOrder& order, int place) {
  return HasContent(node) && !FindReference(node, [&](const Node& reference) {
           return order.FindPlace(reference->GetReferencedObject()).value_or(place) >= place;
         });
}

void PlaceAnnotations(CTagTree& tree, QPD_Page* page, const std::vector<QPD_Dictionary*>& annotations,
                      const std::function<void(QPD_Dictionary* annotation, const TagNodeInsertPos& place)>& put) {
  AnnotationPlaces places(tree, page);
  std::vector<QPD_Dictionary*> sorted = annotations;
  std::ranges::stable_sort(sorted, {}, [&](QPD_Dictionary* one) { return places.GetReadingPlace(one); });
  std::ranges::reverse(sorted);
  for (QPD_Dictionary* annotation : sorted) places.PartTextAt(annotation);
  // All places are found before anything is put there, because several annotations may go in front of the same text.
  const std::vector<TagNodeInsertPos> found = places.FindAll(sorted);
  for (size_t i = 0; i < sorted.size(); ++i) put(sorted[i], found[i]);
}

}  // namespace lumarch
