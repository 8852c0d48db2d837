/*
 * Ties the objects in memory to the file that qpdf reads and writes. Objects are read into the
 * store when somebody first asks for their number, and edits reach Touch, which collects the
 * numbers of the indirect objects that differ from the file. A save lets the parts write what they
 * hold back, hands the collected objects to the file, and writes it unless another program has
 * saved at that place. The version noted after each successful write is what the next save there
 * is compared with.
 */
#include "platform/host/pdf/document.h"

#include <algorithm>
#include <filesystem>
#include <optional>

#include "platform/host/pdf/qpdf_file.h"
#include "platform/host/pdf/values.h"

using namespace host;

namespace {

// Goes down through direct arrays and dictionaries only. A reference has another type and ends the
// descent, so cycles between indirect objects do no harm. For [1 [2 3 4]] the outer array has 2
// elements and the inner one 3, so the answer is 3.
int LongestArray(QPD_Object* object) {
  int longest = 0;
  if (object->type == kPDFArray) {
    const auto& elements = static_cast<QPD_Array*>(object)->Elements();
    longest = static_cast<int>(elements.size());
    for (QPD_Object* element : elements) longest = std::max(longest, LongestArray(element));
  } else if (object->type == kPDFDictionary) {
    for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->Entries())
      longest = std::max(longest, LongestArray(value));
  }
  return longest;
}

/// The file behind a path. It is the same for all spellings of the path and for the links that lead there.
std::string PlaceOf(const std::string& path) {
  std::error_code ignored;
  return std::filesystem::weakly_canonical(path, ignored).string();
}

}  // namespace

// The last number is read through the member, since the parameter is empty after the move. This
// relies on file_ being declared before lastNumber_.
QPD_Document::QPD_Document(std::unique_ptr<QpdfFile> file)
    : file_(std::move(file)), store_(this), pages_(this), lastNumber_(file_->LastNumber()) {}

QPD_Document::~QPD_Document() {
  // The parts go in reverse order, since later ones stand on earlier ones.
  while (!parts_.empty()) parts_.pop_back();
}

std::unique_ptr<QPD_Document> QPD_Document::Open(const std::string& path, const std::string& password,
                                                 OpenFailure* failure, std::string* message) {
  std::unique_ptr<QpdfFile> file = QpdfFile::Open(path, password, failure, message);
  if (!file) return nullptr;
  std::unique_ptr<QPD_Document> document(new QPD_Document(std::move(file)));
  document->path_ = path;
  document->versions_[PlaceOf(path)] = document->file_->Version();
  return document;
}

std::unique_ptr<QPD_Document> QPD_Document::Create() {
  return std::unique_ptr<QPD_Document>(new QPD_Document(QpdfFile::Create()));
}

QPD_Dictionary* QPD_Document::Trailer() {
  if (!trailer_) trailer_ = file_->ReadTrailer(store_);
  return trailer_;
}

QPD_Dictionary* QPD_Document::Catalog() { return Trailer()->GetDictionary("Root"); }

QPD_Dictionary* QPD_Document::Info(bool create) {
  QPD_Dictionary* info = Trailer()->GetDictionary("Info");
  if (info || !create) return info;
  info = NewDictionary();
  Add(info);
  Trailer()->Set("Info", info);
  return info;
}

int QPD_Document::PageCount() { return pages_.Count(); }
QPD_Dictionary* QPD_Document::Page(int index) { return pages_.Page(index); }
int QPD_Document::PageIndex(uint32_t number) { return pages_.Index(number); }
QPD_Object* QPD_Document::PageEntry(QPD_Dictionary* page, std::string_view key) { return pages_.Entry(page, key); }
void QPD_Document::InsertPage(int index, QPD_Dictionary* page) { pages_.Insert(index, page); }
void QPD_Document::RemovePage(int index) { pages_.Remove(index); }

// Pages are taken out from the highest index down, so the lower indexes stay valid, and the target
// drops by one for each page that lay before the destination. With pages A B C D E, destination 4
// and indexes 1 and 2, C and B go out and the target falls from 4 to 2. Inserting C and then B at
// 2 gives A D B C E: the fixed target turns the reversed order round again.
void QPD_Document::MovePages(int destination, const std::vector<int>& pages) {
  std::vector<QPD_Dictionary*> moved;
  int target = std::clamp(destination, 0, PageCount());
  for (auto index = pages.rbegin(); index != pages.rend(); ++index) {
    QPD_Dictionary* page = Page(*index);
    if (!page) continue;
    moved.push_back(page);
    if (*index < destination) --target;
    RemovePage(*index);
  }
  for (QPD_Dictionary* page : moved) InsertPage(target, page);
}

QPD_Object* QPD_Document::Object(uint32_t number) {
  QPD_Object* object = store_.At(number);
  if (!object) {
    if (!file_->Has(number)) return nullptr;
    // Objects that the file had to mend while reading now differ from it, so they are written with
    // the next save. They do not mark the document as changed, since nobody edited it.
    std::vector<uint32_t> mended;
    file_->Read(number, store_, &mended);
    changedNumbers_.insert(mended.begin(), mended.end());
    object = store_.At(number);
  }
  // A null object counts as no object, as PDF treats the two alike.
  return object->type == kPDFNull ? nullptr : object;
}

uint32_t QPD_Document::Add(QPD_Object* object) {
  if (!object || (object->Document() && object->Document() != this) || object == trailer_) return 0;
  if (object->type == kPDFReference) return object->Target();
  // The dictionary of a stream cannot be indirect by itself, so the number is that of the stream.
  if (object->container && object->container->type == kPDFStream) return Add(object->container);
  if (object->number) return object->number;
  store_.Put(++lastNumber_, object);
  if (object->container) {
    // The holder gets the reference while the object still knows its container, and is touched
    // because its own content is now different.
    ObjectStore::Substitute(object, NewReference(this, object->number));
    Touch(object->container);
  }
  // Must come before the Touch below, which would otherwise climb to the old holder and never note
  // the new number.
  object->container = nullptr;
  store_.Adopt(object);
  Touch(object);
  return object->number;
}

