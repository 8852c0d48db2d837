/*
 * Turns parsed qpdf objects into nodes of the document's store, and nodes back into qpdf objects.
 * Going in, ObjectReader recurses through direct objects and leaves an indirect one below as a
 * reference node. Going out, QpdfMaker recurses likewise and asks its ReferenceMaker for the
 * object behind a number. Names change their spelling at both borders, and a number carries its
 * written text where the double might not give it back. ProtectNumberSigns works on qpdf's own
 * objects and makes no nodes.
 */
#include "platform/host/pdf/object_conversion.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "platform/host/pdf/values.h"

namespace host {
namespace {

/// qpdf spells a number sign that escapes nothing as a zero byte, and writes it as it stands. Some of its versions
/// write every other number sign so too, which makes another name of it. All of them write these three bytes as "#23".
constexpr std::string_view kEscapedNumberSign(
    "\0"
    "23",
    3);

// Puts a plain number sign in place of a zero byte, together with the "23" behind it if there is
// one, and then cuts off the slash. Slash, A, zero byte, 2, 3, B comes out as "A#B"; before other
// text only the zero byte itself is replaced.
std::string FromQpdfName(std::string name) {
  for (size_t at = name.find('\0'); at != name.npos; at = name.find('\0', at))
    name.replace(at, name.compare(at, kEscapedNumberSign.size(), kEscapedNumberSign) ? 1 : kEscapedNumberSign.size(),
                 "#");
  return name.erase(0, 1);
}

// The replacement holds no number sign, so the search can go on from the same place, and a second
// call changes nothing.
std::string EscapeNumberSigns(std::string name) {
  for (size_t at = name.find('#'); at != name.npos; at = name.find('#', at)) name.replace(at, 1, kEscapedNumberSign);
  return name;
}

// from_chars takes no leading plus, so that is cut off first. The value stays 0 when the text
// holds no number or one out of range.
double ParseReal(std::string_view spelling) {
  if (spelling.starts_with('+')) spelling.remove_prefix(1);
  double value = 0;
  std::from_chars(spelling.data(), spelling.data() + spelling.size(), value);
  return value;
}

/// The shortest spelling that a reader with single precision understands as the same number.
std::string SpellReal(double value) {
  // The clamp comes before the cast, since a double beyond the range of float has no defined
  // conversion. The digits are the shortest for the float: 0.1 gives "0.1", while 16777216.5 is
  // rounded to 16777216 and gives "16777216.0".
  constexpr double kLargest = std::numeric_limits<float>::max();
  const auto single = static_cast<float>(std::clamp(value, -kLargest, kLargest));
  char spelling[64];
  const auto end = std::to_chars(spelling, spelling + sizeof spelling, single, std::chars_format::fixed);
  const std::string digits(spelling, end.ptr);
  // Written with a dot, since no reader takes an integer that large.
  return digits.find('.') == digits.npos ? digits + ".0" : digits;
}

/// The only element of an array if it is an integer whose value alone gives it back; null for any other object.
const NumberObject* LoneInteger(QPD_Object* object) {
  const QPD_Array* array = object->type == kPDFArray ? static_cast<QPD_Array*>(object) : nullptr;
  if (!array || array->Count() != 1 || array->At(0)->type != kPDFNumber) return nullptr;
  const auto* number = static_cast<const NumberObject*>(array->At(0));
  // A number with its own text is refused, because two of them can share one double:
  // 9007199254740993 is held as 9007199254740992 plus its digits.
  return number->IsInteger() && !*number->written ? number : nullptr;
}

QPDFObjectHandle NumberToQpdf(const NumberObject* number) {
  // The text wins over the value, so a number goes out with the digits it came in with. Below 9e18
  // the value fits a long long, which ends near 9.22e18; a larger integer goes out as a real.
  constexpr double kLargestInteger = 9e18;
  if (*number->written) return QPDFObjectHandle::newReal(number->written);
  if (number->IsInteger() && std::fabs(number->value) < kLargestInteger)
    return QPDFObjectHandle::newInteger(static_cast<long long>(number->value));
  return QPDFObjectHandle::newReal(SpellReal(number->value));
}

}  // namespace

std::string ToQpdfName(std::string_view name) { return EscapeNumberSigns(std::string("/").append(name)); }

bool ProtectNumberSigns(QPDFObjectHandle& object) {
  // Skipping indirect objects keeps the recursion from running in a circle through references.
  const auto protect = [](QPDFObjectHandle& below) { return !below.isIndirect() && ProtectNumberSigns(below); };
  if (object.isName()) {
    const std::string name = object.getName();
    if (name.find('#') == name.npos) return false;
    // This changes only the caller's handle, so one taken from a container must be stored back.
    // The result true tells the loops below to do that.
    object = QPDFObjectHandle::newName(EscapeNumberSigns(name));
    return true;
  }
  if (object.isArray()) {
    const int count = object.getArrayNItems();
    for (int i = 0; i < count; ++i)
      if (QPDFObjectHandle element = object.getArrayItem(i); protect(element)) object.setArrayItem(i, element);
  } else if (object.isDictionary() || object.isStream()) {
    QPDFObjectHandle dictionary = object.isStream() ? object.getDict() : object;
    // The map is a copy, so keys can be removed from the dictionary during the loop.
    for (auto& [key, value] : dictionary.getDictAsMap()) {
      // The value is handled first, so names deep inside it are respelt whatever the key looks
      // like. A respelt key is another key, hence the old one is removed before the new one is
      // set.
      if (!protect(value) && key.find('#') == key.npos) continue;
      dictionary.removeKey(key);
      dictionary.replaceKey(EscapeNumberSigns(key), value);
    }
  }
  return false;
}

QPD_Object* ObjectReader::Read(QPDFObjectHandle& object) {
  switch (object.getTypeCode()) {
    case ::ot_boolean:
      return store_.Make<BooleanObject>(object.getBoolValue());
    case ::ot_integer: {
      // Up to 2^53 a double holds every integer exactly. Beyond that the digits are kept as text,
      // and NumberToQpdf writes those.
      constexpr long long kLargestExact = 1LL << 53;
      const long long value = object.getIntValue();
      const bool isExact = value <= kLargestExact && value >= -kLargestExact;
      return store_.Make<NumberObject>(static_cast<double>(value), isExact ? std::string() : std::to_string(value));
    }
    case ::ot_real: {
      const std::string spelling = object.getRealValue();
      return store_.Make<NumberObject>(ParseReal(spelling), spelling);
    }
    case ::ot_string:
      return store_.Make<StringObject>(object.getStringValue(), store_.Memory());
    case ::ot_name:
      return store_.Make<NameObject>(store_.Names().Intern(FromQpdfName(object.getName())));
    case ::ot_array:
      return ReadArray(object);
    case ::ot_dictionary:
      return ReadDictionary(object);
    case ::ot_stream: {
      QPDFObjectHandle dictionary = object.getDict();
      return store_.MakeStream(ReadDictionary(dictionary));
    }
    default:
      return store_.Make<NullObject>();
  }
}

// Stopping at indirect objects keeps a read to one object and ends cycles. Read does not ask
// whether its own argument is indirect, so it can be given a numbered object and yields its
// content.
QPD_Object* ObjectReader::ReadBelow(QPDFObjectHandle& object) {
  return object.isIndirect() ? ReadReference(object.getObjGen()) : Read(object);
}

QPD_Object* ObjectReader::ReadReference(const QPDFObjGen& target) {
  const auto number = static_cast<uint32_t>(target.getObj());
  // With a last number of 20, a reference to 25 gets the target 0, which QpdfMaker writes as null.
  // The flag stays set for the reader's whole life.
  const bool stray = number > last_;
  foundStray_ |= stray;
  return store_.Make<ReferenceObject>(stray ? 0 : number);
}

QPD_Dictionary* ObjectReader::ReadDictionary(QPDFObjectHandle& object) {
  const std::map<std::string, QPDFObjectHandle> entries = object.getDictAsMap();
  QPD_Dictionary* dictionary = store_.MakeDictionary(entries.size());
  for (const auto& [key, value] : entries) {
    QPDFObjectHandle below = value;
    ObjectStore::Append(dictionary, store_.Names().Intern(FromQpdfName(key)), ReadBelow(below));
  }
  return dictionary;
}

QPD_Array* ObjectReader::ReadArray(QPDFObjectHandle& object) {
  std::vector<QPDFObjectHandle> elements = object.getArrayAsVector();
  QPD_Array* array = store_.MakeArray(elements.size());
  for (QPDFObjectHandle& element : elements) ObjectStore::Append(array, ReadBelow(element));
  return array;
}

QPDFObjectHandle QpdfMaker::MakeBelow(QPD_Object* object) {
  QPDFObjectHandle* known = nullptr;
  if (object->type == kPDFName) known = &names_[std::string(object->Bytes())];
  if (const NumberObject* integer = LoneInteger(object)) known = &loneIntegers_[integer->value];
  if (!known) return Make(object);
  // The lookup above has put an empty handle into the map for a new key, and the first use fills
  // it. Later containers get a handle to the same qpdf object, so a change made in place would
  // show in all of them.
  if (!known->isInitialized()) *known = Make(object);
  return *known;
}

QPDFObjectHandle QpdfMaker::Make(QPD_Object* object) {
  switch (object->type) {
    case kPDFBoolean:
      return QPDFObjectHandle::newBool(static_cast<BooleanObject*>(object)->value);
    case kPDFNumber:
      return NumberToQpdf(static_cast<NumberObject*>(object));
    case kPDFString:
      return QPDFObjectHandle::newString(std::string(object->Bytes()));
    case kPDFName:
      return QPDFObjectHandle::newName(ToQpdfName(object->Bytes()));
    case kPDFArray: {
      std::vector<QPDFObjectHandle> elements;
      for (QPD_Object* element : static_cast<QPD_Array*>(object)->Elements()) elements.push_back(MakeBelow(element));
      return QPDFObjectHandle::newArray(elements);
    }
    case kPDFDictionary: {
      std::map<std::string, QPDFObjectHandle> entries;
      // If two entries have the same key, emplace keeps the first.
      for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->Entries())
        entries.emplace(ToQpdfName(key), MakeBelow(value));
      return QPDFObjectHandle::newDictionary(entries);
    }
    case kPDFReference: {
      const uint32_t target = static_cast<ReferenceObject*>(object)->target;
      return target ? refer_(target) : QPDFObjectHandle::newNull();
    }
    // A stream gives null here. Within an adopted container that does not arise, as
    // ObjectStore::Settle has put a reference in its place.
    case kPDFStream:
    case kPDFNull:
      break;
  }
  return QPDFObjectHandle::newNull();
}

}  // namespace host
