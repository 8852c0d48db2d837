// The files that belong to a structure element, such as the source of a formula.
#pragma once

#include <memory>
#include <string>

#include "platform/interface/types.h"

namespace lumarch {

/// One associated file. A new record has no file specification; it gets one when it is added.
struct TagAFObject {
  std::u16string type;
  /// "URL" when the name is an address; empty for a file.
  std::u16string fileSystem;
  std::u16string fileName;
  std::u16string unicodeFileName;
  /// What the file is to the element, such as "Supplement".
  std::u16string relationship;
  /// Such as "text/plain".
  std::u16string mediaType;
  std::u16string description;
  QPD_Dictionary* fileSpec = nullptr;
};

/// The records of one element, in the order of its "AF" entry. Changes go into the document at once, without undo.
/// Taking a file away leaves it to whatever else in the document refers to it.
class ITagAFMgr {
 public:
  using File = std::shared_ptr<TagAFObject>;

  virtual ~ITagAFMgr() = default;

  /// Reads the records afresh, as new objects.
  virtual void Reload() = 0;
  virtual int GetCount() = 0;
  /// Empty when out of range.
  virtual File GetAt(int index) = 0;

  /// Adds the file to the element. False for a record that has a file specification already.
  virtual bool Add(const File& file) = 0;
  /// Writes what was changed in the record.
  virtual bool UpdateAt(int index) = 0;
  virtual bool RemoveAt(int index) = 0;

  // These work on the file itself. The record must have been added.
  virtual bool EmbedFile(const File& file, QPD_Stream* stream) = 0;
  /// Null when there is none.
  virtual QPD_Stream* GetEmbeddedFile(const File& file) = 0;
  virtual bool RemoveEmbeddedFile(const File& file) = 0;
};

}  // namespace lumarch
