#include "platform/host/pdf/value_reader.h"

#include <algorithm>
#include <charconv>

#include "platform/host/pdf/syntax.h"
#include "platform/host/pdf/values.h"

namespace host {
namespace {

constexpr int kDeepest = 100;
/// The most digits of an integer that is read here. Longer ones are not exact as they are kept.
constexpr size_t kLongestInteger = 15;
constexpr size_t kLongestReal = sizeof(NumberObject::written) - 1;

template <typename Number>
bool Parse(std::string_view text, Number* number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), *number);
  return error == std::errc() && end == text.data() + text.size();
}

}  // namespace

QPD_Object* ValueReader::Read() {
  elements_.clear();
  entries_.clear();
  return ReadValue(0);
}

bool ValueReader::ReadInteger(uint32_t* number) {
  SkipSpace();
  return Parse(TakeRegular(), number);
}

bool ValueReader::ReadWord(std::string_view word) {
  SkipSpace();
  return TakeRegular() == word;
}

void ValueReader::SkipSpace() {
  while (at_ < text_.size() && IsSpace(text_[at_])) ++at_;
}

std::string_view ValueReader::TakeRegular() {
  const size_t begin = at_;
  while (at_ < text_.size() && IsRegular(text_[at_])) ++at_;
  return text_.substr(begin, at_ - begin);
}

QPD_Object* ValueReader::ReadValue(int depth) {
  SkipSpace();
  if (depth > kDeepest || at_ >= text_.size()) return nullptr;
  if (Take("/")) {
    Name name;
    return ReadName(&name) ? store_.Make<NameObject>(name) : nullptr;
  }
  if (Take("<<")) return ReadDictionary(depth);
  if (Take("[")) return ReadArray(depth);
  if (Take("(")) return ReadString();
  if (Take("<")) return ReadHexString();
  const char next = Next();
  return IsDigit(next) || next == '-' || next == '.' ? ReadNumber() : ReadNamedValue();
}

// The parts of a container gather behind those of the containers around it, until their number is known.

QPD_Object* ValueReader::ReadArray(int depth) {
  const size_t begin = elements_.size();
  for (SkipSpace(); !Take("]"); SkipSpace()) {
    QPD_Object* element = ReadValue(depth + 1);
    if (!element) return nullptr;
    elements_.push_back(element);
  }
  QPD_Array* array = store_.MakeArray(elements_.size() - begin);
  for (size_t i = begin; i < elements_.size(); ++i) ObjectStore::Append(array, elements_[i]);
  elements_.resize(begin);
  return array;
}

QPD_Object* ValueReader::ReadDictionary(int depth) {
  const size_t begin = entries_.size();
  for (SkipSpace(); !Take(">>"); SkipSpace()) {
    Name key;
    if (!Take("/") || !ReadName(&key)) return nullptr;
    QPD_Object* value = ReadValue(depth + 1);
    if (!value) return nullptr;
    entries_.push_back({key, value});
  }
  const auto before = [](const QPD_Dictionary::Entry& a, const QPD_Dictionary::Entry& b) {
    return std::string_view(a.key) < std::string_view(b.key);
  };
  std::sort(entries_.begin() + begin, entries_.end(), before);
  QPD_Dictionary* dictionary = store_.MakeDictionary(entries_.size() - begin);
  for (size_t i = begin; i < entries_.size(); ++i) {
    const bool isRepeated = i > begin && !before(entries_[i - 1], entries_[i]);
    if (isRepeated) return nullptr;
    ObjectStore::Append(dictionary, entries_[i].key, entries_[i].value);
  }
  entries_.erase(entries_.begin() + begin, entries_.end());
  return dictionary;
}

bool ValueReader::ReadName(Name* name) {
  const std::string_view text = TakeRegular();
  const size_t escapes = std::count(text.begin(), text.end(), '#');
  if (escapes == 0) {
    *name = store_.Names().Intern(text);
    return true;
  }
  // Left to qpdf when an escape is not sound: each sound one makes one byte of three.
  const std::string bytes = UnescapeName(text);
  if (bytes.size() + 2 * escapes != text.size() || bytes.find('\0') != bytes.npos) return false;
  *name = store_.Names().Intern(bytes);
  return true;
}

QPD_Object* ValueReader::ReadNumber() {
  const std::string_view text = TakeRegular();
  const bool isReal = text.find('.') != text.npos;
  if (text.size() > (isReal ? kLongestReal : kLongestInteger)) return nullptr;
  if (text.find_first_not_of("0123456789.", text.starts_with('-')) != text.npos) return nullptr;
  double value = 0;
  if (!Parse(text, &value)) return nullptr;
  if (isReal) return store_.Make<NumberObject>(value, text);

  // Looks for a reference, since "12 0 R" begins like a number.
  uint32_t number = 0;
  const size_t end = at_;
  if (Parse(text, &number)) {
    if (QPD_Object* reference = ReadReference(number)) return reference;
    at_ = end;
  }
  return store_.Make<NumberObject>(value);
}

QPD_Object* ValueReader::ReadReference(uint32_t number) {
  uint32_t generation = 0;
  SkipSpace();
  if (!Parse(TakeRegular(), &generation)) return nullptr;
  if (!ReadWord("R") || number == 0) return nullptr;
  foundStray_ |= number > last_;
  return store_.Make<ReferenceObject>(number > last_ ? 0 : number);
}

QPD_Object* ValueReader::ReadString() {
  const size_t begin = at_;
  bool isEscaped = false;
  for (int open = 1; open > 0; ++at_) {
    if (at_ >= text_.size() || text_[at_] == '\r') return nullptr;
    if (text_[at_] == '\\') {
      isEscaped = true;
      ++at_;
    } else {
      open += (text_[at_] == '(') - (text_[at_] == ')');
    }
  }
  const std::string_view text = text_.substr(begin, at_ - 1 - begin);
  return store_.Make<StringObject>(isEscaped ? UnescapeString(text) : std::string(text), store_.Memory());
}

QPD_Object* ValueReader::ReadHexString() {
  const size_t end = text_.find('>', at_);
  const std::string_view text = text_.substr(at_, end - at_);
  if (end == text_.npos || text.find_first_not_of("0123456789ABCDEFabcdef \n") != text.npos) return nullptr;
  at_ = end + 1;
  return store_.Make<StringObject>(UnescapeHexString(text), store_.Memory());
}

QPD_Object* ValueReader::ReadNamedValue() {
  const std::string_view word = TakeRegular();
  if (word == "true" || word == "false") return store_.Make<BooleanObject>(word == "true");
  return word == "null" ? store_.Make<NullObject>() : nullptr;
}

}  // namespace host
