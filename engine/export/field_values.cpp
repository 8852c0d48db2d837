#include "engine/export/field_values.h"

#include "engine/tagtree/element_kinds.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

/// Returns the entry of the widget or field, or that of the nearest field above that has one; null when none has.
QPD_Object* FindInherited(QPD_Dictionary* field, const char* key) {
  constexpr int kDeepest = 64;
  for (int i = 0; i < kDeepest && field; ++i, field = PDFDictionaryGetDict(field, "Parent"))
    if (QPD_Object* value = PDFDictionaryGetElementValue(field, key)) return value;
  return nullptr;
}

bool HasType(QPD_Dictionary* field, const char* type) {
  return HostBytes(PDFNameGetString, FindInherited(field, "FT")) == type;
}

bool IsPassword(QPD_Dictionary* field) {
  constexpr int kPasswordFlag = 1 << 13;
  return HasType(field, "Tx") && (PDFObjectGetInteger(FindInherited(field, "Ff")) & kPasswordFlag) != 0;
}

/// Returns the value as text. A list can have several choices, which are all named.
std::u16string GetValueText(QPD_Object* value) {
  QPD_Array* choices = PDFObjectGetArray(value);
  if (!choices) return HostText(PDFObjectGetUnicodeText, value);
  std::u16string text;
  for (int i = 0; i < PDFArrayGetCount(choices); ++i)
    text += (i > 0 ? u" " : u"") + HostText(PDFObjectGetUnicodeText, PDFArrayGetElementValue(choices, i));
  return text;
}

}  // namespace

std::u16string GetFieldValue(QPD_FormField* field) {
  if (IsPassword(PDFFormFieldGetDict(field))) return {};
  // The rich text may be missing, since programs that know no formats write only the plain value.
  const bool isRich = PDFFormFieldGetType(field) == kFieldRichText;
  const std::u16string rich = isRich ? HostText(PDFFormFieldGetRichTextValue, field) : std::u16string();
  return rich.empty() ? HostText(PDFFormFieldGetTextValue, field) : rich;
}

std::u16string GetWidgetValue(QPD_Dictionary* annotation) {
  if (!IsWidgetAnnotation(annotation) || IsPassword(annotation)) return {};
  QPD_Object* state = HasType(annotation, "Btn") ? PDFDictionaryGetElementValue(annotation, "AS") : nullptr;
  return GetValueText(state ? state : FindInherited(annotation, "V"));
}

}  // namespace lumarch
