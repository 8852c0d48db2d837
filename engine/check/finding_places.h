// Where on the pages the validator's findings lie.
#pragma once

#include <optional>
#include <unordered_map>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "platform/interface/types.h"

namespace lumarch {

struct FindingPlace {
  /// -1 for what lies on no page.
  int pageIndex = -1;
  /// In page space; all zero when nothing of it can be seen.
  FloatRect rect = {};
};

/// Locates the findings about one document. Keeps what it has measured, so make one for all findings of a report and
/// none that outlives an edit.
class FindingPlaces {
 public:
  explicit FindingPlaces(QPD_Document* document) : document_(document) {}

  /// Returns where the finding lies. One about the whole document has neither page nor box.
  FindingPlace Locate(QPD_ValidatorFeedbackItem* finding);
  /// Returns where the element lies on the first of its pages.
  FindingPlace LocateElement(QPD_StructElement* element);
  /// Returns where the marked content or the object lies that the reference leads to.
  FindingPlace LocateReference(QPD_StructNode* reference);

 private:
  struct Page {
    int index = -1;
    CQPD_PageProxy page;
    MarkedObjects objects{page.GetPage()};
  };

  FindingPlace LocateAnnotation(QPD_Dictionary* annotation);
  /// Adds to `place` what the element has on the first page that shows something of it.
  void Add(QPD_StructElement* element, FindingPlace& place);
  void AddKid(QPD_StructNode* kid, FindingPlace& place);
  FloatRect MeasureKid(QPD_StructNode* kid, int pageIndex);

  QPD_Document* document_;
  /// The page that was measured last. It is kept because findings come page by page.
  Page page_;
  /// The page that lists each annotation: its own entry "P" is optional, and can be wrong.
  std::optional<std::unordered_map<QPD_Dictionary*, int>> annotationPages_;
};

}  // namespace lumarch
