// The options of the full check as a step of an action sequence keeps them.
#pragma once

#include <string>
#include <vector>

#include "common/action_parameters.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// What the parameters of a step say.
struct CheckStep {
  /// The indexes of the pages in the range. Empty when a part of it names none.
  std::vector<int> GetPages() const;

  /// Without pages: a step is for any document, and keeps the range as it was typed.
  CCheckOption options;
  /// "1,5-9,12"; empty when all pages are checked.
  std::u16string pageRange;
};

/// What the step does not say has its default; all rules are checked then.
CheckStep LoadActionParameters(const ActionParameters& parameters);
/// The folder is saved into the step at once, the rest when the caller saves the parameters.
void SaveActionParameters(const CheckStep& step, ActionParameters& parameters);

}  // namespace accessibility_plugin
