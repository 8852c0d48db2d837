#include "platform/host/validation/links.h"

#include <algorithm>
#include <utility>

#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"
#include "platform/host/text_page/text_page.h"
#include "platform/host/validation/texts.h"

namespace host {

namespace {

/// The most links that are compared, since each is compared with all of the text. No real page has as many.
constexpr size_t kMostLinks = 2000;

/// A range of characters under a link.
struct Piece {
  int first;
  int end;
  std::string target;
};

/// The pieces of text under the links, in the order of the text.
std::vector<Piece> PiecesOf(const std::vector<QPD_Dictionary*>& links, const QPD_TextPage& text) {
  std::vector<Piece> pieces;
  for (size_t i = 0; i < std::min(links.size(), kMostLinks); ++i) {
    const std::string target = LinkTarget(*links[i]);
    if (target.empty()) continue;
    for (const auto& [first, count] : text.RangesIn(Ordered(links[i]->GetRect("Rect"))))
      pieces.push_back({first, first + count, target});
  }
  std::ranges::stable_sort(pieces, {}, &Piece::first);
  return pieces;
}

}  // namespace

void Links::Add(const QPD_PageObjectHolder& page, const std::vector<QPD_Dictionary*>& links) {
  if (links.empty() || areAmbiguous_) return;
  QPD_TextPage text(page);
  text.Parse();
  std::u16string says;
  const Piece* last = nullptr;
  const std::vector<Piece> pieces = PiecesOf(links, text);
  for (const Piece& piece : pieces) {
    // Two pieces make one link when it goes on in the next line, since it has an annotation for each line.
    const bool goesOn = last && last->target == piece.target &&
                        (piece.first <= last->end || IsBlank(text.Text(last->end, piece.first - last->end)));
    if (last && !goesOn) Add(std::exchange(says, {}), last->target);
    says += text.Text(piece.first, piece.end - piece.first);
    last = &piece;
  }
  if (last) Add(std::move(says), last->target);
}

void Links::Add(std::u16string text, const std::string& target) {
  // Blanks are left out, so that the end of a line makes no difference.
  std::erase_if(text, [](char16_t c) { return IsBlank({&c, 1}); });
  if (text.empty()) return;
  const auto [known, isNew] = targets_.try_emplace(std::move(text), target);
  areAmbiguous_ = areAmbiguous_ || known->second != target;
}

}  // namespace host
