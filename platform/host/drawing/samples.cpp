/*
 * Turns the data of an image dictionary into rows of raw samples. ReadSamples asks PictureFilter
 * whether the last filter is a picture format. If it is, Unfilter undoes the filters before it and
 * ReadPicture passes the result to the decoder of that format. Otherwise the dictionary gives the
 * size, Samples::Create makes a zeroed buffer and the unfiltered bytes are copied into it. ReadRow
 * then widens the packed samples of a row to 16-bit numbers.
 */
#include "platform/host/drawing/samples.h"

#include <vector>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/fax.h"
#include "platform/host/drawing/jbig2.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/host/drawing/jpx.h"
#include "platform/host/pdf/object.h"
#include "platform/host/pdf/stream_filters.h"

namespace host {
namespace {

// Counted in bytes, not pixels: four components of 16 bits take 8 bytes a pixel, so 2^28 pixels
// just fit.
constexpr size_t kLargestPicture = size_t{1} << 31;

/// A list of one value or of the elements of an array, as "Filter" and "DecodeParms" are written.
std::vector<QPD_Object*> List(QPD_Object* value) {
  if (!value) return {};
  QPD_Array* array = value->Array();
  if (!array) return {value};
  std::vector<QPD_Object*> values;
  for (int i = 0; i < array->Count(); ++i) values.push_back(array->Value(i));
  return values;
}

/// Undoes all filters but one that decodes pictures. Reads no more than `most` bytes.
std::string Unfilter(QPD_Dictionary* image, std::string_view data, size_t most = SIZE_MAX) {
  const bool leaveLast = !PictureFilter(image).empty();
  QPD_Dictionary* filters = NewDictionary();
  for (const char* key : {"Filter", "DecodeParms"}) {
    QPD_Array* kept = NewArray();
    std::vector<QPD_Object*> values = List(image->Value(key));
    // Parameters belong to filters by position, so the last one is dropped only when both lists
    // are equally long. A shorter list holds none for the picture filter and stays whole.
    if (leaveLast && values.size() == List(image->Value("Filter")).size()) values.pop_back();
    // A null keeps its place, or later parameters would move to the wrong filter. Clones keep the
    // image's own objects out of the temporary dictionary, which is released below.
    for (QPD_Object* value : values) kept->Add(value ? value->Clone() : NewNull());
    if (kept->Count() > 0)
      filters->Set(key, kept);
    else
      Release(kept);
  }
  std::string result = DecodeStreamData(filters, std::string(data), nullptr, most);
  Release(filters);
  return result;
}

/// The parameters of the last filter; null when it has none.
QPD_Dictionary* LastParameters(QPD_Dictionary* image) {
  const std::vector<QPD_Object*> parameters = List(image->Value("DecodeParms"));
  // Needs at least one filter, because back() of an empty list is undefined. ReadPicture is called
  // only once a picture filter was found.
  const bool areComplete = parameters.size() == List(image->Value("Filter")).size();
  return areComplete && parameters.back() ? parameters.back()->Dictionary() : nullptr;
}

bool ReadPicture(const std::string& filter, QPD_Dictionary* image, const std::string& data, Samples* samples) {
  QPD_Dictionary* parameters = LastParameters(image);
  if (filter == "JPXDecode") return ReadJpx(data, samples);
  if (filter == "JBIG2Decode") {
    QPD_Stream* globals = parameters ? parameters->GetStream("JBIG2Globals") : nullptr;
    return ReadJbig2(data, globals ? globals->Decoded() : std::string(), samples);
  }
  if (filter.starts_with("CCF") || filter == "CCITTFaxDecode")
    return ReadFax(data, parameters, image->GetInteger("Height"), samples);
  // Only DCTDecode and its short form DCT get here. The flag is true only for a ColorTransform
  // given as 0, since a missing one counts as 1.
  return ReadJpeg(data, parameters && parameters->GetInteger("ColorTransform", 1) == 0, samples);
}

}  // namespace

std::string PictureFilter(QPD_Dictionary* image) {
  const std::vector<QPD_Object*> filters = List(image->Value("Filter"));
  const std::string_view last = filters.empty() || !filters.back() ? std::string_view() : filters.back()->Bytes();
  for (const std::string_view known : {"DCTDecode", "DCT", "JPXDecode", "JBIG2Decode", "CCITTFaxDecode", "CCF"})
    if (last == known) return std::string(last);
  return {};
}

void Samples::ReadRow(int y, uint16_t* values) const {
  const uint8_t* row = Row(y);
  const size_t count = size_t(width) * components;
  // Samples of 16 bits have their high byte first. Below 8 bits the first sample sits in the
  // highest bits: with 4 bits, sample 3 starts at bit 12, so byte 1 is shifted by 8 - 4 - 4 = 0
  // and its low half remains.
  for (size_t i = 0; i < count; ++i) {
    if (bits == 8)
      values[i] = row[i];
    else if (bits == 16)
      values[i] = static_cast<uint16_t>(row[2 * i] << 8 | row[2 * i + 1]);
    else
      values[i] = row[i * bits / 8] >> (8 - bits - i * bits % 8) & Highest();
  }
}

bool Samples::Create(int newWidth, int newHeight, int newComponents, int newBits) {
  // Multiplied in 64 bits, as the product of two large sides would overflow an int.
  if (newWidth < 1 || newHeight < 1 || newComponents < 1 || int64_t{newWidth} * newHeight > kMostPixels) return false;
  width = newWidth;
  height = newHeight;
  components = newComponents;
  bits = newBits;
  if (RowBytes() * height > kLargestPicture) return false;
  data.assign(RowBytes() * height, 0);
  return true;
}

bool ReadSamples(QPD_Dictionary* image, std::string_view data, int components, Samples* samples) {
  const std::string filter = PictureFilter(image);
  if (!filter.empty()) return ReadPicture(filter, image, Unfilter(image, data), samples);

  // A mask has one bit per sample, whatever BitsPerComponent says.
  const int bits = image->GetBoolean("ImageMask") ? 1 : image->GetInteger("BitsPerComponent", 8);
  const bool isKnown = bits == 1 || bits == 2 || bits == 4 || bits == 8 || bits == 16;
  if (!isKnown || !samples->Create(image->GetInteger("Width"), image->GetInteger("Height"), components, bits))
    return false;
  // The buffer is made first so that its size can limit the decoding. The copy stops at the
  // shorter of the two, so missing samples stay 0.
  const std::string plain = Unfilter(image, data, samples->data.size());
  plain.copy(samples->data.data(), samples->data.size());
  return !plain.empty();
}

}  // namespace host
