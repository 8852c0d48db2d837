/*
 * Holds the constant table of the checker's rules and answers lookups in it: the whole table, the
 * rows of one category, the name key of a category, and the ids whose bits are set in a mask. Each
 * row ties a rule's id to its option bit, step name and translation keys, and to a fix where there
 * is one. The table is built at compile time and does not change, so the calls depend on no state
 * and may come in any order. The order of the rows does matter, since GetRulesOf reads a category
 * as one unbroken run.
 */
#include "ui/checker/rule_catalogue.h"

#include <algorithm>
#include <array>

#include "platform/interface/accessibility_rules.h"
#include "ui/checker/rule_fixes.h"

namespace accessibility_plugin {

namespace {

using enum RuleCategory;

// Rules of one category stand together.
constexpr auto kRules = std::to_array<CheckRule>({
    {kExtractionRule, kDocument, 0x1, "PermCheck", u"IDS_STR_CHECKER_DOC_1", u"#accessibility-permission-flag",
     u"IDS_STR_DOC1", nullptr, kNone, &kPermissionFix},
    {kImageOnlyRule, kDocument, 0x2, "ImageOnly", u"IDS_STR_CHECKER_DOC_2", u"#image-only-pdf", u"IDS_STR_DOC2",
     nullptr, kNone, &kTextRecognitionFix},
    {kTaggedRule, kDocument, 0x4, "Tagged", u"IDS_STR_CHECKER_DOC_3", u"#tagged-pdf", u"IDS_STR_DOC3", nullptr, kNone,
     &kTaggingFix},
    {kReadingOrderRule, kDocument, 0x8, "LogicalReadingOrder", u"IDS_STR_CHECKER_DOC_4", u"#logical-reading-order",
     u"IDS_STR_DOC4"},
    {kLanguageRule, kDocument, 0x10, "LangSpec", u"IDS_STR_CHECKER_DOC_5", u"#primary-language", u"IDS_STR_DOC5",
     nullptr, kNone, &kLanguageFix},
    {kTitleRule, kDocument, 0x20, "DocTitle", u"IDS_STR_CHECKER_DOC_6", u"#title", u"IDS_STR_DOC6", nullptr, kNone,
     &kTitleFix},
    {kBookmarksRule, kDocument, 0x40, "Bookmark", u"IDS_STR_CHECKER_DOC_7", u"#bookmarks", u"IDS_STR_DOC7", nullptr,
     kNone, &kBookmarksFix},
    {kColorContrastRule, kDocument, 0x80, "Color", u"IDS_STR_CHECKER_DOC_8", u"#color-contrast", u"IDS_STR_DOC8"},
    {kTaggedContentRule, kPageContent, 0x100, "TaggedContents", u"IDS_STR_CHECKER_PAGE_1", u"#tagged-content",
     u"IDS_STR_PAGE1", nullptr, kCounted},
    {kTaggedAnnotationsRule, kPageContent, 0x200, "Annots", u"IDS_STR_CHECKER_PAGE_2", u"#tagged-annotations",
     u"IDS_STR_PAGE2", u"IDS_STR_ELEMENT", kInContent},
    {kTabOrderRule, kPageContent, 0x400, "TabOrder", u"IDS_STR_CHECKER_PAGE_3", u"#tab-order", u"IDS_STR_PAGE3",
     u"IDS_STR_PAGE", kNone, &kTabOrderFix},
    {kCharacterEncodingRule, kPageContent, 0x800, "CharEnc", u"IDS_STR_CHECKER_PAGE_4", u"#character-encoding",
     u"IDS_STR_PAGE4", nullptr, kCounted},
    {kTaggedMultimediaRule, kPageContent, 0x1000, "Multimedia", u"IDS_STR_CHECKER_PAGE_5", u"#tagged-multimedia",
     u"IDS_STR_PAGE5"},
    {kFlickerRule, kPageContent, 0x2000, "FlickerRate", u"IDS_STR_CHECKER_PAGE_6", u"#screen-flicker",
     u"IDS_STR_PAGE6"},
    {kScriptsRule, kPageContent, 0x4000, "Scripts", u"IDS_STR_CHECKER_PAGE_7", u"#scripts", u"IDS_STR_PAGE7"},
    {kTimedResponsesRule, kPageContent, 0x10000, "TimedResponses", u"IDS_STR_CHEKCER_PAGE_8", u"#timed-responses",
     u"IDS_STR_PAGE9"},
    {kNavigationLinksRule, kPageContent, 0x8000, "NavigationLinks", u"IDS_STR_CHECKER_PAGE_9", u"#navigation-links",
     u"IDS_STR_PAGE8"},
    {kTaggedFieldsRule, kForms, 0x20000, "Forms", u"IDS_STR_CHECKER_FORM_1", u"#tagged-form-fields", u"IDS_STR_FORM1",
     u"IDS_STR_FIELD", kInContent, &kTaggedFieldsFix},
    {kFieldDescriptionsRule, kForms, 0x40000, "FieldNames", u"IDS_STR_CHECKER_FORM_2", u"#field-descriptions",
     u"IDS_STR_FORM2", u"IDS_STR_FIELD", kInTags | kInContent, &kFieldDescriptionsFix},
    {kTableRowsRule, kTables, 0x80000, "TableRows", u"IDS_STR_CHECKER_TABLE_1", u"#rows", u"IDS_STR_FORM3",
     u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kTableCellsRule, kTables, 0x100000, "TableTHTD", u"IDS_STR_CHECKER_TABLE_2", u"#th-and-td", u"IDS_STR_FORM4",
     u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kTableHeadersRule, kTables, 0x200000, "TableHeaders", u"IDS_STR_CHECKER_TABLE_3", u"#headers", u"IDS_STR_FORM5",
     u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kTableRegularityRule, kTables, 0x400000, "TableRegularity", u"IDS_STR_CHECKER_TABLE_4", u"#regularity",
     u"IDS_STR_FORM6", u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kTableSummaryRule, kTables, 0x800000, "TableSummary", u"IDS_STR_CHECKER_TABLE_5", u"#summary", u"IDS_STR_FORM7",
     u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kListItemsRule, kLists, 0x1000000, "ListItems", u"IDS_STR_CHECKER_LIST_1", u"#list-items", u"IDS_STR_FORM8",
     u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kListItemPartsRule, kLists, 0x2000000, "LblLBody", u"IDS_STR_CHEKCER_LIST_2", u"#lbl-and-lbody", u"IDS_STR_FORM9",
     u"IDS_STR_LBlLBODY", kInTags | kInContent},
    {kFigureTextRule, kAlternateText, 0x4000000, "FigureAltText", u"IDS_STR_CHECKER_ATEXT_1",
     u"#figures-alternate-text", u"IDS_STR_AT1", u"IDS_STR_FIGURE", kInTags | kInContent, &kFigureTextFix},
    {kNestedAlternateTextRule, kAlternateText, 0x8000000, "NestedAltText", u"IDS_STR_CHECKER_ATEXT_2",
     u"#nested-alternate-text", u"IDS_STR_AT2", u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kAlternateTextWithoutContentRule, kAlternateText, 0x10000000, "ContentAltText", u"IDS_STR_CHECKER_ATEXT_3",
     u"#associated-with-content", u"IDS_STR_AT3", u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kHiddenAnnotationRule, kAlternateText, 0x20000000, "AnnotAltText", u"IDS_STR_CHECKER_ATEXT_4",
     u"#hides-annotation", u"IDS_STR_AT4", u"IDS_STR_ELEMENT", kInTags | kInContent},
    {kOtherAlternateTextRule, kAlternateText, 0x40000000, "ElementAltText", u"IDS_STR_CHECKER_ATEXT_5",
     u"#other-elements-alternate-text", u"IDS_STR_AT5", u"IDS_STR_ELEMENT", kCounted | kInContent},
    {kHeadingNestingRule, kHeadings, 0x80000000, "Headings", u"IDS_STR_CHECKER_HEADINGS_1", u"#appropriate-nesting",
     u"IDS_STR_AT6", u"IDS_STR_ELEMENT", kInTags | kInContent},
});
// Checked while compiling, so a table whose ids do not satisfy it stops the build. The check is
// given the id column only; that the rows of a category stand together has to be kept by hand when
// a row is added or moved.
static_assert(IsRowForEachRule(kRules, &CheckRule::id));

}  // namespace

// The span points into the table itself, which lives as long as the program, so callers may keep
// it and pointers to its rows.
std::span<const CheckRule> GetRuleCatalogue() { return kRules; }

// Finds the first row of the category and then the first row after it that belongs elsewhere. For
// kForms the run starts at kTaggedFieldsRule and stops before kTableRowsRule, which gives two
// rows. A row placed apart from the others of its category would be missing from the result.
std::span<const CheckRule> GetRulesOf(RuleCategory category) {
  const auto belongs = [category](const CheckRule& rule) { return rule.category == category; };
  const auto first = std::ranges::find_if(kRules, belongs);
  // For a category without rows the first search ends at the end of the table. The second search
  // then has nothing to go through, and the span is empty.
  return {first, std::ranges::find_if_not(first, kRules.end(), belongs)};
}

const char16_t* GetCategoryNameKey(RuleCategory category) {
  // Indexed by the value of RuleCategory, so the order must follow the enum and not the table of
  // rules. The two differ: kAlternateText is 3 and comes before kTables, which is 4, while in the
  // table the alternate text rows follow those for lists.
  static constexpr const char16_t* kKeys[] = {
      u"IDS_STR_CHECKER_DOCUMENT", u"IDS_STR_CHECKER_PAGE",  u"IDS_STR_CHECKER_FORMS",   u"IDS_STR_CHECKER_ATEXT",
      u"IDS_STR_TABLES",           u"IDS_STR_CHECKER_LISTS", u"IDS_STR_CHECKER_HEADINGS"};
  const auto index = static_cast<size_t>(category);
  // The seven keys cover the values 0 to 6. A larger number, such as 7, gets an empty string and
  // not null, so the result can be used as a string without a test.
  return index < std::size(kKeys) ? kKeys[index] : u"";
}

// Tests each row's own bit, because a bit does not follow from the position of its row:
// kTimedResponsesRule with 0x10000 stands before kNavigationLinksRule with 0x8000. A mask of
// 0x18000 yields these two rules, and 0 yields an empty set. Bits above 0x80000000 belong to no
// row and are ignored.
RuleIds GetRulesOfMask(uint64_t mask) {
  RuleIds ids;
  for (const CheckRule& rule : kRules)
    if (rule.mask & mask) ids.insert(rule.id);
  // The set is sorted by id, so the order of the table is lost here.
  return ids;
}

}  // namespace accessibility_plugin
