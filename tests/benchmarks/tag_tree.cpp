// What it costs to find the nodes of a large structure tree, and to tag page content piece by piece. Time should grow
// with the number of nodes and pieces, no faster.
#include "engine/tagtree/tag_tree.h"

#include <benchmark/benchmark.h>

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

/// One page with so many words, and a structure of as many elements side by side.
std::string Document(int count) {
  std::string words, kids;
  std::vector<std::string> elements;
  for (int i = 0; i < count; ++i) {
    words += "BT /F1 8 Tf " + std::to_string(i % 100 * 6) + ' ' + std::to_string(i / 100 * 8) + " Td (word) Tj ET\n";
    kids += std::to_string(7 + i) + " 0 R ";
    elements.push_back("<< /S /P /P 6 0 R >>");
  }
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

struct Opened {
  explicit Opened(int count) : document(editor.Open(folder.Write("large.pdf", Document(count)))) {}

  std::shared_ptr<IInnerTagTree> Tree() const {
    return std::dynamic_pointer_cast<IInnerTagTree>(GetTagTreeManager().GetTagTree(document->Pdf(), false, true));
  }

  test::TemporaryFolder folder;
  test::Editor editor;
  QN_Document* document;
};

/// For each node by its handle: the node object, the one before it, and its path.
void FindNodes(benchmark::State& state) {
  const int count = static_cast<int>(state.range(0));
  const Opened opened(count);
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
  const Opened opened(count);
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

}  // namespace
