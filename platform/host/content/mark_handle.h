// The marks of an object as the plug-in holds them.
//
// A mark that was read from an object with its live sequences acts on them: taking a sequence out takes it off all its
// objects. Everything else, and every edit once the mark has a list of its own, reaches an object only when the mark is
// given to it.
#pragma once

#include <memory>
#include <string_view>

#include "platform/host/content/content_mark.h"
#include "platform/host/content/page_object.h"

struct QPD_ContentMark {
  /// False for a new mark and for one that was read from an object without marks.
  bool HasList() const { return hasList_; }
  const host::MarkItems& Items() const { return items_; }
  /// Null out of range.
  host::MarkItem At(int index) const;

  /// Takes the live sequences of the object.
  void Read(const QPD_PageObject& object);
  /// Takes the sequences as they are now; with `writable` private copies, which may be edited.
  void ReadCopy(const QPD_PageObject& object, bool writable);
  /// Gives the object these sequences.
  void GiveTo(QPD_PageObject* object) const;

  /// Lets go of the object that the mark was read from.
  void Detach() { source_ = nullptr; }
  void Clear();
  void SetItems(host::MarkItems items);
  void Append(host::MarkItem item);
  /// The item at the index, after everybody else who has it got another one. Null out of range.
  host::MarkItem MakePrivate(int index);
  void RemoveAt(int index);
  void Remove(std::string_view tag);
  void RemoveMcids();

 private:
  bool hasList_ = false;
  host::MarkItems items_;
  /// The object whose sequences are edited in place.
  const QPD_PageObject* source_ = nullptr;
};

/// A reference to one sequence.
struct QPD_ContentMarkItemRef {
  host::MarkItem item;
};
