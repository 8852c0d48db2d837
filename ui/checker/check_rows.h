// The results of a check as rows of a tree: categories, their rules, and what each rule found.
#pragma once

#include <vector>

#include "common/panels/panel_row.h"
#include "engine/check/check.h"
#include "ui/checker/rule_catalogue.h"

namespace accessibility_plugin {

/// What a row stands for. Its state is that of its rule in the results.
struct CCheckTreeItemData {
  enum Kind { kNote, kCategory, kRule, kFinding };

  Kind kind = kNote;
  RuleCategory category = {};
  /// The rule, for the row of a rule and the rows of its findings.
  const CheckRule* rule = nullptr;
  lumarch::FeedbackItem finding = nullptr;
};

/// The icon of a rule is its `RuleState`; other rows have this one.
inline constexpr int kBlankIcon = 0;

/// Makes the rows of the panel. Findings are listed without being looked for on their pages.
class CheckRows {
 public:
  explicit CheckRows(lumarch::IPDF_CheckResults& results) : results_(results) {}

  std::vector<PanelRow> GetCategories() const;
  std::vector<PanelRow> GetRules(RuleCategory category) const;
  std::vector<PanelRow> GetFindings(const CheckRule& rule) const;

  static RowKey GetKey(const CheckRule& rule) { return &rule; }

 private:
  bool ListsFindings(const CheckRule& rule) const;

  lumarch::IPDF_CheckResults& results_;
};

}  // namespace accessibility_plugin
