// The conversion to PDF/UA.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Runs the host's conversion in a progress bar, as one undo step.
class CAccessibility_AccessibleFix {
 public:
  /// Converts the active document. Refused are documents that may not be changed, and those that no conversion could
  /// make accessible. `kPdfUaFinished` when it keeps the standard now; any other answer means that it does
  /// not, though it may have come nearer. Where nobody sits in front of the editor, a line says how it ended.
  int MakePdfUa();
  /// Gives what has no tags those of its layout, as the conversion does, and leaves all else alone. False when the
  /// user has cancelled it.
  bool TagRest(QN_Document* document);

 private:
  int Convert(QN_Document* document);
};

constexpr int kPdfUaFinished = 5;

}  // namespace accessibility_plugin
