// A person in front of the Content panel.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "tests/support/editor.h"
#include "ui/content/content_panel_view.h"

namespace test {

/// Where the rows are not those that a fresh reading of the pages gives; empty when they all are.
std::string FindWrongContentRow(accessibility_plugin::CContentPanelView& view);

/// Works the panel of the active document with mouse and keys, and brings it up for that.
class ContentPanelUser {
 public:
  /// The texts that lead to a row, beginning below the document's.
  using Path = std::vector<std::u16string>;
  using Rows = accessibility_plugin::TreeItems;

  explicit ContentPanelUser(Editor& editor) : editor_(editor) {}

  Kivra::Person Panel();
  Kivra::TreeView& Tree() { return *Panel().GetTree(); }
  accessibility_plugin::CContentPanelView& View();

  /// Opens the rows on the way. Null when there is no such row.
  Kivra::TreeItem Row(Path path);
  /// Clicks the first row, and the others with Control held.
  void SelectRows(const Rows& rows);
  void Select(const std::vector<Path>& paths);
  /// The texts of the selected rows, each followed by a bar.
  std::string Selected();

  // The menu of the current row, opened with the options button, which leaves the selection on the pages alone.
  void Choose(const std::u16string& entry);
  /// The entries that can be chosen, each followed by a bar.
  std::string Offered();

  std::string FindWrongRow() { return FindWrongContentRow(View()); }

 private:
  void OpenMenu();

  Editor& editor_;
};

}  // namespace test
