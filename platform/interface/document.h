// Documents as the editor shows them: opening, saving, protection, pages. For what stands in the file see
// pdf_document.h.
//
// A handle stays safe to ask after its document was closed: it answers as if there were nothing. The next document that
// is opened may have the same handle, and its pages and views those of the former.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The editor's document of a PDF document; null when the editor does not show it.
inline constexpr HostOperation<26, 2, QN_Document*(QPD_Document* document)> DocumentFromPDFDocument{
    {"DocumentFromPDFDocument"}};

/// Closes the document without asking or saving. Plug-ins hear of it while all its handles still answer. 0 when it was
/// closed before.
inline constexpr HostOperation<26, 3, int(QN_Document* document, int, int, int)> DocumentClose{{"DocumentClose"}};

/// The PDF document, the same handle as long as it is open; null afterwards.
inline constexpr HostOperation<26, 4, QPD_Document*(QN_Document* document)> DocumentGetPDFDocument{
    {"DocumentGetPDFDocument"}};

/// Saves to the document's own file without a dialog. Non-zero when the file holds the document as it is now; an
/// unchanged document is not written.
inline constexpr HostOperation<26, 6, int(QN_Document* document, int, int, int)> DocumentSaveDirect{
    {"DocumentSaveDirect"}};

/// Marks the document as changed.
inline constexpr HostOperation<26, 8, void(QN_Document* document)> DocumentSetChanged{{"DocumentSetChanged"}};

/// Non-zero while there are unsaved changes.
inline constexpr HostOperation<26, 9, int(QN_Document* document)> DocumentIsModified{{"DocumentIsModified"}};

/// Tells everyone who listens that the document was saved.
inline constexpr HostOperation<26, 10, void(QN_Document* document)> DocumentNotifySaved{{"DocumentNotifySaved"}};

/// The view of the document that is in use, see view.h; null when it has none.
inline constexpr HostOperation<26, 24, QN_DocView*(QN_Document* document)> DocumentGetCurrentView{
    {"DocumentGetCurrentView"}};

/// The full path of the file; empty for a document without one.
inline constexpr HostOperation<26, 27, void(QN_Document* document, QS_WideString** out)> DocumentGetFilePath{
    {"DocumentGetFilePath"}};

/// Loads what is still unread. Call it before the whole document is checked or tagged.
inline constexpr HostOperation<26, 34, void(QN_Document* document)> DocumentPrepare{{"DocumentPrepare"}};

/// The parser of the document's file, which leads to its encryption dictionary, see pdf_document.h. Null when there is
/// none.
inline constexpr HostOperation<26, 42, QPD_Parser*(QN_Document* document)> DocumentGetParser{{"DocumentGetParser"}};

/// The text selection, see selection.h. It is there even while no text is selected.
inline constexpr HostOperation<26, 45, QN_TextSelection*(QN_Document* document)> DocumentGetTextSelection{
    {"DocumentGetTextSelection"}};

/// 0 when nothing is restricted, 1 when not even the structure may be read, 2 when it may be read but not edited.
inline constexpr HostOperation<26, 46, int(QN_Document* document)> DocumentGetRestrictionState{
    {"DocumentGetRestrictionState"}};

/// Non-zero when the user may change the security settings of the document.
inline constexpr HostOperation<26, 47, int(QN_Document* document)> DocumentGetSecurityState{
    {"DocumentGetSecurityState"}};

/// Non-zero for a document that has no file yet.
inline constexpr HostOperation<26, 54, int(QN_Document* document)> DocumentIsUntitled{{"DocumentIsUntitled"}};

/// The name of the security handler that protects the document; empty when none does.
inline constexpr HostOperation<26, 55, void(QN_Document* document, QS_WideString** out)> DocumentGetSecurityHandlerName{
    {"DocumentGetSecurityHandlerName"}};

/// The kind of a protection that forbids text recognition, 1 to 4; 0 when there is none.
inline constexpr HostOperation<26, 59, int(QN_Document* document)> DocumentGetProtectionKind{
    {"DocumentGetProtectionKind"}};

/// Answers the same as DocumentHasPermission.
inline constexpr HostOperation<26, 64, int(QN_Document* document, int permission)> DocumentCheckUserPermission{
    {"DocumentCheckUserPermission"}};

/// Non-zero when a permission is granted, named by its bit in "P": 8 to modify, 16 to copy and extract. Without
/// encryption all are.
inline constexpr HostOperation<26, 65, int(QN_Document* document, int permission)> DocumentHasPermission{
    {"DocumentHasPermission"}};

/// Non-zero when the document has a file to be saved to.
inline constexpr HostOperation<26, 72, int(QN_Document* document)> DocumentCanBeSaved{{"DocumentCanBeSaved"}};

/// The window of the document, with its side panels: PanelManagerFromFrame.
inline constexpr HostOperation<26, 75, QN_Window*(QN_Document* document)> DocumentGetFrame{{"DocumentGetFrame"}};

/// Saves in the same way as DocumentSaveDirect. The last argument is 1.
inline constexpr HostOperation<26, 79, int(QN_Document* document, int, int, int, int)> DocumentSave{{"DocumentSave"}};

/// Has pending edits written into the document's objects, where an export reads them.
inline constexpr HostOperation<26, 84, void(QN_Document* document, int, int)> DocumentPrepareForExport{
    {"DocumentPrepareForExport"}};

