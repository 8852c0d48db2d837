#include "ui/properties/edit_dictionary_dialog.h"

#include "common/dialogs/messages.h"
#include "common/panels/tree_items.h"
#include "common/theme/themed_bitmap.h"
#include "common/translation.h"
#include "platform/kivra/button_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/windows/user.h"
#include "ui/properties/add_entry_dialog.h"
#include "ui/properties/value_editor_dialog.h"

namespace accessibility_plugin {

namespace {

Kivra::Image LoadWarningIcon() {
  const int size = static_cast<int>(KivraUtils::GetScaleFactor() * 16.0);
  const BitmapHolder bitmap = LoadThemedBitmap(u"Dialog_accessibility_warning_16", size, size, nullptr, {});
  return Kivra::Image(bitmap, size, size);
}

}  // namespace

void CDlgEditDictionary::Fill() {
  ShowTexts();
  root_ = MakeRoot();
  Kivra::TreeView& tree = Tree();
  const Kivra::TreeItem top = tree.InsertItem(Translate(GetTexts().root), nullptr, Kivra::kLastChild, root_);
  InsertKids(top);
  tree.expanded.Connect([this](Kivra::TreeItem item) {
    // One level ahead of what is shown, so that the user sees what can be expanded.
    for (Kivra::TreeItem kid = Tree().GetChildItem(item); kid; kid = Tree().GetNextItem(kid)) InsertKids(kid);
  });
  tree.selectionChanged.Connect([this](Kivra::TreeItem) { OnSelected(); });
  Get<Kivra::Label>(u"labelPathValue").TruncateTextToEllipses(true);
  Get<Kivra::Button>(u"pushButtonNewItem").clicked.Connect([this] { OnNew(); });
  Get<Kivra::Button>(u"pushButtonChangeItem").clicked.Connect([this] { OnChange(); });
  Get<Kivra::Button>(u"pushButtonDeleteItem").clicked.Connect([this] { OnDelete(); });
  Get<Kivra::Button>(u"pushButtonOptions").Show(false);
  if (viewOnly_) {
    if (const auto ok = Get<Kivra::ButtonBox>(u"buttonBox").GetButton(Kivra::kOKButton)) ok->Enable(false);
  }
  tree.ExpandItem(top);
  tree.SetCurrentItem(top);
  tree.SelectItem(top);
}

void CDlgEditDictionary::ShowTexts() {
  const Texts texts = GetTexts();
  const std::u16string note = viewOnly_ ? u"  (" + Translate(u"IDS_STR_VIEW_ONLY_MODE") + u")" : u"";
  SetWindowTitle(Translate(texts.caption) + note);
  const char16_t* tip = viewOnly_ ? u"IDS_STR_PROHIBIT_EDIT" : texts.tip;
  Get<Kivra::Label>(u"labelTips").SetText(tip ? Translate(tip) : u"");
  if (viewOnly_ || ShowsWarning()) Get<Kivra::Label>(u"labelIcon").SetImage(LoadWarningIcon());
}

std::u16string CDlgEditDictionary::GetLine(EditedEntry& entry) { return entry.GetLine(); }

Kivra::TreeItem CDlgEditDictionary::InsertEntry(Kivra::TreeItem parent, const Entry& entry, Kivra::TreeItem after) {
  return Tree().InsertItem(GetLine(*entry), parent, after, entry);
}

void CDlgEditDictionary::InsertKids(Kivra::TreeItem item) {
  const Entry entry = EntryOf(item);
  if (!entry || Tree().HasChildren(item)) return;
  for (const Entry& kid : entry->GetKids()) InsertEntry(item, kid);
  if (entry->GetType() == kPDFStream) Tree().InsertItem(Translate(u"IDS_STR_DICT_STREAMDATA"), item);
}

CDlgEditDictionary::Entry CDlgEditDictionary::EntryOf(Kivra::TreeItem item) {
  const Kivra::any data = Tree().GetItemData(item);
  return data.has_value() ? Kivra::any_cast<Entry>(data) : nullptr;
}

void CDlgEditDictionary::OnSelected() {
  const Kivra::TreeItem item = Tree().GetSelectedItem();
  if (!item) return;
  const Entry entry = EntryOf(item);
  const Rights rights = viewOnly_ || !entry ? Rights{false, false, false} : GetRights(*entry);
  Get<Kivra::Button>(u"pushButtonNewItem").Enable(rights.canAdd);
  Get<Kivra::Button>(u"pushButtonDeleteItem").Enable(rights.canDelete);
  Get<Kivra::Button>(u"pushButtonChangeItem").Enable(rights.canChange);
  const Entry shown = entry ? entry : EntryOf(Tree().GetParentItem(item));
  const Details details = GetDetails(*shown);
  Get<Kivra::Label>(u"labelTypeValue").SetText(details.typeName);
  Get<Kivra::Label>(u"labelPathValue").SetText(FitPath(details.path, shown->GetKey()));
}

CDlgEditDictionary::Details CDlgEditDictionary::GetDetails(EditedEntry& entry) {
  std::u16string path;
  for (Entry step = entry.shared_from_this(); step->GetParent(); step = step->GetParent()) {
    path = u"\\" + step->GetKey() + path;
  }
  return {Translate(GetTexts().root) + path, CGeneralUtils::GetPdfObjectTypeNames()[entry.GetType()]};
}

std::u16string CDlgEditDictionary::FitPath(const std::u16string& path, const std::u16string& key) {
  RECT room;
  GetClientRect(Get<Kivra::Label>(u"labelPathValue").GetPlatformHandle(), &room);
  const auto fits = [&](const std::u16string& text) { return GetWidthForText(text) <= room.right - room.left; };
  if (fits(path)) return path;
  std::u16string longest = path;
  for (size_t end = path.find(u'\\'); end != path.npos; end = path.find(u'\\', end + 1)) {
    const std::u16string shorter = path.substr(0, end + 1) + u"...\\" + key;
    if (!fits(shorter)) break;
    longest = shorter;
  }
  return longest;
}

CDlgEditDictionary::Entry CDlgEditDictionary::AddEntry(EditedEntry& parent) {
  CDlgAddKeyAndValue::IsTaken isTaken;
  if (parent.GetType() != kPDFArray) {
    isTaken = [&](const std::u16string& key) { return parent.FindKid(key) != nullptr; };
  }
  CDlgAddKeyAndValue dialog(GetHandle(), isTaken);
  if (!dialog.Run() || !CanAdd(parent)) return nullptr;
  return parent.AddKid(dialog.GetKey(), dialog.GetType(), dialog.GetValue());
}

void CDlgEditDictionary::OnNew() {
  const Kivra::TreeItem parent = Tree().GetSelectedItem();
  const Entry entry = EntryOf(parent);
  const Entry added = entry ? AddEntry(*entry) : nullptr;
  if (!added) return;
  modified_ = true;
  // The data of a stream stays its last row.
  Kivra::TreeItem after = Tree().GetLastChildItem(parent);
  if (after && !EntryOf(after)) after = Tree().GetPreviousItem(after);
  const Kivra::TreeItem item = InsertEntry(parent, added, after ? after : Kivra::kFirstChild);
  InsertKids(item);
  Tree().ExpandItem(parent);
  if (Tree().HasChildren(item)) Tree().ExpandItem(item);
}

void CDlgEditDictionary::OnChange() {
  const Kivra::TreeItem item = Tree().GetSelectedItem();
  const Entry entry = EntryOf(item);
  if (!entry) return;
  CDlgValueEditor dialog(GetHandle(), entry->GetType(), entry->GetValue());
  PrepareChange(*entry, dialog);
  if (!dialog.Run() || dialog.GetValue() == entry->GetValue() || !CanChange(*entry, dialog.GetValue())) return;
  entry->SetValue(dialog.GetValue());
  modified_ = true;
  Tree().SetItemText(item, GetLine(*entry));
}

void CDlgEditDictionary::OnDelete() {
  Kivra::TreeView& tree = Tree();
  const Kivra::TreeItem item = tree.GetSelectedItem();
  const Entry entry = EntryOf(item);
  if (!entry) return;
  const std::u16string question = Translate(u"IDS_STR_DEL_TREE_ENTRY") + u"\n\n  " + tree.GetItemText(item);
  if (ShowMessage(question, kButtonsOkCancel, kIconQuestion) != kAnswerOk) return;
  const Kivra::TreeItem next = CGeneralUtils::GetNextItemAfterDel(tree, tree.GetSelectedItems(), item);
  const Kivra::TreeItem parent = tree.GetParentItem(item);
  entry->Delete();
  modified_ = true;
  tree.DeleteItem(item);
  RefreshLines(parent);
  if (next) tree.SelectItem(next);
}

void CDlgEditDictionary::RefreshLines(Kivra::TreeItem parent) {
  for (Kivra::TreeItem kid = Tree().GetChildItem(parent); kid; kid = Tree().GetNextItem(kid)) {
    if (const Entry entry = EntryOf(kid)) Tree().SetItemText(kid, GetLine(*entry));
  }
}

bool CDlgEditDictionary::Accept() {
  if (modified_) Apply();
  return true;
}

}  // namespace accessibility_plugin
