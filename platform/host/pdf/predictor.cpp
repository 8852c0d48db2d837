/*
 * Turns predicted rows back into plain samples as they stream through a qpdf pipeline. Bytes
 * gather in a buffer across calls to write; a full row is undone in place, passed on and then kept
 * as the row above, which PNG rows may refer to. The constructor sizes its buffers from the layout
 * without checking it, so a layout has to pass Knows first. finish sends a partial last row and
 * clears the row above before it ends the next stage.
 */
#include "platform/host/pdf/predictor.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>

namespace host {
namespace {

/// The longest row. No picture is as wide, and the smallest stream would take room for a whole row.
constexpr int64_t kLongestRow = int64_t{1} << 24;

int64_t BytesOfRow(const Predictor::Layout& layout) {
  // Rounds up to whole bytes: 5 columns of 3 colors at 1 bit are 15 bits, so (15 + 7) / 8 = 2
  // bytes. The 64-bit start keeps the product from overflowing.
  return (int64_t{layout.columns} * layout.colors * layout.bits + 7) / 8;
}

/// The one of three neighbours that is closest to left + above - corner.
int Closest(int left, int above, int corner) {
  // For left 10, above 20 and corner 12 the estimate is 18, the distances are 8, 2 and 6, and
  // above wins. Ties go to left, then above, as PNG demands.
  const int toLeft = std::abs(above - corner);
  const int toAbove = std::abs(left - corner);
  const int toCorner = std::abs(left + above - 2 * corner);
  if (toLeft <= toAbove && toLeft <= toCorner) return left;
  return toAbove <= toCorner ? above : corner;
}

}  // namespace

bool Predictor::Knows(const Layout& layout) {
  if (layout.predictor == 1) return true;
  const bool isKnown = layout.predictor == 2 || (layout.predictor >= 10 && layout.predictor <= 15);
  const bool hasBits =
      layout.bits == 1 || layout.bits == 2 || layout.bits == 4 || layout.bits == 8 || layout.bits == 16;
  constexpr int kMostColors = 1000;
  return isKnown && hasBits && layout.columns > 0 && layout.colors > 0 && layout.colors <= kMostColors &&
         BytesOfRow(layout) <= kLongestRow;
}

Predictor::Predictor(const Layout& layout, Pipeline* next)
    : Pipeline("predicted data", next),
      layout_(layout),
      step_(std::max(1, layout.colors * layout.bits / 8)),
      row_(BytesOfRow(layout) + IsPng()),
      above_(row_.size()) {}

void Predictor::write(const unsigned char* data, size_t length) {
  while (length > 0) {
    const size_t taken = std::min(length, row_.size() - filled_);
    std::copy_n(data, taken, row_.begin() + static_cast<ptrdiff_t>(filled_));
    filled_ += taken;
    data += taken;
    length -= taken;
    if (filled_ == row_.size()) PassRow();
  }
}

void Predictor::finish() {
  if (filled_ > 0) {
    std::fill(row_.begin() + static_cast<ptrdiff_t>(filled_), row_.end(), 0);
    PassRow();
  }
  std::ranges::fill(above_, 0);
  getNext()->finish();
}

void Predictor::PassRow() {
  IsPng() ? UndoPng() : UndoTiff();
  getNext()->write(row_.data() + IsPng(), row_.size() - IsPng());
  // The finished row becomes the row above without a copy. The buffer that comes back holds old
  // bytes, which is why finish has to fill the rest with zeros.
  row_.swap(above_);
  filled_ = 0;
}

void Predictor::UndoPng() {
  enum Kind { kNone, kLeft, kAbove, kAverage, kClosest };
  const int kind = row_[0];
  if (kind == kNone || kind > kClosest) return;
  for (size_t i = 1; i < row_.size(); ++i) {
    // The first step_ bytes after the kind byte have no left neighbour, so zero stands for it.
    const int left = i > step_ ? row_[i - step_] : 0;
    const int above = above_[i];
    const int corner = i > step_ ? above_[i - step_] : 0;
    const int predicted = kind == kLeft      ? left
                          : kind == kAbove   ? above
                          : kind == kAverage ? (left + above) / 2
                                             : Closest(left, above, corner);
    row_[i] = static_cast<unsigned char>(row_[i] + predicted);
  }
}

void Predictor::UndoTiff() {
  const int bits = layout_.bits;
  const auto colors = static_cast<size_t>(layout_.colors);
  const size_t samples = colors * static_cast<size_t>(layout_.columns);
  if (bits == 16) {
    for (size_t i = 2 * colors; i + 1 < row_.size(); i += 2) {
      // Adds big-endian pairs and drops the carry: 01 FF with 00 01 to its left gives 512, stored
      // as 02 00.
      const int sum = (row_[i] + row_[i - 2 * colors]) * 256 + row_[i + 1] + row_[i + 1 - 2 * colors];
      row_[i] = static_cast<unsigned char>(sum >> 8);
      row_[i + 1] = static_cast<unsigned char>(sum);
    }
    return;
  }
  const int mask = (1 << bits) - 1;
  const auto shift = [&](size_t sample) { return 8 - bits - static_cast<int>(sample * bits % 8); };
  for (size_t i = colors; i < samples; ++i) {
    // May bring along bits of earlier samples, which the mask removes from the sum.
    const int left = row_[(i - colors) * bits / 8] >> shift(i - colors);
    unsigned char& byte = row_[i * bits / 8];
    const int sum = ((byte >> shift(i)) + left) & mask;
    byte = static_cast<unsigned char>((byte & ~(mask << shift(i))) | sum << shift(i));
  }
  // Clears the bits behind the last sample.
  row_.back() = static_cast<unsigned char>(row_.back() & ~((1 << (row_.size() * 8 - samples * bits)) - 1));
}

}  // namespace host
