// What is known of a document's last full check.
#pragma once

#include <memory>
#include <string>

#include "engine/check/check.h"
#include "engine/tagtree/tag_tree.h"
#include "ui/checker/check_option.h"

namespace accessibility_plugin {

/// What the last full check has found, a part of the document's record. Checking single rules again brings the results
/// up to date.
struct LastCheck {
  std::shared_ptr<lumarch::IPDF_CheckResults> results;
  /// The options that the check ran with.
  CCheckOption options;
  /// The structure that the document had.
  std::weak_ptr<lumarch::ITagTree> tagTree;
  /// The path of the report. The document may be saved under another name since.
  std::u16string reportPath;
  /// True when the document carries a copy of the report.
  bool isReportAttached = false;
};

}  // namespace accessibility_plugin
