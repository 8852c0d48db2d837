#include "ui/tags/new_tag_dialog.h"

#include "common/named_values.h"
#include "common/text_pieces.h"
#include "common/translation.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/label.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kTypeBox[] = u"comboBoxType";
constexpr char16_t kTitleField[] = u"lineEditTitle";

std::u16string lastTypeText;

}  // namespace

void CKivDlgTagNew::Fill() {
  auto& types = Get<Kivra::ComboBox>(kTypeBox);
  types.SetEditable(true);
  for (const std::u16string& name : NamedValues::GetTagTypes().names) types.AddItem(name);
  lastTypeText.empty() ? types.SetCurrentIndex(0) : types.SetText(lastTypeText);
  if (mode_ != Mode::kContainer) return;
  SetWindowTitle(Translate(u"IDS_STR_NEW_CONTAINER"));
  Get<Kivra::Edit>(kTitleField).Show(false);
  Get<Kivra::Label>(u"labelTitle").Show(false);
}

bool CKivDlgTagNew::Accept() {
  const std::u16string text = CGeneralUtils::Trim(Get<Kivra::ComboBox>(kTypeBox).GetText());
  if (text.empty() || text.size() > kLongestTagType) {
    ShowMessage(Translate(u"IDS_STR_TAGS_NODE_TOO_LONG"), kButtonOk, kIconWarning);
    return false;
  }
  lastTypeText = text;
  type_ = NamedValues::GetTagTypes().GetValue(text);
  title_ = Get<Kivra::Edit>(kTitleField).GetText();
  return true;
}

}  // namespace accessibility_plugin
