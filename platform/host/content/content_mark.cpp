/*
 * Holds the tag and properties of marked-content sequences and writes the operators that begin
 * them. Inline properties stay as source bytes until `Properties` parses them into `own_`, and
 * `IsAsRead` tells by a hash whether those bytes still hold. `Snapshot` freezes an item and
 * `Revive` brings its original back to that state, while `ForList` finds or makes the counterpart
 * in another list. Items hold their snapshots and counterparts strongly and are pointed back to
 * weakly through `original_`, so no cycle keeps them alive.
 */
#include "platform/host/content/content_mark.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <utility>

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/page_object.h"
#include "platform/host/pdf/object.h"

using namespace host;

namespace {

// Finds the MCID by tokens alone, without making a dictionary. A nested array or dictionary comes
// as one token, so an MCID inside it does not count.
int ReadMcid(const ContentLexer& lexer, const Token& dictionary) {
  ContentLexer inside = lexer.InsideOf(dictionary);
  for (Token key = inside.NextToken(); key.kind != Token::kEnd; key = inside.NextToken()) {
    if (key.kind != Token::kName) continue;
    const Token value = inside.NextToken();
    // Clamping comes before the cast, which is undefined outside the range of int: 1e12 becomes
    // 2147483647, and -5 becomes -1.
    if (value.kind == Token::kNumber && inside.Text(key) == "/MCID")
      return static_cast<int>(std::clamp<double>(value.number, -1, std::numeric_limits<int>::max()));
  }
  return -1;
}

std::string SpellingOf(QPD_Dictionary* dictionary) {
  std::string spelling;
  AppendObject(&spelling, dictionary);
  return spelling;
}

size_t HashOf(QPD_Dictionary* dictionary) { return std::hash<std::string>()(SpellingOf(dictionary)); }

/// Makes one dictionary equal to the other without giving up its handle.
void Assign(QPD_Dictionary* to, const QPD_Dictionary* from) {
  if (to == from) return;
  // The keys are copied first, since `Remove` changes the entries that the loop would walk
  // through.
  std::vector<std::string> old;
  for (const QPD_Dictionary::Entry& entry : to->Entries()) old.emplace_back(entry.key);
  for (const std::string& key : old) Release(to->Remove(key));
  if (!from) return;
  for (const QPD_Dictionary::Entry& entry : from->Entries()) to->Set(entry.key, entry.value->Clone());
}

}  // namespace

QPD_ContentMarkItem::QPD_ContentMarkItem(std::string tag) : tag(std::move(tag)) {}

// The properties are made as source text, so the item behaves like one that was read: MCID 7 gives
// the 11 bytes `<</MCID 7>>`, and a dictionary follows on demand.
QPD_ContentMarkItem::QPD_ContentMarkItem(std::string tag, int mcid)
    : tag(std::move(tag)), parameters_(kInline), readMcid_(mcid) {
  auto properties = std::make_shared<const std::string>("<</MCID " + std::to_string(mcid) + ">>");
  const auto size = static_cast<uint32_t>(properties->size());
  source_ = {std::move(properties), 0, size};
}

QPD_ContentMarkItem::QPD_ContentMarkItem(std::string tag, std::string name, QPD_Dictionary* list)
    : tag(std::move(tag)), parameters_(kNamed), name_(std::move(name)), list_(list) {}

QPD_ContentMarkItem::QPD_ContentMarkItem(const ContentLexer& lexer, const std::shared_ptr<const std::string>& content,
                                         QPD_Dictionary* resources) {
  const std::vector<Token>& operands = lexer.Operands();
  // Operands count from the end, so extra ones in front are ignored. A BDC with a single operand
  // has it as its tag and gets no properties.
  const bool hasProperties = lexer.Code() == Operator::kBeginMarkWithProperties && operands.size() >= 2;
  if (!operands.empty()) tag = lexer.NameOf(hasProperties ? operands[operands.size() - 2] : operands.back());
  if (!hasProperties) return;
  const Token& properties = operands.back();
  if (properties.kind == Token::kName) {
    parameters_ = kNamed;
    name_ = lexer.NameOf(properties);
    QPD_Dictionary* lists = resources ? resources->GetDictionary("Properties") : nullptr;
    list_ = lists ? lists->GetDictionary(name_) : nullptr;
  } else if (properties.kind == Token::kDictionary) {
    parameters_ = kInline;
    source_ = {content, properties.begin, properties.end};
    readMcid_ = ReadMcid(lexer, properties);
  }
}

QPD_ContentMarkItem::~QPD_ContentMarkItem() { Release(own_); }

