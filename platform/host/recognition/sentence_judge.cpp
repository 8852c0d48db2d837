#include "platform/host/recognition/sentence_judge.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

constexpr std::u16string_view kQuotesAndBrackets = u"\"'()[]\u2018\u2019\u201A\u201C\u201D\u201E\u00AB\u00BB";

/// Whether the text begins with a word in small letters. A lone letter may be a variable.
bool BeginsWithSmallWord(std::u16string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(kQuotesAndBrackets), text.size()));
  const size_t next = text.size() > 1 && text[1] == u' ' ? 2 : 1;
  return BeginsSmall(text) && text.size() > next && IsLetter(text[next]);
}

/// Whether the text has at least three words. Terms and labels have fewer, and no sentence goes on behind them.
bool HasWords(std::u16string_view text) {
  const size_t blank = text.find(u' ');
  return blank != text.npos && text.find(u' ', blank + 1) != text.npos;
}

/// Whether the text ends a sentence. The mark of a note may stand behind the full stop.
bool EndsInStop(std::u16string_view text) {
  constexpr std::u16string_view kMarks = u"0123456789,*\u2020\u2021";
  const auto isStop = [&](size_t place) { return place < text.size() && EndsSentence(text[place]); };
  const size_t word = text.find_last_not_of(kMarks);
  return isStop(text.find_last_not_of(kQuotesAndBrackets)) || (isStop(word) && word > 0 && IsLetter(text[word - 1]));
}

}  // namespace

HeardText::HeardText(std::u16string_view text, const FloatRect& box, double size, bool isBold)
    : box_(box),
      size_(size),
      isBold_(isBold),
      beginsSmall_(BeginsWithSmallWord(text)),
      hasWords_(HasWords(text)),
      endsInStop_(EndsInStop(text) || LeadsToPage(text)) {}

void HeardText::Add(std::u16string_view text, const FloatRect& box, double size) {
  Add(HeardText(text, box, size, isBold_));
}

void HeardText::Add(const HeardText& next) {
  // Raised marks end no sentence.
  if (next.size_ < size_ && !IsLike(next)) return;
  box_ = Union(box_, next.box_);
  size_ = std::max(size_, next.size_);
  hasWords_ = true;
  endsInStop_ = next.endsInStop_;
}

bool HeardText::IsLike(const HeardText& other) const {
  constexpr double kOneSize = 0.08;  // of the size
  return isBold_ == other.isBold_ && std::abs(size_ - other.size_) < kOneSize * std::max(size_, other.size_);
}

bool HeardText::Heads(const HeardText& next) const {
  return !IsLike(next) && isBold_ >= next.isBold_ && (size_ > next.size_ || isBold_ > next.isBold_);
}

bool HeardText::GoesOnIn(const HeardText& next) const {
  // At the foot of a column a sentence may go on at the head of one on its right, never of one on its left.
  const bool isColumnBehind = next.box_.left > box_.left && !ShareColumn(box_, next.box_);
  const bool isAbove = next.box_.bottom > box_.bottom && !isColumnBehind;
  return next.beginsSmall_ && hasWords_ && !endsInStop_ && !isAbove && IsLike(next);
}

bool HeardText::GoesOnBelow(const HeardText& next) const {
  return GoesOnIn(next) && ShareColumn(box_, next.box_) && std::abs(box_.bottom - next.box_.top) < size_;
}

int CountWhole(std::span<const HeardText> texts) {
  int count = 0;
  for (size_t i = 1; i < texts.size(); ++i)
    count += texts[i - 1].GoesOnIn(texts[i]) + texts[i - 1].GoesOnBelow(texts[i]);
  return count;
}

bool IsRunningText(std::span<const HeardText> texts) {
  constexpr int kFewest = 4;  // lines to one that goes on: some languages write many words with a capital
  int count = 0;
  for (size_t i = 1; i < texts.size(); ++i) count += texts[i - 1].GoesOnIn(texts[i]);
  return kFewest * count >= std::ssize(texts);
}

}  // namespace host
