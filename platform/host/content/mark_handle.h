// The marks of an object as the plug-in holds them.
//
// The items of a mark that was read from an object are its live sequences. Which items the mark has reaches an object
// only when the mark is given to it.
#pragma once

#include <memory>

#include "platform/host/content/content_mark.h"
#include "platform/host/content/page_object.h"

struct QPD_ContentMark {
  const host::MarkItems& Items() const { return items_; }
  /// The sequence at the index; null out of range.
  host::MarkItem At(int index) const;

  /// Takes the live sequences of the object.
  void Read(const QPD_PageObject& object);
  /// Takes the sequences as they are now; with `writable` private copies, which may be edited.
  void ReadCopy(const QPD_PageObject& object, bool writable);
  /// Gives the object these sequences.
  void GiveTo(QPD_PageObject* object) const;

  void Clear() { items_.clear(); }
  void Append(host::MarkItem item);

 private:
  host::MarkItems items_;
};

/// A reference to one sequence.
struct QPD_ContentMarkItemRef {
  host::MarkItem item;
};