QPD_Dictionary* QPD_ContentMarkItem::Properties() const {
  if (parameters_ == kNone) return nullptr;
  // A snapshot of a named list goes on to `own_`, where `Duplicate` has put the entries as they
  // were.
  if (parameters_ == kNamed && !isSnapshot_) return list_;
  if (!own_ && !source_.IsEmpty()) {
    ContentLexer lexer(source_.View());
    QPD_Object* object = ReadObject(lexer, lexer.NextToken());
    own_ = object ? object->Dictionary() : nullptr;
    // The hash is taken before anybody can edit the dictionary. It is that of our own spelling,
    // since the source may have other blanks.
    readHash_ = HashOf(own_);
  }
  return own_;
}

int QPD_ContentMarkItem::Mcid() const {
  if (parameters_ == kInline && !own_) return readMcid_;
  QPD_Object* mcid = Properties() ? Properties()->Value("MCID") : nullptr;
  return mcid && mcid->type == kPDFNumber ? mcid->Integer(-1) : -1;
}

void QPD_ContentMarkItem::SetOwn(const QPD_Dictionary* entries) {
  if (!own_) own_ = NewDictionary();
  Assign(own_, entries);
}

// An item that is in no list yet has `home_` 0, and its edits do not count.
void QPD_ContentMarkItem::NoteEdit() const {
  if (home_) lastEdit_ = QPD_PageObject::NextNumber();
}

void QPD_ContentMarkItem::SetProperties(QPD_Dictionary* properties) {
  NoteEdit();
  // The caller has edited the lent dictionary in place. The source may stay, since `IsAsRead`
  // notices the change by the hash.
  if (properties && properties == own_ && parameters_ == kInline) return;
  parameters_ = properties ? kInline : kNone;
  source_ = {};
  // With null, an existing dictionary is emptied and not released, as somebody may still hold its
  // handle.
  if (properties || own_) SetOwn(properties);
}

bool QPD_ContentMarkItem::ReplacesText() const {
  constexpr std::string_view kKey = "ActualText";
  if (parameters_ == kInline && !own_) return source_.View().find(kKey) != std::string_view::npos;
  return Properties() && Properties()->Has(kKey);
}

bool QPD_ContentMarkItem::HasReferences() const { return parameters_ == kInline && own_ && host::HasReferences(own_); }

void QPD_ContentMarkItem::KeepInResources(std::string name) {
  // This must come before the change to `kNamed`, after which `Properties` would return the old
  // `list_`.
  list_ = Properties();
  // The dictionary now belongs to the resources; clearing `own_` keeps the destructor from
  // releasing it.
  if (list_ == own_) own_ = nullptr;
  parameters_ = kNamed;
  name_ = std::move(name);
}

bool QPD_ContentMarkItem::IsAsRead() const {
  return parameters_ == kInline && !source_.IsEmpty() && (!own_ || HashOf(own_) == readHash_);
}

std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::Duplicate(bool isSnapshot) const {
  auto copy = std::make_shared<QPD_ContentMarkItem>(tag);
  copy->isSnapshot_ = isSnapshot;
  copy->parameters_ = parameters_;
  copy->name_ = name_;
  copy->list_ = list_;
  // A copy of unedited properties shares the source bytes and parses a dictionary of its own when
  // asked.
  if (IsAsRead()) {
    copy->source_ = source_;
    copy->readMcid_ = readMcid_;
  } else if (parameters_ == kInline || isSnapshot) {
    copy->SetOwn(Properties());
  }
  return copy;
}

std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::Copy() const { return Duplicate(false); }

bool QPD_ContentMarkItem::HasSameContent(const QPD_ContentMarkItem& other) const {
  if (tag != other.tag || parameters_ != other.parameters_ || name_ != other.name_) return false;
  if (parameters_ == kNone) return true;
  const bool isSameSource = source_.begin == other.source_.begin && source_.content == other.source_.content;
  if (isSameSource && IsAsRead() && other.IsAsRead()) return true;
  return SpellingOf(Properties()) == SpellingOf(other.Properties());
}

bool QPD_ContentMarkItem::SaysTheSame(const QPD_ContentMarkItem& other) const {
  return tag == other.tag && SpellingOf(Properties()) == SpellingOf(other.Properties());
}

std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::Snapshot() {
  if (isSnapshot_) return shared_from_this();
  if (!snapshot_ || !HasSameContent(*snapshot_)) {
    snapshot_ = Duplicate(true);
    snapshot_->original_ = weak_from_this();
  }
  return snapshot_;
}

std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::Revive() {
  if (!isSnapshot_) return shared_from_this();
  std::shared_ptr<QPD_ContentMarkItem> original = original_.lock();
  // The original is gone, so a new one is made that takes this snapshot as its own. While it
  // lives, reviving again gives the same item.
  if (!original) {
    original = Duplicate(false);
    original->snapshot_ = shared_from_this();
    original_ = original;
    return original;
  }
  original->Take(*this);
  return original;
}

