#include "platform/host/recognition/page/read_pages.h"

#include <algorithm>
#include <utility>

namespace host {

namespace {

size_t SizeOf(const PagePieces& page) {
  size_t size = page.texts.size() + page.rules.size() + page.boxes.size() + page.drawings.size();
  for (const Drawing& drawing : page.drawings) size += drawing.corners.size();
  return size;
}

}  // namespace

void ReadPages::Keep(const QPD_Dictionary* page, PageText text) {
  constexpr size_t kMost = 500'000;  // some hundred megabytes
  pages_.erase(page);
  const size_t size = SizeOf(text.pieces);
  if (size_ + size > kMost) return;
  size_ += size;
  pages_.emplace(page, std::move(text));
}

void ReadPages::DropWatermarked(const TextMeasures& measures) {
  const auto isNew = [&](const TextPiece& text) { return !text.isUnread && measures.IsWatermark(text); };
  const auto isDrawn = [&](const Drawing& drawing) { return measures.IsWatermark(drawing); };
  std::erase_if(pages_, [&](const auto& page) {
    const PagePieces& pieces = page.second.pieces;
    return std::ranges::any_of(pieces.texts, isNew) || std::ranges::any_of(pieces.drawings, isDrawn);
  });
}

std::optional<PageText> ReadPages::Take(const QPD_Dictionary* page) {
  auto kept = pages_.extract(page);
  return kept ? std::optional(std::move(kept.mapped())) : std::nullopt;
}

}  // namespace host
