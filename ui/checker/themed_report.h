// An HTML report in the colours of the editor's theme.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The report in the colours of the dark theme.
std::u16string MakeDarkReport(std::u16string report);

/// A report file that belongs to the plug-in, so that it may be written anew whenever the theme changes. When somebody
/// else has written a newer report meanwhile, that one is shown.
class ThemedReport {
 public:
  void Open(const std::u16string& path);
  /// Writes the report in the colours of the theme.
  void Apply(bool dark);

  const std::u16string& GetPath() const { return path_; }

 private:
  std::u16string path_;
  std::u16string light_;
  /// The text that this object has last read from the file or written into it.
  std::u16string written_;
};

}  // namespace accessibility_plugin
