// Opening a table and making its header IDs takes time in proportion to its cells.
#include "engine/table/table_editor.h"

#include <benchmark/benchmark.h>

#include "platform/host/application/page.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/outlined_pdf.h"

namespace {

/// Rows of ten cells, the first of them a header, all on one page.
void OpenTableAndMakeIds(benchmark::State& state) {
  std::string rows;
  for (int i = 0; i < state.range(0); i += 10)
    rows += "TR(TH(head) TD(a) TD(b) TD(c) TD(d) TD(e) TD(f) TD(g) TD(h) TD(i)) ";
  const test::TemporaryFolder folder;
  const std::string path = folder.Write("table.pdf", test::OutlinedPdf("Table(" + rows + ")"));
  test::Editor editor;
  for (auto _ : state) {
    state.PauseTiming();
    editor.Application().CloseDocuments();
    QN_Document* document = editor.Open(path);
    state.ResumeTiming();
    const auto tables = lumarch::GetTableEditorMgr().GetTableEditor(document->Pdf());
    if (!tables->OpenTableAt(document->Page(0)->Content(), test::GetOutlinePoint(0)) || !tables->ApplyChanges())
      state.SkipWithError("No IDs were made.");
  }
}
BENCHMARK(OpenTableAndMakeIds)->Arg(1000)->Arg(4000)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
