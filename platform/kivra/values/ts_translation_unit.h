// The messages of one language: by context, which is the name of the file that they come from, and by id.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>

#include "platform/kivra/values/api.h"

struct TSMessage {
  std::u16string key;
  std::u16string text;
};

class KIVRA_API TSTranslationUnit {
 public:
  using Messages = std::map<uint64_t, TSMessage>;
  using MessageMap = std::unordered_map<std::u16string, Messages>;

  /// `language` is a number that stands for the language.
  explicit TSTranslationUnit(uint32_t language = 0) : language_(language) {}
  TSTranslationUnit(const TSTranslationUnit& other);
  /// Takes over the messages of the other unit, which has none then.
  TSTranslationUnit(TSTranslationUnit&& other);
  TSTranslationUnit& operator=(const TSTranslationUnit& other);
  TSTranslationUnit& operator=(TSTranslationUnit&& other);

  void Clear();
  const MessageMap& GetMessageMap() const;

  void SetMessages(const std::u16string& context, Messages messages) { messages_[context] = std::move(messages); }
  uint32_t GetLanguage() const { return language_; }

 private:
  uint32_t language_;
  MessageMap messages_;
};
