/*
 * Keeps the objects that a content stream paints in an ordered list and writes them back once the
 * list has changed. Read fills the list from Load; edits go through Place and Unplace, which keep
 * an object's holder, its position and the list's revision in step, and Arrange can also give
 * objects their former positions back. Positions are found in an ascending table that only grows,
 * while the index an object remembers is a mere hint that IndexOf corrects. Fingerprints taken at
 * reading and at writing tell Write whether there is anything to do and whether the bytes that
 * were read will serve.
 */
#include "platform/host/content/page_object_holder.h"

#include <algorithm>
#include <functional>
#include <string>
#include <utility>

#include "platform/host/content/content_reader.h"
#include "platform/host/content/content_writer.h"
#include "platform/host/content/cut_texts.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdf/change_log.h"
#include "platform/host/pdf/document.h"

using namespace host;

// written_ is declared after objects_, so Fingerprint walks a vector that is already constructed
// and gives 1 for the empty list. A new list thus counts as unchanged, while read_ is still 0 and
// IsAsRead answers false.
QPD_PageObjectHolder::QPD_PageObjectHolder(QPD_Document* document, QPD_Dictionary* dictionary, QPD_Page* page)
    : document_(document), dictionary_(dictionary), page_(page), written_(Fingerprint()) {}

QPD_PageObjectHolder::~QPD_PageObjectHolder() = default;

// A list without a page is taken to be a QPD_Form, so only that class may be built with a null
// page if this is called on it.
QPD_Form* QPD_PageObjectHolder::Form() { return IsPage() ? nullptr : static_cast<QPD_Form*>(this); }

QPD_Dictionary* QPD_PageObjectHolder::Resources() const {
  QPD_Object* resources = document_ && dictionary_ ? document_->PageEntry(dictionary_, "Resources") : nullptr;
  return resources ? resources->Dictionary() : nullptr;
}

std::string QPD_PageObjectHolder::Load(bool*) { return {}; }
void QPD_PageObjectHolder::Store(std::string) {}

// Unplaces the old objects from the back, so that no erase has to shift others. They stay in
// owned_, which keeps their handles valid.
void QPD_PageObjectHolder::Read() {
  while (!objects_.empty()) Unplace(Count() - 1);
  Budget& objects = document_->Part<PageContents>().Objects();
  const int64_t most = objects.For(dictionary_);
  // With no budget left for this dictionary the stream is not even loaded. The list then stays
  // empty and isWhole_ becomes false below, so that Write cannot replace the stream with nothing.
  ContentReader reader(document_, Resources(), most > 0 ? Load(&isWhole_) : std::string(), most);
  readForms_.clear();
  for (std::unique_ptr<QPD_PageObject>& object : reader.Read()) {
    if (object->Type() == kPageObjectForm) readForms_.push_back(static_cast<FormObject*>(object.get()));
    Place(object.get(), Count());
    if (object->marks && (readMarks_.empty() || readMarks_.back() != object->marks))
      readMarks_.push_back(OwnMarks(object->marks));
    // Set before the list takes the pointer, so that a later TakeOver does not wrap the same
    // object in a second unique_ptr.
    object->isOwned_ = true;
    owned_.push_back(std::move(object));
  }
  isWhole_ &= most > 0 && reader.IsWhole();
  content_ = reader.Content();
  weight_ = reader.Weight();
  objects.Note(dictionary_, Count());
  // List and stream agree at this point, so IsChanged is false and IsAsRead is true until an edit.
  read_ = written_ = Fingerprint();
  stored_ = std::hash<std::string>()(*content_.bytes);
}

void QPD_PageObjectHolder::ForgetTexts() {
  for (const std::unique_ptr<QPD_PageObject>& object : owned_)
    if (object->Type() == kPageObjectText) static_cast<TextObject&>(*object).ForgetEntries();
}

