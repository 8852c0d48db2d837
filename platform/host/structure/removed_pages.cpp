#include "platform/host/structure/removed_pages.h"

#include <map>

#include "platform/host/content/form_pages.h"
#include "platform/host/structure/struct_tree.h"

namespace host {
namespace {

/// The references of the page to a form, or to marked content in one, by that form.
using FormReferences = std::map<const QPD_Stream*, std::vector<ContentReference*>>;

void Collect(const std::vector<QPD_StructNode*>& nodes, const QPD_Dictionary* page, FormReferences& found) {
  for (QPD_StructNode* node : nodes) {
    if (const QPD_StructElement* element = node->Element()) {
      Collect(element->Kids(), page, found);
      continue;
    }
    auto* reference = static_cast<ContentReference*>(node);
    QPD_Object* owner = reference->Named() ? reference->Named()->container : nullptr;
    if (owner && owner->Stream() && reference->Page() == page) found[owner->Stream()].push_back(reference);
  }
}

}  // namespace

void LeaveFormsToOtherPages(QPD_Document* document, const QPD_Dictionary* removed) {
  QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree || !removed) return;
  FormReferences references;
  Collect(tree->Kids(), removed, references);
  for (const auto& [form, ofForm] : references) {
    QPD_Dictionary* other = FindOtherPage(document, form, removed);
    for (ContentReference* reference : ofForm) {
      const ContentReference* own =
          other ? tree->FindMarkedContent(reference->Named(), reference->Mcid(), other) : nullptr;
      if (other && (!own || own->Page() != other)) tree->SetPage(reference, other);
    }
  }
}

}  // namespace host
