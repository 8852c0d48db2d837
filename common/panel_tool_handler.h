// What every side panel of the plug-in has in common.
#pragma once

#include <cstdint>

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Registers one side panel with the host and answers its callbacks. The application makes one handler for each panel.
class IPanelToolHandler {
 public:
  IPanelToolHandler() = default;
  IPanelToolHandler(const IPanelToolHandler&) = delete;
  IPanelToolHandler& operator=(const IPanelToolHandler&) = delete;
  virtual ~IPanelToolHandler() = default;

  virtual bool Register() = 0;
  /// The host calls nothing of the panel afterwards.
  bool Unregister();
  /// Brings the document's view in step with the document. 0: done, or nothing to do.
  virtual uint32_t RefreshDocument(QN_Document*) { return 0; }

 protected:
  /// Registers a panel that has no view, so that the host lists its name but never shows it.
  void RegisterWithoutView(const char* name);

  QN_Panel* panel_ = nullptr;
};

}  // namespace accessibility_plugin
