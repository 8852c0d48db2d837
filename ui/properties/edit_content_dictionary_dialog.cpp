#include "ui/properties/edit_content_dictionary_dialog.h"

#include "platform/interface/document.h"
#include "ui/properties/dictionary_edit_rules.h"

namespace accessibility_plugin {

namespace {

using dictionary_rules::HasType;
using dictionary_rules::IsNamed;

/// In the resources of a page or of the whole document: what content is drawn with.
bool IsInResources(const EditedEntry& entry) {
  for (const EditedEntry* step = &entry; step; step = step->GetParent().get()) {
    if (!IsNamed(*step, u"Resources") || step->GetType() != kPDFDictionary) continue;
    for (auto above = step->GetParent(); above; above = above->GetParent())
      if (HasType(above.get(), "Page") || HasType(above.get(), "Catalog")) return true;
  }
  return false;
}

/// The list of a page's content streams.
bool IsPageContents(const EditedEntry& entry) {
  return entry.GetType() == kPDFArray && IsNamed(entry, u"Contents") && HasType(entry.GetParent().get(), "Page");
}

/// What says how a stream is to be read, and the filters in it.
bool IsStreamStructure(const EditedEntry& entry) {
  const auto holder = entry.GetParent();
  if (!holder) return false;
  const auto above = holder->GetParent();
  return holder->GetType() == kPDFStream || (IsNamed(*holder, u"Filter") && above && above->GetType() == kPDFStream) ||
         IsPageContents(entry);
}

bool IsInPageGroup(const EditedEntry& entry) {
  const auto holder = entry.GetParent();
  return holder && IsNamed(*holder, u"Group") && HasType(holder->GetParent().get(), "Page");
}

}  // namespace

CDlgEditDictionary::Texts CDlgEditContentDictionary::GetTexts() const {
  switch (kind_) {
    case Kind::kCatalog:
      return {u"IDS_STR_DICTDLG_CATALOG", u"IDS_STR_DICTDLG_TIPS", u"IDS_STR_DICTDLG_DOCROOT"};
    case Kind::kPage:
      return {u"IDS_STR_DICTDLAG_PAGE", u"IDS_STR_DICTDLG_TIPS", u"IDS_STR_DICTDLG_PAGEROTT"};
    default:
      return {u"IDS_STR_EDITTAG_ROOTTYPE", nullptr, u"IDS_STR_EDITTAG_ROOTTYPE"};
  }
}

bool CDlgEditContentDictionary::IsProtected(const EditedEntry& entry) const {
  if (!HasRules()) return false;
  const auto holder = entry.GetParent();
  const bool isTopLevel = holder && !holder->GetParent();
  if (isTopLevel && (entry.GetKey() == u"Type" || (kind_ != Kind::kCatalog && entry.GetKey() == u"Contents")))
    return true;
  return IsStreamStructure(entry) || IsInPageGroup(entry);
}

CDlgEditDictionary::Rights CDlgEditContentDictionary::GetRights(EditedEntry& entry) {
  const bool isRoot = !entry.GetParent();
  if (!GetRoot()->GetObject() || IsInResources(entry)) return {false, false, false};
  const bool isLocked = isRoot || IsProtected(entry) || dictionary_rules::IsPageList(*entry.GetParent());
  return {
      .canAdd = entry.IsContainer() && !IsPageContents(entry) && !dictionary_rules::IsPageList(entry),
      .canDelete = !isLocked && entry.GetType() != kPDFStream && (!HasRules() || dictionary_rules::CanDelete(entry)),
      .canChange = !isLocked && !entry.IsContainer() && (!HasRules() || dictionary_rules::CanChange(entry))};
}

bool CDlgEditContentDictionary::CanAdd(EditedEntry& parent) {
  return !HasRules() || dictionary_rules::CanAddTo(parent);
}

bool CDlgEditContentDictionary::CanChange(EditedEntry& entry, const std::u16string& value) {
  return !HasRules() || dictionary_rules::IsValueSound(entry, value);
}

bool CDlgEditContentDictionary::Apply() {
  if (!document_ || !GetRoot()->WriteChanges(DocumentGetPDFDocument(document_))) return false;
  DocumentSetChanged(document_);
  return true;
}

}  // namespace accessibility_plugin
