#include "ui/tags/new_tag_dialog.h"

#include <algorithm>

#include "common/standard_tag_types.h"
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

/// In the order of the standard types.
std::vector<std::u16string> GetDisplayNames() { return CGeneralUtils::SplitText(Translate(u"IDS_STR_TAG_TYPE"), u'|'); }

std::u16string GetTypeOfText(const std::u16string& text) {
  const std::vector<std::u16string> names = GetDisplayNames();
  const auto name = std::ranges::find(names, text);
  const size_t index = name - names.begin();
  const std::vector<std::u16string>& types = CGeneralUtils::GetStandardTagTypes();
  return name != names.end() && index < types.size() ? types[index] : text;
}

}  // namespace

void CKivDlgTagNew::Fill() {
  auto& types = Get<Kivra::ComboBox>(kTypeBox);
  types.SetEditable(true);
  for (const std::u16string& name : GetDisplayNames()) types.AddItem(name);
  lastTypeText.empty() ? types.SetCurrentIndex(0) : types.SetText(lastTypeText);
  if (mode_ != Mode::kContainer) return;
  SetWindowTitle(Translate(u"IDS_STR_NEW_CONTAINER"));
  Get<Kivra::Edit>(kTitleField).Show(false);
  Get<Kivra::Label>(u"labelTitle").Show(false);
}

bool CKivDlgTagNew::Accept() {
  const std::u16string text = Get<Kivra::ComboBox>(kTypeBox).GetText();
  if (text.empty() || text.size() > kLongestTagType) {
    ShowMessage(Translate(u"IDS_STR_TAGS_NODE_TOO_LONG"), kButtonOk, kIconWarning);
    return false;
  }
  lastTypeText = text;
  type_ = GetTypeOfText(text);
  title_ = Get<Kivra::Edit>(kTitleField).GetText();
  return true;
}

}  // namespace accessibility_plugin
