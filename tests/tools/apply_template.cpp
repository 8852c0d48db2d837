// Calls the plug-in as another plug-in would, and saves the result.
//
//   apply_template TEMPLATE.pdf TARGET.pdf OUT.pdf [UNDONE.pdf]    tags the target as the template is tagged
//   apply_template --remove-repeated IN.pdf OUT.pdf               removes text that is stamped over the pages
//
// The first form prints the counts, and with UNDONE.pdf also saves what one undo leaves. Exit code 1: the plug-in
// reported a failure; 3: a file cannot be opened.
#include <cstdio>
#include <ctime>
#include <filesystem>

#include "platform/text/paths.h"
#include "tests/support/editor.h"
#include "tests/support/other_plugin.h"
#include "tests/tools/open_in_editor.h"

namespace {

std::u16string WindowsPath(const char* path) { return text::WindowsPath(std::filesystem::absolute(path).string()); }

}  // namespace

int main(int count, char** arguments) {
  if (count < 4) {
    std::fputs("Usage: apply_template TEMPLATE.pdf|--remove-repeated TARGET.pdf OUT.pdf [UNDONE.pdf]\n", stderr);
    return 2;
  }
  test::Editor editor;
  if (arguments[1] == std::string("--remove-repeated")) {
    return !test::Call(lumarch_extension::kRemoveRepeatedTextToFile, WindowsPath(arguments[2]).c_str(),
                       WindowsPath(arguments[3]).c_str(), nullptr);
  }
  QN_Document* model = OpenOrExit(editor.Application(), arguments[1]);
  QN_Document* target = OpenOrExit(editor.Application(), arguments[2]);
  TemplateTagResult result;
  const std::clock_t start = std::clock();
  const bool isTagged =
      test::Call(lumarch_extension::kApplyTemplateTags, model->Pdf(), target->Pdf(), nullptr, &result);
  std::printf(
      "status %d, elements %d, boxes %d, placed %d, failed %d, dropped %d, without page %d, artifacts %d, %.2f s\n",
      static_cast<int>(result.status), result.createdElements, result.boxCount, result.placedBoxes, result.failedBoxes,
      result.droppedBoxes, result.nodesWithoutPage, result.remadeArtifacts,
      static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
  if (!target->SaveAs(arguments[3])) return 1;
  if (count > 4) {
    target->Undo().Undo();
    if (!target->SaveAs(arguments[4])) return 1;
  }
  return isTagged ? 0 : 1;
}
