/*
 * Reads and writes the panel's settings in one section of the application's preferences. No copy
 * is kept here, so the highlight setting is looked up at each use, while a view loads its mapping
 * and scale when it is made.
 */
#include "ui/tags/tag_preferences.h"

#include <algorithm>

#include "common/preferences.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

constexpr char16_t kSection[] = u"Tags";
constexpr char16_t kNoHighlightKey[] = u"UnHighlightContent";
constexpr char16_t kTextScaleKey[] = u"TextSizeScale";

const char16_t* KeyOf(RoleMapping mapping) {
  return mapping == RoleMapping::kNamespaces ? u"bApplyRoleMappingToTags2.0" : u"bApplyRoleMappingToTags";
}

// The value passed in is the default, which stands when nothing is stored.
bool Read(const char16_t* key, bool value) {
  Preferences(kSection).Read(key, value);
  return value;
}

}  // namespace

RoleMapping LoadRoleMapping() {
  if (Read(KeyOf(RoleMapping::kNamespaces), false)) return RoleMapping::kNamespaces;
  // With nothing stored the result is `kRoleMap`. `kOff` needs a stored false for this key.
  return Read(KeyOf(RoleMapping::kRoleMap), true) ? RoleMapping::kRoleMap : RoleMapping::kOff;
}

void StoreRoleMapping(RoleMapping mapping, bool isOn) { Preferences(kSection).Write(KeyOf(mapping), isOn); }

// The key stores the opposite, so outlines are on by default.
bool IsTagContentHighlighted() { return !Read(kNoHighlightKey, false); }

void SetTagContentHighlighted(bool isOn) { Preferences(kSection).Write(kNoHighlightKey, !isOn); }

float LoadTextScale() {
  WideStringHolder stored(WideStringNew());
  AppGetProfileString(kSection, kTextScaleKey, stored.Address());
  if (WideStringIsEmpty(stored)) return 1;
  // A stored 3.5 gives 2.0, and 0.1 gives 0.8.
  return std::clamp(WideStringToFloat(stored), kSmallestTextScale, kLargestTextScale);
}

void StoreTextScale(float scale) { AppSetProfileString(kSection, kTextScaleKey, FormatWString(u"%f", scale).c_str()); }

}  // namespace accessibility_plugin
