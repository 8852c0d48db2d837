/*
 * Ties each condition of PDF/UA to the function that finds its failures and, where there is one,
 * to the function that mends them. The table is the single source for this: Examine runs the
 * examiners behind the wanted conditions and returns the failures, while KeepsPdfUa goes through
 * all rows and gives only a yes or no. Both collect failures in an Examination of their own and
 * run a shared examiner once. The order of the rows is also the order in which examiners run, so
 * moving a row can change more than the order of repair.
 */
#include "platform/host/pdfua/conditions.h"

#include <algorithm>

#include "platform/host/pdfua/annotation_conditions.h"
#include "platform/host/pdfua/annotation_repairs.h"
#include "platform/host/pdfua/annotation_texts.h"
#include "platform/host/pdfua/content_conditions.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/pdfua/entries.h"
#include "platform/host/pdfua/font_conditions.h"
#include "platform/host/pdfua/font_embedding.h"
#include "platform/host/pdfua/font_repairs.h"
#include "platform/host/pdfua/font_widths.h"
#include "platform/host/pdfua/language_conditions.h"
#include "platform/host/pdfua/nesting.h"
#include "platform/host/pdfua/structure_conditions.h"
#include "platform/host/structure/role_map.h"
#include "platform/host/validation/element_rules.h"

