// The arrays "W" and "W2" of a CID font: values for single CIDs and for ranges of them.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/host/pdf/object.h"

namespace host {

class CidTable {
 public:
  /// Reads `c [v ...]` and `first last v ...`, where each CID has `valuesPerCid` values. The array may be null.
  CidTable(QPD_Array* array, int valuesPerCid);

  /// The values of the CID; null when the table leaves them to the default.
  const float* Find(uint32_t cid) const;

 private:
  struct Range {
    uint32_t first;
    uint32_t last;
    size_t values;  // of the first CID; those of a list follow each other, a range shares one
    bool isList;
  };

  std::vector<Range> ranges_;
  std::vector<float> values_;
  size_t valuesPerCid_;
};

}  // namespace host
