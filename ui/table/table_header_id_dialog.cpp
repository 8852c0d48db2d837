#include "ui/table/table_header_id_dialog.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/kivra/button.h"
#include "platform/kivra/combo_box.h"

namespace accessibility_plugin {

void CKivDlgTableHeaderID::Fill() {
  auto& choice = Get<Kivra::ComboBox>(u"comboBox_HeaderID");
  choice.SetEditable(true);
  for (const std::u16string& id : ids_)
    if (!id.empty() && std::ranges::find(excluded_, id) == excluded_.end()) choice.AddItem(id);
  if (choice.GetCount() > 0) choice.SetCurrentIndex(0);
  SetFocusToCtrl(GetDefaultButton());
}

bool CKivDlgTableHeaderID::Accept() {
  chosenId_ = Get<Kivra::ComboBox>(u"comboBox_HeaderID").GetText();
  if (chosenId_.empty()) return false;
  if (std::ranges::find(ids_, chosenId_) == ids_.end()) ShowMessage(Translate(u"IDS_STR_HEADERID_WARN1"));
  return true;
}

}  // namespace accessibility_plugin
