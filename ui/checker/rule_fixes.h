// Repairs what a failed rule has found: by the engine, with a dialog, or through another plug-in of the editor.
#pragma once

#include <cstddef>

#include "platform/interface/types.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

struct RuleFixRequest {
  /// The active document. It may close while a fix lets the user act.
  QN_Document* document;
  /// The window for the dialogs of other plug-ins.
  QN_Window* parent;
  /// The index of the finding to begin with, in the stored results of the rule.
  size_t findingIndex;
};

/// One way to repair what a rule has found.
struct RuleFix {
  /// Repairs it. False when there was nothing to do, and when the user cancelled.
  bool (*run)(const RuleFixRequest& request);
  /// True when the document's protection allows the fix and the plug-in that it needs is there. Null when any document
  /// that may be edited allows it.
  bool (*isAllowed)(QN_Document* document) = nullptr;
  /// True when the document has what the fix needs. Null when it needs nothing.
  bool (*isAvailable)(QN_Document* document) = nullptr;
};

extern const RuleFix kPermissionFix, kTextRecognitionFix, kTaggingFix, kLanguageFix, kTitleFix, kBookmarksFix,
    kTabOrderFix, kTaggedFieldsFix, kFieldDescriptionsFix, kFigureTextFix;

/// True when the rule has a fix and the document has what that needs.
bool IsRuleFixAvailable(QN_Document* document, const CheckRule& rule);
/// True when the document's protection allows the fix and the plug-in that it needs is there.
bool CanFixRule(QN_Document* document, const CheckRule& rule);
/// Runs the rule's fix. True when something was done; whether the rule passes now, only another check tells. False when
/// the user cancelled.
bool FixRule(const CheckRule& rule, const RuleFixRequest& request);

}  // namespace accessibility_plugin
