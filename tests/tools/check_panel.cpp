// Checks a PDF file from the ribbon, holds the checker panel against the report, and clicks every finding.
//
//   check_panel IN.pdf
//
// Prints how many findings mark a place and how many have none. Exit code 1: the panel and the report differ, or a mark
// lies beside its page; 3: the file cannot be opened.
#include "ui/checker/check_panel.h"

#include <cstdio>
#include <filesystem>
#include <string>

#include "common/drawing/highlights.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/preferences.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/tools/open_in_editor.h"

namespace {

using namespace accessibility_plugin;
using Kivra::TreeItem;

class Reader {
 public:
  Reader(QN_Document* document, Kivra::Person person, const std::string& report)
      : document_(document),
        person_(person),
        tree_(*person.GetTree()),
        report_(reinterpret_cast<const char16_t*>(report.data()), report.size() / 2) {}

  int Run() {
    for (TreeItem category = tree_.GetRootItem(); category; category = tree_.GetNextItem(category))
      ReadCategory(category);
    std::printf("%d findings with a place, %d without\n", marked_, unmarked_);
    return faults_ > 0;
  }

 private:
  void Complain(TreeItem row, const char* fault) {
    std::printf("%s: %s\n", text::ToUtf8(tree_.GetItemText(row)).c_str(), fault);
    ++faults_;
  }

  void ReadCategory(TreeItem category) {
    int issues = 0;
    tree_.ExpandItem(category);
    for (TreeItem rule = tree_.GetChildItem(category); rule; rule = tree_.GetNextItem(rule)) {
      const std::u16string line = tree_.GetItemText(rule);
      const size_t dash = line.find(u" - ");
      const std::u16string state = line.substr(dash + 2, line.find(u" (") - dash - 2);
      if (report_.find(line.substr(0, dash) + u"</td><td>" + state + u"<") == report_.npos)
        Complain(rule, "the report says otherwise");
      issues += state == u" Failed" || state == u" Needs manual check";
      tree_.ExpandItem(rule);
      for (TreeItem finding = tree_.GetChildItem(rule); finding; finding = tree_.GetNextItem(finding)) Click(finding);
    }
    const std::u16string line = tree_.GetItemText(category);
    if (line.find(issues ? text::Format(u"(%d ", issues) : u"(") != line.npos ? issues == 0 : issues > 0)
      Complain(category, "its rules say otherwise");
  }

  void Click(TreeItem finding) {
    CGeneralUtils::ClearHighlights();
    person_.Click(tree_, finding);
    const PageHighlights& highlights = GetHighlights(document_);
    ++(highlights.empty() ? unmarked_ : marked_);
    for (const auto& [pageIndex, rects] : highlights) {
      const FloatRect page = PDFPageGetBox(PageGetPDFPage(document_->Page(pageIndex)));
      const FloatRect& rect = rects.front();
      if (rect.right < page.left || rect.left > page.right || rect.top < page.bottom || rect.bottom > page.top)
        Complain(finding, "marked beside its page");
    }
  }

  QN_Document* document_;
  Kivra::Person person_;
  Kivra::TreeView& tree_;
  std::u16string report_;
  int marked_ = 0;
  int unmarked_ = 0;
  int faults_ = 0;
};

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) return std::fputs("usage: check_panel IN.pdf\n", stderr), 2;
  const test::TemporaryFolder folder;
  test::Editor editor;
  PreferencesSetInt(u"Accessibility\\Checker", u"bShowDlg", 0);
  PreferencesSetString(u"Accessibility\\Checker\\Report", u"CreatePath", text::WindowsPath(folder.Path("")).c_str());
  QN_Document* document = OpenOrExit(editor.Application(), arguments[1]);
  editor.Application().Activate(document);
  editor.Press("Accessibility_Check_FullCheck");
  const std::string name = std::filesystem::path(arguments[1]).filename();
  const std::string report = test::Read(folder.Path(name + ".accreport.html"));
  return Reader(document, editor.ShowPanel(CCheckPanelToolHandler::kCommand), report).Run();
}
