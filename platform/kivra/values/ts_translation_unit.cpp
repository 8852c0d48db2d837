/*
 * Copies and moves the messages of a language; Clear drops the messages but keeps the language.
 */
#include "platform/kivra/values/ts_translation_unit.h"

#include <utility>

TSTranslationUnit::TSTranslationUnit(const TSTranslationUnit& other) = default;
TSTranslationUnit& TSTranslationUnit::operator=(const TSTranslationUnit& other) = default;

// The exchange leaves the other map definitely empty, which a plain move doesn't promise. The
// other unit keeps its language number.
TSTranslationUnit::TSTranslationUnit(TSTranslationUnit&& other)
    : language_(other.language_), messages_(std::exchange(other.messages_, {})) {}

TSTranslationUnit& TSTranslationUnit::operator=(TSTranslationUnit&& other) {
  language_ = other.language_;
  messages_ = std::exchange(other.messages_, {});
  return *this;
}

void TSTranslationUnit::Clear() { messages_.clear(); }
const TSTranslationUnit::MessageMap& TSTranslationUnit::GetMessageMap() const { return messages_; }
