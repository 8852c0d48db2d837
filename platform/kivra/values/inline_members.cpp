// The small members of the larger classes that are handed out together with the value types.
#include "platform/kivra/context_menu.h"
#include "platform/kivra/dialog.h"

namespace Kivra {

GUIType BaseGUIObject::Type() const { return type_; }
void BaseGUIObject::SetName(const std::u16string& name) { name_ = name; }

ContextMenuImpl* ContextMenu::GetImpl() const { return static_cast<ContextMenuImpl*>(KIVObject::GetImpl()); }

Dialog::Dialog() : BaseGUIObject(GUIType::kDialog, nullptr) {}
void Dialog::SetStringTable(const std::string& unit) { stringTable_ = unit; }
const std::string& Dialog::GetStringTable() const { return stringTable_; }
bool Dialog::IsModalMode() const { return isModal_; }
void Dialog::SupportPerformanceTest(bool support) { supportsPerformanceTest_ = support; }
bool Dialog::SupportPerformanceTest() const { return supportsPerformanceTest_; }
const std::shared_ptr<DialogImpl>& Dialog::GetImpl() const { return impl_; }

}  // namespace Kivra
