/*
 * Grants rights for each row of a raw dictionary, whose changes Apply() writes straight into the
 * document. GetEditRights() settles resources, the top row and streams itself, then asks
 * IsProtected(), and leaves the rest to the rules for deleting and editing. New values and
 * additions get a further check when the user makes them.
 */
#include "ui/properties/edit_content_dictionary_dialog.h"

#include "platform/interface/document.h"
#include "ui/properties/dictionary_edit_rules.h"

namespace accessibility_plugin {

namespace {

namespace rules = DictEditorEventHandler;
using rules::HasType;
using rules::IsNamed;

/// True for entries in the resources of a page or of the whole document, with which content is drawn.
bool IsInResources(const EditedEntry& entry) {
  // Climbs from the entry itself, so the "Resources" dictionary counts too. The page or catalog
  // may be any number of levels above it: a font in Page, Resources, Font is found at the second
  // step up.
  for (const EditedEntry* step = &entry; step; step = step->GetParent().get()) {
    if (!IsNamed(*step, u"Resources") || step->GetType() != kPDFDictionary) continue;
    for (auto above = step->GetParent(); above; above = above->GetParent())
      if (HasType(above, "Page") || HasType(above, "Catalog")) return true;
  }
  return false;
}

/// True for the list of a page's content streams.
bool IsPageContents(const EditedEntry& entry) {
  return entry.GetType() == kPDFArray && IsNamed(entry, u"Contents") && HasType(entry.GetParent(), "Page");
}

/// True for the entries that say how a stream is to be read, and for the filters in them.
bool IsStreamStructure(const EditedEntry& entry) {
  // The entry must have a parent, so callers settle the top row first.
  const auto holder = entry.GetParent();
  const auto above = holder->GetParent();
  return holder->GetType() == kPDFStream || (IsNamed(*holder, u"Filter") && above && above->GetType() == kPDFStream) ||
         IsPageContents(entry);
}

bool IsInPageGroup(const EditedEntry& entry) {
  const auto holder = entry.GetParent();
  return IsNamed(*holder, u"Group") && HasType(holder->GetParent(), "Page");
}

}  // namespace

CDlgEditDictionary::Look CDlgEditContentDictionary::GetLook() const {
  switch (kind_) {
    case Kind::kCatalog:
      return {u"IDS_STR_DICTDLG_CATALOG", u"IDS_STR_DICTDLG_TIPS", u"IDS_STR_DICTDLG_DOCROOT"};
    case Kind::kPage:
      return {u"IDS_STR_DICTDLAG_PAGE", u"IDS_STR_DICTDLG_TIPS", u"IDS_STR_DICTDLG_PAGEROTT"};
    default:
      // A structure element has no tip, which leaves the tip and its icon unset unless the dialog
      // is view-only.
      return {u"IDS_STR_EDITTAG_ROOTTYPE", nullptr, u"IDS_STR_EDITTAG_ROOTTYPE"};
  }
}

bool CDlgEditContentDictionary::IsProtected(const EditedEntry& entry) const {
  const EditedEntry& holder = *entry.GetParent();
  // These keys matter only directly below the top row, where they belong to the edited object
  // itself; a "Type" deeper down is not held back by this test. A catalog has no vital "Contents".
  const bool isVital = entry.GetRawKey() == "Type" || (kind_ != Kind::kCatalog && entry.GetRawKey() == "Contents");
  return (isVital && !holder.GetParent()) || rules::IsPageList(holder) || IsStreamStructure(entry) ||
         IsInPageGroup(entry);
}

CDlgEditDictionary::Rights CDlgEditContentDictionary::GetEditRights(EditedEntry& entry) {
  // Without an object behind the top row there is nothing to edit, so no row gets any rights.
  if (!GetRoot()->GetObject() || IsInResources(entry)) return {};
  // The lists of content streams and of pages take no new entries by hand, though both are
  // containers.
  const bool canAdd = entry.IsContainer() && !IsPageContents(entry) && !rules::IsPageList(entry);
  // Must come before IsProtected() and the rules, which look at the parent that the top row lacks.
  if (!entry.GetParent() || entry.GetType() == kPDFStream) return {.canAdd = canAdd};
  // An editor without rules skips the protection below, but resources and streams stay restricted
  // by the lines above.
  if (!HasRules()) return {.canAdd = canAdd, .canDelete = true, .canChange = true};
  if (IsProtected(entry)) return {.canAdd = canAdd};
  return {.canAdd = canAdd, .canDelete = rules::CanDeleteEntry(entry), .canChange = rules::CanEditEntry(entry)};
}

bool CDlgEditContentDictionary::CanAddItem(EditedEntry& parent) { return !HasRules() || rules::CanAddEntry(parent); }

bool CDlgEditContentDictionary::CanChangeValue(EditedEntry& entry, const std::u16string& value) {
  return !HasRules() || rules::CheckNewValue(entry, value);
}

bool CDlgEditContentDictionary::Apply() { return GetRoot()->WriteChanges(DocumentGetPDFDocument(document_)); }

}  // namespace accessibility_plugin
