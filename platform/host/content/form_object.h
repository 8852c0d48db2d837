// A form XObject where it is painted.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class FormObject final : public QPD_PageObject {
 public:
  /// `form` is a form with the content of the resource; null when it must not be walked.
  FormObject(StatePtr state, Resource resource, QPD_Form* form);

  PageObjectType Type() const override { return kPageObjectForm; }
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  /// The parsed content of this placement; copies of the object share it. Null when the stream is missing, for a form
  /// that contains itself, and for nesting without end: every walk over objects and their forms comes to its end.
  QPD_Form* Form() const;
  /// The content as it looks, for code that does not change it. Until somebody asks for that of this placement, it may
  /// be the content of another one.
  const QPD_Form* Seen() const;
  /// The content of this placement; null when nobody has asked for it yet, so that it is unchanged.
  QPD_Form* Known() const { return form_; }
  /// Gives this placement the content of the other one, which may be null, until somebody asks for its own.
  void Share(const FormObject* other) { shared_ = other ? other->shared_ : nullptr; }
  /// Makes the object paint the stream in which the content of this placement stands now.
  void Follow();
  QPD_Stream* Stream() const;
  const Resource& Name() const { return resource_; }
  /// The matrix from form space to the space of the list: the form's own one, then the one in force where it is
  /// painted.
  FloatMatrix Matrix() const { return PreciseMatrix().Rounded(); }
  host::Matrix PreciseMatrix() const { return OwnMatrix() * state->UserMatrix(); }
  /// The form's "Matrix".
  host::Matrix OwnMatrix() const;

 private:
  /// The box of the form's "BBox" in its place.
  FloatRect Measure() const override;

  Resource resource_;
  QPD_Form* shared_;
  mutable QPD_Form* form_ = nullptr;

  // The stream that the object painted before its form got its own, to go back to.
  Resource before_;
  uint64_t lookBefore_ = 0;
  uint64_t lookAfter_ = 0;
};

/// The object as a form; null for any other object.
inline FormObject* AsForm(QPD_PageObject* object) {
  return object->Type() == kPageObjectForm ? static_cast<FormObject*>(object) : nullptr;
}
inline const FormObject* AsForm(const QPD_PageObject* object) { return AsForm(const_cast<QPD_PageObject*>(object)); }

}  // namespace host
