// Values of the file format that lists offer under names in the user's language.
#pragma once

#include <string>
#include <vector>

namespace accessibility_plugin {

/// A name stands for the value at its place.
struct NamedValues {
  static NamedValues GetTagTypes();
  static NamedValues GetLanguages();

  /// The text as it is when it is no name.
  std::u16string GetValue(const std::u16string& text) const;
  /// -1 for a value without a name.
  int FindValue(const std::u16string& value) const;

  std::vector<std::u16string> names;
  std::vector<std::u16string> values;
  /// So do codes of languages.
  bool ignoresCase = false;

 private:
  /// The index in the texts that have both names and values; -1 when it is not there.
  int Find(const std::vector<std::u16string>& texts, const std::u16string& text) const;
};

}  // namespace accessibility_plugin
