// What is known of a document's last full check.
#pragma once

#include <memory>
#include <string>

#include "engine/check/check.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// A part of the document's record. Looking at rules again brings the results up to date.
struct LastCheck {
  std::shared_ptr<lumarch::IPDF_CheckResults> results;
  /// As it ran.
  CCheckOption options;
  /// The document had a structure.
  bool hadTagTree = false;
  /// Where its report was written: the document may be saved under another name.
  std::u16string reportPath;
  /// The document carries a copy of the report.
  bool isReportAttached = false;
};

}  // namespace accessibility_plugin
