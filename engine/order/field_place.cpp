/*
 * Brings form fields and the words that label them together in the order of the tags.
 * `CollectFields` pairs each tagged field with the label that the reading order of the page gives
 * it; `FindStrayFields` then walks the tags between the two and reports fields that something else
 * parts from their label. `FindPlaceBeside` gives the place for such a field, and
 * `PutFieldsBesideTexts` does the like within a cell by moving it. In the other direction,
 * `PassFieldsBefore` shifts the place for new content past fields that the page has earlier.
 */
#include "engine/order/field_place.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/kid_place.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/order/text_parter.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// The words that tell what the field is for, whether they are tagged or not.
std::optional<PageObjectLocation> FindLabel(const ReadingOrder& order, QPD_Dictionary* field) {
  const std::optional<int> place = order.FindPlace(field);
  if (!place) return std::nullopt;
  // The side to search depends on the field: some are read before their label, others behind it.
  // Pictures and paths on the way are passed over.
  const auto texts = order.PrecedesLabel(field) ? order.GetBehind(*place) : order.GetBefore(*place);
  const auto label = std::ranges::find_if(texts, [](const PageObjectLocation& object) {
    return PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  });
  return label == texts.end() ? std::nullopt : std::optional(*label);
}

/// Where the page reads the words of the label that stand beside the field.
int FindPlaceOfWords(const ReadingOrder& order, QPD_Dictionary* field, const PageObjectLocation& label) {
  const int place = order.FindPlace(field).value_or(0);
  // One text object may hold the labels of several fields. With parts at 3, 7 and 12 and the field
  // at 9, the loop takes 3, then 7, and refuses 12. For a field at 2 it stays with 3, the first
  // part.
  int words = 0;
  for (const ReadingOrder::Part& part : order.GetParts(GetObjectAtLocation(label)))
    if (words == 0 || part.place < place) words = part.place;
  return words;
}

struct LabelledField {
  Node reference;
  /// To the words; empty when they are not tagged.
  Node label;
  // Turns the expected order round: the field is heard first and its words follow.
  bool precedesLabel;
  int placeOfWords;
};

std::vector<LabelledField> CollectFields(CTagTree& tree, QPD_Page* page) {
  std::vector<LabelledField> fields;
  QPD_Dictionary* pageDict = PDFPageGetDict(page);
  QPD_Array* annotations = PDFDictionaryGetArray(pageDict, "Annots");
  std::optional<ReadingOrder> order;
  for (int i = 0, count = PDFArrayGetCount(annotations); i < count; ++i) {
    QPD_Dictionary* field = PDFArrayGetDict(annotations, i);
    const Node reference = IsWidgetAnnotation(field) ? tree.FindAnnotRefRaw(pageDict, field) : nullptr;
    // Fields without tags and those in cells do not take part.
    if (!reference || FindCellAround(reference)) continue;
    // The reading order is made for the first field that needs it, so pages without such fields
    // are spared the work.
    if (!order) order.emplace(page);
    const auto label = FindLabel(*order, field);
    if (!label) continue;
    // Fields whose label has no tags are listed as well, with an empty `label`, which the caller
    // has to check.
    fields.push_back({reference, FindReferenceTo(tree, *label), order->PrecedesLabel(field),
                      FindPlaceOfWords(*order, field, *label)});
  }
  return fields;
}

/// What is heard between the field and its label, other fields of that aside; empty when they are heard together.
Node FindBetween(const PageReferences& page, const LabelledField& field, const std::vector<LabelledField>& all) {
  // Labels that became one text together have no field between them.
  const auto isOfOtherWords = [&](const LabelledField& other) {
    return other.label == field.label && other.placeOfWords != field.placeOfWords;
  };
  // One reference holds words of several places, so it cannot stand right beside each of its
  // fields. The label itself is then what parts them.
  if (std::ranges::any_of(all, isOfOtherWords)) return field.label;
  // `first` is what should be heard earlier, and the walk below goes forward from it.
  const auto& [first, last] =
      field.precedesLabel ? std::tie(field.reference, field.label) : std::tie(field.label, field.reference);
  // The walk stops at `last` or at anything heard that is not another field of the same label, so
  // several fields with one label do not part each other.
  const auto decides = [&](const Node& reference) {
    const auto other = std::ranges::find(all, reference, &LabelledField::reference);
    return reference == last || (page.IsHeard(reference) && (other == all.end() || other->label != field.label));
  };
  for (Node next = first; (next = FindNext({next->GetParentNode(), next, nullptr}));)
    if (const Node heard = FindReference(next, decides)) return heard == last ? nullptr : heard;
  // The end of the tree came before `last`, which therefore stands in front of `first`. That is
  // the wrong order, and any result but null says they are apart.
  return first;
}