// Pairs the forms by their order of reading. Forms beyond the end of the other list are given
// null.
void QPD_PageObjectHolder::ShareForms(const QPD_PageObjectHolder& other) {
  for (size_t i = 0; i < readForms_.size(); ++i)
    readForms_[i]->Share(i < other.readForms_.size() ? other.readForms_[i] : nullptr);
}

// Compares hashes only, so that an unchanged stream keeps its objects and their positions. Read
// would give new ones to all.
void QPD_PageObjectHolder::ReadIfReplaced() {
  bool isWhole = true;
  if (std::hash<std::string>()(Load(&isWhole)) != stored_) Read();
}

QPD_PageObject* QPD_PageObjectHolder::At(int index) const {
  return index >= 0 && index < Count() ? objects_[index] : nullptr;
}

// Searches outwards from the remembered index and stores what it finds. An object remembered at 7
// before which two were removed is found at 5, when way is 2. Beyond kNear the whole list is
// numbered anew, which also mends the hints of the others.
int QPD_PageObjectHolder::IndexOf(const QPD_PageObject* object) const {
  if (!object || object->holder != this) return -1;
  // How far from its remembered index an object is searched first. Edits make these indexes wrong, but after a few
  // edits the object is still near by.
  constexpr int kNear = 50;
  for (int way = 0; way <= kNear; ++way) {
    if (At(object->index_ - way) == object) return object->index_ -= way;
    if (At(object->index_ + way) == object) return object->index_ += way;
  }
  for (int i = 0; i < Count(); ++i) objects_[i]->index_ = i;
  return object->index_;
}

// Binary search, which relies on positions_ being ascending. Place keeps it so by appending ever
// larger numbers.
const QPD_PageObjectHolder::Position* QPD_PageObjectHolder::Find(uint64_t position) const {
  const auto found = std::lower_bound(positions_.begin(), positions_.end(), position,
                                      [](const Position& entry, uint64_t number) { return entry.number < number; });
  return found != positions_.end() && found->number == position ? &*found : nullptr;
}

// Entries outlive the stay of their object, so an entry alone proves nothing. After a Move the old
// number still leads to the object, but the object carries its new position and the old one
// answers null.
QPD_PageObject* QPD_PageObjectHolder::AtPosition(uint64_t position) const {
  const Position* entry = Find(position);
  return entry && entry->object->position == position && entry->object->holder == this ? entry->object : nullptr;
}

int QPD_PageObjectHolder::IndexAt(uint64_t position) const { return IndexOf(AtPosition(position)); }

uint64_t QPD_PageObjectHolder::FirstPosition() const { return objects_.empty() ? 0 : objects_.front()->position; }
uint64_t QPD_PageObjectHolder::LastPosition() const { return objects_.empty() ? 0 : objects_.back()->position; }

uint64_t QPD_PageObjectHolder::Next(uint64_t position) const {
  const int index = IndexAt(position);
  // Without the check an unknown position, index -1, would answer the first object. Previous needs
  // no such check, since At gives null for -1 and -2 alike.
  const QPD_PageObject* next = index < 0 ? nullptr : At(index + 1);
  return next ? next->position : 0;
}

uint64_t QPD_PageObjectHolder::Previous(uint64_t position) const {
  const QPD_PageObject* previous = At(IndexAt(position) - 1);
  return previous ? previous->position : 0;
}

bool QPD_PageObjectHolder::Paints(const QPD_PageObjectHolder* list) {
  bool paints = false;
  ForAllLists(this, [&](QPD_PageObjectHolder* painted) { paints |= painted == list; });
  return paints;
}

// The index must lie between 0 and Count(). Objects behind it keep their old index_, which IndexOf
// corrects when asked.
void QPD_PageObjectHolder::Place(QPD_PageObject* object, int index) {
  NoteChange();
  object->holder = this;
  object->isMeasured_ = false;
  object->position = QPD_PageObject::NextNumber();
  object->index_ = index;
  positions_.push_back({object->position, object});
  objects_.insert(objects_.begin() + index, object);
}

