// What the application asks of a page tool.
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
  virtual bool Unregister() = 0;
  /// The document closes; its handles still answer. The tool keeps nothing of it.
  virtual void ForgetDocument(QN_Document* document) = 0;
};

}  // namespace accessibility_plugin
