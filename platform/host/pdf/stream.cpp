#include <utility>

#include "platform/host/pdf/byte_budget.h"
#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/object.h"
#include "platform/host/pdf/qpdf_file.h"
#include "platform/host/pdf/stream_data.h"
#include "platform/host/pdf/stream_filters.h"

QPD_Stream::QPD_Stream(QPD_Dictionary* dictionary) : QPD_Object(kPDFStream), dictionary_(dictionary) {
  dictionary_->container = this;
}

QPD_Stream::~QPD_Stream() = default;

std::string QPD_Stream::Raw() {
  if (data_) return data_->file ? data_->file->Content() : data_->bytes;
  return Document() ? Document()->File().StreamData(number, host::StreamForm::kStored, nullptr) : std::string();
}

std::string QPD_Stream::Decoded(bool* decoded) {
  if (data_ || !Document()) return host::DecodeStreamData(dictionary_, Raw(), decoded);
  return Document()->Part<host::ByteBudget>().Take(this, decoded, [&](size_t most) {
    return Document()->File().StreamData(number, host::StreamForm::kDecoded, decoded, most);
  });
}

void QPD_Stream::SetData(std::string data) {
  for (const char* key : {"Filter", "DecodeParms", "F", "FFilter", "FDecodeParms"})
    host::Release(dictionary_->Remove(key));
  SetRaw(std::move(data));
}

void QPD_Stream::SetRaw(std::string data) {
  if (host::ChangeLog* log = host::ChangeLog::Of(Document())) log->NoteValue(this);
  dictionary_->Set("Length", host::NewNumber(static_cast<double>(data.size())));
  Replace({std::move(data), nullptr});
}

void QPD_Stream::SetFile(std::unique_ptr<QS_FileStream> file) {
  if (!file) return;
  SetData({});
  Replace({{}, std::move(file)});
}

void QPD_Stream::Replace(host::StreamData data) {
  data_ = std::make_unique<host::StreamData>(std::move(data));
  Touch();
}

void QPD_Stream::Compress() {
  if (!data_ || dictionary_->Value("Filter") || dictionary_->IsName("Type", "Metadata")) return;
  std::string data = Raw();
  std::string compressed = host::Deflate(data);
  const bool smaller = compressed.size() < data.size();
  if (smaller) dictionary_->Set("Filter", host::NewName("FlateDecode"));
  SetRaw(std::move(smaller ? compressed : data));
}

std::optional<std::string> QPD_Stream::TakeNewData() {
  if (!data_) return std::nullopt;
  std::string data = Raw();
  data_.reset();
  return data;
}
