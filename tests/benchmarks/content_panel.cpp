// What the Content panel and the element finder cost on large documents.
//
//   benchmark_content_panel [--benchmark_...] [FILE.pdf]
//
// Deleting and undoing should grow with the number of texts, no faster. The other two need a file with many pages.
#include <benchmark/benchmark.h>

#include <string>

#include "core/application.h"
#include "tests/support/content_panel_user.h"
#include "tests/support/files.h"
#include "ui/content/element_finder.h"

namespace {

using namespace accessibility_plugin;

// Set in main before the benchmarks run. While it is empty, the two that need a large file report
// an error instead of measuring.
std::string largeFile;

// All texts lie in one marked container, 50 to a line. Of 4,000 texts the last begins at 588, 711,
// still inside the page.
std::string OneContainer(int texts) {
  std::string content = "/P << /MCID 0 >> BDC ";
  for (int i = 0; i < texts; ++i)
    content += "BT /F 8 Tf " + std::to_string(i % 50 * 12) + ' ' + std::to_string(i / 50 * 9) + " Td (word) Tj ET\n";
  return test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /Resources << /Font << /F << "
                    "/Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                    test::Stream(content + "EMC")});
}

void DeleteEverySecondTextAndUndo(benchmark::State& state) {
  const test::TemporaryFolder folder;
  test::Editor editor;
  QN_Document* document = editor.Open(folder.Write("texts.pdf", OneContainer(static_cast<int>(state.range(0)))));
  test::ContentPanelUser user(editor);
  for (auto _ : state) {
    // Found anew in each round, so no row is kept across the deletion and the undoing.
    const Kivra::TreeItem group = user.Row({u"Page 1", u"Container", u"Text"});
    user.Tree().ExpandItem(group);
    const TreeItems texts = user.View().GetRows().GetChildren(group);
    TreeItems chosen;
    // Every other text, so the deleted ones are never neighbours: of 1,000 texts, the 500 at 0, 2,
    // 4 and so on.
    for (size_t i = 0; i < texts.size(); i += 2) chosen.push_back(texts[i]);
    user.View().Select(chosen);
    user.Choose(u"Delete");
    // Undoing restores the texts for the next round, and its failure shows that the deletion did
    // nothing.
    if (!document->Undo().Undo()) return state.SkipWithError("nothing was deleted");
  }
}
// Four times the texts should take about four times as long.
BENCHMARK(DeleteEverySecondTextAndUndo)->Arg(1000)->Arg(4000)->Unit(benchmark::kMillisecond);

/// Of the first word on page 600, or on the last page of a shorter file.
void FindSelection(benchmark::State& state) {
  if (largeFile.empty()) return state.SkipWithError("no file");
  test::Editor editor;
  QN_Document* document = editor.Open(largeFile);
  test::ContentPanelUser user(editor);
  for (auto _ : state) {
    // Page indices count from 0: a file of 1,000 pages gives index 599, one of 20 pages gives 19.
    document->TextSelection().ranges[std::min(600, document->Pdf()->PageCount()) - 1] = {{0, 3}};
    user.Choose(u"Find Content from Selection");
  }
  // Counted after the timed loop. A page counts as read when it has more than one child, and the
  // comparison adds 1 or 0.
  for (const ContentItem& page : GetChildItems(user.View().GetContent()->GetRootItem()))
    state.counters["pages read"] += page->GetChildCount() > 1;
  state.counters["rows"] = user.Tree().GetCount();
}
// A single round, since a second one would meet pages that the first had already read.
BENCHMARK(FindSelection)->Iterations(1)->Unit(benchmark::kMillisecond);

/// With the opening of the file, as `pdftotext` has it.
void FindAllUnmarkedContent(benchmark::State& state) {
  if (largeFile.empty()) return state.SkipWithError("no file");
  test::Editor editor;
  for (auto _ : state) {
    editor.Open(largeFile);
    theApp.ShowElementFinder();
    Kivra::Person finder = editor.At(u"dlg_elementfinder");
    finder.Pick(u"comboBoxFind", u"Unmarked Content");
    finder.Click(u"radioButtonSearchDocument");
    // Announced before the first click, because a document without matches brings this message at
    // once.
    editor.Expect(u"reached the end");
    // Each click that leaves the message outstanding has found a match. Three matches take four
    // clicks, and the fourth ends the loop uncounted.
    for (finder.Click(u"pushButtonFindNext"); editor.Script().CountLeft() > 0; finder.Click(u"pushButtonFindNext"))
      ++state.counters["matches"].value;
  }
}
BENCHMARK(FindAllUnmarkedContent)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  // Initialize has removed the options it knows from the arguments, so the first one left is the
  // file.
  if (count > 1) largeFile = arguments[1];
  benchmark::RunSpecifiedBenchmarks();
}
