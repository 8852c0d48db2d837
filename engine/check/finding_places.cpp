/*
 * Turns a validator finding, an annotation or a structure element into a page index and a
 * rectangle. Locate chooses the way by the kind of location: annotations and widgets go through a
 * map from dictionary to page, while elements are walked down to their content. Add and AddKid
 * call each other on that walk and grow one FindingPlace, which they pass on by reference. The
 * annotation map and the page measured last stay in the object between calls, so later answers
 * rest on the document as it was when they were filled.
 */
#include "engine/check/finding_places.h"

#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "platform/interface/accessibility_rules.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/validation.h"

namespace lumarch {

namespace {

std::unordered_map<QPD_Dictionary*, int> FindAnnotationPages(QPD_Document* document) {
  std::unordered_map<QPD_Dictionary*, int> pages;
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    QPD_Array* annotations = PDFDictionaryGetArray(PDFDocumentGetPage(document, i), "Annots");
    // Pages are visited in ascending order and try_emplace leaves an existing entry alone, so an
    // annotation listed on pages 2 and 5 stays with page 2.
    for (int k = PDFArrayGetCount(annotations); k-- > 0;) pages.try_emplace(PDFArrayGetDict(annotations, k), i);
  }
  return pages;
}

}  // namespace

FindingPlace FindingPlaces::Locate(QPD_ValidatorFeedbackItem* finding) {
  if (!finding) return {};
  switch (ValidatorFeedbackItemGetLocationKind(finding)) {
    case kPageLocation: {
      const int pageIndex = ValidatorPageLocationGetPageIndex(ValidatorFeedbackItemGetPageLocation(finding));
      const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
      if (!page.GetPage()) return {};
      return FindingPlace{pageIndex, PDFPageGetBox(page.GetPage())};
    }
    case kContentLocation: {
      QPD_ValidatorContentLocation* location = ValidatorFeedbackItemGetContentLocation(finding);
      return FindingPlace{ValidatorContentLocationGetPage(location),
                          ValidatorContentLocationGetRect(location, nullptr)};
    }
    case kAnnotationLocation:
      return LocateAnnotation(
          PDFObjectGetDict(ValidatorObjectLocationGetObject(ValidatorFeedbackItemGetObjectLocation(finding))));
    case kElementLocation:
      return LocateElement(ValidatorElementLocationGetElement(ValidatorFeedbackItemGetElementLocation(finding)));
    case kWidgetLocation:
      return LocateAnnotation(
          PDFObjectGetDict(ValidatorOtherLocationGetObject(ValidatorFeedbackItemGetOtherLocation(finding))));
  }
  return {};
}

FindingPlace FindingPlaces::LocateAnnotation(QPD_Dictionary* annotation) {
  if (!annotation) return {};
  // Built at the first annotation, because it visits all pages. A document without annotations
  // gets an empty map, which still counts as built and isn't made again.
  if (!annotationPages_) annotationPages_ = FindAnnotationPages(document_);
  const auto page = annotationPages_->find(annotation);
  if (page == annotationPages_->end()) return {};
  FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
  // The two corners in "Rect" may come in either order, so they are sorted before anyone measures
  // the box.
  FloatRectNormalize(&rect);
  return FindingPlace{page->second, rect};
}

FindingPlace FindingPlaces::LocateElement(QPD_StructElement* element) {
  FindingPlace place;
  Add(element, place);
  return place;
}

FindingPlace FindingPlaces::LocateReference(QPD_StructNode* reference) {
  FindingPlace place;
  AddKid(reference, place);
  return place;
}

void FindingPlaces::Add(QPD_StructElement* element, FindingPlace& place) {
  if (!element) return;
  // This is only a first guess, taken from the outermost element that names a page. AddKid can
  // still replace it with a page that shows something.
  if (place.pageIndex < 0)
    place.pageIndex = GetIndexOfPage(document_, StructNodeGetPage(StructNodeFromElement(element)));
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i)
    if (QPD_StructNode* kid = StructElementGetKid(element, i)) AddKid(kid, place);
  // Content may paint nothing that can be measured. The element's attributes can still say where it lies.
  if (place.pageIndex >= 0 && !HasExtent(place.rect)) place.rect = GetLayoutBox(element);
}

void FindingPlaces::AddKid(QPD_StructNode* kid, FindingPlace& place) {
  if (QPD_StructElement* element = StructNodeGetElement(kid)) return Add(element, place);
  const int pageIndex = GetIndexOfPage(document_, StructNodeGetPage(kid));
  // Once there is a visible box, later pages no longer count, but earlier ones do. With a box on
  // page 3, a kid on page 5 is skipped, while a visible kid on page 2 replaces the place.
  if (pageIndex < 0 || (HasExtent(place.rect) && pageIndex > place.pageIndex)) return;
  const FloatRect rect = MeasureKid(kid, pageIndex);
  // Boxes are united only within one page, since coordinates of different pages can't be compared.
  // On another page the kid's box replaces the old one, unless only the old one has an extent.
  if (place.pageIndex == pageIndex)
    place.rect = FloatRectUnion(place.rect, rect);
  else if (HasExtent(rect) || !HasExtent(place.rect))
    place = {pageIndex, rect};
}

FloatRect FindingPlaces::MeasureKid(QPD_StructNode* kid, int pageIndex) {
  if (QPD_ObjectRef* object = StructNodeGetObjectRef(kid)) return GetKidRect(object);
  // Assigning the whole Page renews index, proxy and objects together: `objects` isn't named here,
  // so its default initialiser builds it from the new proxy.
  if (page_.index != pageIndex) page_ = {pageIndex, GetProviderProxy()->GetPageProxy(document_, pageIndex)};
  FloatRect box;
  for (const PlacedObject& placed : page_.objects.FindListed(StructNodeGetMCR(kid)))
    box = FloatRectUnion(box, MatrixTransformRect(placed.matrix, PageObjectGetBBox(placed.object)));
  return box;
}

}  // namespace lumarch
