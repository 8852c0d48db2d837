// What it costs to find the nodes of a large structure tree, to tag page content piece by piece, and to work on all
// references of a dense page. Time should grow with the number of nodes and pieces, no faster.
#include "engine/tagtree/tag_tree.h"

#include <benchmark/benchmark.h>

#include <optional>
#include <string>

#include "common/tag_node_path.h"
#include "engine/content/object_container.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/host/application/page.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using namespace lumarch;

std::string Word(int index) {
  return "BT /F1 8 Tf " + std::to_string(index % 100 * 6) + ' ' + std::to_string(index / 100 * 8) +
         " Td (word) Tj ET\n";
}

/// One page. `kids` are those of the root; the elements have the numbers from 7 on.
std::string Document(const std::string& words, const std::string& kids, const std::vector<std::string>& elements) {
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>",
      test::Stream(words),
      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
      "<< /Type /StructTreeRoot /K [" + kids + "] >>"};
  objects.insert(objects.end(), elements.begin(), elements.end());
  return test::Pdf(objects);
}

/// So many words, and a structure of as many empty elements side by side.
std::string Document(int count) {
  std::string words, kids;
  for (int i = 0; i < count; ++i) {
    words += Word(i);
    kids += std::to_string(7 + i) + " 0 R ";
  }
  return Document(words, kids, std::vector<std::string>(count, "<< /S /P /P 6 0 R >>"));
}

struct Opened {
  explicit Opened(const std::string& pdf) : document(editor.Open(folder.Write("large.pdf", pdf))) {}

  std::shared_ptr<IInnerTagTree> Tree() const { return GetInnerTagTree(document->Pdf()); }

  test::TemporaryFolder folder;
  test::Editor editor;
  QN_Document* document;
};

/// For each node by its handle: the node object, the one before it, and its path.
void FindNodes(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  const Opened opened(Document(count));
  for (auto _ : state) {
    GetTagTreeManager().ReleaseTagTree(opened.document->Pdf());
    const auto tree = opened.Tree();
    for (int i = 0; i < count; ++i) {
      QPD_StructElement* element = StructTreeGetKid(tree->GetStructTreeHandle(), i);
      const ITagTree::Node node = tree->GetNodeByHandle(StructNodeFromElement(element));
      benchmark::DoNotOptimize(node->GetPrevSibling());
      benchmark::DoNotOptimize(accessibility_plugin::GetTreeItemPath(node));
    }
  }
  state.SetComplexityN(count);
}
BENCHMARK(FindNodes)->Arg(10000)->Arg(100000)->Unit(benchmark::kMillisecond)->Complexity();

/// Each word by itself, as a person does.
void TagWords(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  const Opened opened(Document(count));
  for (auto _ : state) {
    const auto tree = opened.Tree();
    QPD_Page* page = opened.document->Page(0)->Content();
    QPD_PageObjectHolder* words = PDFPageGetObjectHolder(page);
    int i = 0;
    for (const ListedObject& word : ListObjects(words))
      tree->TagPageContent({{page, words, word.position}}, tree->GetRoot()->GetChild(i++), nullptr);
  }
  state.SetComplexityN(count);
}
BENCHMARK(TagWords)->Arg(1000)->Arg(10000)->Iterations(1)->Unit(benchmark::kMillisecond)->Complexity();

/// One page with so many tagged words, all under one element.
std::string DensePage(int count) {
  std::string words, kids;
  for (int i = 0; i < count; ++i) {
    words += "/P <</MCID " + std::to_string(i) + ">> BDC " + Word(i) + "EMC\n";
    kids += std::to_string(i) + ' ';
  }
  return Document(words, "7 0 R", {"<< /S /P /P 6 0 R /Pg 3 0 R /K [" + kids + "] >>"});
}

/// Work on all references of a page that was read, and that nobody has asked anything yet.
void References(benchmark::State& state, void (*work)(ITagTree& tree, const ITagTree::Nodes& references)) {
  const std::string pdf = DensePage(static_cast<int>(state.range(0)));
  std::optional<Opened> opened;
  ITagTree::Nodes references;
  for (auto _ : state) {
    state.PauseTiming();
    references.clear();
    opened.emplace(pdf);
    PDFPageParseContent(opened->document->Page(0)->Content(), nullptr);
    for (int i = 0; const auto kid = opened->Tree()->GetRoot()->GetChild(0)->GetChild(i); ++i)
      references.push_back(kid);
    state.ResumeTiming();
    work(*opened->Tree(), references);
  }
}

void FindBoxes(ITagTree& tree, const ITagTree::Nodes&) { tree.GetRoot()->GetChild(0)->GetPageIndexes(); }
void FindItems(ITagTree& tree, const ITagTree::Nodes&) { tree.GetRoot()->GetChild(0)->GetContentItems(); }
void MakeLabels(ITagTree&, const ITagTree::Nodes& references) {
  for (const ITagTree::Node& reference : references) reference->GetDisplayText();
}
void MakeArtifacts(ITagTree& tree, const ITagTree::Nodes& references) { tree.RemoveContentMarks(references, 0, 0); }

void TwoSizes(benchmark::internal::Benchmark* run) {
  run->Arg(2000)->Arg(8000)->Iterations(10)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(References, boxes, FindBoxes)->Apply(TwoSizes);
BENCHMARK_CAPTURE(References, items, FindItems)->Apply(TwoSizes);
BENCHMARK_CAPTURE(References, labels, MakeLabels)->Apply(TwoSizes);
BENCHMARK_CAPTURE(References, artifacts, MakeArtifacts)->Apply(TwoSizes);

/// The content of as many paragraphs into one.
void MergeParagraphs(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  std::string words, kids;
  std::vector<std::string> elements = {""};
  for (int i = 0; i < count; ++i) {
    words += "/P <</MCID " + std::to_string(i) + ">> BDC " + Word(i) + "EMC\n";
    kids += std::to_string(8 + i) + " 0 R ";
    elements.push_back("<< /S /P /P 7 0 R /Pg 3 0 R /K " + std::to_string(i) + " >>");
  }
  elements.front() = "<< /S /Sect /P 6 0 R /K [" + kids + "] >>";
  const Opened opened(Document(words, "7 0 R", elements));
  const ITagTree::Node section = opened.Tree()->GetRoot()->GetChild(0);
  for (auto _ : state) opened.Tree()->MergeNodesInto(section, section->GetChild(0), nullptr);
}
BENCHMARK(MergeParagraphs)->Arg(5000)->Arg(20000)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
