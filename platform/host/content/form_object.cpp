#include "platform/host/content/form_object.h"

#include <utility>

#include "platform/host/content/form.h"
#include "platform/host/content/read_matrix.h"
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

Matrix FormObject::OwnMatrix() const { return Stream() ? ReadMatrix(*Stream()->Dict(), "Matrix") : host::Matrix(); }

FloatRect FormObject::Measure() const {
  return Stream() ? PreciseMatrix().Box(Stream()->Dict()->GetRect("BBox")) : FloatRect{};
}

}  // namespace host
