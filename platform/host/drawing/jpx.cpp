/*
 * Decodes JPEG 2000 data in memory into interleaved samples of 8 bits. ReadJpx lets Decode run
 * OpenJPEG, which pulls its bytes through three stream functions over one shared Input. It then
 * goes over the pixels and scales each colour part to the size and depth of the result. The first
 * part that is not alpha sets the size of the picture. A failure in Decode comes back as an empty
 * Image, which ReadJpx turns into false.
 */
#include "platform/host/drawing/jpx.h"

#include <openjpeg.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <vector>

namespace host {
namespace {

// The stream functions below keep `place` at or below the size of the data, so their unsigned
// subtraction cannot wrap.
struct Input {
  std::string_view data;
  size_t place = 0;
};

// The function that OpenJPEG reads with. A negative answer is the end of the data.
OPJ_SIZE_T ReadInput(void* buffer, OPJ_SIZE_T size, void* user) {
  auto* input = static_cast<Input*>(user);
  const size_t count = std::min<size_t>(size, input->data.size() - input->place);
  if (count == 0) return static_cast<OPJ_SIZE_T>(-1);
  std::memcpy(buffer, input->data.data() + input->place, count);
  input->place += count;
  return count;
}
OPJ_OFF_T SkipInput(OPJ_OFF_T count, void* user) {
  auto* input = static_cast<Input*>(user);
  const auto rest = static_cast<OPJ_OFF_T>(input->data.size() - input->place);
  if (count < 0 || rest == 0) return -1;
  // A skip past the end stops there and tells how far it came: with 10 bytes left, a skip of 25
  // gives 10 and the next one gives -1.
  input->place += static_cast<size_t>(std::min(count, rest));
  return std::min(count, rest);
}
OPJ_BOOL SeekInput(OPJ_OFF_T place, void* user) {
  auto* input = static_cast<Input*>(user);
  if (place < 0 || static_cast<size_t>(place) > input->data.size()) return OPJ_FALSE;
  input->place = static_cast<size_t>(place);
  return OPJ_TRUE;
}

using Stream = std::unique_ptr<opj_stream_t, void (*)(opj_stream_t*)>;
using Codec = std::unique_ptr<opj_codec_t, void (*)(opj_codec_t*)>;
using Image = std::unique_ptr<opj_image_t, void (*)(opj_image_t*)>;

// Asked between header and decoding, so that a size that Create refuses is never decoded. The
// sides are computed in 64 bits and capped before they become int.
bool IsOfReach(const opj_image_t& image) {
  const int64_t width = int64_t{image.x1} - image.x0;
  const int64_t height = int64_t{image.y1} - image.y0;
  return Samples().Create(static_cast<int>(std::min<int64_t>(width, INT32_MAX)),
                          static_cast<int>(std::min<int64_t>(height, INT32_MAX)), 1, 1);
}

Image Decode(std::string_view data) {
  Input input{data};
  const Stream stream(opj_stream_default_create(OPJ_TRUE), opj_stream_destroy);
  // The stream holds only a pointer to `input`, which therefore has to outlive it. Both end with
  // this function.
  opj_stream_set_user_data(stream.get(), &input, nullptr);
  opj_stream_set_user_data_length(stream.get(), data.size());
  opj_stream_set_read_function(stream.get(), ReadInput);
  opj_stream_set_skip_function(stream.get(), SkipInput);
  opj_stream_set_seek_function(stream.get(), SeekInput);

  // Bare data begins with a marker. A file begins with the size of its first box.
  const bool isBare = data.starts_with("\xFF\x4F");
  const Codec codec(opj_create_decompress(isBare ? OPJ_CODEC_J2K : OPJ_CODEC_JP2), opj_destroy_codec);
  opj_dparameters_t parameters;
  opj_set_default_decoder_parameters(&parameters);
  opj_image_t* header = nullptr;
  Image image(nullptr, opj_image_destroy);
  if (!opj_setup_decoder(codec.get(), &parameters) || !opj_read_header(stream.get(), codec.get(), &header))
    return image;
  // Owned from here on, so a refused size or a failed decoding frees the image.
  image.reset(header);
  if (!IsOfReach(*image) || !opj_decode(codec.get(), stream.get(), image.get())) image.reset();
  return image;
}

/// The sample as 8 bits. Parts may be stored with fewer samples than the picture has pixels.
uint8_t SampleAt(const opj_image_comp_t& part, int x, int y, int width, int height) {
  // The nearest stored sample at or before the place: for a part 50 wide in a picture 100 wide, x
  // = 99 reads column 49.
  const auto column = static_cast<size_t>(int64_t{x} * part.w / width);
  const auto row = static_cast<size_t>(int64_t{y} * part.h / height);
  // Signed samples are moved up by half their range: with 8 bits, -128 to 127 becomes 0 to 255.
  const int64_t value = int64_t{part.data[row * part.w + column]} + (part.sgnd ? int64_t{1} << (part.prec - 1) : 0);
  // The largest value of the depth becomes 255: with 12 bits, 2048 gives 2048 * 255 / 4095 = 127.
  return static_cast<uint8_t>(std::clamp<int64_t>(value * 255 / ((int64_t{1} << part.prec) - 1), 0, 255));
}

/// Turns brightness and two differences of colour into red, green and blue.
void ToRgb(uint8_t* color) {
  const double light = color[0];
  const double blue = color[1] - 128.0;
  const double red = color[2] - 128.0;
  const auto channel = [](double value) { return static_cast<uint8_t>(std::clamp(value + 0.5, 0.0, 255.0)); };
  color[0] = channel(light + 1.402 * red);
  color[1] = channel(light - 0.344136 * blue - 0.714136 * red);
  color[2] = channel(light + 1.772 * blue);
}

}  // namespace

bool ReadJpx(std::string_view jpx, Samples* samples) {
  const Image image = Decode(jpx);
  if (!image) return false;
  std::vector<const opj_image_comp_t*> parts;
  for (OPJ_UINT32 i = 0; i < image->numcomps; ++i) {
    const opj_image_comp_t& part = image->comps[i];
    // SampleAt relies on this: a depth of 0 would make its divisor 0.
    if (!part.data || part.w == 0 || part.h == 0 || part.prec == 0 || part.prec > 31) return false;
    if (!part.alpha) parts.push_back(&part);
  }
  if (parts.empty()) return false;
  const int count = static_cast<int>(parts.size());
  if (!samples->Create(static_cast<int>(parts[0]->w), static_cast<int>(parts[0]->h), count, 8)) return false;
  const bool isInDifferences = image->color_space == OPJ_CLRSPC_SYCC && count == 3;
  for (int y = 0; y < samples->height; ++y) {
    uint8_t* pixel = samples->Row(y);
    for (int x = 0; x < samples->width; ++x, pixel += count) {
      for (int i = 0; i < count; ++i) pixel[i] = SampleAt(*parts[i], x, y, samples->width, samples->height);
      if (isInDifferences) ToRgb(pixel);
    }
  }
  return true;
}

}  // namespace host
