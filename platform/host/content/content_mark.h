// One marked-content sequence of a content stream, BDC ... EMC or BMC ... EMC.
//
// All objects inside a sequence share its item, and equal items mean "the same sequence". Two neighbouring sequences
// with equal tag and properties are two items. Editing an item, or the dictionary that it lends, changes the sequence
// for all its objects.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/content_bytes.h"
#include "platform/interface/types.h"

namespace host {
class ContentLexer;
}

struct QPD_ContentMarkItem : std::enable_shared_from_this<QPD_ContentMarkItem> {
  enum ParameterType { kNone = 0, kNamed = 1, kInline = 3 };

  explicit QPD_ContentMarkItem(std::string tag = {});
  /// Makes a sequence of the structure.
  QPD_ContentMarkItem(std::string tag, int mcid);
  /// Makes a sequence whose properties stand in the resources.
  QPD_ContentMarkItem(std::string tag, std::string name, QPD_Dictionary* list);
  /// Makes the sequence that the operator at the lexer (BMC or BDC) begins.
  QPD_ContentMarkItem(const host::ContentLexer& lexer, const std::shared_ptr<const std::string>& content,
                      QPD_Dictionary* resources);
  ~QPD_ContentMarkItem();
  QPD_ContentMarkItem(const QPD_ContentMarkItem&) = delete;
  QPD_ContentMarkItem& operator=(const QPD_ContentMarkItem&) = delete;

  std::string tag;

  ParameterType Parameters() const { return parameters_; }
  /// The name of a named property list in the resources.
  const std::string& Name() const { return name_; }
  /// The property dictionary, null when there is none. A named one stands in the resources, where other sequences may
  /// share it.
  QPD_Dictionary* Properties() const;
  /// The "MCID" of the properties, -1 when there is none.
  int Mcid() const;

  /// Gives the sequence a property dictionary of its own, a copy of the given one; null takes the properties away.
  void SetProperties(QPD_Dictionary* properties);
  /// True for a sequence with "ActualText".
  bool ReplacesText() const;
  /// True for inline properties that no content stream can hold.
  bool HasReferences() const;
  /// Notes that the properties stand in the resources under that name, where the caller has put them.
  void KeepInResources(std::string name);

  /// Takes over tag and properties of another sequence.
  void Take(const QPD_ContentMarkItem& other);
  /// An independent sequence with the same tag and properties.
  std::shared_ptr<QPD_ContentMarkItem> Copy() const;
  /// The sequence that stands for this one in the content of a list. That is itself where it belongs, and otherwise one
  /// with the same tag and properties, which is the same for all that ask until either is edited.
  std::shared_ptr<QPD_ContentMarkItem> ForList(uint64_t list);
  /// The sequence as it is now, which later edits leave alone. Everyone who asks gets the same one until an edit.
  std::shared_ptr<QPD_ContentMarkItem> Snapshot();
  /// The sequence that a snapshot was taken from, with tag and properties as they were then. For any other item, the
  /// item itself.
  std::shared_ptr<QPD_ContentMarkItem> Revive();

  bool HasSameContent(const QPD_ContentMarkItem& other) const;
  /// True when both have the same tag and properties. These may be named in one and inline in the other.
  bool SaysTheSame(const QPD_ContentMarkItem& other) const;
  /// Changes when the sequence is edited, and comes back when the edit is undone.
  uint64_t Fingerprint() const;
  /// The time when the properties of any sequence of a list were last replaced, as `QPD_PageObject::NextNumber` counts.
  static uint64_t LastEdit() { return lastEdit_; }

  /// Appends the operator that begins the sequence: BDC, or BMC when there are no properties.
  void AppendOperator(std::string* out) const;

 private:
  /// True while the properties are those that were read.
  bool IsAsRead() const;
  void SetOwn(const QPD_Dictionary* entries);
  std::shared_ptr<QPD_ContentMarkItem> Duplicate(bool isSnapshot) const;

  void NoteEdit() const;

  static inline uint64_t lastEdit_ = 0;
  ParameterType parameters_ = kNone;
  std::string name_;
  /// The named property list in the resources.
  QPD_Dictionary* list_ = nullptr;
  /// The inline dictionary as it was read; `own_` is made from it when somebody asks.
  host::ContentBytes source_;
  int readMcid_ = -1;
  mutable size_t readHash_ = 0;
  /// The inline dictionary. Whoever has its handle may keep it as long as the sequence, so it is never replaced.
  mutable QPD_Dictionary* own_ = nullptr;

  std::shared_ptr<QPD_ContentMarkItem> snapshot_;
  /// A snapshot preserves the entries of a named list in a dictionary of its own.
  bool isSnapshot_ = false;
  std::weak_ptr<QPD_ContentMarkItem> original_;

  /// The list that the sequence belongs to; 0 before an object with it is in one.
  uint64_t home_ = 0;
  /// The items that stand for this one in other lists. It is their original.
  std::vector<std::shared_ptr<QPD_ContentMarkItem>> counterparts_;
};

namespace host {

using MarkItem = std::shared_ptr<QPD_ContentMarkItem>;
using MarkItems = std::vector<MarkItem>;
/// The sequences around an object, outermost first. Null for an object without marks. Shared between objects and never
/// changed in place.
using MarkList = std::shared_ptr<const MarkItems>;

/// The MCID of the innermost item that has one, -1 when none has.
int McidOf(const MarkList& marks);
bool HasTag(const MarkList& marks, std::string_view tag);
/// The outermost sequence that says something else than what is shown; null without one.
MarkItem ReplacementOf(const MarkList& marks);
/// True when both nest the same tags with the same properties, be it in the same sequences or not.
bool HaveSameContent(const MarkList& a, const MarkList& b);

}  // namespace host
