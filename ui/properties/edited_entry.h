// A PDF object while the user edits it: what the document holds, and what is to become of it.
//
// Nothing is written before `WriteChanges`, and then only what was changed: entries that nobody touched, or that nobody
// has even opened, stay in the document as they are.
#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "common/pdf_object_text.h"

namespace accessibility_plugin {

/// A dictionary's entry, an array's element, or the object that the editor was opened on. Its kids are read when
/// somebody asks for them: object graphs are large and lead back to themselves.
class EditedEntry : public std::enable_shared_from_this<EditedEntry> {
 public:
  using Entry = std::shared_ptr<EditedEntry>;

  /// The object that is edited; null for one that the document does not have yet.
  static Entry MakeRoot(QPD_Object* object, int type = kPDFDictionary);

  /// A row of the editor that stands for no object of its own: what is attached to it are objects again.
  static Entry MakeGroup(std::string key);
  static constexpr int kGroup = 0;
  /// Behind the other kids.
  void Attach(const Entry& entry);

  /// A `PDFObjectType`, `kPdfReal`, `kPdfInteger` or `kGroup`.
  int GetType() const { return type_; }
  bool IsContainer() const { return type_ == kPDFArray || type_ == kPDFDictionary || type_ == kPDFStream; }
  /// A boolean, number, string or name: what the user can type anew.
  bool HasValue() const { return !IsContainer() && type_ != kPDFNull && type_ != kGroup; }
  /// References followed; null for an entry that was made here.
  QPD_Object* GetObject() const { return object_; }
  /// Empty for the root, and once the entry is deleted.
  Entry GetParent() const { return parent_.lock(); }
  /// As the editors show it: the name in a dictionary or of a group, "[0]" in an array. Empty for the root.
  std::u16string GetKey() const;
  /// The bytes of the name in a dictionary or of a group.
  const std::string& GetRawKey() const { return key_; }
  size_t GetIndex() const { return index_; }
  /// What the user edits: without the marks that tell types apart.
  const std::u16string& GetValue() const { return value_; }
  /// Key and value in one line.
  std::u16string GetLine() const;

  const std::vector<Entry>& GetKids();
  /// For a dictionary: null when there is none. Compared as shown.
  Entry FindKid(std::u16string_view key);

  // Edits. Texts of numbers, names and booleans are those that the dialogs have checked.
  void SetValue(std::u16string value);
  /// Behind the others; `key` counts for nothing in an array.
  Entry AddKid(const std::u16string& key, int type, std::u16string value = {});
  void Delete();

  /// Writes what was edited in this object and below it. False when there was nothing.
  bool WriteChanges(QPD_Document* document);
  /// A new object of what this entry holds.
  QPD_Object* MakeObject(QPD_Document* document);

 private:
  enum class State { kStored, kChanged, kMade };

  void Load();
  void NumberKids();
  void AddStored(const PdfEntry& entry);
  std::string GetNameBytes() const;
  bool WriteDictionary(QPD_Document* document, QPD_Dictionary* dictionary);
  bool WriteArray(QPD_Document* document, QPD_Array* array);
  bool WriteBelow(QPD_Document* document);

  std::weak_ptr<EditedEntry> parent_;
  State state_ = State::kStored;
  int type_ = kPDFNull;
  /// The bytes in the document, which need not be a text.
  std::string key_;
  /// The place among the parent's kids.
  size_t index_ = 0;
  std::u16string value_;
  /// As it stands in its container: a reference stays one.
  QPD_Object* stored_ = nullptr;
  QPD_Object* object_ = nullptr;

  bool isLoaded_ = false;
  std::vector<Entry> kids_;
  /// Of stored entries.
  std::vector<std::string> deletedKeys_;
  std::set<QPD_Object*> deletedElements_;
};

}  // namespace accessibility_plugin
