// The file types that documents are exported to.
#pragma once

#include <string>
#include <vector>

#include "engine/export/exports.h"

namespace accessibility_plugin {

/// What the file dialog, the host's Save As and the progress bar say of one type.
struct ExportTypeEntry {
  lumarch::ExportKind kind;
  /// The name for the title of the progress bar.
  std::u16string name;
  /// The extension without its dot.
  std::u16string extension;
  /// The text of a file dialog, and behind a line its pattern.
  std::u16string filter;
  /// The filter in UTF-8, by which the host names the type.
  std::string key;
  /// The preference that says whether an exported file is opened.
  const char16_t* viewPreference;
};

std::vector<ExportTypeEntry> MakeExportTypes();

}  // namespace accessibility_plugin