/// What is heard right before the field or right behind it, other fields aside.
Node FindWordsBeside(const PageReferences& page, const Node& field, bool isBehind) {
  const auto areWords = [&](const Node& reference) {
    return page.IsHeard(reference) && !IsWidgetAnnotation(reference->GetReferencedObject());
  };
  if (isBehind) {
    for (Node next = field; (next = FindNext({next->GetParentNode(), next, nullptr}));)
      if (const Node words = FindReference(next, areWords)) return words;
    return nullptr;
  }
  // Backwards there is more to do: at each level up to the root the siblings before are searched,
  // the nearest first, and in each of them the last words count.
  for (Node node = field; !node->IsRoot(); node = node->GetParentNode()) {
    for (Node before = node->GetPrevSibling(); before; before = before->GetPrevSibling()) {
      const Nodes references = CollectContentKids(before);
      const auto words = std::find_if(references.rbegin(), references.rend(), areWords);
      if (words != references.rend()) return *words;
    }
  }
  return nullptr;
}

/// The words stand on the line of the field, and nearer than the label, which stands on another one.
bool StandsNearer(const Node& words, const LabelledField& field) {
  const int page = field.reference->GetPageIndex();
  if (!words || words->GetPageIndex() != page) return false;
  const FloatRect box = PDFDictionaryGetRect(field.reference->GetReferencedObject(), "Rect");
  const FloatRect beside = Unite(words->GetPageIndexes()[page]), label = Unite(field.label->GetPageIndexes()[page]);
  const auto isOnLine = [&](const FloatRect& text) {
    return box.bottom < GetCentre(text).y && GetCentre(text).y < box.top;
  };
  // All three must hold. A label on the line of the field stays its label even when other words
  // are nearer. For a field from 100 to 120, words centred at 110 are on its line and a label
  // centred at 135 is not.
  return isOnLine(beside) && !isOnLine(label) && GetGap(box, beside) < GetGap(box, label);
}

}  // namespace

TagNodeInsertPos PassFieldsBefore(CTagTree& tree, QPD_Page* page, const TagNodeInsertPos& place,
                                  const ReadingOrder& order, int content) {
  const PageReferences references(tree, page);
  const auto isFieldBefore = [&](const Node& reference) {
    // What the reading order does not know counts as standing at the content, and so not before
    // it.
    return order.FindPlace(reference->GetReferencedObject()).value_or(content) < content;
  };
  TagNodeInsertPos passed = place;
  Node parent = place.parent, last = place.anchor;
  // Each field may stand in a group of its own.
  while (true) {
    const Node next = GetKidBehind(parent, last);
    Nodes heard = next ? CollectContentKids(next) : Nodes();
    std::erase_if(heard, [&](const Node& reference) { return !references.IsHeard(reference); });
    // A kid with nothing heard in it passes this test too. It is stepped over, but `passed` moves
    // on just when a field has really been passed.
    if (next && std::ranges::all_of(heard, isFieldBefore)) {
      last = next;
      if (!heard.empty()) passed = {parent, last, place.page};
    } else if (next && next->GetKind() == kStructElement && IsGrouping(next)) {
      // A group with something else than earlier fields is entered, as its first kids may still be
      // such fields.
      parent = next;
      last = nullptr;
    } else if (!next && IsGrouping(parent) && !parent->IsRoot()) {
      // At the end of a group the search goes on behind it, but it does not leave the root.
      last = parent;
      parent = last->GetParentNode();
    } else {
      // A label stands in the group of its field.
      const bool isLabel = !heard.empty() && IsWidgetAnnotation(heard.front()->GetReferencedObject());
      // What comes next starts with a field, so the content goes right in front of it, inside the
      // group that was entered. Otherwise it stays behind the last field passed, or at the given
      // place if there was none.
      return isLabel ? TagNodeInsertPos{parent, last, place.page} : passed;
    }
  }
}

