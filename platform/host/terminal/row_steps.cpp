#include "platform/host/terminal/rows.h"
#include "platform/host/terminal/step_functions.h"
#include "platform/kivra/person.h"

namespace host::terminal {
namespace {

/// The person in front of a tree, which is held for the step.
struct AtTree {
  explicit AtTree(Session& session) : person(FindDialog(session)), tree(person.GetTree()) {
    if (!tree) throw Refusal(u"there are no rows");
  }

  /// The row of that name; without a name the current one.
  Kivra::TreeItem Row(const std::u16string& name) const {
    if (!name.empty()) return FindNamedRow(*tree, name);
    if (!tree->GetCurrentItem()) throw Refusal(u"say which row");
    tree->EnsureVisible(tree->GetCurrentItem());
    return tree->GetCurrentItem();
  }

  static Kivra::Dialog& FindDialog(Session& session) {
    Kivra::Dialog* dialog = Kivra::Dialog::Around(session.GetFront()->GetWindow());
    if (!dialog) throw Refusal(u"there are no rows");
    return *dialog;
  }

  Kivra::Person person;
  std::shared_ptr<Kivra::TreeView> tree;
};

}  // namespace

void SelectRow(Session& session, const std::u16string& name) {
  AtTree at(session);
  at.person.Click(*at.tree, at.Row(name), session.GetHeld());
  // Cancelled, since a click on the current row begins to rename it, which is a step of its own here.
  at.tree->CancelEditLabel();
}

void OpenRow(Session& session, const std::u16string& name) {
  const AtTree at(session);
  const Kivra::TreeItem row = at.Row(name);
  at.tree->ExpandItem(row);
  PrintRows(*at.tree, row);
}

void CloseRow(Session& session, const std::u16string& name) {
  const AtTree at(session);
  at.tree->ExpandItem(at.Row(name), false);
}

void ShowRowMenu(Session& session, const std::u16string& name) {
  AtTree at(session);
  at.person.Click(*at.tree, at.Row(name), 0, Kivra::kRightButton);
}

void RenameRow(Session& session, const std::u16string& text) {
  AtTree at(session);
  SetFocus(at.tree->GetPlatformHandle());
  if (!at.tree->GetEditedItem()) at.person.Press(Kivra::kKeyF2);
  if (!at.tree->GetEditedItem()) throw Refusal(u"no row is selected that can be renamed");
  at.tree->FinishEditLabel(text);
}

void DragRows(Session& session, const std::u16string& words) {
  const AtTree at(session);
  const size_t blank = words.find(u' ');
  const std::u16string where = words.substr(0, blank);
  if (blank == words.npos || (where != u"onto" && where != u"behind"))
    throw Refusal(u"say \"onto ROW\" or \"behind ROW\"");
  if (!at.tree->Drag(at.Row(std::u16string(Trimmed(words.substr(blank)))), where == u"behind"))
    throw Refusal(u"what is selected cannot go there");
}

}  // namespace host::terminal
