// Somebody who answers the library's file dialogs and menus as they come up, in place of the script.
#pragma once

#include <string>

#include "platform/kivra/context_menu.h"
#include "platform/kivra/script.h"

namespace Kivra {

/// Answers for as long as it lives. There is one respondent at a time.
class KIVRA_API Respondent {
 public:
  Respondent();
  virtual ~Respondent();
  Respondent(const Respondent&) = delete;
  Respondent& operator=(const Respondent&) = delete;

  /// The respondent; null while the script answers.
  static Respondent* Get();

  /// Returns the chosen Windows path; an empty one cancels.
  virtual std::u16string AskForFile(const FileRequest& request) = 0;
  /// Runs the command of the entry that is chosen. Nothing may be chosen.
  virtual void ChooseFrom(const ContextMenu& menu) = 0;
};

}  // namespace Kivra
