// A form XObject where it is painted.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class FormObject final : public QPD_PageObject {
 public:
  /// `form` is the content behind the resource, null where it must not be walked.
  FormObject(StatePtr state, Resource resource, QPD_Form* form);

  PageObjectType Type() const override { return kPageObjectForm; }
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  /// The parsed content, the same for every invocation of one stream. Null when the stream is missing, for a form that
  /// contains itself, and for nesting without end: every walk over objects and their forms comes to its end.
  QPD_Form* Form() const { return form_; }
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
  QPD_Form* form_;
};

}  // namespace host
