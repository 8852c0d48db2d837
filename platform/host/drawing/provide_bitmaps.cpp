/*
 * Fills the tables with the operations on bitmaps, bitmap sources, the JPEG encoder and icons.
 * Objects go out as plain pointers that the caller hands back to the matching release operation,
 * while encoded or converted bytes go out as blocks of their own. Operations that exchange the
 * pixels of a bitmap build the new ones first and share one helper, so that a failure leaves the
 * old ones standing.
 */
#include <cstdlib>
#include <cstring>
#include <string>
#include <utility>

#include "platform/host/base/strings.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/host/drawing/provide.h"
#include "platform/host/drawing/skin_image.h"
#include "platform/interface/bitmap.h"
#include "platform/interface/text.h"

/// It is empty, since encoding needs no state.
struct QS_ImageEncoder {};

namespace host {
namespace {

constexpr int kGrayJpeg = 35;
constexpr int kColorJpeg = 84;

/// Gives the caller a bitmap, which he releases; null for an empty one.
QS_Bitmap* Give(QS_Bitmap bitmap) { return bitmap.IsEmpty() ? nullptr : new QS_Bitmap(std::move(bitmap)); }

/// Puts the new pixels in the place of the old ones; false and nothing changed when there are none.
int Replace(QS_Bitmap* bitmap, QS_Bitmap pixels) {
  // The new pixels are complete before this runs, so they may have been made from the very bitmap
  // that they replace.
  if (pixels.IsEmpty()) return 0;
  *bitmap = std::move(pixels);
  return 1;
}

/// A copy that the caller frees; null for no bytes.
uint8_t* NewBlock(const void* bytes, size_t size) {
  // The block comes from malloc, so it must go back through free and not through delete. A failed
  // allocation gives null, just as a size of 0 does.
  void* block = size > 0 ? std::malloc(size) : nullptr;
  if (block) std::memcpy(block, bytes, size);
  return static_cast<uint8_t*>(block);
}

void ProvideBitmapObjects(FunctionTables& tables) {
  tables.Provide(BitmapNew, [] { return new QS_Bitmap; });
  tables.Provide(BitmapCreate, [](QS_Bitmap* bitmap, int width, int height, int format, int, int) -> int {
    return bitmap->Create(width, height, format);
  });
  tables.Provide(BitmapRelease, [](QS_Bitmap* bitmap) { delete bitmap; });
  tables.Provide(BitmapGetPitch, [](QS_Bitmap* bitmap) { return bitmap->pitch; });
  tables.Provide(BitmapGetBuffer,
                 [](QS_Bitmap* bitmap) -> uint8_t* { return !bitmap->IsEmpty() ? bitmap->pixels.data() : nullptr; });
}

void ProvideBitmapEdits(FunctionTables& tables) {
  tables.Provide(BitmapClear, [](QS_Bitmap* bitmap, uint32_t color) { Fill(*bitmap, color); });
  tables.Provide(
      BitmapTransfer,
      [](QS_Bitmap* target, int left, int top, int width, int height, QS_Bitmap* source, int, int, int) -> int {
        if (!source) return 0;
        // A copy is cut only when less than the source is wanted. For a source of 100 by 100, a
        // width of 50 and a height of 200 take the second way, and the cut starts at 0, 0.
        if (width >= source->width && height >= source->height)
          DrawOver(*target, *source, left, top);
        else
          DrawOver(*target, Cut(*source, {0, 0, width, height}), left, top);
        return 1;
      });
  tables.Provide(BitmapGetWidth, [](QS_Bitmap* bitmap) { return bitmap->width; });
  tables.Provide(BitmapGetHeight, [](QS_Bitmap* bitmap) { return bitmap->height; });
  tables.Provide(BitmapSetMask, [](QS_Bitmap* bitmap, QS_BitmapSource* mask) {
    return mask ? Replace(bitmap, WithAlpha(*bitmap, *mask)) : 0;
  });
}

void ProvideBitmapSources(FunctionTables& tables) {
  // The source may be this same bitmap, as BitmapGetSource returns it: the copy is finished before
  // the old pixels go.
  tables.Provide(BitmapLoadFromSource, [](QS_Bitmap* bitmap, QS_BitmapSource* source) {
    return source ? Replace(bitmap, QS_Bitmap(*source)) : 0;
  });
  // This is the bitmap itself and not a copy. It ends with the bitmap, and only one of the two may
  // be released.
  tables.Provide(BitmapGetSource, [](QS_Bitmap* bitmap) -> QS_BitmapSource* { return bitmap; });
  tables.Provide(BitmapSourceRelease, [](QS_BitmapSource* source) { delete source; });
  tables.Provide(BitmapSourceIsMask, [](QS_BitmapSource* source) -> int { return source->IsMask(); });
}

void ProvideEncoder(FunctionTables& tables) {
  tables.Provide(ImageEncoderNew, [] { return new QS_ImageEncoder; });
  tables.Provide(ImageEncoderRelease, [](QS_ImageEncoder* encoder) { delete encoder; });
  tables.Provide(ImageEncoderEncode,
                 [](QS_ImageEncoder*, QS_BitmapSource* source, uint8_t** data, uint32_t* size, int code, int, int, int,
                    int, int, int) -> int {
                   // When the call is refused here, `data` and `size` keep what they held. After
                   // this point both are written, with null and 0 if no block could be made.
                   if (!source || !data || !size || (code != kGrayJpeg && code != kColorJpeg)) return 0;
                   const std::string jpeg = WriteJpeg(*source, code == kColorJpeg);
                   *data = NewBlock(jpeg.data(), jpeg.size());
                   *size = *data ? static_cast<uint32_t>(jpeg.size()) : 0;
                   return *data != nullptr;
                 });
}

void ProvideIcons(FunctionTables& tables) {
  tables.Provide(ImageLoaderLoad, [](const char16_t* name, int width, int height, uint32_t tint) {
    return Give(DrawSkinImage(View(name), width, height, tint));
  });
  // Hands out rows of 32-bit pixels without gaps. The caller knows the size that he has asked for.
  tables.Provide(HostUtilityImageToBitmap, [](QS_Bitmap* image, void** out, uint32_t* bits, int, int) -> int {
    if (!out) return 0;
    const QS_Bitmap pixels = Convert(*image, kArgb32);
    *out = NewBlock(pixels.pixels.data(), pixels.pixels.size());
    // The depth is set even when no block was made, so the caller must go by the result and not by
    // `bits`.
    if (bits) *bits = pixels.BitsPerPixel();
    return *out != nullptr;
  });
}

}  // namespace

void ProvideBitmaps(FunctionTables& tables) {
  ProvideBitmapObjects(tables);
  ProvideBitmapEdits(tables);
  ProvideBitmapSources(tables);
  ProvideEncoder(tables);
  ProvideIcons(tables);
}

}  // namespace host
