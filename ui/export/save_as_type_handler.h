// The plug-in's types in the host's Save As.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"
#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// Answers the host, which calls it for as long as the library is loaded. It must be there until then.
class CExport_SaveAsTypeHander {
 public:
  CExport_SaveAsTypeHander();
  CExport_SaveAsTypeHander(const CExport_SaveAsTypeHander&) = delete;
  CExport_SaveAsTypeHander& operator=(const CExport_SaveAsTypeHander&) = delete;

  /// Drops the types. Called when the plug-in is unloaded.
  void Retire() { types_.clear(); }

  const ExportTypeEntry& GetType(lumarch::ExportKind kind) const;

  /// True when the document may be read and carries no sensitivity label.
  static bool CanExportDocument(QN_Document* document);

  // Whether the file is opened after the export; kept between runs.
  static bool GetViewAfterSave(const ExportTypeEntry& type);
  static void SetViewAfterSave(const ExportTypeEntry& type, bool view);

  /// Exports the active document. False when there is no new file.
  bool Execute(const ExportTypeEntry& type, const std::u16string& path);

 private:
  void Register();
  /// The type with that key; null when it is none of the plug-in's.
  const ExportTypeEntry* FindType(std::string_view key) const;
  /// The type whose pattern stands in the filter, such as "(*.txt)|*.txt", whatever the words around it.
  const ExportTypeEntry* FindTypeByPattern(std::string_view filter) const;
  std::u16string GetDisplayText(const ExportTypeEntry& type) const;
  bool ExportToFile(const char* typeKey, const char16_t* path, bool postProcess, bool quiet);

  bool Export(const ExportTypeEntry& type, const std::u16string& path, bool needsSaving);
  /// Saves the document when the user agrees. False when it is not to be exported.
  bool SaveDocument(QN_Document* document);

  std::vector<ExportTypeEntry> types_;
  /// True during an export from the plug-in's own dialog, and while the document is saved for any export.
  bool isExporting_ = false;
};

}  // namespace accessibility_plugin
