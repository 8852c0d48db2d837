#include "ui/properties/add_class_dialog.h"

#include "platform/kivra/combo_box.h"
#include "ui/properties/value_input.h"

namespace accessibility_plugin {

void CDlgAddClass::Fill() {
  auto& names = Get<Kivra::ComboBox>(u"comboBoxClass");
  names.SetEditable(true);
  for (const std::u16string& name : offered_) names.AddItem(name);
  if (!offered_.empty()) names.SetCurrentIndex(0);
}

bool CDlgAddClass::Accept() {
  name_ = Get<Kivra::ComboBox>(u"comboBoxClass").GetText();
  ValueProblem problem;
  if (taken_.contains(name_)) {
    problem = {u"IDS_STR_DUPLICATE_ATTRCLASS"};
  } else if (name_.empty() || name_.size() > kLongestName) {
    problem = {u"IDS_STR_CLASS_NAME_LEN_TIP"};
  }
  ShowProblem(GetHandle(), problem);
  return !problem.messageKey;
}

}  // namespace accessibility_plugin
