// A person who works in the Content panel without a plan.
#pragma once

#include "tests/random/random_content_edits.h"
#include "tests/support/content_panel_user.h"

namespace test {

/// Makes its edits with the panel's mouse, keys and menu, and in between closes rows, undoes, edits in the Tags panel
/// and has the editor change the pages. Besides all that `RandomContentEdits` asks for, the rows must be those of a
/// fresh reading after each step, undo and redo.
class RandomContentPanelEdits : public RandomContentEdits {
 public:
  RandomContentPanelEdits(Editor& editor, QN_Document& document, unsigned seed)
      : RandomContentEdits(document, seed, false, 10), editor_(editor), user_(editor) {}

 private:
  std::string Edit() override;
  std::string Work();
  void CheckTrees(const std::string& when) override;
  bool MoveItems(const Items& items, const Item& target, bool into) override;

  void CheckRows(const std::string& when);
  /// False when none of them has a row.
  bool Select(const Items& items);
  Kivra::TreeItem Reveal(const Item& item);
  /// False when the menu does not offer it. `inDialog` is what the person does in the command's dialog.
  bool Choose(const std::u16string& entry, const Kivra::Script::Step& inDialog = nullptr);
  std::string EditTags();
  std::string EditPages();

  Editor& editor_;
  ContentPanelUser user_;
};

}  // namespace test
