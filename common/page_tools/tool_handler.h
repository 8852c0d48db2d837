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
  /// Takes the tool back from the host, which calls nothing of it afterwards.
  virtual bool Unregister() = 0;
  /// Drops all that the tool keeps of the document, which is closing. Its handles still answer.
  virtual void ForgetDocument(QN_Document* document) = 0;
};

}  // namespace accessibility_plugin
