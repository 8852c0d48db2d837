/*
 * Compares the rows of the content panel with a fresh reading of the document, and works the panel
 * as a person would. The comparison goes down through the filled rows only. The methods of
 * ContentPanelUser reach the panel through Panel, so none of them needs it to be opened first.
 */
#include "tests/support/content_panel_user.h"

#include "engine/content/doc_content.h"
#include "platform/text/text.h"
#include "tests/support/panel_user.h"
#include "ui/content/content_panel.h"

namespace test {

using namespace accessibility_plugin;

namespace {

std::string CompareChildren(CContentPanelView& view, Kivra::TreeItem row, lumarch::IPDF_DocContent& fresh,
                            const ContentItem& item) {
  const Kivra::TreeView& tree = view.GetTree();
  const std::string place = '"' + text::ToUtf8(tree.GetItemText(row)) + '"';
  if (!view.GetRows().IsFilled(row)) {
    if (tree.IsExpanded(row)) return place + " is open, but not filled";
    return tree.HasChildren(row) == !MakeChildRows(item).empty() ? "" : place + " has the wrong expander";
  }
  // Must come before MakeChildRows, so that the wanted rows include the page's items. Rows that
  // are not filled are judged without this loading.
  fresh.LoadPageItems(item);
  const std::vector<PanelRow> wanted = MakeChildRows(item);
  const TreeItems rows = view.GetRows().GetChildren(row);
  // Once the numbers agree, one index serves both lists below.
  if (rows.size() != wanted.size()) return place + " has " + std::to_string(rows.size()) + " rows";
  for (size_t i = 0; i < rows.size(); ++i) {
    const ContentItem shown = view.GetContentItem(rows[i]), child = std::any_cast<ContentItem>(wanted[i].data);
    std::u16string label = tree.GetItemText(rows[i]);
    // A fresh reading does not know where a page has been.
    if (child->GetType() == lumarch::kContentPage) label = label.substr(0, label.find(u'<'));
    // The two items belong to different readings and cannot be compared as pointers. Parent and
    // index show instead that the row stands in its place.
    const bool isSame = GetParentItem(shown) == view.GetContentItem(row) && shown->GetIndex() == child->GetIndex();
    if (!isSame || label != wanted[i].text)
      return place + " has \"" + text::ToUtf8(label) + "\" in place " + std::to_string(i);
    if (std::string wrong = CompareChildren(view, rows[i], fresh, child); !wrong.empty()) return wrong;
  }
  return {};
}

}  // namespace

std::string FindWrongContentRow(CContentPanelView& view) {
  lumarch::CPDF_DocContent fresh(view.GetDocument());
  return CompareChildren(view, view.GetTree().GetRootItem(), fresh, fresh.GetRootItem());
}

Kivra::Person ContentPanelUser::Panel() {
  const std::u16string name = text::FromUtf8(CContentPanelToolHandler::kCommand);
  return editor_.IsShown(name) ? editor_.At(name) : editor_.ShowPanel(CContentPanelToolHandler::kCommand);
}

CContentPanelView& ContentPanelUser::View() { return static_cast<CContentPanelView&>(Panel().GetDialog()); }

// Callers give the path from below the root; the label of the root is read from the tree and put
// in front.
Kivra::TreeItem ContentPanelUser::Row(Path path) {
  path.insert(path.begin(), Tree().GetItemText(Tree().GetRootItem()));
  return Kivra::FindRow(Tree(), path);
}

void ContentPanelUser::SelectRows(const Rows& rows) {
  // The first click is plain and replaces the old selection, the others add to it with Control.
  // Without rows nothing is clicked, and the old selection stays.
  for (size_t i = 0; i < rows.size(); ++i) Panel().Click(Tree(), rows[i], i ? uint32_t{Kivra::kModifierControl} : 0);
}

void ContentPanelUser::Select(const std::vector<Path>& paths) {
  // The rows are all looked up before the first click.
  Rows rows;
  for (const Path& path : paths) rows.push_back(Row(path));
  SelectRows(rows);
}

std::string ContentPanelUser::Selected() { return PanelUser(editor_, CContentPanelToolHandler::kCommand).Selection(); }

void ContentPanelUser::OpenMenu() { View().GetToolBar().GetControl().ClickItem(0); }

void ContentPanelUser::Choose(const std::u16string& entry) {
  // The script must know the choice before the click that opens the menu.
  editor_.Script().Choose(entry);
  OpenMenu();
}

std::string ContentPanelUser::Offered() {
  OpenMenu();
  std::string texts;
  // Disabled entries and separators are left out, and each text ends with a bar: two entries A and
  // B give "A|B|".
  for (const Kivra::MenuItem& entry : editor_.Script().GetLastMenu()) {
    if (entry.isEnabled && !entry.isSeparator) texts += text::ToUtf8(entry.text) + '|';
  }
  return texts;
}

}  // namespace test
