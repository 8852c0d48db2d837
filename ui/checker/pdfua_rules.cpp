#include "ui/checker/pdfua_rules.h"

#include <algorithm>

#include "common/translation.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

struct Row {
  uint32_t ruleId;
  PdfUaCondition code;
};

using enum PdfUaCondition;

constexpr Row kRows[] = {
    {1003, kArtifactInTag},
    {1004, kTagInArtifact},
    {1005, kUntaggedContent},
    {1007, kSuspects},
    {2001, kUnmappedType},
    {2003, kCircularMapping},
    {2004, kMappedStandardType},
    {6001, kNoMetadata},
    {6002, kNoIdentification},
    {6003, kNoTitle},
    {7001, kTitleDisplayUnset},
    {7002, kTitleNotDisplayed},
    {9004, kTableParts},
    {9005, kListParts},
    {9006, kContentsParts},
    {9007, kRubyParts},
    {9008, kWarichuParts},
    {10001, kNoUnicode},
    {11001, kLanguageOfText},
    {11002, kLanguageOfAlternateText},
    {11003, kLanguageOfBookmarks},
    {11004, kLanguageOfAnnotation},
    {11005, kLanguageOfField},
    {11006, kLanguageOfMetadata},
    {13004, kFigureWithoutText},
    {14002, kFirstHeading},
    {14003, kSkippedHeading},
    {14006, kSeveralHeadings},
    {14007, kMixedHeadings},
    {15003, kHeaderWithoutScope},
    {17002, kFormulaWithoutText},
    {19003, kNoteWithoutId},
    {19004, kNoteIdTwice},
    {20001, kLayersWithoutName},
    {20002, kDefaultLayersWithoutName},
    {20003, kAutomaticLayers},
    {21001, kFileWithoutName},
    {25001, kDynamicForm},
    {26001, kNoPermissions},
    {26002, kNoAccess},
    {28002, kAnnotationWithoutTag},
    {28004, kAnnotationWithoutText},
    {28005, kFieldWithoutText},
    {28006, kUnknownAnnotation},
    {28007, kTrapNet},
    {28008, kNoTabOrder},
    {28009, kOtherTabOrder},
    {28010, kFieldWithoutTag},
    {28011, kLinkWithoutTag},
    {28012, kLinkWithoutText},
    {28014, kClipWithoutType},
    {28015, kClipWithoutText},
    {28016, kAttachmentWithoutName},
    {28017, kTaggedPrinterMark},
    {28018, kPrinterMarkNoArtifact},
    {30001, kReferenceForm},
    {30002, kRepeatedTaggedForm},
    {31001, kFontRegistry},
    {31002, kFontOrdering},
    {31003, kFontSupplement},
    {31004, kGlyphMapInvalid},
    {31005, kGlyphMapMissing},
    {31006, kUnknownCharacterMap},
    {31007, kWritingDirection},
    {31008, kUnknownBaseMap},
    {31009, kFontNotEmbedded},
    {31011, kMissingGlyphs},
    {31012, kCharacterListShort},
    {31013, kCharacterListWrong},
    {31014, kNumberListShort},
    {31015, kNumberListWrong},
    {31016, kWidthDiffers},
    {31017, kOnlySymbolTables},
    {31018, kGlyphNotFound},
    {31019, kNoEncoding},
    {31020, kNoBaseEncoding},
    {31021, kOtherEncoding},
    {31022, kUnlistedGlyphName},
    {31023, kNoUnicodeTable},
    {31024, kSymbolEncoding},
    {31025, kNoSymbolTable},
    {31026, kSeveralSymbolTables},
    {31027, kNoUnicodeOfFont},
    {31028, kUnicodeZero},
    {31029, kUnicodeMark},
    {31030, kMissingGlyphShown},
};

/// These would need other permissions, another page content or other fonts.
constexpr uint32_t kNotFixable[] = {26001, 26002, 30002, 31006, 31011, 31017, 31018, 31022, 31023, 31025, 31026, 31030};

}  // namespace

const std::map<PdfUaCondition, PDFUAFIXRULE>& GetPdfUaFixRules() {
  static const std::map<PdfUaCondition, PDFUAFIXRULE> rules = [] {
    std::map<PdfUaCondition, PDFUAFIXRULE> all;
    for (const auto& [ruleId, code] : kRows) {
      const bool isFixable = std::ranges::find(kNotFixable, ruleId) == std::end(kNotFixable);
      all.emplace(code, PDFUAFIXRULE{ruleId, GetPdfUaRuleText(ruleId), isFixable});
    }
    return all;
  }();
  return rules;
}

std::u16string GetPdfUaRuleText(uint32_t ruleId) {
  const std::u16string numbers = FormatWString(u"_STR_FIX_%02d-%03d", ruleId / 1000, ruleId % 1000);
  return Translate((u"IDS" + numbers).c_str());
}

}  // namespace accessibility_plugin
