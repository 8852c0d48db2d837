// The interactive form of a document ("AcroForm"): its terminal fields and their widgets.
//
// There is one form for each document. It follows edits: the fields are read again after something was changed. A field
// or control keeps its handle for as long as the document is open.
#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/host/annotations/form_field.h"
#include "platform/host/pdf/document.h"

struct QPD_InteractiveForm : host::DocumentPart {
  static QPD_InteractiveForm* Of(QPD_Document* document) { return &document->Part<QPD_InteractiveForm>(); }

  explicit QPD_InteractiveForm(QPD_Document* document) : document_(document) {}

  /// The terminal fields in the order of the file.
  const std::vector<QPD_FormField*>& Fields();
  /// The fields with this full name or below it; all fields for an empty name.
  std::vector<QPD_FormField*> Fields(std::u16string_view name);
  /// The control of a widget annotation; null when it belongs to no field.
  QPD_FormControl* Control(const QPD_Dictionary* widget);
  /// Takes away the XFA data, which many readers show in place of the fields. Where these data are the form itself, and
  /// the fields at most sign it, they stay.
  void DropXfa();

 private:
  void Read();
  void ReadField(QPD_Dictionary* dictionary, const std::vector<QPD_Dictionary*>& widgets);

  QPD_Document* document_;
  /// The document's count of edits when the fields were read.
  uint64_t read_ = ~uint64_t{0};
  std::vector<QPD_FormField*> fields_;
  std::unordered_map<const QPD_Dictionary*, QPD_FormField> allFields_;
  std::unordered_map<const QPD_Dictionary*, QPD_FormControl> allControls_;
};
