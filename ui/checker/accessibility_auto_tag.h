// Automatic tagging of documents and form fields.
#pragma once

#include <memory>

#include "platform/interface/types.h"

namespace accessibility_plugin {

enum class AutoTagMode : int {
  /// Asks for confirmation as the preferences say, and shows the report afterwards.
  kRibbon = 0,
  kAction = 1,
};

class CAccessibilityAutoTag {
 public:
  virtual ~CAccessibilityAutoTag() = default;

  /// True when the document was tagged.
  virtual bool AutotagDoc(QN_Document* document, AutoTagMode mode) = 0;
  virtual void AutoTagFormFields(QN_Document* document) = 0;
  virtual bool CanAutoTagFormFields(QN_Document* document) = 0;
};

/// Null while this build has no automatic tagging: its commands are disabled.
std::shared_ptr<CAccessibilityAutoTag> CreateAccessibilityAutoTag();

}  // namespace accessibility_plugin
