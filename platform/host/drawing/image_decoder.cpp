/*
 * Decodes images into pictures, with a separate mask where one is given. The DecodeImage overloads
 * all lead to the last one, which sends stencils to DecodeStencil and other images to
 * DecodePicture and then DecodeMask. DecodePicture reads the samples, settles the colour space and
 * paints row by row through a Colorist. The samples outlive that step because a mask by colour
 * compares them as stored, before they become colours. Each picture and mask goes through a
 * PictureWriter, which receives the full rows and the size that is enough.
 */
#include "platform/host/drawing/image_decoder.h"

#include <algorithm>
#include <vector>

#include "platform/host/content/image.h"
#include "platform/host/drawing/color_space.h"
#include "platform/host/drawing/function.h"
#include "platform/host/drawing/samples.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

// The value of a covered pixel in a mask.
constexpr uint32_t kCovered = 0xFFFFFFFF;
// The top byte is full here as well; the two values differ only in the three lower ones.
constexpr uint32_t kLeftOut = 0xFF000000;

/// Turns samples into colours.
class Colorist {
 public:
  // Keeps references to the space and the samples, so both must outlive it.
  Colorist(const ColorSpace& space, QPD_Dictionary* image, const Samples& samples) : space_(space), samples_(samples) {
    const std::vector<Function::Range> decode = ReadRanges(image->GetArray("Decode"));
    for (int i = 0; i < samples.components; ++i) {
      const ColorSpace::Range range = space.DefaultRange(i, samples.Highest());
      // "Decode" counts only with exactly one range for each component; otherwise the colour space
      // supplies them all.
      const bool isGiven = static_cast<int>(decode.size()) == samples.components;
      const double lowest = isGiven ? decode[i].lowest : range.lowest;
      const double highest = isGiven ? decode[i].highest : range.highest;
      // With 255 as the highest sample, a "Decode" of 1 to 0 gives start 1 and step -1/255: sample
      // 0 becomes 1 and sample 255 becomes 0.
      scales_.push_back({lowest, (highest - lowest) / samples.Highest()});
    }
    // At most 256 colours, worked out in advance, so painting is a lookup. This has to come after
    // the scales, which Compute uses.
    if (samples.components == 1 && samples.bits <= 8)
      for (int value = 0; value <= samples.Highest(); ++value) colors_.push_back(Compute(value));
  }

  /// True when every sample is known to be a shade of gray.
  bool IsGray() const { return !colors_.empty() && std::ranges::all_of(colors_, IsGrayColor); }

  // Takes one row, the components of each pixel side by side, and writes one colour for each
  // pixel.
  void Paint(const uint16_t* values, uint32_t* colors) {
    const int count = samples_.components;
    for (int x = 0; x < samples_.width; ++x, values += count) {
      if (!colors_.empty())
        colors[x] = colors_[*values];
      else
        // Copied from the neighbour if that has the same samples, as for most pixels.
        colors[x] = x > 0 && std::equal(values, values + count, values - count) ? colors[x - 1] : Compute(values);
    }
  }

 private:
  struct Scale {
    double start;
    double step;
  };

  // `components_` is a member so that no vector is allocated for each pixel. Calls therefore share
  // it and must not overlap.
  uint32_t Compute(const uint16_t* values) {
    components_.resize(scales_.size());
    for (size_t i = 0; i < scales_.size(); ++i) components_[i] = scales_[i].start + values[i] * scales_[i].step;
    return space_.Color(components_.data());
  }
  // Only for images with one component, since it passes on the address of a single sample.
  uint32_t Compute(int value) {
    const auto sample = static_cast<uint16_t>(value);
    return Compute(&sample);
  }

  const ColorSpace& space_;
  const Samples& samples_;
  std::vector<Scale> scales_;
  std::vector<double> components_;
  /// The colour of each value of images with one component.
  std::vector<uint32_t> colors_;
};

/// Decodes a stencil. It paints where its samples are 0, or 1 when "Decode" turns it round.
std::unique_ptr<QS_BitmapSource> DecodeStencil(QPD_Dictionary* image, std::string_view data,
                                               const PictureSize& enough) {
  Samples samples;
  if (!ReadSamples(image, data, 1, &samples) || samples.components != 1) return nullptr;
  const std::vector<double> decode = ReadNumbers(image->GetArray("Decode"));
  const bool paintsOnes = !decode.empty() && decode[0] == 1;
  PictureWriter picture({samples.width, samples.height}, kMask8, enough);
  std::vector<uint16_t> values(samples.width);
  std::vector<uint32_t> row(samples.width);
  for (int y = 0; y < samples.height; ++y) {
    samples.ReadRow(y, values.data());
    // Without "Decode", `paintsOnes` is false and a 0 is covered; with a first number of 1, the
    // ones are.
    for (int x = 0; x < samples.width; ++x) row[x] = (values[x] != 0) == paintsOnes ? kCovered : kLeftOut;
    picture.AddRow(row.data());
  }
  return picture.Take();
}

