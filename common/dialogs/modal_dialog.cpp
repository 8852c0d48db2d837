#include "common/dialogs/modal_dialog.h"

#include <vector>

#include "common/document_access.h"
#include "common/translation.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/button_box.h"
#include "platform/kivra/resources.h"

namespace accessibility_plugin {

namespace {

constexpr double kScreenShare = 0.95;
constexpr uint32_t kModalFrame = 1;
constexpr int kConfirmed = 1;
constexpr int kCancelled = 0;

/// The dialogs about a document that wait for the user.
struct OpenDialogs {
  ~OpenDialogs() {
    for (CModalDialog* dialog : dialogs) dialog->Done(kCancelled);
  }
  std::vector<CModalDialog*> dialogs;
};

}  // namespace

CModalDialog::CModalDialog(const std::u16string& layout, HWND parent, const char16_t* buttons)
    : Dialog(Kivra::GetUiDirPath(u"Lumarch") + layout, parent, GetDefaultDialogStyle() | kModalFrame, kScreenShare,
             u""),
      document_(GetActivePdfDocument()),
      buttons_(buttons) {}

bool CModalDialog::Run() {
  if (!document_) return DoModal() == kConfirmed;
  lumarch::DocumentRecord::Of(document_.Get()).Part<OpenDialogs>().dialogs.push_back(this);
  const int result = DoModal();
  if (!document_) return false;
  lumarch::DocumentRecord::Of(document_.Get()).Part<OpenDialogs>().dialogs.pop_back();
  return result == kConfirmed;
}

int CModalDialog::ShowMessage(const std::u16string& text, MessageButtons buttons, MessageIcon icon) {
  const bool isAboutDocument = static_cast<bool>(document_);
  const int answer = MessageBoxShow(text.c_str(), buttons, icon, u"", nullptr, GetHandle());
  return isAboutDocument && !document_ ? 0 : answer;
}

std::u16string CModalDialog::AskForFile(Kivra::FileDialogType type, const std::u16string& name,
                                        const std::u16string& filter) {
  const bool isAboutDocument = static_cast<bool>(document_);
  const std::u16string path = Kivra::FileDialog(GetWndPtr(), type, {}, name, filter);
  return isAboutDocument && !document_ ? std::u16string() : path;
}

void CModalDialog::ShowFailure() {
  const std::u16string name = Utf8ToWide(HostBytes(AppGetName));
  ShowMessage(FormatWString(Translate(u"IDS_STR_NO_SAVE").c_str(), name.c_str()));
}

bool CModalDialog::InitializeControls() {
  Fill();
  const auto& buttons = Get<Kivra::ButtonBox>(buttons_);
  if (const auto ok = buttons.GetButton(Kivra::kOKButton)) {
    ok->clicked.Connect([this] {
      if (Accept()) Done(kConfirmed);
    });
  }
  if (const auto cancel = buttons.GetButton(Kivra::kCancelButton)) {
    cancel->clicked.Connect([this] { Done(kCancelled); });
  }
  return true;
}

}  // namespace accessibility_plugin
