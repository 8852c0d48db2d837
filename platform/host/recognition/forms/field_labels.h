// The fields of a page beside their labels. A field is read behind its label, and a check box in front of one that
// stands behind it.
#pragma once

#include <map>

#include "platform/host/recognition/forms/label_finder.h"

namespace host {

struct LabelledField {
  int annotation;
  /// The text of the label that stands nearest to the field, and whether the field stands behind it.
  FieldPlace label;
};

/// The fields with a label, as they are read; indexes into the texts and annotations of the page.
using FieldsOfLabels = std::multimap<FieldPlace, LabelledField>;

/// Whether the page is a form. Without fields, or with more than somebody fills in, it is none.
bool IsFilledIn(const PageText& page);

/// Returns the fields that have a label.
FieldsOfLabels FindFieldLabels(const PageText& page);
FieldsOfLabels FindFieldLabels(const PageText& page, const FormLayout& form);

}  // namespace host
