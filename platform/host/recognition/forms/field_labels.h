// Which text tells what a form field is for: the words in its corner, in front of it or above it, those under the line
// for a signature, and those behind a check box. A field is read behind its label, and a check box in front of one that
// stands behind it.
#pragma once

#include <compare>
#include <map>

#include "platform/host/recognition/page/page_text.h"

namespace host {

/// Where a field is read: beside the first or the last text of its label.
struct FieldPlace {
  int text;
  bool isBehind;
  auto operator<=>(const FieldPlace&) const = default;
};

struct LabelledField {
  int annotation;
  /// The text of the label that stands nearest to the field.
  int text;
};

/// The fields with a label, as they are read; indexes into the texts and annotations of the page.
using FieldsOfLabels = std::multimap<FieldPlace, LabelledField>;

/// Whether the page is a form. Without fields, or with more than somebody fills in, it is none.
bool IsFilledIn(const PageText& page);

/// Returns the fields that have a label. A field in a table has one only in its own cell.
FieldsOfLabels FindFieldLabels(const PageText& page);

}  // namespace host
