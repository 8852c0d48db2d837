/*
 * Opens, reads, changes and writes one PDF file through qpdf, and turns its objects into nodes of
 * an ObjectStore and back. ReadTable first notes where the objects lie, and Read then loads them
 * one at a time, by direct parsing where that works and through qpdf otherwise. Replace and
 * ReplaceTrailer put edited nodes back into qpdf before Write. Both Write and Copy run through
 * WriteBy, which fills a replacement file and commits it last.
 */
#include "platform/host/pdf/qpdf_file.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <qpdf/QPDFExc.hh>
#include <qpdf/QPDFWriter.hh>
#include <qpdf/QUtil.hh>

#include "platform/files/replacement_file.h"
#include "platform/host/base/file_stream.h"
#include "platform/host/pdf/clear_metadata.h"
#include "platform/host/pdf/file_input.h"
#include "platform/host/pdf/flate_filter.h"
#include "platform/host/pdf/stream_filters.h"
#include "platform/host/pdf/value_reader.h"

namespace host {
namespace {

constexpr uint32_t kEverythingAllowed = 0xFFFFFFFF;
/// The highest number that readers accept. Higher ones only come from damage.
constexpr uint32_t kHighestNumber = 8388607;

void Explain(std::string* message, const std::string& text) {
  if (!message) return;
  *message = text;
  // Keeps the message on one line.
  std::replace(message->begin(), message->end(), '\n', ' ');
}

// Looks at the first half alone; the second may be missing or damaged.
bool IsIdentifier(QPDFObjectHandle id) {
  return id.isArray() && id.getArrayNItems() > 0 && id.getArrayItem(0).isString();
}

void ProtectNames(QPDF& qpdf) {
  for (QPDFObjectHandle& object : qpdf.getAllObjects())
    if (const QPDFObjGen number = object.getObjGen(); ProtectNumberSigns(object)) qpdf.replaceObject(number, object);
  // The trailer has no object number, so the loop above doesn't reach it.
  QPDFObjectHandle trailer = qpdf.getTrailer();
  ProtectNumberSigns(trailer);
}

// Tells whether embedded files use another filter than other streams. A missing /EFF falls back to
// /StmF, and a missing /StmF to /Identity. With /StmF /StdCF, no /EFF gives false and /EFF
// /Identity gives true.
bool LocksFilesApart(QPDF& qpdf) {
  QPDFObjectHandle encryption = qpdf.getTrailer().getKey("/Encrypt");
  const auto filter = [&](const char* key, const std::string& otherwise) {
    QPDFObjectHandle name = encryption.getKey(key);
    return name.isName() ? name.getName() : otherwise;
  };
  if (!encryption.isDictionary()) return false;
  const std::string usual = filter("/StmF", "/Identity");
  return filter("/EFF", usual) != usual;
}

}  // namespace

QpdfFile::QpdfFile() {
  UseLimitedFlate();
  // Otherwise qpdf prints its warnings about damaged files to the error output.
  qpdf_.setSuppressWarnings(true);
}

std::unique_ptr<QpdfFile> QpdfFile::Open(const std::string& path, const std::string& password, OpenFailure* failure,
                                         std::string* message) {
  const auto refuse = [&](OpenFailure reason, const std::string& text) {
    if (failure) *failure = reason;
    Explain(message, text);
    return nullptr;
  };
  if (failure) *failure = OpenFailure::kNone;
  std::unique_ptr<QS_FileStream> stream = QS_FileStream::Open(path);
  if (!stream) return refuse(OpenFailure::kNotFound, path + " cannot be read: " + std::strerror(errno));

  // Shared by the attempts below and kept by the file that succeeds, which also reads from it
  // directly.
  const auto input = std::make_shared<FileInput>(std::move(stream), path);
  // Tries other encodings of the password, since older files spell it in another one than it was typed in.
  for (const std::string& spelling : QUtil::possible_repaired_encodings(password)) {
    // A new one for each spelling, so that no state of a failed attempt is carried over.
    std::unique_ptr<QpdfFile> file(new QpdfFile);
    try {
      file->qpdf_.processInputSource(input, spelling.c_str());
      file->input_ = input;
      file->locksFilesApart_ = LocksFilesApart(file->qpdf_);
      file->ReadTable();
      return file;
    } catch (const QPDFExc& error) {
      // A wrong password leads on to the next spelling. Any other failure ends the search, since
      // another spelling wouldn't help.
      if (error.getErrorCode() != qpdf_e_password)
        return refuse(OpenFailure::kNotPdf, path + " cannot be opened: " + error.getMessageDetail());
    } catch (const std::exception& error) {
      return refuse(OpenFailure::kNotPdf, path + " cannot be opened: " + error.what());
    }
  }
  return refuse(OpenFailure::kPassword, path + (password.empty() ? " needs a password" : " needs another password"));
}

// Makes a file without an input, so ReadPlain finds nothing here and Read turns to qpdf.
std::unique_ptr<QpdfFile> QpdfFile::Create() {
  std::unique_ptr<QpdfFile> file(new QpdfFile);
  file->qpdf_.emptyPDF();
  file->ReadTable();
  return file;
}

void QpdfFile::ReadTable() {
  constexpr int kInObjectStream = 2;
  for (const auto& [object, entry] : qpdf_.getXRefTable()) {
    const auto number = static_cast<uint32_t>(object.getObj());
    // The table is sorted by number, so what follows is higher still.
    if (number > kHighestNumber) break;
    // The objects come in order, so the latest use of a number counts.
    if (object.getGen() != 0) generations_[number] = object.getGen();
    const bool isPacked = entry.getType() == kInObjectStream;
    // Stream 0 means that the object lies in the file at the offset. Otherwise the object is
    // packed in that stream and the offset is 0.
    const Place place{number, isPacked ? static_cast<uint32_t>(entry.getObjStreamNumber()) : 0,
                      isPacked ? 0 : static_cast<uint64_t>(entry.getOffset())};
    // Keeps one place for each number, in rising order, as the binary search in Find needs. If 7
    // occurs with generations 0 and 2, the second takes the place of the first.
    if (places_.empty() || number != last_) {
      places_.push_back(place);
    } else {
      places_.back() = place;
    }
    last_ = number;
  }
}

// Gives the object with the generation that ReadTable noted, or 0 where it noted none.
QPDFObjectHandle QpdfFile::Get(uint32_t number) {
  const auto generation = generations_.find(number);
  const QPDFObjGen key(static_cast<int>(number), generation == generations_.end() ? 0 : generation->second);
  // An empty object is made first: for one that is still to be made, later versions of qpdf answer a plain null, to
  // which nothing could refer.
  if (!qpdf_.getObject(key).isIndirect()) qpdf_.replaceObject(key, QPDFObjectHandle::newNull());
  return qpdf_.getObject(key);
}

const QpdfFile::Place* QpdfFile::Find(uint32_t number) const {
  const auto place = std::lower_bound(places_.begin(), places_.end(), number,
                                      [](const Place& place, uint32_t number) { return place.number < number; });
  return place != places_.end() && place->number == number ? &*place : nullptr;
}

// Parses the object from the bytes of the file, which must read like "12 0 obj", a value and
// "endobj". Null isn't an error: Read then asks qpdf. Encrypted files are left to qpdf, which
// decrypts their strings.
QPD_Object* QpdfFile::ReadPlain(uint32_t number, uint64_t offset, ObjectStore& store, std::vector<uint32_t>* mended) {
  if (!input_ || IsEncrypted()) return nullptr;
  ValueReader reader(input_->View(offset), store, last_);
  uint32_t there = 0;
  uint32_t generation = 0;
  if (!reader.ReadInteger(&there) || there != number || !reader.ReadInteger(&generation) || !reader.ReadWord("obj"))
    return nullptr;
  QPD_Object* object = reader.Read();
  if (!object || !reader.ReadWord("endobj")) return nullptr;
  if (reader.FoundStray()) mended->push_back(number);
  return object;
}

void QpdfFile::Unpack(uint32_t stream, ObjectStore& store, std::vector<uint32_t>* mended) {
  // A stream is tried once. If it fails, its objects come through qpdf, one by one.
  if (!unpacked_.insert(stream).second) return;
  bool complete = false;
  const std::string data = StreamData(stream, StreamForm::kDecoded, &complete);
  if (!complete) return;
  QPDFObjectHandle dictionary = Get(stream).getDict();
  const int first = dictionary.getKey("/First").getIntValueAsInt();
  const int count = dictionary.getKey("/N").getIntValueAsInt();

  // The stream begins with a number and an offset for each object.
  ValueReader index(data, store, last_);
  ValueReader values(data, store, last_);
  std::vector<uint32_t> read;
  bool sound = true;
  for (int i = 0; i < count; ++i) {
    uint32_t number = 0;
    uint32_t offset = 0;
    if (!index.ReadInteger(&number) || !index.ReadInteger(&offset)) {
      sound = false;
      break;
    }
    // Left out when a later version of the object stands elsewhere.
    const Place* place = Find(number);
    // Objects that are already in the store stay too, so an edited one isn't overwritten.
    if (!place || place->stream != stream || store.At(number)) continue;
    // Offsets count from /First: with /First 40 and an offset of 15, the value begins at byte 55.
    values.MoveTo(size_t{offset} + first);
    QPD_Object* object = values.Read();
    sound &= object != nullptr;
    // Leaves the number empty in the store, so that Read can still fetch it through qpdf.
    if (!object) continue;
    store.Put(number, object);
    read.push_back(number);
  }
  // These objects are written anew, since qpdf gives up at the first slip, and would write nothing in place of what
  // follows.
  if (!sound || values.FoundStray()) mended->insert(mended->end(), read.begin(), read.end());
}

// Fills the number in the store, whatever happens. A packed object brings its whole stream along;
// a plain one is parsed directly; what neither way yields comes from qpdf, and a failure there
// becomes null.
void QpdfFile::Read(uint32_t number, ObjectStore& store, std::vector<uint32_t>* mended) {
  ObjectReader reader(store, last_);
  QPD_Object* object = nullptr;
  try {
    const Place* place = Find(number);
    if (place && place->stream) Unpack(place->stream, store, mended);
    // Either Unpack has just stored it or it was there before.
    if (store.At(number)) return;
    if (place && !place->stream) object = ReadPlain(number, place->offset, store, mended);
    if (!object) {
      QPDFObjectHandle found = Get(number);
      object = reader.Read(found);
    }
  } catch (const std::exception&) {
    QPDFObjectHandle nothing = QPDFObjectHandle::newNull();
    object = reader.Read(nothing);
  }
  store.Put(number, object);
  if (reader.FoundStray()) mended->push_back(number);
}

QPD_Dictionary* QpdfFile::ReadTrailer(ObjectStore& store) {
  QPDFObjectHandle trailer = qpdf_.getTrailer();
  QPD_Object* node = ObjectReader(store, last_).Read(trailer);
  // A trailer that isn't a dictionary is replaced by an empty one, so callers always get a
  // dictionary.
  return node->type == kPDFDictionary ? static_cast<QPD_Dictionary*>(node) : store.MakeDictionary(0);
}

std::string QpdfFile::StreamData(uint32_t number, StreamForm form, bool* complete, size_t most) {
  // Set first, so that a missing stream or an exception counts as incomplete.
  if (complete) *complete = false;
  try {
    QPDFObjectHandle stream = Get(number);
    if (stream.isStream()) return ReadStreamData(stream, form, complete, most);
  } catch (const std::exception&) {
  }
  return {};
}

bool QpdfFile::HasHexString(uint64_t begin, uint64_t end) {
  try {
    // The end is exclusive: for "<4A>" at 100 the range is 100 to 104, and the bytes at 100 and
    // 103 are compared. What lies between isn't checked.
    return input_ && begin < end && end <= Size() && input_->View(begin).starts_with('<') &&
           input_->View(end - 1).starts_with('>');
  } catch (const std::exception&) {
    return false;
  }
}

uint32_t QpdfFile::Permissions() {
  int revision = 0;
  int permissions = 0;
  // The owner's password lifts the limits, and a file without encryption has none.
  if (!qpdf_.isEncrypted(revision, permissions) || qpdf_.ownerPasswordMatched()) return kEverythingAllowed;
  return static_cast<uint32_t>(permissions);
}

bool QpdfFile::ReadRest() {
  try {
    // A higher number than the last one in the table means that qpdf has found objects beyond it.
    // An exception counts the same way.
    const bool hasStray = qpdf_.getObjectCount() > last_;
    ProtectNames(qpdf_);
    return hasStray;
  } catch (const std::exception&) {
    return true;
  }
}

void QpdfFile::Replace(uint32_t number, QPD_Object* object) {
  isReplaced_ = true;
  QPDFObjectHandle old = Get(number);
  if (object->type != kPDFStream) {
    qpdf_.replaceObject(old.getObjGen(), maker_.Make(object));
    return;
  }
  if (!old.isStream()) {
    // A new stream is made and exchanged, since qpdf numbers new ones itself.
    qpdf_.swapObjects(old.getObjGen(), qpdf_.newStream().getObjGen());
    // The handle from before the exchange no longer stands for the object at this number, so it is
    // fetched again.
    old = Get(number);
  }
  auto* stream = static_cast<QPD_Stream*>(object);
  QPDFObjectHandle dictionary = maker_.Make(stream->Dict());
  old.replaceDict(dictionary);
  // Without new data just the dictionary changes and the stream keeps its old bytes. New data need
  // the filter of the new dictionary, or they would be decoded wrongly.
  if (std::optional<std::string> data = stream->TakeNewData())
    old.replaceStreamData(*data, dictionary.getKey("/Filter"), dictionary.getKey("/DecodeParms"));
}

void QpdfFile::ReplaceTrailer(QPD_Dictionary* node) {
  isReplaced_ = true;
  QPDFObjectHandle trailer = qpdf_.getTrailer();
  // Removes what the node no longer has before the rest is stored. The names of qpdf begin with a
  // slash and those of the node don't, so "/Root" is looked up as "Root".
  for (const std::string& key : trailer.getKeys())
    if (!node->Has(std::string_view(key).substr(1))) trailer.removeKey(key);
  for (const auto& [key, value] : node->Entries()) trailer.replaceKey(ToQpdfName(key), maker_.Make(value));
}

std::optional<FileVersion> QpdfFile::Write(const std::string& path, std::string* message) {
  return WriteBy([this](FILE* stream) { WriteObjects(stream); }, path, message);
}

// Copies the bytes of the input as they are, without the changes made by Replace.
std::optional<FileVersion> QpdfFile::Copy(const std::string& path, std::string* message) {
  const auto copy = [this](FILE* stream) {
    for (uint64_t offset = 0; offset < Size();) {
      // A view may cover less than the rest of the file, so the loop moves on by what it got.
      const std::string_view part = input_->View(offset);
      if (std::fwrite(part.data(), 1, part.size(), stream) != part.size())
        throw std::runtime_error(std::strerror(errno));
      offset += part.size();
    }
  };
  return WriteBy(copy, path, message);
}

std::optional<FileVersion> QpdfFile::WriteBy(const std::function<void(FILE*)>& write, const std::string& path,
                                             std::string* message) {
  // A file that was changed since cannot be written: what was not read yet would become nothing, or something else.
  if (HasChanged()) {
    Explain(message, path + " cannot be written: another program has changed " + input_->getName());
    return std::nullopt;
  }
  files::MakeFoldersTo(path);
  files::ReplacementFile file(path);
  if (!file.Stream()) {
    Explain(message, path + " cannot be written: " + std::strerror(errno));
    return std::nullopt;
  }
  // Failures of the callback arrive as exceptions. They become the message, and the file is left
  // without a commit.
  try {
    write(file.Stream());
  } catch (const std::exception& error) {
    Explain(message, path + " cannot be written: " + error.what());
    return std::nullopt;
  }
  // The version is taken from the open stream after its content has reached the disk and before
  // the commit. A failure of either step ends at the message below.
  if (file.Sync())
    if (const FileVersion written = FileVersion::Of(fileno(file.Stream())); file.Commit()) return written;
  Explain(message, path + " cannot be written: " + std::strerror(errno));
  return std::nullopt;
}

void QpdfFile::WriteObjects(FILE* stream) {
  // WriteBy catches this and puts the path in front of the text.
  if (locksFilesApart_) throw std::runtime_error("its attachments are encrypted apart from the rest");
  // A trailer that has lost its size gets one, since qpdf only corrects the number.
  if (!qpdf_.getTrailer().hasKey("/Size")) qpdf_.getTrailer().replaceKey("/Size", QPDFObjectHandle::newInteger(0));
  // A damaged identifier goes, since qpdf would keep its first half, whatever that is.
  if (!IsIdentifier(qpdf_.getTrailer().getKey("/ID"))) qpdf_.getTrailer().removeKey("/ID");
  QPDFWriter writer(qpdf_);
  // The false leaves the stream open, since WriteBy still has to sync it.
  writer.setOutputFile("the new file", stream, false);
  // Streams that were not edited are written as they were read.
  writer.setStreamDataMode(qpdf_s_preserve);
  // Archives accept no stream whose data touch this word.
  writer.setNewlineBeforeEndstream(true);
  writer.setPreserveEncryption(false);
  // The encryption is copied: told to preserve it, later versions of qpdf drop it all the same when they compress no
  // streams.
  if (keepsEncryption_) writer.copyEncryptionParameters(qpdf_);
  if (IsAfterPdf17() && qpdf_.getRoot().getKey("/Version").isNameAndEquals("/1.7")) {
    // Names the extension of PDF 1.7 without which the encryption would be dropped.
    constexpr int kStrongEncryption = 8;
    writer.forcePDFVersion("1.7", IsEncrypted() ? kStrongEncryption : 0);
  }
  // Made before the write and alive until it has ended.
  const ClearMetadata metadata(qpdf_);
  writer.write();
}

}  // namespace host
