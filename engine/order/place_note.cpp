/*
 * Stores in the properties of an artifact's mark where its content stood in the structure, and
 * reads that back. AddTo writes type, path and both neighbours into one dictionary, and
 * PlaceNote::Read rebuilds the struct from it. Both directions share the keys and the order of the
 * numbers, so a change to one needs the same change to the other.
 */
#include "engine/order/place_note.h"

#include <cmath>
#include <tuple>

#include "engine/order/row_note.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

constexpr char kNote[] = "Place", kOwnType[] = "S", kPath[] = "Path", kBefore[] = "Before", kBehind[] = "Behind";

using Neighbour = std::optional<PlaceNote::Neighbour>;

// Packs the neighbour into six numbers: page, left, bottom, right, top, shared. Read picks them by
// index, so their order must stay. Without a neighbour no key is written.
void Write(QPD_Dictionary* note, const char* key, const Neighbour& neighbour) {
  if (!neighbour) return;
  const auto& [page, box, shared] = *neighbour;
  QPD_Array* values = PDFArrayNew();
  for (const float value :
       {static_cast<float>(page), box.left, box.bottom, box.right, box.top, static_cast<float>(shared)})
    PDFArrayAddNumber(values, value);
  PDFDictionarySetDirect(note, key, AsObject(values));
}

Neighbour Read(QPD_Dictionary* note, const char* key, int pathLength) {
  QPD_Array* values = PDFDictionaryGetArray(note, key);
  const auto get = [&](int index) { return PDFArrayGetNumber(values, index); };
  constexpr float kMostPages = 1 << 20;
  // The page is relative and may be negative, so its absolute value is checked, which also keeps
  // the cast to int in range. With a path of 3 types, shared may be 0 to 3; a 4 there, or an array
  // of 5 numbers, drops the neighbour.
  const bool isSound =
      PDFArrayGetCount(values) == 6 && std::abs(get(0)) < kMostPages && get(5) >= 0 && get(5) <= pathLength;
  if (!isSound) return std::nullopt;
  return PlaceNote::Neighbour{static_cast<int>(get(0)), {get(1), get(2), get(3), get(4)}, static_cast<int>(get(5))};
}

}  // namespace

bool PlaceNote::Neighbour::operator==(const Neighbour& other) const {
  const auto values = [](const Neighbour& one) {
    return std::tie(one.page, one.box.left, one.box.bottom, one.box.right, one.box.top, one.shared);
  };
  return values(*this) == values(other);
}

std::optional<PlaceNote> PlaceNote::Read(QPD_PageObject* object) {
  for (const MarkItem& item : GetMarkItems(object)) {
    QPD_Dictionary* written = PDFDictionaryGetDict(item.GetProperties(), kNote);
    if (!written) continue;
    PlaceNote note;
    note.type = HostText(PDFDictionaryGetUnicodeText, written, kOwnType);
    QPD_Array* path = PDFDictionaryGetArray(written, kPath);
    for (int i = 0; i < PDFArrayGetCount(path); ++i)
      note.path.push_back(Utf8ToWide(HostBytes(PDFArrayGetString, path, i)));
    // The path has to be read before the neighbours, as its length limits their shared. A
    // neighbour that fails the check stays empty, while type and path are kept.
    const int length = static_cast<int>(note.path.size());
    note.before = lumarch::Read(written, kBefore, length);
    note.behind = lumarch::Read(written, kBehind, length);
    return note;
  }
  return std::nullopt;
}

MarkItem PlaceNote::AddTo(const MarkItem& artifact) const {
  const MarkItem noted = artifact.CopyWithMCID(-1);
  QPD_Dictionary* known = noted.GetProperties();
  // Works on a copy of known properties, so their other entries go along and a note already under
  // the key is replaced.
  const DictionaryHolder properties = known ? CopyDictionary(known) : DictionaryHolder(PDFDictionaryNew());
  QPD_Dictionary* note = PDFDictionaryNew();
  if (!type.empty()) PDFDictionarySetName(note, kOwnType, WideToUtf8(type).c_str());
  QPD_Array* types = PDFArrayNew();
  for (const std::u16string& above : path) PDFArrayAddName(types, WideToUtf8(above).c_str());
  PDFDictionarySetDirect(note, kPath, AsObject(types));
  Write(note, kBefore, before);
  Write(note, kBehind, behind);
  PDFDictionarySetDirect(properties, kNote, AsObject(note));
  noted.SetProperties(properties);
  return noted;
}

}  // namespace lumarch
