/*
 * Decides which entries of a document's dictionaries may be deleted, changed or extended, and
 * whether a new value fits. A rule places an entry by its key and the type of its parent or
 * grandparent, then reads numbers and neighbouring entries from the stored objects. The delete,
 * edit and value checks dereference the entry's parent, so they must not be given the top entry.
 */
#include "ui/properties/dictionary_edit_rules.h"

#include <algorithm>
#include <cmath>

#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "ui/properties/number_text.h"

namespace accessibility_plugin::DictEditorEventHandler {

namespace {

constexpr int kBoxSides = 4;
/// The width and the height of a page must be greater than this.
constexpr double kTooSmall = 2;
constexpr double kLargestUserUnit = 15'000'000;

// The names of boxes match in any case of letters, while the keys compared through GetRawKey()
// must match exactly.
bool IsBox(const EditedEntry& entry) {
  constexpr const char16_t* kBoxes[] = {u"MediaBox", u"CropBox", u"TrimBox", u"ArtBox", u"BleedBox"};
  return std::ranges::any_of(kBoxes, [&](const char16_t* name) { return IsNamed(entry, name); });
}

bool IsStoredNumber(const EditedEntry& entry) { return PDFObjectGetType(entry.GetObject()) == kPDFNumber; }

bool IsInPageTreeNode(const EditedEntry& entry) { return HasType(entry.GetParent(), "Pages"); }

bool IsEntryOfPageTreeNode(const EditedEntry& entry, const char* key) {
  return entry.GetRawKey() == key && IsInPageTreeNode(entry);
}

// Needs an entry with a parent. IsNeededDate() calls it only after the test of the parent's type
// has passed.
QPD_Dictionary* GetHolder(const EditedEntry& entry) { return PDFObjectGetDict(entry.GetParent()->GetObject()); }

/// True when the box is large enough with `value` in place of its changed side. True also for an array that is no box.
bool IsLargeEnough(QPD_Array* box, int changedSide = -1, double value = 0) {
  // The default changedSide of -1 matches no index, so the box is then measured as it is stored.
  if (PDFArrayGetCount(box) < kBoxSides) return true;
  const auto side = [&](int i) { return i == changedSide ? value : PDFArrayGetNumber(box, i); };
  // The absolute difference accepts corners given in either order. In [0 0 612 792], setting side
  // 2 to 2 leaves a width of 2, which is refused because it must be greater than 2; 3 is accepted.
  return std::abs(side(2) - side(0)) > kTooSmall && std::abs(side(3) - side(1)) > kTooSmall;
}

bool IsPageTreeLink(const EditedEntry& entry) {
  // These two keys count only when they lead to a "Pages" dictionary, so a "Parent" that leads to
  // any other kind of object is not held back.
  if (entry.GetRawKey() == "Pages" || entry.GetRawKey() == "Parent") return HasType(entry.shared_from_this(), "Pages");
  return IsPageList(entry) || IsEntryOfPageTreeNode(entry, "Count");
}

/// True for the date by which other programs know whether their data in the page is still right.
bool IsNeededDate(const EditedEntry& entry) {
  return IsEntryOfPageTreeNode(entry, "LastModified") && PDFDictionaryKeyExist(GetHolder(entry), "PieceInfo");
}

bool IsAnnotationSubtype(const EditedEntry& entry) {
  // Climbs from the key to the annotation and on to the list that holds it. The list is null when
  // the entry stands directly below the top row, hence the test before it is used.
  const auto list = entry.GetParent()->GetParent();
  return entry.GetRawKey() == "Subtype" && list && list->GetType() == kPDFArray &&
         IsEntryOfPageTreeNode(*list, "Annots");
}

}  // namespace

bool HasType(const std::shared_ptr<const EditedEntry>& entry, const char* type) {
  // Only a plain dictionary qualifies: a stream has another type and gives false, whatever its
  // "Type" says.
  QPD_Object* object = entry && entry->GetType() == kPDFDictionary ? entry->GetObject() : nullptr;
  return object && HostBytes(PDFDictionaryGetString, PDFObjectGetDict(object), "Type") == type;
}

bool IsNamed(const EditedEntry& entry, const char16_t* name) { return EqualsNoCase(entry.GetKey(), name); }

bool IsPageList(const EditedEntry& entry) { return IsEntryOfPageTreeNode(entry, "Kids"); }

bool IsInheritablePageTreeKey(const EditedEntry& entry) {
  return (IsBox(entry) || entry.GetRawKey() == "Group") && IsInPageTreeNode(entry);
}

bool CanDeleteEntry(const EditedEntry& entry) {
  if (IsPageTreeLink(entry) || IsNeededDate(entry)) return false;
  // A "MediaBox" may go only if the "CropBox" beside it passes the size test, since that box is
  // then the one left to measure.
  if (IsNamed(entry, u"MediaBox") && IsInPageTreeNode(entry))
    return IsLargeEnough(PDFDictionaryGetArray(GetHolder(entry), "CropBox"));
  const EditedEntry& holder = *entry.GetParent();
  return !(holder.GetType() == kPDFArray && IsBox(holder) && IsStoredNumber(entry) && entry.GetIndex() <= kBoxSides);
}

bool CanEditEntry(const EditedEntry& entry) {
  return !IsEntryOfPageTreeNode(entry, "Count") && !IsNeededDate(entry) && !IsAnnotationSubtype(entry);
}

bool CanAddEntry(const EditedEntry& container) {
  return !IsBox(container) || PDFArrayGetCount(PDFObjectGetArray(container.GetObject())) < kBoxSides;
}

bool CheckNewValue(const EditedEntry& entry, const std::u16string& value) {
  // Fractions are cut off before the checks, so "0.9" counts as 0 and is refused as a "UserUnit",
  // while "1.9" counts as 1 and passes.
  const double whole = std::trunc(ReadNumber(value));
  if (IsEntryOfPageTreeNode(entry, "UserUnit")) return whole >= 1 && whole <= kLargestUserUnit;
  const EditedEntry& holder = *entry.GetParent();
  const bool isVisibleBox = IsNamed(holder, u"MediaBox") || IsNamed(holder, u"CropBox");
  if (!isVisibleBox || !IsInPageTreeNode(holder) || !IsStoredNumber(entry)) return true;
  // The position in the array serves as the number of the changed side; the other three sides come
  // from the stored box.
  return IsLargeEnough(PDFObjectGetArray(holder.GetObject()), static_cast<int>(entry.GetIndex()), whole);
}

}  // namespace accessibility_plugin::DictEditorEventHandler
