// What the page says that a form field is for, in words for people who do not see it.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "platform/host/recognition/page/page_text.h"

namespace host {

/// Tells the place of a field's label on the page. The place is empty when only the layout tells it.
using LabelOfField = std::function<FloatRect(const QPD_Dictionary& field)>;

/// Returns the words of the label of each field, by the annotation of the field. In a row of fields these are the words
/// of the row and of the column. A field is left out if its label is of signs alone, or may belong to another field.
std::map<const QPD_Dictionary*, std::u16string> DescribeFields(const PageText& page, const LabelOfField& findLabel);

}  // namespace host
