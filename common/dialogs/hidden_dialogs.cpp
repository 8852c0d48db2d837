#include "common/dialogs/hidden_dialogs.h"

#include <utility>

namespace accessibility_plugin {

HiddenDialogs::HiddenDialogs(std::vector<std::shared_ptr<Kivra::Dialog>> dialogs, QPD_Document* document)
    : hidden_(std::move(dialogs)), document_(document) {
  std::erase_if(hidden_, [](const auto& dialog) { return !dialog || !dialog->IsVisible(); });
  for (const auto& dialog : hidden_) dialog->Show(false);
}

HiddenDialogs::~HiddenDialogs() {
  if (!document_) return;
  for (const auto& dialog : hidden_) dialog->Show(true);
}

}  // namespace accessibility_plugin
