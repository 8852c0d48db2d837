// Cuts a content stream into operators with their operands, and keeps the place of each.
//
// Damage is read as common viewers read it: numbers like "--5" and "1-2" are numbers, "0.5g" is a number and an
// operator, closing brackets without an opening one are passed over, what is left open ends with the content.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/operators.h"

namespace host {

struct Token {
  enum Kind : uint8_t { kEnd, kNumber, kName, kString, kHexString, kArray, kDictionary, kWord };

  Kind kind = kEnd;
  uint32_t begin = 0;
  uint32_t end = 0;
  double number = 0;
};

class ContentLexer {
 public:
  explicit ContentLexer(std::string_view content, uint32_t begin = 0) : content_(content), at_(begin) {}
  /// Makes a lexer for the strings and numbers of a show operator, whose operand is one string or an array.
  static ContentLexer OfShown(std::string_view operand) { return ContentLexer(operand, operand.starts_with('[')); }

  /// The next object or word. An array or dictionary is one token; read its inside with a lexer of its own
  /// (`InsideOf`).
  Token NextToken();

  /// Moves to the next operator, which `Code`, `Name`, `Operands` and the places then describe. False at the end.
  bool NextOperator();

  Operator Code() const { return code_; }
  std::string_view Name() const { return content_.substr(nameBegin_, at_ - nameBegin_); }
  const std::vector<Token>& Operands() const { return operands_; }
  /// These are the places of the operator, from its first operand to behind it. An inline image reaches to behind its
  /// EI.
  uint32_t Begin() const { return operands_.empty() ? nameBegin_ : operands_.front().begin; }
  uint32_t NameBegin() const { return nameBegin_; }
  uint32_t End() const { return at_; }

  /// The last `count` operands as numbers. False when there are fewer or one is no number: viewers ignore the operator.
  bool ReadNumbers(double* numbers, size_t count) const;

  std::string_view Text(const Token& token) const { return content_.substr(token.begin, token.end - token.begin); }
  /// The name without its slash and with its escapes undone; empty for other tokens.
  std::string NameOf(const Token& token) const;
  /// The bytes that a string stands for; empty for other tokens.
  std::string BytesOf(const Token& token) const;
  /// A lexer for what stands between the brackets of an array or dictionary.
  ContentLexer InsideOf(const Token& token) const;

 private:
  void SkipSpace();
  Token ReadNumber();
  void SkipString();
  void SkipHexString();
  void SkipBrackets();
  void SkipInlineImage();
  uint32_t FindImageEnd(uint32_t from) const;
  bool LooksLikeContent(uint32_t begin) const;

  std::string_view content_;
  uint32_t at_;
  uint32_t nameBegin_ = 0;
  Operator code_ = Operator::kUnknown;
  std::vector<Token> operands_;
};

}  // namespace host
