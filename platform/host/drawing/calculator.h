// The small stack language of calculator functions (type 4). It has no loops, so every program ends.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

namespace host {

class Calculator {
 public:
  /// Reads a program; nothing for a text that is none, and for one that is too long.
  static std::optional<Calculator> Parse(std::string_view text);

  /// Runs the program and returns what is on the stack at the end. A program that takes more values than there are
  /// finds zeros.
  std::vector<double> Run(std::vector<double> stack) const;

 private:
  struct Step {
    /// The index of an operator, or one of the steps below.
    int operation;
    /// The number to push, or how many steps to skip.
    double value = 0;
  };
  /// Reads one step; nothing for an unknown word.
  static std::optional<Step> ParseStep(std::string_view token);

  static constexpr int kPush = -1;
  static constexpr int kSkip = -2;
  static constexpr int kSkipUnless = -3;

  std::vector<Step> steps_;
};

}  // namespace host
