// Keys by their names.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace host::terminal {

/// Reads "Shift" and "Control" as the UI library numbers them. Refuses other names.
uint32_t ReadModifiers(const std::vector<std::u16string>& names);

/// The virtual key of a letter, a digit, "F2", "Delete" and the like. Refuses other names.
int ReadKey(const std::u16string& name);

}  // namespace host::terminal
