#include "engine/export/figure_pictures.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <optional>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "platform/interface/digest.h"
#include "platform/interface/drawing.h"
#include "platform/interface/file.h"
#include "platform/interface/geometry.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text.h"

namespace lumarch {

namespace {

constexpr double kPointsPerInch = 72;

/// Returns the box of what can be seen of the object, in page space.
FloatRect GetBoxOnPage(const PlacedObject& object) {
  return MatrixTransformRect(object.matrix, GetVisibleBox(object.object));
}

bool IsImage(const PlacedObject& object) { return PageObjectGetType(object.object) == kPageObjectImage; }

/// The length of a unit of page space in points.
double GetUserUnit(QPD_Page* page) {
  const float unit = PDFObjectGetNumber(PDFPageGetInheritableAttribute(page, "UserUnit"));
  return unit > 0 ? unit : 1;
}

using SourceHolder = HostHolder<BitmapSourceRelease>;

bool LoadImage(QPD_Image* image, QPD_Page* page) {
  return PDFImageLoadBitmap(image, 0, PDFPageGetColorContext(page), 0, 0, 0) != 0;
}

/// Returns the samples of the image. Null for a stencil: its colour is that of the page's paint.
BitmapHolder Decode(QPD_Image* image, QPD_Page* page) {
  if (!LoadImage(image, page)) return {};
  const SourceHolder source(PDFImageGetBitmap(image));
  const SourceHolder mask(PDFImageGetMask(image));
  BitmapHolder samples(BitmapNew());
  if (BitmapSourceIsMask(source) || !BitmapLoadFromSource(samples, source)) return {};
  if (mask) BitmapSetMask(samples, mask);
  return samples;
}

}  // namespace

std::vector<std::u16string> FigurePictures::ExportFigureImages(const FigureOnPage& figure, const MarkedObjects& content,
                                                               QPD_Page* page, QPD_Pause* pause) {
  if (folder_.empty()) folder_ = callback_.GetImageFolder();
  if (folder_.empty()) return {};

  FloatRect box;
  std::vector<PlacedObject> own;
  for (QPD_MarkedContentRef* reference : figure.references) {
    const bool isOwn = StructNodeGetParent(StructNodeFromMCR(reference)) == figure.figure;
    for (const PlacedObject& object : content.Find(reference)) {
      box = FloatRectUnion(box, GetBoxOnPage(object));
      hasUnread_ = hasUnread_ || (IsImage(object) && !LoadImage(ImageObjectGetImage(object.object), page));
      if (isOwn) own.push_back(object);
    }
  }
  if (FloatRectIsEmpty(box)) box = GetLayoutBox(figure.figure);
  if (FloatRectIsEmpty(box)) return {};
  const bool hasOnlyImages = !own.empty() && std::ranges::all_of(own, IsImage);
  const bool isOneImage = hasOnlyImages && own.size() == 1;

  const Place place{page, pause};
  std::vector<std::u16string> references;
  if (StructElementCountKids(figure.figure) > 1 && hasOnlyImages) {
    uint32_t dpiX = 0;
    uint32_t dpiY = 0;
    callback_.GetScreenDpi(dpiX, dpiY);
    const double inches = GetUserUnit(page) / kPointsPerInch;
    for (const PlacedObject& image : own) references.push_back(WriteImage(image, place, dpiX * inches, dpiY * inches));
  } else {
    references.push_back(isOneImage ? WriteImage(own.front(), place, 1, 1) : WriteRegion(box, place, 1, 1));
  }
  std::erase(references, u"");
  return references;
}

std::u16string FigurePictures::WriteImage(const PlacedObject& image, const Place& place, double scaleX, double scaleY) {
  const FloatRect box = GetBoxOnPage(image);
  const std::optional<Digest> digest = GetDigest(ImageObjectGetImage(image.object), place.page);
  if (!digest) return WriteRegion(box, place, scaleX, scaleY);

  // An image that is shown in other proportions, or only in part, needs a file of its own.
  const double proportion = (box.right - box.left) / (box.top - box.bottom);
  const auto written = std::ranges::find_if(writtenImages_, [&](const WrittenImage& other) {
    constexpr double kTolerance = 0.02;
    return other.digest == *digest && std::abs(other.proportion / proportion - 1) < kTolerance;
  });
  if (written != writtenImages_.end()) return written->reference;
  const std::u16string reference = WriteRegion(box, place, scaleX, scaleY);
  if (!reference.empty()) writtenImages_.push_back({*digest, proportion, reference});
  return reference;
}

std::optional<FigurePictures::Digest> FigurePictures::GetDigest(QPD_Image* image, QPD_Page* page) {
  const BitmapHolder samples = Decode(image, page);
  if (!samples) return std::nullopt;
  alignas(std::max_align_t) uint8_t context[256] = {};
  DigestStart(context);
  // Images that look the same on white are equal, however they are stored. They are drawn strip by strip, because a
  // scan is too large for a second copy.
  constexpr int kRows = 64;
  // The size that the image itself gives may be wrong.
  const int width = BitmapGetWidth(samples);
  const int height = BitmapGetHeight(samples);
  for (int y = 0; y < height; y += kRows) {
    const int rows = std::min(kRows, height - y);
    const BitmapHolder strip = NewWhiteBitmap(width, rows);
    if (!strip) return std::nullopt;
    BitmapTransfer(strip, 0, -y, width, height, samples, 0, 0, 0);
    DigestUpdate(context, BitmapGetBuffer(strip), static_cast<uint32_t>(BitmapGetPitch(strip) * rows));
  }
  Digest digest;
  DigestFinish(context, digest.data());
  return digest;
}

std::u16string FigurePictures::WriteRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY) {
  const Region region{PDFPageGetDict(place.page), {box.left, box.bottom, box.right, box.top}, scaleX, scaleY};
  if (const auto written = writtenRegions_.find(region); written != writtenRegions_.end()) return written->second;
  const std::u16string reference = PaintRegion(box, place, scaleX, scaleY);
  if (!reference.empty()) writtenRegions_.emplace(region, reference);
  return reference;
}

