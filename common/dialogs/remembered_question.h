// A question with a check box by which the user asks not to be asked again.
#pragma once

#include "common/dialogs/messages.h"

namespace accessibility_plugin {

struct RememberedQuestion {
  /// What the preference says when it is true.
  enum Meaning { kAsks, kAsksNoMore };
  /// When the check box is written into the preference.
  enum Stored { kWithConsent, kAlways };

  Message message;
  /// Translation key of the check box.
  const char16_t* checkBox;
  // The preference
  const char16_t* section;
  const char16_t* key;
  Meaning meaning;
  Stored stored;
  /// What counts while nobody is there to be asked.
  bool consentsUnattended = false;
};

/// True for OK and Yes, and when the user wants to be asked no more. The document may close meanwhile.
bool Confirm(const RememberedQuestion& question);

}  // namespace accessibility_plugin
