// The recording plug-in as a library of its own.

#include "tests/platform/host/application/recording_plugin.h"

extern "C" [[gnu::visibility("default")]] int PlugInMain(uint32_t* version, HandshakeProcedure* handshake) {
  return recording_plugin::PlugInMain(version, handshake);
}
