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

/// An entry of a dictionary, an element of an array, or the object that the editor was opened on. Its kids are read
/// when somebody asks for them: object graphs are large and lead back to themselves.
class EditedEntry : public std::enable_shared_from_this<EditedEntry> {
 public:
  using Entry = std::shared_ptr<EditedEntry>;

  /// The entry for the object that is edited. Null stands for one that the document does not have yet.
  static Entry MakeRoot(QPD_Object* object, int type = kPDFDictionary);

  /// A row that stands for no object of its own. Entries that are attached to it stand for objects again.
  static Entry MakeGroup(std::string key);
  static constexpr int kGroup = 0;
  /// Adds the entry behind the other kids.
  void Attach(const Entry& entry);

  /// The type: a `PDFObjectType`, `kPdfReal`, `kPdfInteger` or `kGroup`.
  int GetType() const { return type_; }
  bool IsContainer() const { return type_ == kPDFArray || type_ == kPDFDictionary || type_ == kPDFStream; }
  /// True for a boolean, number, string or name: the user can type these anew.
  bool HasValue() const { return !IsContainer() && type_ != kPDFNull && type_ != kGroup; }
  /// The object in the document, with references followed. Null for an entry that was made here.
  QPD_Object* GetObject() const { return object_; }
  /// The entry around this one. Empty for the root, and once this entry is deleted.
  Entry GetParent() const { return parent_.lock(); }
  /// The key as the editors show it: the name in a dictionary or of a group, "[0]" in an array. Empty for the root.
  std::u16string GetKey() const;
  /// The bytes of the name in a dictionary or of a group.
  const std::string& GetRawKey() const { return key_; }
  size_t GetIndex() const { return index_; }
  /// The text that the user edits, without the marks that tell types apart.
  const std::u16string& GetValue() const { return value_; }
  /// The key and the value in one line.
  std::u16string GetLine() const;

  const std::vector<Entry>& GetKids();
  /// The dictionary's entry whose key is shown so; null when there is none.
  Entry FindKid(std::u16string_view key);

  // Edits. The texts of numbers, names and booleans must have been checked by the dialogs.
  void SetValue(std::u16string value);
  /// Adds an entry behind the others. An array ignores `key`.
  Entry AddKid(const std::u16string& key, int type, std::u16string value = {});
  void Delete();

  /// Writes what was edited in this object and below it. False when nothing was edited.
  bool WriteChanges(QPD_Document* document);
  /// Makes a new PDF object of what this entry holds.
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
  /// The bytes of the key in the document, which need not be a text.
  std::string key_;
  /// The index among the parent's kids.
  size_t index_ = 0;
  std::u16string value_;
  /// The object as it stands in its container, where it may be a reference.
  QPD_Object* stored_ = nullptr;
  QPD_Object* object_ = nullptr;

  bool isLoaded_ = false;
  std::vector<Entry> kids_;
  /// The keys and elements of deleted entries that the document has.
  std::vector<std::string> deletedKeys_;
  std::set<QPD_Object*> deletedElements_;
};

}  // namespace accessibility_plugin