// Clears holder and position but keeps the entry in positions_, by which Arrange can later bring
// the object back to the same number.
void QPD_PageObjectHolder::Unplace(int index) {
  NoteChange();
  objects_[index]->holder = nullptr;
  objects_[index]->position = 0;
  objects_.erase(objects_.begin() + index);
}

uint64_t QPD_PageObjectHolder::Insert(uint64_t after, QPD_PageObject* object) {
  const int anchor = IndexAt(after);
  // Position 0 is never given, so its anchor is -1 and the object goes to index 0. Any other
  // anchor that is not found is refused.
  if (!object || object->holder || (after && anchor < 0)) return 0;
  // A form that paints this list, directly or through other forms, would paint itself without end.
  if (const auto* form = AsForm(object); form && form->Form() && form->Form()->Paints(this)) return 0;
  object->marks = OwnMarks(object->marks);
  Place(object, anchor + 1);
  TakeOver(object);
  return object->position;
}

void QPD_PageObjectHolder::TakeOver(QPD_PageObject* object) {
  if (!object->isOwned_) owned_.emplace_back(object);
  object->isOwned_ = true;
}

std::vector<ListedObject> QPD_PageObjectHolder::Listed() const {
  std::vector<ListedObject> objects;
  objects.reserve(objects_.size());
  for (QPD_PageObject* object : objects_) objects.push_back({object, object->marks, object->position});
  return objects;
}

void QPD_PageObjectHolder::Arrange(const std::vector<ListedObject>& objects) {
  // Noted here because an empty list whose entries are all known runs through neither Unplace nor
  // Place.
  NoteChange();
  while (!objects_.empty()) Unplace(Count() - 1);
  for (const ListedObject& entry : objects) {
    QPD_PageObject* object = entry.object;
    object->marks = OwnMarks(entry.marks);
    const Position* known = Find(entry.position);
    // The position comes from the entry, since Unplace has set the object's own to 0. A number
    // that this list never gave to this object cannot be restored, so the object gets a new one.
    if (!known || known->object != object) {
      Place(object, Count());
      TakeOver(object);
      continue;
    }
    object->holder = this;
    object->position = entry.position;
    object->index_ = Count();
    objects_.push_back(object);
  }
}

uint64_t QPD_PageObjectHolder::Move(uint64_t position, uint64_t after) {
  const int from = IndexAt(position);
  int anchor = IndexAt(after);
  if (from < 0 || (after && anchor < 0)) return 0;
  if (position == after) return position;
  QPD_PageObject* object = objects_[from];
  Unplace(from);
  // Unplace has shifted what stood behind the object. In A B C D, moving A behind C has from 0 and
  // anchor 2; C now stands at 1, so index 2 gives B C A D. Moving D behind A has from 3 and anchor
  // 0, and index 1 gives A D B C.
  Place(object, anchor < from ? anchor + 1 : anchor);
  return object->position;
}

void QPD_PageObjectHolder::Remove(uint64_t position) {
  if (const int index = IndexAt(position); index >= 0) Unplace(index);
}

// Answers the given list itself when no item had to change, so that objects which shared one list
// go on sharing it. An empty list becomes null, the one form of having no marks.
MarkList QPD_PageObjectHolder::OwnMarks(MarkList marks) const {
  if (!marks || marks->empty()) return nullptr;
  MarkItems own;
  for (const MarkItem& item : *marks) own.push_back(item->ForList(number_));
  return own == *marks ? marks : std::make_shared<const MarkItems>(std::move(own));
}

void QPD_PageObjectHolder::SetMarks(QPD_PageObject* object, MarkList marks) {
  NoteChange();
  object->marks = OwnMarks(std::move(marks));
  const int index = IndexOf(object);
  // An object outside this list still gets its marks, but has no neighbours to join.
  if (index < 0) return;
  for (const QPD_PageObject* neighbour : {At(index - 1), At(index + 1)})
    if (neighbour) JoinSequences(object, *neighbour);
}

