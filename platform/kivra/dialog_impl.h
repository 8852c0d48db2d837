// What a dialog keeps beside its window: the controls of its layout and the state of its run.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "platform/kivra/button.h"
#include "platform/kivra/values/size.h"

namespace Kivra {

struct DialogImpl {
  void Add(std::shared_ptr<BaseGUIObject> control) {
    if (!control->GetName().empty()) byName.emplace(control->GetName(), control);
    controls.push_back(std::move(control));
  }

  /// The controls in the order of the layout.
  std::vector<std::shared_ptr<BaseGUIObject>> controls;
  std::unordered_map<std::u16string, std::shared_ptr<BaseGUIObject>> byName;
  // The buttons that Return and Escape press; null for none. They are among the controls.
  Button* defaultButton = nullptr;
  Button* cancelButton = nullptr;

  bool isReady = false;
  bool wasShown = false;
  // The state of the modal run.
  bool isRunning = false;
  int result = 0;
};

}  // namespace Kivra
