// PDF objects as the host keeps them: one node for one object, for as long as its document is open.
//
// A node is the handle that the plug-in holds. Every indirect object has exactly one node, made when it is first
// asked for; a direct object has one node below the array, dictionary or stream that holds it. Values are kept as
// stored: a reference is a node of its own, `Resolve` follows it.
//
// Ownership: a node made by a `New...` function belongs to its maker until it is stored in a container or given to a
// document. From then on the document keeps it, also after it was taken out of its container again, so that undo can
// put it back; all nodes of a document go when the document closes, and no handle goes before. Every change marks the
// indirect object that holds the node as changed; saving writes changed objects and leaves the others as they were
// read.
#pragma once

#include <cstdint>
#include <memory>
#include <memory_resource>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/pdf/name.h"
#include "platform/interface/types.h"

namespace host {
class ObjectStore;
struct StreamData;
}  // namespace host

struct QPD_Object {
  PDFObjectType type : 8;

 private:
  /// True once a document keeps the node.
  bool kept_ : 8 = false;
  /// True once somebody outside the host has it.
  bool given_ : 8 = false;

 public:
  /// The object number; 0 for a direct object.
  uint32_t number = 0;
  /// The array, dictionary or stream that holds a direct object; null for an indirect or a new one.
  QPD_Object* container = nullptr;

  QPD_Object(const QPD_Object&) = delete;
  QPD_Object& operator=(const QPD_Object&) = delete;

  /// The target of a reference, the object itself otherwise. A reference to nothing gives null, and so does a null
  /// object.
  QPD_Object* Resolve();

  // The object, references followed, as one kind; null when it is another. A stream answers `Dictionary` with its
  // stream dictionary.
  QPD_Dictionary* Dictionary();
  QPD_Array* Array();
  QPD_Stream* Stream();

  // These give values with references followed; neutral ones for other kinds.
  bool Boolean(bool otherwise = false);
  double Number(double otherwise = 0);
  int Integer(int otherwise = 0);
  /// Bytes of a string or name, with a NUL behind them.
  std::string_view Bytes();
  /// Text of a string or stream (PDF text) or name (UTF-8).
  std::u16string Text();
  bool IsName(std::string_view name);

  /// The number of the object that a reference names, whether it exists or not; 0 for other kinds.
  uint32_t Target() const;
  /// True for a number written as an integer, unlike 3.0.
  bool IsInteger();

  // These change the value in place, and do nothing for other kinds. References are not followed.
  void SetNumber(double value);
  void SetBytes(std::string_view bytes);

  /// The document that keeps the object; null for a new one.
  QPD_Document* Document() const { return kept_ ? document_ : nullptr; }

  /// Notes that the object goes out as a handle, which lasts as long as the document.
  void Give() { given_ = true; }
  bool IsGiven() const { return given_; }

  /// Makes a direct copy, which the caller owns. Content below is copied, references stay references.
  QPD_Object* Clone();

 protected:
  explicit QPD_Object(PDFObjectType type) : type(type) {}
  ~QPD_Object() = default;

  /// Tells the document that the object has changed.
  void Touch();
  /// The node to store for a value that is put into this array or dictionary.
  QPD_Object* Take(QPD_Object* value);
  /// The table with the names of this object.
  host::NameTable& Names();

 private:
  friend class host::ObjectStore;
  /// The document in which references are looked up. New references have one, too.
  QPD_Document* document_ = nullptr;
};

namespace host {

// These make direct objects, which the caller owns until they are stored.
QPD_Object* NewNull();
QPD_Object* NewBoolean(bool value);
QPD_Object* NewInteger(int64_t value);
/// Makes a number. A whole one is written as an integer.
QPD_Object* NewNumber(double value);
QPD_Object* NewString(std::string_view bytes);
/// Makes a PDF text string: in PDFDocEncoding when it can hold the text, else in UTF-16BE with its mark.
QPD_Object* NewText(std::u16string_view text);
QPD_Object* NewName(std::string_view name);
QPD_Object* NewReference(QPD_Document* document, uint32_t number);
QPD_Array* NewArray();
QPD_Dictionary* NewDictionary();
/// Makes a stream. The data must be as the "Filter" of the dictionary says. Without one it is compressed when the
/// document is written.
QPD_Stream* NewStream(std::string data, QPD_Dictionary* dictionary = nullptr);

/// Frees an object that was never stored. Does nothing for null and for one that a document keeps.
void Release(QPD_Object* object);

}  // namespace host

