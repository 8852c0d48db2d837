// The options of the full check as a step of an action sequence keeps them.
#pragma once

#include <string>
#include <vector>

#include "common/action_parameters.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// What the parameters of a step say.
struct CheckStep {
  /// The indexes of the pages in the range. Empty when a part of it names no page.
  std::vector<int> GetPages() const;

  /// The options without pages: a step runs on any document, and keeps the range as it was typed.
  CCheckOption options;
  /// The range of pages, such as "1,5-9,12"; empty when all pages are checked.
  std::u16string pageRange;
};

/// Reads the parameters of a step. Options that it does not name have their defaults, and all rules are checked.
CheckStep LoadActionParameters(const ActionParameters& parameters);
/// Writes the parameters. The folder is saved into the step at once, the rest when the caller saves the parameters.
void SaveActionParameters(const CheckStep& step, ActionParameters& parameters);

}  // namespace accessibility_plugin
