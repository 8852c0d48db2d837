#pragma once

#include "platform/host/annotations/provide.h"
#include "platform/host/base/provide.h"
#include "platform/host/content/provide.h"
#include "platform/host/drawing/provide.h"
#include "tests/support/host_operations.h"

namespace test {

/// Lets the test call the operations of drawing and of what it stands on.
inline void ProvideOperations() {
  [[maybe_unused]] static const bool connected =
      ConnectHost({host::ProvideBase, host::ProvideContent, host::ProvideAnnotations, host::ProvideDrawing});
}

}  // namespace test