// Joins the sequences of neighbours that have the same MCID. Undo puts marks back object by object, so that a sequence
// would otherwise come back in pieces.
void QPD_PageObjectHolder::JoinSequences(QPD_PageObject* object, const QPD_PageObject& neighbour) {
  if (!object->marks || !neighbour.marks || object->marks == neighbour.marks) return;
  for (size_t i = 0; i < object->marks->size(); ++i) {
    const MarkItem item = (*object->marks)[i];
    const int mcid = item->Mcid();
    if (mcid < 0) continue;
    for (const MarkItem& other : *neighbour.marks) {
      if (other == item || other->Mcid() != mcid) continue;
      other->Take(*item);
      // Mark lists are shared between objects, so the exchange is made in a copy and the others
      // keep theirs.
      auto joined = std::make_shared<MarkItems>(*object->marks);
      (*joined)[i] = other;
      object->marks = std::move(joined);
      break;
    }
  }
}

void QPD_PageObjectHolder::RemoveMark(MarkItem item) {
  NoteChange();
  MarkList before;
  MarkList after;
  for (QPD_PageObject* object : objects_) {
    if (!object->marks || std::find(object->marks->begin(), object->marks->end(), item) == object->marks->end())
      continue;
    // Neighbours that share a mark list get the same shortened list rather than one each. Holding
    // the old list in before also keeps its address from being reused while it is compared.
    if (object->marks != before) {
      before = object->marks;
      auto rest = std::make_shared<MarkItems>(*before);
      std::erase(*rest, item);
      after = rest->empty() ? nullptr : std::move(rest);
    }
    object->marks = after;
  }
}

// Mixes in order, so that swapping two objects changes the sum. The address of each mark item goes
// in too: an equal sequence that is another object counts as a change.
uint64_t QPD_PageObjectHolder::Fingerprint() const {
  uint64_t fingerprint = 1;
  const auto add = [](uint64_t sum, uint64_t value) { return (sum ^ value) * 0x9E3779B97F4A7C15 + (sum >> 29); };
  MarkList marks;
  uint64_t ofMarks = 0;
  for (const QPD_PageObject* object : objects_) {
    // Runs of objects that share a mark list have its sum worked out once.
    if (object->marks != marks) {
      marks = object->marks;
      ofMarks = 0;
      if (marks)
        for (const MarkItem& item : *marks)
          ofMarks = add(add(ofMarks, reinterpret_cast<uintptr_t>(item.get())), item->Fingerprint());
    }
    fingerprint = add(add(fingerprint, object->Look()), ofMarks);
  }
  return fingerprint;
}

void QPD_PageObjectHolder::Write() {
  if (!isWhole_ || !IsChanged()) return;
  // Undo takes the list back, and the stream then follows it. So the stream itself is not recorded.
  const ChangeLog::Pause pause(document_);
  Replace(IsAsRead() ? *content_.bytes : ContentWriter(this, CutTexts(*this, content_)).Write());
}

void QPD_PageObjectHolder::Regenerate(bool anew) {
  if (!isWhole_) return;
  const ChangeLog::Pause pause(document_);
  // With anew the writer gets an empty ReadContent, so nothing of the former stream is at hand to
  // be reused.
  Replace(ContentWriter(this, anew ? ReadContent() : CutTexts(*this, content_)).Write());
}

void QPD_PageObjectHolder::Replace(std::string content) {
  // Properties may have been edited through their dictionary.
  NoteChange();
  // The hash has to be taken before the string is moved into Store. It lets ReadIfReplaced
  // recognise the list's own writing.
  stored_ = std::hash<std::string>()(content);
  Store(std::move(content));
  written_ = Fingerprint();
}
