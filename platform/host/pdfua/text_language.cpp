#include "platform/host/pdfua/text_language.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "platform/host/pdfua/small_words.h"

namespace host {

namespace {

struct Script {
  char16_t first;
  char16_t last;
  /// The language of most texts in the script; empty for Latin, "und" when none is likelier.
  std::string_view language;
  /// How many letters of an alphabet one character stands for.
  int weight = 1;
  /// True when other languages use the script, too.
  bool isShared = false;
};
/// The scripts. The first one that has a character counts.
constexpr Script kScripts[] = {
    {u'A', u'Z', "", 1, true},       {u'a', u'z', "", 1, true},       {0x00C0, 0x024F, "", 1, true},
    {0x1E00, 0x1EFF, "", 1, true},   {0x0370, 0x03FF, "el"},          {0x1F00, 0x1FFF, "el"},
    {0x0400, 0x052F, "ru", 1, true}, {0x0530, 0x058F, "hy"},          {0x0590, 0x05FF, "he"},
    {0xFB1D, 0xFB4F, "he"},          {0x0600, 0x06FF, "ar", 1, true}, {0xFB50, 0xFDFF, "ar", 1, true},
    {0xFE70, 0xFEFC, "ar", 1, true}, {0x0900, 0x097F, "hi", 1, true}, {0x0980, 0x09FF, "bn", 1, true},
    {0x0B80, 0x0BFF, "ta"},          {0x0E00, 0x0E7F, "th"},          {0x10A0, 0x10FF, "ka"},
    {0xAC00, 0xD7AF, "ko", 3},       {0x3040, 0x30FF, "zh", 2, true}, {0x3400, 0x9FFF, "zh", 3, true},
    {0x0700, 0x1CFF, "und", 1, true}};

/// The script of a letter; null for a sign, a digit or a blank.
const Script* ScriptOf(char16_t unit) {
  const auto script =
      std::ranges::find_if(kScripts, [unit](const Script& one) { return unit >= one.first && unit <= one.last; });
  return script == std::end(kScripts) ? nullptr : &*script;
}

/// Letters that only some of the languages of a script have.
struct OwnLetters {
  std::string_view usual;
  std::string_view language;
  std::u16string_view letters;
  /// The least share of these among all letters of the script.
  double share = 0.03;
  /// True when no other language has them.
  bool isClear = false;
};
constexpr OwnLetters kOwnLetters[] = {
    {"zh", "ja",
     u"あいうえおかきくけこさしすせそたちつてとなにぬねのはひふへほまみむめもや"
     u"ゆよらりるれろわをんアイウエオカキクケコサシスセソタチツテトナニヌネノハ"
     u"ヒフヘホマミムメモヤユヨラリルレロワヲン",
     0.01, true},
    {"zh", "zh", u"这這们們你您他她它也还還没沒么麼为為来來说說对對个個与與从從让讓给給吗請请", 0.005, true},
    {"ru", "uk", u"їєґі"},
    {"ru", "sr", u"ђћјљњ"},
    {"ru", "bg", u"ъ", 0.008},
    {"ar", "ur", u"ےٹڈں"},
    {"ar", "fa", u"پچژگکی"}};

TextLanguage LikelyLanguage(std::u16string_view text, std::string_view usual, int letters) {
  for (const OwnLetters& own : kOwnLetters) {
    const auto isOwn = [&own](char16_t unit) { return own.letters.find(unit) != own.letters.npos; };
    if (own.usual == usual && std::ranges::count_if(text, isOwn) > own.share * letters)
      return {std::string(own.language), own.isClear};
  }
  return {std::string(usual), !std::ranges::find(kScripts, usual, &Script::language)->isShared};
}

}  // namespace

TextLanguage LanguageOfText(std::u16string text) {
  std::map<std::string_view, int> letters = {{"", 0}};
  for (const char16_t unit : text)
    if (const Script* script = ScriptOf(unit)) letters[script->language] += script->weight;
  const auto most = std::ranges::max_element(letters, {}, [](const auto& entry) { return entry.second; });
  const std::string_view usual = most->first;
  if (usual == "und") return {};
  TextLanguage likely = LikelyLanguage(text, usual, most->second);
  if (likely.isClear) return likely;

  const auto isForeign = [&](char16_t unit) {
    const Script* script = ScriptOf(unit);
    return script && script->language != usual;
  };
  std::ranges::replace_if(text, isForeign, u' ');
  TextLanguage spoken = LanguageOfWords(std::move(text));
  return spoken.name.empty() ? likely : spoken;
}

}  // namespace host
