// The user's settings as the plug-in reads and writes them.
//
//   const Preferences checker(kCheckerPreferences);
//   checker.Read(u"bShowDlg", options.showDialog);    // keeps what it holds when nothing is stored
//   checker.Write(u"bShowDlg", options.showDialog);
#pragma once

#include <string>

namespace accessibility_plugin {

inline constexpr char16_t kCheckerPreferences[] = u"Accessibility\\Checker";
inline constexpr char16_t kReportPreferences[] = u"Accessibility\\Checker\\Report";
inline constexpr char16_t kAlternateTextPreferences[] = u"Accessibility\\Alternate Text";
inline constexpr char16_t kTableEditorPreferences[] = u"Accessibility\\Touchup\\TableEditor";
/// The section is stored with two slashes.
inline constexpr char16_t kContentPanelPreferences[] = u"Accessibility//ContentPanel";
inline constexpr char16_t kConversionPreferences[] = u"Braxen";
/// The section that says whether an exported file is opened.
inline constexpr char16_t kViewAfterSavePreferences[] = u"AutoSaveDocs";
/// The editor's own section about who the user is.
inline constexpr char16_t kIdentityPreferences[] = u"Preferences\\Identity";

/// One section of the preferences.
class Preferences {
 public:
  explicit Preferences(const char16_t* section) : section_(section) {}

  // Reads the value. Leaves it as it is when nothing is stored.
  void Read(const char16_t* key, bool& value) const;
  void Read(const char16_t* key, int& value) const;
  void Read(const char16_t* key, std::u16string& value) const;
  /// The stored text; empty when there is none.
  std::u16string ReadText(const char16_t* key) const;

  void Write(const char16_t* key, bool value) const;
  void Write(const char16_t* key, int value) const;
  void Write(const char16_t* key, const std::u16string& value) const;

 private:
  const char16_t* section_;
};

}  // namespace accessibility_plugin
