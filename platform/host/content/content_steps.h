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
  /// The operator reaches from its first operand, at `begin`, to `end`.
  uint32_t begin;
  uint32_t end;
  /// The step that begins the path, for an operator that paints one. For every other operator, the step itself.
  uint32_t pathStep;
  /// True when a path is being built in front of the step: nothing else can stand there.
  bool isInsidePath;
  /// True for an operator that paints a path when only the operators of the path stand between its beginning and here.
  bool isPurePath;
  /// True for an operator that shows a text without characters.
  bool isEmptyText;
};

std::vector<ContentStep> ReadSteps(std::string_view content);

}  // namespace host
