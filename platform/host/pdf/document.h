// A PDF document of the host: a file that qpdf reads and writes, seen as PDF objects.
//
// Other layers keep what they know of a document (its page contents, fonts, structure tree, form) as a part of it:
// `document.Part<PageContents>()`. Parts live as long as the document, and are told before it is written.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/base/file_stream.h"
#include "platform/host/base/reused_memory.h"
#include "platform/host/pdf/object.h"
#include "platform/host/pdf/object_store.h"
#include "platform/host/pdf/page_tree.h"

namespace host {

class ChangeLog;
class QpdfFile;

/// What another layer knows of one document. Made on first use with the document as argument.
class DocumentPart {
 public:
  virtual ~DocumentPart() = default;
  /// Writes what is still pending into the document's objects. Called before each save, in the order of creation.
  virtual void BeforeSave() {}
  /// Called when the content of a form XObject on the page has moved. The one with the stream dictionary `before`
  /// stands in the stream of the list from now on.
  virtual void FormReplaced(QPD_Dictionary* /*page*/, QPD_Dictionary* /*before*/, const QPD_PageObjectHolder&) {}
  /// Called when an object of the document was changed. Must change none itself.
  virtual void ObjectChanged(QPD_Object*) {}
};

enum class OpenFailure { kNone, kNotFound, kNotPdf, kPassword };

}  // namespace host

struct QPD_Document : host::ReusedMemory<QPD_Document> {
  /// Opens a file (a real path). On failure null, with the reason and a text for people.
  static std::unique_ptr<QPD_Document> Open(const std::string& path, const std::string& password,
                                            host::OpenFailure* failure = nullptr, std::string* message = nullptr);
  /// A new document with an empty page tree.
  static std::unique_ptr<QPD_Document> Create();
  ~QPD_Document();

  QPD_Dictionary* Trailer();
  /// The catalog; null when the document has none.
  QPD_Dictionary* Catalog();
  /// The information dictionary; null when there is none and `create` is false.
  QPD_Dictionary* Info(bool create = false);

  int PageCount();
  /// The page dictionary; null out of range.
  QPD_Dictionary* Page(int index);
  /// The index of the page with that object number; -1 when it is no page. Follows page moves at once.
  int PageIndex(uint32_t number);
  /// The value of an entry of the page or of the nearest node above it that has it ("Resources", "MediaBox", "Rotate");
  /// null when none.
  QPD_Object* PageEntry(QPD_Dictionary* page, std::string_view key);
  /// Inserts a page; an index beyond the end appends it.
  void InsertPage(int index, QPD_Dictionary* page);
  void RemovePage(int index);
  /// Moves the pages (ascending indexes) to before the page that had the index `destination`.
  void MovePages(int destination, const std::vector<int>& pages);

  /// The object with that number; null when there is none.
  QPD_Object* Object(uint32_t number);
  /// Makes the object indirect and answers its number; an indirect one keeps its number, a stream answers for its
  /// dictionary. What held the object holds a reference to it. 0 for an object of another document.
  uint32_t Add(QPD_Object* object);
  /// Frees objects that were added and that nothing leads to any more, neither in the document nor by undo. Those that
  /// somebody outside the host has stay.
  void Drop(const std::vector<QPD_Object*>& objects);
  /// The highest object number.
  uint32_t LastNumber();

  bool IsEncrypted() const;
  /// Lets the document be written without encryption from now on.
  void RemoveEncryption();
  /// The bits of "P" that are in force. All are set without encryption, and for the owner.
  uint32_t Permissions() const;

  /// True once something was changed since the document was opened or saved.
  bool IsChanged() const { return changed_; }
  void SetChanged(bool changed = true) { changed_ = changed; }
  /// Marks the indirect object around this one for writing. Called by every edit.
  void Touch(QPD_Object* object);
  uint64_t Edits() const { return edits_; }
  /// The length of the longest array among the objects that differ from the file.
  int LongestChangedArray() const;
  /// True when there were edits since `*counted`, which then counts them, too. For code that keeps what it has read.
  bool HasNewEdits(uint64_t* counted) const { return std::exchange(*counted, edits_) != edits_; }

  /// Writes the document (a real path): to a temporary file beside the target, which then takes the target's name.
  /// The document stays open and usable, and belongs to the new path. False, with a text for people, when the target is
  /// untouched, as it stays where somebody else has saved since the document was opened or saved there.
  bool Save(const std::string& path, std::string* message = nullptr);
  /// Writes a document without changes whose very bytes matter, such as a signed one, as it was opened.
  bool SaveAsOpened(const std::string& path, std::string* message = nullptr);
  /// Writes a copy in the same way. The document keeps its path and stays changed.
  bool SaveCopy(const std::string& path, std::string* message = nullptr);

  /// The file that the document was opened from or saved to; empty for a new one.
  const std::string& Path() const { return path_; }

  /// Tells all parts that the content of a form has moved.
  void TellFormReplaced(QPD_Dictionary* page, QPD_Dictionary* before, const QPD_PageObjectHolder& now) {
    for (const Slot& slot : parts_) slot.part->FormReplaced(page, before, now);
  }

  template <typename PartType>
  PartType& Part() {
    for (Slot& slot : parts_)
      if (slot.type == std::type_index(typeid(PartType))) return static_cast<PartType&>(*slot.part);
    auto part = std::make_unique<PartType>(this);
    PartType& made = *part;
    parts_.push_back({typeid(PartType), std::move(part)});
    return made;
  }
  template <typename PartType>
  void RemovePart() {
    std::erase_if(parts_, [](const Slot& slot) { return slot.type == std::type_index(typeid(PartType)); });
  }

  /// Where changes are noted; null while nobody records them. Borrowed.
  host::ChangeLog* changeLog = nullptr;

  // The store for the objects of this document.
  host::ObjectStore& Store() { return store_; }
  host::QpdfFile& File() { return *file_; }

 private:
  struct Slot {
    std::type_index type;
    std::unique_ptr<host::DocumentPart> part;
  };

  explicit QPD_Document(std::unique_ptr<host::QpdfFile> file);
  /// True when the file at the path is not the one that was opened or saved there.
  bool IsSavedByOthers(const std::string& path) const;
  bool Write(const std::string& path, std::string* message,
             std::optional<host::FileVersion> (host::QpdfFile::*write)(const std::string&, std::string*));
  void ReadStrayReferences();
  /// Gives qpdf what was changed since the last call.
  void HandOverChanges();

  std::unique_ptr<host::QpdfFile> file_;
  host::ObjectStore store_;
  host::PageTree pages_;
  QPD_Dictionary* trailer_ = nullptr;
  uint32_t lastNumber_;
  std::string path_;
  /// The versions of the file that was opened, and of what was saved last at each place.
  std::map<std::string, host::FileVersion> versions_;

  bool changed_ = false;
  uint64_t edits_ = 0;
  /// Objects that differ from the file.
  std::unordered_set<uint32_t> changedNumbers_;
  bool trailerChanged_ = false;
  bool encryptionRemoved_ = false;
  bool strayReferencesRead_ = false;

  std::vector<Slot> parts_;
};
