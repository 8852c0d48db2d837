/*
 * Counts marks and structure nodes, so that a caller can compare the numbers before and after an
 * edit. One walk goes through the object lists of the pages and the forms on them, the other
 * through the structure, and each count supplies its own test.
 */
#include "tests/support/census.h"

#include <algorithm>
#include <functional>
#include <set>
#include <tuple>

#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/structure/struct_tree.h"

namespace test {
namespace {

using ListAction = std::function<void(QPD_Dictionary* page, const QPD_PageObjectHolder& list)>;

// The page stays the outer one inside nested forms. A form painted twice is visited twice, so what
// it says counts each time.
void ForEachList(QPD_Dictionary* page, const QPD_PageObjectHolder& list, const ListAction& action) {
  action(page, list);
  for (const QPD_PageObject* object : list.Objects())
    if (const auto* form = dynamic_cast<const host::FormObject*>(object); form && form->Form())
      ForEachList(page, *form->Form(), action);
}

void ForEachList(QPD_Document* document, const ListAction& action) {
  for (int i = 0; i < document->PageCount(); ++i)
    if (QPD_Dictionary* page = document->Page(i)) ForEachList(page, *host::PageContent(document, page), action);
}

// Keeps the open nodes on a stack instead of recursing. The order of the visits does not matter
// for a count.
int CountNodes(QPD_Document* document, const std::function<bool(QPD_StructNode&)>& isMeant) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  int count = 0;
  for (auto open = tree ? tree->Kids() : std::vector<QPD_StructNode*>(); !open.empty();) {
    QPD_StructNode* node = open.back();
    open.pop_back();
    count += isMeant(*node);
    if (const QPD_StructElement* element = node->Element())
      open.insert(open.end(), element->Kids().begin(), element->Kids().end());
  }
  return count;
}

}  // namespace

int CountReferencesWithoutContent(QPD_Document* document, EmptySequences empty) {
  // The key needs page, stream and MCID together, since pages and forms can use the same numbers.
  std::set<std::tuple<QPD_Dictionary*, QPD_Dictionary*, int>> painted;
  ForEachList(document, [&](QPD_Dictionary* page, const QPD_PageObjectHolder& list) {
    for (const QPD_PageObject* object : list.Objects())
      if (object->marks && (object->Type() != kPageObjectEmptyMark || empty == EmptySequences::kAreContent))
        for (const host::MarkItem& item : *object->marks) painted.emplace(page, list.Dict(), item->Mcid());
  });
  return CountNodes(document, [&](QPD_StructNode& node) {
    const QPD_MarkedContentRef* reference = node.MarkedContent();
    return reference && node.Page() && document->PageIndex(node.Page()->number) >= 0 &&
           !painted.contains({node.Page(), reference->Content(), reference->Mcid()});
  });
}

int CountReplacementTexts(QPD_Document* document) {
  int count = 0;
  ForEachList(document, [&](QPD_Dictionary*, const QPD_PageObjectHolder& list) {
    host::MarkItems open;
    for (const QPD_PageObject* object : list.Objects()) {
      const host::MarkItems marks = object->marks ? *object->marks : host::MarkItems();
      // Marks shared with the previous object, from the outermost inward, go on; those after the
      // first difference begin here. If an object without marks comes between two that share a
      // replacement text, it counts twice, which is how a torn sequence shows.
      const auto begun = std::ranges::mismatch(marks, open).in1;
      count += std::count_if(begun, marks.end(), [](const host::MarkItem& item) { return item->ReplacesText(); });
      open = marks;
    }
  });
  return count;
}

int CountCellsAndListItems(QPD_Document* document) {
  return CountNodes(document, [](QPD_StructNode& node) {
    // The mapped type is used, so an element of a custom type that is mapped to TD counts as a
    // cell.
    const std::string type = node.Element() ? node.Element()->MappedType() : "";
    return type == "LI" || type == "TD" || type == "TH";
  });
}

}  // namespace test
