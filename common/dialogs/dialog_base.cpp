#include "common/dialogs/dialog_base.h"

#include "common/document_access.h"
#include "common/open_files.h"
#include "common/translation.h"
#include "engine/document/document_record.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/resources.h"

namespace accessibility_plugin {

namespace {

constexpr double kScreenShare = 0.95;

/// What `ask` answers; nothing when the active document closes meanwhile.
template <class Ask>
auto WhileDocumentIsOpen(Ask ask) {
  QPD_Document* active = GetActivePdfDocument();
  const lumarch::DocumentReference document(active);
  const auto answer = ask();
  return document.Get() == active ? answer : decltype(answer)();
}

}  // namespace

CDialogBase::CDialogBase(const std::u16string& layout, HWND parent, uint32_t style)
    : Dialog(Kivra::GetUiDirPath(u"Lumarch") + layout, parent, GetDefaultDialogStyle() | style, kScreenShare,
             layout.substr(0, layout.find(u'.'))) {}

int CDialogBase::ShowMessage(const std::u16string& text, MessageButtons buttons, MessageIcon icon) {
  return WhileDocumentIsOpen([&] { return MessageBoxShow(text.c_str(), buttons, icon, u"", nullptr, GetHandle()); });
}

std::u16string CDialogBase::AskForFile(Kivra::FileDialogType type, const std::u16string& name,
                                       const std::u16string& filter) {
  while (true) {
    const std::u16string path =
        WhileDocumentIsOpen([&] { return Kivra::FileDialog(GetWndPtr(), type, {}, name, filter); });
    if (type != Kivra::kSaveFile || !IsInUse(path)) return path;
    if (ShowMessage(Translate(u"IDS_FILE_ERROR"), kButtonsOkCancel, kIconWarning) != kAnswerOk) return {};
  }
}

void CDialogBase::ShowFailure() {
  const std::u16string name = Utf8ToWide(HostBytes(AppGetName));
  ShowMessage(FormatWString(Translate(u"IDS_STR_NO_SAVE").c_str(), name.c_str()));
}

}  // namespace accessibility_plugin
