// Which documents the editor shows, and what the plug-in may do with them.
#pragma once

#include "platform/interface/types.h"

namespace accessibility_plugin {

/// The editor's document of a PDF document; null for one that the editor does not show, and for null.
QN_Document* FindShownDocument(QPD_Document* document);
/// Null without an active document.
QPD_Document* GetActivePdfDocument();

/// What `DocumentGetRestrictionState` answers.
enum RestrictionState : int {
  kUnrestricted = 0,
  /// Not even the structure may be read.
  kRestrictedFromReading = 1,
  kRestrictedFromEditing = 2,
};

/// The active document may be checked: a protection that forbids all else is what the check has to tell about.
bool IsActiveDocumentCheckable();
/// The structure of the active document may be read.
bool IsActiveDocumentReadable();
/// The active document may be changed.
bool IsActiveDocumentEditable();
/// The active document may be exported: neither its restrictions, its encryption, its rights management nor a
/// sensitivity label forbid it.
bool IsExportAllowed();
/// True when the document carries a sensitivity label.
bool CheckSensitivityLabel(QN_Document* document);

/// Has the editor take up the changed objects of a page. False when the document has no such page.
bool RefreshPageContent(QN_Document* document, int pageIndex);

namespace CGeneralUtils {

/// The plug-in may change the document, which is not locked for the moment either.
bool CanEditDocument(QN_Document* document);
/// The same. A document that the editor does not show is free.
bool CanEditPdfDocument(QPD_Document* document);

}  // namespace CGeneralUtils
}  // namespace accessibility_plugin
