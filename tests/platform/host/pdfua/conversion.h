// What the tests of PDF/UA ask of a file.
#pragma once

#include <set>
#include <string>

#include "platform/host/pdfua/condition.h"

namespace test {

/// The numbers of the broken conditions. That a file has no metadata says nothing.
std::string BrokenConditions(const std::string& path, const std::set<host::Condition>& without = {});

/// Converts the file in place. True when it keeps the standard then; only then does it say so.
bool ConvertToPdfUa(const std::string& path, const std::set<host::Condition>& without = {});

}  // namespace test
