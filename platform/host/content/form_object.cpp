#include "platform/host/content/form_object.h"

#include <utility>

#include "platform/host/content/form.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/read_matrix.h"
#include "platform/host/pdf/object.h"

namespace host {

FormObject::FormObject(StatePtr state, Resource resource, QPD_Form* form)
    : QPD_PageObject(std::move(state)), resource_(std::move(resource)), shared_(form) {}

std::unique_ptr<QPD_PageObject> FormObject::Clone() const {
  // The form is found now, or each copy would make itself a list that the document then keeps.
  Form();
  return std::make_unique<FormObject>(*this);
}

bool FormObject::CopyFrom(const QPD_PageObject& other) {
  const auto* form = AsForm(&other);
  if (!form || (holder && form->Form() && form->Form()->Paints(holder))) return false;
  *this = *form;
  return true;
}

QPD_Form* FormObject::Form() const {
  if (!form_ && shared_ && Stream()) form_ = shared_->Document()->Part<PageContents>().PlaceForm(Stream(), *shared_);
  // Only an object in a live list is remembered: a copy on a caller's own page, or in another document, does not live
  // as long as the form.
  if (form_ && form_->painting != this && form_->Document()->Part<PageContents>().IsLive(holder))
    form_->painting = this;
  return form_;
}

const QPD_Form* FormObject::Seen() const {
  const bool isAsRead = !form_ && shared_ && shared_->Stream() == Stream() && !shared_->IsChanged();
  return isAsRead ? shared_ : Form();
}

void FormObject::Follow() {
  if (!form_ || form_->Stream() == Stream()) return;
  const bool goesBack = form_->Stream() == before_.value && Look() == lookAfter_;
  if (goesBack) {
    resource_ = before_;
    return SetLook(lookBefore_);
  }
  before_ = resource_;
  lookBefore_ = Look();
  resource_.value = form_->Stream();
  Changed();
  lookAfter_ = Look();
}

QPD_Stream* FormObject::Stream() const { return resource_.value ? resource_.value->Stream() : nullptr; }

Matrix FormObject::OwnMatrix() const { return Stream() ? ReadMatrix(*Stream()->Dict(), "Matrix") : host::Matrix(); }

FloatRect FormObject::Measure() const {
  return Stream() ? PreciseMatrix().Box(Stream()->Dict()->GetRect("BBox")) : FloatRect{};
}

}  // namespace host
