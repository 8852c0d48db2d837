// Reads the content of all pages of a PDF file as the plug-in's engine shows it.
//
//   content_tree IN.pdf [--print]
//
// Prints the number of items and what reading took, with --print also the items. Exit code 3: the file cannot be
// opened.
#include "tests/support/content_tree.h"

#include <chrono>
#include <cstdio>
#include <cstring>

#include "platform/host/application/provide.h"
#include "tests/tools/open_in_editor.h"

namespace {

int CountItems(lumarch::IPDF_ContentItem& item) {
  int count = 1;
  for (int i = 0; const auto child = item.GetChild(i); ++i) count += CountItems(*child);
  return count;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fputs("Usage: content_tree IN.pdf [--print]\n", stderr);
    return 2;
  }
  host::Application application;
  host::ProvideHost();
  SetHostManager(host::FunctionTables::Get().Manager(), nullptr);
  QN_Document* document = OpenOrExit(application, arguments[1]);
  const auto start = std::chrono::steady_clock::now();
  const auto content = lumarch::GetContentMgr().GetDocContent(document->Pdf(), true);
  const std::chrono::duration<double, std::milli> opened = std::chrono::steady_clock::now() - start;
  const auto root = content->GetRootItem();
  for (int i = 0; const auto page = root->GetChild(i); ++i) content->LoadPageItems(page);
  const std::chrono::duration<double, std::milli> read = std::chrono::steady_clock::now() - start;
  std::printf("%u pages after %.1f ms, %d items after %.1f ms\n", root->GetChildCount(), opened.count(),
              CountItems(*root), read.count());
  if (count > 2 && std::strcmp(arguments[2], "--print") == 0) std::fputs(test::Describe(*root).c_str(), stdout);
  lumarch::GetContentMgr().RemoveDocContent(document->Pdf());
  return 0;
}
