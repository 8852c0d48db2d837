#include "platform/host/recognition/scans/image_words.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <map>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/scans/seen_pictures.h"

namespace host {

namespace {

/// A pixel of a reduced image, at its place on the page.
struct Spot {
  float x;
  float y;
  uint32_t color;
};

/// Adds the pixels of the image with their places.
void AddSpots(const QS_Bitmap& picture, const Matrix& placement, std::vector<Spot>* spots) {
  std::vector<uint32_t> row(picture.width);
  for (int line = 0; line < picture.height; ++line) {
    picture.ReadRow(line, row.data());
    for (int i = 0; i < picture.width; ++i) {
      const double across = (i + 0.5) / picture.width;
      const double up = 1 - (line + 0.5) / picture.height;
      spots->push_back(
          {static_cast<float>(placement.X(across, up)), static_cast<float>(placement.Y(across, up)), row[i]});
    }
  }
}

template <typename Test>
double ShareOf(const std::vector<Spot>& spots, Test test) {
  return static_cast<double>(std::ranges::count_if(spots, test)) / static_cast<double>(spots.size());
}

/// Returns the color that most spots have, nearly.
uint32_t GroundOf(const std::vector<Spot>& spots) {
  std::map<uint32_t, int> counts;
  for (const Spot& spot : spots) ++counts[spot.color & 0xE0E0E0];
  const auto most = std::ranges::max_element(counts, {}, [](const auto& count) { return count.second; });
  return most->first + 0x101010;
}

bool StandsOut(uint32_t color, uint32_t ground) {
  constexpr int kClearly = 48;
  for (const int shift : {0, 8, 16})
    if (std::abs(static_cast<int>(color >> shift & 0xFF) - static_cast<int>(ground >> shift & 0xFF)) > kClearly)
      return true;
  return false;
}

bool IsIn(const FloatRect& box, float x, float y) {
  return x > box.left && x < box.right && y > box.bottom && y < box.top;
}

/// Returns how much of the images is neither their ground nor a word, from 0 to 1.
double RestBeside(const std::vector<FloatRect>& words, const std::vector<const Drawing*>& images) {
  constexpr size_t kMostStrips = 50;
  if (images.size() > kMostStrips) return 1;
  std::vector<Spot> spots;
  for (const Drawing* drawing : images) {
    const auto& image = static_cast<const ImageObject&>(*drawing->object);
    const Matrix placement = image.state->UserMatrix() * drawing->placement;
    const QS_Bitmap& seen = image.holder->Document()->Part<SeenPictures>().Get(image, placement, false).spots;
    // An image that cannot be decoded may show anything.
    if (seen.IsEmpty()) return 1;
    AddSpots(seen, placement, &spots);
  }
  const uint32_t ground = GroundOf(spots);
  return ShareOf(spots, [&](const Spot& spot) {
    return StandsOut(spot.color, ground) &&
           std::ranges::none_of(words, [&](const FloatRect& word) { return IsIn(word, spot.x, spot.y); });
  });
}

/// Returns how much of the box the words cover.
double CoverOf(const std::vector<FloatRect>& words, const FloatRect& box) {
  constexpr int kRaster = 50;
  std::vector<Spot> spots;
  for (int i = 0; i < kRaster * kRaster; ++i)
    spots.push_back({box.left + (box.right - box.left) * (i % kRaster + 0.5F) / kRaster,
                     box.bottom + (box.top - box.bottom) * (i / kRaster + 0.5F) / kRaster, 0});
  return ShareOf(spots, [&](const Spot& spot) {
    return std::ranges::any_of(words, [&](const FloatRect& word) { return IsIn(word, spot.x, spot.y); });
  });
}

/// Whether the text is hidden, and only says what the image below or above it shows.
bool IsRecognized(const TextPiece& text, bool isBelowImage) {
  constexpr int kInvisible = 3;
  return isBelowImage || text.object->state->text.renderMode == kInvisible;
}

}  // namespace

bool IsSaidByWords(const PagePieces& page, const FloatRect& box) {
  constexpr double kCovered = 0.2;
  constexpr double kMostly = 0.5;
  // How much of a scan the words may leave unsaid: more than signatures and stamps, but less than a photo.
  constexpr double kPhoto = 0.25;
  // How much of an image words that were written on it may leave unsaid: every line of the image counts.
  constexpr double kLine = 0.002;
  std::vector<const Drawing*> images;
  for (const Drawing& drawing : page.drawings)
    if (drawing.isImage && HoldsCenter(box, drawing.box)) images.push_back(&drawing);
  std::vector<FloatRect> words;
  FloatRect written;
  size_t recognized = 0;
  for (size_t i = 0; i < page.texts.size(); ++i) {
    const TextPiece& text = page.texts[i];
    if (!HoldsCenter(box, text.box)) continue;
    // The white around a word belongs to it.
    const auto margin = static_cast<float>(text.size);
    words.push_back({text.box.left - margin, text.box.bottom - margin, text.box.right + margin, text.box.top + margin});
    written = Union(written, words.back());
    recognized += IsRecognized(text, !images.empty() && static_cast<int>(i) < images.front()->textsBefore);
  }
  if (words.empty() || images.empty()) return false;
  const bool isScan = 2 * recognized > words.size();
  // A headline may stand on a photo, at one of its sides. What fills the page is a ground.
  const bool isAllOver =
      isScan || Area(box) > kMostly * Area(page.visible) || Area(Common(written, box)) > kMostly * Area(box);
  return (isAllOver && CoverOf(words, box) > kCovered) || RestBeside(words, images) < (isScan ? kPhoto : kLine);
}

}  // namespace host
