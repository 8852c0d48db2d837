// Names and dictionary keys of PDF objects, each spelling stored once.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_set>

namespace host {

/// The bytes of a name, without slash. It points into the table that made it, which must outlive it.
class Name {
 public:
  Name();

  operator std::string_view() const { return *bytes_; }

  friend bool operator==(Name name, std::string_view bytes) { return *name.bytes_ == bytes; }

 private:
  friend class NameTable;
  explicit Name(const std::string* bytes) : bytes_(bytes) {}

  const std::string* bytes_;
};

class NameTable {
 public:
  /// The table for objects that belong to no document. It lives as long as the process.
  static NameTable& Shared();

  Name Intern(std::string_view bytes);

 private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  std::unordered_set<std::string, Hash, std::equal_to<>> names_;
};

}  // namespace host