/// Makes the mask of an image that leaves out a range of colours.
std::unique_ptr<QS_BitmapSource> MaskByColor(const Samples& samples, const std::vector<double>& leftOut,
                                             const PictureSize& enough) {
  // Needs a lowest and a highest value for each component. With fewer there is no mask, and the
  // picture covers everything.
  if (leftOut.size() < size_t(samples.components) * 2) return nullptr;
  PictureWriter mask({samples.width, samples.height}, kMask8, enough);
  std::vector<uint32_t> row(samples.width);
  std::vector<uint16_t> values(size_t(samples.width) * samples.components);
  for (int y = 0; y < samples.height; ++y) {
    samples.ReadRow(y, values.data());
    for (int x = 0; x < samples.width; ++x) {
      bool isLeftOut = true;
      for (int i = 0; i < samples.components; ++i) {
        const uint16_t value = values[size_t(x) * samples.components + i];
        // A pixel is left out only if every component lies in its range, both ends included. With
        // 250 to 255 for three components, (252, 255, 250) is left out but (252, 255, 249) is
        // kept.
        isLeftOut &= value >= leftOut[2 * i] && value <= leftOut[2 * i + 1];
      }
      row[x] = isLeftOut ? kLeftOut : kCovered;
    }
    mask.AddRow(row.data());
  }
  return mask.Take();
}

// A count of 0 means that it is not known yet, and accepts whatever space is written. With a known
// count, a space that is missing or does not fit gives way to the device space for that count.
std::unique_ptr<ColorSpace> SpaceOf(QPD_Dictionary* image, QPD_Dictionary* resources, int components) {
  std::unique_ptr<ColorSpace> space = ColorSpace::Of(image->Value("ColorSpace"), resources);
  if (space && (components == 0 || space->Components() == components)) return space;
  return ColorSpace::Device(components);
}

std::unique_ptr<QS_BitmapSource> Paint(QPD_Dictionary* image, const ColorSpace& space, const Samples& samples,
                                       const PictureSize& enough) {
  Colorist colorist(space, image, samples);
  // Only images with a colour table can turn out gray, so gray samples of 16 bits are written as
  // kRgb24.
  PictureWriter picture({samples.width, samples.height}, colorist.IsGray() ? kGray8 : kRgb24, enough);
  std::vector<uint16_t> values(size_t(samples.width) * samples.components);
  std::vector<uint32_t> colors(samples.width);
  for (int y = 0; y < samples.height; ++y) {
    samples.ReadRow(y, values.data());
    colorist.Paint(values.data(), colors.data());
    picture.AddRow(colors.data());
  }
  return picture.Take();
}

/// Decodes the picture alone, and hands out its samples for a mask by colour.
std::unique_ptr<QS_BitmapSource> DecodePicture(QPD_Dictionary* image, std::string_view data, QPD_Dictionary* resources,
                                               const PictureSize& enough, Samples* samples) {
  // The space is looked up twice. The first time it tells the reader how many components to
  // expect; the second time it must fit the count that the data really has, which can differ, as a
  // JPEG states its own.
  const std::unique_ptr<ColorSpace> written = SpaceOf(image, resources, 0);
  if (!ReadSamples(image, data, written ? written->Components() : 0, samples) || samples->components == 0)
    return nullptr;
  const std::unique_ptr<ColorSpace> space = SpaceOf(image, resources, samples->components);
  return space ? Paint(image, *space, *samples, enough) : nullptr;
}

std::unique_ptr<QS_BitmapSource> DecodeMask(QPD_Dictionary* image, const Samples& samples, const PictureSize& enough) {
  // A soft mask comes before "Mask", and if it cannot be decoded "Mask" is not tried: the picture
  // then covers everything. It is decoded as a picture alone, so a mask of its own is ignored and
  // masks cannot nest without end.
  if (QPD_Stream* soft = image->GetStream("SMask")) {
    Samples unused;
    std::unique_ptr<QS_BitmapSource> mask = DecodePicture(soft->Dict(), soft->Raw(), nullptr, enough, &unused);
    return mask ? std::make_unique<QS_BitmapSource>(Convert(*mask, kMask8)) : nullptr;
  }
  // Under "Mask", a stream is a stencil of its own, while an array gives the colours to leave out.
  if (QPD_Stream* stencil = image->GetStream("Mask")) return DecodeStencil(stencil->Dict(), stencil->Raw(), enough);
  if (QPD_Array* colors = image->GetArray("Mask")) return MaskByColor(samples, ReadNumbers(colors), enough);
  return nullptr;
}

}  // namespace

DecodedImage DecodeImage(QPD_Stream* image) {
  return image ? DecodeImage(image->Dict(), image->Raw(), nullptr, {}) : DecodedImage();
}

DecodedImage DecodeImage(const QPD_Image& image, QPD_Dictionary* resources, const PictureSize& enough) {
  if (image.stream) return DecodeImage(image.Dict(), image.stream->Raw(), resources, enough);
  // An inline image prefers the resources it carries and falls back on those of the caller.
  return DecodeImage(image.Dict(), image.InlineData(), image.resources ? image.resources : resources, enough);
}

DecodedImage DecodeImage(QPD_Dictionary* image, std::string_view data, QPD_Dictionary* resources,
                         const PictureSize& enough) {
  DecodedImage decoded;
  if (!image) return decoded;
  // A stencil has neither colours nor a mask, so it is finished before any colour space is looked
  // up.
  if (image->GetBoolean("ImageMask")) {
    decoded.picture = DecodeStencil(image, data, enough);
    return decoded;
  }
  Samples samples;
  decoded.picture = DecodePicture(image, data, resources, enough, &samples);
  // Must follow DecodePicture, which fills the samples. Without a picture they may be unusable, so
  // no mask is made.
  if (decoded.picture) decoded.mask = DecodeMask(image, samples, enough);
  return decoded;
}

}  // namespace host
