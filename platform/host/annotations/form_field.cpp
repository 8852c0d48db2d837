/*
 * Reads form fields and their controls straight from the PDF dictionaries and writes new values
 * back. Attributes come through Inherited, which climbs the "Parent" chain, and nothing is cached,
 * so an edit shows at the next call. SetValue lets Write choose by Type between text, choice and
 * button state, and drops the XFA data only after that succeeded. New values go into the field's
 * own dictionary, where they hide one inherited from above.
 */
#include "platform/host/annotations/form_field.h"

#include <algorithm>
#include <set>

#include "platform/host/annotations/field_appearance.h"
#include "platform/host/annotations/interactive_form.h"
#include "platform/text/text.h"

namespace {

/// The deepest field that is read, since a file may lead "Parent" in circles.
constexpr int kDeepestField = 50;

// Bits of "Ff", counted from 0 here but from 1 in the PDF standard, whose position 16 is 1 << 15.
// Their meaning depends on "FT", so the type has to be settled before one is tested.
constexpr int kRadio = 1 << 15;
constexpr int kPushButton = 1 << 16;
constexpr int kCombo = 1 << 17;
constexpr int kEdit = 1 << 18;
constexpr int kFileSelect = 1 << 20;
constexpr int kRichText = 1 << 25;

/// The text of a string, name or stream.
std::u16string TextOf(QPD_Object* value) { return value ? value->Text() : std::u16string(); }

// The keys of "N" are the states that a widget can show, so one without "AP" or "N" has none.
bool HasState(const QPD_Dictionary* widget, std::string_view state) {
  const QPD_Dictionary* appearances = widget->GetDictionary("AP");
  const QPD_Dictionary* normal = appearances ? appearances->GetDictionary("N") : nullptr;
  return normal && normal->Has(state);
}

}  // namespace

bool QPD_FormControl::IsChecked() const { return widget_->Has("AS") && !widget_->IsName("AS", "Off"); }

std::u16string QPD_FormControl::Caption() const {
  const QPD_Dictionary* look = widget_->GetDictionary("MK");
  return look ? look->GetText("CA") : std::u16string();
}

QPD_Object* QPD_FormField::Inherited(std::string_view key) const {
  const QPD_Dictionary* field = dictionary_;
  // Looks at 50 dictionaries at most, the field's own included; a key found only above these
  // counts as missing.
  for (int i = 0; field && i < kDeepestField; ++i, field = field->GetDictionary("Parent"))
    if (QPD_Object* value = field->Value(key)) return value;
  return nullptr;
}

int QPD_FormField::Flags() const {
  QPD_Object* flags = Inherited("Ff");
  return flags ? flags->Integer() : 0;
}

FormFieldType QPD_FormField::Type() const {
  QPD_Object* type = Inherited("FT");
  const int flags = Flags();
  if (!type) return kFieldUnknown;
  // The push button bit wins over the radio bit: 0x18000 gives kFieldPushButton, 0x8000
  // kFieldRadioButton and 0 kFieldCheckBox.
  if (type->IsName("Btn"))
    return flags & kPushButton ? kFieldPushButton : flags & kRadio ? kFieldRadioButton : kFieldCheckBox;
  if (type->IsName("Tx")) return flags & kRichText ? kFieldRichText : flags & kFileSelect ? kFieldFile : kFieldText;
  if (type->IsName("Ch")) return flags & kCombo ? kFieldComboBox : kFieldListBox;
  return type->IsName("Sig") ? kFieldSignature : kFieldUnknown;
}

std::u16string QPD_FormField::FullName() const {
  std::u16string name;
  const QPD_Dictionary* field = dictionary_;
  for (int i = 0; field && i < kDeepestField; ++i, field = field->GetDictionary("Parent")) {
    const std::u16string part = field->GetText("T");
    // The climb goes from the inside out, so each part is put in front: "city", then "address"
    // gives "address.city". A level without "T" adds no dot either.
    if (!part.empty()) name = name.empty() ? part : part + u'.' + name;
  }
  return name;
}

std::u16string QPD_FormField::AlternateName() const { return TextOf(Inherited("TU")); }

std::u16string QPD_FormField::Value() const {
  QPD_Object* value = Inherited("V");
  // An array of one entry counts as that entry; an empty or longer one becomes null and so gives
  // empty text.
  if (value && value->type == kPDFArray) value = value->Array()->Count() == 1 ? value->Array()->Value(0) : nullptr;
  return TextOf(value);
}

std::u16string QPD_FormField::RichTextValue() const { return TextOf(Inherited("RV")); }

int QPD_FormField::CountOptions() const {
  QPD_Object* options = Inherited("Opt");
  return options && options->Array() ? options->Array()->Count() : 0;
}

