#include "platform/host/recognition/lines/captions.h"

#include <algorithm>
#include <span>

#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr std::u16string_view kSigns = u".:：|-–—";

/// The beginning of a text in which a number follows the first word.
struct NumberedWord {
  std::u16string_view word;
  std::u16string_view number;
  std::u16string_view rest;
};

bool IsOneOf(std::span<const std::u16string_view> names, std::u16string_view word) {
  return std::ranges::any_of(
      names, [&](std::u16string_view name) { return std::ranges::equal(name, word, {}, {}, SmallLetter); });
}

/// Whether the word names only pictures, tables and boxes, in one of the languages that share such words.
bool IsNameOfObject(std::u16string_view word) {
  static constexpr std::u16string_view kNames[] = {
      u"fig",         u"figs",       u"figure",     u"figura",       u"figur",
      u"figuur",      u"abb",        u"abbildung",  u"illustration", u"illustrazione",
      u"ilustración", u"ilustração", u"afbeelding", u"tab",          u"table",
      u"tabelle",     u"tableau",    u"tabla",      u"tabella",      u"tabela",
      u"tabel",       u"tabell",     u"box",        u"chart",        u"graph",
      u"grafik",      u"photo",      u"foto",       u"scheme",       u"diagram",
      u"diagramm",    u"exhibit",    u"rys",        u"rysunek",      u"obr",
      u"obrázek",     u"tabulka",    u"tablica",    u"рис",          u"рисунок",
      u"табл",        u"таблица",    u"图",         u"圖",           u"図",
      u"表"};
  while (word.ends_with(u'.')) word.remove_suffix(1);
  return IsOneOf(kNames, word);
}

/// Whether the word names pictures and tables in more languages, or other things, too. A full stop may follow its
/// number.
bool CanNameObject(std::u16string_view word) {
  static constexpr std::u16string_view kNames[] = {
      u"bild",      u"karte",  u"image",   u"picture",  u"map",     u"plate",   u"listing", u"algorithm", u"carte",
      u"graphique", u"schéma", u"schema",  u"cuadro",   u"gráfico", u"gráfica", u"imagen",  u"mapa",      u"esquema",
      u"quadro",    u"imagem", u"grafico", u"immagine", u"wykres",  u"graf",    u"kuva",    u"taulukko",  u"kuvio",
      u"slika",     u"şekil",  u"tablo",   u"hình",     u"bảng",    u"joonis",  u"taula",   u"tabelul",   u"mynd",
      u"tafla",     u"σχήμα",  u"πίνακας", u"схема",    u"фигура",  u"слика",   u"табела"};
  return IsOneOf(kNames, word);
}

std::u16string_view TakeWord(std::u16string_view* text) {
  // No blank need stand in "表1" or "Fig.2".
  const size_t blank = std::min(text->find(u' '), text->size());
  const size_t digit = std::ranges::find_if(text->substr(0, blank), IsDigit) - text->begin();
  const bool isJoined = digit < blank && IsNameOfObject(text->substr(0, digit));
  const std::u16string_view word = text->substr(0, isJoined ? digit : blank);
  text->remove_prefix(isJoined ? digit : std::min(blank + 1, text->size()));
  return word;
}

NumberedWord BeginningOf(std::u16string_view text) {
  NumberedWord beginning;
  beginning.word = TakeWord(&text);
  beginning.number = TakeWord(&text);
  beginning.rest = text;
  return beginning;
}

/// Whether the word is the number of a picture or a table: "3", "A-2.", "S1:", "4b" or "IV.".
bool IsNumberOfObject(std::u16string_view word) {
  constexpr size_t kLongest = 8;
  constexpr std::u16string_view kInside = u".-–";
  const size_t last = word.find_last_not_of(kSigns);
  if (last == word.npos || last >= kLongest) return false;
  word = word.substr(0, last + 1);
  const auto isPart = [&](char16_t unit) {
    return IsDigit(unit) || (IsLetter(unit) && !IsFullWidth(unit)) || kInside.find(unit) != kInside.npos;
  };
  const bool isLetter = word.size() == 1 && IsCapital(word.front());
  return std::ranges::all_of(word, isPart) &&
         (std::ranges::any_of(word, IsDigit) || isLetter || (IsCapital(word.front()) && RomanNumber(word) > 0));
}

/// Whether a title follows the number. In a sentence small letters go on behind it: "Fig. 3 shows". Japanese has signs
/// of its own for that.
bool BeginsTitle(std::u16string_view rest) {
  const char16_t first = rest.front();
  const bool isParticle = first > 0x3040 && first < 0x30A0;
  return kSigns.find(first) != kSigns.npos || IsCapital(first) || (IsFullWidth(first) && !isParticle);
}

/// Whether the whole text is in brackets: "(until 2 July)".
bool IsInBrackets(std::u16string_view text) { return text.starts_with(u'(') && text.find(u')') == text.size() - 1; }

bool BeginsWithOneOf(std::u16string_view letters, std::u16string_view text) {
  return letters.find(SmallLetter(text.front())) != letters.npos;
}

}  // namespace

bool BeginsName(std::u16string_view text) { return IsNameOfObject(TakeWord(&text)); }

bool NamesObject(std::u16string_view text) {
  const NumberedWord beginning = BeginningOf(text);
  return IsNumberOfObject(beginning.number) && IsNameOfObject(beginning.word);
}

bool NamesPicture(std::u16string_view text) {
  // Around a Chinese or Japanese caption a whole sentence may be as short as a label, and would fall to the picture.
  return NamesObject(text) && !IsFullWidth(text.front()) &&
         !BeginsWithOneOf(u"tтbe", text);  // no table, box or exhibit
}

bool NamesTable(std::u16string_view text) { return NamesObject(text) && BeginsWithOneOf(u"tт表", text); }

bool NamesBox(std::u16string_view text) {
  return NamesObject(text) && (text.starts_with(u"Box") || text.starts_with(u"BOX"));
}

bool IsCaption(std::u16string_view text) {
  const NumberedWord beginning = BeginningOf(text);
  // "a) (5) Draw" is an item with its points.
  if (!HasLetter(beginning.word) || beginning.word.ends_with(u')') || beginning.number.empty()) return false;
  const bool isEnded = beginning.rest.empty() || BeginsTitle(beginning.rest) || IsInBrackets(beginning.rest);
  if (NamesObject(text)) return isEnded || kSigns.find(beginning.number.back()) != kSigns.npos;
  // "By 31. May" and "Helen M. Brown" are no captions, but "CHAPTER 1. HERONS" stands above many pages.
  if (beginning.number.ends_with(u'.') && !CanNameObject(beginning.word) && !IsInCapitals(text)) return false;
  // Higher numbers count something else: "April 2026", "Order 7781".
  constexpr int kHighest = 999;
  const LineLabel label = LabelOf(beginning.number);
  return (label.kind == LineLabel::kNumber || label.kind == LineLabel::kSection) && label.value <= kHighest &&
         (label.style != 0 || beginning.rest.empty());
}

}  // namespace host
