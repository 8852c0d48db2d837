// The large edits that every series of random edits mixes in.
#pragma once

#include <random>
#include <string>

#include "platform/host/application/document.h"

namespace test {

inline constexpr char kAutomaticTagging[] = "automatic tagging";
inline constexpr char kPdfUaConversion[] = "PDF/UA";

/// Now and then tags the active document automatically or converts it to PDF/UA, and answers which; mostly does nothing
/// and answers nothing. The conversion may change how pages look.
std::string ConvertAtRandom(QN_Document& document, std::mt19937& random);

}  // namespace test
