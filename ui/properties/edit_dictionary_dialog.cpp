/*
 * Runs the tree dialog that the dictionary editors share. Fill() loads the entries through
 * LoadRoot() and connects the handlers; selecting a row then refreshes the buttons and labels, and
 * the three buttons add, change or delete the entry behind the selected row. Each row carries its
 * entry as item data, except the row for a stream's data, which has none. Accept() calls Apply()
 * and marks the document as changed when that returns true. Derived classes decide on rights,
 * texts and what is written.
 */
#include "ui/properties/edit_dictionary_dialog.h"

#include "common/dialogs/messages.h"
#include "common/panels/tree_items.h"
#include "common/theme/themed_bitmap.h"
#include "common/translation.h"
#include "platform/interface/document.h"
#include "platform/kivra/button_box.h"
#include "platform/kivra/label.h"
#include "platform/kivra/values/kivra_utils.h"
#include "platform/windows/user.h"
#include "ui/properties/add_entry_dialog.h"
#include "ui/properties/value_editor_dialog.h"

namespace accessibility_plugin {

namespace {

Kivra::Image LoadWarningIcon() {
  // The icon follows the display scale: at a factor of 1.5 it is 24 pixels wide and high.
  const int size = static_cast<int>(KivraUtils::GetScaleFactor() * 16.0);
  const BitmapHolder bitmap = LoadThemedBitmap(u"Dialog_accessibility_warning_16", size, size, nullptr, {});
  return Kivra::Image(bitmap, size, size);
}

}  // namespace

void CDlgEditDictionary::Fill() {
  ShowTexts();
  root_ = LoadRoot();
  Kivra::TreeView& tree = Tree();
  const Kivra::TreeItem top = tree.InsertItem(Translate(GetLook().root), nullptr, Kivra::kLastChild, root_);
  // The first level is made here because the handler below only fills the rows beneath an expanded
  // one.
  InsertKids(top);
  tree.expanded.Connect([this](Kivra::TreeItem item) {
    // Rows are made one level ahead of what is shown, so that the user sees what can be expanded.
    for (Kivra::TreeItem kid = Tree().GetChildItem(item); kid; kid = Tree().GetNextItem(kid)) InsertKids(kid);
  });
  tree.selectionChanged.Connect([this](Kivra::TreeItem) { OnSelected(); });
  Get<Kivra::Label>(u"labelPathValue").TruncateTextToEllipses(true);
  Get<Kivra::Button>(u"pushButtonNewItem").clicked.Connect([this] { OnNew(); });
  Get<Kivra::Button>(u"pushButtonChangeItem").clicked.Connect([this] { EditValue(); });
  Get<Kivra::Button>(u"pushButtonDeleteItem").clicked.Connect([this] { DeleteItem(); });
  Get<Kivra::Button>(u"pushButtonOptions").Show(false);
  if (viewOnly_) {
    if (const auto ok = Get<Kivra::ButtonBox>(u"buttonBox").GetButton(Kivra::kOKButton)) ok->Enable(false);
  }
  // Opening and selecting the top row come last, when the handlers for both are connected.
  if (GetLook().opensRoot) tree.ExpandItem(top);
  tree.SelectItem(top);
}

void CDlgEditDictionary::ShowTexts() {
  const Look look = GetLook();
  const std::u16string note = viewOnly_ ? u"  (" + Translate(u"IDS_STR_VIEW_ONLY_MODE") + u")" : u"";
  SetWindowTitle(Translate(look.caption) + note);
  // In view-only mode the notice replaces the editor's own tip, and appears even where the editor
  // has none.
  const char16_t* tip = viewOnly_ ? u"IDS_STR_PROHIBIT_EDIT" : look.tip;
  if (!tip) return;
  Get<Kivra::Label>(u"labelTips").SetText(Translate(tip));
  Get<Kivra::Label>(u"labelIcon").SetImage(LoadWarningIcon());
}

Kivra::TreeItem CDlgEditDictionary::InsertEntry(Kivra::TreeItem parent, const Entry& entry, Kivra::TreeItem after) {
  return Tree().InsertItem(GetLine(*entry), parent, after, entry);
}

void CDlgEditDictionary::InsertKids(Kivra::TreeItem item) {
  const Entry entry = EntryOf(item);
  // A row that already has children is left alone, so expanding it again does not double them. The
  // row for stream data has no entry and ends here too.
  if (!entry || Tree().HasChildren(item)) return;
  for (const Entry& kid : entry->GetKids()) InsertEntry(item, kid);
  if (entry->GetType() == kPDFStream) Tree().InsertItem(Translate(u"IDS_STR_DICT_STREAMDATA"), item);
}

CDlgEditDictionary::Entry CDlgEditDictionary::EntryOf(Kivra::TreeItem item) {
  const Kivra::any data = Tree().GetItemData(item);
  // Null marks the row for a stream's data, and callers must check for it.
  return data.has_value() ? Kivra::any_cast<Entry>(data) : nullptr;
}

void CDlgEditDictionary::OnSelected() {
  const Kivra::TreeItem item = Tree().GetSelectedItem();
  if (!item) return;
  const Entry entry = EntryOf(item);
  UpdateButtons(entry);
  // The row for stream data shows the type and path of the stream above it.
  UpdateLabels(entry ? entry : EntryOf(Tree().GetParentItem(item)));
}

void CDlgEditDictionary::UpdateButtons(const Entry& entry) {
  const Rights rights = viewOnly_ || !entry ? Rights() : GetEditRights(*entry);
  Get<Kivra::Button>(u"pushButtonNewItem").Enable(rights.canAdd);
  Get<Kivra::Button>(u"pushButtonDeleteItem").Enable(rights.canDelete);
  // The entry may be null here, but is reached only with canChange set, which needs rights asked
  // for a real entry.
  Get<Kivra::Button>(u"pushButtonChangeItem").Enable(rights.canChange && entry->HasValue());
}

void CDlgEditDictionary::UpdateLabels(const Entry& entry) {
  const Look look = GetLook();
  const bool hasOwnType = entry == root_ && look.rootType;
  Get<Kivra::Label>(u"labelTypeValue").SetText(hasOwnType ? Translate(look.rootType) : GetTypeName(*entry));
  std::u16string path;
  // Builds the path from the end, putting each step in front, and stops at root_. The entry must
  // therefore still hang in the tree, or the climb would run past the top.
  for (Entry step = entry; step != root_; step = step->GetParent()) path = u"\\" + GetPathStep(*step) + path;
  Get<Kivra::Label>(u"labelPathValue").SetText(FitPathToLabel(Translate(look.root) + path, entry->GetKey()));
}

std::u16string CDlgEditDictionary::GetTypeName(const EditedEntry& entry) const {
  return CGeneralUtils::GetPdfObjectTypeNames()[entry.GetType()];
}

// Keeps as much of the start as fits and always ends with the key. For Doc\Pages\Kids\MediaBox it
// tries Doc\...\MediaBox, then Doc\Pages\...\MediaBox, and keeps the last that fits. If not even
// the first fits, the whole path is returned and the label shortens it itself.
std::u16string CDlgEditDictionary::FitPathToLabel(const std::u16string& path, const std::u16string& key) {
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

CDlgEditDictionary::Entry CDlgEditDictionary::NewItem(EditedEntry& parent) {
  CDlgAddKeyAndValue::IsTaken isTaken;
  // Elements of an array have no names that could clash, so the check stays empty for them.
  if (parent.GetType() != kPDFArray) {
    isTaken = [&](const std::u16string& key) { return parent.FindKid(key) != nullptr; };
  }
  CDlgAddKeyAndValue dialog(GetHandle(), isTaken);
  // The rules are asked only after the user has confirmed; a refusal gives null, just as
  // cancelling does.
  if (!dialog.Run() || !CanAddItem(parent)) return nullptr;
  return parent.AddKid(dialog.GetKey(), dialog.GetType(), dialog.GetValue());
}

void CDlgEditDictionary::OnNew() {
  const Kivra::TreeItem parent = Tree().GetSelectedItem();
  const Entry entry = EntryOf(parent);
  const Entry added = entry ? NewItem(*entry) : nullptr;
  // Null covers a row without an entry, a cancelled dialog and a refused addition; the tree stays
  // as it is.
  if (!added) return;
  // The new row goes above the data of a stream, which stays the last row.
  Kivra::TreeItem after = Tree().GetLastChildItem(parent);
  if (after && !EntryOf(after)) after = Tree().GetPreviousItem(after);
  // When the parent has no rows, or only the one for stream data, nothing is left to stand behind
  // and the new row becomes the first.
  const Kivra::TreeItem item = InsertEntry(parent, added, after ? after : Kivra::kFirstChild);
  InsertKids(item);
  Tree().ExpandItem(parent);
  if (Tree().HasChildren(item)) Tree().ExpandItem(item);
}

void CDlgEditDictionary::EditValue() {
  const Kivra::TreeItem item = Tree().GetSelectedItem();
  const Entry entry = EntryOf(item);
  if (!entry) return;
  CDlgValueEditor dialog(GetHandle(), entry->GetType(), entry->GetValue());
  // Lets a derived editor set up the dialog for this entry before it is shown.
  PrepareChange(*entry, dialog);
  // An unchanged value ends here before the rules are asked, so confirming an old value does
  // nothing.
  if (!dialog.Run() || dialog.GetValue() == entry->GetValue() || !CanChangeValue(*entry, dialog.GetValue())) return;
  entry->SetValue(dialog.GetValue());
  Tree().SetItemText(item, GetLine(*entry));
}

void CDlgEditDictionary::DeleteItem() {
  Kivra::TreeView& tree = Tree();
  const Kivra::TreeItem item = tree.GetSelectedItem();
  const Entry entry = EntryOf(item);
  if (!entry) return;
  const std::u16string question = Translate(u"IDS_STR_DEL_TREE_ENTRY") + u"\n\n  " + tree.GetItemText(item);
  if (ShowMessage(question, kButtonsOkCancel, kIconQuestion) != kAnswerOk) return;
  // The row to select next and the parent are found while the deleted row is still in the tree to
  // start from.
  const Kivra::TreeItem next = CGeneralUtils::GetNextItemAfterDel(tree, tree.GetSelectedItems(), item);
  const Kivra::TreeItem parent = tree.GetParentItem(item);
  entry->Delete();
  tree.DeleteItem(item);
  RefreshLines(parent);
  if (next) tree.SelectItem(next);
}

// Lines can hold a position, which shifts when a sibling goes: after the second of three attribute
// objects is deleted, the third must read as number 2. Rows for stream data keep their text.
void CDlgEditDictionary::RefreshLines(Kivra::TreeItem parent) {
  for (Kivra::TreeItem kid = Tree().GetChildItem(parent); kid; kid = Tree().GetNextItem(kid)) {
    if (const Entry entry = EntryOf(kid)) Tree().SetItemText(kid, GetLine(*entry));
  }
}

bool CDlgEditDictionary::Accept() {
  // Only the changed mark depends on what Apply() reports; the result is true either way.
  if (Apply()) DocumentSetChanged(document_);
  return true;
}

}  // namespace accessibility_plugin
