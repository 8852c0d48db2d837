// What every page tool of the plug-in has in common.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// Registers one page tool with the host and answers its callbacks. The application makes one handler for each tool.
class IToolHandler {
 public:
  IToolHandler() = default;
  IToolHandler(const IToolHandler&) = delete;
  IToolHandler& operator=(const IToolHandler&) = delete;
  virtual ~IToolHandler() = default;

  virtual bool Register() = 0;
  /// The host calls nothing of the tool afterwards.
  bool Unregister();

  /// The host's tool, to be compared with the active one; null while it is not registered.
  QN_Tool* GetTool() const { return tool_; }

 protected:
  /// Makes a tool that can never be chosen.
  void MakeUnavailable(const char* name);

  QN_Tool* tool_ = nullptr;
};

}  // namespace accessibility_plugin
