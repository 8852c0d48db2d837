// An HTML report in the colours of the editor's theme.
#pragma once

#include <string>

namespace accessibility_plugin {

/// The same page for a dark theme.
std::u16string MakeDarkReport(std::u16string report);

/// A report file that belongs to the plug-in, so that it may be written anew whenever the theme changes. When somebody
/// else has written a newer report meanwhile, that one is taken up.
class ThemedReport {
 public:
  void Open(const std::u16string& path);
  /// Puts the page into the file as the theme wants it.
  void Apply(bool dark);

  const std::u16string& GetPath() const { return path_; }

 private:
  std::u16string path_;
  std::u16string light_;
  /// What the file holds as far as this object knows.
  std::u16string written_;
};

}  // namespace accessibility_plugin
