// Which documents the editor shows, and what the plug-in may do with them.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The editor's document of a PDF document; null for one that the editor does not show, and for null.
QN_Document* FindShownDocument(QPD_Document* document);
/// Null without an active document.
QPD_Document* GetActivePdfDocument();

/// The answers of `DocumentGetRestrictionState`.
enum RestrictionState : int {
  kUnrestricted = 0,
  /// Nothing may be read, not even the structure.
  kRestrictedFromReading = 1,
  kRestrictedFromEditing = 2,
};

/// True when the active document may be checked. A protection that forbids all else does not matter: the check has to
/// tell about it.
bool IsActiveDocumentCheckable();
/// True when the structure of the active document may be read.
bool IsActiveDocumentReadable();
/// True when the active document may be changed.
bool IsActiveDocumentEditable();
/// False when restrictions, encryption, rights management or a sensitivity label of the active document forbid exports.
bool IsExportAllowed();
/// True when the document carries a sensitivity label.
bool CheckSensitivityLabel(QN_Document* document);

/// Has the editor take up the changed objects of a page. False when the document has no such page.
bool RefreshPageContent(QN_Document* document, int pageIndex);

namespace CGeneralUtils {

/// True when the plug-in may change the document and nothing locks it at the moment.
bool CanEditDocument(QN_Document* document);
/// Does the same for a PDF document. True for one that the editor does not show.
bool CanEditPdfDocument(QPD_Document* document);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
