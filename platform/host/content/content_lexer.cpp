/*
 * Splits a content stream into tokens and gathers them into operators. `NextOperator` collects
 * operands until a word comes that is no constant, and the lexer then stands behind that operator
 * until the next call. Tokens hold places in the content and no text of their own, so `Text`,
 * `NameOf`, `BytesOf` and `InsideOf` need the lexer, or one over the same content, that made them.
 * Inline images are passed over as a whole, since their samples follow no syntax.
 */
#include "platform/host/content/content_lexer.h"

#include <algorithm>

#include "platform/host/pdf/syntax.h"

namespace host {
namespace {

// `ReadNumber` divides by the entry for its count of decimals, which ends at 15, the last index
// here.
constexpr double kTenths[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};

/// Operands beyond this are dropped, as viewers do: no operator takes so many.
constexpr size_t kMostOperands = 64;

/// The most false ends that are skipped in an image. So many places that look like its end are no chance.
constexpr int kMostFalseEnds = 20;

}  // namespace

void ContentLexer::SkipSpace() {
  while (at_ < content_.size()) {
    if (IsSpace(content_[at_])) {
      // The line end that stops a comment is itself white space and goes in the next round.
      ++at_;
    } else if (content_[at_] == '%') {
      while (at_ < content_.size() && content_[at_] != '\n' && content_[at_] != '\r') ++at_;
    } else {
      return;
    }
  }
}

// Gathers all digits in one integer and scales it at the end: "-12.50" becomes 1250 with 2
// decimals, hence -12.5. A minus among the digits is passed over, so "1-2" is 12. A second point
// ends the number, so "1.2.3" gives 1.2 and .3. A sign alone is 0.
Token ContentLexer::ReadNumber() {
  Token token{Token::kNumber, at_};
  bool negative = false;
  while (at_ < content_.size() && (content_[at_] == '+' || content_[at_] == '-')) negative |= content_[at_++] == '-';
  // Digits beyond those that a double can hold are read as zeros.
  uint64_t digits = 0;
  int dropped = 0;
  int decimals = 0;
  bool fraction = false;
  for (; at_ < content_.size(); ++at_) {
    const char byte = content_[at_];
    if (IsDigit(byte)) {
      // Below 10^14 one more digit still gives less than 10^15, which a double holds exactly.
      if (digits < 100'000'000'000'000 && decimals < 15) {
        digits = digits * 10 + (byte - '0');
        decimals += fraction;
      } else {
        // Digits dropped before the point still count for the size, and each becomes a factor of
        // 10 below. Those behind it are simply lost.
        dropped += !fraction;
      }
    } else if (byte == '.' && !fraction) {
      fraction = true;
    } else if (byte != '-') {
      break;
    }
  }
  token.end = at_;
  token.number = static_cast<double>(digits) / kTenths[decimals];
  // The bound keeps a very long row of digits from becoming infinite.
  for (; dropped > 0 && token.number < 1e300; --dropped) token.number *= 10;
  if (negative) token.number = -token.number;
  return token;
}

// Starts at the opening parenthesis and counts nested ones, so "(a(b)c)" is one string. A
// backslash hides the byte behind it, so "\)" closes nothing.
void ContentLexer::SkipString() {
  int depth = 0;
  for (; at_ < content_.size(); ++at_) {
    const char byte = content_[at_];
    if (byte == '\\') {
      ++at_;
    } else if (byte == '(') {
      ++depth;
    } else if (byte == ')' && --depth == 0) {
      ++at_;
      return;
    }
  }
  // A backslash as the last byte has moved the place beyond the end, so it is set back here.
  at_ = content_.size();
}

// Without a ">" the search yields the largest value, and the minimum turns that into the end of
// the content.
void ContentLexer::SkipHexString() { at_ = std::min(content_.find('>', at_), content_.size() - 1) + 1; }

// Must start at an opening bracket, which brings the depth to 1. Strings and comments are skipped
// whole, so brackets in them do not count. Both kinds share one counter, and there is no recursion
// that deep nesting could exhaust.
void ContentLexer::SkipBrackets() {
  int depth = 0;
  do {
    SkipSpace();
    if (at_ >= content_.size()) return;
    const char byte = content_[at_];
    const char next = at_ + 1 < content_.size() ? content_[at_ + 1] : ' ';
    if (byte == '(') {
      SkipString();
    } else if (byte == '<' && next != '<') {
      SkipHexString();
    } else if (byte == '[' || byte == '<') {
      at_ += byte == '[' ? 1 : 2;
      ++depth;
    } else if (byte == ']' || (byte == '>' && next == '>')) {
      at_ += byte == ']' ? 1 : 2;
      --depth;
    } else {
      ++at_;
    }
  } while (depth > 0);
}

Token ContentLexer::NextToken() {
  while (true) {
    SkipSpace();
    Token token{Token::kEnd, at_, at_};
    if (at_ >= content_.size()) return token;
    const char byte = content_[at_];
    const char next = at_ + 1 < content_.size() ? content_[at_ + 1] : ' ';
    // Comes before the words, so "0.5g" is cut where the number stops and g is left for the next
    // call.
    if (IsDigit(byte) || byte == '.' || byte == '-' || byte == '+') return ReadNumber();
    switch (byte) {
      case '/':
        token.kind = Token::kName;
        for (++at_; at_ < content_.size() && IsRegular(content_[at_]);) ++at_;
        break;
      case '(':
        token.kind = Token::kString;
        SkipString();
        break;
      case '<':
        token.kind = next == '<' ? Token::kDictionary : Token::kHexString;
        next == '<' ? SkipBrackets() : SkipHexString();
        break;
      case '[':
        token.kind = Token::kArray;
        SkipBrackets();
        break;
      case ']':
      case '>':
      case ')':
      case '{':
      case '}':
        // A closing bracket without an opening one yields no token.
        ++at_;
        continue;
      default:
        token.kind = Token::kWord;
        while (at_ < content_.size() && IsRegular(content_[at_])) ++at_;
    }
    token.end = at_;
    return token;
  }
}

bool ContentLexer::NextOperator() {
  operands_.clear();
  while (true) {
    const Token token = NextToken();
    // Operands that no operator follows at the end are not reported as one.
    if (token.kind == Token::kEnd) return false;
    const std::string_view text = token.kind == Token::kWord ? Text(token) : std::string_view();
    const bool isOperand = text.empty() || text == "true" || text == "false" || text == "null";
    if (isOperand) {
      // The first ones are kept, so `Begin` still gives the true start of the operator.
      if (operands_.size() < kMostOperands) operands_.push_back(token);
      continue;
    }
    nameBegin_ = token.begin;
    code_ = FindOperator(text);
    // Moves the place behind EI, so `End` and `Name` cover the whole image.
    if (code_ == Operator::kInlineImage) SkipInlineImage();
    return true;
  }
}

void ContentLexer::SkipInlineImage() {
  for (Token token = NextToken(); token.kind != Token::kEnd; token = NextToken()) {
    if (token.kind != Token::kWord) continue;
    const std::string_view word = Text(token);
    if (word == "EI") return;
    if (word != "ID") continue;
    // Behind ID come raw samples, which must not be read as tokens: a "(" among them could swallow
    // the rest of the content.
    at_ = FindImageEnd(at_);
    return;
  }
}

// Reads at most 200 bytes ahead and accepts once three known operators have come. One unknown word
// refutes the place. Content that ends earlier is accepted, so an image may be the last thing in
// it.
bool ContentLexer::LooksLikeContent(uint32_t begin) const {
  constexpr size_t kEnoughToJudge = 200;
  ContentLexer after(content_.substr(0, std::min(content_.size(), begin + kEnoughToJudge)), begin);
  for (int known = 0; known < 3;) {
    const Token token = after.NextToken();
    if (token.kind == Token::kEnd) break;
    if (token.kind != Token::kWord) continue;
    const std::string_view word = after.Text(token);
    // Samples of another image would follow, and they say nothing about this place.
    if (word == "BI") break;
    // A word that is cut off does not tell whether the content makes sense.
    const bool isWhole = token.end < after.content_.size();
    if (FindOperator(word) == Operator::kUnknown && isWhole) return false;
    ++known;
  }
  return true;
}

// Finds the end of an inline image. Samples may hold "EI" by chance. The true one stands between white space and is
// followed by content that makes sense.
uint32_t ContentLexer::FindImageEnd(uint32_t from) const {
  // The end of the content stands for "no candidate yet" and is also the answer when there is
  // none.
  uint32_t first = content_.size();
  int falseEnds = 0;
  for (size_t at = content_.find("EI", from); at != std::string_view::npos; at = content_.find("EI", at + 1)) {
    const uint32_t end = at + 2;
    if (!IsSpace(content_[at - 1]) || (end < content_.size() && !IsSpace(content_[end]))) continue;
    if (LooksLikeContent(end)) return end;
    // Kept in case no candidate convinces: the first "EI" between white space is then the best
    // guess.
    if (first == content_.size()) first = end;
    if (++falseEnds == kMostFalseEnds) break;
  }
  return first;
}

// Takes the operands nearest to the operator: of "9 1 2 m" it reads 1 and 2. After false,
// `numbers` may be partly filled and must not be used.
bool ContentLexer::ReadNumbers(double* numbers, size_t count) const {
  if (operands_.size() < count) return false;
  for (size_t i = 0; i < count; ++i) {
    const Token& operand = operands_[operands_.size() - count + i];
    if (operand.kind != Token::kNumber) return false;
    numbers[i] = operand.number;
  }
  return true;
}

std::string ContentLexer::NameOf(const Token& token) const {
  return token.kind == Token::kName ? UnescapeName(Text(token).substr(1)) : std::string();
}

std::string ContentLexer::BytesOf(const Token& token) const {
  std::string_view text = Text(token);
  if (token.kind != Token::kString && token.kind != Token::kHexString) return {};
  text.remove_prefix(1);
  const char last = token.kind == Token::kString ? ')' : '>';
  // A string that was left open has no closing sign to remove.
  if (!text.empty() && text.back() == last) text.remove_suffix(1);
  return token.kind == Token::kString ? UnescapeString(text) : UnescapeHexString(text);
}

// Cuts the content at its end but not at its beginning, so places still count from the start of
// the whole. For "[1 2]" at 10 to 15 the new lexer reads from 11 to 14.
ContentLexer ContentLexer::InsideOf(const Token& token) const {
  const uint32_t bracket = token.kind == Token::kDictionary ? 2 : 1;
  const std::string_view text = Text(token);
  const bool isClosed = text.size() >= 2 * bracket && (text.back() == ']' || text.back() == '>');
  return ContentLexer(content_.substr(0, token.end - (isClosed ? bracket : 0)),
                      std::min(token.begin + bracket, token.end));
}

}  // namespace host
