/*
 * Flattens the field tree below "AcroForm" into a list of terminal fields and ties the widgets to
 * them. The lookups go through Fields(), which reads the tree again after edits. Handles live in
 * two maps that are only added to and whose entries never move, so pointers to them outlast each
 * new read.
 */
#include "platform/host/annotations/interactive_form.h"

#include <algorithm>
#include <unordered_set>

const std::vector<QPD_FormField*>& QPD_InteractiveForm::Fields() {
  if (document_->HasNewEdits(&read_)) Read();
  return fields_;
}

std::vector<QPD_FormField*> QPD_InteractiveForm::Fields(std::u16string_view name) {
  std::vector<QPD_FormField*> fields;
  for (QPD_FormField* field : Fields()) {
    const std::u16string full = name.empty() ? std::u16string() : field->FullName();
    // The match has to end at a dot or at the end of the name: "a.b" finds "a.b" and "a.b.c" but
    // not "a.bc".
    const bool isBelow = full.size() > name.size() && full[name.size()] == u'.';
    if (full.starts_with(name) && (full.size() == name.size() || isBelow)) fields.push_back(field);
  }
  return fields;
}

QPD_FormControl* QPD_InteractiveForm::Control(const QPD_Dictionary* widget) {
  Fields();
  const auto control = allControls_.find(widget);
  return control != allControls_.end() && control->second.field_ ? &control->second : nullptr;
}

void QPD_InteractiveForm::DropXfa() {
  QPD_Dictionary* catalog = document_->Catalog();
  QPD_Dictionary* form = catalog ? catalog->GetDictionary("AcroForm") : nullptr;
  if (!form || !form->Has("XFA") || catalog->GetBoolean("NeedsRendering")) return;
  // Signature and unknown fields do not count, so a form with nothing else keeps its XFA data.
  const auto holdsValue = [](const QPD_FormField* field) {
    return field->Type() != kFieldUnknown && field->Type() != kFieldSignature;
  };
  if (std::ranges::any_of(Fields(), holdsValue)) form->Remove("XFA");
}

void QPD_InteractiveForm::Read() {
  fields_.clear();
  // The controls stay in the map, since callers may hold them. One whose widget has left the form
  // just has no field.
  for (auto& [widget, control] : allControls_) control.field_ = nullptr;

  const QPD_Dictionary* catalog = document_->Catalog();
  const QPD_Dictionary* form = catalog ? catalog->GetDictionary("AcroForm") : nullptr;
  std::vector<QPD_Dictionary*> open;
  // The last entry goes onto the stack first, so that the first one is taken first.
  const auto add = [](std::vector<QPD_Dictionary*>* list, const QPD_Array* array) {
    for (int i = array ? array->Count() - 1 : -1; i >= 0; --i)
      if (QPD_Object* entry = array->Value(i); entry && entry->Dictionary()) list->push_back(entry->Dictionary());
  };
  if (form) add(&open, form->GetArray("Fields"));

  std::unordered_set<const QPD_Dictionary*> seen;
  while (!open.empty()) {
    QPD_Dictionary* field = open.back();
    open.pop_back();
    // Skips a dictionary that was reached before, which also ends circles through "Kids".
    if (!seen.insert(field).second) continue;
    std::vector<QPD_Dictionary*> kids;
    add(&kids, field->GetArray("Kids"));
    // Kids without a name of their own are widgets of this field, the others are fields below it.
    std::vector<QPD_Dictionary*> widgets;
    for (QPD_Dictionary* kid : kids) (kid->Has("T") || kid->Has("Kids") ? open : widgets).push_back(kid);
    // The kids were collected last to first, which suits the stack; the widgets have to be turned
    // back into file order.
    std::reverse(widgets.begin(), widgets.end());
    // Without kids, one dictionary can be field and widget at once.
    if (kids.empty() && field->IsName("Subtype", "Widget")) widgets.push_back(field);
    // A node that has only fields below it is not terminal and is left out.
    if (kids.empty() || !widgets.empty()) ReadField(field, widgets);
  }
}

void QPD_InteractiveForm::ReadField(QPD_Dictionary* dictionary, const std::vector<QPD_Dictionary*>& widgets) {
  // Finds the handle of an earlier read or makes one.
  QPD_FormField& field = allFields_.try_emplace(dictionary, dictionary).first->second;
  field.controls_.clear();
  for (QPD_Dictionary* widget : widgets) {
    QPD_FormControl& control = allControls_.try_emplace(widget, widget).first->second;
    control.field_ = &field;
    field.controls_.push_back(&control);
  }
  fields_.push_back(&field);
}
