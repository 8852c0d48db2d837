/*
 * Lets the user pick an offered class name or type another, and refuses one that is taken, empty
 * or too long.
 */
#include "ui/properties/add_class_dialog.h"

#include "platform/kivra/combo_box.h"
#include "ui/properties/value_dialog.h"

namespace accessibility_plugin {

void CDlgAddClass::Fill() {
  auto& names = Get<Kivra::ComboBox>(u"comboBoxClass");
  names.SetEditable(true);
  for (const std::u16string& name : offered_) names.AddItem(name);
  // Preselects the first name in the sorted order of the set; an empty set has none to select.
  if (!offered_.empty()) names.SetCurrentIndex(0);
}

bool CDlgAddClass::Accept() {
  name_ = Get<Kivra::ComboBox>(u"comboBoxClass").GetText();
  if (taken_.contains(name_)) return Refuse(u"IDS_STR_DUPLICATE_ATTRCLASS");
  if (name_.empty() || name_.size() > kLongestName) return Refuse(u"IDS_STR_CLASS_NAME_LEN_TIP");
  return true;
}

}  // namespace accessibility_plugin