std::vector<QPD_Dictionary*> FindStrayFields(CTagTree& tree, QPD_Page* page, const Node& label) {
  std::vector<QPD_Dictionary*> strays;
  const std::vector<LabelledField> fields = CollectFields(tree, page);
  if (fields.empty()) return strays;
  const PageReferences references(tree, page);
  for (const LabelledField& field : fields) {
    const Node between = field.label ? FindBetween(references, field, fields) : nullptr;
    // Two cases concern the new element: it holds the label of the field, or it is what now stands
    // between the field and its label.
    if (!between || (!IsWithin(field.label, label) && !IsWithin(between, label))) continue;
    // The tags of a form may know better than its looks which words are for which field.
    if (!StandsNearer(FindWordsBeside(references, field.reference, field.precedesLabel), field))
      strays.push_back(field.reference->GetReferencedObject());
  }
  return strays;
}

TagNodeInsertPos FindPlaceBeside(CTagTree& tree, QPD_Page* page, const Node& label, QPD_Dictionary* field) {
  const Node reference = tree.FindAnnotRefRaw(PDFPageGetDict(page), field);
  // An empty place tells the caller to leave the field where it is.
  if (!reference || FindCellAround(reference) || FindCellAround(label)) return {};
  const FloatRect box = PDFDictionaryGetRect(field, "Rect");
  const int pageIndex = reference->GetPageIndex();
  const auto getGap = [&](const Node& words) { return GetGap(box, Unite(words->GetPageIndexes()[pageIndex])); };
  const PageReferences references(tree, page);
  // Words on either side can hold the field: those of the label itself, which means it is in place
  // already, or others on the page with a smaller gap to it.
  for (const bool isBehind : {false, true}) {
    const Node words = FindWordsBeside(references, reference, isBehind);
    if (words && words->GetPageIndex() == pageIndex && (IsWithin(words, label) || getGap(words) < getGap(label)))
      return {};
  }
  // A paragraph takes the field in as its last kid; beside any other label it becomes the next
  // sibling.
  return IsOfType(label, {u"P"}) ? TagNodeInsertPos{label, label->GetLastChild(), nullptr}
                                 : TagNodeInsertPos{label->GetParentNode(), label, nullptr};
}

void PutFieldsBesideTexts(CTagTree& tree, QPD_Page* page, const std::vector<QPD_Dictionary*>& fields) {
  if (fields.empty()) return;
  PlaceAnnotations(tree, page, fields, [&](QPD_Dictionary* field, const TagNodeInsertPos& place) {
    const Node form = tree.FindAnnotRefRaw(PDFPageGetDict(page), field)->GetParentNode();
    // Expects the element around each field to be a kid of the cell. A place found inside the cell
    // is used as it is; for one outside, the field stays in its cell and goes among the kids
    // there.
    const Node cell = form->GetParentNode();
    // Its label may be another cell.
    IsWithin(place.parent, cell) ? tree.MoveNode(form, place.parent, place.anchor)
                                 : tree.MoveNode(form, cell, FindKidBefore(tree.GetDocument(), cell, {form}));
  });
}

std::vector<QPD_Dictionary*> GetFieldsAt(QPD_Page* page, float height) {
  std::vector<QPD_Dictionary*> fields;
  QPD_Array* annotations = PDFDictionaryGetArray(PDFPageGetDict(page), "Annots");
  for (int i = 0, count = PDFArrayGetCount(annotations); i < count; ++i) {
    QPD_Dictionary* annotation = PDFArrayGetDict(annotations, i);
    const FloatRect box = PDFDictionaryGetRect(annotation, "Rect");
    // Both edges belong to the field, so a height that just touches it counts.
    if (IsWidgetAnnotation(annotation) && box.bottom <= height && height <= box.top) fields.push_back(annotation);
  }
  return fields;
}

}  // namespace lumarch
