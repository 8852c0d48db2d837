#include "ui/properties/add_role_dialog.h"

#include <algorithm>

#include "common/named_values.h"
#include "common/standard_tag_types.h"
#include "common/translation.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/combo_box.h"
#include "platform/kivra/edit.h"
#include "platform/kivra/label.h"
#include "ui/properties/value_input.h"

namespace accessibility_plugin {

namespace {

/// The message with the caption of the field that is empty.
std::u16string AskFor(const char16_t* messageKey, const std::u16string& caption) {
  std::u16string name = caption;
  if (const size_t mark = name.find(u'&'); mark != name.npos) name.erase(mark, 1);
  return FormatWString(Translate(messageKey).c_str(), name.c_str());
}

}  // namespace

void CDlgAddRole::Fill() {
  auto& types = Get<Kivra::ComboBox>(u"comboBoxMapRole");
  types.SetEditable(true);
  for (const std::u16string& name : NamedValues::GetTagTypes().names) types.AddItem(name);
  if (!roles_.empty()) types.AddItem(u"");
  const auto& standard = CGeneralUtils::GetStandardTagTypes();
  for (const auto& [role, type] : roles_)
    if (std::ranges::find(standard, role) == standard.end()) types.AddItem(role);
  types.SetCurrentIndex(-1);
}

std::u16string CDlgAddRole::FindProblem() const {
  const auto caption = [this](const char16_t* label) {
    const auto control = GetElement<Kivra::Label>(label);
    return control ? control->GetText() : std::u16string();
  };
  if (role_.empty()) return AskFor(u"IDS_STR_ROLE_NAME_EMPTY_TIP", caption(u"labelNewRoleName"));
  if (standardType_.empty()) return AskFor(u"IDS_STR_ROLE_MAPPING_EMPTY_TIP", caption(u"labelMapToThisRole"));
  if (std::max(role_.size(), standardType_.size()) > kLongestName)
    return Translate(u"IDS_STR_ROLE_MAP_NAME_LENTH_LIMIT");
  if (role_ == standardType_) return Translate(u"ID_STR_ROLE_MAP_SELF");
  const auto known = roles_.find(role_);
  if (known == roles_.end()) return {};
  return Translate(known->second == standardType_ ? u"IDS_STR_EXIST_ROLE_MAPPING" : u"IDS_STR_DUPLICATE_ROLE_ID");
}

bool CDlgAddRole::Accept() {
  const NamedValues types = NamedValues::GetTagTypes();
  role_ = types.GetValue(Get<Kivra::Edit>(u"lineEditNewName").GetText());
  standardType_ = types.GetValue(Get<Kivra::ComboBox>(u"comboBoxMapRole").GetText());
  const std::u16string problem = FindProblem();
  if (!problem.empty()) ShowMessage(problem);
  return problem.empty();
}

}  // namespace accessibility_plugin
