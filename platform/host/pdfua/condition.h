// Where a document breaks a condition of PDF/UA-1.
#pragma once

#include "platform/host/validation/finding.h"
#include "platform/interface/pdfua_conditions.h"

namespace host {

using Condition = PdfUaCondition;

/// One place that breaks a condition.
struct Failure {
  using Place = decltype(QPD_ValidatorFeedbackItem::location);

  Condition condition;
  /// The place, for people to find it.
  Place place = {};
  /// The dictionary to repair: a font, an annotation, a file specification. Null when the place is enough.
  QPD_Dictionary* subject = nullptr;
};

}  // namespace host
