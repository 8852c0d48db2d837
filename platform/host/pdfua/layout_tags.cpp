#include "platform/host/pdfua/layout_tags.h"

#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/tagging/document_tagger.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/shown_content.h"

namespace host {

namespace {

struct PageState {
  /// Something that people read or look at has no tags.
  bool lacksTags = false;
  /// Leads to the tagged content that is painted last; null for none.
  QPD_StructNode* last = nullptr;
};

/// What the pages show, and which of it has tags.
std::vector<PageState> ReadPages(QPD_Document& document, const QPD_StructTree& tree, TaggedContent* tagged) {
  std::vector<PageState> pages(document.PageCount());
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    PageState& page = pages[painted.pageIndex];
    if (painted.element || painted.isArtifact) {
      QPD_StructNode* reference = painted.isArtifact ? nullptr : painted.reference;
      tagged->emplace(painted.object, reference);
      if (reference) page.last = reference;
      return;
    }
    const PageObjectType type = painted.object->Type();
    page.lacksTags |= type == kPageObjectImage || type == kPageObjectInlineImage ||
                      (type == kPageObjectText && !ShowsNothing(*painted.object));
  });
  for (int i = 0; i < document.PageCount(); ++i)
    pages[i].lacksTags |= std::ranges::any_of(VisibleAnnotations(document, document.Page(i)),
                                              [&](const QPD_Dictionary* one) { return !tree.FindObject(one); });
  return pages;
}

/// Somebody has said of content that it belongs to an element, or of text that it is an artifact. Where only comments
/// have tags, nobody has.
bool IsContentSorted(const TaggedContent& tagged) {
  return std::ranges::any_of(tagged,
                             [](const auto& entry) { return entry.second || entry.first->Type() == kPageObjectText; });
}

/// The alternate texts of elements that hold annotations.
std::map<QPD_Dictionary*, std::u16string> TextsOfAnnotations(const QPD_StructTree& tree) {
  std::map<QPD_Dictionary*, std::u16string> texts;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    const std::u16string text = element->Text(kStructAlternateText);
    for (QPD_StructNode* kid : element->Kids())
      if (const QPD_ObjectRef* reference = kid->ObjectReference(); reference && !text.empty())
        texts.emplace(reference->Target(), text);
  });
  return texts;
}

void TagAll(QPD_Document& document) {
  const auto texts = TextsOfAnnotations(*QPD_StructTree::Of(&document, true));
  DocumentTagger tagger(&document);
  for (int i = 0; i < document.PageCount(); ++i)
    if (DocumentTagger::CanTag(&document, i)) tagger.TagPage(i);
  tagger.Finish();
  const QPD_StructTree* tree = QPD_StructTree::Of(&document, true);
  for (const auto& [annotation, text] : texts)
    if (const QPD_ObjectRef* reference = tree->FindObject(annotation))
      reference->Parent()->SetText(kStructAlternateText, text);
}

}  // namespace

void TagByLayout(QPD_Document& document) {
  const QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (!tree || tree->Kids().empty()) return TagAll(document);
  TaggedContent tagged;
  const std::vector<PageState> pages = ReadPages(document, *tree, &tagged);
  if (!IsContentSorted(tagged)) return TagAll(document);
  DocumentTagger tagger(&document, std::move(tagged));
  for (int i = 0; i < document.PageCount(); ++i) {
    if (!DocumentTagger::CanTag(&document, i)) continue;
    pages[i].lacksTags ? tagger.TagPage(i) : tagger.PassPage(i, pages[i].last);
  }
  tagger.Finish();
  MarkAsTagged(document);
}

}  // namespace host
