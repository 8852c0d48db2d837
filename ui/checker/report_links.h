// The links in a tag report that lead into the document.
#pragma once

#include <optional>
#include <string>

#include "platform/interface/types.h"

namespace accessibility_plugin {

inline constexpr char16_t kPlaceLink[] = u"<VeltoHighLight>";
inline constexpr char16_t kReadingOrderLink[] = u"<VeltoReadingOrder>";

/// A rectangle on a page, in page space.
struct ReportPlace {
  int pageIndex;
  FloatRect rect;
};

/// Reads what stands behind `kPlaceLink`: "page=2rect=10,20.5,300,400.25", with the left, lower, right and upper side.
/// Empty for anything else.
std::optional<ReportPlace> ReadReportPlace(const std::u16string& link);

}  // namespace accessibility_plugin
