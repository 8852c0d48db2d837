#include "platform/host/recognition/text/front_matter.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the text consists of names of people, places and institutions, or of their addresses.
bool AreNames(std::u16string_view text) {
  constexpr int kMost = 5;  // words in one name
  constexpr size_t kShortest = 4;
  constexpr std::u16string_view kBehindNames = u",;*∗†‡§0123456789";
  constexpr std::u16string_view kJoins[] = {u"and", u"und", u"et", u"y", u"e", u"&"};
  int words = 0;
  // Several addresses may share their end, as in "{ann, tom}@valmont.example".
  if (text.starts_with(u'{') && text.find(u'@') != text.npos) return true;
  while (!text.empty()) {
    const std::u16string_view word = text.substr(0, text.find(u' '));
    text.remove_prefix(std::min(word.size() + 1, text.size()));
    if (word.find(u'@') != word.npos) continue;
    if (std::ranges::find(kJoins, word) != std::end(kJoins)) {
      words = 0;
      continue;
    }
    if (word.find_first_of(u":?") != word.npos || (word.size() >= kShortest && BeginsSmall(word))) return false;
    if (++words > kMost) return false;
    if (word.find_first_of(kBehindNames) != word.npos) words = 0;
  }
  return true;
}

/// Whether the heading is the number that a conference gave to a paper, such as "ABC2021-0002".
bool NumbersPaper(const SeenText& seen) {
  const auto isOfWord = [](char16_t unit) { return unit == u' ' || IsSmall(unit); };
  return seen.kind == SeenText::kHeading && std::ranges::none_of(seen.text, isOfWord) &&
         std::ranges::any_of(seen.text, IsDigit);
}

}  // namespace

FrontMatter::FrontMatter(double bodySize, std::vector<SeenText>* seen) : seen_(*seen) {
  if (!TakeNameOfConference()) TakeMasthead(bodySize);
  TakeAuthors();
  CountWhatFollowsTitle();
}

void FrontMatter::TakeMasthead(double bodySize) {
  const auto isHeading = [](const SeenText& seen) { return seen.kind == SeenText::kHeading; };
  const auto abstract = std::ranges::find_if(seen_, &SeenText::beginsAbstract);
  const auto name = std::find_if(seen_.begin(), abstract, isHeading);
  if (abstract == seen_.end() || name == abstract) return;
  const auto title = std::find_if(name + 1, abstract, isHeading);
  if (title == abstract || title == name + 1 || title->look.Size() < HeadingLook::kMuchLarger * bodySize ||
      title->look < name->look || (title->canBeName && AreNames(title->text)))
    return;
  names_.insert(name->text);
  title_ = title->text;
  seen_.erase(seen_.begin(), title);
}

bool FrontMatter::TakeNameOfConference() {
  const auto abstract = std::ranges::find_if(seen_, &SeenText::beginsAbstract);
  const auto number = abstract == seen_.end() ? abstract : std::find_if(seen_.begin(), abstract, NumbersPaper);
  const auto title = std::find_if(number, abstract, [](const SeenText& seen) {
    return seen.kind == SeenText::kHeading && seen.canBeName && !AreNames(seen.text);
  });
  if (title == abstract) return false;
  for (const SeenText& seen : std::span(seen_.begin(), title))
    if (seen.kind == SeenText::kHeading) names_.insert(seen.text);
  seen_.erase(seen_.begin(), title);
  return true;
}

void FrontMatter::TakeAuthors() {
  const auto begin = seen_.begin();
  const auto end =
      std::find_if(begin, seen_.end(), [](const SeenText& seen) { return seen.isLong || seen.beginsAbstract; });
  if (end == seen_.end() || !end->beginsAbstract) return;
  HeadingLook title;
  for (const SeenText& seen : std::span(begin, end)) {
    const bool isNumber = !seen.canBeName && seen.text.find_first_of(u"0123456789") != seen.text.npos;
    if (seen.kind == SeenText::kHeading && !isNumber && seen.text.find(u'@') == seen.text.npos)
      title = std::min(title, seen.look);
  }
  const auto isAuthor = [&](const SeenText& seen) {
    // Authors are named once, but the title of a thesis stands on its cover, too.
    const bool returns =
        seen.text.find(u'@') == seen.text.npos && std::ranges::count(seen_, seen.text, &SeenText::text) > 1;
    return seen.canBeName && seen.look != title && AreNames(seen.text) && !returns;
  };
  for (const SeenText& seen : std::span(begin, end)) {
    if (!isAuthor(seen)) continue;
    names_.insert(seen.text);
    ++notes_[seen.look];
  }
  seen_.erase(std::remove_if(begin, end, isAuthor), end);
}

/// Counts the looks of what stands between the title and the first heading: the author, the date and the like, perhaps
/// on pages of their own.
void FrontMatter::CountWhatFollowsTitle() {
  const auto isHeading = [](const SeenText& seen) { return seen.kind == SeenText::kHeading; };
  const auto text = std::ranges::find(seen_, SeenText::kText, &SeenText::kind);
  std::vector<SeenText> headings;
  std::ranges::copy_if(seen_.begin(), text, std::back_inserter(headings), isHeading);
  if (headings.empty()) return;
  const auto next = std::find_if(text, seen_.end(), isHeading);
  // The last heading before the text heads it, unless it names somebody or ranks below the next heading.
  const SeenText last = headings.back();
  const bool isName = last.canBeName && last.isMarkedName;
  if (!isName && (last.look.letters != HeadingLook::kPlain || next == seen_.end() || last.look < next->look))
    headings.pop_back();
  if (headings.size() < 2) return;
  const HeadingLook title = std::ranges::min(headings, {}, &SeenText::look).look;
  size_t left = headings.size();
  for (auto seen = seen_.begin(); left > 0; ++seen) {
    if (!isHeading(*seen)) continue;
    --left;
    // Bold words right above what heads the text head that, too, unless they name somebody.
    const bool headsLast = left == 0 && seen + 1 != seen_.end() && isHeading(seen[1]) && seen->look < seen[1].look &&
                           seen->look.letters == HeadingLook::kBold && !AreNames(seen->text);
    if (seen->look != title && !headsLast) ++notes_[seen->look];
  }
  FindNames({seen_.begin(), text}, title, last.look);
}

void FrontMatter::FindNames(std::span<const SeenText> front, const HeadingLook& title, const HeadingLook& last) {
  const auto isOfHeadings = [this](const SeenText& seen) {
    const auto isAlike = [&](const SeenText& other) { return other.headsText && other.look == seen.look; };
    return seen.headsText && std::ranges::count_if(seen_, isAlike) > 1;
  };
  for (size_t i = 0; i < front.size(); ++i) {
    const SeenText& seen = front[i];
    if (!seen.canBeName || seen.look == title || isOfHeadings(seen) ||
        std::ranges::count(seen_, seen.text, &SeenText::text) > 1)
      continue;
    const bool headsNext =
        i + 1 < front.size() && front[i + 1].kind == SeenText::kHeading && seen.look < front[i + 1].look;
    if (seen.isMarkedName || (seen.look != last && !headsNext)) names_.insert(seen.text);
  }
}

}  // namespace host
