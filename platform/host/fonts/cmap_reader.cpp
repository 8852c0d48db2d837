/*
 * Turns the PostScript text of a map into calls on a CMap. Lexer cuts the text into tokens that
 * are views into it, so the data must outlive the reading. Reader holds one token ahead, which
 * lets it judge a name by the word behind it, and hands each known section to the method for its
 * kind. ReadCMap sets the base, runs the Reader and calls Finish last.
 */
#include "platform/host/fonts/cmap_reader.h"

#include <charconv>
#include <cstdint>
#include <string>
#include <utility>

#include "platform/host/pdf/syntax.h"

namespace host {

namespace {

struct Token {
  enum Kind { kEnd, kHex, kName, kWord, kOpen, kClose, kOther };
  Kind kind = kEnd;
  /// The digits of a hexadecimal string, a name without its slash, or a number or operator.
  std::string_view text;
};

class Lexer {
 public:
  explicit Lexer(std::string_view data) : data_(data) {}

  Token Next() {
    SkipBlanks();
    if (at_ >= data_.size()) return {};
    const size_t start = at_;
    switch (data_[at_++]) {
      case '<':
        if (at_ < data_.size() && data_[at_] == '<') return ++at_, Token{Token::kOther, "<<"};
        // Without a closing bracket the string runs to the end of the data. at_ then ends one past
        // the size, so the bounds checks must not test for equality.
        at_ = std::min(data_.find('>', at_), data_.size());
        return {Token::kHex, data_.substr(start + 1, at_++ - start - 1)};
      case '/':
        return {Token::kName, Word()};
      case '[':
        return {Token::kOpen, "["};
      case ']':
        return {Token::kClose, "]"};
      case '(':
        SkipString();
        return {Token::kOther, "()"};
      case '>':
      case ')':
      case '{':
      case '}':
        return {Token::kOther, data_.substr(start, 1)};
      default:
        --at_;
        return {Token::kWord, Word()};
    }
  }

 private:
  std::string_view Word() {
    const size_t start = at_;
    while (at_ < data_.size() && IsRegular(data_[at_])) ++at_;
    return data_.substr(start, at_ - start);
  }

  void SkipBlanks() {
    for (; at_ < data_.size(); ++at_) {
      // A comment without a line end stops at the last byte, so that the increment lands on the
      // end of the data.
      if (data_[at_] == '%')
        at_ = std::min(data_.find_first_of("\r\n", at_), data_.size() - 1);
      else if (!IsSpace(data_[at_]))
        return;
    }
  }

  void SkipString() {
    // Parentheses nest, so (a(b)c) ends at the second closing one. A backslash takes the next byte
    // with it, which keeps an escaped parenthesis out of the count.
    for (int open = 1; at_ < data_.size() && open > 0; ++at_) {
      if (data_[at_] == '\\')
        ++at_;
      else if (data_[at_] == '(')
        ++open;
      else if (data_[at_] == ')')
        --open;
    }
  }

