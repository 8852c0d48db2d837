// Tells values that stand beside their names, as in "Begins | 1 May | Premium | 214.02", from the columns of a table.
// Such a column has values of one kind, and the values of names are of several.
#pragma once

#include <optional>
#include <set>
#include <vector>

namespace host {

enum class ValueKind {
  kWords,
  kAmount,
  /// A number with a letter before or behind it.
  kCode,
  /// Other values with digits, such as dates.
  kOther,
};

ValueKind KindOfValue(bool hasDigits, bool isAmount);

/// Counts the columns that have values of several kinds. The first column holds names, and so does every other one from
/// there. Returns nothing where a column of values has nothing but amounts: such columns have a head.
std::optional<int> CountMixedColumns(const std::vector<std::set<ValueKind>>& kinds);

}  // namespace host
