// Conditions about annotations: links, form fields, attachments, media and all others.
#pragma once

#include <string_view>
#include <unordered_map>

#include "platform/host/pdfua/examination.h"

namespace host {

/// The flag of annotations that nobody sees.
constexpr int kHidden = 0x02;

void ExamineAnnotations(Examination& examination);

/// Finds the page that shows each annotation.
using AnnotationPages = std::unordered_map<const QPD_Object*, QPD_Dictionary*>;
AnnotationPages PagesOfAnnotations(QPD_Document& document);

/// The element type that an annotation must stand in.
std::string_view NeededType(const QPD_Dictionary& annotation);
/// The field of a widget, which may be the widget itself. Null when it has neither a name nor a parent. Readers take
/// the description from the field and from nowhere else.
QPD_Dictionary* FieldOf(QPD_Dictionary& widget);
/// The content of the annotation's appearance; null without one.
QPD_Form* Appearance(QPD_Document& document, const QPD_Dictionary& annotation);

}  // namespace host
