/*
 * Silences content that has a place in the structure but should not be heard there, or not again.
 * Each path first finds what to silence, then walks the painted objects and gives them new marks.
 * Artifacts and reprints are matched to the structure by their content ids, so their references or
 * elements leave the tree only after the marks are rewritten. Shadows keep their ids and places,
 * and get an empty replacement text inside their sequence instead.
 */
#include "platform/host/pdfua/artifacts.h"

#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/text_page/placed_texts.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

// Climbs from the element itself to the root, so content deep inside an artifact counts too. A
// null element gives false.
bool LiesInArtifact(const QPD_StructElement* element) {
  while (element && !IsArtifact(*element)) element = element->Parent();
  return element;
}

/// Marks the content of these references as artifacts. The caller removes the references.
void MarkArtifacts(QPD_Document& document, const QPD_StructTree& tree,
                   const std::function<bool(QPD_MarkedContentRef*)>& isArtifact) {
  // One new item stands for each old one, so objects that shared a mark still share its
  // replacement and stay one sequence.
  std::map<MarkItem, MarkItem> artifacts;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    MarkItems marks = painted.object->marks ? *painted.object->marks : MarkItems();
    for (MarkItem& item : marks) {
      // Only the item that leads to a chosen reference is replaced. Marks around or within it stay
      // as they are.
      QPD_MarkedContentRef* reference = tree.FindMarkedContent(painted.list->Dict(), item->Mcid());
      if (!reference || !isArtifact(reference)) continue;
      MarkItem& artifact = artifacts[item];
      if (!artifact) artifact = std::make_shared<QPD_ContentMarkItem>("Artifact");
      item = artifact;
    }
    // Objects whose marks did not change are not written back.
    if (painted.object->marks && marks != *painted.object->marks)
      painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
  });
}

/// The words of an element on one page.
struct Print {
  // Font and character code of each letter. Kerning is left out, so the same words with other
  // spacing still compare as equal, but the same codes in another font do not.
  std::vector<std::pair<const QPD_Font*, uint32_t>> letters;
  FloatRect box;
  std::set<QPD_StructNode*> references;

  // Boxes are kept in page coordinates, since prints of different pages are compared by place.
  void Add(const PaintedObject& painted) {
    const auto& text = static_cast<const TextObject&>(*painted.object);
    for (const TextEntry& entry : text.Entries())
      if (!entry.IsKerning()) letters.emplace_back(text.State().font, entry.code);
    box = Union(box, painted.toPage.Box(text.Box()));
    references.insert(painted.reference);
  }

  /// True when both are the same words, in the same place unless they head a table. A text that only goes on on the
  /// other page stands elsewhere, or says something else.
  bool ComesAgainIn(const Print& other) const {
    constexpr float kNearlyNothing = 1;
    // The overhang is taken both ways, so that a small box within a large one does not pass as the
    // same place. A shift of 0.5 still counts as the same place, a shift of 1 does not. There is a
    // first reference to look at, since a print is made only when an object is added to it.
    return letters == other.letters && (PartOf("TH", *references.begin()) ||
                                        std::max(Overhang(box, other.box), Overhang(other.box, box)) < kNearlyNothing);
  }
};

// Counts only content directly below the element. Two sequences on one page give one entry, so the
// element needs content on at least two pages.
bool GoesOverPages(const QPD_StructElement& element) {
  std::set<const QPD_Dictionary*> pages;
  for (QPD_StructNode* kid : element.Kids())
    if (kid->MarkedContent()) pages.insert(kid->Page());
  return pages.size() > 1;
}

/// Gives shadows of words an empty replacement text. They lie within the sequence of the words themselves, where an
/// artifact would cut that in two.
void SilenceShadows(QPD_Document& document) {
  std::unordered_set<const QPD_PageObject*> shadows;
  for (int i = 0; i < document.PageCount(); ++i) {
    const QPD_PageObjectHolder* content = PageContent(&document, document.Page(i));
    if (!content) continue;
    const PlacedTexts texts(*content);
    // A copy counts only if it has a content id and no replacement text yet.
    for (const TextObject* copy : texts.Copies())
      if (McidOf(copy->marks) >= 0 && !ReplacementOf(copy->marks)) shadows.insert(copy);
  }
  if (shadows.empty()) return;
  ForAllObjects(document, nullptr, [&](const PaintedObject& painted) {
    if (!shadows.contains(painted.object)) return;
    const auto silence = std::make_shared<QPD_ContentMarkItem>("Span");
    QPD_Dictionary* properties = NewDictionary();
    properties->Set("ActualText", NewText(u""));
    silence->SetProperties(properties);
    Release(properties);
    // The marks exist here, since an object without a content id never gets into the set. The new
    // item goes last and so lies innermost, which leaves the sequence with the id whole around it.
    MarkItems marks = *painted.object->marks;
    marks.push_back(silence);
    painted.list->SetMarks(painted.object, std::make_shared<const MarkItems>(std::move(marks)));
  });
}

/// Makes artifacts of what is printed again on each page, from the second page on.
void SilenceReprints(QPD_Document& document) {
  QPD_StructTree& tree = *QPD_StructTree::Of(&document);
  // The words of each element, by page.
  std::unordered_map<const QPD_StructElement*, std::map<int, Print>> elements;
  // Only these elements get an entry, and the pass below skips text of any other element.
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    if (GoesOverPages(*element)) elements[element];
  });
  if (elements.empty()) return;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    const auto element = elements.find(painted.element);
    if (element != elements.end() && !painted.isArtifact && painted.object->Type() == kPageObjectText)
      element->second[painted.pageIndex].Add(painted);
  });
  std::set<QPD_StructNode*> repeated;
  for (const auto& [element, prints] : elements) {
    // Each page is compared with the first, and one that differs spares the whole element: with
    // the same words on pages 0 and 1 but others on page 2, nothing is silenced. Where no text was
    // found there are no prints, so the first one is never read and the loop below adds nothing.
    if (!std::ranges::all_of(prints,
                             [&](const auto& print) { return print.second.ComesAgainIn(prints.begin()->second); }))
      continue;
    // The map is sorted by page, so the first print is the earliest one and stays to be heard. Of
    // pages 0, 1 and 2, the references of 1 and 2 are taken.
    for (auto print = prints.begin(); print != prints.end(); ++print)
      if (print != prints.begin()) repeated.insert(print->second.references.begin(), print->second.references.end());
  }
  if (repeated.empty()) return;
  MarkArtifacts(document, tree, [&](QPD_MarkedContentRef* reference) { return repeated.contains(reference); });
  for (QPD_StructNode* reference : repeated) tree.Remove(reference);
}

}  // namespace

// The type counts as written or as the standard type that it stands for.
bool IsArtifact(const QPD_StructElement& element) {
  return element.Type() == "Artifact" || StandardType(element) == "Artifact";
}

void TakeOutArtifacts(QPD_Document& document, QPD_StructTree& tree) {
  MarkArtifacts(document, tree, [](QPD_MarkedContentRef* reference) { return LiesInArtifact(reference->Parent()); });
  // The elements are gathered first, since taking them out during the walk would change the tree
  // under it.
  std::vector<QPD_StructElement*> elements;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    if (IsArtifact(*element)) elements.push_back(element);
  });
  for (QPD_StructElement* element : elements) tree.Remove(element);
}

void SilenceRepetitions(QPD_Document& document) {
  SilenceShadows(document);
  SilenceReprints(document);
}

}  // namespace host
