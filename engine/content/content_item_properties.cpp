// What the sequences on a page say of their content.
#include "engine/content/content_events.h"
#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

// Null stands for the tag, which is no entry of the property dictionary, and for unknown numbers;
// `SetProperty` tells the two apart.
const char* GetPropertyKey(uint32_t property) {
  switch (property) {
    case kContentExpansion:
      return "E";
    case kContentLanguage:
      return "Lang";
    case kContentActualText:
      return "ActualText";
  }
  return nullptr;
}

}  // namespace

std::shared_ptr<CPDF_ContainerContentItem> CPDF_ContentItem::GetDescription() {
  auto container = GetContainer();
  while (container && container->IsLayer()) {
    const ContentItems& inside = container->GetChildren();
    // A layer is passed only when a single container fills it. Layer { Span { text } } gives the
    // Span, but with a second text beside the Span the result is null, as the Span no longer
    // covers everything.
    if (inside.size() != 1 || inside[0]->GetType() != kContentContainer) return nullptr;
    container = inside[0]->GetContainer();
  }
  return container;
}

bool CPDF_ContentItem::Enclose(const std::string& tag, const std::function<void(const MarkItem&)>& change) {
  const CQPD_PageProxy page = GetPage();
  if (!CanEditList(page.GetPage(), GetList(page.GetPage()))) return false;
  const MarkItem sequence(tag, nullptr);
  // The sequence gets its content before any object carries it.
  change(sequence);
  // This is the number of sequences that stay outside the new one. For a text right inside one
  // layer it is 1, so the marks become layer, new sequence; marks further in would follow. All
  // objects get the same sequence, not one each.
  const auto depth = static_cast<std::ptrdiff_t>(GetInnerMarks().size());
  PageContentEdit edit(GetDocument());
  for (const PageObjectLocation& object : CollectObjects(*this, page.GetPage())) {
    MarkItems marks = GetMarkItems(GetObjectAtLocation(object));
    marks.insert(marks.begin() + depth, sequence);
    edit.SetMarks(object, marks);
  }
  return true;
}

std::u16string CPDF_ContentItem::GetProperty(uint32_t property) {
  // The tag comes from the innermost container even when that is a layer, while the other
  // properties look past layers.
  if (property == kContentTag) {
    const auto container = GetContainer();
    return container ? Utf8ToWide(container->GetSequence().GetTag()) : std::u16string();
  }
  const auto description = GetDescription();
  const char* key = GetPropertyKey(property);
  if (!description || !key) return {};
  return HostText(PDFDictionaryGetUnicodeText, description->GetSequence().GetProperties(), key);
}

bool CPDF_ContentItem::SetProperty(uint32_t property, const std::u16string& text) {
  const char* key = GetPropertyKey(property);
  if ((!key && property != kContentTag) || GetProperty(property) == text) return false;
  const auto container = GetContainer();
  // Without any container nothing is written, and a tag can't be emptied, unlike the other
  // properties.
  if (!container || (!key && text.empty())) return false;
  const auto change = [&](const MarkItem& item) { key ? item.SetText(key, text) : item.SetTag(WideToUtf8(text)); };
  const auto description = GetDescription();
  // No description means that there is only a layer to go by. The new sequence is then named Span,
  // or by the text itself when a tag is set. Removing a missing property never gets here, since
  // the comparison with the current text has already returned.
  if (!(description ? description->ChangeSequence(change) : Enclose(key ? "Span" : WideToUtf8(text), change)))
    return false;
  // A new tag needs no event here, since it was announced with the container that shows it.
  if (key) FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, shared_from_this());
  return true;
}

bool CPDF_ContentItem::SetMarkProperties(QPD_Dictionary* properties) {
  // Layers are not passed over here: the innermost container itself gets the properties.
  const auto container = GetContainer();
  if (!container || !container->ChangeSequence([&](const MarkItem& item) { item.SetProperties(properties); }))
    return false;
  FireContentEvent(GetDocument(), &IPDF_ContentEventHandler::OnItemUpdated, shared_from_this());
  return true;
}

bool CPDF_ContainerContentItem::ChangeSequence(const std::function<void(const MarkItem&)>& change) {
  const CQPD_PageProxy page = GetPage();
  QPD_PageObjectHolder* list = GetList(page.GetPage());
  if (!CanEditList(page.GetPage(), list)) return false;
  // The edit is a temporary that ends with this statement, so it is gone before callers send their
  // event.
  PageContentEdit(GetDocument()).ChangeSequences(page.GetPage(), list, {sequence_}, change);
  return true;
}

}  // namespace lumarch
