#include "engine/export/annotation_texts.h"

#include "engine/export/field_values.h"
#include "engine/export/page_texts.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text_page.h"

namespace lumarch {

namespace {

/// The phrase for each type of field; a signature has phrases of its own.
constexpr const char16_t* kFieldNames[] = {u"Unknown",  u"PushButton",   u"RadioButton", u"CheckBox", u"Text",
                                           u"RichText", u"this is File", u"ListBox",     u"ComboBox"};

std::u16string GetText(QPD_Dictionary* dictionary, const char* key) {
  return HostText(PDFDictionaryGetUnicodeText, dictionary, key);
}

bool IsSigned(QPD_Dictionary* signature) {
  return signature && !HostBytes(PDFDictionaryGetString, signature, "Contents").empty() &&
         PDFDictionaryGetArray(signature, "ByteRange");
}

/// Returns the labels of all selected options, with blanks between them.
std::u16string GetSelectedOptions(QPD_FormField* field) {
  std::u16string options;
  const int count = PDFFormFieldCountSelected(field);
  for (int i = 0; i < count; ++i)
    options +=
        (i > 0 ? u" " : u"") + HostText(PDFFormFieldGetOptionLabel, field, PDFFormFieldGetSelectedIndex(field, i));
  return options;
}

/// The signer's address, which the signature shows behind "E=".
std::u16string GetSignerAddress(const std::u16string& appearance) {
  const size_t sign = appearance.find(u"E=");
  const size_t end = sign == appearance.npos ? sign : appearance.find(kLineEnd, sign);
  return end == appearance.npos ? std::u16string() : appearance.substr(sign + 2, end - sign - 2);
}

}  // namespace

AnnotationTexts::AnnotationTexts(QPD_Document* document, CallBack_ExportAccessibilityText& callback, bool isPlain)
    : document_(document), callback_(callback), isPlain_(isPlain), form_(PDFInteractiveFormNew(document, 0)) {}

std::u16string AnnotationTexts::Translate(std::u16string phrase) const {
  callback_.TranslateText(phrase);
  return phrase;
}

std::u16string AnnotationTexts::FormatDate(QPD_Dictionary* dictionary, const char* key) const {
  uint16_t fields[8];
  if (!callback_.ParseDate(HostBytes(PDFDictionaryGetString, dictionary, key), fields)) return {};
  const auto& [year, month, weekday, day, hour, minute, second, millisecond] = fields;
  return isPlain_ ? FormatWString(u" %02d:%02d:%02d %02d/%02d/%04d", hour, minute, second, day, month, year)
                  : FormatWString(u"%04d-%02d-%02d %02d:%02d:%02d ", year, month, day, hour, minute, second);
}

std::u16string AnnotationTexts::GetDate(QPD_Dictionary* dictionary) const {
  return FormatDate(dictionary, PDFDictionaryKeyExist(dictionary, "M") ? "M" : "CreationDate");
}

std::u16string AnnotationTexts::GetAnnotText(QPD_Dictionary* annotation) const {
  if (!annotation) return {};
  const std::string subtype = HostBytes(PDFDictionaryGetString, annotation, "Subtype");
  if (subtype == "Widget") {
    QPD_FormControl* control = PDFInteractiveFormGetControl(form_, annotation);
    // Not every form lists all its fields.
    if (!control) return GetWidgetValue(annotation);
    return isPlain_ ? GetControlValue(control, annotation) : GetFieldText(control, annotation);
  }
  if (subtype == "Screen") return isPlain_ ? std::u16string() : GetMultimediaText(annotation);
  // Links and most markup have no subject and author, and nothing to say.
  if (GetText(annotation, "Subj").empty() || GetText(annotation, "T").empty()) return {};
  return isPlain_ ? GetPlainCommentText(annotation) : GetCommentText(annotation);
}

std::u16string AnnotationTexts::GetNamedText(const std::u16string& name, QPD_Dictionary* widget) const {
  QPD_FormControl* control = PDFInteractiveFormGetControl(form_, widget);
  const bool isSignature = PDFFormFieldGetType(PDFFormControlGetField(control)) == kFieldSignature;
  return control && !isSignature ? GetFieldText(control, widget, name) : name;
}

std::u16string AnnotationTexts::GetSignatureText(QPD_Dictionary* annotation) const {
  QPD_FormField* field = PDFFormControlGetField(PDFInteractiveFormGetControl(form_, annotation));
  const bool isSignature = PDFFormFieldGetType(field) == kFieldSignature;
  return isSignature && IsSigned(PDFDictionaryGetDict(PDFFormFieldGetDict(field), "V"))
             ? GetSignatureText(field, annotation)
             : std::u16string();
}

std::u16string AnnotationTexts::GetMultimediaText(QPD_Dictionary* annotation) const {
  const std::u16string contents = GetText(annotation, "Contents");
  return u"(" + Translate(u"Multimedia") + (contents.empty() ? u"" : u": " + contents) + u")";
}

std::u16string AnnotationTexts::GetCommentText(QPD_Dictionary* comment) const {
  std::u16string contents = GetText(comment, "Contents");
  if (contents.empty()) contents = Translate(u"blank");
  return u"(" + Translate(GetText(comment, "Subj") + u" comment") + u" " + GetText(comment, "T") + kLineEnd +
         GetDate(comment) + kLineEnd + contents + u")";
}

std::u16string AnnotationTexts::GetPlainCommentText(QPD_Dictionary* comment) const {
  const std::u16string subject = GetText(comment, "Subj");
  if (subject == u"Typewriter" || EqualsNoCase(subject, u"Callout") || EqualsNoCase(subject, u"Textbox"))
    return GetText(comment, "Contents");
  if (EqualsNoCase(subject, u"Approved")) return GetText(comment, "T") + u"," + FormatDate(comment, "CreationDate");
  return {};
}

std::u16string AnnotationTexts::GetStateText(QPD_FormControl* control) const {
  return Translate(PDFFormControlIsChecked(control) ? u"Checked" : u"Unchecked");
}

std::u16string AnnotationTexts::GetFieldText(QPD_FormControl* control, QPD_Dictionary* widget,
                                             std::u16string name) const {
  QPD_FormField* field = PDFFormControlGetField(control);
  const int type = PDFFormFieldGetType(field);
  if (type == kFieldSignature) return GetSignatureText(field, widget);
  if (type < 0 || type >= static_cast<int>(std::size(kFieldNames))) return {};
  const std::u16string kind = Translate(kFieldNames[type]);
  if (type == kFieldUnknown || type == kFieldFile) return u"(" + (name.empty() ? kind : name) + u")";
  if (name.empty()) name = HostText(PDFFormFieldGetAlternateName, field);
  const bool hasState = type == kFieldRadioButton || type == kFieldCheckBox;
  return u"(" + (name.empty() ? kind : name) + u") " +
         (hasState ? GetStateText(control) : GetControlValue(control, widget));
}

std::u16string AnnotationTexts::GetControlValue(QPD_FormControl* control, QPD_Dictionary* widget) const {
  QPD_FormField* field = PDFFormControlGetField(control);
  switch (PDFFormFieldGetType(field)) {
    case kFieldPushButton:
      return HostText(PDFFormControlGetCaption, control);
    case kFieldText:
    case kFieldRichText:
      return GetFieldValue(field);
    case kFieldListBox:
    case kFieldComboBox: {
      // What was typed into a combo box is none of its options.
      const std::u16string options = GetSelectedOptions(field);
      return options.empty() ? GetFieldValue(field) : options;
    }
    case kFieldSignature: {
      const bool isSigned = IsSigned(PDFDictionaryGetDict(PDFFormFieldGetDict(field), "V"));
      return isSigned ? ReadSignatureAppearance(widget) : std::u16string();
    }
    default:
      return {};
  }
}

std::u16string AnnotationTexts::GetUnsignedText(QPD_FormField* field) const {
  const std::u16string name = HostText(PDFFormFieldGetAlternateName, field);
  return u"(" + (name.empty() ? Translate(u"Unsigned signature field") : name) + u" (" + Translate(u"Click to sign") +
         u")) " + Translate(u"Signature field is unsigned");
}

std::u16string AnnotationTexts::GetSignatureText(QPD_FormField* field, QPD_Dictionary* widget) const {
  QPD_Dictionary* signature = PDFDictionaryGetDict(PDFFormFieldGetDict(field), "V");
  if (!IsSigned(signature)) return GetUnsignedText(field);
  const std::u16string address = GetSignerAddress(ReadSignatureAppearance(widget));
  return u"(" + Translate(u"Signer's identity unknown") + u") " + Translate(u"Signed by") + u" " +
         GetText(signature, "Name") + u" " + (address.empty() ? u"" : u"<" + address + u"> ") + Translate(u"Time") +
         u": " + GetDate(signature) + u" " + Translate(u"Reason") + u": " + GetText(signature, "Reason") + u" " +
         Translate(u"Location") + u": " + GetText(signature, "Location");
}

std::u16string AnnotationTexts::ReadSignatureAppearance(QPD_Dictionary* widget) const {
  QPD_Dictionary* appearances = PDFDictionaryGetDict(widget, "AP");
  QPD_Dictionary* objects = appearances;
  for (const char* key : {"N", "Resources", "XObject"}) objects = PDFDictionaryGetDict(objects, key);
  QPD_Stream* shown = PDFDictionaryGetStream(objects, "QXX1");
  const HostHolder<PDFFormRelease> form(PDFFormCreate(document_, appearances, shown));
  if (!form) return {};
  PDFFormParseContent(form, 0, 0, 0, 0);
  const HostHolder<PDFTextPageRelease> textPage(PDFTextPageNewForForm(form, 0));
  if (!PDFTextPageIsParsed(textPage)) PDFTextPageParse(textPage);
  return HostText(PDFTextPageGetText, textPage.Get(), 0, -1);
}

}  // namespace lumarch
