/*
 * Asks for a new role and the type it maps to, offering PDF's tag types and the roles that the
 * document maps already. Accept turns both entered texts into values through NamedValues first, so
 * its checks and the two getters work with these values and not with the names shown in the list.
 */
#include "ui/properties/add_role_dialog.h"

#include <algorithm>

#include "common/named_values.h"
#include "common/translation.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/label.h"
#include "ui/properties/value_dialog.h"

namespace accessibility_plugin {

void CDlgAddRole::Fill() {
  auto& list = Get<Kivra::ComboBox>(u"comboBoxMapRole");
  list.SetEditable(true);
  const NamedValues types = NamedValues::GetTagTypes();
  for (const std::u16string& name : types.names) list.AddItem(name);
  // An empty entry between the document's own types and those of PDF.
  if (!roles_.empty()) list.AddItem(u"");
  // Leaves out a role whose value is among the tag types, since the loop above has listed it.
  for (const auto& [role, type] : roles_)
    if (types.FindValue(types.GetValue(role)) < 0) list.AddItem(role);
  list.SetCurrentIndex(-1);
}

bool CDlgAddRole::RefuseEmptyField(const char16_t* messageKey, const char16_t* label) {
  std::u16string name = Get<Kivra::Label>(label).GetText();
  // Removes the mark of the label's shortcut key, so that "&Name" appears as "Name" in the
  // message.
  if (const size_t mark = name.find(u'&'); mark != name.npos) name.erase(mark, 1);
  ShowMessage(FormatWString(Translate(messageKey).c_str(), name.c_str()), kButtonOk, kIconWarning);
  return false;
}

bool CDlgAddRole::Accept() {
  const NamedValues types = NamedValues::GetTagTypes();
  role_ = types.GetValue(Get<Kivra::Edit>(u"lineEditNewName").GetText());
  standardType_ = types.GetValue(Get<Kivra::ComboBox>(u"comboBoxMapRole").GetText());
  if (role_.empty()) return RefuseEmptyField(u"IDS_STR_ROLE_NAME_EMPTY_TIP", u"labelNewRoleName");
  if (standardType_.empty()) return RefuseEmptyField(u"IDS_STR_ROLE_MAPPING_EMPTY_TIP", u"labelMapToThisRole");
  if (std::max(role_.size(), standardType_.size()) > kLongestName) return Refuse(u"IDS_STR_ROLE_MAP_NAME_LENTH_LIMIT");
  if (role_ == standardType_) return Refuse(u"ID_STR_ROLE_MAP_SELF");
  const auto known = roles_.find(role_);
  if (known == roles_.end()) return true;
  // The role is mapped already, and the message depends on the target. With Chapter mapped to
  // Sect, entering Chapter and Sect gives the first message, Chapter and Part the second.
  return Refuse(known->second == standardType_ ? u"IDS_STR_EXIST_ROLE_MAPPING" : u"IDS_STR_DUPLICATE_ROLE_ID");
}

}  // namespace accessibility_plugin
