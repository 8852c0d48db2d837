/*
 * Reads page content for the structure tree: the lists of a page with their matrices, the MCIDs in
 * them, the places of elements and the text of objects. ForEachObjectList parses the page and
 * leaves the way through nested forms to ForEachListIn, and GetPaintedMCIDs builds on that walk.
 * Text is read in two ways. ExtractObjectsText puts copies of many objects on a scratch page and
 * has the library read them together, while GetUntrimmedText decodes a single object through its
 * font.
 */
#include "engine/content/marked_content.h"

#include "engine/content/content_marks.h"
#include "engine/content/list_index.h"
#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "platform/interface/font.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/text.h"
#include "platform/interface/text_object.h"
#include "platform/interface/text_page.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

std::u16string Trimmed(std::u16string text) {
  // For a text of nothing but blanks the search returns npos, and npos + 1 wraps to 0, so all of
  // it is erased. For "ab " it returns 1, and the erasing starts at 2. Blanks at the front stay.
  text.erase(text.find_last_not_of(u" \t\r\n") + 1);
  return text;
}

/// Returns the replacement text of a letter. Browsers give many Chinese, Japanese and Korean letters their text so, one
/// by one, and the font says nothing.
std::u16string GetReplacement(QPD_PageObject* letter) {
  const MarkItems marks = GetMarkItems(letter);
  const size_t replacement = FindReplacement(marks);
  // FindReplacement returns the number of marks when none of them has a replacement text.
  if (replacement == marks.size()) return {};
  return HostText(PDFDictionaryGetUnicodeText, marks[replacement].GetProperties(), "ActualText");
}

}  // namespace

void ForEachObjectList(QPD_Page* page, const ListAction& action) {
  if (!page) return;
  PDFPageParseContent(page, nullptr);
  ForEachListIn(PDFPageGetObjectHolder(page), FloatMatrix(), action);
}

void ForEachListIn(QPD_PageObjectHolder* list, const FloatMatrix& matrix, const ListAction& action) {
  if (!list) return;
  // The forms are looked up only after the action has run, so the walk below follows the list as
  // the action left it.
  action(list, matrix);
  // The forms are copied, because the action may edit the list.
  for (QPD_PageObject* form : std::vector(ListIndex::Of(list).forms))
    ForEachListIn(GetFormObjects(form), MatrixConcat(FormObjectGetMatrix(form), matrix), action);
}

std::set<int> GetUsedMCIDs(QPD_PageObjectHolder* list) {
  std::set<int> used;
  for (const ListedObject& listed : ListObjects(list)) {
    if (PageObjectGetType(listed.object) == kPageObjectEmptyMark) continue;
    for (const MarkItem& item : GetMarkItems(listed.object)) used.insert(item.GetMCID());
  }
  // Marks without an MCID report -1. It is gathered with the others and taken out once here.
  used.erase(-1);
  return used;
}

std::set<int> GetPaintedMCIDs(QPD_Page* page, QPD_PageObjectHolder* list) {
  // The page's own list is painted just once, so its MCIDs are read directly, without a walk.
  if (!PageObjectHolderGetForm(list)) return GetUsedMCIDs(list);
  std::set<int> painted;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* other, const FloatMatrix&) {
    // Paintings of one form can have lists of their own, so they are recognised by the dictionary
    // of their stream and their MCIDs are merged.
    if (ObjectContainerGetDictionary(other) == ObjectContainerGetDictionary(list)) painted.merge(GetUsedMCIDs(other));
  });
  return painted;
}

FloatRect GetKidRect(QPD_ObjectRef* reference) {
  QPD_Dictionary* object = ObjectRefGetObject(reference);
  // The image and then the target are tried only while nothing was found before them.
  if (!object) object = ObjectRefGetImage(reference);
  if (!object) object = ObjectRefGetTarget(reference);
  FloatRect rect = PDFDictionaryGetRect(object, "Rect");
  FloatRectNormalize(&rect);
  return rect;
}

std::u16string GetStructTypeName(QPD_StructNode* node) {
  QPD_StructElement* element = StructNodeGetElement(node);
  // A node that is no element is a reference, and its type is that of the element above it.
  if (!element) element = StructNodeGetParent(node);
  return Utf8ToWide(HostBytes(StructElementGetType, element));
}

std::string GetMappedType(QPD_StructElement* element) { return HostBytes(StructElementGetMappedType, element, 1); }

FloatRect GetLayoutBox(QPD_StructElement* element) {
  QPD_Object* box = StructElementGetAttribute(element, "Layout", "BBox", 0, 0);
  QPD_Array* sides = PDFObjectGetArray(box);
  // Anything but exactly four numbers counts as no box.
  if (PDFArrayGetCount(sides) != 4) return {};
  const auto side = [&](int i) { return PDFArrayGetNumber(sides, i); };
  FloatRect rect = {side(0), side(1), side(2), side(3)};
  // The sides may be written in either order; 300 before 100 is swapped.
  FloatRectNormalize(&rect);
  return rect;
}

std::u16string GetElementID(QPD_StructElement* element) {
  ByteStringHolder id(ByteStringNew());
  StructElementGetId(element, id.Address());
  return HostText(HostUtilityDecodeText, id.Get(), 0);
}

std::u16string ExtractObjectsText(QPD_Document* document, QPD_Dictionary* page,
                                  const std::vector<PlacedObject>& objects) {
  if (!document || !page || objects.empty()) return {};
  // The page is bound for its resources but never parsed, so that its list holds nothing but the copies.
  const HostHolder<PDFPageDestroy> scratch(PDFPageCreate());
  PDFPageLoad(scratch, document, page, 0);
  for (const PlacedObject& placed : objects) {
    HostHolder<PageObjectDestroy> copy(PageObjectClone(placed.object));
    // The matrix takes the copy from the space of its form to that of the page. Without it,
    // objects from different forms would lie at wrong distances, and blanks and line ends are
    // found from these.
    PageObjectTransform(copy, placed.matrix);
    // Each copy goes behind the last one, which keeps the order of the objects. The page owns a
    // copy once it is inserted, so the holder lets go of it; after a failure the holder still
    // destroys it.
    if (PDFPageInsertObject(scratch, PDFPageGetLastObjectPosition(scratch), copy)) (void)copy.Detach();
  }
  // Declared after the scratch page, the text page is released before the page that it reads.
  const HostHolder<PDFTextPageRelease> text(PDFTextPageNew(scratch, 0));
  PDFTextPageParse(text);
  return HostText(PDFTextPageGetText, text.Get(), 0, -1);
}

std::u16string GetTextObjectText(QPD_PageObject* text) { return Trimmed(GetUntrimmedText(text)); }

std::u16string GetUntrimmedText(QPD_PageObject* text) {
  QPD_Font* font = TextObjectGetFont(text);
  if (!font) return {};
  std::u16string result;
  const int count = TextObjectCountChars(text);
  for (int i = 0; i < count; ++i) {
    const uint32_t code = TextObjectGetCharPos(text, i).code;
    // Kerning entries stand among the characters and are counted with them, but have no text.
    if (code == kKerningCode) continue;
    std::u16string character = HostText(PDFFontGetUnicode, font, code);
    // A replacement text speaks for the whole object, so it is used only when there is a single
    // entry. With more of them it would be repeated for each letter.
    if (character.empty() && count == 1) character = GetReplacement(text);
    // A code that the font can't translate stands for itself, cut to 16 bits: 65 becomes "A".
    result += character.empty() ? std::u16string(1, static_cast<char16_t>(code)) : character;
  }
  return result;
}

}  // namespace lumarch
