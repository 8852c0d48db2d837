#include "platform/host/recognition/text/page_titles.h"

#include <algorithm>
#include <cmath>

#include "platform/host/recognition/text/heading_styles.h"
#include "platform/host/recognition/text/slide_titles.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Returns the uppermost block; the end when there is none.
template <typename Blocks>
auto FirstOnPage(Blocks& blocks) {
  return std::ranges::max_element(blocks, {}, &TextBlock::Baseline);
}

}  // namespace

PageTitles::Look PageTitles::LookOf(const TextLook& look) const {
  const bool isLarge = look.size >= HeadingStyles::kLarger * bodySize_;
  return {std::lround(2 * look.size), look.isBold, look.isItalic, isLarge ? 0 : look.color};
}

PageTitles::Place PageTitles::PlaceOf(const PageFrame& page, const TextBlock& block) const {
  return {LookOf(block.look), std::lround(page.visible.top - block.Baseline())};
}

void PageTitles::Add(const PageFrame& page, const std::vector<TextBlock>& blocks) {
  constexpr size_t kMostLines = 3;
  if (blocks.empty()) return;
  ++pages_;
  if (!IsSlide(page.visible)) return;
  for (const TextBlock& block : blocks) letters_[LookOf(block.look)] += block.text.size();
  const TextBlock& first = *FirstOnPage(blocks);
  if (first.lines.size() > kMostLines || first.isCode || !HasLetter(first.text)) return;
  Use& use = uses_[PlaceOf(page, first)];
  ++use.pages;
  use.titles.insert(first.text);
}

void PageTitles::Finish() {
  constexpr size_t kFewest = 3;
  constexpr double kMostPages = 0.4;
  constexpr double kLittle = 0.3;  // of all letters
  constexpr double kSmaller = 0.95;
  size_t letters = 0;
  for (const auto& [look, count] : letters_) letters += count;
  std::erase_if(uses_, [&](const auto& entry) {
    const auto& [place, use] = entry;
    return use.titles.size() < kFewest || use.pages < kMostPages * pages_ ||
           letters_.at(place.first) > kLittle * letters || std::get<0>(place.first) < 2 * kSmaller * bodySize_;
  });
}

void PageTitles::Mark(const PageFrame& page, std::vector<TextBlock>* blocks) const {
  if (uses_.empty() || blocks->empty() || !IsSlide(page.visible)) return;
  auto title = FirstOnPage(*blocks);
  // The title of the whole document stands elsewhere, but looks like the others.
  if (!uses_.contains(PlaceOf(page, *title)))
    title = std::ranges::find_if(*blocks, [this](const TextBlock& block) {
      return std::ranges::any_of(uses_, [&](const auto& use) { return use.first.first == LookOf(block.look); });
    });
  if (title != blocks->end()) title->isPageTitle = true;
}

}  // namespace host
