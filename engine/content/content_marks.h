// The marked-content sequences around page objects, as values.
//
// An object lies in a row of sequences, outermost first. Two objects are in one sequence when they have the same item.
// What is changed through a `MarkItem` changes the sequence for all its objects; a copy of the item is a sequence of
// its own, which nobody is in yet. An edit makes the row that an object is to have and gives it to
// `PageContentEdit::SetMarks`.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/interface/content_mark.h"
#include "platform/interface/holders.h"

namespace lumarch {

using ContentMarkHolder = HostHolder<ContentMarkDestroy>;

/// One sequence. Keeps it for as long as somebody has it, also when no object is in it any more.
class MarkItem {
 public:
  MarkItem() = default;
  /// A new sequence. The properties may be null; they stay the caller's.
  MarkItem(const std::string& tag, QPD_Dictionary* properties);
  /// The one at the index of a mark.
  MarkItem(QPD_ContentMark* mark, int index);

  static constexpr char kReversed[] = "ReversedChars";

  /// Null for no sequence.
  QPD_ContentMarkItem* Get() const { return ContentMarkItemRefGetItem(reference_.get()); }
  QPD_ContentMarkItemRef* GetReference() const { return reference_.get(); }
  bool operator==(const MarkItem& other) const { return Get() == other.Get(); }

  std::string GetTag() const;
  /// -1 without one.
  int GetMCID() const;
  /// It shows or hides its content with a layer of the document. Without it hidden content would be seen.
  bool IsLayer() const { return GetTag() == "OC"; }
  /// Its strings show their letters from the last to the first, as those of right-to-left scripts often do.
  bool IsReversed() const { return GetTag() == kReversed; }
  /// Null when there are none.
  QPD_Dictionary* GetProperties() const;

  /// A sequence of its own with the same tag and properties, but for the MCID; -1 means none.
  MarkItem CopyWithMCID(int mcid) const;

  // These change the sequence itself.
  void SetTag(const std::string& tag) const;
  /// An empty text removes the entry.
  void SetText(const char* key, const std::u16string& text) const;
  /// Makes the entry true.
  void SetFlag(const char* key) const;
  /// -1 removes it.
  void SetMCID(int mcid) const;
  /// All of them, which are copied.
  void SetProperties(QPD_Dictionary* properties) const;

 private:
  void ChangeProperties(const std::function<void(QPD_Dictionary*)>& change) const;

  std::shared_ptr<QPD_ContentMarkItemRef> reference_;
};

using MarkItems = std::vector<MarkItem>;

/// New sequences for old ones, while objects are marked anew one by one: those that shared the old one share the new
/// one.
class MarkItemSuccessors {
 public:
  /// `make` is called for the first object.
  template <typename Make>
  const MarkItem& Get(const MarkItem& item, Make make) {
    // The old sequence is kept, so that its handle cannot come back for another one.
    const auto [entry, isNew] = successors_.try_emplace(item.Get(), Pair{item, {}});
    if (isNew) entry->second.successor = make(item);
    return entry->second.successor;
  }

 private:
  struct Pair {
    MarkItem item;
    MarkItem successor;
  };
  std::unordered_map<QPD_ContentMarkItem*, Pair> successors_;
};

/// The sequences around the object, in its own list only: a form's content does not know those around the form.
MarkItems GetMarkItems(QPD_PageObject* object);
/// The MCID of the innermost sequence that has one; -1 when none has.
int GetObjectMCID(QPD_PageObject* object);

// Host marks, for the operations that take one.
ContentMarkHolder MakeContentMark(const MarkItems& items);
/// Acts on the sequences of the object, see content_mark.h.
ContentMarkHolder ReadContentMark(QPD_PageObject* object);

/// The marks that an object has at this moment, for undo.
class KeptMark {
 public:
  explicit KeptMark(QPD_PageObject* object);

  /// Later changes of the sequences leave it alone. An object that gets it is in the same sequences again, which are
  /// then as they were.
  QPD_ContentMark* Get() const { return snapshot_; }

 private:
  ContentMarkHolder snapshot_{ContentMarkCreate()};
  /// Keeps the sequences themselves: objects that come back one by one must find the same ones.
  ContentMarkHolder sequences_;
};

}  // namespace lumarch
