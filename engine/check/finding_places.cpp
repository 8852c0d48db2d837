#include "engine/check/finding_places.h"

#include "engine/content/content_marks.h"
#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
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

/// What the element says of its place: for content that leaves no trace on the page.
FloatRect GetLayoutBox(QPD_StructElement* element) {
  QPD_Object* box = StructElementGetAttribute(element, "Layout", "BBox", 0, 0);
  QPD_Array* sides = PDFObjectGetArray(box);
  if (PDFArrayGetCount(sides) != 4) return {};
  const auto side = [&](int i) { return PDFArrayGetNumber(sides, i); };
  FloatRect rect = {side(0), side(1), side(2), side(3)};
  FloatRectNormalize(&rect);
  return rect;
}

std::unordered_map<QPD_Dictionary*, int> FindAnnotationPages(QPD_Document* document) {
  std::unordered_map<QPD_Dictionary*, int> pages;
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    QPD_Array* annotations = PDFDictionaryGetArray(PDFDocumentGetPage(document, i), "Annots");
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
  if (!annotationPages_) annotationPages_ = FindAnnotationPages(document_);
  const auto page = annotationPages_->find(annotation);
  if (page == annotationPages_->end()) return {};
  FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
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
  if (place.pageIndex < 0)
    place.pageIndex = GetIndexOfPage(document_, StructNodeGetPage(StructNodeFromElement(element)));
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i)
    if (QPD_StructNode* kid = StructElementGetKid(element, i)) AddKid(kid, place);
  if (place.pageIndex >= 0 && !HasExtent(place.rect)) place.rect = GetLayoutBox(element);
}

void FindingPlaces::AddKid(QPD_StructNode* kid, FindingPlace& place) {
  if (QPD_StructElement* element = StructNodeGetElement(kid)) return Add(element, place);
  const int pageIndex = GetIndexOfPage(document_, StructNodeGetPage(kid));
  if (pageIndex < 0 || (place.pageIndex != pageIndex && HasExtent(place.rect))) return;
  place.pageIndex = pageIndex;
  place.rect = FloatRectUnion(place.rect, MeasureKid(kid, pageIndex));
}

FloatRect FindingPlaces::MeasureKid(QPD_StructNode* kid, int pageIndex) {
  if (QPD_ObjectRef* object = StructNodeGetObjectRef(kid)) return GetKidRect(object);
  QPD_MarkedContentRef* content = StructNodeGetMCR(kid);
  if (!content) return {};
  QPD_Dictionary* stream = MarkedContentRefGetStream(content);
  if (stream == PDFDocumentGetPage(document_, pageIndex)) stream = nullptr;
  const ContentBoxes& boxes = MeasurePage(pageIndex);
  const auto box = boxes.find({stream, MarkedContentRefGetMCID(content)});
  return box == boxes.end() ? FloatRect() : box->second;
}

const FindingPlaces::ContentBoxes& FindingPlaces::MeasurePage(int pageIndex) {
  const auto [entry, isNew] = pages_.try_emplace(pageIndex);
  if (!isNew) return entry->second;
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document_, pageIndex);
  QPD_PageObjectHolder* own = PDFPageGetObjectHolder(page.GetPage());
  ForEachObjectList(page.GetPage(), [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    QPD_Dictionary* stream = list == own ? nullptr : ObjectContainerGetDictionary(list);
    for (const ListedObject& listed : ListObjects(list)) {
      const int mcid = GetObjectMCID(listed.object);
      if (mcid < 0) continue;
      FloatRect& box = entry->second[{stream, mcid}];
      box = FloatRectUnion(box, MatrixTransformRect(matrix, PageObjectGetBBox(listed.object)));
    }
  });
  return entry->second;
}

}  // namespace lumarch