// The numbers are forgotten before the store frees the objects, since they are read from them. A
// number left behind would make HandOverChanges look for an object that is gone. Objects that were
// given out stay in the store, and so do their numbers.
void QPD_Document::Drop(const std::vector<QPD_Object*>& objects) {
  for (const QPD_Object* object : objects)
    if (!object->IsGiven()) changedNumbers_.erase(object->number);
  store_.Drop(objects);
}

uint32_t QPD_Document::LastNumber() { return lastNumber_; }

bool QPD_Document::IsEncrypted() const { return !encryptionRemoved_ && file_->IsEncrypted(); }

void QPD_Document::RemoveEncryption() {
  if (!IsEncrypted()) return;
  // The file may still call itself encrypted, as it was opened that way; this flag overrides it
  // for IsEncrypted and, through that, for Permissions.
  encryptionRemoved_ = true;
  file_->WriteUnencrypted();
  Trailer()->Remove("Encrypt");
}

uint32_t QPD_Document::Permissions() const { return IsEncrypted() ? file_->Permissions() : ~0u; }

// The parts hear of the very object that was edited, while the page tree hears of the outermost
// one around it. An edit of an array inside the dictionary with number 7 notes 7 for writing. An
// object that hangs neither on a numbered object nor on the trailer is not in the document yet, so
// it counts as no edit; Add touches it later.
void QPD_Document::Touch(QPD_Object* object) {
  for (const Slot& slot : parts_) slot.part->ObjectChanged(object);
  while (object->container) object = object->container;
  if (object->number) {
    changedNumbers_.insert(object->number);
  } else if (object == trailer_) {
    trailerChanged_ = true;
  } else {
    return;
  }
  changed_ = true;
  ++edits_;
  pages_.ObjectChanged(object);
}

int QPD_Document::LongestChangedArray() const {
  int longest = 0;
  for (const uint32_t number : changedNumbers_) longest = std::max(longest, LongestArray(store_.At(number)));
  return longest;
}

bool QPD_Document::Save(const std::string& path, std::string* message) {
  if (!SaveCopy(path, message)) return false;
  path_ = path;
  changed_ = false;
  return true;
}

// The copy of the opened bytes leaves out BeforeSave and the handing over of changes, so it is
// taken only when nothing was edited and the file itself is still as opened. Otherwise this is a
// plain Save.
bool QPD_Document::SaveAsOpened(const std::string& path, std::string* message) {
  if (changed_ || !file_->IsAsOpened()) return Save(path, message);
  if (!Write(path, message, &QpdfFile::Copy)) return false;
  path_ = path;
  return true;
}

// A place where this document was neither opened nor saved has no known version, so the answer
// there is false, even if a file exists.
bool QPD_Document::IsSavedByOthers(const std::string& path) const {
  const auto known = versions_.find(PlaceOf(path));
  const std::unique_ptr<QS_FileStream> there = known == versions_.end() ? nullptr : QS_FileStream::Open(path);
  return there && there->Version() != known->second;
}

bool QPD_Document::SaveCopy(const std::string& path, std::string* message) {
  // Goes by index, since a part may ask for another one, which is then made and told too.
  for (size_t i = 0; i < parts_.size(); ++i) parts_[i].part->BeforeSave();
  try {
    // Comes after the parts, since their pending edits add to the changed numbers. An exception
    // ends the save before the target is touched.
    HandOverChanges();
  } catch (const std::exception& error) {
    if (message) *message = path + " cannot be written: " + error.what();
    return false;
  }
  return Write(path, message, &QpdfFile::Write);
}

bool QPD_Document::Write(const std::string& path, std::string* message,
                         std::optional<FileVersion> (QpdfFile::*write)(const std::string&, std::string*)) {
  // The advice is no help when the document's own file has changed, since its content is gone then.
  if (!file_->HasChanged() && IsSavedByOthers(path)) {
    if (message) *message = path + " cannot be written: another program has changed it. Save under another name";
    return false;
  }
  const std::optional<FileVersion> written = (file_.get()->*write)(path, message);
  // Without the new version, the next save to this place would take our own file for that of
  // another program.
  if (written) versions_[PlaceOf(path)] = *written;
  return written.has_value();
}

// Reads the remaining objects through Object, so that what gets mended on the way joins the
// changed numbers. Runs at most once, and before those numbers are copied for the save.
void QPD_Document::ReadStrayReferences() {
  if (strayReferencesRead_) return;
  strayReferencesRead_ = true;
  if (!file_->ReadRest()) return;
  for (uint32_t number = 1; number <= file_->LastNumber(); ++number) Object(number);
}

void QPD_Document::HandOverChanges() {
  ReadStrayReferences();
  std::vector<uint32_t> numbers(changedNumbers_.begin(), changedNumbers_.end());
  // The set has no order of its own; sorted, the objects reach the file by ascending number.
  std::sort(numbers.begin(), numbers.end());
  for (uint32_t number : numbers) {
    QPD_Object* object = store_.At(number);
    if (object->type == kPDFStream) static_cast<QPD_Stream*>(object)->Compress();
    file_->Replace(number, object);
  }
  // Cleared only after the loop. If an object fails, all numbers are still there for the next
  // attempt.
  changedNumbers_.clear();
  if (trailerChanged_) file_->ReplaceTrailer(Trailer());
  trailerChanged_ = false;
}
