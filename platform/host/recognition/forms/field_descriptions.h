// What the page says that a form field is for, in words for people who do not see it.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "platform/host/recognition/page/page_text.h"

namespace host {

/// The place of the label on its page; empty when only the layout tells.
using LabelOfField = std::function<FloatRect(const QPD_Dictionary& field)>;

/// The words of its label, by the annotation of the field. In a row of fields, those of the row and of the column.
/// Nothing where a label is of signs alone, or may belong to another field.
std::map<const QPD_Dictionary*, std::u16string> DescribeFields(const PageText& page, const LabelOfField& findLabel);

}  // namespace host
