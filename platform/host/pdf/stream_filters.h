// Coding of stream data that is not part of a file.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/host/pdf/object.h"

class QPDFObjectHandle;

namespace host {

/// The form in which the data of a stream is wanted.
enum class StreamForm { kStored, kDecoded };

/// Undoes what the "Filter" of the dictionary names, as `QPD_Stream::Decoded` promises.
std::string DecodeStreamData(QPD_Dictionary* dictionary, std::string data, bool* decoded, size_t most = SIZE_MAX);
/// The first bytes of what `QPD_Stream::Decoded` gives. It saves time when thousands of fonts or glyphs share a long
/// stream.
std::string DecodeBeginning(QPD_Stream& stream, size_t most);
/// The data of a stream that qpdf has, with its filters undone or as stored.
std::string ReadStreamData(QPDFObjectHandle& stream, StreamForm form, bool* complete, size_t most = SIZE_MAX);

/// The data as the filter "FlateDecode" expects it.
std::string Deflate(std::string_view data);

}  // namespace host
