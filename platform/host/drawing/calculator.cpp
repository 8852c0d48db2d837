/*
 * Turns the text of a program into a flat list of steps and runs that list on a stack of numbers.
 * Parse writes a placeholder step for each brace of a block, and a later "if" or "ifelse" fills
 * these in as forward jumps. Run then walks the list once, calling operators through their index
 * in a table. Bad text is refused while parsing; running reports no errors, since missing values
 * read as 0 and pushes onto a full stack are dropped.
 */
#include "platform/host/drawing/calculator.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace host {
namespace {

// Degrees in one radian: "sin" and "cos" divide by it, and "atan" multiplies.
constexpr double kDegrees = 57.29577951308232;
constexpr size_t kDeepestStack = 1000;
/// The most steps of a program, since it runs for each colour of a picture.
constexpr size_t kMostSteps = 200'000;

// Keeps operators free of checks: taking from an empty stack gives 0, and a push at the limit does
// nothing. The starting values are not cut to the limit.
class Stack {
 public:
  explicit Stack(std::vector<double> values) : values_(std::move(values)) {}

  double Pop() {
    if (values_.empty()) return 0;
    const double value = values_.back();
    values_.pop_back();
    return value;
  }
  void Push(double value) {
    if (values_.size() < kDeepestStack) values_.push_back(value);
  }
  /// The value `depth` below the top.
  double At(double depth) const {
    // The depth comes from the program and may be negative, huge or no number, so it is compared
    // as a double before it is converted to an index.
    return depth >= 0 && depth < double(values_.size()) ? values_[values_.size() - 1 - size_t(depth)] : 0;
  }
  // The depth stays the same because each push moves the next value to it. With 1 2 3 and a count
  // of 2, At(1) gives 2 and then 3, which leaves 1 2 3 2 3. The bound on the loop keeps a huge
  // count from running on.
  void Copy(double count) {
    const double from = count - 1;
    for (double i = 0; i < std::min(count, double(kDeepestStack)); ++i) Push(At(from));
  }
  // Turns the top `count` values upwards by `places`. The double remainder brings negative places
  // into range: for a count of 3, -1 becomes 2. So 1 2 3 turns into 3 1 2 by 1 place and into 2 3
  // 1 by -1. A count beyond the stack changes nothing.
  void Roll(double count, double places) {
    if (count < 1 || count > double(values_.size())) return;
    const auto begin = values_.end() - static_cast<ptrdiff_t>(count);
    const double forward = std::fmod(std::fmod(places, count) + count, count);
    std::rotate(begin, values_.end() - static_cast<ptrdiff_t>(forward), values_.end());
  }
  std::vector<double> Take() { return std::move(values_); }

