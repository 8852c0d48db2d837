// The conversion to PDF/UA.
#pragma once

#include <memory>

namespace accessibility_plugin {

class CAccessibility_AccessibleFix {
 public:
  virtual ~CAccessibility_AccessibleFix() = default;

  /// Converts the active document and writes the report. `kPdfUaFinished` when it came to its end.
  virtual int MakePdfUa() = 0;
};

constexpr int kPdfUaFinished = 5;

/// Null while this build has no conversion: its command is disabled.
std::shared_ptr<CAccessibility_AccessibleFix> CreateAccessibleFix();

}  // namespace accessibility_plugin
