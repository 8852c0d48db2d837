/*
 * Lets the host list and run the plug-in's exports in its Save As, and runs those from the
 * plug-in's own dialog. The constructor makes the types and registers a record of callbacks, with
 * this object as their client data. ExportToFile, for the host, and Execute, for the dialog, meet
 * in Export, which saves if needed, checks the right to export and then writes the file. Once
 * Retire has emptied the types, the callbacks can still be called but find none.
 */
#include "ui/export/save_as_type_handler.h"

#include <algorithm>
#include <utility>

#include "common/dialogs/messages.h"
#include "common/document_access.h"
#include "common/preferences.h"
#include "common/translation.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/document.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/ribbon.h"
#include "platform/interface/string_helpers.h"
#include "platform/windows/shell.h"
#include "ui/export/export_run.h"
#include "ui/export/export_type_enable_table.h"

namespace accessibility_plugin {

using lumarch::ExportKind;

namespace {

void OpenFile(const std::u16string& path) {
  constexpr int kMaximised = 3;
  ShellExecuteW(nullptr, u"open", path.c_str(), nullptr, nullptr, kMaximised);
}

}  // namespace

CExport_SaveAsTypeHander::CExport_SaveAsTypeHander() : types_(MakeExportTypes()) { Register(); }

void CExport_SaveAsTypeHander::Register() {
  // Being static, it can be used by the lambdas below without a capture, so they still convert to
  // plain function pointers.
  static constexpr auto self = [](void* data) { return static_cast<CExport_SaveAsTypeHander*>(data); };
  const SaveAsTypeHandlerRecord record{
      .clientData = this,
      .typeCount = [](void* data) { return static_cast<int64_t>(self(data)->types_.size()); },
      .typeKey = [](void* data, int index, QS_ByteString* out) -> int {
        const std::vector<ExportTypeEntry>& types = self(data)->types_;
        // After Retire each index is out of range. The output is then left alone.
        if (index < 0 || index >= static_cast<int>(types.size())) return 0;
        ByteStringSetText(out, types[index].key.c_str());
        return 1;
      },
      .displayText =
          [](void* data, const char* key, QS_WideString* out) {
            const ExportTypeEntry* type = self(data)->FindType(key);
            // A key that is not the plug-in's gives an empty text, and the call still reports
            // success.
            WideStringSetText(out, type ? self(data)->GetDisplayText(*type).c_str() : u"");
            return 1;
          },
      .extension = [](void* data, const char* key, QS_WideString* out) -> int {
        const ExportTypeEntry* type = self(data)->FindTypeByPattern(key);
        if (type) WideStringSetText(out, type->extension.c_str());
        return type != nullptr;
      },
      .isForeignType = [](void* data, const char* key) -> int { return !self(data)->FindType(key); },
      .isAvailable = [](void* data, const char*) -> int {
        return !self(data)->types_.empty() && AppGetActiveDocument();
      },
      .canExport = [](void* data, void*, QN_Document* document) -> int {
        return !self(data)->types_.empty() && CanExportDocument(document);
      },
      .setViewAfterSave =
          [](void* data, const char* key, uint32_t value) {
            const ExportTypeEntry* type = self(data)->FindType(key);
            if (type) SetViewAfterSave(*type, value);
            // For a foreign key nothing is stored and the answer is true. For the plug-in's own
            // types the answer is the value just set.
            return !type || value != 0;
          },
      .viewAfterSave =
          [](void* data, const char* key) {
            const ExportTypeEntry* type = self(data)->FindType(key);
            return !type || GetViewAfterSave(*type);
          },
      .reserved184 = [](void*) { return true; },
      .settingsSuffix = [](void*) { return u""; },
      .isExporting = [](void* data) { return self(data)->isExporting_; },
      .exportToFile = [](void* data, const char* key, const char16_t* path, uint32_t postProcess,
                         uint32_t quiet) -> int { return self(data)->ExportToFile(key, path, postProcess, quiet); },
      .exportToFileWithMessages = [](void* data, const char* key, const char16_t* path, uint32_t postProcess) -> int {
        return self(data)->ExportToFile(key, path, postProcess, false);
      },
  };
  AppRegisterSaveAsTypeHandler(&record);
}

const ExportTypeEntry* CExport_SaveAsTypeHander::FindType(std::string_view key) const {
  const auto found = std::ranges::find(types_, key, &ExportTypeEntry::key);
  // The pointer leads into types_, so it holds only until Retire clears the list.
  return found == types_.end() ? nullptr : &*found;
}

const ExportTypeEntry* CExport_SaveAsTypeHander::FindTypeByPattern(std::string_view filter) const {
  for (const ExportTypeEntry& type : types_) {
    const std::string pattern = "*." + WideToUtf8(type.extension);
    if (filter.find("(" + pattern + ")|" + pattern) != filter.npos) return &type;
  }
  return nullptr;
}

const ExportTypeEntry& CExport_SaveAsTypeHander::GetType(ExportKind kind) const {
  // The kind must be in the list, so this is not to be called after Retire. The reference leads
  // into types_.
  return *std::ranges::find(types_, kind, &ExportTypeEntry::kind);
}

std::u16string CExport_SaveAsTypeHander::GetDisplayText(const ExportTypeEntry& type) const {
  // A type without text is not offered.
  const bool isEnabled = ExportTypeEnableTable::Instance().IsEnabled(type.kind);
  // ExportToFile uses this as its test too: a type that is disabled, or a document with a
  // sensitivity label, gives an empty text and so no export.
  return isEnabled && !CheckSensitivityLabel(AppGetActiveDocument()) ? type.filter : std::u16string();
}

bool CExport_SaveAsTypeHander::CanExportDocument(QN_Document* document) {
  // The test for null comes first because the others need a document.
  return document && DocumentGetRestrictionState(document) != kRestrictedFromReading &&
         !PDFDocumentIsRestricted(DocumentGetPDFDocument(document)) && !CheckSensitivityLabel(document);
}

bool CExport_SaveAsTypeHander::GetViewAfterSave(const ExportTypeEntry& type) {
  bool view = true;
  Preferences(kViewAfterSavePreferences).Read(type.viewPreference, view);
  return view;
}

void CExport_SaveAsTypeHander::SetViewAfterSave(const ExportTypeEntry& type, bool view) {
  Preferences(kViewAfterSavePreferences).Write(type.viewPreference, view);
}

bool CExport_SaveAsTypeHander::SaveDocument(QN_Document* document) {
  // The document can be closed while the question is shown. This reference is therefore tested
  // before the document is used again, and before the failure message further down.
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  const Message question{.text = Translate(u"IDS_SAVEWARING"), .buttons = kButtonsYesNo, .icon = kIconQuestion};
  const int answer = ShowMessage(question);
  if (!open) return false;
  // The export sees unsaved edits too, so it can do without the user.
  if (answer == kNobodyAnswered) return true;
  // Any other answer than yes ends the export, not just the saving.
  if (answer != kAnswerYes) return false;
  // Execute has already set the flag, ExportToFile has not. Putting the old value back keeps it
  // true for the rest of an export from Execute, and returns it to false for one from
  // ExportToFile.
  const bool wasExporting = std::exchange(isExporting_, true);
  DocumentPrepareSave(document, 0);
  const bool isSaved = DocumentSave(document, 0, 0, 0, 1);
  isExporting_ = wasExporting;
  if (isSaved) {
    DocumentNotifySaved(document);
  } else if (open) {
    ShowMessage({.text = Translate(u"IDS_STR_SAVE_FAILED"), .icon = kIconWarning});
  }
  return isSaved;
}

bool CExport_SaveAsTypeHander::Export(const ExportTypeEntry& type, const std::u16string& path, bool needsSaving) {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return false;
  DocumentPrepareForExport(document, 0, 0);
  // Each step runs only if the one before it succeeded, so a declined or failed save means that no
  // right is checked and no file is written.
  return (!needsSaving || SaveDocument(document)) && CheckExportRight(document) && RunExport(type, path);
}

bool CExport_SaveAsTypeHander::Execute(const ExportTypeEntry& type, const std::u16string& path) {
  QN_Document* document = AppGetActiveDocument();
  // An untitled document counts as unsaved even without edits, provided that it can be saved.
  const bool isUnsaved = DocumentIsModified(document) || (DocumentIsUntitled(document) && DocumentCanBeSaved(document));
  isExporting_ = true;
  // Only XML asks for saving here. Accessible text is exported with the unsaved edits, and without
  // a question.
  const bool isDone = Export(type, path, type.kind == ExportKind::kXml && isUnsaved);
  isExporting_ = false;
  if (isDone && GetViewAfterSave(type)) OpenFile(path);
  return isDone;
}

bool CExport_SaveAsTypeHander::ExportToFile(const char* typeKey, const char16_t* path, bool postProcess, bool quiet) {
  const ExportTypeEntry* type = FindType(typeKey);
  if (!type || GetDisplayText(*type).empty()) return false;
  // Stays in force until the method returns, so it covers the saving, the export and the
  // processing afterwards.
  const UnattendedScope scope(quiet);
  // Unlike in Execute, both types ask for saving when the document is modified, and an untitled
  // document without edits does not. The processing runs only on a finished export, and its
  // failure makes the whole call fail, although the file has been written by then.
  const bool isDone = Export(*type, path, DocumentIsModified(AppGetActiveDocument())) &&
                      (!postProcess || AppExtProcessExportedFile(path));
  // A quiet export does not open its file, whatever the preference says.
  if (isDone && !quiet && GetViewAfterSave(*type)) OpenFile(path);
  RibbonBarUpdate(AppGetRibbonBar(0));
  return isDone;
}

}  // namespace accessibility_plugin
