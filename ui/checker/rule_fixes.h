// Repairs what a failed rule has found: by the engine, with a dialog, or through another plug-in of the editor.
#pragma once

#include <cstddef>
#include <cstdint>

#include "platform/interface/types.h"

namespace accessibility_plugin {

struct RuleFixRequest {
  /// The active one. It may close while a fix lets the user act.
  QN_Document* document;
  /// For the dialogs of other plug-ins.
  QN_Window* parent;
  /// Where to begin among the rule's findings in the stored results.
  size_t findingIndex;
};

/// The rule has a fix, and the document has what that needs.
bool IsRuleFixAvailable(QN_Document* document, uint32_t ruleId);
/// The document's protection allows the fix. For bookmarks and field descriptions the plug-in that repairs them is
/// asked, so it must be there.
bool CanFixRule(QN_Document* document, uint32_t ruleId);
/// True when something was done, so that the rule is worth checking again: only that tells whether it passes now. False
/// when the user cancelled, and without the plug-in that the fix needs.
bool FixRule(uint32_t ruleId, const RuleFixRequest& request);

}  // namespace accessibility_plugin
