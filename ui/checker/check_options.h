// The options of the full check.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

class ActionParameters;

/// The dialog of the options. In an action step it works on the step's parameters.
class CKivDlgCheckOption {
 public:
  virtual ~CKivDlgCheckOption() = default;

  /// True when the user accepted; the parameters hold the choice then.
  virtual bool DoModal() = 0;
};

/// Null while this build has no check. The parameters must outlive the dialog.
std::unique_ptr<CKivDlgCheckOption> CreateCheckOptions(QN_Window* parent, ActionParameters& parameters);

}  // namespace accessibility_plugin