std::u16string QPD_FormField::OptionLabel(int index) const {
  if (index < 0 || index >= CountOptions()) return {};
  QPD_Object* option = Inherited("Opt")->Array()->Value(index);
  // An option is one string, which serves as label and value, or an array with the value at 0 and
  // the label at 1.
  return TextOf(option && option->Array() ? option->Array()->Value(1) : option);
}

std::u16string QPD_FormField::OptionValue(int index) const {
  if (index < 0 || index >= CountOptions()) return {};
  QPD_Object* option = Inherited("Opt")->Array()->Value(index);
  return TextOf(option && option->Array() ? option->Array()->Value(0) : option);
}

std::vector<int> QPD_FormField::SelectedOptions() const {
  // Duplicates are kept, so that two selected options of the same value still match an "I" with
  // two indexes.
  std::multiset<std::u16string> values;
  QPD_Object* value = Inherited("V");
  if (value && value->type == kPDFArray) {
    for (int i = 0; i < value->Array()->Count(); ++i) values.insert(TextOf(value->Array()->Value(i)));
  } else if (value) {
    values.insert(TextOf(value));
  }

  // Reads "I", which tells apart options of the same value. It counts only while it agrees with "V".
  std::vector<int> selected;
  QPD_Object* indexes = Inherited("I");
  for (int i = 0; indexes && indexes->Array() && i < indexes->Array()->Count(); ++i)
    if (QPD_Object* index = indexes->Array()->Value(i)) selected.push_back(index->Integer(-1));
  // One index that fails here discards the whole of "I". Without "V" it only has to be in range.
  const auto isValue = [&](int index) {
    return index >= 0 && index < CountOptions() && (!value || values.contains(OptionValue(index)));
  };
  if (!selected.empty() && (!value || selected.size() == values.size()) && std::ranges::all_of(selected, isValue))
    return selected;

  selected.clear();
  const int count = CountOptions();
  // By value alone, options that share it are all selected: for "a", "b", "a" and a "V" of "a" the
  // result is 0 and 2.
  for (int i = 0; i < count; ++i)
    if (values.contains(OptionValue(i))) selected.push_back(i);
  return selected;
}

int QPD_FormField::TopIndex() const {
  QPD_Object* index = Inherited("TI");
  return index ? std::max(index->Integer(), 0) : 0;
}

bool QPD_FormField::SetValue(std::u16string_view value) {
  if (!Write(value)) return false;
  // The XFA data goes, since it would still hold the old value, which many readers show.
  if (QPD_Document* document = dictionary_->Document()) QPD_InteractiveForm::Of(document)->DropXfa();
  return true;
}

bool QPD_FormField::Write(std::u16string_view value) {
  switch (Type()) {
    case kFieldText:
    case kFieldRichText:
    case kFieldFile:
      dictionary_->Set("V", host::NewText(value));
      // Formatted text is removed, since its old value would be shown in place of the new one.
      if (dictionary_->Has("RV")) dictionary_->Remove("RV");
      break;
    case kFieldListBox:
    case kFieldComboBox:
      if (!SetChoice(value)) return false;
      break;
    case kFieldCheckBox:
    case kFieldRadioButton:
      // Returns without renewing appearances, since a button only switches between those that its
      // widgets already have.
      return SetState(value);
    default:
      return false;
  }
  // RenewAppearance gets the field and not the value, so "V" has to be written by now.
  for (QPD_FormControl* control : controls_) host::RenewAppearance(*this, control->Dict());
  return true;
}

bool QPD_FormField::SetChoice(std::u16string_view value) {
  const int count = CountOptions();
  int option = 0;
  while (option < count && OptionLabel(option) != value && OptionValue(option) != value) ++option;
  const bool isFree = Type() == kFieldComboBox && Flags() & kEdit;
  // Only an editable combo box takes text that matches no option. An empty value is taken by any
  // choice field.
  if (option == count && !isFree && !value.empty()) return false;
  dictionary_->Set("V", host::NewText(option < count ? OptionValue(option) : std::u16string(value)));
  if (dictionary_->Has("I")) dictionary_->Remove("I");
  return true;
}

bool QPD_FormField::SetState(std::u16string_view state) {
  const std::string name = text::ToUtf8(state);
  const auto has = [&](const QPD_FormControl* control) { return HasState(control->Dict(), name); };
  if (name != "Off" && std::ranges::none_of(controls_, has)) return false;
  dictionary_->Set("V", host::NewName(name));
  // A widget takes the state only if it has an appearance for it: choosing "2" sets widgets with
  // the states "1", "2" and "3" to "Off", "2" and "Off".
  for (QPD_FormControl* control : controls_) control->Dict()->Set("AS", host::NewName(has(control) ? name : "Off"));
  return true;
}
