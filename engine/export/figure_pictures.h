// The pictures of figures, which an export to XML writes beside its file.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/content/marked_objects.h"
#include "engine/export/exports.h"
#include "engine/export/region_picture.h"

namespace lumarch {

/// What one page has of a figure.
struct FigureOnPage {
  QPD_StructElement* figure;
  /// All marked content below it. Without any it lies where its attributes say.
  std::vector<QPD_MarkedContentRef*> references = {};
};

/// Writes each picture as the page shows it. One that several figures show is written once. Pictures are numbered from
/// 0 through the whole export.
class FigurePictures {
 public:
  /// The callback must outlive this object.
  explicit FigurePictures(CallBack_XML& callback) : callback_(callback) {}

  /// Names of files, relative to the folder of the XML file. Usually one; a figure that is put together of images has
  /// one for each.
  std::vector<std::u16string> ExportFigureImages(const FigureOnPage& figure, const MarkedObjects& content,
                                                 QPD_Page* page, QPD_Pause* pause);
  /// The megabytes that each picture would have needed which was left out since the last call.
  std::vector<uint32_t> TakeTooBig() { return std::exchange(tooBig_, {}); }
  /// True when an image could not be read since the last call. Where it lies the picture is empty.
  bool TakeUnread() { return std::exchange(hasUnread_, false); }

 private:
  /// The codes of the host's encoder.
  enum Encoding : int { kGrayJpeg = 35, kColoredJpeg = 84 };
  using Digest = std::array<uint8_t, 16>;
  struct WrittenImage {
    Digest digest;
    double proportion;
    std::u16string reference;
  };
  struct Place {
    QPD_Page* page;
    QPD_Pause* pause;
  };
  /// The dictionary of the page, which outlives the page itself, the sides of the box, and the scale across and up.
  using Region = std::tuple<QPD_Dictionary*, std::array<float, 4>, double, double>;

  /// Empty when nothing was written.
  std::u16string WriteImage(const PlacedObject& image, const Place& place, double scaleX, double scaleY);
  std::u16string WriteRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY);
  std::u16string PaintRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY);
  /// Nothing for an image that looks as it is painted.
  static std::optional<Digest> GetDigest(QPD_Image* image, QPD_Page* page);
  /// A picture that does not fit into the memory is noted as too big.
  bool HasMemoryFor(const RegionPicture& picture);
  bool WriteImageFile(const std::u16string& path, QS_Bitmap* bitmap, Encoding encoding);

  CallBack_XML& callback_;
  /// Empty until the first figure.
  std::u16string folder_;
  int counter_ = 0;
  std::vector<WrittenImage> writtenImages_;
  /// The references of the regions that were painted.
  std::map<Region, std::u16string> writtenRegions_;
  std::vector<uint32_t> tooBig_;
  bool hasUnread_ = false;
};

}  // namespace lumarch
