#include "platform/host/recognition/scans/scanned_bullets.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "platform/host/recognition/scans/text_rows.h"

namespace host {

namespace {

/// Whether the text is a sign for which a filled dot is often taken.
bool CanBeBullet(const TextPiece& piece) {
  constexpr std::u16string_view kLikeDots = u"eo¢©®°«»*";
  return piece.isScanned && piece.IsRunning() && piece.text.size() == 1 &&
         kLikeDots.find(piece.text[0]) != kLikeDots.npos;
}

struct Bullet {
  TextPiece* piece;
  /// Whether the text behind it stands further away than the next word would.
  bool isApart;
};

/// Returns the signs at the beginning of a line that may be bullets.
std::vector<Bullet> BulletsIn(std::vector<TextPiece>& texts) {
  constexpr double kWidestBlank = 0.4;  // of the size, as the next one
  constexpr double kFarthest = 2;
  std::vector<Bullet> bullets;
  if (std::ranges::none_of(texts, CanBeBullet)) return bullets;
  for (const std::vector<int>& row : TextRows(texts, true))
    for (size_t i = 0; i + 1 < row.size(); ++i) {
      TextPiece& piece = texts[row[i]];
      const TextPiece& next = texts[row[i + 1]];
      const double gap = next.box.left - piece.box.right;
      const bool isFirst = i == 0 || piece.box.left - texts[row[i - 1]].box.right > kFarthest * next.size;
      if (isFirst && CanBeBullet(piece) && gap < kFarthest * next.size)
        bullets.push_back({&piece, gap > kWidestBlank * next.size});
    }
  return bullets;
}

}  // namespace

void ReadScannedBullets(std::vector<TextPiece>* texts) {
  const std::vector<Bullet> bullets = BulletsIn(*texts);
  // A letter may be a word at the beginning of one line, but hardly of several that are near each other.
  const auto isSure = [&bullets](const Bullet& bullet) {
    constexpr double kNextLines = 5;  // of the size
    constexpr int kFewest = 3;
    const TextPiece& piece = *bullet.piece;
    int near = 0;
    int apart = 0;
    for (const Bullet& other : bullets) {
      if (std::abs(piece.box.left - other.piece->box.left) > piece.size / 2 ||
          std::abs(piece.baseline - other.piece->baseline) > kNextLines * piece.size)
        continue;
      ++near;
      apart += other.isApart;
    }
    return near >= kFewest || (bullet.isApart && apart > 1);
  };
  std::vector<TextPiece*> sure;
  for (const Bullet& bullet : bullets)
    if (isSure(bullet)) sure.push_back(bullet.piece);
  for (TextPiece* piece : sure) piece->text = u"\u2022";
}

}  // namespace host
