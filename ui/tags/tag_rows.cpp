/*
 * Turns nodes of the structure tree into panel rows. The kind of a node decides whether the role
 * mapping applies to its text and where its icon comes from. Icons travel as indexes into one
 * table and become bitmaps only in LoadTagIcon. The kind tests accept a null node, while a tag row
 * needs a real one.
 */
#include "ui/tags/tag_rows.h"

#include <iterator>
#include <string_view>

#include "common/theme/themed_bitmap.h"
#include "common/translation.h"

namespace accessibility_plugin {

namespace {

struct TagIcon {
  const char16_t* name;
  const char16_t* greyName;
  /// The type of the elements with this icon, as it is written in them.
  std::u16string_view type = {};
};

// The values are indexes into kIcons, so both must keep the same order, with the entries that have
// a type from kFirstTypeIcon on.
enum TagTreeIconKind : int { kRootIcon, kMarkedContentIcon, kOtherTagIcon, kFirstTypeIcon };

constexpr TagIcon kIcons[] = {
    {u"left_panel_pdf_16", u"left_panel_pdf_16"},
    {u"left_panel_pageobject_16", u"left_panel_pageobject_gray_16"},
    {u"left_panel_tagnode_16", u"left_panel_tagnode_gray_16"},
    {u"left_panel_tagparagragh_16", u"left_panel_tagparagragh_gray_16", u"P"},
    {u"left_panel_tagsection_16", u"left_panel_tagsection_gray_16", u"Sect"},
    {u"left_panel_table_16", u"left_panel_table_gray_16", u"Table"},
    {u"left_panel_tablerow_16", u"left_panel_tablerow_gray_16", u"TR"},
    {u"left_panel_tableheadercell_16", u"left_panel_tableheadercell_gray_16", u"TH"},
    {u"left_panel_tabledatacell_16", u"left_panel_tabledatacell_gray_16", u"TD"},
};

int GetNodeIconKind(const TagNode& node) {
  if (IsMarkedContent(node)) return kMarkedContentIcon;
  // This is the element's own type, so the role mapping changes the text of a row but not its
  // icon.
  const std::u16string type = node->GetType();
  // Type "TR" ends at index 6. Starting at 3 skips the entries with an empty type, so an element
  // without a type gets kOtherTagIcon and not the root icon.
  for (int icon = kFirstTypeIcon; icon < std::ssize(kIcons); ++icon) {
    if (kIcons[icon].type == type) return icon;
  }
  return kOtherTagIcon;
}

std::u16string GetNodeDisplayText(const TagNode& node, RoleMapping mapping) {
  if (mapping == RoleMapping::kOff || !IsElement(node)) return node->GetDisplayText();
  return mapping == RoleMapping::kRoleMap ? node->GetDisplayTextRoleMapped() : node->GetDisplayTextRoleMapped2();
}

}  // namespace

bool IsElement(const TagNode& node) { return node && node->GetKind() == kStructElement; }

bool IsMarkedContent(const TagNode& node) { return node && node->GetKind() == kStructMarkedContent; }

bool IsContentReference(const TagNode& node) {
  return IsMarkedContent(node) || (node && node->GetKind() == kStructObjectReference);
}

bool IsStructureRoot(const TagNode& node) { return node && !node->GetHostNode(); }

PanelRow MakeRootRow(const TagNode& root) {
  // GetRowKey gives null for a root as well, since a root is a node without a host node.
  return {.key = nullptr,
          .text = Translate(root ? u"IDS_STR_TAGS_FILE" : u"IDS_STR_NO_TAGS_AVAILABLE"),
          .icon = kRootIcon,
          .hasChildren = root && root->GetChildCount() > 0,
          .data = root};
}

PanelRow MakeTagRow(const TagNode& node, RoleMapping mapping) {
  if (IsStructureRoot(node)) return MakeRootRow(node);
  return {.key = GetRowKey(node),
          .text = GetNodeDisplayText(node, mapping),
          .icon = GetNodeIconKind(node),
          .hasChildren = node->GetChildCount() > 0,
          .canRename = IsElement(node),
          .data = node};
}

Kivra::Image LoadTagIcon(int icon, bool grey) {
  return LoadThemedIcon(grey ? kIcons[icon].greyName : kIcons[icon].name, {.disabled = grey});
}

// Has to follow the same mapping as the text of the row, because ParseLabel looks for this type at
// the start of the label.
std::u16string GetNodeTypeText(const TagNode& node, RoleMapping mapping) {
  if (mapping == RoleMapping::kOff) return node->GetType();
  return mapping == RoleMapping::kRoleMap ? node->GetRoleMappedType() : node->GetRoleMappedType2();
}

}  // namespace accessibility_plugin
