// Walks the structure of a PDF file as the plug-in's engine sees it and as the host does, and compares the two.
//
//   tag_tree IN.pdf
//
// Prints the number of nodes, and what each walk took. Exit code 1: the trees differ; 3: the file cannot be opened.
#include "engine/tagtree/tag_tree.h"

#include <chrono>
#include <cstdio>
#include <vector>

#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/host/application/provide.h"
#include "platform/host/structure/struct_tree.h"
#include "tests/tools/open_in_editor.h"

namespace {

// A stop on a walk. Nodes compare by address, so two walks are equal only if they meet the same
// host nodes in the same order and at the same depths.
struct Place {
  int depth;
  const void* node;
  bool operator==(const Place&) const = default;
};

// Goes depth first with a stack of its own instead of recursion. Siblings are pushed last to
// first, so the first is popped next and its whole branch is listed before the second.
std::vector<Place> WalkHost(const QPD_StructTree& tree) {
  std::vector<Place> places;
  std::vector<Place> waiting;
  for (auto top = tree.Kids().rbegin(); top != tree.Kids().rend(); ++top) waiting.push_back({1, *top});
  while (!waiting.empty()) {
    const Place place = waiting.back();
    waiting.pop_back();
    places.push_back(place);
    const auto* node = static_cast<const QPD_StructNode*>(place.node);
    // Other kinds of node are leaves here, and the cast below holds for elements alone.
    if (node->Kind() != kStructElement) continue;
    const auto& kids = static_cast<const QPD_StructElement*>(node)->Kids();
    for (auto kid = kids.rbegin(); kid != kids.rend(); ++kid) waiting.push_back({place.depth + 1, *kid});
  }
  return places;
}

// Needs no stack, since the engine's nodes know parent and sibling. The root has depth 0 and is
// not listed, so its children start at 1 like the top nodes of `WalkHost`.
std::vector<Place> WalkEngine(lumarch::ITagTree& tree) {
  std::vector<Place> places;
  std::shared_ptr<lumarch::IPDFTreeNode> node = tree.GetRoot();
  int depth = 0;
  while (node) {
    if (depth > 0) places.push_back({depth, static_cast<lumarch::ITagTreeNode&>(*node).GetHostNode()});
    if (auto child = node->GetFirstChild()) {
      node = std::move(child);
      ++depth;
      continue;
    }
    // Climbs to the nearest node with a sibling still to visit. When the climb runs out of
    // parents, `node` is null and both loops end.
    while (node && !node->GetNextSibling()) {
      node = node->GetParent();
      --depth;
    }
    if (node) node = node->GetNextSibling();
  }
  return places;
}

// The time is taken before printing, so the output does not count towards it.
template <typename Walk>
std::vector<Place> Measure(const char* who, Walk walk) {
  const auto start = std::chrono::steady_clock::now();
  std::vector<Place> places = walk();
  const std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
  std::printf("%s: %zu nodes in %.1f ms\n", who, places.size(), took.count());
  return places;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("Usage: tag_tree IN.pdf\n", stderr);
    return 2;
  }
  host::Application application;
  host::ProvideHost();
  SetHostManager(host::FunctionTables::Get().Manager(), nullptr);
  QN_Document* document = OpenOrExit(application, arguments[1]);
  const QPD_StructTree* hostTree = QPD_StructTree::Of(document->Pdf(), false);
  const auto tree = lumarch::GetExistingTagTree(document->Pdf());
  // Two missing trees count as the same, and a single missing one as a difference. C++ leaves open
  // which operand of the comparison below is evaluated first, so the two printed lines have no
  // fixed order.
  bool same = !hostTree == !tree;
  if (hostTree && tree)
    same = Measure("host", [&] { return WalkHost(*hostTree); }) == Measure("engine", [&] { return WalkEngine(*tree); });
  if (!same) std::fputs("The trees differ.\n", stderr);
  lumarch::GetTagTreeManager().ReleaseTagTree(document->Pdf());
  return same ? 0 : 1;
}
