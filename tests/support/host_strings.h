// Host strings that end with their scope, for tests that call operations.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/byte_string.h"
#include "platform/interface/wide_string.h"

namespace test {

// Owns one host string from constructor to destructor. What an operation leaves behind the pointer
// from `Out` is what the destructor destroys, so the caller must not destroy it too.
class Wide {
 public:
  explicit Wide(std::u16string_view text = {})
      : string_(WideStringNewFromText(text.data(), static_cast<int>(text.size()))) {}
  ~Wide() { WideStringDestroy(string_); }
  // A copy would hold the same pointer, and the string would be destroyed twice.
  Wide(const Wide&) = delete;
  Wide& operator=(const Wide&) = delete;

  operator QS_WideString*() const { return string_; }
  /// Where an operation writes its text.
  QS_WideString** Out() { return &string_; }
  // Takes the length from the string itself, so a zero character inside the text does not end it
  // early.
  std::u16string Text() const {
    return {WideStringGetCStr(string_), static_cast<size_t>(WideStringGetLength(string_))};
  }

 private:
  QS_WideString* string_;
};

// The same ownership as in `Wide`, for strings of bytes.
class Bytes {
 public:
  explicit Bytes(std::string_view bytes = {})
      : string_(ByteStringNewFromText(bytes.data(), static_cast<int>(bytes.size()))) {}
  ~Bytes() { ByteStringDestroy(string_); }
  Bytes(const Bytes&) = delete;
  Bytes& operator=(const Bytes&) = delete;

  operator QS_ByteString*() const { return string_; }
  QS_ByteString** Out() { return &string_; }
  std::string Text() const { return {ByteStringGetCStr(string_), static_cast<size_t>(ByteStringGetLength(string_))}; }

 private:
  QS_ByteString* string_;
};

}  // namespace test
