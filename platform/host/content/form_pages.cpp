/*
 * Works out which pages paint given form XObjects, in two steps of rising cost. FormsIn follows
 * resource dictionaries alone, and ResourceSearch uses it to rule out pages that cannot reach a
 * wanted form. Only the content of the remaining pages is asked for, and PaintedBy walks its
 * objects and nested forms to see what is really painted. FindPagesOf does this for a whole set of
 * forms, while FindOtherPage stops at the first page that fits.
 */
#include "platform/host/content/form_pages.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"

namespace host {
namespace {

using Forms = std::unordered_set<const QPD_Stream*>;

/// The streams of the forms that the list paints, itself or in a form.
Forms PaintedBy(const QPD_PageObjectHolder& content) {
  Forms painted;
  std::unordered_set<const QPD_PageObjectHolder*> seen = {&content};
  std::vector<const QPD_PageObjectHolder*> waiting = {&content};
  while (!waiting.empty()) {
    const QPD_PageObjectHolder* list = waiting.back();
    waiting.pop_back();
    for (const QPD_PageObject* object : list->Objects()) {
      const auto* painting = AsForm(object);
      const QPD_Form* form = painting ? painting->Seen() : nullptr;
      // Several placements can share one parsed content, which is then walked once. Separate
      // contents of the same stream are each walked, and the set keeps their stream once.
      if (!form || !seen.insert(form).second) continue;
      painted.insert(form->Stream());
      waiting.push_back(form);
    }
  }
  return painted;
}

/// Finds the pages that can paint one of the forms, without reading what they paint.
class ResourceSearch {
 public:
  ResourceSearch(QPD_Document* document, const Forms& forms) : document_(document), forms_(forms) {}

  bool Finds(QPD_Dictionary* page) {
    QPD_Object* resources = page ? document_->PageEntry(page, "Resources") : nullptr;
    if (!resources || !resources->Dictionary()) return false;
    // Pages often inherit or share one resource dictionary, so the answer is kept for each
    // dictionary and not for each page.
    const auto [known, isNew] = known_.try_emplace(resources->Dictionary());
    if (isNew) {
      const auto isWanted = [this](const QPD_Stream* form) { return forms_.contains(form); };
      known->second = std::ranges::any_of(FormsIn(resources->Dictionary()), isWanted);
    }
    return known->second;
  }

 private:
  QPD_Document* document_;
  const Forms& forms_;
  std::unordered_map<const QPD_Dictionary*, bool> known_;
};

}  // namespace

std::vector<const QPD_Stream*> FormsIn(const QPD_Dictionary* resources) {
  std::vector<const QPD_Stream*> forms;
  // Holds both "XObject" dictionaries and form dictionaries, so a form whose resources lead back
  // to itself ends the walk. `resources` must not be null; Finds checks that before it calls.
  std::unordered_set<const QPD_Dictionary*> seen = {resources};
  std::vector<const QPD_Dictionary*> waiting = {resources};
  while (!waiting.empty()) {
    const QPD_Dictionary* objects = waiting.back()->GetDictionary("XObject");
    waiting.pop_back();
    if (!objects || !seen.insert(objects).second) continue;
    for (const QPD_Dictionary::Entry& entry : objects->Entries()) {
      QPD_Stream* stream = entry.value->Stream();
      // Images and other streams are passed over, and a form listed under two names is returned
      // once.
      if (!stream || !stream->Dict()->IsName("Subtype", "Form") || !seen.insert(stream->Dict()).second) continue;
      forms.push_back(stream);
      if (const QPD_Dictionary* inner = stream->Dict()->GetDictionary("Resources")) waiting.push_back(inner);
    }
  }
  return forms;
}

std::unordered_map<const QPD_Stream*, std::vector<QPD_Dictionary*>> FindPagesOf(QPD_Document* document,
                                                                                const Forms& forms) {
  std::unordered_map<const QPD_Stream*, std::vector<QPD_Dictionary*>> pages;
  ResourceSearch search(document, forms);
  // With no forms to look for, no page is read at all.
  for (int i = 0; i < document->PageCount() && !forms.empty(); ++i) {
    QPD_Dictionary* page = document->Page(i);
    if (!search.Finds(page)) continue;
    // PaintedBy returns a set, so a page that paints a form twice is still listed once. A form
    // that no page paints gets no entry in the result.
    for (const QPD_Stream* form : PaintedBy(*PageContent(document, page)))
      if (forms.contains(form)) pages[form].push_back(page);
  }
  return pages;
}

QPD_Dictionary* FindOtherPage(QPD_Document* document, const QPD_Stream* form, const QPD_Dictionary* page) {
  const Forms forms = {form};
  ResourceSearch search(document, forms);
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_Dictionary* other = document->Page(i);
    // The cheap tests come first, so that a page's content is only asked for when its resources
    // reach the form.
    if (other != page && search.Finds(other) && PaintedBy(*PageContent(document, other)).contains(form)) return other;
  }
  return nullptr;
}

}  // namespace host
