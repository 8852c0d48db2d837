// Edits the content of a PDF file at random, as a person in the Content panel might, and looks whether page, structure
// and content tree still agree; then undoes and redoes everything.
//
//   edit_content IN.pdf SEED [STEPS] [OUT.pdf]
//
// Prints how many edits of each kind there were, and what went wrong. Exit code 1: something did; 3: the file cannot be
// opened.
#include <cstdio>
#include <cstdlib>

#include "platform/host/application/application.h"
#include "platform/host/application/plugin_library.h"
#include "platform/host/application/provide.h"
#include "tests/support/random_edits.h"

extern "C" int PlugInMain(uint32_t* version, HandshakeProcedure* handshake);

int main(int count, char** arguments) {
  if (count < 3) {
    std::fputs("Usage: edit_content IN.pdf SEED [STEPS] [OUT.pdf]\n", stderr);
    return 2;
  }
  host::Application application;
  host::ProvideHost();
  SetHostManager(host::FunctionTables::Get().Manager(), nullptr);
  std::string message;
  const auto plugin = host::PluginLibrary::Start(PlugInMain, &message);
  QN_Document* document = application.Open(arguments[1], "", &message);
  if (!plugin || !document) {
    std::fprintf(stderr, "%s\n", message.c_str());
    return 3;
  }
  application.Activate(document);
  test::RandomEdits edits(*document, static_cast<unsigned>(std::atoi(arguments[2])));
  const std::vector<std::string> problems = edits.Run(count > 3 ? std::atoi(arguments[3]) : 50);
  for (const auto& [name, times] : edits.GetCounts()) std::printf("%s %d, ", name.c_str(), times);
  std::printf("%zu problems\n", problems.size());
  for (const std::string& problem : problems) std::printf("  %s\n", problem.c_str());
  if (count > 4 && !document->SaveAs(arguments[4], &message)) {
    std::printf("  not saved: %s\n", message.c_str());
    return 1;
  }
  return problems.empty() ? 0 : 1;
}
