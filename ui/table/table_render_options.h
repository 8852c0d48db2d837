// How the table editor's overlay looks.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace accessibility_plugin {

/// Colours are decimal texts of Windows RGB values, "-1" for none.
struct CTableRenderOptions {
  std::u16string BorderColor = u"255";
  std::u16string HeaderColor = u"255";
  std::u16string DataColor = u"0";
  std::u16string SelColor = u"14336409";
  bool ShowMultipleSpan = false;
  std::u16string MultipleColor = u"16711680";
  bool ShowType = false;
  std::u16string MissHeaderColor = u"8388863";
  bool ShowMissHeader = true;
};

/// The options of the process, read from the preferences the first time.
std::shared_ptr<CTableRenderOptions> LoadTableRenderOptions();
/// Writes the options into the preferences.
void SaveTableRenderOptions();

inline constexpr char16_t kNoTableColor[] = u"-1";
/// The colour; empty for none, and for a text that is no number.
std::optional<uint32_t> ParseTableColor(const std::u16string& text);

}  // namespace accessibility_plugin
