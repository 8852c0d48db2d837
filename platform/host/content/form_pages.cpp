#include "platform/host/content/form_pages.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"

namespace host {
namespace {

/// The list paints the stream itself or in a form.
bool Paints(const QPD_PageObjectHolder& content, const QPD_Stream* stream) {
  std::unordered_set<const QPD_PageObjectHolder*> seen = {&content};
  std::vector<const QPD_PageObjectHolder*> waiting = {&content};
  while (!waiting.empty()) {
    const QPD_PageObjectHolder* list = waiting.back();
    waiting.pop_back();
    for (const QPD_PageObject* object : list->Objects()) {
      const auto* painting = AsForm(object);
      const QPD_Form* form = painting ? painting->Seen() : nullptr;
      if (form && form->Stream() == stream) return true;
      if (form && seen.insert(form).second) waiting.push_back(form);
    }
  }
  return false;
}

}  // namespace

std::vector<const QPD_Stream*> FormsIn(const QPD_Dictionary* resources) {
  std::vector<const QPD_Stream*> forms;
  std::unordered_set<const QPD_Dictionary*> seen = {resources};
  std::vector<const QPD_Dictionary*> waiting = {resources};
  while (!waiting.empty()) {
    const QPD_Dictionary* objects = waiting.back()->GetDictionary("XObject");
    waiting.pop_back();
    if (!objects || !seen.insert(objects).second) continue;
    for (const QPD_Dictionary::Entry& entry : objects->Entries()) {
      QPD_Stream* stream = entry.value->Stream();
      if (!stream || !stream->Dict()->IsName("Subtype", "Form") || !seen.insert(stream->Dict()).second) continue;
      forms.push_back(stream);
      if (const QPD_Dictionary* inner = stream->Dict()->GetDictionary("Resources")) waiting.push_back(inner);
    }
  }
  return forms;
}

QPD_Dictionary* FindOtherPage(QPD_Document* document, const QPD_Stream* form, const QPD_Dictionary* page) {
  std::unordered_map<const QPD_Dictionary*, bool> canPaint;  // by resources
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_Dictionary* other = document->Page(i);
    QPD_Object* resources = other && other != page ? document->PageEntry(other, "Resources") : nullptr;
    if (!resources || !resources->Dictionary()) continue;
    const auto [can, isNew] = canPaint.try_emplace(resources->Dictionary());
    if (isNew) can->second = std::ranges::count(FormsIn(resources->Dictionary()), form) > 0;
    if (can->second && Paints(*PageContent(document, other), form)) return other;
  }
  return nullptr;
}

}  // namespace host
