/*
 * Draws one edit at a time and carries it out through the Content panel's rows, menu, keys and
 * mouse, then looks for rows that no longer fit the content. Edit() wraps Work(), which picks the
 * kind and answers its name, or nothing when the attempt came to nothing. Rows are reached through
 * Reveal() and Select(), commands through Choose(). Edits that may change how pages look or read
 * set a flag of the base class before they act.
 */
#include "tests/random/random_content_panel_edits.h"

#include <algorithm>

#include "core/application.h"
#include "platform/text/text.h"
#include "tests/random/random_tag_series.h"
#include "tests/support/panel_user.h"
#include "ui/tags/tag_panel.h"

namespace test {

using accessibility_plugin::GetParentItem;
using accessibility_plugin::GetRowKey;
using Kivra::TreeItem;

namespace {

constexpr char16_t kTagToArtifact[] = u"Change Tag to Artifact";

void Confirm(Kivra::Person& person) { person.Click(u"buttonBox:OK"); }

}  // namespace

TreeItem RandomContentPanelEdits::Reveal(const Item& item) {
  // Parents are opened from the outermost inwards, each found by its own key, before the row
  // itself is looked up.
  if (const Item parent = GetParentItem(item)) user_.Tree().ExpandItem(Reveal(parent));
  return user_.View().GetRows().Find(GetRowKey(item));
}

// Stops at the first item without a row, before the selection is touched; an empty list answers
// false as well.
bool RandomContentPanelEdits::Select(const Items& items) {
  ContentPanelUser::Rows rows;
  for (const Item& item : items) {
    const TreeItem row = Reveal(item);
    if (!row) return false;
    // Items may repeat or share a row, which is then selected once.
    if (std::ranges::count(rows, row) == 0) rows.push_back(row);
  }
  user_.SelectRows(rows);
  return !rows.empty();
}

bool RandomContentPanelEdits::Choose(const std::u16string& entry, const Kivra::Script::Step& inDialog) {
  // The closing bar keeps an entry from matching the start of a longer one: "Paste|" is not found
  // in "Paste Child|".
  if (user_.Offered().find(text::ToUtf8(entry) + '|') == std::string::npos) return false;
  if (inDialog) editor_.Script().Then(inDialog);
  user_.Choose(entry);
  return true;
}

bool RandomContentPanelEdits::MoveItems(const Items& items, const Item& target, bool into) {
  if (!Select(items) || !Reveal(target)) return false;
  if (Random(2)) return user_.Tree().Drag(Reveal(target), !into);
  // The cut must come before the target is selected, since that selection takes the place of the
  // items.
  user_.Panel().Press(Kivra::kKeyX);
  return Select({target}) && Choose(into ? u"Paste Child" : u"Paste");
}

std::string RandomContentPanelEdits::EditTags() {
  PanelUser tags(editor_, "ShowHideTags");
  Kivra::TreeView& tree = tags.Tree();
  const auto pickLeaf = [&] {
    TreeItem row = tree.GetRootItem();
    for (tree.ExpandItem(row); tree.HasChildren(row); tree.ExpandItem(row)) {
      // Goes on to the next sibling three times out of four, so the first of three is taken with
      // chance 1/4, the second with 3/16, the last with 9/16.
      row = tree.GetChildItem(row);
      while (tree.GetNextItem(row) && Random(4)) row = tree.GetNextItem(row);
    }
    return row;
  };
  const TreeItem leaf = pickLeaf();
  if (leaf == tree.GetRootItem()) return "";
  tags.Click(leaf);
  if (Random(2)) return tree.Drag(pickLeaf(), true) ? "drag tag" : "";
  if (!tags.Offers(leaf, kTagToArtifact)) return "";
  editor_.Script().Then(Confirm);
  tags.Choose(leaf, kTagToArtifact);
  return "tag to artifact";
}

std::string RandomContentPanelEdits::EditPages() {
  const int count = document_.Pdf()->PageCount();
  mayReadDifferent_ = true;
  const int page = pages_[Random(static_cast<int>(pages_.size()))]->GetPageIndex();
  switch (Random(3)) {
    case 0:
      document_.InsertBlankPages(page, 2);
      CheckRows("insertion of pages");
      document_.DeletePages({page + 1});
      return "editor inserts page";
    case 1:
      document_.ExchangePages(page, Random(count));
      return "editor exchanges pages";
  }
  return document_.MovePages(Random(count + 1), {page}) ? "editor moves page" : "";
}

std::string RandomContentPanelEdits::Edit() {
  editor_.Expect(kRefusal);
  const std::string kind = Work();
  // An answer left over from a dialog that never opened would otherwise meet one of a later edit.
  editor_.Script().ForgetLeft();
  return kind;
}

std::string RandomContentPanelEdits::Work() {
  if (pages_.empty()) return "";
  const Item page = pages_[Random(static_cast<int>(pages_.size()))];
  // Draws 11 to 13 have no case and end in Move().
  switch (Random(14)) {
    case 0:
    case 1:
      return Select(Pick(3)) && Choose(u"Create Artifact...", Confirm) ? "artifact" : "";
    case 2: {
      Items artifacts = ListItems();
      std::erase_if(artifacts, [](const Item& item) { return !item->IsInArtifact(); });
      if (artifacts.empty() || !Select({artifacts[Random(static_cast<int>(artifacts.size()))]})) return "";
      return Choose(u"Remove Artifact") ? "no artifact" : "";
    }
    case 3:
      mayLookDifferent_ = true;
      return Select(Pick(2)) && Choose(u"Delete") ? "delete" : "";
    case 4:
      return Select(Random(3) ? Pick(1) : Items{page}) && Choose(u"New Container...", Confirm) ? "container" : "";
    case 5:
      return MovePage();
    case 6:
      user_.Tree().ExpandItem(Reveal(page), false);
      return "close page";
    case 7:
      if (!document_.Undo().Undo()) return "";
      CheckRows("undo in between");
      document_.Undo().Redo();
      return "undo and redo";
    case 8:
    case 9:
      return EditTags();
    case 10:
      return EditPages();
  }
  return Move();
}

void RandomContentPanelEdits::CheckRows(const std::string& when) {
  if (const std::string wrong = user_.FindWrongRow(); !wrong.empty()) problems_.push_back(when + ": " + wrong);
  // The rows of the Tags panel quote the content.
  const auto tags = accessibility_plugin::theApp.GetTagPanel()->FindView(document_.Pdf(), true);
  if (const std::string stale = FindStaleTagRows(document_); !stale.empty()) problems_.push_back(when + ": " + stale);
  // Opened only after the comparison, so this step is judged by the rows as the edit left them,
  // and the next check has the whole tree to read.
  tags->ExpandItemTree(tags->GetTree().GetRootItem(), true);
}

void RandomContentPanelEdits::CheckTrees(const std::string& when) {
  RandomContentEdits::CheckTrees(when);
  CheckRows(when);
}

}  // namespace test
