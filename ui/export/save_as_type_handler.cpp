#include "ui/export/save_as_type_handler.h"

#include <algorithm>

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
  static constexpr auto self = [](void* data) { return static_cast<CExport_SaveAsTypeHander*>(data); };
  const SaveAsTypeHandlerRecord record{
      .clientData = this,
      .typeCount = [](void* data) { return static_cast<int64_t>(self(data)->types_.size()); },
      .typeKey = [](void* data, int index, QS_ByteString* out) -> int {
        const std::vector<ExportType>& types = self(data)->types_;
        if (index < 0 || index >= static_cast<int>(types.size())) return 0;
        ByteStringSetText(out, types[index].key.c_str());
        return 1;
      },
      .displayText =
          [](void* data, const char* key, QS_WideString* out) {
            const ExportType* type = self(data)->FindType(key);
            WideStringSetText(out, type ? self(data)->GetDisplayText(*type).c_str() : u"");
            return 1;
          },
      .extension = [](void* data, const char* key, QS_WideString* out) -> int {
        const ExportType* type = self(data)->FindType(key);
        if (type) WideStringSetText(out, type->extension.c_str());
        return type != nullptr;
      },
      .isForeignType = [](void* data, const char* key) -> int { return !self(data)->FindType(key); },
      .isAvailable = [](void*, const char*) -> int { return AppGetActiveDocument() != nullptr; },
      .canExport = [](void*, void*, QN_Document* document) -> int { return CanExportDocument(document); },
      .setViewAfterSave =
          [](void* data, const char* key, uint32_t value) {
            if (const ExportType* type = self(data)->FindType(key)) SetViewAfterSave(*type, value);
            return value != 0;
          },
      .viewAfterSave =
          [](void* data, const char* key) {
            const ExportType* type = self(data)->FindType(key);
            return !type || GetViewAfterSave(*type);
          },
      .reserved184 = [](void*) { return true; },
      .settingsSuffix = [](void*) { return u""; },
      .isExporting = [](void* data) { return self(data)->isSaving_; },
      .exportToFile = [](void* data, const char* key, const char16_t* path, uint32_t postProcess,
                         uint32_t quiet) { return self(data)->ExportToFile(key, path, postProcess, quiet); },
      .exportToFileWithMessages =
          [](void* data, const char* key, const char16_t* path, uint32_t postProcess) {
            return self(data)->ExportToFile(key, path, postProcess, false);
          },
  };
  AppRegisterSaveAsTypeHandler(&record);
}

const ExportType* CExport_SaveAsTypeHander::FindType(std::string_view key) const {
  const auto found = std::ranges::find(types_, key, &ExportType::key);
  return found == types_.end() ? nullptr : &*found;
}

const ExportType& CExport_SaveAsTypeHander::GetType(ExportKind kind) const {
  return *std::ranges::find(types_, kind, &ExportType::kind);
}

std::u16string CExport_SaveAsTypeHander::GetDisplayText(const ExportType& type) const {
  // A type without text is not offered.
  return IsOffered(type) && !HasSensitivityLabel(AppGetActiveDocument()) ? type.filter : std::u16string();
}

bool CExport_SaveAsTypeHander::CanExportDocument(QN_Document* document) {
  return document && DocumentGetRestrictionState(document) != kRestrictedFromReading &&
         !PDFDocumentIsRestricted(DocumentGetPDFDocument(document)) && !HasSensitivityLabel(document);
}

bool CExport_SaveAsTypeHander::GetViewAfterSave(const ExportType& type) {
  bool view = true;
  Preferences(kViewAfterSavePreferences).Read(type.viewPreference, view);
  return view;
}

void CExport_SaveAsTypeHander::SetViewAfterSave(const ExportType& type, bool view) {
  Preferences(kViewAfterSavePreferences).Write(type.viewPreference, view);
}

bool CExport_SaveAsTypeHander::SaveDocument(QN_Document* document) {
  const lumarch::DocumentReference open(DocumentGetPDFDocument(document));
  const Message question{.text = Translate(u"IDS_SAVEWARING"), .buttons = kButtonsYesNo, .icon = kIconQuestion};
  if (ShowMessage(question) != kAnswerYes || !open) return false;
  isSaving_ = true;
  DocumentPrepareSave(document, 0);
  const bool isSaved = DocumentSave(document, 0, 0, 0, 1);
  isSaving_ = false;
  if (isSaved) DocumentNotifySaved(document);
  return isSaved;
}

CExport_SaveAsTypeHander::Outcome CExport_SaveAsTypeHander::Export(const ExportType& type, const std::u16string& path,
                                                                   bool needsSaving) {
  QN_Document* document = AppGetActiveDocument();
  if (!document) return Outcome::kRefused;
  DocumentPrepareForExport(document, 0, 0);
  if (needsSaving && !SaveDocument(document)) return Outcome::kRefused;
  if (DocumentCheckPermission(document, 1, 1, 0) != 0) {
    ShowMessage({.text = Translate(u"IDS_WARNING_NOPERMISSION")});
    return Outcome::kRefused;
  }
  return RunExport(type, path) ? Outcome::kDone : Outcome::kFailed;
}

bool CExport_SaveAsTypeHander::Execute(const ExportType& type, const std::u16string& path) {
  QN_Document* document = AppGetActiveDocument();
  const bool isUnsaved = DocumentIsModified(document) || (DocumentIsUntitled(document) && DocumentCanBeSaved(document));
  if (Export(type, path, type.kind == ExportKind::kXml && isUnsaved) != Outcome::kDone) return false;
  if (GetViewAfterSave(type)) OpenFile(path);
  return true;
}

int CExport_SaveAsTypeHander::ExportToFile(const char* typeKey, const char16_t* path, bool postProcess, bool quiet) {
  const ExportType* type = FindType(typeKey);
  if (!type || GetDisplayText(*type).empty()) return 0;
  Outcome outcome = Export(*type, path, DocumentIsModified(AppGetActiveDocument()));
  if (outcome == Outcome::kDone && postProcess && !AppExtProcessExportedFile(path)) outcome = Outcome::kFailed;
  if (outcome == Outcome::kDone && !quiet && GetViewAfterSave(*type)) OpenFile(path);
  RibbonBarUpdate(AppGetRibbonBar(0));
  // For the host a refusal is dealt with: the user knows of it.
  return outcome != Outcome::kFailed;
}

}  // namespace accessibility_plugin
