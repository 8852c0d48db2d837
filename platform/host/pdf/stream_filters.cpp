#include "platform/host/pdf/stream_filters.h"

#include <algorithm>
#include <qpdf/Pl_Flate.hh>
#include <qpdf/Pl_String.hh>
#include <qpdf/QPDF.hh>

#include "platform/host/pdf/object_conversion.h"

namespace host {
namespace {

class Collector : public Pipeline {
 public:
  explicit Collector(size_t most) : Pipeline("stream data", nullptr), most_(std::min(most, kMostBytes)) {}

  void write(unsigned char const* data, size_t length) override {
    const size_t room = most_ - bytes.size();
    bytes.append(reinterpret_cast<const char*>(data), std::min(length, room));
    if (length > room) throw std::length_error("the stream holds too much data");
  }
  void finish() override {}

  std::string bytes;

 private:
  /// The most data that is unfolded. A few kilobytes of a hostile file can stand for endless data.
  static constexpr size_t kMostBytes = size_t{1} << 30;
  const size_t most_;
};

}  // namespace

std::string ReadStreamData(QPDFObjectHandle& stream, StreamForm form, bool* complete, size_t most) {
  const bool decode = form == StreamForm::kDecoded;
  Collector collector(most);
  bool filtered = false;
  bool success = false;
  try {
    success = stream.pipeStreamData(&collector, &filtered, 0, decode ? qpdf_dl_specialized : qpdf_dl_none, true);
  } catch (const std::exception&) {
    success = false;
  }
  // True when data that was to be decoded came as stored: it has a filter that nobody here knows.
  const bool unknownFilter = decode && !filtered;
  if (complete) *complete = success && !unknownFilter;
  return unknownFilter ? std::string() : std::move(collector.bytes);
}

std::string DecodeStreamData(QPD_Dictionary* dictionary, std::string data, bool* decoded, size_t most) {
  if (decoded) *decoded = true;
  if (!dictionary->Value("Filter")) return data;
  // References become null, since filters and their parameters name no other objects.
  QpdfMaker maker([](uint32_t) { return QPDFObjectHandle::newNull(); });
  const auto entry = [&](const char* key) {
    QPD_Object* value = dictionary->Value(key);
    return value ? maker.Make(value) : QPDFObjectHandle::newNull();
  };
  QPDF scratch;
  scratch.setSuppressWarnings(true);
  scratch.emptyPDF();
  QPDFObjectHandle stream = scratch.newStream();
  stream.replaceStreamData(data, entry("Filter"), entry("DecodeParms"));
  return ReadStreamData(stream, StreamForm::kDecoded, decoded, most);
}

std::string DecodeBeginning(QPD_Stream& stream, size_t most) {
  return DecodeStreamData(stream.Dict(), stream.Raw(), nullptr, most);
}

std::string Deflate(std::string_view data) {
  std::string compressed;
  Pl_String end("compressed data", nullptr, compressed);
  Pl_Flate deflate("compression", &end, Pl_Flate::a_deflate);
  deflate.write(reinterpret_cast<const unsigned char*>(data.data()), data.size());
  deflate.finish();
  return compressed;
}

}  // namespace host
