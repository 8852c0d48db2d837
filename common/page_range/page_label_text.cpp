/*
 * Translates between texts such as 1-3,"iv" and page indices. ParseLabelText splits the text into
 * tokens, ReadRanges groups them into ranges, and PageFinder turns their ends into indices while
 * it notes the first problem. FormatPageRanges goes the other way and joins neighbouring pages
 * into ranges.
 */
#include "common/page_range/page_label_text.h"

#include <algorithm>
#include <optional>

#include "common/page_range/page_collector.h"
#include "common/page_range/page_labels.h"
#include "common/page_range/page_numbers.h"
#include "common/page_range/page_tokens.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

bool IsPage(const PageToken& token) { return token.kind == PageToken::kNumber || token.kind == PageToken::kLabel; }
bool IsComma(const PageToken& token) { return token.kind == PageToken::kComma; }
bool IsDash(const PageToken& token) { return token.kind == PageToken::kDash; }

/// The first and the last page of a range, which are the same for a single page.
struct Range {
  // Both point into the token list, which must outlive the ranges.
  const PageToken* first;
  const PageToken* last;
};

/// Reads pages and ranges with commas between them. Nothing when the tokens are something else; `at` is then the token
/// where that shows.
std::optional<std::vector<Range>> ReadRanges(const std::vector<PageToken>& tokens, size_t& at) {
  std::vector<Range> ranges;
  // Returns the wanted token and steps past it, or returns null and leaves `at` where it is.
  const auto take = [&](auto isWanted) { return at < tokens.size() && isWanted(tokens[at]) ? &tokens[at++] : nullptr; };
  while (at < tokens.size()) {
    // Extra commas are skipped, so the comma that ShowPages leaves at the end does no harm.
    if (take(IsComma)) continue;
    const PageToken* first = take(IsPage);
    // "5" gives the same token twice, "1-3" gives 1 and 3. After "1-" no page follows, so last is
    // null.
    const PageToken* last = first && take(IsDash) ? take(IsPage) : first;
    if (!last || (at < tokens.size() && !IsComma(tokens[at]))) return std::nullopt;
    ranges.push_back({first, last});
  }
  return ranges;
}

class PageFinder {
 public:
  explicit PageFinder(QPD_Document* document) : document_(document) {}

  LabelTextResult Find(const std::vector<Range>& ranges) {
    PageCollector pages(result_.pages);
    for (const Range& range : ranges) {
      const int first = FindPage(*range.first);
      const int last = FindPage(*range.last);
      // One unknown page voids the whole result. The loop must end here, because the collector
      // still remembers the pages just cleared.
      if (first < 0 || last < 0) {
        result_.pages.clear();
        break;
      }
      // "5-3" names the same pages as "3-5": indices 2 to 4.
      pages.Add(std::min(first, last), std::max(first, last));
    }
    // The result is moved out, so a finder serves for one call.
    return std::move(result_);
  }

 private:
  int FindPage(const PageToken& token) {
    if (token.kind == PageToken::kLabel) return FindLabel(token.text);
    const int number = ValueOfDigits(token.text);
    const int pageCount = PDFDocumentGetPageCount(document_);
    // In a document of 10 pages "10" gives index 9, while "0" and "11" fail.
    return number >= 1 && number <= pageCount ? number - 1 : Fail(token.text);
  }

  int FindLabel(const std::u16string& quoted) {
    const std::u16string label = UnquotePageLabel(quoted);
    if (QuotePageLabel(label) != quoted) return Fail(quoted);  // a stray backslash
    // An empty label is not looked up; it fails as if no page had it.
    const int pageCount = label.empty() ? 0 : CountPagesWithLabel(document_, label, LabelUse::kReading);
    const int page = pageCount > 0 ? FindPageByLabel(document_, label) : -1;
    if (page < 0) return Fail(label);
    if (pageCount > 1 && result_.problem == LabelTextResult::kNone) Note(LabelTextResult::kAmbiguous, label);
    return page;
  }

  void Note(LabelTextResult::Problem problem, const std::u16string& culprit) {
    result_.problem = problem;
    result_.culprit = culprit;
  }

  /// Only the first failure is told.
  int Fail(const std::u16string& culprit) {
    // A failure replaces an earlier ambiguity. For "98-99" in a document of 10 pages both ends
    // fail, and 98 stays the culprit.
    if (result_.problem != LabelTextResult::kWrong) Note(LabelTextResult::kWrong, culprit);
    return -1;
  }

  QPD_Document* document_;
  LabelTextResult result_;
};

std::u16string NameOf(int page, QPD_Document* document, bool useLabels) {
  const std::u16string label = useLabels ? GetPageLabel(document, page) : std::u16string();
  const bool isClear = !label.empty() && CountPagesWithLabel(document, label, LabelUse::kWriting) <= 1;
  return isClear ? QuotePageLabel(label) : FormatWString(u"%d", page + 1);
}

}  // namespace

LabelTextResult ParseLabelText(const std::u16string& text, QPD_Document* document) {
  const PageTokens tokens = SplitPageText(text);
  if (!tokens.isSound) return {.pages = {}, .problem = LabelTextResult::kWrong, .culprit = tokens.wrong};
  size_t at = 0;
  if (const auto ranges = ReadRanges(tokens.list, at)) return PageFinder(document).Find(*ranges);
  // With the tokens 1, dash, dash the culprit is the second dash. After "1-" `at` is past the
  // list.
  return {.pages = {},
          .problem = LabelTextResult::kWrong,
          .culprit = at < tokens.list.size() ? tokens.list[at].text : u"?"};
}

std::u16string FormatPageRanges(std::vector<int> pages, QPD_Document* document, bool useLabels) {
  std::ranges::sort(pages);
  std::u16string text;
  for (auto first = pages.begin(); first != pages.end();) {
    // The run takes in repeated pages as well as following ones: 0, 1, 1, 2, 5 becomes "1-3,6".
    auto last = first;
    while (last + 1 != pages.end() && last[1] <= *last + 1) ++last;
    const std::u16string from = NameOf(*first, document, useLabels);
    const std::u16string to = NameOf(*last, document, useLabels);
    text += (text.empty() ? u"" : u",") + from;
    if (to != from) text += u"-" + to;
    first = last + 1;
  }
  return text;
}

}  // namespace accessibility_plugin
