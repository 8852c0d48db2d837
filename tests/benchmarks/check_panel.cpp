// What it costs to list the findings of a check, beside what the check costs. Listing must be the smaller part.
#include "ui/checker/check_panel.h"

#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "core/application.h"
#include "platform/kivra/tree_text.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "ui/checker/accessibility_check.h"

namespace {

using namespace accessibility_plugin;

constexpr int kFigureCount = 10000;

/// One page of figures without alternate text.
std::string Figures() {
  // Figure i has MCID i and is object 6 + i, after the five objects put in front below. The
  // squares form a grid of 100 by 100: figure 9,999 lies at 594, 792 and still fits the page of
  // 600 by 800.
  std::string content, kids;
  std::vector<std::string> figures;
  for (int i = 0; i < kFigureCount; ++i) {
    const std::string number = std::to_string(i);
    content += "/Figure << /MCID " + number + " >> BDC " + std::to_string(i % 100 * 6) + ' ' +
               std::to_string(i / 100 * 8) + " 4 4 re f EMC\n";
    kids += std::to_string(6 + i) + " 0 R ";
    figures.push_back("<< /S /Figure /P 5 0 R /Pg 3 0 R /K " + number + " >>");
  }
  // The same list serves as the root's kids and as the parent tree's entry for the page, where the
  // position of a figure must equal its MCID.
  figures.insert(
      figures.begin(),
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
       "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /StructParents 0 >>",
       test::Stream(content),
       "<< /Type /StructTreeRoot /K [" + kids + "] /ParentTree << /Nums [0 [" + kids + "]] >> >>"});
  return test::Pdf(figures);
}

struct Opened {
  Opened() { options.document = editor.Open(folder.Write("figures.pdf", Figures())); }

  // Declared before the editor, so that the folder is destroyed after it and the file outlasts the
  // open document.
  test::TemporaryFolder folder;
  test::Editor editor;
  CCheckOption options;
};

void CheckFigures(benchmark::State& state) {
  const Opened opened;
  for (auto _ : state) theApp.GetCheck()->RunCheck(opened.options);
}
BENCHMARK(CheckFigures)->Unit(benchmark::kMillisecond);

void ListFigures(benchmark::State& state) {
  Opened opened;
  // Checked once outside the loop, so that only the listing is timed.
  theApp.GetCheck()->RunCheck(opened.options);
  opened.editor.ShowPanel(CCheckPanelToolHandler::kCommand);
  const auto view = theApp.GetCheckPanel()->FindView(opened.options.document->Pdf());
  for (auto _ : state) {
    view->ShowResults();
    view->GetRows().Open(Kivra::FindRow(view->GetTree(), {u"Alternate Text", u"figures"}));
    // Each finding needs its own row, so fewer rows than figures would mean that too little work
    // was measured.
    if (view->GetTree().GetCount() < kFigureCount) state.SkipWithError("Findings are missing.");
    state.PauseTiming();
    // Clearing the rows is kept off the clock.
    view->GetRows().Reset(nullptr);
    state.ResumeTiming();
  }
}
BENCHMARK(ListFigures)->Unit(benchmark::kMillisecond);

}  // namespace
