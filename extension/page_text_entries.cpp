#include "extension/page_text_entries.h"

#include <algorithm>
#include <cmath>

#include "engine/content/content_limits.h"
#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "extension/elements.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace accessibility_plugin {

using lumarch::GetCentre;

namespace {

constexpr float kLeastExtent = 0.01F;

bool IsArtifactObject(QPD_PageObject* object) {
  return ContentMarkHasItem(lumarch::ReadContentMark(object), "Artifact");
}

void CollectTexts(QPD_Page* page, QPD_PageObjectHolder* list, const FloatMatrix& matrix, bool isInArtifact,
                  PageTextEntries& texts) {
  for (const auto& [position, object] : lumarch::ListObjects(list)) {
    const auto isArtifact = [&, object = object] { return isInArtifact || IsArtifactObject(object); };
    if (PageObjectGetType(object) == kPageObjectText) {
      const FloatRect box = MatrixTransformRect(matrix, PageObjectGetBBox(object));
      texts.push_back({{page, list, position}, object, matrix, box, isArtifact()});
    } else if (QPD_PageObjectHolder* form = lumarch::GetFormObjects(object)) {
      CollectTexts(page, form, MatrixConcat(FormObjectGetMatrix(object), matrix), isArtifact(), texts);
    }
  }
}

}  // namespace

PageTextEntries CollectPageTextEntries(QPD_Page* page) {
  PDFPageParseContent(page, nullptr);
  PageTextEntries texts;
  CollectTexts(page, PDFPageGetObjectHolder(page), {}, false, texts);
  return texts;
}

bool IsBodyText(const PageTextEntry& text) {
  return !text.isArtifact && FloatRectWidth(text.box) > kLeastExtent && FloatRectHeight(text.box) > kLeastExtent;
}

std::optional<std::u16string> GetCharacterText(QPD_PageObject* text, int entry) {
  if (lumarch::IsKerning(text, entry)) return {};
  return HostText(PDFFontGetUnicode, TextObjectGetFont(text), TextObjectGetCharPos(text, entry).code);
}

bool IsSameTextLine(const FloatRect& a, const FloatRect& b) {
  constexpr float kLeastOverlap = 0.3F;
  constexpr float kGreatestShift = 0.6F;
  constexpr float kShiftOfSmallText = 2;
  const float height = std::max(std::min(a.top - a.bottom, b.top - b.bottom), kLeastExtent);
  const float overlap = std::min(a.top, b.top) - std::max(a.bottom, b.bottom);
  return overlap >= kLeastOverlap * height ||
         std::abs(GetCentre(a).y - GetCentre(b).y) <= std::max(kGreatestShift * height, kShiftOfSmallText);
}

float GetTextDistance(const FloatRect& a, const FloatRect& b) {
  constexpr float kWeightOfLines = 10;
  return std::abs(GetCentre(a).y - GetCentre(b).y) * kWeightOfLines + std::abs(GetCentre(a).x - GetCentre(b).x);
}

bool RemovePageObjects(QPD_Document* document, const std::vector<lumarch::PageObjectLocation>& objects) {
  if (!lumarch::CanUntagObjects(objects)) return false;
  const auto tree = lumarch::GetExistingTagTree(document);
  TagNodes references = tree ? tree->GetNodesOfContentItem(objects) : TagNodes();
  lumarch::PageContentEdit edit(document);
  for (const lumarch::PageObjectLocation& object : objects) edit.Remove(object);
  std::erase_if(references, [](const TagNode& reference) { return !reference->GetPageIndexes().empty(); });
  if (!references.empty()) tree->DeleteNodes(references);
  return true;
}

}  // namespace accessibility_plugin
