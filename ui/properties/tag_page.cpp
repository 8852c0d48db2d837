/*
 * Keeps two lists, the nodes as selected and the elements that they stand for, and lets the user
 * edit the elements. `InitDlg` must run first, since it binds the fields that the other methods
 * fill. `SetNodes` takes the active document, resolves the elements and shows their common values.
 * A changed field calls one of the `Apply` methods, which go through `WriteElements` and `Edit`,
 * so nothing is written to a document that may not be edited. The number of nodes, not of
 * elements, decides whether the ID and the editor buttons can be used.
 */
#include "ui/properties/tag_page.h"

#include <unordered_set>
#include <utility>

#include "common/document_access.h"
#include "common/translation.h"
#include "engine/check/alternate_text.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/kivra/label.h"
#include "ui/properties/associated_files_dialog.h"
#include "ui/properties/edit_attribute_classes_dialog.h"
#include "ui/properties/edit_attribute_objects_dialog.h"
#include "ui/properties/edit_content_dictionary_dialog.h"
#include "ui/properties/property_sheet.h"
#include "ui/tags/new_tag_dialog.h"

namespace accessibility_plugin {

using lumarch::ITagTreeNode;

namespace {

struct EditorButton {
  const char16_t* name;
  const char16_t* editText;
  const char16_t* viewText;
};

/// The buttons of the editors, in the order of `CDlgPropertyTag::Editor`.
constexpr EditorButton kEditorButtons[] = {
    {u"pushButtonEditTag", u"IDS_STR_TAGPAGE_EDITTAG", u"IDS_STR_TAGPAGE_VIEWTAG"},
    {u"pushButtonEditAttrObj", u"IDS_STR_TAGPAGE_EDITATTROBJS", u"IDS_STR_TAGPAGE_VIEWATTROBJS"},
    {u"pushButtonEditAttrClass", u"IDS_STR_TAGPAGE_EDITATTRCLASSES", u"IDS_STR_TAGPAGE_VIEWATTRCLASSES"},
    {u"pushButtonEditAF", u"IDS_STR_TAGPAGE_EDITAF", u"IDS_STR_TAGPAGE_VIEWAF"}};

bool IsReference(ITagTreeNode& node) {
  return node.GetKind() == kStructMarkedContent || node.GetKind() == kStructObjectReference;
}

}  // namespace

void CDlgPropertyTag::InitDlg() {
  // The inner lambda holds its own copy of `kind`, because the field calls it long after `InitDlg`
  // has returned.
  const auto textOf = [this](uint32_t kind) {
    return [this, kind](const std::u16string& text) { return ApplyText(kind, text); };
  };
  type_.Bind(sheet_.Get<Kivra::ComboBox>(u"comboBoxType"), NamedValues::GetTagTypes(),
             [this](const std::u16string& type) { return ApplyType(type); });
  title_.Bind(sheet_.Get<Kivra::Edit>(u"lineEditTitle"), textOf(kStructTitle));
  actualText_.Bind(sheet_.Get<Kivra::Edit>(u"lineEditActualText"), textOf(kStructActualText));
  alternateText_.Bind(sheet_.Get<Kivra::Edit>(u"plainTextEditAlternateText"), textOf(kStructAlternateText));
  id_.Bind(sheet_.Get<Kivra::Edit>(u"lineEditID"), [this](const std::u16string& id) { return ApplyID(id); });
  language_.Bind(sheet_.Get<Kivra::ComboBox>(u"comboBoxLanguage2"), NamedValues::GetLanguages(),
                 textOf(kStructLanguage));
  for (size_t i = 0; i < std::size(kEditorButtons); ++i)
    sheet_.Get<Kivra::Button>(kEditorButtons[i].name).clicked.Connect([this, i] {
      // The index becomes the `Editor` value, so a new button needs its row and its enumerator at
      // the same position.
      OpenEditor(static_cast<Editor>(i));
    });
  EnableControls(false);
}

void CDlgPropertyTag::SetNodes(Nodes nodes) {
  TakeActiveDocument();
  nodes_ = std::move(nodes);
  ResolveElements();
  const auto textOf = [this](uint32_t kind) {
    return GetCommonValue(elements_, [kind](const Node& element) { return element->GetText(kind); });
  };
  type_.Show(GetCommonValue(elements_, [](const Node& element) { return element->GetType(); }));
  title_.Show(textOf(kStructTitle));
  actualText_.Show(textOf(kStructActualText));
  alternateText_.Show(textOf(kStructAlternateText));
  // An ID belongs to one element. Two references within the same paragraph give one element but
  // two nodes, so the ID stays blank then.
  id_.Show(nodes_.size() == 1 && !elements_.empty() ? elements_.front()->GetID() : u"");
  language_.Show(textOf(kStructLanguage));
  // Enabled last: a field that loses the focus must have nothing left to write.
  EnableControls(true);
}

// Replaces each reference by its parent and drops what is no structure element. Duplicates are
// found by the node's address: a paragraph selected together with two of its references is listed
// once, at the place where it first turned up.
void CDlgPropertyTag::ResolveElements() {
  elements_.clear();
  std::unordered_set<ITagTreeNode*> known;
  for (const Node& node : nodes_) {
    const Node element = IsReference(*node) ? node->GetParentNode() : node;
    if (element && element->GetKind() == kStructElement && known.insert(element.get()).second)
      elements_.push_back(element);
  }
}

void CDlgPropertyTag::ClearNodes() {
  nodes_.clear();
  elements_.clear();
}

void CDlgPropertyTag::EnableControls(bool enable) {
  const bool isEditable = enable && !elements_.empty() && CanEdit();
  for (PropertyField* field : {&type_, &title_, &actualText_, &alternateText_, &language_}) field->Enable(isEditable);
  id_.Enable(isEditable && nodes_.size() == 1);
  for (const char16_t* label : {u"label_2", u"label_5", u"label_8", u"label_9", u"label_10", u"label_11"})
    sheet_.Get<Kivra::Label>(label).Enable(isEditable);
  // This does not ask `CanEdit`: in a document that may not be edited the editors still open, for
  // viewing.
  UpdateEditorButtons(enable && nodes_.size() == 1 && !elements_.empty());
}

void CDlgPropertyTag::UpdateEditorButtons(bool enable) {
  for (const EditorButton& editor : kEditorButtons) {
    auto& button = sheet_.Get<Kivra::Button>(editor.name);
    button.Enable(enable);
    // Without a document there is nothing to choose the caption by, so the button keeps the one it
    // has.
    if (GetDocument()) button.SetText(Translate(CanEdit() ? editor.editText : editor.viewText));
  }
}

CDlgPropertyTag::Node CDlgPropertyTag::GetContentReferenceNode() const {
  if (nodes_.size() != 1 || !GetDocument()) return nullptr;
  const Node& node = nodes_.front();
  if (IsReference(*node)) return node;
  // The loop ends at the first null child. Only direct kids are looked at, so a reference deeper
  // in the tree is not found.
  for (int i = 0; const Node kid = node->GetChild(i); ++i)
    if (IsReference(*kid)) return kid;
  return nullptr;
}

bool CDlgPropertyTag::WriteElements(const std::function<bool(const Node& element)>& write) {
  return Edit([&] {
    bool changed = false;
    // Works on a copy, since a listener of the change may close the document, which empties the page.
    for (const Node& element : Nodes(elements_))
      if (GetDocument()) changed |= write(element);
    // True as soon as one element has changed, even if others were left alone. `|=` does not
    // short-circuit, so an earlier change does not keep `write` from the later elements.
    return changed;
  });
}

bool CDlgPropertyTag::ApplyType(const std::u16string& type) {
  // The length is counted in UTF-16 units. An empty type is refused here as well, before any
  // element is touched.
  if (!type.empty() && type.size() <= kLongestTagType)
    return WriteElements([&](const Node& element) { return element->SetType(type); });
  sheet_.ShowMessage(Translate(u"IDS_STR_TAGS_NODE_TOO_LONG"), kButtonOk, kIconWarning);
  return false;
}

bool CDlgPropertyTag::ApplyText(uint32_t kind, const std::u16string& text) {
  return WriteElements([&](const Node& element) {
    // An element that has this text already is skipped, so it gets no undo step and does not count
    // as changed.
    if (element->GetText(kind) == text) return false;
    lumarch::GiveText(GetDocument(), element, kind, text);
    return true;
  });
}

bool CDlgPropertyTag::ApplyID(const std::u16string& id) {
  bool isTaken = false;
  const bool isWritten = WriteElements([&](const Node& element) {
    if (element->GetID() == id) return false;
    isTaken = !element->SetID(id);
    return !isTaken;
  });
  // The message waits until the edit is over, so no message box is open while the elements are
  // being written. An ID that equals the present one gives false without a message.
  if (isTaken) sheet_.ShowMessage(Translate(u"IDS_STR_ID_EXIST"), kButtonOk, kIconWarning);
  return isWritten && !isTaken;
}

// Opens the editor for the first element; the buttons are enabled for a single node only. The
// local `element` shares ownership of the node, so it outlives the modal dialog even if the page
// lets go of its nodes meanwhile. Nothing opens when the document is no longer shown or the
// element has no dictionary.
void CDlgPropertyTag::OpenEditor(Editor editor) {
  QN_Document* document = FindShownDocument(GetDocument());
  const Node element = document && !elements_.empty() ? elements_.front() : nullptr;
  QPD_Dictionary* dictionary = element ? element->GetNodeDict() : nullptr;
  if (!dictionary) return;
  const bool viewOnly = !CanEdit();
  const HWND parent = AppGetMainFrame();
  switch (editor) {
    case Editor::kTag:
      return sheet_.RunEditor(
          CDlgEditContentDictionary(document, CDlgEditContentDictionary::Kind::kElement, dictionary, viewOnly, parent));
    case Editor::kAttributeObjects:
      return sheet_.RunEditor(CDlgEditAttributeObjs(document, dictionary, viewOnly, parent));
    case Editor::kAttributeClasses:
      return sheet_.RunEditor(CDlgEditAttributeClasses(document, dictionary, viewOnly, parent));
    case Editor::kAssociatedFiles:
      return sheet_.RunEditor(CDlgAssociatedFilesTags(element, viewOnly, parent));
  }
}

}  // namespace accessibility_plugin
