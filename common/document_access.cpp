/*
 * Decides what the plug-in may do with a document by combining the host's permissions, restriction
 * state, encryption and labels. The questions about the active document build on each other:
 * readable includes checkable, and export includes readable and adds further barriers. Each asks
 * the host anew, so an answer holds for the moment of the call and nothing is cached. The
 * `CGeneralUtils` functions take the document from the caller and also look at its locks.
 */
#include "common/document_access.h"

#include "common/sibling_tables.h"
#include "platform/interface/application.h"
#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/sibling_entries.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

bool IsRestricted(QN_Document* document) {
  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  // A document without a PDF document behind it counts as restricted, so callers need no check of
  // their own for that.
  return !pdfDocument || PDFDocumentIsRestricted(pdfDocument);
}

bool IsUnrestrictedWithPermission(QN_Document* document) {
  // Both must hold: the permission to modify and a state of exactly `kUnrestricted`.
  // `kRestrictedFromEditing` fails here although it passes `IsActiveDocumentCheckable`.
  return DocumentHasPermission(document, kPermissionModify) && DocumentGetRestrictionState(document) == kUnrestricted;
}

/// True for a document that is encrypted for certain people, who may not pass its content on.
bool IsEncryptedForCertificates(QN_Document* document) {
  QPD_Dictionary* encryption = PDFDictionaryGetDict(ParserGetTrailer(DocumentGetParser(document)), "Encrypt");
  return HostBytes(PDFDictionaryGetString, encryption, "Filter") == "Adobe.PubSec";
}

bool IsRightsManaged(QN_Document* document) {
  const std::u16string handler = HostText(DocumentGetSecurityHandlerName, document);
  return handler == u"RMS Encryption" || handler == u"Vessary DRM Encryption";
}

}  // namespace

QN_Document* FindShownDocument(QPD_Document* document) { return DocumentFromPDFDocument(document); }

QPD_Document* GetActivePdfDocument() { return DocumentGetPDFDocument(AppGetActiveDocument()); }

bool IsActiveDocumentCheckable() {
  QN_Document* document = AppGetActiveDocument();
  return document && DocumentGetRestrictionState(document) != kRestrictedFromReading;
}

bool IsActiveDocumentReadable() { return IsActiveDocumentCheckable() && !IsRestricted(AppGetActiveDocument()); }

bool IsActiveDocumentEditable() {
  QN_Document* document = AppGetActiveDocument();
  return document && !IsRestricted(document) && IsUnrestrictedWithPermission(document);
}

bool IsExportAllowed() {
  QN_Document* document = AppGetActiveDocument();
  // The readable test comes first because it rules out a null document; the calls right after it
  // pass the pointer on unchecked.
  return IsActiveDocumentReadable() && !IsEncryptedForCertificates(document) &&
         DocumentCheckPermission(document, 1, 1, 0) != -1 && !IsRightsManaged(document) &&
         !CheckSensitivityLabel(document);
}

bool CheckSensitivityLabel(QN_Document* document) {
  if (!document) return false;
  // The plug-in for sensitivity labels knows best; without it the label still shows in the document's properties.
  QN_HFT* labels = HFTManagerFindTable("Corlisk Extension HFT", 1);
  // Its answer is final, also when it is no: the properties are then not searched.
  if (auto* hasLabel = FindSiblingEntry(labels, kHasSensitivityLabel)) return hasLabel(document);

  QPD_Document* pdfDocument = DocumentGetPDFDocument(document);
  if (!pdfDocument) return false;
  HostHolder<WideStringArrayDestroy> names(WideStringArrayNew());
  const int count = PDFDocumentGetPropertyNames(pdfDocument, names);
  for (int i = 0; i < count; ++i) {
    WideStringHolder name(WideStringNew());
    WideStringArrayGetAt(names, i, name.Address());
    WideStringAdjust(name);
    // The prefix of the name decides; the property's value is not read, and the first match ends
    // the search.
    if (TextOf(name).starts_with(u"MSIP_LABEL_")) return true;
  }
  return false;
}

bool RefreshPageContent(QN_Document* document, int pageIndex) {
  QN_Page* page = DocumentGetPage(document, pageIndex);
  if (!page) return false;
  const HostHolder<PtrArrayDestroy> pages(PtrArrayNew());
  PtrArrayAdd(pages, PageGetPDFPage(page));
  PageRefreshContent(page, pages);
  return true;
}

namespace CGeneralUtils {

bool CanEditDocument(QN_Document* document) {
  return document && IsUnrestrictedWithPermission(document) && !DocumentIsEditLocked(document) &&
         !DocumentIsModifyLocked(document);
}

bool CanEditPdfDocument(QPD_Document* document) {
  // Null has to be refused first: `FindShownDocument` gives null for it too, which the last line
  // would take for a document that is not shown and so may be changed.
  if (!document) return false;
  QN_Document* shown = FindShownDocument(document);
  return !shown || CanEditDocument(shown);
}

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
