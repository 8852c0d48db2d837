// What the user chose for the Tags panels of all documents.
#pragma once

namespace accessibility_plugin {

/// Which type the label of an element names.
enum class RoleMapping {
  /// The one that is written in it.
  kOff = 0,
  kRoleMap = 1,
  /// Also follows the role maps of namespaces.
  kNamespaces = 2,
};

/// Of the two mappings, which are stored apart, that with namespaces wins.
RoleMapping LoadRoleMapping();
void StoreRoleMapping(RoleMapping mapping, bool isOn);

/// Whether the content of selected tags is outlined on the pages.
bool IsTagContentHighlighted();
void SetTagContentHighlighted(bool isOn);

inline constexpr float kSmallestTextScale = 0.8f;
inline constexpr float kLargestTextScale = 2.0f;
/// Between these two.
float LoadTextScale();
void StoreTextScale(float scale);

}  // namespace accessibility_plugin
