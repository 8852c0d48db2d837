#include "common/dialogs/modal_dialog.h"

#include <vector>

#include "common/document_access.h"
#include "common/translation.h"
#include "platform/kivra/button.h"

namespace accessibility_plugin {

namespace {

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

CModalDialog::CModalDialog(const std::u16string& layout, HWND parent)
    : CDialogBase(layout, parent, kModalFrame), document_(GetActivePdfDocument()) {}

bool CModalDialog::Run() {
  if (!document_) return DoModal() == kConfirmed;
  lumarch::DocumentRecord::Of(document_.Get()).Part<OpenDialogs>().dialogs.push_back(this);
  const int result = DoModal();
  if (!document_) return false;
  lumarch::DocumentRecord::Of(document_.Get()).Part<OpenDialogs>().dialogs.pop_back();
  return result == kConfirmed;
}

bool CModalDialog::Refuse(const char16_t* messageKey) {
  ShowMessage(Translate(messageKey), kButtonOk, kIconWarning);
  return false;
}

bool CModalDialog::InitializeControls() {
  if (Kivra::Button* ok = GetDefaultButton()) {
    ok->clicked.Connect([this] {
      if (Accept()) Done(kConfirmed);
    });
  }
  if (Kivra::Button* cancel = GetCancelButton()) cancel->clicked.Connect([this] { Done(kCancelled); });
  Fill();
  return true;
}

}  // namespace accessibility_plugin
