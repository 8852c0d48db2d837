// What this build leaves out of the checker. The commands behind it are disabled; its panels are listed without a view.
#include "ui/checker/alternate_text.h"
#include "ui/checker/check_options.h"
#include "ui/checker/check_panel.h"

namespace accessibility_plugin {

std::unique_ptr<CKivDlgCheckOption> CreateCheckOptions(QN_Window*, ActionParameters&) { return nullptr; }

bool HasSetAlternateText() { return false; }
AltTextResult RunSetAlternateText(QPD_Document*, const AltTextActionParams*) { return AltTextResult::kNoTags; }
bool EditDefaultAltText(QN_Window*, std::u16string&) { return false; }

bool CCheckPanelToolHandler::Register() {
  RegisterWithoutView("ShowHideAccChecker");
  return true;
}
CCheckPanelView* CCheckPanelToolHandler::GetViewOfDocument(QN_Document*, bool) { return nullptr; }

}  // namespace accessibility_plugin
