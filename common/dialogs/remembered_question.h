// A question with a check box by which the user asks not to be asked again.
#pragma once

#include "common/dialogs/messages.h"

namespace accessibility_plugin {

struct RememberedQuestion {
  /// Whether "true" in the preference means that the user is asked, or that he is asked no more.
  enum Meaning { kAsks, kAsksNoMore };
  /// Whether the check box is stored only when the user agrees, or with any answer.
  enum Stored { kWithConsent, kAlways };

  Message message;
  /// Translation key of the check box.
  const char16_t* checkBox;
  // The preference that stores the check box.
  const char16_t* section;
  const char16_t* key;
  Meaning meaning;
  Stored stored;
  /// The answer that counts while nobody is there to be asked.
  bool consentsUnattended = false;
};

/// Asks the user. True for OK and Yes, and when the user wants to be asked no more. The document may close meanwhile.
bool Confirm(const RememberedQuestion& question);

}  // namespace accessibility_plugin
