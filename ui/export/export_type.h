// The file types that documents are exported to.
#pragma once

#include <string>
#include <vector>

#include "engine/export/exports.h"

namespace accessibility_plugin {

struct ExportType {
  lumarch::ExportKind kind;
  /// For the title of the progress bar.
  std::u16string name;
  /// Without dot.
  std::u16string extension;
  /// What a file dialog shows, and behind a line its pattern.
  std::u16string filter;
  /// The filter in UTF-8, by which the host names the type.
  std::string key;
  /// The preference that says whether an exported file is opened.
  const char16_t* viewPreference;
};

std::vector<ExportType> MakeExportTypes();

/// The host offers the type: in its File menu, or by the plug-in's own entry.
bool IsOffered(const ExportType& type);

}  // namespace accessibility_plugin
