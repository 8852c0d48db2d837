// The conversion to PDF/UA.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Runs the host's conversion in a progress bar, as one undo step.
class CAccessibility_AccessibleFix {
 public:
  /// Converts the active document. Documents that may not be changed are refused, and so are those that no conversion
  /// could make accessible. `kPdfUaFinished` when the document keeps the standard now. With any other answer it does
  /// not, though it may have come nearer. When nobody sits in front of the editor, a log line says how it ended.
  int MakePdfUa();
  /// Tags what has no tags by its layout, as the conversion does, and leaves all else alone. False when the user has
  /// cancelled it.
  bool TagRest(QN_Document* document);

 private:
  int Convert(QN_Document* document);
};

constexpr int kPdfUaFinished = 5;

}  // namespace accessibility_plugin
