// Repairs what a failed rule has found: by the engine, with a dialog, or through another plug-in of the editor.
#pragma once

#include <cstddef>

#include "platform/interface/types.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

struct RuleFixRequest {
  /// The active one. It may close while a fix lets the user act.
  QN_Document* document;
  /// For the dialogs of other plug-ins.
  QN_Window* parent;
  /// Where to begin among the rule's findings in the stored results.
  size_t findingIndex;
};

/// One row of what can be repaired.
struct RuleFix {
  /// False when there was nothing to do, and when the user cancelled.
  bool (*run)(const RuleFixRequest& request);
  /// The document's protection allows the fix, and the plug-in that it needs is there. Null where that the document may
  /// be edited is enough.
  bool (*isAllowed)(QN_Document* document) = nullptr;
  /// The document has what the fix needs. Null where it needs nothing.
  bool (*isAvailable)(QN_Document* document) = nullptr;
};

extern const RuleFix kPermissionFix, kTextRecognitionFix, kTaggingFix, kLanguageFix, kTitleFix, kBookmarksFix,
    kTabOrderFix, kTaggedFieldsFix, kFieldDescriptionsFix, kFigureTextFix;

/// The rule has a fix, and the document has what that needs.
bool IsRuleFixAvailable(QN_Document* document, const CheckRule& rule);
/// The document's protection allows the fix, and the plug-in that it needs is there.
bool CanFixRule(QN_Document* document, const CheckRule& rule);
/// True when something was done, so that the rule is worth checking again: only that tells whether it passes now. False
/// when the user cancelled.
bool FixRule(const CheckRule& rule, const RuleFixRequest& request);

}  // namespace accessibility_plugin
