// A person at a tree panel of the active document.
//
//   test::PanelUser tags(editor, "ShowHideTags");
//   tags.Choose(tags.Row({u"Tags", u"<Document>", u"<P>#2"}), u"Delete Tag");
#pragma once

#include <string>
#include <vector>

#include "tests/support/editor.h"

namespace test {

/// Shows the panel when it is made. Of no use once the document has closed.
class PanelUser {
 public:
  PanelUser(Editor& editor, const std::string& command)
      : editor_(editor), person_(editor.ShowPanel(command)), tree_(person_.GetTree()) {}

  Kivra::TreeView& Tree() const { return *tree_; }
  /// See `Kivra::FindRow`.
  Kivra::TreeItem Row(const std::vector<std::u16string>& texts) const { return Kivra::FindRow(*tree_, texts); }
  std::string Print() const { return Kivra::PrintTree(*tree_); }
  /// The texts of the selected rows, with '|' behind each.
  std::string Selection() const;

  /// Never leaves a label being edited.
  void Click(Kivra::TreeItem row, uint32_t modifiers = 0);
  void Press(Kivra::Key key, uint32_t modifiers = 0);
  /// Clicks the row, presses F2 and types over the label. False when the label cannot be edited.
  bool Rename(Kivra::TreeItem row, const std::u16string& label);

  /// The entries of the row's menu, with '|' behind each: "-" for a separator, "*" in front of a checked one, and
  /// brackets around one that is disabled.
  std::string Menu(Kivra::TreeItem row);
  bool Offers(Kivra::TreeItem row, const std::u16string& entry);
  void Choose(Kivra::TreeItem row, const std::u16string& entry);

 private:
  void OpenMenu(Kivra::TreeItem row) { person_.Click(*tree_, row, 0, Kivra::kRightButton); }

  Editor& editor_;
  Kivra::Person person_;
  std::shared_ptr<Kivra::TreeView> tree_;
};

}  // namespace test
