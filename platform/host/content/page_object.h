// One thing that a content stream paints: the common part of text, paths, images, shadings, forms and empty marks.
//
// The list that holds an object owns it, also after it was taken out, until the document closes; so its handle stays
// good. A copy that was never inserted belongs to whoever made it.
#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "platform/host/content/content_mark.h"
#include "platform/host/content/graphics_state.h"
#include "platform/interface/types.h"

struct QPD_PageObject {
  virtual ~QPD_PageObject() = default;

  virtual PageObjectType Type() const = 0;

  /// The list that holds the object; null for a detached one.
  QPD_PageObjectHolder* holder = nullptr;
  /// The number of the object in its list: never 0, never used again, and untouched by edits elsewhere in the list.
  uint64_t position = 0;
  /// The sequences around the object. Change them through `QPD_PageObjectHolder::SetMarks`.
  host::MarkList marks;

  /// The graphics state, never null. Change it through `SetState`.
  host::StatePtr state;
  void SetState(host::StatePtr changed);

  /// The box in the space of the list that holds the object (page space, or form space inside a form), not clipped. All
  /// zero for an object without extent.
  FloatRect Box() const;

  /// Makes a detached copy with state and marks.
  virtual std::unique_ptr<QPD_PageObject> Clone() const = 0;
  /// Takes over what the other object shows and its marks, and keeps its own place. False for another kind of object.
  virtual bool CopyFrom(const QPD_PageObject& other) = 0;
  /// Moves the object, its clip included, by a matrix of the list's space.
  void Transform(const host::Matrix& matrix);

  /// A number for what the object shows. It is equal for copies, and another one after each change.
  uint64_t Look() const { return look_; }
  /// Sets that number for an object that shows again what it once did.
  void SetLook(uint64_t look) { look_ = look; }

  /// True once a list has taken the object over, for as long as the document is open.
  bool IsOwned() const { return isOwned_; }

  /// A number that the process never gives twice.
  static uint64_t NextNumber();

 protected:
  explicit QPD_PageObject(host::StatePtr state) : state(std::move(state)) {}
  QPD_PageObject(const QPD_PageObject& other);
  QPD_PageObject& operator=(const QPD_PageObject& other);

  virtual FloatRect Measure() const = 0;
  /// Call it after every change of what the object shows.
  void Changed();

 private:
  friend struct QPD_PageObjectHolder;

  uint64_t look_ = NextNumber();
  /// The index at which the object probably stands in its list.
  mutable int index_ = 0;
  /// True once a list has taken the object over.
  bool isOwned_ = false;
  mutable bool isMeasured_ = false;
  mutable FloatRect box_;
};

namespace host {

/// The base of a kind of object that is copied as its members are.
template <typename Kind>
class CopiedPageObject : public QPD_PageObject {
 public:
  std::unique_ptr<QPD_PageObject> Clone() const override {
    return std::make_unique<Kind>(static_cast<const Kind&>(*this));
  }
  bool CopyFrom(const QPD_PageObject& other) override {
    const auto* same = dynamic_cast<const Kind*>(&other);
    if (same) static_cast<Kind&>(*this) = *same;
    return same;
  }

 protected:
  explicit CopiedPageObject(StatePtr state) : QPD_PageObject(std::move(state)) {}
};

}  // namespace host
