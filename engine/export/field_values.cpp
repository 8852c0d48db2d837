#include "engine/export/field_values.h"

#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form_field.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

bool IsPassword(QPD_FormField* field) {
  constexpr int kPasswordFlag = 1 << 13;
  constexpr int kDeepest = 64;
  QPD_Dictionary* dictionary = PDFFormFieldGetDict(field);
  for (int i = 0; i < kDeepest && dictionary; ++i) {
    if (PDFDictionaryKeyExist(dictionary, "Ff")) return PDFDictionaryGetInteger(dictionary, "Ff") & kPasswordFlag;
    dictionary = PDFDictionaryGetDict(dictionary, "Parent");
  }
  return false;
}

}  // namespace

std::u16string GetFieldValue(QPD_FormField* field) {
  const bool isSecret = PDFFormFieldGetType(field) == kFieldText && IsPassword(field);
  return isSecret ? std::u16string() : HostText(PDFFormFieldGetTextValue, field);
}

std::u16string GetWidgetValue(QPD_Document* document, QPD_Dictionary* annotation) {
  if (HostBytes(PDFDictionaryGetString, annotation, "Subtype") != "Widget") return {};
  const HostHolder<PDFInteractiveFormRelease> form(PDFInteractiveFormNew(document, 0));
  QPD_FormControl* control = PDFInteractiveFormGetControl(form, annotation);
  QPD_FormField* field = PDFFormControlGetField(control);
  const int type = PDFFormFieldGetType(field);
  if (type == kFieldRadioButton || type == kFieldCheckBox) {
    const std::u16string state = HostText(PDFDictionaryGetUnicodeText, annotation, "AS");
    if (!state.empty()) return state;
  }
  return GetFieldValue(field);
}

}  // namespace lumarch