 private:
  std::vector<double> values_;
};

// Clamped before the cast, which is undefined for numbers out of range: 3e9 becomes 2147483647,
// and -2.7 becomes -2.
int32_t Whole(double value) { return static_cast<int32_t>(std::clamp(std::trunc(value), -2147483648.0, 2147483647.0)); }

// Positive places shift left, negative ones right. The work is done on unsigned bits, so a right
// shift fills with zeros: -8 by -1 gives 2147483644. Shifts of 32 or more are undefined in C++ and
// are answered with 0 first; the double keeps the smallest int from overflowing in abs.
int32_t Shift(int32_t value, int32_t places) {
  if (std::abs(double(places)) > 31) return 0;
  const auto bits = static_cast<uint32_t>(value);
  return static_cast<int32_t>(places >= 0 ? bits << places : bits >> -places);
}

struct StackOperator {
  std::string_view name;
  void (*run)(Stack& stack);
};

/// Operators of two values, where `b` is the upper one, and of one value, `a`.
#define BINARY(expression)          \
  [](Stack& stack) {                \
    const double b = stack.Pop();   \
    const double a = stack.Pop();   \
    stack.Push(double(expression)); \
  }
#define UNARY(expression)           \
  [](Stack& stack) {                \
    const double a = stack.Pop();   \
    stack.Push(double(expression)); \
  }

// A step stores its operator's position here, looked up by name during parsing. Comparisons push 1
// or 0, so the bitwise "and", "or" and "xor" serve truth values as well. Division by zero and
// logarithms or roots of negative numbers push 0. "atan" answers from 0 up to 360: -1 0 atan gives
// -90 + 360 = 270. "round" takes halves upwards, so -2.5 becomes -2.
const StackOperator kOperators[] = {
    {"abs", UNARY(std::abs(a))},
    {"add", BINARY(a + b)},
    {"and", BINARY(Whole(a) & Whole(b))},
    {"atan", BINARY(std::fmod(std::atan2(a, b) * kDegrees + 360, 360))},
    {"bitshift", BINARY(Shift(Whole(a), Whole(b)))},
    {"ceiling", UNARY(std::ceil(a))},
    {"copy", [](Stack& stack) { stack.Copy(stack.Pop()); }},
    {"cos", UNARY(std::cos(a / kDegrees))},
    {"cvi", UNARY(std::trunc(a))},
    {"cvr", [](Stack&) {}},
    {"div", BINARY(b == 0 ? 0 : a / b)},
    {"dup", [](Stack& stack) { stack.Push(stack.At(0)); }},
    {"eq", BINARY(a == b)},
    {"exch", [](Stack& stack) { stack.Roll(2, 1); }},
    {"exp", BINARY(std::pow(a, b))},
    {"false", [](Stack& stack) { stack.Push(0); }},
    {"floor", UNARY(std::floor(a))},
    {"ge", BINARY(a >= b)},
    {"gt", BINARY(a > b)},
    {"idiv", BINARY(Whole(b) == 0 ? 0 : std::trunc(std::trunc(a) / std::trunc(b)))},
    {"index", [](Stack& stack) { stack.Push(stack.At(stack.Pop())); }},
    {"le", BINARY(a <= b)},
    {"ln", UNARY(a > 0 ? std::log(a) : 0)},
    {"log", UNARY(a > 0 ? std::log10(a) : 0)},
    {"lt", BINARY(a < b)},
    {"mod", BINARY(Whole(b) == 0 ? 0 : std::fmod(std::trunc(a), std::trunc(b)))},
    {"mul", BINARY(a * b)},
    {"ne", BINARY(a != b)},
    {"neg", UNARY(-a)},
    // Truth values are 0 and 1 here, and "not" exchanges them. It turns the bits of all other numbers round.
    {"not", UNARY(a == 0 || a == 1 ? 1 - a : ~Whole(a))},
    {"or", BINARY(Whole(a) | Whole(b))},
    {"pop", [](Stack& stack) { stack.Pop(); }},
    {"roll",
     [](Stack& stack) {
       // The places lie on top of the count. They are taken in a statement of their own because
       // the order in which arguments are evaluated is not fixed.
       const double places = stack.Pop();
       stack.Roll(stack.Pop(), places);
     }},
    {"round", UNARY(std::floor(a + 0.5))},
    {"sin", UNARY(std::sin(a / kDegrees))},
    {"sqrt", UNARY(a > 0 ? std::sqrt(a) : 0)},
    {"sub", BINARY(a - b)},
    {"true", [](Stack& stack) { stack.Push(1); }},
    {"truncate", UNARY(std::trunc(a))},
    {"xor", BINARY(Whole(a) ^ Whole(b))},
};
#undef BINARY
#undef UNARY

/// The next word or brace; empty at the end.
std::string_view NextToken(std::string_view& text) {
  // The length is given because the zero character would otherwise end the string. The braces
  // stand first so that the blanks can be split off behind them.
  constexpr std::string_view kEnds("{}\0\t\n\f\r ", 8);
  constexpr std::string_view kBlanks = kEnds.substr(2);
  text.remove_prefix(std::min(text.find_first_not_of(kBlanks), text.size()));
  // A brace in front is found at position 0, and the minimum of 1 makes it a token of its own. So
  // "dup}" yields "dup" and then "}".
  const std::string_view token = text.substr(0, std::max<size_t>(text.find_first_of(kEnds), 1));
  text.remove_prefix(token.size());
  return token;
}

}  // namespace

