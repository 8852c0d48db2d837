// One thing that a content stream paints: the common part of text, paths, images, shadings, forms and empty marks.
//
// The list that holds an object owns it, also after it was taken out, until the document closes; so its handle stays
// good. A copy that was never inserted belongs to whoever made it.
#pragma once

#include <cstdint>
#include <memory>

#include "platform/host/content/content_mark.h"
#include "platform/host/content/graphics_state.h"
#include "platform/interface/types.h"

struct QPD_PageObject {
  virtual ~QPD_PageObject() = default;

  virtual PageObjectType Type() const = 0;

  /// The list that holds the object; null for a detached one.
  QPD_PageObjectHolder* holder = nullptr;
  /// Names the object in its list: never 0, never used again, untouched by edits elsewhere in the list.
  uint64_t position = 0;
  /// Changed through `QPD_PageObjectHolder::SetMarks`.
  host::MarkList marks;
  /// Never null.
  host::StatePtr state;

  /// The box in the space of the list that holds the object (page space, or form space inside a form), not clipped. All
  /// zero for an object without extent.
  virtual FloatRect Box() const = 0;

  /// A detached copy with state and marks.
  virtual std::unique_ptr<QPD_PageObject> Clone() const = 0;
  /// Takes over what the other object shows and its marks, and keeps its own place. False for another kind of object.
  virtual bool CopyFrom(const QPD_PageObject& other) = 0;
  /// Moves the object, its clip included, by a matrix of the list's space.
  virtual void Transform(const host::Matrix& matrix);

 protected:
  QPD_PageObject() = default;
  QPD_PageObject(const QPD_PageObject& other) : marks(other.marks), state(other.state) {}
};
