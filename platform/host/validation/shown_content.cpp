#include "platform/host/validation/shown_content.h"

#include <optional>
#include <unordered_map>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/fonts/font.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// The visible part of marked content.
struct Sight {
  FloatRect box;
  /// The area that everything painted goes around; empty when there is more than lines and grounds.
  FloatRect inside;
};

/// Finds the visible marked content of pages. A page may have thousands of figures, so it is gone through once.
class ShownSequences final : public DocumentPart {
 public:
  explicit ShownSequences(QPD_Document* document) : document_(document) {}

  /// The visible part of a sequence. Its boxes are empty when it shows nothing.
  Sight Find(QPD_Dictionary* page, int mcid) {
    const QPD_PageObjectHolder& content = *PageContent(document_, page);
    Page& known = pages_[page];
    if (known.revision != content.Revision()) known = {content.Revision(), FindShown(content)};
    const auto sight = known.sights.find(mcid);
    return sight == known.sights.end() ? Sight() : sight->second;
  }

 private:
  struct Page {
    std::optional<uint64_t> revision;
    std::unordered_map<int, Sight> sights;
  };

  static std::unordered_map<int, Sight> FindShown(const QPD_PageObjectHolder& content) {
    std::unordered_map<int, Sight> sights;
    for (const QPD_PageObject* object : content.Objects()) {
      if (!object->marks || ShowsNothing(*object)) continue;
      const FloatRect box = object->Box();
      const FloatRect inside = object->Type() == kPageObjectPath ? box : FloatRect();
      for (const MarkItem& item : *object->marks) {
        const auto [entry, isNew] = sights.try_emplace(item->Mcid(), Sight{box, inside});
        if (!isNew) entry->second = {Union(entry->second.box, box), Common(entry->second.inside, inside)};
      }
    }
    return sights;
  }

  QPD_Document* document_;
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
};

bool IsOnPageItself(const QPD_MarkedContentRef& reference) {
  return reference.Page() && reference.Content() == reference.Page();
}

Sight FindSight(const QPD_MarkedContentRef& reference) {
  QPD_Dictionary* page = reference.Page();
  return page->Document()->Part<ShownSequences>().Find(page, reference.Mcid());
}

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
  // A text is judged by its characters and not by its box, since the fonts of recognised text under a scanned page have
  // no glyphs.
  if (object.Type() == kPageObjectText) return HasOnlySpaces(static_cast<const TextObject&>(object));
  return IsEmpty(object.Box());
}

bool ShowsNothing(const QPD_MarkedContentRef& reference) {
  // Only content of the page itself counts, since forms have no text between pictures.
  return IsOnPageItself(reference) && IsEmpty(FindSight(reference).box);
}

bool GoesAround(const QPD_MarkedContentRef& reference, const std::vector<const QPD_MarkedContentRef*>& others) {
  if (!IsOnPageItself(reference)) return false;
  FloatRect shown;
  for (const QPD_MarkedContentRef* other : others)
    if (IsOnPageItself(*other) && other->Page() == reference.Page()) shown = Union(shown, FindSight(*other).box);
  return !IsEmpty(shown) && Overhang(shown, FindSight(reference).inside) <= 0;
}

}  // namespace host
