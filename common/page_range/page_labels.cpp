/*
 * Asks the plug-in for document processing about page labels. The functions look up their entry
 * through FindService on every call and fall back to an empty, zero or -1 result without it. Match
 * copies the plug-in's records into PageLabel values and frees them.
 */
#include "common/page_range/page_labels.h"

#include "common/sibling_tables.h"
#include "platform/interface/arrays.h"
#include "platform/interface/page_labels.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text.h"

namespace accessibility_plugin {

namespace {

using MemoryHolder = HostHolder<HostUtilityFreeMemory>;

/// The function of the plug-in for document processing. Null when that plug-in does not provide it, and without a
/// document.
template <typename Signature>
Signature* FindService(QPD_Document* document, TableEntry<Signature> entry) {
  // The table must be ensured before siblingTables.morvel is read.
  return document && EnsureMorvelTable() ? FindSiblingEntry(siblingTables.morvel, entry) : nullptr;
}

WideStringHolder MakeWideString(const std::u16string& text) {
  return WideStringHolder(WideStringNewFromText(text.data(), static_cast<int>(text.size())));
}

// A std::u16string must not be built from a null pointer.
std::u16string Copy(const char16_t* text) { return text ? std::u16string(text) : std::u16string(); }

std::vector<PageLabel> Match(QPD_Document* document, const std::u16string& typed) {
  std::vector<PageLabel> labels;
  auto* match = FindService(document, kPageLabelMatch);
  if (!match) return labels;
  HostHolder<PtrArrayDestroy> matches(PtrArrayNew());
  match(document, typed.c_str(), matches);
  const int count = PtrArrayGetSize(matches);
  for (int i = 0; i < count; ++i) {
    auto* record = static_cast<PageLabelMatch*>(PtrArrayGetAt(matches, i));
    if (!record) continue;
    // The record and its two strings are separate allocations, so each needs a holder. They are
    // freed at the end of the pass, after the copies below are made.
    const MemoryHolder owned[] = {MemoryHolder(record), MemoryHolder(record->label), MemoryHolder(record->insertion)};
    labels.push_back({Copy(record->label), Copy(record->insertion), record->pageNumber});
  }
  return labels;
}

/// Changes the case of the letters between `first` and `last`.
std::u16string SwitchCase(std::u16string text, char16_t first, char16_t last) {
  for (char16_t& c : text) {
    // The two cases of a Latin letter differ in one bit: 0x69 (i) becomes 0x49 (I). Characters
    // outside the given span stay, accented letters among them.
    if (c >= first && c <= last) c ^= u'a' ^ u'A';
  }
  return text;
}

}  // namespace

bool HasPageLabels(QPD_Document* document) {
  auto* isUsed = FindService(document, kPageLabelIsUsed);
  return isUsed && isUsed(document);
}

std::u16string GetPageLabel(QPD_Document* document, int pageIndex) {
  auto* get = FindService(document, kPageLabelGet);
  WideStringHolder label(WideStringNew());
  return get && get(document, pageIndex, label.Address()) ? TextOf(label) : std::u16string();
}

int FindPageByLabel(QPD_Document* document, const std::u16string& label) {
  auto* find = FindService(document, kPageLabelFindPage);
  return find ? find(document, MakeWideString(label)) : -1;
}

int CountPagesWithLabel(QPD_Document* document, const std::u16string& label, LabelUse use) {
  auto* count = FindService(document, kPageLabelCountPages);
  // The 0 without a plug-in makes PageFinder treat the label as unknown.
  return count ? count(document, MakeWideString(label), static_cast<int>(use)) : 0;
}

std::vector<PageLabel> FindPageLabels(QPD_Document* document, const std::u16string& typed) {
  std::vector<PageLabel> labels = Match(document, typed);
  // Both retries start from the typed text: "Iv" is tried as "IV", then as "iv".
  if (labels.empty()) labels = Match(document, SwitchCase(typed, u'a', u'z'));
  if (labels.empty()) labels = Match(document, SwitchCase(typed, u'A', u'Z'));
  return labels;
}

}  // namespace accessibility_plugin
