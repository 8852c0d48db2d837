// Documents as the editor shows them.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Borrowed application document that shows the PDF document, 0 when none (must be safe for a closed document).
inline constexpr HostOperation<26, 2, QN_Document*(QPD_Document* pdf)> DocumentFromPDFDocument{
    {"DocumentFromPDFDocument"}};

/// Closes without asking or saving (all three 0); fires the document-closing callback first.
inline constexpr HostOperation<26, 3, int(QN_Document* document, int, int, int)> DocumentClose{{"DocumentClose"}};

/// PDF document of an application document; borrowed; always the same handle while it is open (map key); null on
/// failure.
inline constexpr HostOperation<26, 4, QPD_Document*(QN_Document* doc)> DocumentGetPDFDocument{
    {"DocumentGetPDFDocument"}};

/// Saves to the document's own file without dialogs (all 0); non-zero when the file holds the document as it is now. An
/// unchanged document is not written.
inline constexpr HostOperation<26, 6, int(QN_Document* document, int, int, int)> DocumentSaveDirect{
    {"DocumentSaveDirect"}};

/// Marks the document as modified; DocumentIsModified then answers non-zero.
inline constexpr HostOperation<26, 8, void(QN_Document* doc)> DocumentSetChanged{{"DocumentSetChanged"}};

/// Non-zero while there are unsaved changes.
inline constexpr HostOperation<26, 9, int(QN_Document* document)> DocumentIsModified{{"DocumentIsModified"}};

/// Tells the host's listeners that the document was saved.
inline constexpr HostOperation<26, 10, void(QN_Document* document)> DocumentNotifySaved{{"DocumentNotifySaved"}};

/// Document view in use; borrowed; null when the document has no window.
inline constexpr HostOperation<26, 24, QN_DocView*(QN_Document* doc)> DocumentGetCurrentView{
    {"DocumentGetCurrentView"}};

/// The permission flags in force: P of the encryption dictionary, all bits set without encryption or for the
/// owner.
inline constexpr HostOperation<26, 25, uint32_t(QN_Document* document)> DocumentGetPermissions{
    {"DocumentGetPermissions"}};

/// Full path with backslashes; the provider cuts the folder at the last backslash (character 92).
inline constexpr HostOperation<26, 27, void(QN_Document* doc, QS_WideString** out)> DocumentGetFilePath{
    {"DocumentGetFilePath"}};

/// Loads what is still unread, before a check or tagging starts.
inline constexpr HostOperation<26, 34, void(QN_Document* document)> DocumentPrepare{{"DocumentPrepare"}};

/// File parser, source of the encryption dictionary; borrowed; null for a document without file.
inline constexpr HostOperation<26, 42, QPD_Parser*(QN_Document* doc)> DocumentGetParser{{"DocumentGetParser"}};

/// Text-selection object of the document; borrowed; may exist without selected text; null when there is none.
inline constexpr HostOperation<26, 45, QN_TextSelection*(QN_Document* doc)> DocumentGetTextSelection{
    {"DocumentGetTextSelection"}};

/// 0 free, 1 the structure may not even be read, 2 no editing.
inline constexpr HostOperation<26, 46, int(QN_Document* doc)> DocumentGetRestrictionState{
    {"DocumentGetRestrictionState"}};

/// Non-zero when the user may change the document's security settings (gate of the fix of rule 257).
inline constexpr HostOperation<26, 47, int(QN_Document* document)> DocumentGetSecurityState{
    {"DocumentGetSecurityState"}};

/// Non-zero for a document that has no file yet.
inline constexpr HostOperation<26, 54, int(QN_Document* document)> DocumentIsUntitled{{"DocumentIsUntitled"}};

/// Name of the security handler, empty for none; two names forbid export.
inline constexpr HostOperation<26, 55, void(QN_Document* doc, QS_WideString** out)> DocumentGetSecurityHandlerName{
    {"DocumentGetSecurityHandlerName"}};

/// 0 none; 1 to 4 kinds of protection that forbid text recognition.
inline constexpr HostOperation<26, 59, int(QN_Document* document)> DocumentGetProtectionKind{
    {"DocumentGetProtectionKind"}};

/// Non-zero when the user holds the permission; asked with 16 (copy).
inline constexpr HostOperation<26, 64, int(QN_Document* document, int bit)> DocumentCheckUserPermission{
    {"DocumentCheckUserPermission"}};

/// Non-zero when the permission bit is granted: 8 modify, 16 copy or extract; true for an unencrypted document.
inline constexpr HostOperation<26, 65, int(QN_Document* doc, int permission)> DocumentHasPermission{
    {"DocumentHasPermission"}};

/// Non-zero when saving is possible.
inline constexpr HostOperation<26, 72, int(QN_Document* document)> DocumentCanBeSaved{{"DocumentCanBeSaved"}};

/// Window frame of the document, key to its panel manager; borrowed.
inline constexpr HostOperation<26, 75, QN_Window*(QN_Document* document)> DocumentGetFrame{{"DocumentGetFrame"}};

/// The same (arguments 0,0,0,1: no dialog).
inline constexpr HostOperation<26, 79, int(QN_Document* document, int, int, int, int)> DocumentSave{{"DocumentSave"}};

/// Finishes pending edits before an export (both 0).
inline constexpr HostOperation<26, 84, void(QN_Document* document, int, int)> DocumentPrepareForExport{
    {"DocumentPrepareForExport"}};

/// Reads the content and annotations of the page again from the PDF objects; index -1 for every loaded page.
inline constexpr HostOperation<26, 88, void(QN_Document* doc, int pageIndex, int one)> DocumentReloadPage{
    {"DocumentReloadPage"}};

