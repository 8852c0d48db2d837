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
  /// Such as dates.
  kOther,
};

ValueKind KindOfValue(bool hasDigits, bool isAmount);

/// How many columns have values of several kinds, where every other one, from the first, holds names. Nothing where one
/// has nothing but amounts: they have a head.
std::optional<int> CountMixedColumns(const std::vector<std::set<ValueKind>>& kinds);

}  // namespace host
