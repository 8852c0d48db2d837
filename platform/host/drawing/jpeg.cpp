#include "platform/host/drawing/jpeg.h"

#include <jpeglib.h>

#include <algorithm>
#include <csetjmp>
#include <cstdlib>
#include <memory>

namespace host {
namespace {

constexpr int kQuality = 90;
constexpr uint32_t kWhite = 0xFFFFFFFF;

/// Jumps out of libjpeg on an error, which would otherwise end the program. No object with a destructor may live
/// between the landing place and the calls.
struct ErrorHandler {
  jpeg_error_mgr manager;
  std::jmp_buf landing;
};

void JumpAway(j_common_ptr info) { std::longjmp(reinterpret_cast<ErrorHandler*>(info->err)->landing, 1); }
void KeepSilent(j_common_ptr, int) {}

jpeg_error_mgr* Handle(ErrorHandler& handler) {
  jpeg_error_mgr* manager = jpeg_std_error(&handler.manager);
  manager->error_exit = JumpAway;
  manager->emit_message = KeepSilent;
  return manager;
}

/// False for a picture that is too large, or gone over too often, for which a few bytes are enough. A function of its
/// own, so that its variables do not stand between the landing place and the calls.
[[gnu::noinline]] bool IsInReach(const jpeg_decompress_struct& jpeg, std::string_view data) {
  constexpr int64_t kMostSteps = 32 * kMostPixels;
  int64_t scans = 0;
  for (size_t at = 0; (at = data.find("\xFF\xDA", at)) != data.npos; at += 2) ++scans;
  const int64_t pixels = int64_t{jpeg.image_width} * jpeg.image_height;
  return pixels <= kMostPixels && pixels * scans <= kMostSteps;
}

}  // namespace

bool ReadJpeg(std::string_view data, bool hasPlainColors, Samples* samples) {
  // Cuts off the blanks and other remains that often stand in front of the first marker.
  data.remove_prefix(std::min(data.find("\xFF\xD8"), data.size()));
  jpeg_decompress_struct jpeg;
  ErrorHandler handler;
  jpeg.err = Handle(handler);
  if (setjmp(handler.landing)) {
    jpeg_destroy_decompress(&jpeg);
    return false;
  }
  jpeg_create_decompress(&jpeg);
  jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(data.data()), data.size());
  jpeg_read_header(&jpeg, TRUE);
  if (jpeg.num_components == 3 && hasPlainColors && !jpeg.saw_Adobe_marker) jpeg.jpeg_color_space = JCS_RGB;
  if (!IsInReach(jpeg, data)) JumpAway(reinterpret_cast<j_common_ptr>(&jpeg));
  jpeg_start_decompress(&jpeg);
  const bool hasRoom = samples->Create(static_cast<int>(jpeg.output_width), static_cast<int>(jpeg.output_height),
                                       jpeg.output_components, 8);
  while (hasRoom && jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = samples->Row(static_cast<int>(jpeg.output_scanline));
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  jpeg_destroy_decompress(&jpeg);
  return hasRoom;
}

namespace {

struct Rows {
  J_COLOR_SPACE space;
  int components;
  int width;
  int height;
  const uint8_t* first;
  size_t bytes;
};

/// Encodes rows of pixels. The data belongs to the caller, also after a failure.
bool Encode(const Rows& rows, unsigned char** data, unsigned long* size) {
  jpeg_compress_struct jpeg;
  ErrorHandler handler;
  jpeg.err = Handle(handler);
  if (setjmp(handler.landing)) {
    jpeg_destroy_compress(&jpeg);
    return false;
  }
  jpeg_create_compress(&jpeg);
  jpeg_mem_dest(&jpeg, data, size);
  jpeg.image_width = static_cast<JDIMENSION>(rows.width);
  jpeg.image_height = static_cast<JDIMENSION>(rows.height);
  jpeg.input_components = rows.components;
  jpeg.in_color_space = rows.space;
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, kQuality, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    JSAMPROW row = const_cast<JSAMPROW>(rows.first + rows.bytes * jpeg.next_scanline);
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  return true;
}

std::string Write(const Rows& rows) {
  unsigned char* data = nullptr;
  unsigned long size = 0;
  const bool encoded = Encode(rows, &data, &size);
  const std::unique_ptr<unsigned char, decltype(&std::free)> owner(data, std::free);
  return encoded ? std::string(reinterpret_cast<const char*>(data), size) : std::string();
}

}  // namespace

std::string WriteJpeg(const QS_BitmapSource& picture, bool inColor) {
  QS_Bitmap opaque;
  if (!opaque.Create(picture.width, picture.height, inColor ? kRgb24 : kGray8)) return {};
  Fill(opaque, kWhite);
  DrawOver(opaque, picture, 0, 0);
  return Write({inColor ? JCS_EXT_BGR : JCS_GRAYSCALE, opaque.BitsPerPixel() / 8, opaque.width, opaque.height,
                opaque.Row(0), static_cast<size_t>(opaque.pitch)});
}

std::string WriteJpeg(const Samples& samples) {
  constexpr J_COLOR_SPACE kSpaces[] = {JCS_UNKNOWN, JCS_GRAYSCALE, JCS_UNKNOWN, JCS_RGB, JCS_CMYK};
  return Write({kSpaces[samples.components], samples.components, samples.width, samples.height, samples.Row(0),
                samples.RowBytes()});
}

}  // namespace host
