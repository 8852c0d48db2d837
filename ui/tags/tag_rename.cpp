/*
 * Turns an edited row label back into a type and a title, and writes what differs to the element.
 * The label is parsed against the type that the row showed, compared with the element and checked
 * for length before an edit is opened. A refused label therefore leaves the element untouched.
 */
#include "ui/tags/tag_rename.h"

#include <optional>

#include "common/dialogs/messages.h"
#include "common/text_pieces.h"
#include "common/translation.h"
#include "engine/document/edit_scope.h"
#include "platform/interface/string_helpers.h"
#include "ui/tags/new_tag_dialog.h"
#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

using CGeneralUtils::Trim;

namespace {

constexpr size_t kLongestLabel = 259;
constexpr size_t kLabelFrame = std::u16string_view(u"<> ").size();

struct TagLabel {
  std::u16string type;
  std::u16string title;
};

/// Reads the type and the title. When the label names no usable type, the type that was shown stays. Empty for a label
/// that makes no sense.
std::optional<TagLabel> ParseLabel(const std::u16string& label, const std::u16string& shownType) {
  const std::u16string shownStart = u"<" + shownType + u">";
  // Tested first, so that a shown type which itself contains a bracket is not cut at it.
  if (label.starts_with(shownStart)) return TagLabel{shownType, Trim(label.substr(shownStart.size()))};
  const size_t open = label.find(u'<');
  const size_t close = label.find(u'>');
  if (close == label.npos) return TagLabel{shownType, Trim(label)};
  if (open == label.npos || open + 1 == label.size()) return std::nullopt;
  // For "<H1> Intro", open is 0 and close is 3, which gives type "H1" and title "Intro". "<>
  // Intro" has an empty type, so the shown one stays.
  const std::u16string type = open < close ? Trim(label.substr(open + 1, close - open - 1)) : u"";
  const bool isUsable = !type.empty() && type.find(u'<') == type.npos;
  return TagLabel{isUsable ? type : shownType, Trim(open > 0 ? label : label.substr(close + 1))};
}

void Rename(CTagPanelView& view, const TagNode& node, const std::u16string& label) {
  const std::u16string shownType = GetNodeTypeText(node, view.GetRoleMapping());
  const std::optional<TagLabel> typed = ParseLabel(label, shownType);
  if (!typed) return;
  const bool isNewType = typed->type != shownType;
  const bool isNewTitle = typed->title != Trim(node->GetText(kStructTitle));
  if (isNewType && typed->type.size() > kLongestTagType) {
    ShowMessage({.text = Translate(u"IDS_STR_TAGS_NODE_TOO_LONG"), .icon = kIconWarning});
    return;
  }
  const bool isTitleAlone = label.find(u'>') == label.npos;
  // The frame takes 3 characters, so type "P" leaves room for a title of 255. A label without '>'
  // is not held to this limit.
  if (!isTitleAlone && kLabelFrame + typed->type.size() + typed->title.size() > kLongestLabel) return;

  const lumarch::EditScope edit(view.GetDocument());
  // SetType runs only for a new type, and when it fails the title is still written.
  const bool hasNewType = isNewType && node->SetType(typed->type);
  if (isNewTitle) node->SetText(kStructTitle, typed->title);
  if (hasNewType || isNewTitle) view.SetDocumentChanged();
}

}  // namespace

void RenameItem(CTagPanelView& view, Kivra::TreeItem item, const std::u16string& label) {
  const TagNode node = view.GetItemNode(item);
  // IsElement is false for a null node too, so Rename can use the node unchecked.
  if (view.CanEdit() && IsElement(node)) Rename(view, node, label);
  if (view.GetDocument()) view.UpdateItemOfNode(node);
}

}  // namespace accessibility_plugin
