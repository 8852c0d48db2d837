/*
 * Shows the type, tag and properties of marked content and writes changes back to its containers.
 * Both Load methods end in ShowItems, which stores the items, derives containers_ from them and
 * fills the controls. The fields call back into WriteProperty, the tag by way of ApplyTag, and it
 * writes to every container in one edit. CollectTagNodes goes the other way, from the held items
 * to their tags. An empty containers_ keeps the fields disabled.
 */
#include "ui/properties/content_page.h"

#include <algorithm>
#include <set>
#include <unordered_set>
#include <utility>

#include "common/dialogs/damaged_page.h"
#include "common/document_access.h"
#include "common/text_pieces.h"
#include "common/translation.h"
#include "core/application.h"
#include "engine/content/content_mgr.h"
#include "engine/document/edit_scope.h"
#include "platform/interface/application.h"
#include "platform/kivra/label.h"
#include "ui/content/content_panel.h"
#include "ui/properties/edit_container_dictionary_dialog.h"
#include "ui/properties/property_sheet.h"

namespace accessibility_plugin {

using namespace lumarch;

namespace {

using Item = CDlgPropertyContent::Item;
using Items = CDlgPropertyContent::Items;

/// The types of content items, in the order of the names in "IDS_CONTENT_TYPE".
constexpr uint32_t kNamedTypes[] = {kContentDocument,   kContentPage,  kContentContainer, kContentPath,
                                    kContentAnnotation, kContentGroup, kContentTextGroup, kContentImage,
                                    kContentText,       kContentForm,  kContentShading};

// The place of a type in kNamedTypes is its index among the names: kContentText is at 8 and takes
// names[8]. A type that is not listed gives 11, which lies past a list of 11 names and yields an
// empty text. A marked object goes by the name of text.
std::u16string GetContentTypeText(const std::vector<std::u16string>& names, const Item& item) {
  const uint32_t type = item->GetType() == kContentMarkedObject ? kContentText : item->GetType();
  const size_t index = std::ranges::find(kNamedTypes, type) - std::begin(kNamedTypes);
  return index < names.size() ? names[index] : u"";
}

/// The innermost container that the item is or lies in; empty when there is none.
Item FindContainer(Item item) {
  // Starts with the item itself and ends at the root, where the parent is empty. An empty item is
  // allowed.
  while (item && item->GetType() != kContentContainer)
    item = std::static_pointer_cast<IPDF_ContentItem>(item->GetParent());
  return item;
}

/// The item whose properties are shown: the innermost container, or empty when there is none. A layer has no
/// properties. In its place comes the container that is all it holds, else the item itself or the outermost form around
/// it.
Item FindDescribed(const Item& item) {
  const Item container = FindContainer(item);
  if (!container || !container->IsLayer()) return container;
  // Only a layer that was itself selected is replaced by its content, and only if it has no second
  // child. An item further down keeps its own place.
  const Item inside = item == container && !item->GetChild(1) ? item->GetChild(0) : nullptr;
  // Calls itself because the inner container may be a layer too: a layer that holds only a layer
  // that holds only a container leads to that container.
  if (inside && inside->GetType() == kContentContainer) return FindDescribed(inside);
  Item described = item;
  // Each form on the way up replaces the one before, so the outermost remains. For a text in form
  // B within form A the result is A. The walk ends because the container is the item itself or one
  // of its ancestors; for the layer itself it does not begin.
  for (Item around = item; around != container;
       around = std::static_pointer_cast<IPDF_ContentItem>(around->GetParent()))
    if (around->GetType() == kContentForm) described = around;
  return described;
}

// One item without a container empties the whole result, so that no edit reaches just a part of
// the selection. Items in A, A and B give A and B, in the order in which they are first met;
// GetLastProperty depends on that order.
Items FindContainers(const Items& items) {
  Items containers;
  std::unordered_set<IPDF_ContentItem*> known;
  for (const Item& item : items) {
    const Item container = FindDescribed(item);
    if (!container) return {};
    if (known.insert(container.get()).second) containers.push_back(container);
  }
  return containers;
}

/// The item itself when it knows its place in the structure, else its container: an item in a form does not know the
/// containers around the form.
Item FindTagged(const Item& item) {
  // Falls back to the item, so the result is never empty for an existing item and callers may use
  // it at once.
  const Item container = item->GetStructNode() ? nullptr : FindContainer(item);
  return container ? container : item;
}

}  // namespace

void CDlgPropertyContent::InitDlg() {
  tag_.Bind(sheet_.Get<Kivra::ComboBox>(u"comboBoxContainerTag"), NamedValues::GetTagTypes(),
            [this](const std::u16string& tag) { return ApplyTag(tag); });
  // An empty expansion text is turned down here, whereas an empty language is passed on to
  // WriteProperty.
  expansion_.Bind(sheet_.Get<Kivra::Edit>(u"plainTextEditExpansionText"), [this](const std::u16string& text) {
    return !text.empty() && WriteProperty(kContentExpansion, text);
  });
  language_.Bind(sheet_.Get<Kivra::ComboBox>(u"comboBoxLanguage1"), NamedValues::GetLanguages(),
                 [this](const std::u16string& code) { return WriteProperty(kContentLanguage, code); });
  sheet_.Get<Kivra::Button>(u"pushButtonEditDict").clicked.Connect([this] { OnEditDictionary(); });
  EnablePage(false);
}

// Asks for the active document directly, since the page takes it over only in ShowItems.
void CDlgPropertyContent::LoadFromContentPanel() {
  const auto view = theApp.GetContentPanel()->FindView(GetActivePdfDocument());
  isFromContentPanel_ = true;
  ShowItems(view ? view->GetSelectedContentItems() : Items());
}

void CDlgPropertyContent::LoadFromTagNode(const std::shared_ptr<ITagTreeNode>& reference) {
  const Items items = reference ? reference->GetContentItems() : Items();
  isFromContentPanel_ = false;
  // Just the first item is shown, and none if that is an annotation. The test for an empty list
  // must come first, as front() needs an item.
  ShowItems(items.empty() || items.front()->GetType() == kContentAnnotation ? Items() : Items{items.front()});
}

void CDlgPropertyContent::ShowItems(Items items) {
  // The document must be taken before EnablePage below, which asks it whether editing is allowed.
  TakeActiveDocument();
  heldItems_ = std::move(items);
  containers_ = FindContainers(heldItems_);
  const auto typeNames = CGeneralUtils::SplitAtEach(Translate(u"IDS_CONTENT_TYPE"), u"/");
  sheet_.Get<Kivra::Label>(u"labelType").SetText(GetCommonValue(heldItems_, [&](const Item& item) {
    return GetContentTypeText(typeNames, item);
  }));
  sheet_.Get<Kivra::Label>(u"labelStructureTag").SetText(GetCommonValue(heldItems_, [](const Item& item) {
    return FindTagged(item)->GetTagType();
  }));
  tag_.Show(GetCommonValue(containers_, [](const Item& container) { return container->GetProperty(kContentTag); }));
  expansion_.Show(GetLastProperty(kContentExpansion));
  language_.Show(GetLastProperty(kContentLanguage));
  // Enabled last: a field that loses the focus must have nothing left to write.
  EnablePage(true);
}

// Searches from the end for the first text that isn't empty: "en", "de" and an empty one give
// "de".
std::u16string CDlgPropertyContent::GetLastProperty(uint32_t property) const {
  for (auto container = containers_.rbegin(); container != containers_.rend(); ++container)
    if (std::u16string text = (*container)->GetProperty(property); !text.empty()) return text;
  return {};
}

void CDlgPropertyContent::ClearItems() {
  heldItems_.clear();
  containers_.clear();
}

// Asking to enable has no effect without items or a document. In a document that can't be edited
// the tab and labels are still enabled, but the fields are not.
void CDlgPropertyContent::EnablePage(bool enable) {
  const bool isShown = enable && !heldItems_.empty() && GetDocument();
  sheet_.EnableTab(CDlgPropertySheet::kContentTab, isShown);
  for (const char16_t* label : {u"labelType", u"labelStructureTag"}) sheet_.Get<Kivra::Label>(label).Enable(isShown);
  for (PropertyField* field : {&tag_, &expansion_, &language_})
    field->Enable(isShown && !containers_.empty() && CanEdit());
  UpdateDictionaryButton(isShown);
}

void CDlgPropertyContent::UpdateDictionaryButton(bool enable) {
  auto& button = sheet_.Get<Kivra::Button>(u"pushButtonEditDict");
  // Doesn't ask for the right to edit, because the dictionary may also be viewed; the caption
  // tells which of the two it will be.
  button.Enable(enable && heldItems_.size() == 1 && heldItems_.front()->GetMarkPropertyDict());
  if (button.IsEnabled()) button.SetText(Translate(CanEdit() ? u"IDS_STR_EDITDICTIONARY" : u"IDS_STR_VIEWDICT"));
}

std::vector<std::shared_ptr<ITagTreeNode>> CDlgPropertyContent::CollectTagNodes() const {
  std::vector<std::shared_ptr<ITagTreeNode>> nodes;
  if (heldItems_.empty() || !GetDocument()) return nodes;
  const auto content = GetContentMgr().GetDocContent(GetDocument(), true);
  std::unordered_set<ITagTreeNode*> known;
  for (const Item& item : heldItems_) {
    // Several items can share one tag, so each node is kept once, at its first place. Items
    // without a node are skipped.
    const auto node = content->FindTagNodeOfItem(FindTagged(item));
    if (node && known.insert(node.get()).second) nodes.push_back(node);
  }
  return nodes;
}

// True as soon as one container has changed, even if others refused.
bool CDlgPropertyContent::WriteProperty(uint32_t property, const std::u16string& text) {
  bool changed = false;
  std::set<int> refusingPages;
  Edit([&] {
    const EditScope edit(GetDocument());
    // Works on a copy, since a listener of the change may close the document, which empties the page.
    for (const Item& container : Items(containers_)) {
      // The document can be gone after any step of the loop, so this is asked anew for each
      // container.
      if (!GetDocument()) break;
      const bool isWritten = container->SetProperty(property, text);
      // SetProperty also returns false when nothing had to change. Only a value that still differs
      // counts as a refusal: a container that already has the tag "P" is not reported when "P" is
      // written.
      if (!isWritten && container->GetProperty(property) != text) refusingPages.insert(container->GetPageIndex());
      changed |= isWritten;
    }
    // The button can be used once the first property has made the dictionary.
    UpdateDictionaryButton(true);
    return changed;
  });
  // Told after the edit has ended, with all refusing pages together.
  TellOfRefusedEdit(GetDocument(), refusingPages);
  return changed;
}

bool CDlgPropertyContent::ApplyTag(const std::u16string& tag) {
  if (tag.empty() || !WriteProperty(kContentTag, tag)) return false;
  const auto view = isFromContentPanel_ ? theApp.GetContentPanel()->FindView(GetDocument()) : nullptr;
  // Selects the containers that now carry the tag. The copy keeps the list intact if containers_
  // changes during the call.
  if (view) view->SelectContentItems(Items(containers_));
  return true;
}

void CDlgPropertyContent::OnEditDictionary() {
  QN_Document* document = FindShownDocument(GetDocument());
  // Repeats the conditions of the button, since the items may have changed after it was enabled.
  if (!document || heldItems_.size() != 1 || !heldItems_.front()->GetMarkPropertyDict()) return;
  sheet_.RunEditor(CDlgEditContainerDictionary(document, heldItems_.front(), !CanEdit(), AppGetMainFrame()));
}

}  // namespace accessibility_plugin
