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

enum class AltTextResult {
  kDone,
  kCancelled,
  /// The document has no tags, or may not be edited.
  kRefused,
};

/// Goes through the figures of the active document: as a step through those without a text, which get the default text
/// when nobody may be asked.
AltTextResult RunSetAlternateText(QPD_Document* document, const AltTextActionParams* parameters);

/// Says that a document needs tags before its figures can get texts.
std::u16string GetNoTagsText();

}  // namespace accessibility_plugin
