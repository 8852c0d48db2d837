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

/// One marked-content sequence. It lasts as long as somebody has it, even when no object is in it any more.
class MarkItem {
 public:
  MarkItem() = default;
  /// A new sequence. The properties may be null; they stay the caller's.
  MarkItem(const std::string& tag, QPD_Dictionary* properties);
  /// The sequence at that index of a mark.
  MarkItem(QPD_ContentMark* mark, int index);

  static constexpr char kReversed[] = "ReversedChars";

  /// Null when this stands for no sequence.
  QPD_ContentMarkItem* Get() const { return ContentMarkItemRefGetItem(reference_.get()); }
  QPD_ContentMarkItemRef* GetReference() const { return reference_.get(); }
  bool operator==(const MarkItem& other) const { return Get() == other.Get(); }

  std::string GetTag() const;
  /// -1 without one.
  int GetMCID() const;
  /// Whether the sequence shows or hides its content with a layer of the document. Without it hidden content would be
  /// seen.
  bool IsLayer() const { return GetTag() == "OC"; }
  /// Whether the strings in it show their letters from the last to the first, as those of right-to-left scripts often
  /// do.
  bool IsReversed() const { return GetTag() == kReversed; }
  /// Null when there are none.
  QPD_Dictionary* GetProperties() const;

  /// Returns a new sequence with the same tag and properties, but with this MCID; -1 means none.
  MarkItem CopyWithMCID(int mcid) const;

  // These change the sequence itself.
  void SetTag(const std::string& tag) const;
  /// An empty text removes the entry.
  void SetText(const char* key, const std::u16string& text) const;
  /// Makes the entry true.
  void SetFlag(const char* key) const;
  /// -1 removes it.
  void SetMCID(int mcid) const;
  /// Replaces all properties by a copy of these.
  void SetProperties(QPD_Dictionary* properties) const;

 private:
  void ChangeProperties(const std::function<void(QPD_Dictionary*)>& change) const;

  std::shared_ptr<QPD_ContentMarkItemRef> reference_;
};

using MarkItems = std::vector<MarkItem>;

/// The new sequences that take the place of old ones while objects are marked anew, one by one. Objects that shared an
/// old sequence share the new one.
class MarkItemSuccessors {
 public:
  /// Returns the new sequence for the old one. `make` makes it when it is first asked for.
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

/// Returns the sequences around the object, in its own list only: the content of a form doesn't know those around the
/// form.
MarkItems GetMarkItems(QPD_PageObject* object);
/// Returns the MCID of the innermost sequence that has one; -1 when none has.
int GetObjectMCID(QPD_PageObject* object);

// These make marks of the host, for its operations that take one.
ContentMarkHolder MakeContentMark(const MarkItems& items);
/// Returns a mark that acts on the sequences of the object, see content_mark.h.
ContentMarkHolder ReadContentMark(QPD_PageObject* object);

/// The marks that an object has at this moment, for undo.
class KeptMark {
 public:
  explicit KeptMark(QPD_PageObject* object);

  /// Later changes of the sequences don't change this mark. An object that gets it is in the same sequences again, and
  /// they say what they said then.
  QPD_ContentMark* Get() const { return snapshot_; }

 private:
  ContentMarkHolder snapshot_{ContentMarkCreate()};
  /// Keeps the sequences themselves: objects that come back one by one must find the same ones.
  ContentMarkHolder sequences_;
};

}  // namespace lumarch
