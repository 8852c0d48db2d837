/*
 * Decodes CCITT fax data into 1-bit samples by letting libtiff read it as a TIFF file built in
 * memory. ReadFax picks the compression from the parameters and the first bytes, WrapInFile puts
 * header and directory around the data, and the callbacks serve the result from a WrappedFax. That
 * object lives on the stack of ReadFax and must outlast the TIFF handle. At the end the bits are
 * turned to the polarity that PDF expects.
 */
#include "platform/host/drawing/fax.h"

#include <tiffio.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <string>

#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// Puts the data into a file of one strip, since libtiff reads nothing else.
std::string WrapInFile(std::string_view fax, int width, int height, int compression, uint32_t options) {
  constexpr uint32_t kHeaderSize = 8;
  // The length is given because the mark ends in a zero byte, at which a plain literal would stop.
  // "II" announces little-endian numbers, which the helper below writes.
  std::string file("II*\0", 4);
  const auto number = [&](uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) file += static_cast<char>(value >> 8 * i);
  };
  struct Entry {
    uint32_t tag, value;
  };
  // TIFF wants its tags in ascending order. The Group 3 options must also stay last, since the
  // count below leaves them out for other compressions.
  const Entry entries[] = {{TIFFTAG_IMAGEWIDTH, static_cast<uint32_t>(width)},
                           {TIFFTAG_IMAGELENGTH, static_cast<uint32_t>(height)},
                           {TIFFTAG_BITSPERSAMPLE, 1},
                           {TIFFTAG_COMPRESSION, static_cast<uint32_t>(compression)},
                           {TIFFTAG_PHOTOMETRIC, PHOTOMETRIC_MINISWHITE},
                           {TIFFTAG_STRIPOFFSETS, kHeaderSize},
                           {TIFFTAG_SAMPLESPERPIXEL, 1},
                           {TIFFTAG_ROWSPERSTRIP, static_cast<uint32_t>(height)},
                           {TIFFTAG_STRIPBYTECOUNTS, static_cast<uint32_t>(fax.size())},
                           {TIFFTAG_GROUP3OPTIONS, options}};
  // The directory has to start at an even offset. Five bytes of data get one of padding, and the
  // directory lies at 8 + 5 + 1 = 14.
  const bool isPadded = fax.size() % 2;
  number(static_cast<uint32_t>(kHeaderSize + fax.size() + isPadded), 4);
  file += fax;
  file.append(isPadded, '\0');
  const int count = static_cast<int>(std::size(entries)) - (compression == COMPRESSION_CCITTFAX3 ? 0 : 1);
  number(static_cast<uint32_t>(count), 2);
  for (int i = 0; i < count; ++i) {
    number(entries[i].tag, 2);
    number(TIFF_LONG, 2);
    number(1, 4);
    number(entries[i].value, 4);
  }
  // A zero offset says that no further directory follows.
  number(0, 4);
  return file;
}

struct WrappedFax {
  std::string file;
  size_t place = 0;
};

// The function that libtiff reads with.
tmsize_t ReadInput(thandle_t user, void* buffer, tmsize_t size) {
  auto* input = static_cast<WrappedFax*>(user);
  // A seek may have gone past the end; the inner minimum then makes the count 0, where the
  // subtraction would otherwise wrap around.
  const size_t count = std::min<size_t>(size, input->file.size() - std::min(input->place, input->file.size()));
  std::memcpy(buffer, input->file.data() + input->place, count);
  input->place += count;
  return static_cast<tmsize_t>(count);
}
tmsize_t RefuseToWrite(thandle_t, void*, tmsize_t) { return 0; }
toff_t SeekInput(thandle_t user, toff_t place, int from) {
  auto* input = static_cast<WrappedFax*>(user);
  input->place = place + (from == SEEK_CUR ? input->place : from == SEEK_END ? input->file.size() : 0);
  return input->place;
}
// Nothing to release, since the input belongs to ReadFax.
int CloseInput(thandle_t) { return 0; }
toff_t SizeOfInput(thandle_t user) { return static_cast<WrappedFax*>(user)->file.size(); }

/// True when rows begin with a mark of eleven zeros or more and a one, whatever the parameters say.
bool HasLineMarks(std::string_view fax) { return fax.size() > 1 && fax[0] == 0 && (fax[1] & 0xE0) == 0; }

}  // namespace

bool ReadFax(std::string_view fax, QPD_Dictionary* parameters, int height, Samples* samples) {
  constexpr int kUsualWidth = 1728;
  const int kind = parameters ? parameters->GetInteger("K") : 0;
  const int width = parameters ? parameters->GetInteger("Columns", kUsualWidth) : kUsualWidth;
  const bool isAligned = parameters && parameters->GetBoolean("EncodedByteAlign");
  if (fax.empty() || !samples->Create(width, height, 1, 1)) return false;
  const bool isGroup4 = kind < 0;
  // Data of kind 0 may come with or without marks between rows, and libtiff has a separate scheme
  // for rows without them.
  const bool hasNoMarks = kind == 0 && !HasLineMarks(fax);
  const int compression = isGroup4 ? COMPRESSION_CCITTFAX4 : hasNoMarks ? COMPRESSION_CCITTRLE : COMPRESSION_CCITTFAX3;

  // Silences libtiff for the whole process; failures show in the return values below.
  TIFFSetWarningHandler(nullptr);
  TIFFSetErrorHandler(nullptr);
  // Declared before the handle, so that it is destroyed after it: closing can still call back into
  // the input.
  WrappedFax input{WrapInFile(fax, width, height, compression, kind > 0 ? GROUP3OPT_2DENCODING : 0)};
  const std::unique_ptr<TIFF, decltype(&TIFFClose)> tiff(
      TIFFClientOpen("fax", "rm", &input, ReadInput, RefuseToWrite, SeekInput, CloseInput, SizeOfInput, nullptr,
                     nullptr),
      TIFFClose);
  if (!tiff) return false;
  // By default, libtiff expects rows of this scheme to start on whole bytes. The mode without that
  // flag is for rows that follow each other bit by bit.
  if (hasNoMarks && !isAligned) TIFFSetField(tiff.get(), TIFFTAG_FAXMODE, FAXMODE_NORTC | FAXMODE_NOEOL);
  if (TIFFReadEncodedStrip(tiff.get(), 0, samples->data.data(), static_cast<tmsize_t>(samples->data.size())) < 0)
    return false;
  const bool isBlackOne = parameters && parameters->GetBoolean("BlackIs1");
  // The decoder sets bits for black, while PDF takes 0 for black unless "BlackIs1" is true.
  if (!isBlackOne)
    for (char& byte : samples->data) byte = static_cast<char>(~byte);
  return true;
}

}  // namespace host
