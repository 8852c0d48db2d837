#include "platform/host/drawing/samples.h"

#include <vector>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/host/pdf/object.h"
#include "platform/host/pdf/stream_filters.h"

namespace host {
namespace {

constexpr size_t kMostBytes = size_t{1} << 31;

/// One value or an array of them, as "Filter" and "DecodeParms" are written.
std::vector<QPD_Object*> List(QPD_Object* value) {
  if (!value) return {};
  QPD_Array* array = value->Array();
  if (!array) return {value};
  std::vector<QPD_Object*> values;
  for (int i = 0; i < array->Count(); ++i) values.push_back(array->Value(i));
  return values;
}

/// The last filter, when it is one that knows pictures.
std::string PictureFilter(QPD_Dictionary* image) {
  const std::vector<QPD_Object*> filters = List(image->Value("Filter"));
  const std::string_view last = filters.empty() || !filters.back() ? std::string_view() : filters.back()->Bytes();
  for (const std::string_view known : {"DCTDecode", "DCT", "JPXDecode", "JBIG2Decode", "CCITTFaxDecode", "CCF"})
    if (last == known) return std::string(last);
  return {};
}

/// Undoes all filters, or all but the last one.
std::string Unfilter(QPD_Dictionary* image, std::string_view data, bool leaveLast) {
  QPD_Dictionary* filters = NewDictionary();
  for (const char* key : {"Filter", "DecodeParms"}) {
    QPD_Array* kept = NewArray();
    std::vector<QPD_Object*> values = List(image->Value(key));
    if (leaveLast && values.size() == List(image->Value("Filter")).size()) values.pop_back();
    for (QPD_Object* value : values) kept->Add(value ? value->Clone() : NewNull());
    if (kept->Count() > 0)
      filters->Set(key, kept);
    else
      Release(kept);
  }
  std::string result = DecodeStreamData(filters, std::string(data), nullptr);
  Release(filters);
  return result;
}

/// True when the parameters of the last filter say that colours are stored as they are.
bool HasPlainColors(QPD_Dictionary* image) {
  const std::vector<QPD_Object*> parameters = List(image->Value("DecodeParms"));
  QPD_Dictionary* last = parameters.empty() || !parameters.back() ? nullptr : parameters.back()->Dictionary();
  return last && last->GetInteger("ColorTransform", 1) == 0;
}

bool ReadJpegSamples(QPD_Dictionary* image, const std::string& data, Samples* samples) {
  JpegSamples jpeg;
  if (!ReadJpeg(data, HasPlainColors(image), &jpeg)) return false;
  *samples = {jpeg.width, jpeg.height, jpeg.components, 8, std::move(jpeg.data)};
  return true;
}

}  // namespace

void Samples::ReadRow(int y, uint16_t* values) const {
  const auto* row = reinterpret_cast<const uint8_t*>(data.data()) + RowBytes() * y;
  const size_t count = size_t(width) * components;
  for (size_t i = 0; i < count; ++i) {
    if (bits == 8)
      values[i] = row[i];
    else if (bits == 16)
      values[i] = static_cast<uint16_t>(row[2 * i] << 8 | row[2 * i + 1]);
    else
      values[i] = row[i * bits / 8] >> (8 - bits - i * bits % 8) & Highest();
  }
}

bool ReadSamples(QPD_Dictionary* image, std::string_view data, int components, Samples* samples) {
  const std::string filter = PictureFilter(image);
  if (filter.starts_with("DCT")) return ReadJpegSamples(image, Unfilter(image, data, true), samples);
  if (!filter.empty()) return false;

  samples->width = image->GetInteger("Width");
  samples->height = image->GetInteger("Height");
  samples->components = components;
  samples->bits = image->GetBoolean("ImageMask") ? 1 : image->GetInteger("BitsPerComponent", 8);
  const bool isKnown =
      samples->bits == 1 || samples->bits == 2 || samples->bits == 4 || samples->bits == 8 || samples->bits == 16;
  if (!isKnown || samples->width < 1 || samples->height < 1) return false;
  if (int64_t{samples->width} * samples->height > kMostPixels) return false;
  if (samples->RowBytes() * samples->height > kMostBytes) return false;
  samples->data = Unfilter(image, data, false);
  if (samples->data.empty()) return false;
  samples->data.resize(samples->RowBytes() * samples->height);
  return true;
}

}  // namespace host
