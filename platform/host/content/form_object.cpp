#include "platform/host/content/form_object.h"

#include <utility>

#include "platform/host/content/form.h"
#include "platform/host/pdf/object.h"

namespace host {

FormObject::FormObject(StatePtr state, Resource resource, QPD_Form* form)
    : QPD_PageObject(std::move(state)), resource_(std::move(resource)), form_(form) {}

std::unique_ptr<QPD_PageObject> FormObject::Clone() const { return std::make_unique<FormObject>(*this); }

bool FormObject::CopyFrom(const QPD_PageObject& other) {
  const auto* form = dynamic_cast<const FormObject*>(&other);
  if (!form || (holder && form->form_ && form->form_->Paints(holder))) return false;
  *this = *form;
  return true;
}

QPD_Stream* FormObject::Stream() const { return resource_.value ? resource_.value->Stream() : nullptr; }

Matrix FormObject::OwnMatrix() const {
  QPD_Array* own = Stream() ? Stream()->Dict()->GetArray("Matrix") : nullptr;
  if (!own || own->Count() != 6) return {};
  double n[6];
  for (int i = 0; i < 6; ++i) n[i] = own->Value(i) ? own->Value(i)->Number() : 0;
  return {n[0], n[1], n[2], n[3], n[4], n[5]};
}

FloatRect FormObject::Measure() const {
  return Stream() ? PreciseMatrix().Box(Stream()->Dict()->GetRect("BBox")) : FloatRect{};
}

}  // namespace host
