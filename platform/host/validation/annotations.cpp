/*
 * Decides which annotations show on a page. The flags, the subtype and the place must all allow
 * it; the place comes last, since it needs the visible box of the page.
 */
#include "platform/host/validation/annotations.h"

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_geometry.h"

namespace host {

namespace {

bool IsHidden(const QPD_Dictionary& annotation) {
  constexpr int kHidden = 0x02;
  constexpr int kNoView = 0x20;
  // Either bit is enough: flags of 0x24 leave 0x20 and hide the annotation, flags of 0x04 leave 0.
  return annotation.GetInteger("F") & (kHidden | kNoView);
}

bool IsAuxiliary(const QPD_Dictionary& annotation) {
  const std::string_view subtype = annotation.GetBytes("Subtype");
  return subtype == "Popup" || subtype == "PrinterMark" || subtype == "TrapNet";
}

bool LiesOn(QPD_Dictionary* page, const QPD_Dictionary& annotation) {
  const FloatRect box = Ordered(annotation.GetRect("Rect"));
  // A box without extent means an invisible annotation, such as a signature that nobody sees.
  return !IsEmpty(box) && Gap(box, VisibleBox(*page->Document(), page)) <= 0;
}

}  // namespace

bool IsVisible(const QPD_Dictionary& annotation, QPD_Dictionary* page) {
  // Without a page the place is not tested.
  return !IsHidden(annotation) && !IsAuxiliary(annotation) && (!page || LiesOn(page, annotation));
}

std::vector<QPD_Dictionary*> VisibleAnnotations(QPD_Dictionary* page) {
  std::vector<QPD_Dictionary*> visible;
  const QPD_Array* annotations = page->GetArray("Annots");
  if (!annotations) return visible;
  for (int i = 0; i < annotations->Count(); ++i) {
    QPD_Object* object = annotations->Value(i);
    QPD_Dictionary* annotation = object ? object->Dictionary() : nullptr;
    // Entries that are no dictionaries are passed over; the others keep their order in "Annots".
    if (annotation && IsVisible(*annotation, page)) visible.push_back(annotation);
  }
  return visible;
}

}  // namespace host
