#include "platform/host/content/content_mark.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/pdf/object.h"

using namespace host;

namespace {

int ReadMcid(const ContentLexer& lexer, const Token& dictionary) {
  ContentLexer inside = lexer.InsideOf(dictionary);
  for (Token key = inside.NextToken(); key.kind != Token::kEnd; key = inside.NextToken()) {
    if (key.kind != Token::kName) continue;
    const Token value = inside.NextToken();
    if (value.kind == Token::kNumber && inside.Text(key) == "/MCID") return static_cast<int>(value.number);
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
void Assign(QPD_Dictionary* to, const QPD_Dictionary& from) {
  std::vector<std::string> old;
  for (const QPD_Dictionary::Entry& entry : to->Entries()) old.emplace_back(entry.key);
  for (const std::string& key : old) to->Remove(key);
  for (const QPD_Dictionary::Entry& entry : from.Entries()) to->Set(entry.key, entry.value->Clone());
}

}  // namespace

QPD_ContentMarkItem::QPD_ContentMarkItem(std::string tag) : tag(std::move(tag)) {}

QPD_ContentMarkItem::QPD_ContentMarkItem(const ContentLexer& lexer, const std::shared_ptr<const std::string>& content,
                                         QPD_Dictionary* resources) {
  const std::vector<Token>& operands = lexer.Operands();
  const bool hasProperties = lexer.Code() == Operator::kBeginMarkWithProperties && operands.size() >= 2;
  if (!operands.empty()) tag = lexer.NameOf(hasProperties ? operands[operands.size() - 2] : operands.back());
  if (!hasProperties) return;
  const Token& properties = operands.back();
  if (properties.kind == Token::kName) {
    parameters_ = kNamed;
    name_ = lexer.NameOf(properties);
    QPD_Dictionary* lists = resources ? resources->GetDictionary("Properties") : nullptr;
    dictionary_ = lists ? lists->GetDictionary(name_) : nullptr;
  } else if (properties.kind == Token::kDictionary) {
    parameters_ = kInline;
    source_ = {content, properties.begin, properties.end};
    readMcid_ = ReadMcid(lexer, properties);
  }
}

QPD_ContentMarkItem::~QPD_ContentMarkItem() { DropDictionary(); }

void QPD_ContentMarkItem::DropDictionary() {
  if (parameters_ == kInline || isSnapshot_) Release(dictionary_);
  dictionary_ = nullptr;
}

QPD_Dictionary* QPD_ContentMarkItem::Properties() const {
  if (!dictionary_ && !source_.IsEmpty()) {
    ContentLexer lexer(source_.View());
    QPD_Object* object = ReadObject(lexer, lexer.NextToken());
    dictionary_ = object ? object->Dictionary() : nullptr;
    readHash_ = HashOf(dictionary_);
  }
  return dictionary_;
}

int QPD_ContentMarkItem::Mcid() const {
  if (!dictionary_) return readMcid_;
  QPD_Object* mcid = dictionary_->Value("MCID");
  return mcid && mcid->type == kPDFNumber ? mcid->Integer(-1) : -1;
}

void QPD_ContentMarkItem::SetProperties(QPD_Dictionary* properties) {
  QPD_Object* copy = properties ? properties->Clone() : nullptr;
  DropDictionary();
  dictionary_ = copy ? copy->Dictionary() : nullptr;
  parameters_ = dictionary_ ? kInline : kNone;
  source_ = {};
  readMcid_ = -1;
}

bool QPD_ContentMarkItem::ReplacesText() const {
  constexpr std::string_view kKey = "ActualText";
  return dictionary_ ? dictionary_->Has(kKey) : source_.View().find(kKey) != std::string_view::npos;
}

bool QPD_ContentMarkItem::HasReferences() const {
  return parameters_ == kInline && dictionary_ && host::HasReferences(dictionary_);
}

void QPD_ContentMarkItem::KeepInResources(std::string name) {
  parameters_ = kNamed;
  name_ = std::move(name);
  source_ = {};
}

bool QPD_ContentMarkItem::IsAsRead() const {
  return !source_.IsEmpty() && (!dictionary_ || HashOf(dictionary_) == readHash_);
}

std::shared_ptr<QPD_ContentMarkItem> QPD_ContentMarkItem::Duplicate(bool isSnapshot) const {
  auto copy = std::make_shared<QPD_ContentMarkItem>(tag);
  copy->isSnapshot_ = isSnapshot;
  copy->parameters_ = parameters_;
  copy->name_ = name_;
  if (IsAsRead()) {
    copy->source_ = source_;
    copy->readMcid_ = readMcid_;
  } else if (parameters_ == kNamed && !isSnapshot) {
    copy->dictionary_ = isSnapshot_ ? list_ : dictionary_;
  } else if (dictionary_) {
    copy->dictionary_ = dictionary_->Clone()->Dictionary();
    copy->list_ = dictionary_;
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
  if (!original) {
    original = Duplicate(false);
    original->snapshot_ = shared_from_this();
    original_ = original;
    return original;
  }
  original->Take(*this);
  return original;
}

void QPD_ContentMarkItem::Take(const QPD_ContentMarkItem& other) {
  if (HasSameContent(other)) return;
  tag = other.tag;
  if (other.parameters_ != kNamed) {
    SetProperties(other.Properties());
    return;
  }
  DropDictionary();
  parameters_ = kNamed;
  name_ = other.name_;
  source_ = {};
  dictionary_ = other.isSnapshot_ ? other.list_ : other.dictionary_;
  // The list itself may have been edited since the snapshot.
  if (other.isSnapshot_ && dictionary_ && SpellingOf(dictionary_) != SpellingOf(other.dictionary_))
    Assign(dictionary_, *other.dictionary_);
}

uint64_t QPD_ContentMarkItem::Fingerprint() const {
  uint64_t fingerprint = std::hash<std::string>()(tag);
  if (parameters_ == kNamed) fingerprint += reinterpret_cast<uintptr_t>(dictionary_);
  if (parameters_ == kInline && !IsAsRead()) fingerprint += HashOf(dictionary_);
  return fingerprint;
}

void QPD_ContentMarkItem::AppendOperator(std::string* out) const {
  AppendName(out, tag);
  if (parameters_ == kNone) return AppendWord(out, "BMC");
  if (parameters_ == kNamed) {
    AppendName(out, name_);
  } else if (IsAsRead()) {
    *out += source_.View();
  } else {
    AppendObject(out, dictionary_);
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

bool HaveSameContent(const MarkList& a, const MarkList& b) {
  if (!a || !b) return a == b;
  return std::equal(a->begin(), a->end(), b->begin(), b->end(),
                    [](const MarkItem& one, const MarkItem& other) { return one->HasSameContent(*other); });
}

}  // namespace host
