/*
 * Draws one of 25 numbers: 0 tags the whole document, 1 converts it to PDF/UA, and the other 23
 * leave it alone and answer an empty string.
 */
#include "tests/random/random_conversion.h"

#include "engine/check/auto_tag.h"
#include "ui/checker/accessible_fix.h"

namespace test {

std::string ConvertAtRandom(QN_Document& document, std::mt19937& random) {
  constexpr unsigned kOneIn = 25;
  switch (random() % kOneIn) {
    case 0:
      lumarch::CreateAutoTag(document.Pdf())->TagDocument(nullptr);
      return kAutomaticTagging;
    case 1:
      accessibility_plugin::CAccessibility_AccessibleFix().MakePdfUa();
      return kPdfUaConversion;
  }
  return {};
}

}  // namespace test
