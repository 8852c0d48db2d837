#include "platform/host/pdfua/layout_tags.h"

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/content/clipped_box.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/pdfua/painted_objects.h"
#include "platform/host/pdfua/printed_texts.h"
#include "platform/host/pdfua/text_gaps.h"
#include "platform/host/pdfua/word_repairs.h"
#include "platform/host/recognition/figures/clusters.h"
#include "platform/host/structure/table_layout.h"
#include "platform/host/tagging/document_tagger.h"
#include "platform/host/tagging/text_places.h"
#include "platform/host/validation/annotations.h"
#include "platform/host/validation/element_rules.h"
#include "platform/host/validation/shown_content.h"
#include "platform/interface/field_prints.h"

namespace host {

namespace {

/// The fields without a tag on each page.
std::vector<std::vector<FloatRect>> FindUntaggedFields(QPD_Document& document, const QPD_StructTree& tree) {
  std::vector<std::vector<FloatRect>> untagged(document.PageCount());
  for (int i = 0; i < document.PageCount(); ++i)
    for (const QPD_Dictionary* annotation : VisibleAnnotations(document.Page(i)))
      if (annotation->IsName("Subtype", "Widget") && !tree.FindObject(annotation))
        untagged[i].push_back(Ordered(annotation->GetRect("Rect")));
  return untagged;
}

/// Takes the tags off what word processors print of a field, so that it is read where the field is. They tag that as a
/// form behind all text, and not the field.
void UntagPrintedFields(QPD_Document& document, QPD_StructTree& tree,
                        const std::vector<std::vector<FloatRect>>& untagged) {
  const auto isContent = [](QPD_StructNode* kid) { return kid->MarkedContent() != nullptr; };
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    const std::vector<FloatRect>& fields = untagged[painted.pageIndex];
    QPD_StructElement* element = painted.element;
    if (element && FindFieldOf(fields, painted.toPage.Box(painted.object->Box())) != fields.end() &&
        StandardType(*element) == "Form" && !element->Attribute("PrintField", "Role") &&
        element->Text(kStructAlternateText).empty() && std::ranges::all_of(element->Kids(), isContent))
      tree.Remove(element);
  });
}

/// The rows of tables that lack a cell, or have an empty one. A table of one column lacks the others.
std::set<const QPD_StructElement*> FindOpenRows(const QPD_StructTree& tree) {
  constexpr size_t kFewest = 2;
  std::set<const QPD_StructElement*> rows;
  ForAllElements(tree.Kids(), [&](QPD_StructElement* element) {
    if (StandardType(*element) != "Table") return;
    const TableLayout layout(*element);
    std::vector<size_t> filled(layout.Rows().size());
    for (const TableCell& cell : layout.Cells())
      if (!cell.element->Kids().empty())
        for (size_t row = cell.row; row < cell.row + cell.rows; ++row) filled[row] += cell.columns;
    for (size_t row = 0; row < filled.size(); ++row)
      if (filled[row] < std::max(layout.Width(), kFewest)) rows.insert(layout.Rows()[row]);
  });
  return rows;
}

/// True for a small drawing, such as a tick, that is no line.
bool CanBeSymbol(const PaintedObject& painted) {
  constexpr float kLine = 2;
  const FloatRect box = painted.toPage.Box(ClippedBox(*painted.object));
  return painted.object->Type() == kPageObjectPath && !IsPicture(box) &&
         std::min(box.right - box.left, box.top - box.bottom) > kLine;
}

/// Tells for each page whether something that people read or look at has no tags. Notes in `tagged` what has some.
std::vector<bool> FindPagesWithoutTags(QPD_Document& document, const QPD_StructTree& tree, TaggedContent* tagged) {
  std::vector<bool> lackTags(document.PageCount());
  const std::set<const QPD_StructElement*> openRows = FindOpenRows(tree);
  QPD_StructNode* last = nullptr;
  ForAllObjects(document, &tree, [&](const PaintedObject& painted) {
    if (painted.element || painted.isArtifact) {
      tagged->emplace(painted.object, painted.isArtifact ? nullptr : painted.reference);
      if (!painted.isArtifact) last = painted.reference;
      return;
    }
    // Browsers leave out the cells of ticks and the like, and draw these behind the words of their row.
    if (QPD_StructNode* cell = last && CanBeSymbol(painted) ? PartOf("TR", last) : nullptr)
      if (openRows.contains(cell->Parent())) lackTags[painted.pageIndex] = true;
    const PageObjectType type = painted.object->Type();
    if (type == kPageObjectImage || type == kPageObjectInlineImage ||
        (type == kPageObjectText && !ShowsNothing(*painted.object)))
      lackTags[painted.pageIndex] = true;
  });
  for (int i = 0; i < document.PageCount(); ++i)
    if (std::ranges::any_of(VisibleAnnotations(document.Page(i)),
                            [&](const QPD_Dictionary* one) { return !tree.FindObject(one); }))
      lackTags[i] = true;
  return lackTags;
}

/// True when somebody has sorted the content: some belongs to an element, or some text is an artifact. Tags of comments
/// alone do not count.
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
  QPD_StructTree* tree = QPD_StructTree::Of(&document);
  if (!tree || tree->Kids().empty()) return TagAll(document);
  PrintedTexts printed = FindPrintedTexts(document, *tree);
  const std::vector<std::vector<FloatRect>> fields = FindUntaggedFields(document, *tree);
  DivideTextsAtGaps(document, *tree, printed, fields);
  UntagPrintedFields(document, *tree, fields);
  TaggedContent tagged;
  const std::vector<bool> lackTags = FindPagesWithoutTags(document, *tree, &tagged);
  if (!IsContentSorted(tagged)) return TagAll(document);
  const bool hasPrintedWords = !printed.words.empty();
  DocumentTagger tagger(&document, std::move(tagged), std::move(printed));
  for (int i = 0; i < document.PageCount(); ++i) {
    if (!DocumentTagger::CanTag(&document, i)) continue;
    lackTags[i] ? tagger.TagPage(i) : tagger.PassPage(i);
  }
  tagger.Finish();
  // Blanks are added to the texts beside printed words, which keep their tags, but lack a blank there.
  if (hasPrintedWords) PartTaggedWords(document);
  MarkAsTagged(document);
}

}  // namespace host
