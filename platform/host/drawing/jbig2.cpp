#include "platform/host/drawing/jbig2.h"

#ifdef WITHOUT_JBIG2

#include <cstdio>
#include <mutex>

bool host::ReadJbig2(std::string_view, std::string_view, Samples*) {
  static std::once_flag isSaid;
  std::call_once(isSaid,
                 [] { std::fputs("JBIG2 pictures are left out: this editor was built without jbig2dec.\n", stderr); });
  return false;
}

#else

#include <cstdlib>
#include <memory>

// The keyword is protected, since the header would change it for all that follows.
#define inline inline
#include <jbig2.h>
#undef inline

#include "platform/host/drawing/bitmap.h"

namespace host {
namespace {

constexpr size_t kLargestBlock = size_t{1} << 28;

// Allocates memory up to a limit, since a few bytes can ask for gigabytes.
void* Allocate(Jbig2Allocator*, size_t size) { return size <= kLargestBlock ? std::malloc(size) : nullptr; }
void Free(Jbig2Allocator*, void* block) { std::free(block); }
void* Reallocate(Jbig2Allocator*, void* block, size_t size) {
  return size <= kLargestBlock ? std::realloc(block, size) : nullptr;
}
Jbig2Allocator allocator{Allocate, Free, Reallocate};

void KeepSilent(void*, const char*, Jbig2Severity, uint32_t) {}

struct Deleter {
  void operator()(Jbig2Ctx* context) const { jbig2_ctx_free(context); }
  void operator()(Jbig2GlobalCtx* context) const { jbig2_global_ctx_free(context); }
};
using Context = std::unique_ptr<Jbig2Ctx, Deleter>;

/// Reads data that may be cut off or damaged at its end.
Context Read(std::string_view data, Jbig2GlobalCtx* globals) {
  Context context(jbig2_ctx_new(&allocator, JBIG2_OPTIONS_EMBEDDED, globals, KeepSilent, nullptr));
  if (context) jbig2_data_in(context.get(), reinterpret_cast<const unsigned char*>(data.data()), data.size());
  return context;
}

uint32_t NumberAt(std::string_view data, size_t at) {
  uint32_t number = 0;
  for (size_t i = at; i < at + 4; ++i) number = number << 8 | (i < data.size() ? static_cast<uint8_t>(data[i]) : 0);
  return number;
}

/// The number of pixels in all regions together. A few bytes are enough for one that covers the page.
double AreaOfRegions(std::string_view data) {
  constexpr size_t kShortestHeader = 11;
  constexpr uint32_t kUnknownLength = 0xFFFFFFFF;
  double area = 0;
  for (size_t at = 0; at + kShortestHeader <= data.size();) {
    const auto flags = static_cast<uint8_t>(data[at + 4]);
    // The segment names those that it builds on by numbers as long as its own.
    const size_t numberSize = NumberAt(data, at) <= 256 ? 1 : NumberAt(data, at) <= 65536 ? 2 : 4;
    size_t others = static_cast<uint8_t>(data[at + 5]) >> 5;
    size_t end = at + 6;
    if (others == 7) {
      others = NumberAt(data, at + 5) & 0x1FFFFFFF;
      end = at + 9 + (others + 8) / 8;
    }
    end += others * numberSize + (flags & 0x40 ? 4 : 1);
    const uint32_t length = NumberAt(data, end);
    const int type = flags & 0x3F;
    constexpr int kFirstRegion = 4, kLastRegion = 43;
    const bool isDictionary = type == 16;
    if (type >= kFirstRegion && type <= kLastRegion && !isDictionary)
      area += double(NumberAt(data, end + 4)) * NumberAt(data, end + 8);
    if (length == kUnknownLength) break;
    at = end + 4 + length;
  }
  return area;
}

}  // namespace

bool ReadJbig2(std::string_view jbig2, std::string_view globals, Samples* samples) {
  constexpr double kMostArea = 2.0 * kMostPixels;
  if (AreaOfRegions(globals) + AreaOfRegions(jbig2) > kMostArea) return false;
  std::unique_ptr<Jbig2GlobalCtx, Deleter> shared;
  if (!globals.empty()) shared.reset(jbig2_make_global_ctx(Read(globals, nullptr).release()));
  const Context context = Read(jbig2, shared.get());
  if (!context) return false;
  jbig2_complete_page(context.get());
  Jbig2Image* page = jbig2_page_out(context.get());
  if (!page) return false;
  const bool hasRoom = samples->Create(static_cast<int>(page->width), static_cast<int>(page->height), 1, 1);
  for (int y = 0; hasRoom && y < samples->height; ++y)
    for (size_t i = 0; i < samples->RowBytes(); ++i)
      samples->Row(y)[i] = static_cast<uint8_t>(~page->data[size_t{page->stride} * y + i]);
  jbig2_release_page(context.get(), page);
  return hasRoom;
}

}  // namespace host

#endif
