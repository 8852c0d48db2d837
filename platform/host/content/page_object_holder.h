// The live list of what one content paints: of a page, or of a form XObject.
//
// There is one list for each page and for each place that paints a form, however often it is asked for. Positions name
// objects: they are never 0, never used again, and edits elsewhere in the list leave them alone.
//
// A marked-content sequence belongs to one list. Objects that come from elsewhere get a sequence of this list with the
// same tag and properties, one for all that shared one there.
//
// The list remembers the content that it was read from. Writing always starts from there, so that repeated writing adds
// nothing, and a list that is as it was read gets its content back byte for byte.
#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/content/page_object.h"
#include "platform/host/content/read_content.h"
#include "platform/interface/types.h"

namespace host {

class FormObject;

/// An object as it stands in a list.
struct ListedObject {
  QPD_PageObject* object;
  MarkList marks;
  uint64_t position;
};

}  // namespace host

struct QPD_PageObjectHolder {
  /// Makes an empty list, which no content stream hears of.
  QPD_PageObjectHolder(QPD_Document* document, QPD_Dictionary* dictionary, QPD_Page* page);
  virtual ~QPD_PageObjectHolder();
  QPD_PageObjectHolder(const QPD_PageObjectHolder&) = delete;
  QPD_PageObjectHolder& operator=(const QPD_PageObjectHolder&) = delete;

  QPD_Document* Document() const { return document_; }
  /// The page dictionary or the stream dictionary of the form: what marked-content references name.
  QPD_Dictionary* Dict() const { return dictionary_; }
  /// The resources in force, inherited ones included; null when there are none.
  virtual QPD_Dictionary* Resources() const;
  bool IsPage() const { return page_; }
  /// The page of a page's list, the form of a form's list; null for the other kind.
  QPD_Page* Page() const { return page_; }
  QPD_Form* Form();

  int Count() const { return static_cast<int>(objects_.size()); }
  const std::vector<QPD_PageObject*>& Objects() const { return objects_; }
  /// The object at the index; null out of range.
  QPD_PageObject* At(int index) const;
  /// The index of the object; -1 when it is in another list.
  int IndexOf(const QPD_PageObject* object) const;
  /// The object at the position; null when it was removed or is in another list.
  QPD_PageObject* AtPosition(uint64_t position) const;
  // These positions are 0 behind the last object and before the first.
  uint64_t FirstPosition() const;
  uint64_t LastPosition() const;
  uint64_t Next(uint64_t position) const;
  uint64_t Previous(uint64_t position) const;

  /// Puts a detached object right behind the anchor (0: to the front), takes it over and answers its position. 0 for an
  /// anchor of another list and for a form that would contain itself; the caller then still owns the object.
  uint64_t Insert(uint64_t after, QPD_PageObject* object);
  /// Moves an object of the list to right behind the anchor (0: to the front) and answers its new position; 0 when
  /// object or anchor is not in the list.
  uint64_t Move(uint64_t position, uint64_t after);
  /// Takes the object out; its handle stays valid.
  void Remove(uint64_t position);
  /// Gives the object these sequences. Neighbours whose sequences have the same MCID become one sequence again.
  void SetMarks(QPD_PageObject* object, host::MarkList marks);
  /// Takes a sequence off all its objects.
  void RemoveMark(host::MarkItem item);

  std::vector<host::ListedObject> Listed() const;
  /// Makes these the objects of the list, with these marks. What stood there before comes back to its position, also
  /// after it was taken out; the list takes over new objects.
  void Arrange(const std::vector<host::ListedObject>& objects);

  /// A number that grows when other objects stand here, or in another order, or with other MCIDs.
  uint64_t Revision() const { return std::max(revision_, QPD_ContentMarkItem::LastEdit()); }

  /// A number that is the same whenever the list says the same.
  uint64_t Fingerprint() const;
  /// False when a part of the content stream could not be read: writing would lose it.
  bool CanWrite() const { return isWhole_; }
  /// True when the content stream does not say what the list says.
  bool IsChanged() const { return Fingerprint() != written_; }
  /// True when the list says what it said when it was read, with the very sequences of then.
  bool IsAsRead() const { return Fingerprint() == read_; }
  /// Writes a changed list back into its content stream. Does nothing when it was not changed.
  void Write();
  /// Writes the list whether it was changed or not; with `anew` each object by its own operators alone.
  void Regenerate(bool anew);
  /// Reads the content stream anew. The old objects stay valid, but are in no list any more.
  void Read();
  /// Reads the content stream anew when somebody else has replaced it.
  void ReadIfReplaced();

  /// Frees the memory of the texts until somebody asks for them again.
  void ForgetTexts();

  /// The number of objects with those of all forms below, each as often as it is painted.
  int64_t Weight() const { return weight_; }
  /// True for the list itself and for one that is painted, at any depth, by a form of this list.
  bool Paints(const QPD_PageObjectHolder* list);

 protected:
  /// Notes that the content is that of another dictionary from now on.
  void SetDict(QPD_Dictionary* dictionary) { dictionary_ = dictionary; }
  /// Gives the forms that were just read here the content of those that were read there.
  void ShareForms(const QPD_PageObjectHolder& other);

  /// The bytes of the content stream; `isWhole` answers false when a part of them could not be read.
  virtual std::string Load(bool* isWhole);
  virtual void Store(std::string content);

 private:
  struct Position {
    uint64_t number;
    QPD_PageObject* object;
  };

  void Replace(std::string content);
  int IndexAt(uint64_t position) const;
  const Position* Find(uint64_t position) const;
  void NoteChange() { revision_ = QPD_PageObject::NextNumber(); }
  void Place(QPD_PageObject* object, int index);
  void Unplace(int index);
  void TakeOver(QPD_PageObject* object);
  /// The sequences of this list that stand for those of another one, which an object brings along.
  host::MarkList OwnMarks(host::MarkList marks) const;
  void JoinSequences(QPD_PageObject* object, const QPD_PageObject& neighbour);

  QPD_Document* document_;
  QPD_Dictionary* dictionary_;
  QPD_Page* page_;

  std::vector<QPD_PageObject*> objects_;
  /// Every position ever given, ascending.
  std::vector<Position> positions_;
  std::vector<std::unique_ptr<QPD_PageObject>> owned_;
  /// The marks that were read. They outlive their objects' use of them, so that undo finds the same sequences.
  std::vector<host::MarkList> readMarks_;
  /// The number by which sequences name the list that they belong to.
  const uint64_t number_ = QPD_PageObject::NextNumber();
  uint64_t revision_ = number_;
  std::vector<host::FormObject*> readForms_;
  int64_t weight_ = 0;

  host::ReadContent content_;
  bool isWhole_ = true;
  /// The fingerprints of the list when it was read, and when its content stream was last in step with it.
  uint64_t read_ = 0;
  uint64_t written_ = 0;
  /// Hash of the content stream when it was read or written.
  size_t stored_ = 0;
};
