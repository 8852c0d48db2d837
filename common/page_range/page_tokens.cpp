/*
 * Cuts a page text into tokens that remember their places, and converts labels to and from their
 * quoted form. `SplitPageText` first limits the amount of work, then `Splitter` walks the text
 * once, with `at_` as the start of the next token. Wrong text does not stop the walk: its tokens
 * are listed as well, so `FindAt` still finds them, and only the first offence is recorded.
 */
#include "common/page_range/page_tokens.h"

#include <algorithm>
#include <utility>

#include "common/page_range/page_numbers.h"

namespace accessibility_plugin {

namespace {

constexpr int kMostTokens = 300;

constexpr std::u16string_view kBlanks = u" \t\n\v\f\r";
// Must hold exactly the characters that `Split` handles before it calls `ReadWord`. Otherwise a
// word could be empty, and the loop would not advance.
constexpr std::u16string_view kWordEnds = u" \t\n\v\f\r,-\"";

bool IsLetter(char16_t c) { return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z'); }

PageToken::Kind KindOf(char16_t first) {
  if (IsDigit(first)) return PageToken::kNumber;
  return IsLetter(first) ? PageToken::kWord : PageToken::kInvalid;
}

class Splitter {
 public:
  explicit Splitter(std::u16string_view text) : text_(text) {}

  PageTokens Split() {
    while (at_ < text_.size()) {
      const char16_t c = text_[at_];
      if (kBlanks.find(c) != kBlanks.npos) {
        ++at_;
      } else if (c == u',' || c == u'-') {
        Add(c == u',' ? PageToken::kComma : PageToken::kDash, at_ + 1, std::u16string(1, c));
      } else if (c == u'"') {
        ReadLabel();
      } else {
        ReadWord();
      }
    }
    // The tokens are moved out, so a `Splitter` serves for one call.
    return std::move(tokens_);
  }

 private:
  void Add(PageToken::Kind kind, size_t end, std::u16string text) {
    tokens_.list.push_back({kind, static_cast<int>(at_), static_cast<int>(end), std::move(text)});
    // The token begins at the old `at_`, so the position may move only after the token is stored.
    at_ = end;
  }

  void Refuse(const std::u16string& wrong) {
    // `exchange` returns true only the first time, so later offences do not replace the first.
    if (std::exchange(tokens_.isSound, false)) tokens_.wrong = wrong;
  }

  void ReadLabel() {
    size_t end = at_ + 1;
    while (end < text_.size() && text_[end] != u'"') end += text_[end] == u'\\' ? 2 : 1;
    const bool isClosed = end < text_.size();
    // A backslash as the last character carries `end` one past the text, and an unclosed label has
    // no quote to include; the limit covers both.
    end = std::min(end + 1, text_.size());
    std::u16string label(text_.substr(at_, end - at_));
    // Has to come before the label is moved into the token.
    if (!isClosed) Refuse(label);
    Add(PageToken::kLabel, end, std::move(label));
  }

  /// Reads up to the next blank, delimiter or quote. Only a number is sound, and only without a quote right behind it.
  void ReadWord() {
    const size_t end = std::min(text_.find_first_of(kWordEnds, at_), text_.size());
    const std::u16string word(text_.substr(at_, end - at_));
    const PageToken::Kind kind = KindOf(word[0]);
    std::u16string wrong = word;
    // "12a" is a token of kind `kNumber`, but its "a" remains and is reported. A word without
    // digits is reported whole.
    if (kind == PageToken::kNumber) std::erase_if(wrong, IsDigit);
    if (end < text_.size() && text_[end] == u'"') wrong = word;
    if (!wrong.empty()) Refuse(wrong);
    Add(kind, end, word);
  }

  std::u16string_view text_;
  size_t at_ = 0;
  PageTokens tokens_;
};

}  // namespace

const PageToken* PageTokens::FindAt(int caret) const {
  const auto found = std::ranges::find_if(list, [&](const PageToken& token) {
    // In "12,5", caret 2 finds "12", but caret 3 finds nothing: the comma does not count, and "5"
    // only begins there. The pointer leads into `list` and lasts until that changes.
    return token.begin < caret && caret <= token.end && token.kind != PageToken::kComma &&
           token.kind != PageToken::kDash;
  });
  return found == list.end() ? nullptr : &*found;
}

PageTokens SplitPageText(std::u16string_view text) {
  const auto delimiters = std::ranges::count_if(text, [](char16_t c) { return c == u',' || c == u'-'; });
  // Estimates the tokens from delimiters and quotes: "1-3,5" has two delimiters and counts as 5,
  // and 150 commas make 301, which is too many. `wrong` stays empty here, unlike after `Refuse`,
  // which is always given some text.
  if (delimiters * 2 + 1 + std::ranges::count(text, u'"') > kMostTokens)
    return {.list = {}, .isSound = false, .wrong = {}};
  return Splitter(text).Split();
}

std::u16string QuotePageLabel(std::u16string_view label) {
  std::u16string quoted = u"\"";
  for (const char16_t c : label) {
    if (c == u'\\' || c == u'"') quoted += u'\\';
    quoted += c;
  }
  return quoted + u'"';
}

std::u16string UnquotePageLabel(std::u16string_view text) {
  std::u16string label;
  // The index starts at 1 when there is an opening quote, else at 0.
  for (size_t i = text.starts_with(u'"'); i < text.size() && text[i] != u'"'; ++i) {
    // A backslash before any other character, or at the very end, belongs to the label and is
    // kept.
    const bool isEscape = text[i] == u'\\' && i + 1 < text.size() && (text[i + 1] == u'\\' || text[i + 1] == u'"');
    label += text[i += isEscape];
  }
  return label;
}

}  // namespace accessibility_plugin
