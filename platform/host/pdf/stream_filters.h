// Coding of stream data that is not part of a file.
#pragma once

#include <string>
#include <string_view>

#include "platform/host/pdf/object.h"

class QPDFObjectHandle;

namespace host {

/// How the data of a stream is wanted.
enum class StreamForm { kStored, kDecoded };

/// Undoes what the "Filter" of the dictionary names, as `QPD_Stream::Decoded` promises.
std::string DecodeStreamData(QPD_Dictionary* dictionary, std::string data, bool* decoded);
/// The same for a stream that qpdf has, or its data as stored.
std::string ReadStreamData(QPDFObjectHandle& stream, StreamForm form, bool* complete);

/// The data as the filter "FlateDecode" expects it.
std::string Deflate(std::string_view data);

}  // namespace host
