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
  /// All marked content below the figure. Without any, the figure lies where its attributes say.
  std::vector<QPD_MarkedContentRef*> references = {};
};

/// Writes each picture as the page shows it. A picture that several figures show is written once. Pictures are numbered
/// from 0 through the whole export.
class FigurePictures {
 public:
  /// The callback must outlive this object.
  explicit FigurePictures(CallBack_XML& callback) : callback_(callback) {}

  /// Writes the pictures of the figure and returns their names, relative to the folder of the XML file. Usually there
  /// is one; a figure that is put together of images has one for each.
  std::vector<std::u16string> ExportFigureImages(const FigureOnPage& figure, const MarkedObjects& content,
                                                 QPD_Page* page, QPD_Pause* pause);
  /// For each picture that was left out since the last call, returns the megabytes that it needs.
  std::vector<uint32_t> TakeTooBig() { return std::exchange(tooBig_, {}); }
  /// True when an image could not be read since the last call. The picture is empty in its place.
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
  /// Tells painted regions apart: by the dictionary of the page, which outlives the page itself, the sides of the box,
  /// and the scale across and up.
  using Region = std::tuple<QPD_Dictionary*, std::array<float, 4>, double, double>;

  /// These return the name of the file; empty when nothing was written.
  std::u16string WriteImage(const PlacedObject& image, const Place& place, double scaleX, double scaleY);
  std::u16string WriteRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY);
  std::u16string PaintRegion(const FloatRect& box, const Place& place, double scaleX, double scaleY);
  /// Returns a digest of what the image shows. Nothing for a stencil, whose colour is that of the page's paint.
  static std::optional<Digest> GetDigest(QPD_Image* image, QPD_Page* page);
  /// False, with the picture noted as too big, when the memory is too small for it.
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
