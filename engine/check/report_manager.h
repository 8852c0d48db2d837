// What the engine's HTML reports have in common.
#pragma once

#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace lumarch {

/// Builds one report and writes it. A report has a head, a body and a tail.
class IReportManager {
 public:
  virtual ~IReportManager() = default;

  /// The whole page; empty when there is nothing to build it from.
  virtual std::u16string BuildReport() = 0;
  /// False unless all of it was written. The file stays the caller's.
  bool WriteReport(QS_FileAccess* file);
};

/// The end of the head of a report that lists rules in a table.
inline constexpr char16_t kRuleReportStyle[] =
    u"\t\t\t\tdd { margin: 0; }\r\n"
    u"\t\t\t\tli { list-style:square;}\r\n"
    u"\t\t\t\ttd.cattitle {background-color: #FFF;}\r\n"
    u"\t\t\t\ttd.cattitle {background-color: #FFF;}\r\n"
    u"\t\t\t\t</style>\r\n"
    u"<base target = \"_blank\"></head>\r\n";

/// Builds the page from its first line to its title. `style` is what this report adds at the end of the head.
std::u16string BuildReportHead(std::u16string_view style, std::u16string_view title);
std::u16string BuildReportTail(std::u16string_view backToTop);

std::u16string EscapeHtml(std::u16string_view text);

}  // namespace lumarch
