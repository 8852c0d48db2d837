// Makes nodes of the text of objects: much faster than by way of qpdf, which makes an object of its own for every
// value. What is not written by the book is left to qpdf, so that damage is mended in one place.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/host/pdf/object_store.h"

namespace host {

class ValueReader {
 public:
  /// `last` is the highest number of the file.
  ValueReader(std::string_view text, ObjectStore& store, uint32_t last) : text_(text), store_(store), last_(last) {}

  void MoveTo(size_t offset) { at_ = offset; }
  /// The next value; null when it is not sound.
  QPD_Object* Read();
  /// True when a reference led beyond the last object, as `ObjectReader::FoundStray` tells.
  bool FoundStray() const { return foundStray_; }
  // Reads an integer. False when something else comes next.
  bool ReadInteger(uint32_t* number);
  bool ReadWord(std::string_view word);

 private:
  QPD_Object* ReadValue(int depth);
  QPD_Object* ReadArray(int depth);
  QPD_Object* ReadDictionary(int depth);
  QPD_Object* ReadNumber();
  QPD_Object* ReadReference(uint32_t number);
  QPD_Object* ReadString();
  QPD_Object* ReadHexString();
  QPD_Object* ReadNamedValue();
  bool ReadName(Name* name);

  char Next() const { return at_ < text_.size() ? text_[at_] : '\0'; }
  void SkipSpace();
  std::string_view TakeRegular();
  bool Take(std::string_view expected) {
    if (!text_.substr(at_).starts_with(expected)) return false;
    at_ += expected.size();
    return true;
  }

  std::string_view text_;
  size_t at_ = 0;
  ObjectStore& store_;
  uint32_t last_;
  bool foundStray_ = false;
  std::vector<QPD_Object*> elements_;
  std::vector<QPD_Dictionary::Entry> entries_;
};

}  // namespace host
