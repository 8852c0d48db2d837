// The command that gives figures their alternate texts.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The parameters of the command as a step of an action sequence.
struct AltTextActionParams {
  /// The step may ask the user. Not stored.
  bool interactive = false;
  bool includeAll = false;
  std::u16string defaultText;
  int figureIndex = -1;
  bool showAlert = false;
};

/// False while this build has no such command: it is disabled then.
bool HasSetAlternateText();

/// What became of the command.
enum class AltTextResult { kDone, kCancelled, kNoTags };

/// Goes through the figures of the document. Without parameters, or when they say so, the user is asked.
AltTextResult RunSetAlternateText(QPD_Document* document, const AltTextActionParams* parameters);

/// Lets the user edit the default text of an action step; false when the user cancelled.
bool EditDefaultAltText(QN_Window* parent, std::u16string& text);

}  // namespace accessibility_plugin