// An item with home 5 that is asked for list 9 makes a copy with home 9 and keeps it in
// `counterparts_`. A second call for 9 returns that copy while both say the same, and the copy
// asked for 5 returns the original.
std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::ForList(uint64_t list) {
  std::shared_ptr<QPD_ContentMarkItem> original = original_.lock();
  // `Revive` returns an item that is no snapshot, so the repeated call passes this line. A
  // snapshot that goes on has a living original, which the access to `counterparts_` below needs.
  if (isSnapshot_ && (!original || !original->home_ || original->home_ == list)) return Revive()->ForList(list);
  if (!isSnapshot_ && !home_) home_ = list;
  if (home_ == list) return shared_from_this();
  if (original && original->home_ == list && SaysTheSame(*original)) return original;

  auto& counterparts = isSnapshot_ ? original->counterparts_ : counterparts_;
  for (const std::shared_ptr<QPD_ContentMarkItem>& known : counterparts)
    if (known->home_ == list && SaysTheSame(*known)) return known;
  std::shared_ptr<QPD_ContentMarkItem> made = Copy();
  // Properties with an MCID are copied: two pages may share a property list, but an MCID counts for one of them.
  if (made->parameters_ == kNamed && made->Mcid() >= 0) made->SetProperties(made->list_);
  // Set after `SetProperties`, so that `NoteEdit` does not take the copying for an edit.
  made->home_ = list;
  made->original_ = isSnapshot_ ? original_ : weak_from_this();
  return counterparts.emplace_back(std::move(made));
}

void QPD_ContentMarkItem::Take(const QPD_ContentMarkItem& other) {
  if (HasSameContent(other)) return;
  NoteEdit();
  tag = other.tag;
  parameters_ = other.parameters_;
  if (parameters_ == kNamed) {
    name_ = other.name_;
    list_ = other.list_;
    // The named list goes back to what it was, since it may have been edited since the snapshot.
    if (list_ && other.isSnapshot_ && SpellingOf(list_) != SpellingOf(other.own_)) Assign(list_, other.own_);
  } else if (parameters_ == kInline) {
    // `Properties` has to come first: it may be what makes the other's dictionary, and only then
    // is the other's `readHash_` set.
    SetOwn(other.Properties());
    source_ = other.source_;
    readHash_ = other.readHash_;
    readMcid_ = other.readMcid_;
  }
}

uint64_t QPD_ContentMarkItem::Fingerprint() const {
  uint64_t fingerprint = std::hash<std::string>()(tag);
  if (parameters_ == kNamed) fingerprint += reinterpret_cast<uintptr_t>(list_);
  // Properties as read add nothing, so the value stays the same when the dictionary is merely
  // made, and returns when an edit is undone.
  if (parameters_ == kInline && !IsAsRead()) fingerprint += HashOf(own_);
  return fingerprint;
}

// With the tag P, a new item with MCID 7 gives `/P<</MCID 7>>BDC`, and a list named MC0 gives
// `/P/MC0 BDC`.
void QPD_ContentMarkItem::AppendOperator(std::string* out) const {
  AppendName(out, tag);
  if (parameters_ == kNone) return AppendWord(out, "BMC");
  if (parameters_ == kNamed) {
    AppendName(out, name_);
  } else if (IsAsRead()) {
    *out += source_.View();
  } else {
    AppendObject(out, own_);
  }
  AppendWord(out, "BDC");
}

namespace host {

int McidOf(const MarkList& marks) {
  if (!marks) return -1;
  for (auto item = marks->rbegin(); item != marks->rend(); ++item)
    if (const int mcid = (*item)->Mcid(); mcid >= 0) return mcid;
  return -1;
}

bool HasTag(const MarkList& marks, std::string_view tag) {
  return marks && std::any_of(marks->begin(), marks->end(), [&](const MarkItem& item) { return item->tag == tag; });
}

MarkItem ReplacementOf(const MarkList& marks) {
  if (!marks) return nullptr;
  const auto item = std::ranges::find_if(*marks, [](const MarkItem& one) { return one->ReplacesText(); });
  return item == marks->end() ? nullptr : *item;
}

bool HaveSameContent(const MarkList& a, const MarkList& b) {
  // A null list equals only another null one, not an empty one.
  if (!a || !b) return a == b;
  return std::equal(a->begin(), a->end(), b->begin(), b->end(),
                    [](const MarkItem& one, const MarkItem& other) { return one->HasSameContent(*other); });
}

}  // namespace host
