// What the reading-order tool and the Order panel cost on a long tagged file.
//
//   benchmark_order_tool TAGGED.pdf EARLY-PAGE LATE-PAGE
//
// A click, a frame and a painting cost what their page holds, wherever it stands. The panel reads the pages that are
// opened in it and no others.
#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "common/drawing/page_views.h"
#include "core/application.h"
#include "platform/host/application/page.h"
#include "tests/support/panel_user.h"
#include "ui/order/item_boxes.h"
#include "ui/order/reading_order_tool_handler.h"

namespace {

using namespace accessibility_plugin;

std::string path;
// The early page, then the late one, as numbers from 1 that must exist in the file. The benchmark
// argument 0 or 1 chooses between them, and AtPage subtracts 1 for the index.
int pages[2];

/// Tool, dialog and panel, with the whole page in view.
struct AtPage {
  explicit AtPage(benchmark::State& state) : page(*document->View().PageView(pages[state.range(0)] - 1)) {
    editor.ShowPanel("ShowHideOrder");
    editor.Press("Accessibility_Setup_ReadOrder");
    document->View().Resize(page.Rect().right - page.Rect().left, page.Rect().bottom - page.Rect().top);
    document->View().TurnTo(page.page->Index());
    // The first painting happens here, before the timing and before the boxes are counted.
    editor.Paint();
    state.counters["boxes"] = PageBoxes::Of(&page).labels.size();
  }

  // The order of these members matters: the document is opened with the editor, and the page is
  // taken from the document.
  test::Editor editor;
  QN_Document* document = editor.Open(path);
  QN_PageView& page;
};

void Redraw(benchmark::State& state) {
  AtPage at(state);
  for (auto _ : state) {
    RedrawPageView(&at.page);
    at.editor.Paint();
  }
}

void Click(benchmark::State& state) {
  AtPage at(state);
  // The page needs at least one label, since the first is used without a check.
  const IntRect box = PageBoxes::Of(&at.page).labels.begin()->second;
  // Three units inside the corner, so that the click lands in the box and not on its edge.
  const FloatPoint point = at.page.ToPage(box.left + 3, box.top + 3);
  for (auto _ : state) at.editor.Click(at.page, point.x, point.y);
  // Looked at once after the loop, so the check adds nothing to the time of a click.
  if (!theApp.GetReadingOrderTool()->HasSelection()) state.SkipWithError("nothing selected");
}

void Frame(benchmark::State& state) {
  AtPage at(state);
  const IntRect paper = at.page.Rect();
  // The frame runs from 2 units inside one corner to 2 inside the opposite one. On paper from 0, 0
  // to 600, 800 it ends at 598, 798 and takes in nearly the whole page.
  const FloatPoint from = at.page.ToPage(paper.left + 2, paper.top + 2);
  for (auto _ : state) at.editor.Drag(at.page, from, at.page.ToPage(paper.right - 2, paper.bottom - 2));
  if (!theApp.GetReadingOrderTool()->HasSelection()) state.SkipWithError("nothing selected");
}

void OnBothPages(benchmark::internal::Benchmark* measure) {
  // The same fixed number of rounds for both pages, so their times compare directly.
  measure->ArgName("late")->Arg(0)->Arg(1)->Iterations(100)->Unit(benchmark::kMillisecond);
}
BENCHMARK(Redraw)->Apply(OnBothPages);
BENCHMARK(Click)->Apply(OnBothPages);
BENCHMARK(Frame)->Apply(OnBothPages);

void ShowPanelAndOpenOnePage(benchmark::State& state) {
  test::Editor editor;
  QN_Document* document = editor.Open(path);
  const auto countReadPages = [&] {
    int read = 0;
    for (int i = 0; i < document->Pdf()->PageCount(); ++i) read += document->Page(i)->IsParsed();
    return read;
  };
  // Pages parsed by merely opening the file are subtracted, which leaves those that the panel
  // caused.
  const int readBefore = countReadPages();
  for (auto _ : state) {
    const test::PanelUser user(editor, "ShowHideOrder");
    user.Tree().ExpandItem(user.Tree().GetRootItem());
    // Only the last child of the root is opened, so a panel that read all pages would show in the
    // counter.
    user.Tree().ExpandItem(user.Tree().GetLastChildItem(user.Tree().GetRootItem()));
  }
  state.counters["pages read"] = countReadPages() - readBefore;
}
// One round, since a second would begin with pages that the first had parsed.
BENCHMARK(ShowPanelAndOpenOnePage)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  // The program name and three arguments, counted after Initialize has taken out its own options.
  if (count != 4) {
    std::fputs("Usage: benchmark_order_tool TAGGED.pdf EARLY-PAGE LATE-PAGE\n", stderr);
    return 2;
  }
  path = arguments[1];
  for (int i = 0; i < 2; ++i) pages[i] = std::atoi(arguments[2 + i]);
  benchmark::RunSpecifiedBenchmarks();
}