std::optional<Calculator> Calculator::Parse(std::string_view text) {
  if (NextToken(text) != "{") return std::nullopt;
  Calculator program;
  // A block lies between two steps that "if" and "ifelse" turn into jumps.
  struct Block {
    size_t begin;
    size_t end;
  };
  std::vector<size_t> open;
  std::vector<Block> closed;
  while (program.steps_.size() < kMostSteps) {
    const std::string_view token = NextToken(text);
    if (token == "{") {
      open.push_back(program.steps_.size());
      // Holds the place of a jump. Left with value 0 it skips nothing, so the "{" of an "ifelse"
      // block's second half runs as a step without effect.
      program.steps_.push_back({kSkip});
    } else if (token == "}") {
      // This brace closes the whole program. A block still waiting for its "if" or "ifelse" makes
      // the program invalid.
      if (open.empty()) return closed.empty() ? std::optional(std::move(program)) : std::nullopt;
      closed.push_back({open.back(), program.steps_.size()});
      open.pop_back();
      program.steps_.push_back({kSkip});
    } else if (token == "if" || token == "ifelse") {
      if (closed.size() < (token == "if" ? 1 : 2)) return std::nullopt;
      if (token == "ifelse") {
        // The end of the first block becomes a jump over the second. In { 0 gt { 1 } { 2 } ifelse
        // } the blocks span steps 2 to 4 and 5 to 7, so step 4 skips 3 steps and step 2 skips 2
        // when the condition is 0.
        const size_t end = closed.back().end;
        closed.pop_back();
        program.steps_[closed.back().end].value = double(end - closed.back().end);
      }
      program.steps_[closed.back().begin] = {kSkipUnless, double(closed.back().end - closed.back().begin)};
      closed.pop_back();
    } else if (const std::optional<Step> step = ParseStep(token)) {
      program.steps_.push_back(*step);
    } else {
      return std::nullopt;
    }
  }
  // Reached only when the program hits the limit on steps; a text that ends too early fails above,
  // on its empty token.
  return std::nullopt;
}

std::optional<Calculator::Step> Calculator::ParseStep(std::string_view token) {
  if (token.empty()) return std::nullopt;
  double number;
  const char* end = token.data() + token.size();
  // from_chars does not accept a leading plus, so it is stepped over. The number must fill the
  // whole token, or the token is looked up as an operator.
  const std::from_chars_result read = std::from_chars(token.data() + (token[0] == '+'), end, number);
  if (read.ec == std::errc() && read.ptr == end) return Step{kPush, number};
  const auto known = std::find_if(std::begin(kOperators), std::end(kOperators),
                                  [&](const StackOperator& candidate) { return candidate.name == token; });
  if (known == std::end(kOperators)) return std::nullopt;
  // Positions start at 0, so they cannot collide with the negative codes of the other steps.
  return Step{static_cast<int>(known - std::begin(kOperators))};
}

std::vector<double> Calculator::Run(std::vector<double> values) const {
  Stack stack(std::move(values));
  for (size_t i = 0; i < steps_.size(); ++i) {
    // A skip lands on the last step it covers, and the loop's own increment moves past that. The
    // condition is popped only for kSkipUnless; when it is not 0, no branch applies and the
    // block's first step comes next.
    const Step& step = steps_[i];
    if (step.operation == kPush)
      stack.Push(step.value);
    else if (step.operation == kSkip || (step.operation == kSkipUnless && stack.Pop() == 0))
      i += static_cast<size_t>(step.value);
    else if (step.operation >= 0)
      kOperators[step.operation].run(stack);
  }
  return stack.Take();
}

}  // namespace host
