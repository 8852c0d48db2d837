// What the user chose for the Tags panels of all documents.
#pragma once

namespace accessibility_plugin {

/// Which type the label of an element names.
enum class RoleMapping {
  /// The type that is written in the element.
  kOff = 0,
  kRoleMap = 1,
  /// The type after the role map and the role maps of namespaces.
  kNamespaces = 2,
};

/// The stored mapping. Both can be stored; the one with namespaces counts then.
RoleMapping LoadRoleMapping();
void StoreRoleMapping(RoleMapping mapping, bool isOn);

/// True when the content of selected tags is outlined on the pages.
bool IsTagContentHighlighted();
void SetTagContentHighlighted(bool isOn);

inline constexpr float kSmallestTextScale = 0.8f;
inline constexpr float kLargestTextScale = 2.0f;
/// The stored scale, kept between these two.
float LoadTextScale();
void StoreTextScale(float scale);

}  // namespace accessibility_plugin
