// A document with what edits stumble over.
#pragma once

#include <string>

namespace test {

/// Two tagged pages with a layer that shows, one that is hidden, a watermark under the text, a title that is painted
/// twice, and a form with tagged lines that both pages paint.
std::string MixedPdf();

}  // namespace test
