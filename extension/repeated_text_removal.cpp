#include "extension/repeated_text_removal.h"

#include <string_view>

#include "common/open_files.h"
#include "extension/page_text_entries.h"
#include "extension/repeated_blocks.h"
#include "platform/interface/document.h"
#include "platform/interface/value_records.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

namespace {

bool IsEmpty(const char16_t* text) { return !text || !*text; }

/// Opens the file. One that needs no password opens with a wrong one, too.
QN_Document* Open(const char16_t* path, const char16_t* password) {
  const DocumentOpenRequest request{.password = IsEmpty(password) ? u"" : password};
  QN_Document* document = DocumentOpenFromPath(path, &request);
  return document || IsEmpty(password) ? document : Open(path, nullptr);
}

/// Removes the blocks from all pages. False, with nothing removed, when one of the pages cannot be written.
bool RemoveRepeatedBlocks(QPD_Document* document) {
  std::vector<lumarch::PageObjectLocation> objects;
  for (const auto& [page, block] : CollectRepeatedBlocks(document))
    objects.insert(objects.end(), block.begin(), block.end());
  return RemovePageObjects(document, objects);
}

}  // namespace

int32_t ExtRemoveRepeatedTextToFile(const char16_t* sourcePath, const char16_t* targetPath, const char16_t* password) {
  if (IsEmpty(sourcePath) || IsEmpty(targetPath)) return 0;
  const bool isCopied = std::u16string_view(sourcePath) != targetPath;
  if (isCopied && (IsInUse(targetPath) || !CopyFileW(sourcePath, targetPath, false))) return 0;
  QN_Document* document = Open(targetPath, password);
  if (!document) return 0;
  const bool isSaved = RemoveRepeatedBlocks(DocumentGetPDFDocument(document)) && DocumentSaveDirect(document, 0, 0, 0);
  DocumentClose(document, 0, 0, 0);
  return isSaved;
}

}  // namespace accessibility_plugin
