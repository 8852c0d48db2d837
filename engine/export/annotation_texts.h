// What the export to accessible text says about annotations: comments, multimedia, form fields and signatures.
#pragma once

#include <string>

#include "engine/export/exports.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_form_field.h"

namespace lumarch {

/// Texts of two kinds: either each thing is named with what it is, in the user's language, or only bare values are
/// given and most comments left out.
class AnnotationTexts {
 public:
  AnnotationTexts(QPD_Document* document, CallBack_ExportAccessibilityText& callback, bool isPlain);

  /// Whether only bare values are given.
  bool IsPlain() const { return isPlain_; }
  /// Empty when there is nothing to say, as for links.
  std::u16string GetAnnotText(QPD_Dictionary* annotation) const;
  /// Returns what a form field holds, or its state, behind the name. Returns the name alone where there is none.
  std::u16string GetNamedText(const std::u16string& name, QPD_Dictionary* widget) const;
  /// Returns who has signed; empty for anything but a signature.
  std::u16string GetSignatureText(QPD_Dictionary* annotation) const;

 private:
  std::u16string GetCommentText(QPD_Dictionary* comment) const;
  std::u16string GetPlainCommentText(QPD_Dictionary* comment) const;
  std::u16string GetMultimediaText(QPD_Dictionary* annotation) const;

  // `widget` is the annotation of the control.
  std::u16string GetFieldText(QPD_FormControl* control, QPD_Dictionary* widget, std::u16string name = {}) const;
  std::u16string GetControlValue(QPD_FormControl* control, QPD_Dictionary* widget) const;
  std::u16string GetStateText(QPD_FormControl* control) const;

  std::u16string GetSignatureText(QPD_FormField* field, QPD_Dictionary* widget) const;
  std::u16string GetUnsignedText(QPD_FormField* field) const;
  /// Reads the text in the picture of a signature that this editor has drawn; empty for any other signature.
  std::u16string ReadSignatureAppearance(QPD_Dictionary* widget) const;

  std::u16string Translate(std::u16string phrase) const;
  /// Empty for what is no date.
  std::u16string FormatDate(QPD_Dictionary* dictionary, const char* key) const;
  /// Returns when the annotation was changed, else when it was made.
  std::u16string GetDate(QPD_Dictionary* dictionary) const;

  QPD_Document* document_;
  CallBack_ExportAccessibilityText& callback_;
  bool isPlain_;
  HostHolder<PDFInteractiveFormRelease> form_;
};

}  // namespace lumarch
