/*
 * Writes PDF values as text for content streams and reads tokens back into objects. The append
 * functions build on each other: `AppendObject` recurses through `AppendNested`, which uses those
 * for numbers, names and strings, and `Separate` puts a blank where two tokens would run together.
 * `ReadObject` goes the other way, with a lexer for the inside of each array or dictionary. Both
 * directions stop at the nesting depth `kDeepest`.
 */
#include "platform/host/content/content_syntax.h"

#include <charconv>
#include <cmath>

#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// The deepest nesting that is read. Nothing that content needs is nested so far.
constexpr int kDeepest = 32;

constexpr char kHexDigits[] = "0123456789ABCDEF";

// Names and hex strings do without this, since their first character already ends the token before
// it.
void Separate(std::string* out) {
  constexpr std::string_view kNoBlankAfter = " \n\r\t[(<>])/";
  if (!out->empty() && kNoBlankAfter.find(out->back()) == std::string_view::npos) *out += ' ';
}

void AppendNested(std::string* out, QPD_Object* object, int depth) {
  // Writing null keeps keys and values in pairs where a value is missing or too deep.
  if (!object || depth > kDeepest) return AppendWord(out, "null");
  switch (object->type) {
    case kPDFBoolean:
      return AppendWord(out, object->Boolean() ? "true" : "false");
    case kPDFNumber:
      return AppendNumber(out, object->Number());
    case kPDFString:
      return AppendHexString(out, object->Bytes());
    case kPDFName:
      return AppendName(out, object->Bytes());
    case kPDFArray:
      *out += '[';
      for (QPD_Object* element : static_cast<QPD_Array*>(object)->Elements()) AppendNested(out, element, depth + 1);
      *out += ']';
      return;
    case kPDFDictionary:
      *out += "<<";
      for (const QPD_Dictionary::Entry& entry : static_cast<QPD_Dictionary*>(object)->Entries()) {
        AppendName(out, entry.key);
        AppendNested(out, entry.value, depth + 1);
      }
      *out += ">>";
      return;
    default: {
      // An indirect object is written by its number, such as `12 0 R`, and as null when it leads
      // nowhere.
      const QPD_Object* target = object->Resolve();
      if (!target) return AppendWord(out, "null");
      AppendNumber(out, target->number);
      return AppendWord(out, "0 R");
    }
  }
}

bool HasReferences(QPD_Object* object, int depth) {
  if (!object) return false;
  // Nesting that is too deep counts as true, because `AppendNested` would write null there and
  // lose the value.
  if (depth > kDeepest || object->type == kPDFReference || object->type == kPDFStream) return true;
  if (object->type == kPDFArray)
    for (QPD_Object* element : static_cast<QPD_Array*>(object)->Elements())
      if (HasReferences(element, depth + 1)) return true;
  if (object->type == kPDFDictionary)
    for (const QPD_Dictionary::Entry& entry : static_cast<QPD_Dictionary*>(object)->Entries())
      if (HasReferences(entry.value, depth + 1)) return true;
  return false;
}

QPD_Object* ReadObject(const ContentLexer& lexer, const Token& token, int depth) {
  if (depth > kDeepest) return nullptr;
  switch (token.kind) {
    case Token::kNumber:
      return NewNumber(token.number);
    case Token::kName:
      return NewName(lexer.NameOf(token));
    case Token::kString:
    case Token::kHexString:
      return NewString(lexer.BytesOf(token));
    case Token::kArray: {
      QPD_Array* array = NewArray();
      ContentLexer inside = lexer.InsideOf(token);
      // Parts that are no object are left out: `[1 foo 2]` gives an array of 1 and 2.
      for (Token part = inside.NextToken(); part.kind != Token::kEnd; part = inside.NextToken())
        if (QPD_Object* element = ReadObject(inside, part, depth + 1)) array->Add(element);
      return array;
    }
    case Token::kDictionary: {
      QPD_Dictionary* dictionary = NewDictionary();
      ContentLexer inside = lexer.InsideOf(token);
      for (Token key = inside.NextToken(); key.kind != Token::kEnd; key = inside.NextToken()) {
        if (key.kind != Token::kName) continue;
        // The value is consumed even if it turns out to be no object, so the next token is a key
        // again. The key is then dropped.
        const Token value = inside.NextToken();
        if (QPD_Object* object = ReadObject(inside, value, depth + 1)) dictionary->Set(inside.NameOf(key), object);
      }
      return dictionary;
    }
    case Token::kWord: {
      const std::string_view word = lexer.Text(token);
      if (word == "true" || word == "false") return NewBoolean(word == "true");
      // The word null is an object of its own, while a null pointer tells the caller that there is
      // none.
      return word == "null" ? NewNull() : nullptr;
    }
    default:
      return nullptr;
  }
}

}  // namespace

