/*
 * Serves qpdf's reads from a window of the file held in memory. Reading, line search and View all
 * fetch their bytes through Window, which moves the window when the wanted place is not covered.
 * The views it returns point into that buffer, so they must be used before the next call.
 */
#include "platform/host/pdf/file_input.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace host {
namespace {

constexpr size_t kWindow = 128 * 1024;
/// The smallest view, with room for a large dictionary.
constexpr size_t kLeastView = 16 * 1024;

}  // namespace

std::string_view FileInput::Window(uint64_t offset, size_t least) {
  // An empty view means the end of the file, and the loops below stop on it.
  if (offset >= size_) return {};
  const uint64_t end = windowStart_ + window_.size();
  const uint64_t wanted = std::min<uint64_t>(offset + least, size_);
  if (offset < windowStart_ || wanted > end) {
    // The window begins a little before the place, since qpdf goes back and forth.
    windowStart_ = offset - std::min<uint64_t>(offset, kWindow / 8);
    // For offset 1000000 the window starts 16384 bytes earlier, at 983616, and leaves 114688 bytes
    // from the offset on. Near the end of the file it is shorter.
    window_.resize(std::min<uint64_t>(std::max(kWindow, least), size_ - windowStart_));
    if (!file_->Read(window_.data(), windowStart_, window_.size())) {
      // A half-filled window must not answer later calls; an empty one forces a new read.
      window_.clear();
      throw std::runtime_error("the file has changed while it was open");
    }
  }
  return std::string_view(window_).substr(offset - windowStart_);
}

std::string_view FileInput::View(uint64_t offset) { return Window(offset, kLeastView); }

size_t FileInput::read(char* buffer, size_t length) {
  last_offset = tell();
  size_t done = 0;
  while (done < length) {
    const size_t copied = Window(at_, 1).copy(buffer + done, length - done);
    if (copied == 0) break;
    done += copied;
    at_ += copied;
  }
  // At the end of the file, qpdf finds the file's size as the last offset.
  if (done == 0 && length > 0) last_offset = static_cast<qpdf_offset_t>(size_);
  return done;
}

void FileInput::seek(qpdf_offset_t offset, int whence) {
  const qpdf_offset_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? tell() : static_cast<qpdf_offset_t>(size_);
  // Compared this way round, the sum below cannot fall under zero. From place 100, -100 leads to 0
  // and -101 throws. A place beyond the end is allowed and reads as empty.
  if (offset < -base) throw std::runtime_error("a place before the beginning of the file");
  at_ = static_cast<uint64_t>(base + offset);
}

// Answers where the line ends and moves past the whole run of end characters, even across windows.
// In "ab", CR, LF, LF, "cd" it answers 2 and stands at 5.
qpdf_offset_t FileInput::findAndSkipNextEOL() {
  constexpr std::string_view kEnds = "\r\n";
  for (std::string_view rest; !(rest = Window(at_, 1)).empty(); at_ += rest.size()) {
    const size_t end = rest.find_first_of(kEnds);
    if (end == rest.npos) continue;
    const auto found = static_cast<qpdf_offset_t>(at_ + end);
    at_ = static_cast<uint64_t>(found);
    while (!(rest = Window(at_, 1)).empty() && kEnds.find(rest[0]) != kEnds.npos) ++at_;
    return found;
  }
  return tell();
}

}  // namespace host
