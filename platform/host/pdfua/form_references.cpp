/*
 * Replaces references to marked content that lead to a page although the content is painted in a
 * form. It first gathers what the pages themselves hold, then walks the painted objects for
 * sequences in forms that the tree knows only by page and MCID, and at last exchanges those
 * references.
 */
#include "platform/host/pdfua/form_references.h"

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdfua/painted_objects.h"

namespace host {

namespace {

/// The name of a sequence: a page and an MCID.
using Named = std::pair<QPD_Dictionary*, int>;

/// Finds the sequences of the pages themselves, also those that paint nothing.
std::set<Named> ContentOfPages(QPD_Document& document) {
  std::set<Named> found;
  for (int i = 0; i < document.PageCount(); ++i) {
    const QPD_PageObjectHolder* content = PageContent(&document, document.Page(i));
    if (!content) continue;
    for (const QPD_PageObject* object : content->Objects())
      for (const MarkItem& item : object->marks ? *object->marks : MarkItems())
        found.emplace(document.Page(i), item->Mcid());
  }
  return found;
}

}  // namespace

void NameForms(QPD_Document& document) {
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (!tree) return;
  const std::set<Named> onPages = ContentOfPages(document);
  // Filled by emplace, so if two forms on a page both use MCID 0, the first one met keeps the
  // name.
  std::map<Named, QPD_Dictionary*> forms;
  ForAllObjects(document, tree, [&](const PaintedObject& painted) {
    if (painted.element || painted.isArtifact || !painted.object->marks || painted.list->Dict() == painted.page) return;
    for (const MarkItem& item : *painted.object->marks)
      if (const Named named{painted.page, item->Mcid()};
          !onPages.contains(named) && tree->FindMarkedContent(painted.page, item->Mcid()))
        forms.emplace(named, painted.list->Dict());
  });
  // The tree changes only after the walk, which reads it.
  for (const auto& [named, form] : forms) {
    const auto [page, mcid] = named;
    QPD_MarkedContentRef* reference = tree->FindMarkedContent(page, mcid);
    QPD_StructElement* element = reference->Parent();
    const auto place = std::ranges::find(element->Kids(), reference) - element->Kids().begin();
    // The new reference takes the index of the old one before that is removed, so the reading
    // order of the element's kids stays the same.
    tree->Insert(tree->NewMarkedContent(page, form, mcid), element, static_cast<int>(place));
    tree->Remove(reference);
  }
}

}  // namespace host
