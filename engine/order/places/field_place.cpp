#include "engine/order/places/field_place.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "engine/content/rects.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/text_parter.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

struct LabelledField {
  Node reference;
  /// The reference to the words; empty when they are not tagged.
  Node label;
  bool precedesLabel;
};

std::vector<LabelledField> CollectFields(const TaggedPage& page) {
  std::vector<LabelledField> fields;
  QPD_Array* annotations = PDFDictionaryGetArray(PDFPageGetDict(page), "Annots");
  std::optional<ReadingOrder> order;
  for (int i = 0, count = PDFArrayGetCount(annotations); i < count; ++i) {
    QPD_Dictionary* field = PDFArrayGetDict(annotations, i);
    const Node reference = IsWidgetAnnotation(field) ? page.FindReferenceTo(field) : nullptr;
    if (!reference || FindCellAround(reference)) continue;
    if (!order) order.emplace(page);
    const auto label = order->FindLabel(field);
    fields.push_back({reference, label ? FindReferenceTo(page.tree, *label) : nullptr, order->PrecedesLabel(field)});
  }
  return fields;
}

/// Returns what is heard between the field and its label, except other fields with the same label. Empty when field and
/// label are heard together.
Node FindBetween(const PageReferences& page, const LabelledField& field, const std::vector<LabelledField>& all) {
  const auto& [first, last] =
      field.precedesLabel ? std::tie(field.reference, field.label) : std::tie(field.label, field.reference);
  const auto decides = [&](const Node& reference) {
    const auto other = std::ranges::find(all, reference, &LabelledField::reference);
    return reference == last || (page.IsHeard(reference) && (other == all.end() || other->label != field.label));
  };
  for (Node next = first; (next = FindNext({next->GetParentNode(), next, nullptr}));)
    if (const Node heard = FindReference(next, decides)) return heard == last ? nullptr : heard;
  return first;
}

/// Returns the words that are heard right before the field, or right behind it when it precedes its label. Other fields
/// are passed.
Node FindWordsBeside(const PageReferences& page, const LabelledField& field) {
  const auto areWords = [&](const Node& reference) {
    return page.IsHeard(reference) && !IsWidgetAnnotation(reference->GetReferencedObject());
  };
  if (field.precedesLabel) {
    for (Node next = field.reference; (next = FindNext({next->GetParentNode(), next, nullptr}));)
      if (const Node words = FindReference(next, areWords)) return words;
    return nullptr;
  }
  for (Node node = field.reference; !node->IsRoot(); node = node->GetParentNode()) {
    for (Node before = node->GetPrevSibling(); before; before = before->GetPrevSibling()) {
      const Nodes references = CollectContentKids(before);
      const auto words = std::find_if(references.rbegin(), references.rend(), areWords);
      if (words != references.rend()) return *words;
    }
  }
  return nullptr;
}

/// Whether the words stand on the line of the field and nearer to it than its label, which stands on another line.
bool StandsNearer(const Node& words, const LabelledField& field) {
  const int page = field.reference->GetPageIndex();
  if (!words || words->GetPageIndex() != page) return false;
  const FloatRect box = PDFDictionaryGetRect(field.reference->GetReferencedObject(), "Rect");
  const FloatRect beside = Unite(words->GetPageIndexes()[page]), label = Unite(field.label->GetPageIndexes()[page]);
  const auto isOnLine = [&](const FloatRect& text) {
    return box.bottom < GetCentre(text).y && GetCentre(text).y < box.top;
  };
  return isOnLine(beside) && !isOnLine(label) && GetGap(box, beside) < GetGap(box, label);
}

}  // namespace

TagNodeInsertPos PassFieldsBefore(const TaggedPage& page, const TagNodeInsertPos& place, const ReadingOrder& order,
                                  int content) {
  const PageReferences references(page);
  const auto isFieldBefore = [&](const Node& reference) {
    return order.FindPlace(reference->GetReferencedObject()).value_or(content) < content;
  };
  TagNodeInsertPos passed = place;
  Node parent = place.parent, last = place.anchor;
  // Each field may stand in a group of its own, so the search goes on behind the group.
  while (true) {
    const Node next = last ? GetNextSibling(last) : parent->GetChild(0);
    Nodes heard = next ? CollectContentKids(next) : Nodes();
    std::erase_if(heard, [&](const Node& reference) { return !references.IsHeard(reference); });
    if (next && std::ranges::all_of(heard, isFieldBefore)) {
      last = next;
      if (!heard.empty()) passed = {parent, last, place.page};
    } else if (next && next->GetKind() == kStructElement && IsGrouping(next)) {
      parent = next;
      last = nullptr;
    } else if (!next && IsGrouping(parent) && !parent->IsRoot()) {
      last = parent;
      parent = last->GetParentNode();
    } else {
      // A label stands in the group of its field.
      const bool isLabel = !heard.empty() && IsWidgetAnnotation(heard.front()->GetReferencedObject());
      return isLabel ? TagNodeInsertPos{parent, last, place.page} : passed;
    }
  }
}

std::vector<QPD_Dictionary*> FindStrayFields(const TaggedPage& page, const Node& label) {
  std::vector<QPD_Dictionary*> strays;
  const std::vector<LabelledField> fields = CollectFields(page);
  if (fields.empty()) return strays;
  const PageReferences references(page);
  for (const LabelledField& field : fields) {
    const Node between = field.label ? FindBetween(references, field, fields) : nullptr;
    if (!between || (!IsWithin(field.label, label) && !IsWithin(between, label))) continue;
    // The tags of a form may know better than its looks which words are for which field.
    if (!StandsNearer(FindWordsBeside(references, field), field))
      strays.push_back(field.reference->GetReferencedObject());
  }
  return strays;
}

}  // namespace lumarch
