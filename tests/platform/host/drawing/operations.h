#pragma once

#include "platform/host/annotations/provide.h"
#include "platform/host/base/provide.h"
#include "platform/host/content/provide.h"
#include "platform/host/drawing/provide.h"

namespace test {

/// Lets the test call the operations of drawing and of what it stands on.
inline void ProvideOperations() {
  static const bool provided = [] {
    host::FunctionTables& tables = host::FunctionTables::Get();
    host::ProvideBase(tables);
    host::ProvideContent(tables);
    host::ProvideAnnotations(tables);
    host::ProvideDrawing(tables);
    SetHostManager(tables.Manager(), nullptr);
    return true;
  }();
  static_cast<void>(provided);
}

}  // namespace test
