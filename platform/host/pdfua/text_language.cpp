#include "platform/host/pdfua/text_language.h"

#include <algorithm>
#include <array>
#include <map>
#include <ranges>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace host {

namespace {

/// Small words that make up a good part of every text in the language. Near relatives share some: the others decide.
struct Words {
  const char* language;
  std::u16string_view words;
};
constexpr Words kWords[] = {
    {"ca",
     u"els amb dels més és una per quan només aquesta aquest això sense les pot al són el del es no si hi ha que en"},
    {"cs", u"nebo pro pokud jsou které při který není může když je být aby jako se si k po v na do z"},
    {"da", u"af at og ikke eller det til er en den på med hvis kan som for et fra der du ud op kun også"},
    {"de", u"der die das und ist nicht mit eine auf für zu oder ein wird von den werden sie im auch"},
    {"en", u"the and of to is that for with this are be or can if you not from your by on"},
    {"es", u"el los una por las del con como y para es puede más al está cuando o no si que se en"},
    {"et", u"ja või kui ei see selle mis kas seda ka siis kõik ainult välja on oma ning saab kuni võib"},
    {"fi", u"ja on tai ei jos kun tämä voi kuin ovat että myös joka ole sen sitä vain se oli kaikki"},
    {"fr", u"le les et des est une dans pour un avec pas sur que par ne ou vous au ce qui"},
    {"hr", u"ili će koji može kao nije ako se je biti što za od iz su koje bez i u na"},
    {"hu", u"az egy vagy meg nem hogy és csak ez ha van akkor is ki el minden kell volt mint"},
    {"it", u"il di che è gli della sono non per nel del le una con dei come questo si può alla"},
    {"lt", u"ir yra iš į ar kaip būti jei arba tik kai su ne prie kad tai nuo už šį buvo bus gali apie"},
    {"lv", u"un ir vai uz lai kā nav pēc tikai tiek jūs no ar kad par ja tas arī būt var"},
    {"nb", u"av å og ikke eller det til er en den på med hvis kan som for et fra der du ut opp bare også"},
    {"nl", u"het een van zijn niet voor ook wordt bij dat te is met op worden deze naar als die aan"},
    {"pl", u"w jest się lub jeśli przez dla są być że nie można z na do to i jak tylko od"},
    {"pt", u"o os não uma em ao mais são com um e do da é para no na pode as ou que se"},
    {"ro", u"în pentru este să și nu cu dacă sau care o un din mai pe sunt fi ca prin va"},
    {"sk", u"sa pre alebo ak byť pri je ako sú ktorý ktoré nie aj len vo môže si na v z do"},
    {"sl", u"ali kot če ki je bo tudi ni za pri so lahko se z v in da od bi na"},
    {"sv", u"för och att till är ett inte från när som det en av på med den om kan eller du"},
    {"tr", u"bir için bu ve ile olarak veya daha her değil ya gibi sonra çok yok tüm olan kadar göre ancak"},
};

/// The rows that have the word, by word.
std::unordered_map<std::u16string_view, std::vector<size_t>> IndexWords() {
  std::unordered_map<std::u16string_view, std::vector<size_t>> rows;
  for (size_t row = 0; row < std::size(kWords); ++row)
    for (const auto word : std::views::split(kWords[row].words, u' ')) rows[{word.begin(), word.end()}].push_back(row);
  return rows;
}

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
constexpr OwnLetters kOwnLetters[] = {{"zh", "ja",
                                       u"あいうえおかきくけこさしすせそたちつてとなにぬねのはひふへほまみむめもや"
                                       u"ゆよらりるれろわをんアイウエオカキクケコサシスセソタチツテトナニヌネノハ"
                                       u"ヒフヘホマミムメモヤユヨラリルレロワヲン"},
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
  static const auto kRows = IndexWords();
  constexpr int kFewest = 3;
  constexpr int kWordsForOne = 20;
  std::array<int, std::size(kWords)> counts = {};
  int words = 0;
  std::ranges::transform(text, text.begin(), [](char16_t c) { return c >= u'A' && c <= u'Z' ? c + 32 : c; });
  for (size_t at = 0; at < text.size();) {
    const size_t end = std::min(text.find_first_of(u" \r\n\t.,;:()", at), text.size());
    const auto rows = kRows.find(std::u16string_view(text).substr(at, end - at));
    if (rows != kRows.end())
      for (const size_t row : rows->second) ++counts[row];
    words += end > at;
    at = end + 1;
  }
  const auto most = std::ranges::max_element(counts);
  const bool isClear = *most >= std::max(kFewest, words / kWordsForOne);
  return isClear ? kWords[most - counts.begin()].language : std::string();
}

}  // namespace

std::string LanguageOfText(std::u16string text) {
  const std::string_view language = LanguageOfScript(text);
  return language.empty() ? LanguageOfWords(std::move(text)) : std::string(language);
}

}  // namespace host
