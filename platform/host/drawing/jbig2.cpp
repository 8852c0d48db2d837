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

// The header would take the word away from all that follows.
#define inline inline
#include <jbig2.h>
#undef inline

namespace host {
namespace {

constexpr size_t kMostBytes = size_t{1} << 28;

// A few bytes can ask for gigabytes.
void* Allocate(Jbig2Allocator*, size_t size) { return size <= kMostBytes ? std::malloc(size) : nullptr; }
void Free(Jbig2Allocator*, void* block) { std::free(block); }
void* Reallocate(Jbig2Allocator*, void* block, size_t size) {
  return size <= kMostBytes ? std::realloc(block, size) : nullptr;
}
Jbig2Allocator allocator{Allocate, Free, Reallocate};

void KeepSilent(void*, const char*, Jbig2Severity, uint32_t) {}

struct Deleter {
  void operator()(Jbig2Ctx* context) const { jbig2_ctx_free(context); }
  void operator()(Jbig2GlobalCtx* context) const { jbig2_global_ctx_free(context); }
};
using Context = std::unique_ptr<Jbig2Ctx, Deleter>;

/// Reads what may be cut off or damaged at its end.
Context Read(std::string_view data, Jbig2GlobalCtx* globals) {
  Context context(jbig2_ctx_new(&allocator, JBIG2_OPTIONS_EMBEDDED, globals, KeepSilent, nullptr));
  if (context) jbig2_data_in(context.get(), reinterpret_cast<const unsigned char*>(data.data()), data.size());
  return context;
}

}  // namespace

bool ReadJbig2(std::string_view jbig2, std::string_view globals, Samples* samples) {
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
