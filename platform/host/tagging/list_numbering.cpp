/*
 * Tells the numbering style of a list from the text of its labels. LabelsOf gathers the text of
 * each item's label and strips blanks and punctuation, and ListNumbering judges the first label,
 * with a look at the second where a letter could also be a Roman number. The rest of the labels
 * are not compared, so a mixed list gets the style of its beginning.
 */
#include "platform/host/tagging/list_numbering.h"

#include <algorithm>
#include <string>
#include <vector>

#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/host/text_page/letters.h"

namespace host {
namespace {

bool IsLower(char16_t c) { return c >= u'a' && c <= u'z'; }
bool IsUpper(char16_t c) { return c >= u'A' && c <= u'Z'; }

void AppendText(const Region& region, std::u16string* text) {
  for (const RegionContent& content : region.content) {
    const auto* object = dynamic_cast<const TextObject*>(content.object);
    if (!object) continue;
    const std::vector<TextEntry>& entries = object->Entries();
    // The range of the content may reach past the entries of the object, so it is cut at their
    // end.
    const int end = std::min(content.first + content.count, static_cast<int>(entries.size()));
    for (int i = content.first; i < end; ++i)
      if (!entries[i].IsKerning()) *text += object->State().font->Unicode(entries[i].code);
  }
  for (const Region& kid : region.kids) AppendText(kid, text);
}

/// The labels of the list without blanks and signs around the number: "iv" for "(iv)".
std::vector<std::u16string> LabelsOf(const Region& list) {
  std::vector<std::u16string> labels;
  for (const Region& item : list.kids) {
    if (item.kids.empty() || item.kids.front().type != Region::kLabel) continue;
    std::u16string label;
    AppendText(item.kids.front(), &label);
    std::erase_if(
        label, [](char16_t c) { return std::u16string_view(u" \u00a0\t().:]").find(c) != std::u16string_view::npos; });
    // Labels that were only signs are dropped, so the first label always has a character to look
    // at.
    if (!label.empty()) labels.push_back(std::move(label));
  }
  return labels;
}

const char* NameOfBullet(char16_t bullet) {
  constexpr std::u16string_view kDiscs = u"\u2022\u00b7\u25cf\u2219\uf0b7";
  constexpr std::u16string_view kCircles = u"\u25e6\u25cb\u25cc";
  constexpr std::u16string_view kSquares = u"\u25aa\u25a0\u25ab\u25a1\uf0a7";
  if (kDiscs.find(bullet) != std::u16string_view::npos) return "Disc";
  if (kCircles.find(bullet) != std::u16string_view::npos) return "Circle";
  return kSquares.find(bullet) != std::u16string_view::npos ? "Square" : nullptr;
}

}  // namespace

const char* ListNumbering(const Region& list) {
  const std::vector<std::u16string> labels = LabelsOf(list);
  if (labels.empty()) return nullptr;
  const std::u16string& first = labels.front();
  // Must come before the test of the length, since "12" is a number too.
  if (std::ranges::all_of(first, IsDigit)) return "Decimal";
  // Tells whether "i" is a letter between "h" and "j", or the first number before "ii".
  const bool isAmongLetters = labels.size() > 1 && labels[1].size() == 1;
  // "i" before "ii" is Roman, and so is a lone "i". Before "j" it goes on to the letters below and
  // gives "LowerAlpha".
  if (first == u"i" && !isAmongLetters) return "LowerRoman";
  if (first == u"I" && !isAmongLetters) return "UpperRoman";
  // Longer labels have no name here, so a list that begins with "iv" or "1a" gives null.
  if (first.size() > 1) return nullptr;
  if (IsLower(first[0])) return "LowerAlpha";
  return IsUpper(first[0]) ? "UpperAlpha" : NameOfBullet(first[0]);
}

}  // namespace host