namespace host {

namespace {

using enum PdfUaCondition;

// Rows that share an examiner may have different repairs, and the reverse holds too:
// RepairFileNames serves one row of ExamineAnnotations and one of ExamineFiles. Failures of a row
// with a null repair can be reported but not mended through this table, so callers must test the
// pointer before they call it.
constexpr ConditionRow kConditions[] = {
    // These have no repair: nobody may change such documents, or nobody knows what they show.
    {kNoPermissions, ExamineEncryption, nullptr},
    {kNoAccess, ExamineEncryption, nullptr},
    {kUnknownAnnotation, ExamineAnnotations, nullptr},

    {kTrapNet, ExamineAnnotations, RemoveTrapNets},
    {kReferenceForm, ExamineContent, RemoveReferences},
    {kRepeatedTaggedForm, ExamineContent, ReleaseForms},
    {kArtifactInTag, ExamineContent, RepairMarks},
    {kTagInArtifact, ExamineContent, RepairMarks},
    {kUntaggedContent, ExamineContent, TagContent},

    {kCircularMapping, ExamineStructure, RepairTypes},
    {kMappedStandardType, ExamineStructure, RepairTypes},
    {kUnmappedType, ExamineStructure, RepairTypes},
    {kTableParts, ExamineStructure, RepairNesting},
    {kListParts, ExamineStructure, RepairNesting},
    {kContentsParts, ExamineStructure, RepairNesting},
    {kRubyParts, ExamineStructure, RepairNesting},
    {kWarichuParts, ExamineStructure, RepairNesting},
    {kFirstHeading, ExamineStructure, RepairHeadings},
    {kSkippedHeading, ExamineStructure, RepairHeadings},
    {kSeveralHeadings, ExamineStructure, RepairHeadings},
    {kMixedHeadings, ExamineStructure, RepairHeadings},
    {kHeaderWithoutScope, ExamineStructure, RepairHeaderCells},
    {kNoteWithoutId, ExamineStructure, RepairNotes},
    {kNoteIdTwice, ExamineStructure, RepairNotes},
    // Only a person knows what these show.
    {kFigureWithoutText, ExamineStructure, RepairFrames},
    {kFormulaWithoutText, ExamineStructure, nullptr},

    {kAnnotationWithoutTag, ExamineAnnotations, RepairAnnotationTags},
    {kFieldWithoutTag, ExamineAnnotations, RepairAnnotationTags},
    {kLinkWithoutTag, ExamineAnnotations, RepairAnnotationTags},
    {kTaggedPrinterMark, ExamineAnnotations, RepairAnnotationTags},
    {kPrinterMarkNoArtifact, ExamineAnnotations, MarkPrinterMarks},
    {kAnnotationWithoutText, ExamineAnnotations, RepairAnnotationTexts},
    {kFieldWithoutText, ExamineAnnotations, RepairAnnotationTexts},
    {kLinkWithoutText, ExamineAnnotations, RepairAnnotationTexts},
    {kNoTabOrder, ExamineAnnotations, RepairTabOrder},
    {kOtherTabOrder, ExamineAnnotations, RepairTabOrder},
    {kClipWithoutType, ExamineAnnotations, RepairMediaClips},
    {kClipWithoutText, ExamineAnnotations, RepairMediaClips},
    {kAttachmentWithoutName, ExamineAnnotations, RepairFileNames},

    {kNoMetadata, ExamineMetadata, RepairMetadata},
    {kNoTitle, ExamineMetadata, RepairMetadata},
    {kSuspects, ExamineCatalog, RepairCatalog},
    {kTitleDisplayUnset, ExamineCatalog, RepairCatalog},
    {kTitleNotDisplayed, ExamineCatalog, RepairCatalog},
    {kLayersWithoutName, ExamineLayers, RepairLayers},
    {kDefaultLayersWithoutName, ExamineLayers, RepairLayers},
    {kAutomaticLayers, ExamineLayers, RepairLayers},
    {kFileWithoutName, ExamineFiles, RepairFileNames},
    {kDynamicForm, ExamineDynamicForm, RepairDynamicForm},

    {kLanguageOfText, ExamineLanguages, RepairLanguages},
    {kLanguageOfAlternateText, ExamineLanguages, RepairLanguages},
    {kLanguageOfBookmarks, ExamineLanguages, RepairLanguages},
    {kLanguageOfAnnotation, ExamineLanguages, RepairLanguages},
    {kLanguageOfField, ExamineLanguages, RepairLanguages},
    {kLanguageOfMetadata, ExamineLanguages, RepairLanguages},

    {kFontNotEmbedded, ExamineFonts, RepairPrograms},
    {kNoUnicode, ExamineFonts, RepairUnicode},
    {kNoUnicodeOfFont, ExamineFonts, RepairUnicode},
    {kUnicodeZero, ExamineFonts, RepairUnicode},
    {kUnicodeMark, ExamineFonts, RepairUnicode},
    {kFontRegistry, ExamineFonts, RepairFontEntries},
    {kFontOrdering, ExamineFonts, RepairFontEntries},
    {kFontSupplement, ExamineFonts, RepairFontEntries},
    {kGlyphMapInvalid, ExamineFonts, RepairFontEntries},
    {kGlyphMapMissing, ExamineFonts, RepairFontEntries},
    {kWritingDirection, ExamineFonts, RepairFontEntries},
    {kCharacterListShort, ExamineFonts, RepairFontEntries},
    {kCharacterListWrong, ExamineFonts, RepairFontEntries},
    {kNumberListShort, ExamineFonts, RepairFontEntries},
    {kNumberListWrong, ExamineFonts, RepairFontEntries},
    {kNoEncoding, ExamineFonts, RepairFontEntries},
    {kNoBaseEncoding, ExamineFonts, RepairFontEntries},
    {kOtherEncoding, ExamineFonts, RepairFontEntries},
    {kSymbolEncoding, ExamineFonts, RepairFontEntries},
    {kUnknownBaseMap, ExamineFonts, RepairFontEntries},
    {kWidthDiffers, ExamineFonts, RepairWidths},
    {kMissingGlyphShown, ExamineFonts, RepairMissingGlyphs},
    // These need another font program.
    {kUnknownCharacterMap, ExamineFonts, nullptr},
    {kMissingGlyphs, ExamineFonts, nullptr},
    {kOnlySymbolTables, ExamineFonts, nullptr},
    {kGlyphNotFound, ExamineFonts, nullptr},
    {kUnlistedGlyphName, ExamineFonts, nullptr},
    {kNoUnicodeTable, ExamineFonts, nullptr},
    {kNoSymbolTable, ExamineFonts, nullptr},
    {kSeveralSymbolTables, ExamineFonts, nullptr},

    // This one comes last: only a document that keeps all others may say so.
    {kNoIdentification, ExamineMetadata, nullptr},
};

// Looks for a row with the condition of this rule. It is constexpr so that the table can be
// checked while the program is built.
constexpr bool IsDecided(const PdfUaRule& rule) {
  return std::ranges::find(kConditions, rule.condition, &ConditionRow::condition) != std::end(kConditions);
}
// A new rule without a row stops the build here. The equal sizes also keep out a second row for
// one condition and a row that no rule names, as long as the rules name different conditions.
static_assert(std::ranges::all_of(kPdfUaRules, IsDecided) && std::size(kPdfUaRules) == std::size(kConditions));

/// True when the failure is none in the second part of the standard. That one names itself otherwise, and knows the
/// namespaces of PDF 2.0. It asks for nearly the same of all else.
bool IsRightInSecondPart(const Failure& failure) {
  // The conditions are tested before ElementOf is used, because many failures concern a page, a
  // font or a painted object and have no element. Failures of the two conditions below must come
  // with one, since the result is dereferenced.
  if (failure.condition == kNoIdentification) return true;
  if (failure.condition == kFormulaWithoutText) return IsSpelledOut(*ElementOf(failure));
  if (failure.condition != kUnmappedType) return false;
  // The type is looked up again, this time with the namespace of the element. A type that has no
  // mapping by its name alone can still be a standard one within its namespace, and then it is no
  // failure.
  const QPD_StructElement& element = *ElementOf(failure);
  return MapType(element.Tree()->Root(), element.Type(), element.Namespace()).isStandard;
}

}  // namespace

// The span looks at the constant table itself, so it stays valid as long as the program runs.
std::span<const ConditionRow> Conditions() { return kConditions; }

// Runs the examiners in the order of the table, each at most once: when kSuspects and
// kTitleDisplayUnset are both wanted, ExamineCatalog still runs a single time. The test for a
// wanted condition must stand before the insertion. Otherwise an unwanted row would mark its
// examiner as done, and a wanted row further down would be skipped.
std::vector<Failure> Examine(QPD_Document* document, const std::set<Condition>& wanted) {
  Examination examination(document, wanted);
  std::set<void (*)(Examination&)> done;
  for (const ConditionRow& row : kConditions)
    if (wanted.contains(row.condition) && done.insert(row.examine).second) row.examine(examination);
  return examination.Failures();
}

// For part 1 a single failure of any kind is enough for false. For any other part, failures that
// IsRightInSecondPart accepts are passed over, among them the missing identification of the first
// part.
bool KeepsPdfUa(QPD_Document* document, int part) {
  std::set<Condition> wanted;
  for (const ConditionRow& row : kConditions) wanted.insert(row.condition);
  Examination examination(document, wanted);
  std::set<void (*)(Examination&)> done;
  // The search ends at the first row that yields false, so later examiners do not run at all. A
  // failure that ExamineAnnotations finds at its first row, for instance, spares the walk through
  // the content and the fonts.
  return std::ranges::all_of(kConditions, [&](const ConditionRow& row) {
    if (done.insert(row.examine).second) row.examine(examination);
    // This looks at all failures collected so far, not just those of the row's own condition. One
    // examiner decides many conditions, so a failure that belongs to a later row already ends the
    // search here.
    return std::ranges::all_of(examination.Failures(),
                               [&](const Failure& failure) { return part != 1 && IsRightInSecondPart(failure); });
  });
}

}  // namespace host
