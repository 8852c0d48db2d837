// Values of the file format that lists offer under names in the user's language.
#pragma once

#include <string>
#include <vector>

namespace accessibility_plugin {

/// Names with their values: each name stands for the value at the same index.
struct NamedValues {
  static NamedValues GetTagTypes();
  static NamedValues GetLanguages();

  /// The value that the text names, or the text itself when it is no name.
  std::u16string GetValue(const std::u16string& text) const;
  /// The index of the value; -1 when it has no name.
  int FindValue(const std::u16string& value) const;

  std::vector<std::u16string> names;
  std::vector<std::u16string> values;
  /// Ignore case when comparing, as language codes do.
  bool ignoresCase = false;

 private:
  /// The index of the text. -1 when it is missing, or when there is no name or no value at that index.
  int Find(const std::vector<std::u16string>& texts, const std::u16string& text) const;
};

}  // namespace accessibility_plugin
