#include "platform/host/recognition/lines/captions.h"

#include <algorithm>

#include "platform/host/recognition/lines/line_label.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr std::u16string_view kSigns = u".:|-–—";

/// The beginning of a text in which a number follows the first word.
struct NumberedWord {
  std::u16string_view word;
  std::u16string_view number;
  std::u16string_view rest;
};

std::u16string_view TakeWord(std::u16string_view* text) {
  const size_t end = std::min(text->find(u' '), text->size());
  const std::u16string_view word = text->substr(0, end);
  text->remove_prefix(std::min(end + 1, text->size()));
  return word;
}

NumberedWord BeginningOf(std::u16string_view text) {
  NumberedWord beginning;
  beginning.word = TakeWord(&text);
  beginning.number = TakeWord(&text);
  beginning.rest = text;
  return beginning;
}

/// The words that nothing but a picture, a table or a box is numbered with, in the languages that share them.
bool IsNameOfObject(std::u16string_view word) {
  static constexpr std::u16string_view kNames[] = {
      u"fig",       u"figs",         u"figure",        u"figura",      u"figur",      u"figuur",     u"abb",
      u"abbildung", u"illustration", u"illustrazione", u"ilustración", u"ilustração", u"afbeelding", u"tab",
      u"table",     u"tabelle",      u"tableau",       u"tabla",       u"tabella",    u"tabela",     u"tabel",
      u"tabell",    u"box",          u"chart",         u"graph",       u"grafik",     u"photo",      u"foto",
      u"scheme",    u"diagram",      u"diagramm",      u"exhibit"};
  while (word.ends_with(u'.')) word.remove_suffix(1);
  return std::ranges::any_of(
      kNames, [&](std::u16string_view name) { return std::ranges::equal(name, word, {}, {}, SmallLetter); });
}

/// "3", "A-2.", "S1:", "4b" or "IV.".
bool IsNumberOfObject(std::u16string_view word) {
  constexpr size_t kLongest = 8;
  constexpr std::u16string_view kInside = u".-–";
  const size_t last = word.find_last_not_of(kSigns);
  if (last == word.npos || last >= kLongest) return false;
  word = word.substr(0, last + 1);
  const auto isPart = [&](char16_t unit) {
    return IsDigit(unit) || IsLetter(unit) || kInside.find(unit) != kInside.npos;
  };
  const bool isLetter = word.size() == 1 && IsCapital(word.front());
  return std::ranges::all_of(word, isPart) &&
         (std::ranges::any_of(word, IsDigit) || isLetter || (IsCapital(word.front()) && RomanNumber(word) > 0));
}

}  // namespace

bool BeginsName(std::u16string_view text) { return IsNameOfObject(TakeWord(&text)); }

bool NamesObject(std::u16string_view text) {
  const NumberedWord beginning = BeginningOf(text);
  return IsNameOfObject(beginning.word) && IsNumberOfObject(beginning.number);
}

bool NamesPicture(std::u16string_view text) {
  constexpr std::u16string_view kOthers = u"tbe";  // table, box, exhibit
  return NamesObject(text) && kOthers.find(SmallLetter(text.front())) == kOthers.npos;
}

bool NamesTable(std::u16string_view text) { return NamesObject(text) && SmallLetter(text.front()) == u't'; }

bool NamesBox(std::u16string_view text) {
  return NamesObject(text) && (text.starts_with(u"Box") || text.starts_with(u"BOX"));
}

bool IsCaption(std::u16string_view text) {
  const NumberedWord beginning = BeginningOf(text);
  // "a) (5) Draw" is an item with its points.
  if (!HasLetter(beginning.word) || beginning.word.ends_with(u')') || beginning.number.empty()) return false;
  // In a sentence small letters go on behind the number: "Fig. 3 shows".
  const bool isEnded =
      beginning.rest.empty() || kSigns.find(beginning.rest.front()) != kSigns.npos || IsCapital(beginning.rest.front());
  if (NamesObject(text)) return isEnded || kSigns.find(beginning.number.back()) != kSigns.npos;
  const LineLabel label = LabelOf(beginning.number);
  return (label.kind == LineLabel::kNumber || label.kind == LineLabel::kSection) &&
         (label.style != 0 || beginning.rest.empty());
}

}  // namespace host
