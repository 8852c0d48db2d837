// What the Tags panel costs on a tagged file, whose first tag should hold many others.
//
//   benchmark_tags_panel TAGGED.pdf
//
// Opening reads no page. One edit costs about the same whatever the size of the file; moving all takes time in
// proportion to their number.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstdio>
#include <optional>
#include <string>

#include "core/application.h"
#include "platform/host/structure/struct_tree.h"
#include "tests/support/panel_user.h"
#include "ui/tags/tag_panel.h"

namespace {

using accessibility_plugin::TreeItems;
using Kivra::TreeItem;

std::string path;

/// The panel with its first tag opened.
struct Panel {
  Panel(test::Editor& editor, QN_Document* document)
      : user(editor, "ShowHideTags"),
        view(*accessibility_plugin::theApp.GetTagPanel()->FindView(document->Pdf())),
        top(user.Tree().GetChildItem(user.Tree().GetRootItem())) {
    user.Tree().ExpandItem(top);
  }

  test::PanelUser user;
  accessibility_plugin::CTagPanelView& view;
  TreeItem top;
};

struct Opened {
  test::Editor editor;
  QN_Document* document = editor.Open(path);
  Panel panel{editor, document};
  Kivra::TreeView& tree = panel.user.Tree();
  TreeItems kids = panel.view.GetRows().GetChildren(panel.top);
};

/// Whoever asks for the structure first has the editor read all of it from the file: here, with 1, that has happened.
void ShowAndOpen(benchmark::State& state) {
  test::Editor editor;
  QN_Document* document = editor.Open(path);
  const auto countReadPages = [&] {
    int read = 0;
    for (int i = 0; i < document->Pdf()->PageCount(); ++i) read += document->Page(i)->IsParsed();
    return read;
  };
  editor.Paint();
  if (state.range(0)) QPD_StructTree::Of(document->Pdf());
  const int readBefore = countReadPages();
  std::optional<Panel> shown;
  for (auto _ : state) shown.emplace(editor, document);
  state.counters["rows"] = shown->view.GetRows().GetChildren(shown->top).size();
  state.counters["pages read"] = countReadPages() - readBefore;
}
BENCHMARK(ShowAndOpen)->ArgName("read")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kMillisecond);

// Single rows are selected without the mouse, for which the tree view counts its rows anew after each change.

void RenameOne(benchmark::State& state) {
  Opened opened;
  opened.panel.view.Select({opened.kids[opened.kids.size() / 2]});
  bool isFirst = false;
  for (auto _ : state) {
    isFirst = !isFirst;
    opened.panel.user.Press(Kivra::kKeyF2);
    opened.tree.FinishEditLabel(isFirst ? u"<H1> One" : u"<H2> Two");
  }
  state.counters["edits"] = opened.document->Undo().CountUndo();
}
BENCHMARK(RenameOne)->Iterations(500)->Unit(benchmark::kMillisecond);

void MoveOne(benchmark::State& state) {
  Opened opened;
  bool isFirst = false;
  for (auto _ : state) {
    isFirst = !isFirst;
    opened.panel.view.Select({opened.kids[opened.kids.size() / 2]});
    opened.panel.user.Press(Kivra::kKeyX, Kivra::kModifierControl);
    opened.panel.view.Select({isFirst ? opened.kids.front() : opened.kids.back()});
    opened.panel.user.Press(Kivra::kKeyV, Kivra::kModifierControl);
  }
  state.counters["edits"] = opened.document->Undo().CountUndo();
}
BENCHMARK(MoveOne)->Iterations(500)->Unit(benchmark::kMillisecond);

void DeleteOneAndUndo(benchmark::State& state) {
  Opened opened;
  const TreeItem before = opened.kids[opened.kids.size() / 2];
  int edits = 0;
  for (auto _ : state) {
    opened.panel.view.Select({opened.tree.GetNextItem(before)});
    opened.panel.user.Press(Kivra::kKeyDelete);
    edits += opened.document->Undo().Undo();
  }
  state.counters["edits"] = edits;
}
BENCHMARK(DeleteOneAndUndo)->Iterations(500)->Unit(benchmark::kMillisecond);

/// So many per cent of the kids, from one end to the other, and back with Undo. Selecting them reads their pages.
void SelectAndMoveMany(benchmark::State& state) {
  Opened opened;
  if (state.range(1)) std::ranges::reverse(opened.kids);
  const size_t last = (opened.kids.size() - 3) * state.range(0) / 100;
  for (auto _ : state) {
    opened.panel.user.Click(opened.kids.front());
    opened.panel.user.Click(opened.kids[last], Kivra::kModifierShift);
    if (!opened.tree.Drag(opened.kids.back(), true)) state.SkipWithError("refused");
    opened.document->Undo().Undo();
  }
  state.counters["tags"] = last + 1;
}
BENCHMARK(SelectAndMoveMany)
    ->ArgNames({"percent", "upwards"})
    ->ArgsProduct({{25, 50, 100}, {0, 1}})
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
  benchmark::Initialize(&count, arguments);
  if (count != 2) {
    std::fputs("Usage: benchmark_tags_panel TAGGED.pdf\n", stderr);
    return 2;
  }
  path = arguments[1];
  benchmark::RunSpecifiedBenchmarks();
}
