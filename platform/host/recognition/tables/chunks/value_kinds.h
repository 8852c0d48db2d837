// What stands beside the names in a grid such as "Begins | 1 May | Premium | 214.02". A column of a table says things
// of one kind, and the values of names don't.
#pragma once

#include <optional>
#include <set>
#include <vector>

namespace host {

enum class ValueKind {
  kWords,
  kAmount,
  /// A number behind a letter, or before one.
  kCode,
  /// Other values with digits, such as dates.
  kOther,
};

ValueKind KindOfValue(bool hasDigits, bool isAmount);

/// Counts the columns that have values of several kinds. The first column holds names, and so does every other one from
/// there. Returns nothing where a column of values has nothing but amounts: such columns have a head.
std::optional<int> CountMixedColumns(const std::vector<std::set<ValueKind>>& kinds);

}  // namespace host
