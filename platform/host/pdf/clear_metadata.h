// Metadata that an encrypted document leaves in the clear, so that anybody can search it.
#pragma once

#include <qpdf/QPDF.hh>
#include <utility>
#include <vector>

namespace host {

/// While this lives, the filter of such metadata says that it is not encrypted: many readers go by nothing else, and
/// qpdf writes no such filter by itself.
class ClearMetadata {
 public:
  explicit ClearMetadata(QPDF& qpdf);
  ~ClearMetadata();
  ClearMetadata(const ClearMetadata&) = delete;
  ClearMetadata& operator=(const ClearMetadata&) = delete;

 private:
  void Mark(QPDFObjectHandle& stream);

  /// The marked streams with the dictionaries that they had.
  std::vector<std::pair<QPDFObjectHandle, QPDFObjectHandle>> marked_;
};

}  // namespace host
