// The operators of a content stream in a row, as writing needs them. A slot is the place in front of a step, or behind
// the last one; it has the index of the step that follows.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/host/content/operators.h"

namespace host {

struct ContentStep {
  Operator code;
  /// From the first operand to behind the operator.
  uint32_t begin;
  uint32_t end;
  /// For an operator that paints a path, the step that begins the path; for every other step itself.
  uint32_t pathStep;
  /// True when a path is being built in front of the step: nothing else can stand there.
  bool isInsidePath;
  /// For an operator that paints a path: nothing but the path stands between its beginning and here.
  bool isPurePath;
  /// Shows a text without characters.
  bool isEmptyText;
};

std::vector<ContentStep> ReadSteps(std::string_view content);

}  // namespace host
