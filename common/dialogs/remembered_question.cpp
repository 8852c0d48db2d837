/*
 * Answers a yes-or-no question from a stored preference where it can, and otherwise shows the
 * message with a check box and stores the box's state.
 */
#include "common/dialogs/remembered_question.h"

#include "common/preferences.h"
#include "common/translation.h"

namespace accessibility_plugin {

bool Confirm(const RememberedQuestion& question) {
  const Preferences preferences(question.section);
  const bool silencing = question.meaning == RememberedQuestion::kAsksNoMore;
  bool stored = !silencing;
  preferences.Read(question.key, stored);
  if (stored == silencing) return true;

  const std::u16string label = Translate(question.checkBox);
  MessageBoxCheckBox checkBox{.label = label.c_str()};
  Message message = question.message;
  message.checkBox = &checkBox;
  const int answer = ShowMessage(message);
  if (answer == kNobodyAnswered) return question.consentsUnattended;
  const bool consents = answer == kAnswerOk || answer == kAnswerYes;
  // With `kAsks` a ticked box writes false, with `kAsksNoMore` it writes true; an unticked box
  // writes the opposite.
  if (consents || question.stored == RememberedQuestion::kAlways)
    preferences.Write(question.key, (checkBox.checked != 0) == silencing);
  return consents;
}

}  // namespace accessibility_plugin
