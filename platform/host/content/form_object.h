// A form XObject where it is painted.
#pragma once

#include "platform/host/content/page_object.h"

namespace host {

class FormObject final : public QPD_PageObject {
 public:
  PageObjectType Type() const override { return kPageObjectForm; }
  /// The form's "BBox" as placed.
  FloatRect Box() const override;
  std::unique_ptr<QPD_PageObject> Clone() const override;
  bool CopyFrom(const QPD_PageObject& other) override;

  /// The parsed content, the same for every invocation of one stream. Null when the stream is missing, for a form that
  /// contains itself, and for nesting without end: every walk over objects and their forms comes to its end.
  QPD_Form* Form() const;
  QPD_Stream* Stream() const;
  /// Form space to the space of the list: the form's own matrix, then the one in force where it is painted.
  FloatMatrix Matrix() const;
};

}  // namespace host
