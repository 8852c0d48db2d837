/*
 * Lists the operators of a content stream in one pass, linking each painted path to its first
 * step.
 */
#include "platform/host/content/content_steps.h"

#include "platform/host/content/content_syntax.h"

namespace host {

std::vector<ContentStep> ReadSteps(std::string_view content) {
  std::vector<ContentStep> steps;
  ContentLexer lexer(content);
  uint32_t pathStep = 0;
  bool isInsidePath = false;
  bool isPure = true;
  while (lexer.NextOperator()) {
    const Operator code = lexer.Code();
    const auto index = static_cast<uint32_t>(steps.size());
    const bool isEmptyText =
        IsShow(code) && !lexer.Operands().empty() && !HasCharacters(lexer.Text(lexer.Operands().back()));
    steps.push_back({code, lexer.Begin(), lexer.End(), index, isInsidePath, false, isEmptyText});
    // The flags describe the place before a step, so they change after it is added. In `0 0 m 9 9
    // l S`, step 2 gets `pathStep` 0 and is pure; a `1 w` before the S would make it impure.
    if (IsPathConstruction(code)) {
      if (!isInsidePath) pathStep = index;
      isInsidePath = true;
    } else if (IsPathPainting(code)) {
      if (isInsidePath) steps.back().pathStep = pathStep;
      steps.back().isPurePath = isInsidePath && isPure;
      isInsidePath = false;
      isPure = true;
    } else {
      isPure &= !isInsidePath;
    }
  }
  return steps;
}

}  // namespace host
