// Keeps floating dialogs out of the way of a modal one.
#pragma once

#include <memory>
#include <vector>

#include "engine/document/document_record.h"
#include "platform/kivra/dialog.h"

namespace accessibility_plugin {

/// Hides the visible ones of the dialogs for a scope. They stay hidden when the document closes meanwhile.
class HiddenDialogs {
 public:
  /// The list may hold null pointers.
  HiddenDialogs(std::vector<std::shared_ptr<Kivra::Dialog>> dialogs, QPD_Document* document);
  ~HiddenDialogs();
  HiddenDialogs(const HiddenDialogs&) = delete;
  HiddenDialogs& operator=(const HiddenDialogs&) = delete;

 private:
  std::vector<std::shared_ptr<Kivra::Dialog>> hidden_;
  lumarch::DocumentReference document_;
};

}  // namespace accessibility_plugin
