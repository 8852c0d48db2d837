/*
 * Connects the operations on documents, pages and annotations to the host's own objects.
 * Application finds and opens documents; from a QN_Document the caller reaches its pages, and from
 * a page its content, annotations and views. The lambdas mostly translate: Windows paths to real
 * ones and back, flags to int, and a missing object to null or an empty text. Many operations take
 * numbers that have no effect here. Handles are mostly used as they come, so they must belong to
 * living objects except where a null check shows otherwise.
 */
#include <algorithm>

#include "platform/host/annotations/interactive_form.h"
#include "platform/host/application/application.h"
#include "platform/host/application/provide.h"
#include "platform/host/base/arrays.h"
#include "platform/host/base/strings.h"
#include "platform/host/content/page.h"
#include "platform/host/pdf/parser.h"
#include "platform/interface/annotation.h"
#include "platform/interface/document.h"
#include "platform/interface/document_keeper.h"
#include "platform/interface/page.h"
#include "platform/interface/permissions.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"

// Holds the share that KeepOpen gives out, without knowing its type. Deleting the keeper drops
// that share.
struct QN_DocumentKeeper {
  std::shared_ptr<void> share;
};

namespace host {
namespace {

std::u16string FileName(const QN_Document& document) {
  const std::u16string path = text::WindowsPath(document.Path());
  // For "C:\docs\a.pdf" the last backslash is at 7 and the name starts at 8. Without a backslash,
  // rfind gives npos, which becomes 0 when 1 is added, so the whole text is the name.
  return path.substr(path.rfind(u'\\') + 1);
}

void ProvideOpening(FunctionTables& tables) {
  tables.Provide(DocumentFromPDFDocument, [](QPD_Document* pdf) { return Application::Get().DocumentOf(pdf); });
  tables.Provide(DocumentGetPDFDocument, [](QN_Document* document) { return document->Pdf(); });
  tables.Provide(DocumentOpenFromPath, [](const char16_t* path, const DocumentOpenRequest* request) {
    // Without a request, the document is opened with an empty password. The password is handed on
    // as UTF-8.
    const std::string password = request ? text::ToUtf8(View(request->password)) : std::string();
    return Application::Get().Open(text::RealPath(View(path)), password);
  });
  tables.Provide(DocumentClose, [](QN_Document* document, int, int, int) -> int {
    // A document that is already closed gives 0, so a caller can tell that this call closed
    // nothing.
    if (!document->IsOpen()) return 0;
    document->Close();
    return 1;
  });
  // Each keeper has a share of its own and must be released by DocumentKeeperRelease.
  tables.Provide(DocumentKeeperNew, [](QN_Document* document) { return new QN_DocumentKeeper{document->KeepOpen()}; });
  tables.Provide(DocumentKeeperRelease, [](QN_DocumentKeeper* keeper) { delete keeper; });
}

void ProvideSaving(FunctionTables& tables) {
  tables.Provide(DocumentSetChanged, [](QN_Document* document) { document->SetChanged(); });
  tables.Provide(DocumentIsModified, [](QN_Document* document) -> int { return document->IsChanged(); });
  // Saving needs a file to write to. DocumentIsUntitled asks the same question the other way
  // round, so an untitled document is exactly one that cannot be saved.
  tables.Provide(DocumentCanBeSaved, [](QN_Document* document) -> int { return !document->Path().empty(); });
  // Both ways to save do the same, whatever numbers come with them.
  tables.Provide(DocumentSaveDirect, [](QN_Document* document, int, int, int) -> int { return document->Save(); });
  tables.Provide(DocumentSave, [](QN_Document* document, int, int, int, int) -> int { return document->Save(); });
  // These do nothing, since saving does by itself what they prepare and tell.
  tables.Provide(DocumentPrepareSave, [](QN_Document*, int) {});
  tables.Provide(DocumentNotifySaved, [](QN_Document*) {});
  // An export reads the document as a save would, so the listeners for beforeSave are told
  // although no file is written here. A closed document tells nobody.
  tables.Provide(DocumentPrepareForExport, [](QN_Document* document, int, int) {
    if (document->IsOpen()) Application::Get().events.documents.Tell(&_qn_doc_event_callbacks_::beforeSave, document);
  });
}

void ProvideFileNames(FunctionTables& tables) {
  tables.Provide(DocumentGetFilePath,
                 [](QN_Document* document, QS_WideString** out) { Answer(out, text::WindowsPath(document->Path())); });
  // One function for both names, so the displayed name is the file name. It accepts a null
  // document and answers with an empty text.
  static constexpr auto name = [](QN_Document* document, QS_WideString** out) {
    Answer(out, document ? FileName(*document) : std::u16string());
  };
  tables.Provide(DocumentGetName, name);
  tables.Provide(DocumentGetDisplayName, name);
  tables.Provide(DocumentIsUntitled, [](QN_Document* document) -> int { return document->Path().empty(); });
}

void ProvideProtection(FunctionTables& tables) {
  // The bits arrive as int and are taken as unsigned, so that the highest bit is a permission like
  // the others and not a sign.
  static constexpr auto hasPermission = [](QN_Document* document, int bits) -> int {
    return document->HasPermission(static_cast<uint32_t>(bits));
  };
  tables.Provide(DocumentHasPermission, hasPermission);
  tables.Provide(DocumentCheckUserPermission, hasPermission);
  // Here 0 means allowed and -1 refused, unlike the operations above, where 0 means no. Both the
  // document's own export flag and the permission to copy are needed.
  tables.Provide(DocumentCheckPermission, [](QN_Document* document, int, int, int) {
    return document->exportAllowed && document->HasPermission(kPermissionCopy) ? 0 : -1;
  });
  tables.Provide(DocumentGetRestrictionState, [](QN_Document* document) { return document->restrictionState; });
  tables.Provide(DocumentGetProtectionKind, [](QN_Document* document) { return document->protectionKind; });
  // Only the owner of an encrypted document may change its security settings.
  tables.Provide(DocumentGetSecurityState, [](QN_Document* document) -> int { return document->HasPermission(~0u); });
  tables.Provide(DocumentGetSecurityHandlerName,
                 [](QN_Document* document, QS_WideString** out) { Answer(out, document->securityHandler); });
  tables.Provide(DocumentIsModifyLocked, [](QN_Document* document) -> int { return document->modifyLocked; });
  tables.Provide(DocumentIsEditLocked, [](QN_Document* document) -> int { return document->editLocked; });
  // Without a PDF behind the document there is no parser either, so the answer is null.
  tables.Provide(DocumentGetParser, [](QN_Document* document) -> QPD_Parser* {
    return document->Pdf() ? ParserOf(document->Pdf()) : nullptr;
  });
}

void ProvidePageContent(FunctionTables& tables) {
  // These do nothing, since a document has no unread parts that a caller could miss, and no working states.
  tables.Provide(DocumentPrepare, [](QN_Document*) {});
  tables.Provide(DocumentSetState, [](QN_Document*, int) {});
  tables.Provide(DocumentReloadPage, [](QN_Document* document, int page, int) { document->Reload(page); });
  tables.Provide(DocumentGetPage, [](QN_Document* document, int page) { return document->Page(page); });
  // An index without a page gives null whatever the flag is. Otherwise a flag other than 0 selects
  // KnownText and 0 selects Text.
  tables.Provide(DocumentGetTextPage, [](QN_Document* document, int index, int flag) -> QPD_TextPage* {
    QN_Page* page = document->Page(index);
    if (!page) return nullptr;
    return flag ? page->KnownText() : page->Text();
  });
  // The result points into the page itself, so the caller has nothing to release and must not use
  // it once the page is gone.
  tables.Provide(PageAuxGet, [](QN_Document* document, int index, int) -> QN_PageAux* {
    QN_Page* page = document->Page(index);
    return page ? &page->aux : nullptr;
  });
  // Finds its page through the pointer that aux holds, so the text of the whole page is refreshed.
  tables.Provide(PageAuxUpdate, [](QN_PageAux* aux) { aux->page->RefreshText(); });
  tables.Provide(DocumentGetPageNumberMode, [](QN_Document*) -> int { return Application::Get().pagesNamedByLabels; });
  tables.Provide(DocumentMovePages, [](QN_Document* document, int destination, QS_WordArray* pages) -> int {
    if (!pages) return 0;
    // MovePages gets the indexes in rising order and each only once: 5, 2, 5, 3 becomes 2, 3, 5.
    // Sorting must come first, since std::unique removes only equal neighbours. The order in which
    // the caller listed the pages is therefore lost.
    std::vector<int> indexes(pages->values.begin(), pages->values.end());
    std::sort(indexes.begin(), indexes.end());
    indexes.erase(std::unique(indexes.begin(), indexes.end()), indexes.end());
    return document->MovePages(destination, indexes);
  });
  tables.Provide(DocumentGetDocHelper, [](QN_Document* document) { return document->Helper(); });
  tables.Provide(DocHelperGetInteractiveForm, [](QN_DocHelper* helper) -> QPD_InteractiveForm* {
    QPD_Document* pdf = helper->document->Pdf();
    QPD_InteractiveForm* form = pdf ? QPD_InteractiveForm::Of(pdf) : nullptr;
    // A form without fields counts as no form, so a caller that gets a pointer can rely on at
    // least one field.
    return form && !form->Fields().empty() ? form : nullptr;
  });
  // Only sets the mark on the object; nothing is added to a list here.
  tables.Provide(DocumentRegisterCallbackObject, [](QN_CallbackObject* object) { object->registered = true; });
}

void ProvidePages(FunctionTables& tables) {
  tables.Provide(PageGetDocument, [](QN_Page* page) { return page->document; });
  tables.Provide(PageGetPDFPage, [](QN_Page* page) { return page->Content(); });
  tables.Provide(PageParseContent, [](QN_Page* page) {
    // A page without content is passed over silently.
    if (QPD_Page* content = page->Content()) content->Parse();
  });
  tables.Provide(PageGetIndex, [](QN_Page* page) { return page->Index(); });
  tables.Provide(PageIsContentParsed, [](QN_Page* page) -> int { return page->IsParsed(); });
  tables.Provide(PageGetAnnot, [](QN_Page* page, QPD_Dictionary* annotation) { return page->Annotation(annotation); });
  tables.Provide(PageGetAnnotList, [](QN_Page* page) { return page->Annotations(); });
  // A page has one view at most: the count is 1 while the page has an index in its document and 0
  // when the index is negative.
  tables.Provide(PageCountPageViews, [](QN_Page* page) -> int { return page->Index() >= 0; });
  // Follows from that count: 0 is the only index that leads to a view, the one in the document's
  // own view.
  tables.Provide(PageGetPageViewByIndex,
                 [](QN_Page* page, int index) { return index == 0 ? page->document->View().PageView(page) : nullptr; });
  // Here the caller names the document view, and null gives null.
  tables.Provide(PageGetPageView,
                 [](QN_Page* page, QN_DocView* view) { return view ? view->PageView(page) : nullptr; });
  // The list of objects does not narrow the work: the page is written as a whole.
  tables.Provide(PageRefreshContent, [](QN_Page* page, QS_PtrArray*) { page->Write(); });
}

void ProvideAnnotationHandles(FunctionTables& tables) {
  tables.Provide(AnnotGetPDFAnnot, [](QN_Annot* annotation) { return annotation->pdf; });
  // An annotation knows only its page, and the document is reached through that.
  tables.Provide(AnnotGetDocument, [](QN_Annot* annotation) { return annotation->page->document; });
  tables.Provide(AnnotGetPage, [](QN_Annot* annotation) { return annotation->page; });
  tables.Provide(AnnotIsFormField, [](QN_Annot* annotation) -> int { return annotation->IsFormField(); });
}

}  // namespace

void ProvideDocuments(FunctionTables& tables) {
  ProvideOpening(tables);
  ProvideSaving(tables);
  ProvideFileNames(tables);
  ProvideProtection(tables);
  ProvidePageContent(tables);
  ProvidePages(tables);
  ProvideAnnotationHandles(tables);
}

}  // namespace host
