// The full accessibility check.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

class CKivDlgCheckOption;

enum CheckResult : int {
  kCheckCancelled = -1,
  kCheckFailed = 0,
  kCheckDone = 1,
};

/// Runs the check on the active document and keeps the state of each document's last check.
class CAccessibilityCheck {
 public:
  virtual ~CAccessibilityCheck() = default;

  /// With `options` the check takes its settings from that dialog, which holds the parameters of an action step.
  virtual CheckResult Check(bool showOptions, CKivDlgCheckOption* options) = 0;
  virtual void ShowReport() = 0;
  /// The document closes.
  virtual void ForgetDocument(QN_Document* document) = 0;
};

/// Null while this build has no check: its commands are disabled.
std::shared_ptr<CAccessibilityCheck> CreateAccessibilityCheck();

/// Fills the catalogue of rules, with their names and help addresses, once at start-up.
void InitCheckRules();

}  // namespace accessibility_plugin
