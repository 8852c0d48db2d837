#include "platform/host/validation/shown_content.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/fonts/font.h"
#include "platform/host/validation/texts.h"

namespace host {

bool HasOnlySpaces(const TextObject& text) {
  for (size_t i = 0; i < text.Entries().size(); ++i) {
    const TextEntry& entry = text.Entries()[i];
    if (entry.IsKerning()) continue;
    const std::u16string character = text.State().font->Unicode(entry.code);
    if (HasMeaning(character) ? !IsBlank(character) : !IsEmpty(text.CharBox(static_cast<int>(i)))) return false;
  }
  return true;
}

bool ShowsNothing(const QPD_PageObject& object) {
  // The fonts of recognised text under a scanned page have no glyphs, so the box does not tell.
  if (object.Type() == kPageObjectText) return HasOnlySpaces(static_cast<const TextObject&>(object));
  return IsEmpty(object.Box());
}

bool ShowsNothing(const QPD_MarkedContentRef& reference) {
  QPD_Dictionary* page = reference.Page();
  // In forms there is no text between pictures.
  if (!page || reference.Content() != page) return false;
  const auto isNamed = [&](const MarkItem& item) { return item->Mcid() == reference.Mcid(); };
  return std::ranges::none_of(PageContent(page->Document(), page)->Objects(), [&](const QPD_PageObject* object) {
    return object->marks && std::ranges::any_of(*object->marks, isNamed) && !ShowsNothing(*object);
  });
}

}  // namespace host
