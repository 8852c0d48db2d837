/*
 * Hands work to functions of the editor's other plug-ins, after checking whether it applies. Each
 * use keeps one order: ensure the table, look up the entry, and call it only when it was found. A
 * missing entry shows no metadata, forbids saving as a document, and lets the audit count as done.
 */
#include "ui/content/sibling_commands.h"

#include <algorithm>

#include "common/document_access.h"
#include "common/private_file.h"
#include "common/sibling_tables.h"
#include "platform/interface/application.h"
#include "platform/interface/document.h"
#include "platform/interface/document_writer.h"
#include "platform/interface/holders.h"
#include "platform/interface/image.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/sibling_entries.h"

namespace accessibility_plugin {

namespace {

bool SaveCopy(QN_Document* document, const std::u16string& path) {
  const HostHolder<DocWriterDestroy> writer(DocWriterNew(DocumentGetPDFDocument(document)));
  // The writer works on the open document, so changes that are not saved yet get into the copy.
  // The holder destroys the writer on return.
  DocWriterPrepare(writer);
  return !path.empty() && DocWriterSave(writer, path.c_str(), 0);
}

}  // namespace

QPD_Stream* GetImageMetadata(const ContentItem& item) {
  // The type is tested first, because the calls below treat the page object as an image.
  if (item->GetType() != lumarch::kContentImage) return nullptr;
  QPD_Stream* image = PDFImageGetStream(ImageObjectGetImage(item->GetPageObject()));
  return PDFDictionaryGetStream(PDFStreamGetDict(image), "Metadata");
}

void ShowMetadata(QPD_Stream* metadata) {
  EnsureMorvelTable();
  if (const auto show = FindSiblingEntry(siblingTables.morvel, kShowMetadata)) show(AppGetMainFrame(), metadata);
}

bool CanSaveAsDocument(QN_Document* document, const ContentItems& items) {
  if (items.empty() || DocumentIsModifyLocked(document)) return false;
  if (DocumentGetRestrictionState(document) == kRestrictedFromReading) return false;
  // The page of the first item is the measure for the rest, which is why an empty list has to be
  // turned away above.
  const auto canBeSaved = [page = items.front()->GetPageIndex()](const ContentItem& item) {
    return (IsPageContent(item) || item->GetType() == lumarch::kContentPage) && item->GetPageIndex() == page;
  };
  if (!std::ranges::all_of(items, canBeSaved)) return false;
  EnsureTambrelTable();
  const auto mayExtract = FindSiblingEntry(siblingTables.tambrel, kMayExtractPages);
  return mayExtract && mayExtract(document);
}

bool AuditSpaceUsage(QN_Document* document) {
  EnsureRuskelTable();
  const auto audit = FindSiblingEntry(siblingTables.ruskel, kAuditSpaceUsage);
  if (!audit) return true;
  // A document that has a file and no changes is the same on disk as in memory, so it needs no
  // copy.
  if (!DocumentIsUntitled(document) && !DocumentIsModified(document)) {
    audit(AppGetMainFrame(), u"");
    return true;
  }
  // The object lives until this function returns, so it outlasts the call of the audit that is
  // given its path.
  const PrivateFile copy(u".pdf");
  if (!SaveCopy(document, copy.GetPath())) return false;
  audit(AppGetMainFrame(), copy.GetPath().c_str());
  return true;
}

}  // namespace accessibility_plugin