/// Reads the content and the annotations of a page again from the document's objects; index -1 means every page that
/// was read. The last argument is 1, or 0 while a conversion to PDF/UA runs.
inline constexpr HostOperation<26, 88, void(QN_Document* document, int pageIndex, int)> DocumentReloadPage{
    {"DocumentReloadPage"}};

/// Non-zero while nothing in the document may be modified.
inline constexpr HostOperation<26, 101, int(QN_Document* document)> DocumentIsModifyLocked{{"DocumentIsModifyLocked"}};

/// The object that leads to the interactive form, DocHelperGetInteractiveForm; null for a closed document.
inline constexpr HostOperation<26, 117, QN_DocHelper*(QN_Document* document)> DocumentGetDocHelper{
    {"DocumentGetDocHelper"}};

/// Sets the working state of the document. Plug-ins set 0, the usual one, right after DocumentPrepare.
inline constexpr HostOperation<26, 119, void(QN_Document* document, int state)> DocumentSetState{{"DocumentSetState"}};

/// The page at the index, see page.h; null out of range. The handle belongs to the page and goes with it when pages are
/// moved.
inline constexpr HostOperation<26, 145, QN_Page*(QN_Document* document, int pageIndex)> DocumentGetPage{
    {"DocumentGetPage"}};

/// Registers a callback object, which then hears of new form fields, see action.h.
inline constexpr HostOperation<26, 146, void(QN_CallbackObject* object)> DocumentRegisterCallbackObject{
    {"DocumentRegisterCallbackObject"}};

/// Announces a save. Call it right before DocumentSave.
inline constexpr HostOperation<26, 166, void(QN_Document* document, int)> DocumentPrepareSave{{"DocumentPrepareSave"}};

/// Non-zero while the document is locked against edits.
inline constexpr HostOperation<26, 171, int(QN_Document* document)> DocumentIsEditLocked{{"DocumentIsEditLocked"}};

/// The name by which the user knows the document.
inline constexpr HostOperation<26, 173, void(QN_Document* document, QS_WideString** out)> DocumentGetDisplayName{
    {"DocumentGetDisplayName"}};

/// The text of a page, see text_page.h; made, or read again after a change, when needed. With `existingOnly` 1 the text
/// page that is there, as it was read, or null.
inline constexpr HostOperation<26, 174, QPD_TextPage*(QN_Document* document, int pageIndex, int existingOnly)>
    DocumentGetTextPage{{"DocumentGetTextPage"}};

/// Opens a file; close it with DocumentClose. The request holds the password and may be null. Null when the file cannot
/// be opened or the password is wrong.
inline constexpr HostOperation<26, 178, QN_Document*(const char16_t* path, const DocumentOpenRequest* request)>
    DocumentOpenFromPath{{"DocumentOpenFromPath"}};

/// The file name with its extension; empty for a document without a file.
inline constexpr HostOperation<26, 179, void(QN_Document* document, QS_WideString** out)> DocumentGetName{
    {"DocumentGetName"}};

/// 0 when the document may be exported, -1 when not. The arguments without a name are 1, 1 and 0.
inline constexpr HostOperation<26, 183, int(QN_Document* document, int, int, int), -1> DocumentCheckPermission{
    {"DocumentCheckPermission"}};

/// Non-zero when the user sees page labels in place of page numbers.
inline constexpr HostOperation<26, 189, int(QN_Document* document)> DocumentGetPageNumberMode{
    {"DocumentGetPageNumberMode"}};

/// Moves the pages with these indexes to before the page that has the index `destination` now; the number of pages
/// stands for the end. Page events tell of it. 0 when an index is out of range.
inline constexpr HostOperation<26, 194, int(QN_Document* document, int destination, QS_WordArray* pages)>
    DocumentMovePages{{"DocumentMovePages"}};

/// The page object that the user selected, see selection.h, and the page view that shows it. Null when none is
/// selected.
inline constexpr HostOperation<26, 203, QN_PageTextSource*(QN_Document* document, QN_PageView** pageView), kAlsoForNull>
    DocumentGetPageObjectSelection{{"DocumentGetPageObjectSelection"}};

/// Ends the selection of a page object.
inline constexpr HostOperation<26, 204, void(QN_Document* document)> DocumentClearPageObjectSelection{
    {"DocumentClearPageObjectSelection"}};

/// The number of views.
inline constexpr HostOperation<26, 900, int(QN_Document* document)> DocumentCountViews{{"DocumentCountViews"}};

/// The view at the index; null out of range.
inline constexpr HostOperation<26, 901, QN_DocView*(QN_Document* document, int index)> DocumentGetView{
    {"DocumentGetView"}};

// What the editor makes of the content of a page, such as its text page.

/// The object that stands for it; null for a page that does not exist. The last argument is 0 right after
/// PageRefreshContent and 1 otherwise.
inline constexpr HostOperation<329, 0, QN_PageAux*(QN_Document* document, int pageIndex, int)> PageAuxGet{
    {"PageAuxGet"}};

/// Call it after the content was changed: what the editor makes of it is made again when it is next asked for.
inline constexpr HostOperation<329, 1, void(QN_PageAux* aux)> PageAuxUpdate{{"PageAuxUpdate"}};

// The helper that DocumentGetDocHelper gives.

/// The document's interactive form, see pdf_form_field.h; null when it has no fields.
inline constexpr HostOperation<260, 0, QPD_InteractiveForm*(QN_DocHelper* helper)> DocHelperGetInteractiveForm{
    {"DocHelperGetInteractiveForm"}};
