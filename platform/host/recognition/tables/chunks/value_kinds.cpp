#include "platform/host/recognition/tables/chunks/value_kinds.h"

namespace host {

ValueKind KindOfValue(bool hasDigits, bool isAmount) {
  if (!hasDigits) return ValueKind::kWords;
  return isAmount ? ValueKind::kAmount : ValueKind::kOther;
}

std::optional<int> CountMixedColumns(const std::vector<std::set<ValueKind>>& kinds) {
  int mixed = 0;
  for (size_t column = 1; column < kinds.size(); column += 2) {
    if (kinds[column] == std::set{ValueKind::kAmount}) return std::nullopt;
    mixed += kinds[column].size() > 1;
  }
  return mixed;
}

}  // namespace host