void AppendWord(std::string* out, std::string_view word) {
  Separate(out);
  *out += word;
}

void AppendNumber(std::string* out, double number) {
  Separate(out);
  // PDF has no spelling for infinity or NaN.
  if (!std::isfinite(number)) number = 0;
  // The greatest number that is written with a fraction. Beyond it, archives and old readers accept whole numbers only.
  constexpr double kGreatestReal = 32767;
  if (std::abs(number) > kGreatestReal) number = std::round(number);
  // A number that went through a structure with single precision gets the digits back that the file had. With all the
  // digits of its double it would lie beside its place, by enough to be painted a pixel further.
  const auto single = static_cast<float>(number);
  // Fixed notation is needed because PDF knows no exponents, and it can be long: the greatest
  // double has 309 digits, and the smallest has 324 decimal places.
  char text[400];
  // A float 0.1 arrives as 0.10000000149011612. It equals its single-precision value, so it is
  // written as `0.1`.
  const auto [end, error] = single == number
                                ? std::to_chars(text, text + sizeof text, single, std::chars_format::fixed)
                                : std::to_chars(text, text + sizeof text, number, std::chars_format::fixed);
  out->append(text, error == std::errc() ? end - text : 0);
}

void AppendNumbers(std::string* out, std::initializer_list<double> numbers) {
  for (const double number : numbers) AppendNumber(out, number);
}

void AppendMatrix(std::string* out, const Matrix& matrix) {
  AppendNumbers(out, {matrix.a, matrix.b, matrix.c, matrix.d, matrix.e, matrix.f});
}

void AppendName(std::string* out, std::string_view name) {
  *out += '/';
  for (const char letter : name) {
    // Without the cast, a byte above 127 could be negative and index `kHexDigits` out of range.
    const auto byte = static_cast<unsigned char>(letter);
    constexpr std::string_view kSpecial = "()<>[]{}/%#";
    // Blanks, control characters, delimiters, `#` and bytes from 127 up are written in hex, so `A
    // B` becomes `/A#20B`.
    if (byte > 32 && byte < 127 && kSpecial.find(letter) == std::string_view::npos) {
      *out += letter;
    } else {
      *out += '#';
      *out += kHexDigits[byte >> 4];
      *out += kHexDigits[byte & 15];
    }
  }
}

// Hex needs no escapes for brackets or binary bytes: `A(` becomes `<4128>`.
void AppendHexString(std::string* out, std::string_view bytes) {
  *out += '<';
  for (const char letter : bytes) {
    const auto byte = static_cast<unsigned char>(letter);
    *out += kHexDigits[byte >> 4];
    *out += kHexDigits[byte & 15];
  }
  *out += '>';
}

void AppendObject(std::string* out, QPD_Object* object) { AppendNested(out, object, 0); }

void AppendLineMove(std::string* out, const ContentLexer& lexer) {
  const std::vector<Token>& operands = lexer.Operands();
  // The operands are word spacing, character spacing and string, counted from the end. `2 1 (Hi)
  // "` gives `2 Tw` and `1 Tc`, which stay in force for later text.
  if (lexer.Code() == Operator::kShowOnNextLineSpaced && operands.size() >= 3) {
    AppendNumber(out, operands[operands.size() - 3].number);
    AppendWord(out, "Tw\n");
    AppendNumber(out, operands[operands.size() - 2].number);
    AppendWord(out, "Tc\n");
  }
  if (IsShowOnNextLine(lexer.Code())) AppendWord(out, "T*\n");
}

bool HasReferences(QPD_Object* object) { return HasReferences(object, 0); }

QPD_Object* ReadObject(const ContentLexer& lexer, const Token& token) { return ReadObject(lexer, token, 0); }

// Numbers in an array only move, and an empty string is nothing but its two brackets. So `[() -250
// ()]` is false, while `[(A) -250]` is true because `(A)` has three bytes.
bool HasCharacters(std::string_view operand) {
  ContentLexer parts = ContentLexer::OfShown(operand);
  constexpr size_t kBrackets = 2;
  for (Token part = parts.NextToken(); part.kind != Token::kEnd; part = parts.NextToken())
    if (part.kind != Token::kNumber && part.end - part.begin > kBrackets) return true;
  return false;
}

}  // namespace host
