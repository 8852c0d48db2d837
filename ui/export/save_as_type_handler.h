// The plug-in's types in the host's Save As.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/records.h"
#include "ui/export/export_type.h"

namespace accessibility_plugin {

/// Registered with the host, which calls it for as long as the library is loaded: it must be there until then.
class CExport_SaveAsTypeHander {
 public:
  CExport_SaveAsTypeHander();
  CExport_SaveAsTypeHander(const CExport_SaveAsTypeHander&) = delete;
  CExport_SaveAsTypeHander& operator=(const CExport_SaveAsTypeHander&) = delete;

  /// The plug-in is unloaded: there are no types any more.
  void Retire() { types_.clear(); }

  const ExportTypeEntry& GetType(lumarch::ExportKind kind) const;

  /// The document may be read and carries no sensitivity label.
  static bool CanExportDocument(QN_Document* document);

  // Whether the file is opened after the export; kept between runs.
  static bool GetViewAfterSave(const ExportTypeEntry& type);
  static void SetViewAfterSave(const ExportTypeEntry& type, bool view);

  /// Exports the active document. False when there is no new file.
  bool Execute(const ExportTypeEntry& type, const std::u16string& path);

 private:
  void Register();
  /// Null for a type of somebody else.
  const ExportTypeEntry* FindType(std::string_view key) const;
  /// The same for a filter in any words, by its "(*.txt)|*.txt".
  const ExportTypeEntry* FindTypeByPattern(std::string_view filter) const;
  std::u16string GetDisplayText(const ExportTypeEntry& type) const;
  bool ExportToFile(const char* typeKey, const char16_t* path, bool postProcess, bool quiet);

  bool Export(const ExportTypeEntry& type, const std::u16string& path, bool needsSaving);
  /// Saves the document when the user agrees. False when it shall not be exported.
  bool SaveDocument(QN_Document* document);

  std::vector<ExportTypeEntry> types_;
  /// During an export from the plug-in's own dialog, and while the document is saved for any export.
  bool isExporting_ = false;
};

}  // namespace accessibility_plugin
