/*
 * Keeps a weighted list of named steps and runs them at random on several open documents through
 * one tree panel. The constructor adds the steps common to all panels, and derived classes add
 * theirs and supply FindFaults(). Run() notes how the documents look, then after each step checks
 * them all, also those the step did not touch, and stops at the first fault with the names of the
 * steps taken. Steps act on document_ and user_, which Run() sets before the first of them.
 */
#include "tests/random/random_panel_series.h"

#include <utility>

#include "tests/support/heard_words.h"
#include "tests/support/page_pictures.h"

namespace test {

using Kivra::TreeItem;

RandomPanelSeries::RandomPanelSeries(Editor& editor, std::string command, unsigned seed)
    : editor_(editor), command_(std::move(command)), random_(seed) {
  AddRowSteps();
  AddDocumentSteps();
}

void RandomPanelSeries::AddStep(std::string name, int weight, std::function<void()> step) {
  // The step is entered as many times as its weight, so an even draw from the list is enough:
  // "open" with 16 comes up twice as often as "select" with 8.
  steps_.insert(steps_.end(), weight, {std::move(name), std::move(step)});
}

void RandomPanelSeries::AddRowSteps() {
  AddStep("open", 16, [this] {
    // Goes on into the last child two times out of three, so one step can open several levels.
    for (TreeItem row = PickRow(); row; row = Pick(3) ? user_->Tree().GetLastChildItem(row) : nullptr)
      user_->Tree().ExpandItem(row);
  });
  AddStep("close", 3, [this] { user_->Tree().ExpandItem(PickRow(), false); });
  AddStep("select", 8, [this] { user_->Click(PickRow()); });
  AddStep("select more", 4, [this] { user_->Click(PickRow(), Kivra::kModifierControl); });
  AddStep("select a range", 2, [this] {
    user_->Click(PickRow());
    // Counts down to zero inclusive, so the key is pressed one to five times.
    for (int rows = Pick(5); rows >= 0; --rows) user_->Press(Kivra::kKeyDown, Kivra::kModifierShift);
  });
  AddStep("cut", 6, [this] { user_->Press(Kivra::kKeyX, Kivra::kModifierControl); });
  AddStep("paste", 8, [this] {
    // Half of the time nothing is cut here, and the paste meets whatever an earlier step left.
    if (Pick(2)) user_->Press(Kivra::kKeyX, Kivra::kModifierControl);
    user_->Click(PickRow());
    user_->Press(Kivra::kKeyV, Kivra::kModifierControl);
  });
  AddStep("drag", 8, [this] {
    // A selection of several rows is kept and dragged as a whole.
    if (user_->Tree().GetSelectedCount() < 2) user_->Click(PickRow());
    const TreeItem target = PickRow();
    user_->Tree().Drag(target, Pick(2));
  });
}

void RandomPanelSeries::AddDocumentSteps() {
  AddStep("undo", 8, [this] {
    for (int steps = Pick(3); steps >= 0; --steps) document_->Undo().Undo();
  });
  AddStep("redo", 6, [this] { document_->Undo().Redo(); });
  AddStep("edit pages", 2, [this] {
    EditPages();
    // The edit was meant to show, so the old view is dropped and the next look begins a new one.
    outside_.erase(document_);
  });
  AddStep("tag automatically", 1, [this] { editor_.Run("Accessibility_AutoTag_AutoDoc", false); });
  AddStep("convert", 1, [this] {
    editor_.Run("Accessibility_Check_MakePDFUA", false);
    // Fonts may say more than before.
    outside_.erase(document_);
  });
  AddStep("tag form fields", 1, [this] { editor_.Press("Accessibility_AutoTag_AutoForm"); });
  AddStep("other document", 2, [this] {
    document_ = documents_[Pick(documents_.size())];
    editor_.Application().Activate(document_);
  });
}

void RandomPanelSeries::EditPages() {
  const int count = document_->Pdf()->PageCount();
  if (count == 0) return;
  const int page = Pick(count);
  const int other = Pick(count);
  // Deletion can be drawn only from three pages up, so it leaves at least two.
  switch (Pick(count > 2 ? 4 : 3)) {
    case 0:
      return document_->InsertBlankPages(page, 1);
    case 1:
      return document_->ExchangePages(page, other);
    case 2:
      document_->MovePages(other, {page});
      return;
    default:
      return document_->DeletePages({page});
  }
}

// Walks down from the root through open rows only. It stops at the root once in 30 times and at a
// deeper row once in six, so most picks lie below the root.
TreeItem RandomPanelSeries::PickRow() {
  const Kivra::TreeView& tree = user_->Tree();
  TreeItem row = tree.GetRootItem();
  while (tree.IsExpanded(row) && Pick(row == tree.GetRootItem() ? 30 : 6)) {
    std::vector<TreeItem> children, open;
    for (TreeItem child = tree.GetChildItem(row); child; child = tree.GetNextItem(child)) {
      children.push_back(child);
      if (tree.IsExpanded(child)) open.push_back(child);
    }
    // Half of the time an open child is preferred if there is one, or the walk would often end
    // early among closed rows.
    const std::vector<TreeItem>& rows = open.empty() || Pick(2) ? children : open;
    row = rows[Pick(rows.size())];
  }
  return row;
}

void RandomPanelSeries::TryCommand(const std::u16string& entry, Kivra::Script::Step dialog) {
  TreeItem row = user_->Tree().GetSelectedItem();
  // The selected row is used half of the time, and only if it has a place on the screen.
  if (user_->Tree().GetItemRect(row).IsEmpty() || Pick(2)) row = PickRow();
  if (!user_->Offers(row, entry)) return;
  if (dialog) editor_.Script().Then(std::move(dialog));
  user_->Choose(row, entry);
  editor_.Script().ForgetLeft();
}

std::string RandomPanelSeries::FindChangedPage(QN_Document& document) {
  // Where a text is cut, its parts are placed by rounded numbers.
  constexpr int kFew = 8;
  for (int page = 0; page < document.Pdf()->PageCount(); ++page) {
    if (!document.Page(page) || !document.Page(page)->Content()) continue;
    const std::vector<uint32_t> now = DrawSmall(document.Pdf(), page);
    // The first look at a page stores its picture and so finds no difference. The key is the
    // page's dictionary and not its index, so a page that moves is still compared with its own
    // picture.
    const auto before = pictures_.try_emplace(document.Page(page)->dictionary, now).first;
    if (const int count = CountDifferences(before->second, now); count > kFew)
      return "Page " + std::to_string(page + 1) + " looks different: " + std::to_string(count) + " points. ";
  }
  return {};
}

std::string RandomPanelSeries::FindOutsideChange(QN_Document& document) {
  return outside_.try_emplace(&document, document).first->second.FindDifference();
}

std::string RandomPanelSeries::Run(const std::vector<QN_Document*>& documents, int count) {
  documents_ = documents;
  for (QN_Document* document : documents_) {
    editor_.Application().Activate(document_ = document);
    editor_.ShowPanel(command_);
    if (stepsBetweenPictures == 0) continue;
    // These two calls are made for what they store: the looks that later ones are compared with.
    FindChangedPage(*document);
    FindOutsideChange(*document);
  }
  std::string taken;
  for (int i = 1; i <= count; ++i) {
    // Made anew for each step, as the one before may have switched to another document.
    user_.emplace(editor_, command_);
    const Step& step = steps_[Pick(steps_.size())];
    taken += step.name + ", ";
    // Kept because the step itself may change document_.
    QN_Document* edited = document_;
    const int undoSteps = edited->Undo().CountUndo();
    const auto purpose = purposes_.find(step.name);
    // Taken before the step, and only if it has a purpose by which the change can be judged.
    const auto heard = purpose == purposes_.end() ? std::nullopt : std::optional<HeardTags>(edited->Pdf());
    const auto words = heard ? std::optional<HeardWords>(edited->Pdf()) : std::nullopt;
    editor_.Expect(kRefusal);
    step.run();
    editor_.Script().ForgetLeft();
    editor_.Paint();
    // Only steps that left more to undo are counted, so undoing or selecting is not.
    if (edited->Undo().CountUndo() > undoSteps) ++edits[step.name];

    // The last step is looked at as well: with 5 between looks and 12 steps, these are 5, 10 and
    // 12. The first condition also keeps the division from meeting zero.
    const bool looks = stepsBetweenPictures > 0 && (i % stepsBetweenPictures == 0 || i == count);
    std::string faults = heard ? HeardTags(edited->Pdf()).FindFaultsSince(*heard, purpose->second) : "";
    if (words) faults += HeardWords(edited->Pdf()).FindTornSince(*words);
    for (QN_Document* document : documents_)
      faults += FindFaults(*document) + (looks ? FindChangedPage(*document) + FindOutsideChange(*document) : "");
    if (!faults.empty()) return taken + '\n' + faults;
  }
  return {};
}

}  // namespace test
