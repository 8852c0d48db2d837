/*
 * Keeps the manager and plug-in id through which operations find their procedures, and empties
 * output strings when a null handle spares the host the call.
 */
#include "platform/interface/host_operation.h"

#include <cstdio>
#include <cstdlib>

#include "platform/interface/byte_string.h"
#include "platform/interface/wide_string.h"

unsigned hostManagerGeneration = 0;

namespace {
QN_HFTManager* hostManager = nullptr;
void* hostPluginId = nullptr;
}  // namespace

void SetHostManager(QN_HFTManager* manager, void* pluginId) {
  hostManager = manager;
  hostPluginId = pluginId;
  // The first handshake makes this 1 while operations still keep 0, so their next call looks the
  // procedure up.
  ++hostManagerGeneration;
}

QN_HFTManager* GetHostManager() { return hostManager; }

void* FindHostProcedure(int category, int selector, const char* name) {
  void* procedure = hostManager ? hostManager->find(category, selector, hostPluginId) : nullptr;
  if (!procedure) {
    std::fprintf(stderr, "The host does not provide %s (%d, %d).\n", name, category, selector);
    std::abort();
  }
  return procedure;
}

void host_operation::Clear(QS_WideString** out) {
  // Only the text goes; the string stays the caller's.
  if (out) WideStringSetText(*out, u"");
}

void host_operation::Clear(QS_ByteString** out) {
  if (out) ByteStringSetText(*out, "");
}
