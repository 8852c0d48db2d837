// Where on the pages the validator's findings lie.
#pragma once

#include <map>
#include <utility>

#include "engine/check/check.h"

namespace lumarch {

struct FindingPlace {
  /// -1 for what lies on no page.
  int pageIndex = -1;
  /// In page space; all zero when nothing of it can be seen.
  FloatRect rect = {};
};

/// Neither width nor height: a line is somewhere.
bool IsNowhere(const FloatRect& rect);
/// Grows the rectangle so that it holds the other one too. What has neither width nor height counts for nothing.
void Unite(FloatRect& whole, const FloatRect& part);

/// Locates the findings about one document. Keeps what it has measured, so make one for all findings of a report and
/// none that outlives an edit.
class FindingPlaces {
 public:
  explicit FindingPlaces(QPD_Document* document) : document_(document) {}

  /// Neither page nor box for a finding about the whole document.
  FindingPlace Locate(const FeedbackItem& item);
  /// The part of the element that lies on the first of its pages.
  FindingPlace LocateElement(QPD_StructElement* element);
  /// An annotation, by its dictionary.
  FindingPlace LocateAnnotation(QPD_Dictionary* annotation);

 private:
  /// The stream's dictionary, null for the page's own content, and the MCID.
  using Content = std::pair<QPD_Dictionary*, int>;
  using ContentBoxes = std::map<Content, FloatRect>;

  const ContentBoxes& MeasurePage(int pageIndex);
  /// Unites the boxes of what is on the page; the first page that is met counts when `place` has none.
  void Add(QPD_StructElement* element, FindingPlace& place);
  void AddKid(QPD_StructNode* kid, FindingPlace& place);
  FloatRect MeasureKid(QPD_StructNode* kid, int pageIndex);

  QPD_Document* document_;
  std::map<int, ContentBoxes> pages_;
};

}  // namespace lumarch
