/*
 * Converts the options of a check to and from the named parameters of a step. Loading and saving
 * must use the same names and the same meaning of "Pages". The page range stays text in between,
 * and GetPages turns it into numbers when they are needed.
 */
#include "ui/checker/check_step.h"

#include "common/page_range/page_numbers.h"
#include "common/text_pieces.h"

namespace accessibility_plugin {

namespace {

// The values of "Pages".
constexpr int kAllPages = 0;
// This value is written for a range, but when loading, any value other than 0 counts as one.
constexpr int kPageRange = 2;

// "PageArray" wins if it is set. Otherwise "FromPage" 3 and "ToPage" 7 become "3-7", and "ToPage"
// alone stays "7".
std::u16string ReadPageRange(const ActionParameters& parameters) {
  if (std::u16string range = parameters.GetText("PageArray"); !range.empty()) return range;
  const std::u16string first = parameters.GetText("FromPage");
  return (first.empty() ? first : first + u"-") + parameters.GetText("ToPage");
}

}  // namespace

// One part that names no page makes the whole range empty, rather than being dropped silently.
std::vector<int> CheckStep::GetPages() const {
  for (const std::u16string& part : CGeneralUtils::SplitText(pageRange, u',')) {
    std::vector<int> named;
    AddPagesFromText(part, named);
    if (named.empty()) return {};
  }
  std::vector<int> pages;
  AddPagesFromText(pageRange, pages);
  return pages;
}

CheckStep LoadActionParameters(const ActionParameters& parameters) {
  CheckStep step;
  CCheckOption& options = step.options;
  // Default rules must go first, so that only those the step asks for remain. A rule without a
  // stored value counts as selected.
  options.rules.clear();
  for (const CheckRule& rule : GetRuleCatalogue())
    if (parameters.GetBool(rule.stepKey, true)) options.rules.insert(rule.id);
  options.attachReport = parameters.GetBool("AttachLog", false);
  options.lastModifiedIndex = parameters.GetInt("CategoryName", 0);
  options.createReport = parameters.GetBool("CreateLog", true);
  if (options.createReport) options.reportFolder = parameters.GetChosenFolder();
  options.showDialog = parameters.GetBool("ShowOptionsDialog", true);
  options.allPages = parameters.GetInt("Pages", kAllPages) == kAllPages;
  if (!options.allPages) step.pageRange = ReadPageRange(parameters);
  return step;
}

void SaveActionParameters(const CheckStep& step, ActionParameters& parameters) {
  const CCheckOption& options = step.options;
  for (const CheckRule& rule : GetRuleCatalogue()) parameters.SetBool(rule.stepKey, options.rules.contains(rule.id));
  parameters.SetBool("AttachLog", options.attachReport);
  parameters.SetInt("CategoryName", options.lastModifiedIndex);
  parameters.SetBool("ShowOptionsDialog", options.showDialog);
  parameters.SetInt("Pages", options.allPages ? kAllPages : kPageRange);
  if (!options.allPages) parameters.SetText("PageArray", step.pageRange);
  parameters.SetBool("CreateLog", options.createReport);
  if (options.createReport) parameters.SaveChosenFolder(options.reportFolder);
}

}  // namespace accessibility_plugin
