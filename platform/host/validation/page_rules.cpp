#include "platform/host/validation/page_rules.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/fonts/font.h"
#include "platform/host/pdf/document.h"
#include "platform/host/validation/actions.h"

namespace host {

namespace {

constexpr int kHidden = 2;

bool IsMultimedia(std::string_view subtype) {
  return subtype == "Screen" || subtype == "Movie" || subtype == "Sound" || subtype == "RichMedia" || subtype == "3D";
}

/// Annotations that are no content of their own: a pop-up belongs to another one, the others are for printing.
bool IsAuxiliary(std::string_view subtype) {
  return subtype == "Popup" || subtype == "PrinterMark" || subtype == "TrapNet";
}

/// No text that anybody could read: unknown, or one of the values that fonts use for "nothing".
bool IsMeaningless(const std::u16string& text) {
  return text.empty() || std::ranges::any_of(text, [](char16_t c) { return c == 0 || c == 0xFEFF || c == 0xFFFE; });
}

bool Contains(const FloatRect& box, float x, float y) {
  return x >= box.left && x <= box.right && y >= box.bottom && y <= box.top;
}

}  // namespace

void PageRules::Examine(QPD_Dictionary* page) {
  if (!page || !examined_.insert(page).second) return;
  pageIndex_ = document_->PageIndex(page->number);
  links_.clear();
  ExamineAnnotations(*page);
  hasScripts_ = hasScripts_ || HasScript(*page);
  if (QPD_PageObjectHolder* content = PageContent(document_, page)) waiting_.push_back({content, {}, false});
  while (!waiting_.empty()) {
    const Place place = waiting_.back();
    waiting_.pop_back();
    for (QPD_PageObject* object : place.content->Objects()) ExamineObject(*object, place);
  }
  for (Link& link : links_)
    if (!link.text.empty()) targets_[std::move(link.text)].insert(std::move(link.target));
}

void PageRules::ExamineAnnotations(QPD_Dictionary& page) {
  const QPD_Array* annotations = page.GetArray("Annots");
  if (!annotations) return;
  bool hasAny = false;
  for (int i = 0; i < annotations->Count(); ++i) {
    QPD_Object* object = annotations->Value(i);
    QPD_Dictionary* annotation = object ? object->Dictionary() : nullptr;
    if (!annotation || IsAuxiliary(annotation->GetBytes("Subtype"))) continue;
    hasAny = true;
    ExamineAnnotation(*annotation);
  }
  if (hasAny && !page.IsName("Tabs", "S"))
    findings_.Fail(Rule::kTabOrder, QPD_ValidatorPageLocation{&page, pageIndex_});
}

void PageRules::ExamineAnnotation(QPD_Dictionary& annotation) {
  const std::string_view subtype = annotation.GetBytes("Subtype");
  const bool isMultimedia = IsMultimedia(subtype);
  hasMultimedia_ = hasMultimedia_ || isMultimedia;
  hasScripts_ = hasScripts_ || HasScript(annotation);
  if (subtype == "Link")
    if (std::string target = LinkTarget(annotation); !target.empty())
      links_.push_back({std::move(target), Ordered(annotation.GetRect("Rect")), {}});
  // Form fields have a rule of their own.
  if (subtype == "Widget" || annotation.GetInteger("F") & kHidden) return;
  if (tree_ && tree_->FindObject(&annotation)) return;
  findings_.Fail(isMultimedia ? Rule::kMultimediaTagged : Rule::kAnnotationsTagged,
                 QPD_ValidatorObjectLocation{&annotation});
}

bool PageRules::IsCovered(const QPD_PageObject& object, const Place& place) {
  if (object.marks)
    for (const MarkItem& item : *object.marks)
      if (item->Mcid() >= 0) present_.insert({place.content->Dict(), item->Mcid()});
  if (place.isCovered || HasTag(object.marks, "Artifact")) return true;
  const int mcid = McidOf(object.marks);
  return tree_ && mcid >= 0 && tree_->FindMarkedContent(place.content->Dict(), mcid);
}

void PageRules::ExamineObject(QPD_PageObject& object, const Place& place) {
  const bool isCovered = IsCovered(object, place);
  switch (object.Type()) {
    case kPageObjectEmptyMark:
      return;
    case kPageObjectForm: {
      const auto& form = static_cast<const FormObject&>(object);
      if (form.Form())
        waiting_.push_back({form.Form(), form.PreciseMatrix() * place.toPage,
                            isCovered || (tree_ && tree_->FindObject(form.Form()->Dict()))});
      return;
    }
    case kPageObjectText:
      ExamineText(static_cast<const TextObject&>(object), place);
      break;
    case kPageObjectImage:
    case kPageObjectInlineImage:
      hasImages_ = true;
      break;
    default:
      break;
  }
  if (!isCovered && findings_.Wants(Rule::kContentTagged))
    findings_.Fail(Rule::kContentTagged, QPD_ValidatorContentLocation{pageIndex_, place.toPage.Box(object.Box())});
}

void PageRules::ExamineText(const TextObject& text, const Place& place) {
  hasText_ = true;
  if (findings_.Wants(Rule::kCharacterEncoding) && !IsReadable(text))
    findings_.Fail(Rule::kCharacterEncoding, QPD_ValidatorContentLocation{pageIndex_, place.toPage.Box(text.Box())});
  if (links_.empty() || !findings_.Wants(Rule::kNavigationLinks)) return;
  const FloatRect box = place.toPage.Box(text.Box());
  for (Link& link : links_) {
    if (box.right < link.box.left || box.left > link.box.right || box.top < link.box.bottom ||
        box.bottom > link.box.top)
      continue;
    for (size_t i = 0; i < text.Entries().size(); ++i) {
      const TextEntry& entry = text.Entries()[i];
      if (entry.IsKerning()) continue;
      const FloatRect character = place.toPage.Box(text.CharBox(static_cast<int>(i)));
      if (Contains(link.box, (character.left + character.right) / 2, (character.bottom + character.top) / 2))
        link.text += text.State().font->Unicode(entry.code);
    }
  }
}

bool PageRules::IsReadable(const TextObject& text) {
  const QPD_Font* font = text.State().font;
  std::unordered_map<uint32_t, bool>& known = readable_[font];
  return std::ranges::all_of(text.Entries(), [&](const TextEntry& entry) {
    if (entry.IsKerning()) return true;
    const auto [code, isNew] = known.try_emplace(entry.code);
    if (isNew) code->second = !IsMeaningless(font->Unicode(entry.code));
    return code->second;
  });
}

bool PageRules::HasAmbiguousLinks() const {
  return std::ranges::any_of(targets_, [](const auto& link) { return link.second.size() > 1; });
}

bool PageRules::IsPresent(const QPD_MarkedContentRef& reference) const {
  return !IsExamined(reference.Page()) || present_.contains({reference.Content(), reference.Mcid()});
}

}  // namespace host
