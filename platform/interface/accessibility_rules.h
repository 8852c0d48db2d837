// The numbers of the accessibility rules, by which the validator, results and fixes name them.
#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <ranges>

enum AccessibilityRule : uint32_t {
  // The document
  kExtractionRule = 257,
  kImageOnlyRule = 258,
  kTaggedRule = 259,
  kReadingOrderRule = 260,
  kLanguageRule = 261,
  kTitleRule = 262,
  kBookmarksRule = 263,
  kColorContrastRule = 264,
  // Page content
  kTaggedContentRule = 265,
  kTaggedAnnotationsRule = 266,
  kTabOrderRule = 267,
  kCharacterEncodingRule = 268,
  kTaggedMultimediaRule = 269,
  kFlickerRule = 270,
  kScriptsRule = 271,
  kTimedResponsesRule = 272,
  kNavigationLinksRule = 273,
  // Forms
  kTaggedFieldsRule = 274,
  kFieldDescriptionsRule = 275,
  // Tables
  kTableRowsRule = 276,
  kTableCellsRule = 277,
  kTableHeadersRule = 278,
  kTableRegularityRule = 279,
  kTableSummaryRule = 280,
  // Lists
  kListItemsRule = 281,
  kListItemPartsRule = 282,
  // Alternate text
  kFigureTextRule = 283,
  kNestedAlternateTextRule = 284,
  kAlternateTextWithoutContentRule = 285,
  kHiddenAnnotationRule = 286,
  kOtherAlternateTextRule = 287,
  // Headings
  kHeadingNestingRule = 288,
  kBehindLastRule,
};

inline constexpr uint32_t kFirstRule = kExtractionRule;
inline constexpr uint32_t kLastRule = kBehindLastRule - 1;
inline constexpr uint32_t kRuleCount = kLastRule - kFirstRule + 1;

/// True when each rule has one row. `rule` is the member of a row that holds the rule's number.
template <typename Rows, typename Rule>
constexpr bool IsRowForEachRule(const Rows& rows, Rule rule) {
  return std::size(rows) == kRuleCount &&
         std::ranges::all_of(std::views::iota(kFirstRule, kLastRule + 1),
                             [&](uint32_t id) { return std::ranges::find(rows, id, rule) != std::end(rows); });
}

/// What the validator says of a finding.
enum FindingStatus : int {
  kFindingFailed = 0,
  kFindingPassed = 1,
  /// Only a person can tell whether it is a fault.
  kFindingNeedsManualCheck = 2,
};

/// What a finding is about.
enum FindingLocationKind : int {
  kDocumentLocation = 0,
  kPageLocation = 2,
  kContentLocation = 3,
  kAnnotationLocation = 4,
  kElementLocation = 5,
  /// The widget annotation of a form field.
  kWidgetLocation = 6,
};
