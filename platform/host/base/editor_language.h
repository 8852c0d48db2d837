#pragma once

namespace host {

/// The language in which the editor speaks to its user.
inline constexpr char16_t kEditorLanguage[] = u"en-US";

}  // namespace host
