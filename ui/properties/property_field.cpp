#include "ui/properties/property_field.h"

#include <utility>

#include "common/text_pieces.h"

namespace accessibility_plugin {

namespace {

constexpr int kVisibleEntries = 30;

}  // namespace

void PropertyField::Bind(Kivra::Edit& edit, Writer writer) {
  edit_ = &edit;
  Listen(edit, std::move(writer));
}

void PropertyField::Bind(Kivra::ComboBox& list, NamedValues choices, Writer writer) {
  list_ = &list;
  choices_ = std::move(choices);
  list.SetEditable(true);
  list.SetMaxVisibleItems(kVisibleEntries);
  for (const std::u16string& name : choices_.names) list.AddItem(name);
  // Writes although the text may stay the same: a file can have a type "Paragraph" of its own, while the entry of that
  // name stands for another type.
  list.selectionChanged.Connect([this](int) { Commit(); });
  Listen(list, std::move(writer));
}

void PropertyField::Listen(Kivra::BaseGUIObject& control, Writer writer) {
  control_ = &control;
  writer_ = std::move(writer);
  control.SetEventProcedure([this](Kivra::BaseGUIObject*, Kivra::Event* event) {
    if (event->type == Kivra::kFocusOut && GetText() != shownText_) Commit();
    return false;
  });
}

void PropertyField::Show(const std::u16string& value) {
  value_ = value;
  if (edit_) {
    edit_->SetText(value);
  } else if (const int index = choices_.FindValue(value); index >= 0) {
    const Kivra::SignalBlocker quiet(list_->selectionChanged);
    list_->SetCurrentIndex(index);
  } else {
    list_->SetText(value);
  }
  shownText_ = GetText();
}

void PropertyField::Commit() {
  // Stored before the writer runs, since its messages take the focus, and the field would write once more.
  shownText_ = GetText();
  // Blanks around a name or a code are left out.
  const std::u16string value = list_ ? choices_.GetValue(CGeneralUtils::Trim(shownText_)) : shownText_;
  const std::u16string former = std::exchange(value_, value);
  if (value != former && !writer_(value) && value_ == value) Show(former);
}

}  // namespace accessibility_plugin
