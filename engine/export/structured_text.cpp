#include "engine/export/structured_text.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/content/content_marks.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/export/page_texts.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

/// What the structure refers to on the pages.
class PageReferences {
 public:
  explicit PageReferences(QPD_StructTree* tree) {
    const int count = StructTreeCountKids(tree);
    for (int i = 0; i < count; ++i) Collect(StructTreeGetKid(tree, i), false);
  }

  const std::vector<QPD_MarkedContentRef*>& On(QPD_Dictionary* page) { return pages_[page]; }
  /// Some of it, other than figures, has an alternate text.
  bool HasAlternateText() const { return hasAlternateText_; }

 private:
  void Collect(QPD_StructElement* element, bool hasText) {
    const bool isFigure = GetMappedType(element) == "Figure";
    hasText = hasText || (!isFigure && !HostText(StructElementGetText, element, kStructAlternateText).empty());
    const int count = StructElementCountKids(element);
    for (int i = 0; i < count; ++i) {
      QPD_StructNode* kid = StructElementGetKid(element, i);
      if (QPD_StructElement* inner = StructNodeGetElement(kid)) Collect(inner, hasText);
      QPD_MarkedContentRef* reference = StructNodeGetMCR(kid);
      if (!reference) continue;
      pages_[StructNodeGetPage(kid)].push_back(reference);
      hasAlternateText_ |= hasText;
    }
  }

  std::unordered_map<QPD_Dictionary*, std::vector<QPD_MarkedContentRef*>> pages_;
  bool hasAlternateText_ = false;
};

/// What somebody has marked as an artifact is not meant to be read.
bool HasReadableText(QPD_PageObjectHolder* list, const PageTexts& texts) {
  return std::ranges::any_of(ListObjects(list), [&](const ListedObject& listed) {
    if (ContentMarkHasItem(ReadContentMark(listed.object), "Artifact")) return false;
    QPD_PageObjectHolder* form = GetFormObjects(listed.object);
    return form ? HasReadableText(form, texts) : texts.HasWords(listed.object);
  });
}

bool LeadsToText(PageReferences& references, QPD_Document* document) {
  bool hasText = false;
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    const CQPD_PageProxy page = LoadPrivatePage(document, i);
    const PageTexts texts(page.GetPage());
    if (!texts.HasWords() || !HasReadableText(PDFPageGetObjectHolder(page.GetPage()), texts)) continue;
    hasText = true;
    const MarkedObjects content(page.GetPage());
    const auto isText = [&](const PlacedObject& object) { return texts.HasWords(object.object); };
    for (QPD_MarkedContentRef* reference : references.On(PDFDocumentGetPage(document, i)))
      if (std::ranges::any_of(content.Find(reference), isText)) return true;
  }
  return !hasText;
}

QPD_StructTree* GetStructure(QPD_Document* document) {
  const std::shared_ptr<ITagTree> tree = GetExistingTagTree(document);
  return tree ? tree->GetStructTreeHandle() : nullptr;
}

}  // namespace

bool IsTextInStructure(QPD_Document* document) {
  QPD_StructTree* tree = GetStructure(document);
  if (StructTreeCountKids(tree) == 0) return false;
  PageReferences references(tree);
  return LeadsToText(references, document);
}

bool NeedsTags(QPD_Document* document) {
  QPD_StructTree* tree = GetStructure(document);
  if (StructTreeCountKids(tree) == 0) return true;
  PageReferences references(tree);
  return !references.HasAlternateText() && !LeadsToText(references, document);
}

}  // namespace lumarch
