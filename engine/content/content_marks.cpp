/*
 * Reads and changes the marked-content sequences of page objects through the host's handles. A
 * `MarkItem` shares a counted reference to one sequence, so its setters act for every object in
 * it. Changes of single properties run through `ChangeProperties`, which alters a copy of the
 * dictionary and sets it again, except for layers. Rows of sequences are read with `GetMarkItems`
 * and turned back into host marks with `MakeContentMark`.
 */
#include "engine/content/content_marks.h"

#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

constexpr char kMCID[] = "MCID";

// Kinds of properties, for `ContentMarkItemSetParam`.
constexpr int kNoProperties = 0;
constexpr int kInlineProperties = 3;

using DictionaryHolder = HostHolder<PDFDictionaryRelease>;

std::shared_ptr<QPD_ContentMarkItemRef> Share(QPD_ContentMarkItemRef* reference) {
  // Takes over the reference: it is released once, when the last copy of the `MarkItem` is gone,
  // and the caller must not release it.
  return {reference, [](QPD_ContentMarkItemRef* last) { ContentMarkItemRefRelease(last); }};
}

}  // namespace

MarkItem::MarkItem(const std::string& tag, QPD_Dictionary* properties) {
  // The mark only serves to make the sequence and goes away on return. The reference taken from it
  // keeps the sequence.
  const ContentMarkHolder mark(ContentMarkCreate());
  ContentMarkAddItem(mark, tag.c_str(), properties, 1);
  *this = MarkItem(mark, 0);
}

MarkItem::MarkItem(QPD_ContentMark* mark, int index) : reference_(Share(ContentMarkItemRefCreate())) {
  QPD_ContentMarkItemRef* reference = reference_.get();
  // The host fills the reference that already exists. `reference` is a local copy of the pointer,
  // so giving it another value would not change `reference_`.
  ContentMarkGetItemRef(mark, index, &reference);
}

std::string MarkItem::GetTag() const { return HostBytes(ContentMarkItemGetName, Get()); }

int MarkItem::GetMCID() const {
  // 0 is a valid MCID, so a missing one is tested for first and reported as -1.
  return ContentMarkItemHasMCID(Get()) ? PDFDictionaryGetInteger(GetProperties(), kMCID) : -1;
}

QPD_Dictionary* MarkItem::GetProperties() const { return ContentMarkItemGetParamDict(Get()); }

MarkItem MarkItem::CopyWithMCID(int mcid) const {
  MarkItem copy;
  copy.reference_ = Share(ContentMarkItemRefCopy(reference_.get()));
  // This has to come before the MCID is set, so that the change stays with the copy and doesn't
  // reach the original sequence.
  ContentMarkItemRefPrepareEdit(copy.reference_.get());
  copy.SetMCID(mcid);
  return copy;
}

void MarkItem::SetTag(const std::string& tag) const { ContentMarkItemSetName(Get(), tag.c_str()); }

void MarkItem::SetText(const char* key, const std::u16string& text) const {
  ChangeProperties([&](QPD_Dictionary* properties) {
    text.empty() ? PDFDictionaryRemoveKey(properties, key) : PDFDictionarySetUnicodeText(properties, key, text.c_str());
  });
}

void MarkItem::SetFlag(const char* key) const {
  ChangeProperties([&](QPD_Dictionary* properties) { PDFDictionarySetBoolean(properties, key, 1); });
}

void MarkItem::SetMCID(int mcid) const {
  // Spares the sequence a new dictionary when nothing changes, as with -1 where there is no MCID.
  if (mcid == GetMCID()) return;
  ChangeProperties([&](QPD_Dictionary* properties) {
    mcid < 0 ? PDFDictionaryRemoveKey(properties, kMCID) : PDFDictionarySetInteger(properties, kMCID, mcid);
  });
}

void MarkItem::ChangeProperties(const std::function<void(QPD_Dictionary*)>& change) const {
  QPD_Dictionary* old = GetProperties();
  // The properties of a layer's sequence are the layer, which must stay the one that the document lists.
  if (old && IsLayer()) return change(old);
  // Other sequences may have the same dictionary, so this one gets its own.
  const DictionaryHolder own(old ? PDFObjectGetDict(PDFObjectClone(AsObject(old), 0)) : PDFDictionaryNew());
  // The change comes first, because `SetProperties` goes by the number of entries that are left.
  change(own);
  SetProperties(own);
}

void MarkItem::SetProperties(QPD_Dictionary* properties) const {
  // Removing the MCID from properties that hold nothing else leaves a count of 0, and the sequence
  // is then set to have none instead of an empty dictionary.
  ContentMarkItemSetParam(Get(), PDFDictionaryGetCount(properties) > 0 ? kInlineProperties : kNoProperties, properties);
}

MarkItems GetMarkItems(QPD_PageObject* object) {
  const ContentMarkHolder mark = ReadContentMark(object);
  MarkItems items;
  const int count = ContentMarkCountItems(mark);
  for (int i = 0; i < count; ++i) items.emplace_back(mark, i);
  return items;
}

int GetObjectMCID(QPD_PageObject* object) { return ContentMarkGetMCID(ReadContentMark(object)); }

ContentMarkHolder MakeContentMark(const MarkItems& items) {
  ContentMarkHolder mark(ContentMarkCreate());
  ContentMarkClear(mark);
  // References are added, not copies, so an object that gets this mark joins the same sequences as
  // the objects already in them. The order of the items, outermost first, is kept.
  for (const MarkItem& item : items) ContentMarkAppendItemRef(mark, item.GetReference());
  return mark;
}

ContentMarkHolder ReadContentMark(QPD_PageObject* object) {
  ContentMarkHolder mark(ContentMarkCreate());
  PageObjectGetContentMark(object, mark.Address());
  return mark;
}

KeptMark::KeptMark(QPD_PageObject* object) : sequences_(ReadContentMark(object)) {
  // `snapshot_` is declared first and made by its own initializer, so it exists by the time the
  // host fills it here.
  PageObjectGetMarkHandle(object, snapshot_.Address(), 0);
}

}  // namespace lumarch
