// A terminal field of the document's interactive form, with the widgets that show it.
//
// Everything is read from the dictionaries each time; "FT", "Ff", "V", "TU" and the like come from the nearest field
// above that has them. The form makes fields and controls and keeps them as long as the document is open.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/host/pdf/object.h"

struct QPD_FormControl {
  explicit QPD_FormControl(QPD_Dictionary* widget) : widget_(widget) {}

  /// The widget annotation; the field's own dictionary when both are one.
  QPD_Dictionary* Dict() const { return widget_; }
  /// The field of the control; null while the widget belongs to none.
  QPD_FormField* Field() const { return field_; }
  /// True for a button whose appearance state is not "Off".
  bool IsChecked() const;
  std::u16string Caption() const;

 private:
  friend struct QPD_InteractiveForm;
  QPD_Dictionary* widget_;
  QPD_FormField* field_ = nullptr;
};

struct QPD_FormField {
  explicit QPD_FormField(QPD_Dictionary* dictionary) : dictionary_(dictionary) {}

  QPD_Dictionary* Dict() const { return dictionary_; }
  const std::vector<QPD_FormControl*>& Controls() const { return controls_; }

  FormFieldType Type() const;
  /// The bits of "Ff".
  int Flags() const;
  /// The partial names from the outermost field inwards, joined by dots.
  std::u16string FullName() const;
  std::u16string AlternateName() const;
  /// An entry of the field or of the nearest one above that has it, references followed; null when none has.
  QPD_Object* Inherited(std::string_view key) const;

  /// The value of "V" as text; empty for several selected options.
  std::u16string Value() const;
  std::u16string RichTextValue() const;
  /// Writes the value and renews the appearance of all widgets. A choice takes the label or the value of an option, a
  /// button the name of a state. False, and nothing is changed, when the field cannot hold the value.
  bool SetValue(std::u16string_view value);

  int CountOptions() const;
  /// The text of the option that people see; empty out of range.
  std::u16string OptionLabel(int index) const;
  /// The value that "V" holds when the option is selected.
  std::u16string OptionValue(int index) const;
  std::vector<int> SelectedOptions() const;
  int TopIndex() const;

 private:
  friend struct QPD_InteractiveForm;
  bool Write(std::u16string_view value);
  bool SetChoice(std::u16string_view value);
  bool SetState(std::u16string_view state);

  QPD_Dictionary* dictionary_;
  std::vector<QPD_FormControl*> controls_;
};
