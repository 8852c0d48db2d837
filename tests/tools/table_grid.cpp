// Opens every table of a tagged PDF file in the table editor, on each of its pages, and prints the grid.
//
//   table_grid IN.pdf [PICTURES]
//
// One line for each cell: page, counted from 1, then left, bottom, right and top. With a folder for PICTURES, what the
// editor shows is saved there for each table. `compare_grid` judges the lines. Exit code 3: the file cannot be opened.
#include <cstdio>

#include "core/application.h"
#include "engine/table/grid_layout.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/host/application/page.h"
#include "tests/support/editor.h"
#include "ui/table/table_editor_tool_handler.h"

namespace {

using namespace accessibility_plugin;
using Node = lumarch::ITagTree::Node;

void PrintTables(QN_Document& document, const Node& node, const char* pictures, int& count) {
  if (node->GetType() != u"Table") {
    for (int i = 0; const Node kid = node->GetChild(i); ++i) PrintTables(document, kid, pictures, count);
    return;
  }
  for (auto& [pageIndex, part] : lumarch::BuildTableModel(document.Pdf(), node)) {
    QPD_Page* page = document.Page(pageIndex)->Content();
    lumarch::EnsureGridLayout(part, page);
    for (const auto& row : part.rows) {
      for (const auto& cell : row.cells) {
        const auto& [left, bottom, right, top] = cell.gridRect;
        if (row.IsDrawn()) std::printf("%d %g %g %g %g\n", pageIndex + 1, left, bottom, right, top);
      }
    }
    if (!pictures) continue;
    document.View().GotoPage(pageIndex);
    theApp.GetTableEditorToolHandler()->EditTableOfElement(document.Pdf(), page, node, AfterTableEditing::kStay);
    document.View().SavePicture(std::string(pictures) + "/" + std::to_string(++count) + ".png");
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fputs("Usage: table_grid IN.pdf [PICTURES]\n", stderr);
    return 2;
  }
  test::Editor editor;
  QN_Document* document = editor.Open(arguments[1]);
  if (!document) return 3;
  int tables = 0;
  if (const auto tree = lumarch::GetExistingTagTree(document->Pdf()))
    PrintTables(*document, tree->GetRoot(), count > 2 ? arguments[2] : nullptr, tables);
}
