// The user's settings: numbers, texts and blocks of bytes by section and key.
//
// Names are taken literally, whatever characters they hold. Every change is written at once, beside the file that
// stands, which is then replaced. A settings file of one line for each value; a line that cannot be read is passed
// over.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>

namespace host {

class Preferences {
 public:
  using Value = std::variant<int, std::u16string, std::string>;

  /// Reads the file (a real path), which need not exist.
  explicit Preferences(std::string path);

  void Set(std::u16string_view section, std::u16string_view key, Value value);

  /// The stored value; null when nothing of that type is stored.
  template <typename Type>
  const Type* Get(std::u16string_view section, std::u16string_view key) const {
    const auto found = values_.find({std::u16string(section), std::u16string(key)});
    return found == values_.end() ? nullptr : std::get_if<Type>(&found->second);
  }

 private:
  void Load();
  void Save() const;

  std::string path_;
  std::map<std::pair<std::u16string, std::u16string>, Value> values_;
};

}  // namespace host
