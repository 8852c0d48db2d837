// PDF syntax inside content streams: numbers, names and the direct objects of property lists and inline images.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/base/matrix.h"
#include "platform/host/content/content_lexer.h"
#include "platform/interface/types.h"

namespace host {

// These append to the text, and put a blank before it when it is needed.
/// Appends the shortest spelling that reads back as the same number. A very large one loses its fraction.
void AppendNumber(std::string* out, double number);
void AppendNumbers(std::string* out, std::initializer_list<double> numbers);
void AppendMatrix(std::string* out, const Matrix& matrix);
void AppendName(std::string* out, std::string_view name);
void AppendHexString(std::string* out, std::string_view bytes);
/// Appends a direct object. References are written, too, though no content can hold them (`HasReferences`).
void AppendObject(std::string* out, QPD_Object* object);
/// Appends a word that needs no blank between its own parts, such as an operator.
void AppendWord(std::string* out, std::string_view word);
/// Appends operators for what the show operator at the lexer does besides showing text.
void AppendLineMove(std::string* out, const ContentLexer& lexer);

/// False for an operand that shows no text and only moves what follows.
bool HasCharacters(std::string_view operand);

/// True for an inline image that the end of its content cuts off: readers take all that stands behind it for samples.
inline bool IsCutOff(std::string_view inlineImage) { return !inlineImage.ends_with("EI"); }

/// True when a reference or stream stands anywhere in the object, or nesting is deeper than content should hold.
bool HasReferences(QPD_Object* object);

/// The object that a token spells, new and owned by the caller. Null for a word that is none.
QPD_Object* ReadObject(const ContentLexer& lexer, const Token& token);

}  // namespace host