/// Second lock test of the editable rule; same operation as DocumentIsModifyLocked.
inline constexpr HostOperation<26, 101, int(QN_Document* doc)> DocumentIsModifyLocked{{"DocumentIsModifyLocked"}};

/// Helper object, only tested: 0 leaves a page node of the Content panel unloaded.
inline constexpr HostOperation<26, 117, QN_DocHelper*(QN_Document* doc)> DocumentGetDocHelper{{"DocumentGetDocHelper"}};

/// Sets the working state of the document; 0 is the plain one.
inline constexpr HostOperation<26, 119, void(QN_Document* document, int state)> DocumentSetState{{"DocumentSetState"}};

/// Application page of the index; borrowed, kept by the document; null when the document has no such page (this
/// is the page-range test).
inline constexpr HostOperation<26, 145, QN_Page*(QN_Document* doc, int pageIndex)> DocumentGetPage{{"DocumentGetPage"}};

/// Registers a callback object, which hears of new form fields from now on.
inline constexpr HostOperation<26, 146, void(QN_CallbackObject* object)> DocumentRegisterCallbackObject{
    {"DocumentRegisterCallbackObject"}};

/// As DocumentFromPDFDocument; used for the file name only.
inline constexpr HostOperation<26, 160, QN_Document*(QPD_Document* pdf)> DocumentOfPDFDocument{
    {"DocumentOfPDFDocument"}};

/// Called with 0 right before DocumentSave.
inline constexpr HostOperation<26, 166, void(QN_Document* document, int flag)> DocumentPrepareSave{
    {"DocumentPrepareSave"}};

/// Non-zero while edits are locked: no overlay, no row drops, not editable.
inline constexpr HostOperation<26, 171, int(QN_Document* doc)> DocumentIsEditLocked{{"DocumentIsEditLocked"}};

/// The name under which the user knows the document.
inline constexpr HostOperation<26, 173, void(QN_Document* document, QS_WideString** out)> DocumentGetDisplayName{
    {"DocumentGetDisplayName"}};

/// Text page of the page, borrowed. Flag 0: made when there is none, and up to date; 1: what is there, or null.
inline constexpr HostOperation<26, 174, QPD_TextPage*(QN_Document* doc, int pageIndex, int flag)> DocumentGetTextPage{
    {"DocumentGetTextPage"}};

/// Opens a file with the request (password and options), to be closed with DocumentClose; 0 when it cannot be
/// opened or the password is wrong.
inline constexpr HostOperation<26, 178, QN_Document*(const char16_t* path, const DocumentOpenRequest* request)>
    DocumentOpenFromPath{{"DocumentOpenFromPath"}};

/// The file name with its extension; empty for an untitled document.
inline constexpr HostOperation<26, 179, void(QN_Document* doc, QS_WideString** out)> DocumentGetName{
    {"DocumentGetName"}};

/// 0 when export is allowed, -1 when not.
inline constexpr HostOperation<26, 183, int(QN_Document* doc, int one, int one2, int zero)> DocumentCheckPermission{
    {"DocumentCheckPermission"}};

/// Non-zero when pages are named by their labels.
inline constexpr HostOperation<26, 189, int(QN_Document* document)> DocumentGetPageNumberMode{
    {"DocumentGetPageNumberMode"}};

/// Moves the listed pages to the destination index and tells the page-event record; non-zero on success.
inline constexpr HostOperation<26, 194, int(QN_Document* doc, int destination, QS_WordArray* pages)> DocumentMovePages{
    {"DocumentMovePages"}};

/// The selected page object and, by the out parameter, its page view; null when no page object is selected.
inline constexpr HostOperation<26, 203, QN_PageTextSource*(QN_Document* document, QN_PageView** pageView)>
    DocumentGetPageObjectSelection{{"DocumentGetPageObjectSelection"}};

/// Drops the page-object selection.
inline constexpr HostOperation<26, 204, void(QN_Document* document)> DocumentClearPageObjectSelection{
    {"DocumentClearPageObjectSelection"}};

/// Number of views.
inline constexpr HostOperation<26, 900, int(QN_Document* document)> DocumentCountViews{{"DocumentCountViews"}};

/// View, borrowed.
inline constexpr HostOperation<26, 901, QN_DocView*(QN_Document* document, int index)> DocumentGetView{
    {"DocumentGetView"}};

/// Weak reference; also made for a null document; owned, release with DocumentRefRelease.
inline constexpr HostOperation<324, 0, QN_DocumentRef*(QN_Document* document)> DocumentRefNew{{"DocumentRefNew"}};

/// Releases the reference, not the document.
inline constexpr HostOperation<324, 1, void(QN_DocumentRef* reference)> DocumentRefRelease{{"DocumentRefRelease"}};

/// The document while it is open, null once it is closed or when the reference was made for none.
inline constexpr HostOperation<324, 3, QN_Document*(QN_DocumentRef* ref)> DocumentRefGet{{"DocumentRefGet"}};

/// Auxiliary object of the page, 0 when there is none; flag 0 when pages are flushed, 1 on a refresh.
inline constexpr HostOperation<329, 0, QN_PageAux*(QN_Document* doc, int pageIndex, int flag)> PageAuxGet{
    {"PageAuxGet"}};

/// Brings it up to date after a content change; nothing is read back.
inline constexpr HostOperation<329, 1, void(QN_PageAux* aux)> PageAuxUpdate{{"PageAuxUpdate"}};

/// Interactive form of the document; borrowed; null when it has no fields.
inline constexpr HostOperation<260, 0, QPD_InteractiveForm*(QN_DocHelper* helper)> DocHelperGetInteractiveForm{
    {"DocHelperGetInteractiveForm"}};