std::u16string FigurePictures::PaintRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY) {
  const std::u16string name = FormatWString(u"%ls_img_%d", callback_.GetOutputName().c_str(), counter_++) + u".jpg";
  const RegionPicture picture(place.page, box, scaleX, scaleY);
  if (!HasMemoryFor(picture)) return {};
  const BitmapHolder bitmap = picture.Draw(place.pause);
  const char16_t separator = GetProvider().GetPathSeparator();
  if (!bitmap || !WriteImageFile(folder_ + separator + name, bitmap, picture.IsGray(bitmap) ? kGrayJpeg : kColoredJpeg))
    return {};
  return folder_.substr(folder_.rfind(separator) + 1) + separator + name;
}

bool FigurePictures::HasMemoryFor(const RegionPicture& picture) {
  constexpr double kBytesPerPixel = 3;
  constexpr double kCopies = 2.2;
  constexpr double kMegabyte = 1024 * 1024;
  const double needed = kBytesPerPixel * picture.GetWidth() * picture.GetHeight() * kCopies / kMegabyte;
  if (needed <= callback_.GetAvailableMemoryMB()) return true;
  tooBig_.push_back(static_cast<uint32_t>(needed));
  return false;
}

bool FigurePictures::WriteImageFile(const std::u16string& path, QS_Bitmap* bitmap, Encoding encoding) {
  const HostHolder<ImageEncoderRelease> encoder(ImageEncoderNew());
  uint8_t* bytes = nullptr;
  uint32_t size = 0;
  if (!ImageEncoderEncode(encoder, BitmapGetSource(bitmap), &bytes, &size, encoding, 0, 0, 0, 0, 0, 0)) return false;
  const HostHolder<HostUtilityFreeMemory> owner(bytes);
  QS_FileWriteStream* stream = FileAccessGetWriteStream(callback_.OpenImageFile(path));
  return FileWriteStreamAppendBlock(stream, bytes, size) && FileWriteStreamFlush(stream);
}

}  // namespace lumarch
