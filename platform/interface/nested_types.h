// What may stand in what: the parts of tables, lists, tables of contents, Ruby and Warichu.
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "platform/interface/pdfua_conditions.h"

struct NestedType {
  std::string_view type;
  /// The condition that is broken when such an element stands in another parent, or holds other kids.
  PdfUaCondition condition;
  /// The types in which it may stand; empty for all. Where it stands elsewhere, the first one belongs around it.
  std::vector<std::string_view> parents;
  /// The types that may stand in it; empty for all. Around any other kid the first one belongs.
  std::vector<std::string_view> kids;
};

inline const std::vector<NestedType>& NestedTypes() {
  static const std::vector<NestedType> types = {
      {"Table", PdfUaCondition::kTableParts, {}, {"TR", "THead", "TBody", "TFoot", "Caption"}},
      {"THead", PdfUaCondition::kTableParts, {"Table"}, {"TR"}},
      {"TBody", PdfUaCondition::kTableParts, {"Table"}, {"TR"}},
      {"TFoot", PdfUaCondition::kTableParts, {"Table"}, {"TR"}},
      {"TR", PdfUaCondition::kTableParts, {"Table", "THead", "TBody", "TFoot"}, {"TD", "TH"}},
      {"TH", PdfUaCondition::kTableParts, {"TR"}, {}},
      {"TD", PdfUaCondition::kTableParts, {"TR"}, {}},
      {"L", PdfUaCondition::kListParts, {}, {"LI", "L", "Caption"}},
      {"LI", PdfUaCondition::kListParts, {"L"}, {"LBody", "Lbl"}},
      {"LBody", PdfUaCondition::kListParts, {"LI"}, {}},
      {"TOC", PdfUaCondition::kContentsParts, {}, {"TOCI", "TOC", "Caption"}},
      {"TOCI", PdfUaCondition::kContentsParts, {"TOC"}, {}},
      {"Ruby", PdfUaCondition::kRubyParts, {}, {"RB", "RT", "RP"}},
      {"RB", PdfUaCondition::kRubyParts, {"Ruby"}, {}},
      {"RT", PdfUaCondition::kRubyParts, {"Ruby"}, {}},
      {"RP", PdfUaCondition::kRubyParts, {"Ruby"}, {}},
      {"Warichu", PdfUaCondition::kWarichuParts, {}, {"WT", "WP"}},
      {"WT", PdfUaCondition::kWarichuParts, {"Warichu"}, {}},
      {"WP", PdfUaCondition::kWarichuParts, {"Warichu"}, {}},
  };
  return types;
}

/// The rules for the type. Null for types that may stand everywhere and hold everything.
template <typename Text>
const NestedType* FindNestedType(const Text& type) {
  for (const NestedType& one : NestedTypes())
    if (std::ranges::equal(one.type, type)) return &one;
  return nullptr;
}
