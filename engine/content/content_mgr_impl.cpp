/*
 * Keeps one content tree per document as a part of that document's record, and puts together the
 * list of handlers that hear of content events. A tree is made only by GetDocContent with `create`
 * set; the other functions look for one and do without it when there is none. Events go first to
 * the tree's own handler, then to the subscribers and last to the application's handler.
 */
#include "engine/content/content_mgr_impl.h"

#include "engine/content/content_events.h"
#include "engine/content/content_subscription.h"
#include "engine/content/doc_content.h"
#include "engine/content/free_mcids.h"
#include "engine/document/document_record.h"
#include "platform/interface/pdf_document.h"

namespace lumarch {

namespace {

/// Keeps the content tree in the document's record. Whoever works with the tree may hold it longer.
struct KeptContent {
  explicit KeptContent(QPD_Document* document) : content(std::make_shared<CPDF_DocContent>(document)) {}

  std::shared_ptr<CPDF_DocContent> content;
};

}  // namespace

CPDF_ContentMgr& GetContentMgrImpl() {
  static CPDF_ContentMgr manager;
  return manager;
}

IPDF_ContentMgr& GetContentMgr() { return GetContentMgrImpl(); }

void ReloadContentItems(QPD_Document* document) {
  // This part is dropped even when the document has no content tree, and before the pages are read
  // again.
  if (DocumentRecord* record = DocumentRecord::Find(document)) record->RemovePart<FreeMCIDs>();
  if (const auto content = GetContentMgrImpl().FindDocContent(document)) {
    content->ReloadPageItem(0, PDFDocumentGetPageCount(document));
  }
}

std::shared_ptr<IPDF_DocContent> CPDF_ContentMgr::GetDocContent(QPD_Document* document, bool create) {
  // A null document takes the lookup path too, so no record is asked for on its behalf.
  if (!document || !create) return FindDocContent(document);
  return DocumentRecord::Of(document).Part<KeptContent>().content;
}

void CPDF_ContentMgr::RemoveDocContent(QPD_Document* document) {
  // Only the record's share goes: a caller that still holds the tree keeps it alive, while the
  // next GetDocContent with `create` builds another.
  if (DocumentRecord* record = DocumentRecord::Find(document)) record->RemovePart<KeptContent>();
}

std::shared_ptr<CPDF_DocContent> CPDF_ContentMgr::FindDocContent(QPD_Document* document) const {
  const KeptContent* kept = FindDocumentPart<KeptContent>(document);
  return kept ? kept->content : nullptr;
}

std::vector<IPDF_ContentEventHandler*> GetContentEventHandlers(QPD_Document* document) {
  const auto content = GetContentMgrImpl().FindDocContent(document);
  std::vector<IPDF_ContentEventHandler*> handlers = ContentSubscription::GetHandlers(document);
  // A missing own handler is inserted as null and erased below, together with an unset application
  // handler.
  handlers.insert(handlers.begin(), content ? content->GetOwnEventHandler() : nullptr);
  handlers.push_back(GetContentMgrImpl().GetEventHandler());
  std::erase(handlers, nullptr);
  return handlers;
}

void FireOnPageContentChanged(QPD_Document* document, int pageIndex) {
  FireContentEvent(document, &IPDF_ContentEventHandler::OnPageContentChanged, pageIndex);
}

}  // namespace lumarch
