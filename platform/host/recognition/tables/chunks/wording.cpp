#include "platform/host/recognition/tables/chunks/wording.h"

#include <algorithm>
#include <iterator>
#include <numeric>
#include <string_view>

#include "platform/host/recognition/tables/chunks/amounts.h"
#include "platform/host/recognition/tables/chunks/formulas.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsPageList(const std::vector<std::u16string>& words) {
  // Pages in a list may have a mark, which says where something is defined, or a full stop, which ends the list.
  const auto isPage = [](const std::u16string& word) {
    return word.find_first_not_of(u"0123456789,–*∗.") == word.npos;
  };
  return std::ranges::all_of(words, isPage) && (words.size() > 1 || words.front().ends_with(u',')) &&
         words.front().find(u',') != std::u16string::npos;
}

bool IsMeasure(const std::vector<std::u16string>& words) {
  constexpr size_t kLongestUnit = 6;
  const std::u16string& unit = words.back();
  const auto endsInDigit = [](const std::u16string& word) { return !word.empty() && IsDigit(word.back()); };
  return words.size() > 1 && !unit.empty() && unit.size() <= kLongestUnit && !endsInDigit(unit) &&
         (unit.size() < 3 || !IsCapital(unit.front())) &&
         std::all_of(words.begin(), words.end() - 1,
                     [&](const std::u16string& word) { return endsInDigit(word) && !HasLetter(word); });
}

std::u16string InSmallLetters(std::u16string_view text) {
  std::u16string small;
  for (const char16_t c : text) small += SmallLetter(c);
  return small;
}

/// Whether the word begins with a day of the week, or with the first letters of its name, as in "Mo.".
bool NamesDay(std::u16string_view word) {
  // These stand in the order of their letters.
  constexpr std::u16string_view kDays[] = {
      u"csütörtök", u"czwartek",     u"dienstags",   u"dimanches",   u"dinsdag",     u"domenica",  u"domingos",
      u"donderdag", u"donnerstags",  u"fredag",      u"freitags",    u"fridays",     u"giovedì",   u"hétfő",
      u"jeudis",    u"jueves",       u"kedd",        u"keskiviikko", u"lauantai",    u"lundis",    u"lunedì",
      u"lunes",     u"lördag",       u"lørdag",      u"maanantai",   u"maandag",     u"mandag",    u"mardis",
      u"martedì",   u"martes",       u"mercoledì",   u"mercredis",   u"mittwochs",   u"miércoles", u"mondays",
      u"montags",   u"måndag",       u"neděle",      u"niedziela",   u"onsdag",      u"perjantai", u"piątek",
      u"pondělí",   u"poniedziałek", u"pátek",       u"péntek",      u"quarta",      u"quinta",    u"sabato",
      u"samedis",   u"samstags",     u"saturdays",   u"segunda",     u"sexta",       u"sobota",    u"sonnabends",
      u"sonntags",  u"středa",       u"sundays",     u"sunnuntai",   u"szerda",      u"szombat",   u"sábados",
      u"söndag",    u"søndag",       u"terça",       u"thursdays",   u"tiistai",     u"tirsdag",   u"tisdag",
      u"torsdag",   u"torstai",      u"tuesdays",    u"vasárnap",    u"vendredis",   u"venerdì",   u"viernes",
      u"vrijdag",   u"wednesdays",   u"woensdag",    u"wtorek",      u"zaterdag",    u"zondag",    u"úterý",
      u"čtvrtek",   u"środa",        u"воскресенье", u"вторник",     u"понедельник", u"пятница",   u"среда",
      u"суббота",   u"четверг"};
  const std::u16string name = InSmallLetters({word.begin(), std::ranges::find_if_not(word, IsLetter)});
  const auto day = std::ranges::lower_bound(kDays, std::u16string_view(name));
  return name.size() > 1 && day != std::end(kDays) && day->starts_with(name);
}

/// Whether the text is a word that heads values of several kinds.
bool NamesValues(const std::u16string& text) {
  constexpr std::u16string_view kNames[] = {
      u"wert",   u"werte",   u"angabe",      u"angaben", u"inhalt",  u"value",   u"values",  u"detail", u"details",
      u"data",   u"content", u"description", u"valeur",  u"valeurs", u"valor",   u"valores", u"valore", u"valori",
      u"waarde", u"värde",   u"værdi",       u"verdi",   u"arvo",    u"wartość", u"hodnota", u"érték",  u"значение"};
  return std::ranges::find(kNames, InSmallLetters(text)) != std::end(kNames);
}

char16_t SeparatorIn(const std::vector<std::u16string>& words) {
  constexpr size_t kThousands = 3;
  char16_t separator = 0;
  for (const std::u16string& word : words)
    for (size_t i = 0; i + 1 < word.size(); ++i) {
      const bool isBehindDigit = i > 0 ? IsDigit(word[i - 1]) : word[i] == u'.' || word[i] == u',';  // ".5"
      if (IsDigit(word[i]) || !isBehindDigit || !IsDigit(word[i + 1])) continue;
      size_t end = i + 1;
      while (end < word.size() && IsDigit(word[end])) ++end;
      separator = end - i - 1 == kThousands ? 0 : word[i];
    }
  return separator;
}

}  // namespace

Wording WordingOf(const std::vector<std::u16string>& words) {
  Wording wording;
  for (size_t i = 0; i < words.size(); ++i) {
    // A bracket that closes a call, as in "save( )", is no sign of a formula.
    const bool isCall = i > 0 && words[i] == u")" && words[i - 1].size() > 1 && words[i - 1].ends_with(u'(');
    wording.hasLongWords |= IsLongWord(words[i]);
    wording.hasFormulaSigns |= !isCall && IsFormulaSign(words[i]);
    wording.hasYear |= HasYear(words[i]);
  }
  wording.isDots = std::ranges::all_of(words, [](const std::u16string& word) { return IsLeader(word); });
  // A dot alone may stand for a value that is missing.
  wording.endsInLeader = IsLeader(words.back()) && (words.size() > 1 || words.back().size() > 1);
  wording.isPageList = IsPageList(words);
  wording.isMeasure = IsMeasure(words);
  wording.isAmount = IsAmount(std::accumulate(words.begin(), words.end(), std::u16string()));
  wording.namesDay = NamesDay(words.front());
  wording.namesValues = words.size() == 1 && NamesValues(words.front());
  wording.separator = SeparatorIn(words);
  wording.label = LabelOf(words.front());
  wording.isLettered = std::ranges::any_of(words.front(), IsLetter) && wording.label.IsNumbering();
  return wording;
}

}  // namespace host
