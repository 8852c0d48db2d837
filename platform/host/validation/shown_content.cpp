#include "platform/host/validation/shown_content.h"

#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/fonts/font.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// The marked content of pages that shows something. A page may have thousands of figures, and is gone through once.
class ShownSequences final : public DocumentPart {
 public:
  explicit ShownSequences(QPD_Document* document) : document_(document) {}

  bool Contain(QPD_Dictionary* page, int mcid) {
    const QPD_PageObjectHolder& content = *PageContent(document_, page);
    Page& known = pages_[page];
    if (known.revision != content.Revision()) known = {content.Revision(), FindShown(content)};
    return known.mcids.contains(mcid);
  }

 private:
  struct Page {
    std::optional<uint64_t> revision;
    std::unordered_set<int> mcids;
  };

  static std::unordered_set<int> FindShown(const QPD_PageObjectHolder& content) {
    std::unordered_set<int> mcids;
    for (const QPD_PageObject* object : content.Objects())
      if (object->marks && !ShowsNothing(*object))
        for (const MarkItem& item : *object->marks) mcids.insert(item->Mcid());
    return mcids;
  }

  QPD_Document* document_;
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
};

}  // namespace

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
  return page && reference.Content() == page &&
         !page->Document()->Part<ShownSequences>().Contain(page, reference.Mcid());
}

}  // namespace host
