// The engine's own keeper of associated files.
#pragma once

#include <vector>

#include "engine/tagtree/tag_af_mgr.h"

namespace lumarch {

/// Owned by the node of its element. The records are those of the last `Reload`, with all changes since.
class CTagAFMgr : public ITagAFMgr {
 public:
  /// Without an element, for the root, there are no files and none can be added.
  CTagAFMgr(QPD_Document* document, QPD_Dictionary* element) : document_(document), element_(element) { Reload(); }

  void Reload() override;
  int GetCount() override { return static_cast<int>(files_.size()); }
  File GetAt(int index) override;
  bool Add(const File& file) override;
  bool UpdateAt(int index) override;
  bool RemoveAt(int index) override;
  bool EmbedFile(const File& file, QPD_Stream* stream) override;
  QPD_Stream* GetEmbeddedFile(const File& file) override;
  bool RemoveEmbeddedFile(const File& file) override;

 private:
  QPD_Document* document_;
  QPD_Dictionary* element_;
  std::vector<File> files_;
};

}  // namespace lumarch
