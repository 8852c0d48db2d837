// A plug-in that registers one of everything and writes down what it hears, a line for each call.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/plugin_records.h"

namespace recording_plugin {

int PlugInMain(uint32_t* version, HandshakeProcedure* handshake);

/// What was heard since the last call.
std::vector<std::string> Take();

}  // namespace recording_plugin