struct QPD_Array : QPD_Object {
  int Count() const { return static_cast<int>(elements_.size()); }
  /// The element as stored; null out of range.
  QPD_Object* At(int index) const;
  /// The element with references followed; null when it leads nowhere.
  QPD_Object* Value(int index) const;

  // Appends the value, which the array takes. An indirect one is stored as a reference to it, one that something else
  // holds as a copy.
  void Add(QPD_Object* value) { InsertAt(Count(), value); }
  /// Inserts a value; an index beyond the end appends it.
  void InsertAt(int index, QPD_Object* value);
  void SetAt(int index, QPD_Object* value);
  /// Takes the element out; its node stays valid, and belongs to the caller when no document keeps it. Null out of
  /// range.
  QPD_Object* RemoveAt(int index);

  const std::pmr::vector<QPD_Object*>& Elements() const { return elements_; }

 private:
  friend class host::ObjectStore;
  explicit QPD_Array(std::pmr::memory_resource* memory) : QPD_Object(kPDFArray), elements_(memory) {}
  std::pmr::vector<QPD_Object*> elements_;
};

struct QPD_Dictionary : QPD_Object {
  struct Entry {
    host::Name key;
    QPD_Object* value;
  };

  int Count() const { return static_cast<int>(entries_.size()); }
  bool Has(std::string_view key) const { return Get(key) != nullptr; }
  /// The value as stored; null when absent. Keys are without slash.
  QPD_Object* Get(std::string_view key) const;
  /// The value with references followed; null when it leads nowhere.
  QPD_Object* Value(std::string_view key) const;

  // These give values of one kind, with references followed; neutral ones for other kinds.
  QPD_Dictionary* GetDictionary(std::string_view key) const;
  QPD_Array* GetArray(std::string_view key) const;
  QPD_Stream* GetStream(std::string_view key) const;
  int GetInteger(std::string_view key, int otherwise = 0) const;
  double GetNumber(std::string_view key, double otherwise = 0) const;
  bool GetBoolean(std::string_view key, bool otherwise = false) const;
  std::string_view GetBytes(std::string_view key) const;
  std::u16string GetText(std::string_view key) const;
  bool IsName(std::string_view key, std::string_view name) const;
  /// Four numbers as written; all zero when missing.
  FloatRect GetRect(std::string_view key) const;

  /// Stores the value, which the dictionary takes: an indirect one as a reference to it, one that something else holds
  /// as a copy. The old value stays valid as long as its document.
  void Set(std::string_view key, QPD_Object* value);
  /// Takes the entry out, as `RemoveAt` does for an array. Null when absent.
  QPD_Object* Remove(std::string_view key);

  /// The entries, ordered by key.
  const std::pmr::vector<Entry>& Entries() const { return entries_; }

 private:
  friend class host::ObjectStore;
  explicit QPD_Dictionary(std::pmr::memory_resource* memory) : QPD_Object(kPDFDictionary), entries_(memory) {}
  std::pmr::vector<Entry>::const_iterator Find(std::string_view key) const;
  std::pmr::vector<Entry> entries_;
};

struct QPD_Stream : QPD_Object {
  /// The stream dictionary, always the same one. Its container is the stream.
  QPD_Dictionary* Dict() const { return dictionary_; }

  /// The data with all filters undone. `decoded` tells whether this was possible. Data with an unknown filter or one
  /// for pictures gives nothing; from damaged data comes what could be read.
  std::string Decoded(bool* decoded = nullptr);
  /// The data as stored, only decryption undone.
  std::string Raw();
  /// Replaces the data; it is compressed when the document is written.
  void SetData(std::string data);
  /// Replaces the data by bytes that are as the "Filter" of the dictionary says.
  void SetRaw(std::string data);
  /// Takes the data from the file, which the stream owns from now on, until the document is written.
  void SetFile(std::unique_ptr<QS_FileStream> file);
  /// Compresses new data that has no filter. Metadata stays readable.
  void Compress();
  /// Hands over data that the document's file does not have yet. Nothing when the file has all.
  std::optional<std::string> TakeNewData();

 private:
  friend class host::ObjectStore;
  explicit QPD_Stream(QPD_Dictionary* dictionary);
  ~QPD_Stream();
  void Replace(host::StreamData data);
  QPD_Dictionary* dictionary_;
  /// Data that the file does not have yet; null for data of the file.
  std::unique_ptr<host::StreamData> data_;
};
