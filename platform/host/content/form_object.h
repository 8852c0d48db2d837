// A form XObject where it is painted.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class FormObject final : public QPD_PageObject {
 public:
  /// `form` is some content behind the resource, null where it must not be walked.
  FormObject(StatePtr state, Resource resource, QPD_Form* form);

  PageObjectType Type() const override { return kPageObjectForm; }
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  /// The parsed content of this placement; copies of the object share it. Null when the stream is missing, for a form
  /// that contains itself, and for nesting without end: every walk over objects and their forms comes to its end.
  QPD_Form* Form() const;
  /// The same for those who only look: before somebody asks for the content of this placement it may be that of another
  /// one.
  const QPD_Form* Seen() const;
  /// Null as long as nobody has asked for the content of this placement: it is unchanged then.
  QPD_Form* Known() const { return form_; }
  /// Has the same content as the other object, which may be null, until somebody asks for its own.
  void Share(const FormObject* other) { shared_ = other ? other->shared_ : nullptr; }
  /// Paints the stream that the content of this placement stands in now.
  void Follow();
  QPD_Stream* Stream() const;
  const Resource& Name() const { return resource_; }
  /// Form space to the space of the list: the form's own matrix, then the one in force where it is painted.
  FloatMatrix Matrix() const { return PreciseMatrix().Rounded(); }
  host::Matrix PreciseMatrix() const { return OwnMatrix() * state->UserMatrix(); }
  /// The form's "Matrix".
  host::Matrix OwnMatrix() const;

 private:
  /// The form's "BBox" as placed.
  FloatRect Measure() const override;

  Resource resource_;
  QPD_Form* shared_;
  mutable QPD_Form* form_ = nullptr;

  // What the object painted before its form got a stream of its own, to go back to.
  Resource before_;
  uint64_t lookBefore_ = 0;
  uint64_t lookAfter_ = 0;
};

/// Null for any other object.
inline FormObject* AsForm(QPD_PageObject* object) {
  return object->Type() == kPageObjectForm ? static_cast<FormObject*>(object) : nullptr;
}
inline const FormObject* AsForm(const QPD_PageObject* object) { return AsForm(const_cast<QPD_PageObject*>(object)); }

}  // namespace host
