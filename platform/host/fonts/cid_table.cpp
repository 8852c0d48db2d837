/*
 * Holds the numbers of a "W" or "W2" array for quick lookup by CID. The constructor reads both
 * written forms, a first CID with a list and a first and last CID with shared values, into sorted
 * ranges that point into one flat vector; Find searches them.
 */
#include "platform/host/fonts/cid_table.h"

#include <algorithm>

namespace host {

CidTable::CidTable(QPD_Array* array, int valuesPerCid) : valuesPerCid_(valuesPerCid) {
  const int count = array ? array->Count() : 0;
  const auto numberAt = [](QPD_Array* from, int i) {
    QPD_Object* value = from->Value(i);
    return value ? static_cast<float>(value->Number()) : 0.0f;
  };
  // Clamped before the cast, as a negative float has no defined unsigned value.
  const auto cidAt = [&](int i) { return static_cast<uint32_t>(std::clamp(numberAt(array, i), 0.0f, 65535.0f)); };
  for (int i = 0; i + 1 < count;) {
    const uint32_t first = cidAt(i);
    QPD_Object* second = array->Value(i + 1);
    if (QPD_Array* list = second ? second->Array() : nullptr) {
      // Rounds down, so an incomplete group at the end of a list is dropped.
      const uint32_t cids = list->Count() / valuesPerCid;
      if (cids > 0) ranges_.push_back({first, first + cids - 1, values_.size(), true});
      for (uint32_t j = 0; j < cids * valuesPerCid; ++j) values_.push_back(numberAt(list, j));
      i += 2;
      continue;
    }
    // A range cut off by the end of the array is ignored.
    if (i + 2 + valuesPerCid > count) break;
    ranges_.push_back({first, cidAt(i + 1), values_.size(), false});
    for (int j = 0; j < valuesPerCid; ++j) values_.push_back(numberAt(array, i + 2 + j));
    i += 2 + valuesPerCid;
  }
  // Stable, so that of two ranges with the same first CID the later one is found.
  std::stable_sort(ranges_.begin(), ranges_.end(), [](const Range& a, const Range& b) { return a.first < b.first; });
}

const float* CidTable::Find(uint32_t cid) const {
  const auto after = std::upper_bound(ranges_.begin(), ranges_.end(), cid,
                                      [](uint32_t value, const Range& range) { return value < range.first; });
  if (after == ranges_.begin()) return nullptr;
  const Range& range = *std::prev(after);
  if (cid > range.last) return nullptr;
  // For [10 [500 600] 20 29 700], CID 11 gives 600 and CID 25 gives 700.
  return &values_[range.values + (range.isList ? (cid - range.first) * valuesPerCid_ : 0)];
}

}  // namespace host