  std::string_view data_;
  size_t at_ = 0;
};

struct Code {
  uint32_t value = 0;
  int length = 0;
};

Code CodeOf(std::string_view hex) {
  Code code;
  int digits = 0;
  for (char c : hex) {
    const int digit = HexValue(c);
    if (digit < 0) continue;
    code.value = code.value << 4 | static_cast<uint32_t>(digit);
    ++digits;
  }
  // The digits decide the length, so leading zeros matter: 0041 has two bytes and 41 has one,
  // though the value is the same. An odd count is rounded up.
  code.length = (digits + 1) / 2;
  return code;
}

/// Reads UTF-16BE; a single byte stands for itself.
std::u16string TextOf(std::string_view hex) {
  std::u16string text;
  int digits = 0;
  char16_t unit = 0;
  for (char c : hex) {
    const int digit = HexValue(c);
    if (digit < 0) continue;
    unit = static_cast<char16_t>(unit << 4 | digit);
    if (++digits % 4 != 0) continue;
    text += unit;
    unit = 0;
  }
  // Fewer than four digits still make one unit: 41 gives 0x0041. In a longer string an incomplete
  // last group is dropped.
  if (digits > 0 && digits < 4) text += unit;
  return text;
}

uint32_t NumberOf(std::string_view text) {
  uint32_t number = 0;
  // The number stays 0 when the text does not begin with a digit or the value is too large for 32
  // bits.
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

class Reader {
 public:
  Reader(std::string_view data, const CMapFinder& find, CMap* map) : lexer_(data), find_(find), map_(*map) {}

  void Read() {
    for (Advance(); token_.kind != Token::kEnd;) {
      // From here on token_ is the one behind "before". A section reader starts at it and leaves
      // the first token it cannot use, and the loop goes on from there.
      const Token before = std::exchange(token_, lexer_.Next());
      if (before.kind == Token::kName) {
        if (before.text == "WMode" && token_.kind == Token::kWord) map_.SetVertical(NumberOf(token_.text) == 1);
        if (token_.text == "usecmap") map_.SetBase(find_(before.text));
      } else if (before.kind == Token::kWord) {
        ReadSection(before.text);
      }
    }
  }

 private:
  void Advance() { token_ = lexer_.Next(); }

  /// Takes the next token if it is a hexadecimal string. False at the end of the section.
  bool TakeHex(std::string_view* hex) {
    if (token_.kind != Token::kHex) return false;
    *hex = token_.text;
    Advance();
    return true;
  }

  void ReadSection(std::string_view section) {
    if (section == "begincodespacerange")
      ReadCodespaces();
    else if (section == "begincidrange")
      ReadCids(true);
    else if (section == "begincidchar")
      ReadCids(false);
    else if (section == "beginbfrange")
      ReadTextRanges();
    else if (section == "beginbfchar")
      ReadTexts();
  }

  void ReadCodespaces() {
    for (std::string_view low, high; TakeHex(&low) && TakeHex(&high);)
      map_.AddCodespace(CodeOf(low).length, CodeOf(low).value, CodeOf(high).value);
  }

  void ReadCids(bool ranges) {
    for (std::string_view first, last; TakeHex(&first);) {
      last = first;
      if (ranges && !TakeHex(&last)) return;
      // A string or bracket where the CID belongs ends the section, but the entries added before
      // it stay.
      if (token_.kind != Token::kWord) return;
      map_.AddCids(CodeOf(first).value, CodeOf(last).value, NumberOf(token_.text));
      Advance();
    }
  }

  void ReadTexts() {
    for (std::string_view code, text; TakeHex(&code) && TakeHex(&text);)
      map_.AddText(CodeOf(code).value, CodeOf(code).value, TextOf(text));
  }

  void ReadTextRanges() {
    for (std::string_view first, last, text; TakeHex(&first) && TakeHex(&last);) {
      uint32_t code = CodeOf(first).value;
      const uint32_t end = CodeOf(last).value;
      if (TakeHex(&text)) {
        map_.AddText(code, end, TextOf(text));
        continue;
      }
      if (token_.kind != Token::kOpen) return;
      // A list gives one text for each code: 0x10 to 0x12 with three texts sets 0x10, 0x11 and
      // 0x12. Texts beyond the last code are read but not added.
      for (Advance(); TakeHex(&text); ++code)
        if (code <= end) map_.AddText(code, code, TextOf(text));
      if (token_.kind != Token::kClose) return;
      Advance();
    }
  }

  Lexer lexer_;
  const CMapFinder& find_;
  CMap& map_;
  Token token_;
};

}  // namespace

std::shared_ptr<const CMap> ReadCMap(std::string_view data, const CMapFinder& find, std::shared_ptr<const CMap> base) {
  auto map = std::make_shared<CMap>();
  if (base) {
    // Comes before the reading, so that WMode in the text can override the mode of the base, and
    // before the move, which empties the pointer.
    map->SetVertical(base->IsVertical());
    map->SetBase(std::move(base));
  }
  Reader(data, find, map.get()).Read();
  map->Finish();
  return map;
}

}  // namespace host
