/*
 * Adds the steps of the tags panel to the random series: renaming, deleting, menu commands, and
 * edits that go past the panel straight to the document. The constructor registers them with their
 * weights. FindFaults then compares the rows with the engine's nodes, from the root down, and
 * answers the first difference.
 */
#include "tests/random/random_tag_series.h"

#include "core/application.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/text/text.h"
#include "tests/random/random_tag_edits.h"
#include "ui/tags/tag_panel.h"

namespace test {

using accessibility_plugin::CTagPanelView;
using accessibility_plugin::TagNode;
using Kivra::TreeItem;

namespace {

// The labels differ in form: a type with text, a type alone, text alone, a type that is not a
// standard one, and a closing bracket without an opening one.
constexpr const char16_t* kLabels[] = {u"<P> One", u"<H1>", u"<Sect> Two", u"A title", u"<Mine> Three", u"no > type"};

void MakeNewTag(Kivra::Person& person) {
  person.Type(u"comboBoxType", u"Div");
  person.Click(u"buttonBox:OK");
}

// Answers the first fault in this row or below it. A row that is not filled is judged only by its
// expander and by not being open, since its kids have no rows yet.
std::string Compare(CTagPanelView& view, TreeItem row, const TagNode& node) {
  const Kivra::TreeView& tree = view.GetTree();
  const std::string name = '"' + text::ToUtf8(tree.GetItemText(row)) + '"';
  if (view.GetItemNode(row) != node) return name + " stands for another node. ";
  // Without a structure the root row stands for null and may have no rows below it.
  if (!node) return tree.HasChildren(row) ? "Rows without a structure. " : "";
  if (!node->IsRoot() && tree.GetItemText(row) != node->GetDisplayTextRoleMapped())
    return name + " should read \"" + text::ToUtf8(node->GetDisplayTextRoleMapped()) + "\". ";
  if (tree.HasChildren(row) != (node->GetChildCount() > 0)) return name + " has the wrong expander. ";
  if (!view.GetRows().IsFilled(row)) return tree.IsExpanded(row) ? name + " is open but not filled. " : "";
  int index = 0;
  for (TreeItem child = tree.GetChildItem(row); child; child = tree.GetNextItem(child)) {
    const TagNode kid = node->GetChild(index++);
    if (const std::string fault = kid ? Compare(view, child, kid) : name + " has a row too many. "; !fault.empty())
      return fault;
  }
  // After the loop index is the number of rows. With three kids and two rows GetChild(2) still
  // finds a kid, so a row is missing.
  return node->GetChild(index) ? name + " lacks a row. " : "";
}

}  // namespace

std::string FindStaleTagRows(QN_Document& document) {
  const auto view = accessibility_plugin::theApp.GetTagPanel()->FindView(document.Pdf());
  const auto tree = lumarch::GetExistingTagTree(document.Pdf());
  return Compare(*view, view->GetTree().GetRootItem(), tree ? tree->GetRoot() : nullptr);
}

RandomTagSeries::RandomTagSeries(Editor& editor, unsigned seed) : RandomPanelSeries(editor, "ShowHideTags", seed) {
  AddStep("rename", 5, [this] {
    const TreeItem row = PickRow();
    user_->Rename(row, kLabels[Pick(std::size(kLabels))]);
  });
  // From an open row it goes on to the first child seven times in eight.
  AddStep("delete", 3, [this] {
    // Seldom much at once, or little is left for the next steps.
    TreeItem row = PickRow();
    while (user_->Tree().IsExpanded(row) && Pick(8)) row = user_->Tree().GetChildItem(row);
    user_->Click(row);
    user_->Press(Kivra::kKeyDelete);
  });
  // The seed comes from this series' own generator, so the whole run can still be repeated from
  // one seed.
  AddStep("edit elsewhere", 8, [this] { RandomTagEdits(*document_, Pick(1 << 30)).Edit(); });
  AddCommands();
  // These must be spelled as in AddStep.
  for (const char* step : {"delete empty tags", "artifact", "tag text"}) purposes_[step] = TagStep::kInTagsPanel;
}

void RandomTagSeries::AddCommands() {
  AddStep("new tag", 4, [this] { TryCommand(u"New Tag...", MakeNewTag); });
  AddStep("paste child", 4, [this] {
    // The cut has to come before the click, which moves the selection to the target. Without it,
    // the paste works with whatever an earlier step left.
    if (Pick(2)) user_->Press(Kivra::kKeyX, Kivra::kModifierControl);
    user_->Click(PickRow());
    TryCommand(u"Paste Child");
  });
  AddStep("delete empty tags", 2, [this] { TryCommand(u"Delete Empty Tags"); });
  AddStep("artifact", 6, [this] {
    TryCommand(u"Change Tag to Artifact", [](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
  });
  AddStep("merge", 2, [this] { TryCommand(u"Create Tag from Selection", MakeNewTag); });
  AddStep("tag text", 5, [this] {
    const TreeItem row = PickRow();
    SelectText();
    if (user_->Offers(row, u"Create Tag from Selection")) {
      // The answer must be in place before the command opens its dialog. What is left of it
      // afterwards is dropped, so that it does not answer a dialog of a later step.
      editor_.Script().Then(MakeNewTag);
      user_->Choose(row, u"Create Tag from Selection");
      editor_.Script().ForgetLeft();
    }
    document_->TextSelection().Clear();
  });
  AddStep("find content", 2, [this] {
    editor_.Expect(u"no tag");
    TryCommand(u"Find Tag from Selection");
    editor_.Script().ForgetLeft();
  });
  AddStep("create root", 2, [this] { TryCommand(u"Create Tags Root"); });
  AddStep("add tags", 4, [this] { TryCommand(u"Add Tags to Document"); });
}

void RandomTagSeries::SelectText() {
  const int pages = document_->Pdf()->PageCount();
  // Pick divides by the count, so it must not be 0.
  if (pages == 0) return;
  // Half of the selections begin within the first 10 characters, where short pages have text too,
  // the others within the first 500.
  const int first = Pick(2) ? Pick(10) : Pick(500);
  const int last = first + Pick(40);
  document_->TextSelection().ranges[Pick(pages)] = {{first, last}};
}

std::string RandomTagSeries::FindFaults(QN_Document& document) { return FindStaleTagRows(document); }

}  // namespace test
