#include "platform/host/pdfua/text_language.h"

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <set>
#include <string_view>

namespace host {

namespace {

/// Small words that make up a good part of every text in the language, and mean nothing in the others.
struct Words {
  const char* language;
  std::set<std::u16string_view> words;
};
const Words kWords[] = {
    {"de", {u"der", u"und", u"ist", u"nicht", u"mit", u"eine", u"auf", u"sich", u"wird", u"auch"}},
    {"en", {u"the", u"and", u"of", u"to", u"is", u"that", u"for", u"with", u"this", u"are"}},
    {"es", {u"el", u"los", u"una", u"por", u"las", u"del", u"con", u"como", u"pero", u"su"}},
    {"fr", {u"le", u"les", u"et", u"des", u"est", u"une", u"dans", u"pour", u"qui", u"sur"}},
    {"it", {u"il", u"di", u"che", u"è", u"gli", u"della", u"sono", u"non", u"per", u"nel"}},
    {"nl", {u"het", u"een", u"van", u"zijn", u"niet", u"voor", u"ook", u"wordt", u"bij", u"dat"}},
    {"pt", {u"o", u"os", u"não", u"uma", u"em", u"ao", u"mais", u"são", u"pela", u"com"}},
};

struct Script {
  char16_t first;
  char16_t last;
  /// The one that most of its texts are in; empty for Latin.
  std::string_view language;
  /// How many letters of an alphabet one character says.
  int weight = 1;
};
/// The first one that holds a character counts.
constexpr Script kScripts[] = {
    {u'A', u'Z', ""},          {u'a', u'z', ""},       {0x00C0, 0x024F, ""},      {0x1E00, 0x1EFF, ""},
    {0x0370, 0x03FF, "el"},    {0x1F00, 0x1FFF, "el"}, {0x0400, 0x052F, "ru"},    {0x0530, 0x058F, "hy"},
    {0x0590, 0x05FF, "he"},    {0xFB1D, 0xFB4F, "he"}, {0x0600, 0x06FF, "ar"},    {0xFB50, 0xFDFF, "ar"},
    {0xFE70, 0xFEFC, "ar"},    {0x0900, 0x097F, "hi"}, {0x0980, 0x09FF, "bn"},    {0x0B80, 0x0BFF, "ta"},
    {0x0E00, 0x0E7F, "th"},    {0x10A0, 0x10FF, "ka"}, {0xAC00, 0xD7AF, "ko", 3}, {0x3040, 0x30FF, "zh", 2},
    {0x3400, 0x9FFF, "zh", 3}, {0x0700, 0x1CFF, "und"}};

/// Languages that share a script show by letters of their own.
struct OwnLetters {
  std::string_view usual;
  std::string_view language;
  std::u16string_view letters;
  /// The least share of all letters of the script.
  double share = 0.03;
};
constexpr OwnLetters kOwnLetters[] = {{"zh", "ja", u"のはをにがでとしたすスント", 0.008},
                                      {"ru", "uk", u"їєґі"},
                                      {"ru", "sr", u"ђћјљњ"},
                                      {"ru", "bg", u"ъ", 0.008},
                                      {"ar", "ur", u"ےٹڈں"},
                                      {"ar", "fa", u"پچژگکی"}};

/// Empty for Latin.
std::string_view LanguageOfScript(std::u16string_view text) {
  std::map<std::string_view, int> letters = {{"", 0}};
  for (const char16_t unit : text) {
    const auto script =
        std::ranges::find_if(kScripts, [unit](const Script& one) { return unit >= one.first && unit <= one.last; });
    if (script != std::end(kScripts)) letters[script->language] += script->weight;
  }
  const auto [usual, count] = *std::ranges::max_element(letters, {}, [](const auto& entry) { return entry.second; });
  for (const OwnLetters& own : kOwnLetters) {
    const auto isOwn = [&own](char16_t unit) { return own.letters.find(unit) != own.letters.npos; };
    if (own.usual == usual && std::ranges::count_if(text, isOwn) > own.share * count) return own.language;
  }
  return usual;
}

std::string LanguageOfWords(std::u16string text) {
  constexpr int kFewest = 5;
  std::array<std::pair<int, const char*>, std::size(kWords)> counts;
  for (size_t i = 0; i < counts.size(); ++i) counts[i] = {0, kWords[i].language};
  std::ranges::transform(text, text.begin(), [](char16_t c) { return c >= u'A' && c <= u'Z' ? c + 32 : c; });
  for (size_t at = 0; at < text.size();) {
    const size_t end = std::min(text.find_first_of(u" \r\n\t.,;:()", at), text.size());
    const std::u16string_view word = std::u16string_view(text).substr(at, end - at);
    for (size_t k = 0; k < counts.size(); ++k) counts[k].first += kWords[k].words.contains(word);
    at = end + 1;
  }
  std::ranges::sort(counts, std::greater<>(), [](const auto& entry) { return entry.first; });
  const bool isClear = counts[0].first >= kFewest && counts[0].first > counts[1].first;
  return isClear ? counts[0].second : std::string();
}

}  // namespace

std::string LanguageOfText(std::u16string text) {
  const std::string_view language = LanguageOfScript(text);
  return language.empty() ? LanguageOfWords(std::move(text)) : std::string(language);
}

}  // namespace host
