// The command that gives figures their alternate texts.
#pragma once

#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The parameters of the command as a step of an action sequence.
struct AltTextActionParams {
  /// True when the step may ask the user. This is not stored.
  bool interactive = false;
  bool includeAll = false;
  std::u16string defaultText;
  int figureIndex = -1;
  bool showAlert = false;
};

enum class AltTextResult {
  kDone,
  kCancelled,
  /// The document has no tags, or may not be edited.
  kRefused,
};

/// Goes through the figures of the active document. As a step it goes only through those without a text, and gives them
/// the default text when nobody may be asked.
AltTextResult RunSetAlternateText(QPD_Document* document, const AltTextActionParams* parameters);

/// The message that a document needs tags before its figures can get texts.
std::u16string GetNoTagsText();

}  // namespace accessibility_plugin
