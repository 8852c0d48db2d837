// What the accessibility plug-in offers to other plug-ins in its function table.
//
// The lines above an entry are its contract. What they don't say otherwise:
//
// - Entries are called on the user-interface thread, at any time after the table was published.
// - A document is one that the editor has open. Null and a document that was closed make an entry fail.
// - A node of the structure tree is named by its key: the indexes that lead to it from the root, each written as its
//   number of digits followed by the digits. "1012" is the third kid of the first element; the root has the empty key.
//   Keys hold until the structure changes.
// - An entry that fails, as for a key that names nothing, answers false, 0 or null and leaves `out` as it is.
// - `out` is a string that the caller has made. Objects in an answer are the document's.
#pragma once

#include "platform/interface/extension_records.h"
#include "platform/interface/function_tables.h"

namespace lumarch_extension {

inline constexpr const char* kTableName = "Lumarch Extension HFT";
inline constexpr int kTableVersion = 1;
/// Entry 34 has no procedure.
inline constexpr int kEntryCount = 51;

using NeighbourEntry = TableEntry<bool(QPD_Document* document, QS_ByteString* key, QS_ByteString** out)>;
using TypeEntry = TableEntry<void(QPD_Document* document, QS_ByteString* key, QS_ByteString** out)>;
using TextEntry = TableEntry<void(QPD_Document* document, QS_ByteString* key, QS_WideString** out)>;
using ContentTextEntry =
    TableEntry<bool(QPD_Document* document, QS_ByteString* key, int32_t start, int32_t count, QS_WideString** out)>;

// Keys.

/// The key of a host node; fails for one that is not in the tree. As for the host, the handle ends with its document.
inline constexpr TableEntry<bool(QPD_StructNode* node, QS_ByteString** out)> kGetNodeKey{0};
/// The key of the root. Fails for a document without structure.
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString** out)> kGetRootKey{1};
// The keys of neighbours. These entries fail when there is no such neighbour.
inline constexpr NeighbourEntry kGetNextSiblingKey{2};
inline constexpr NeighbourEntry kGetPrevSiblingKey{3};
inline constexpr NeighbourEntry kGetParentKey{4};
inline constexpr NeighbourEntry kGetFirstChildKey{5};
/// -1 when `a` comes first in the order of the tree, 1 when `b` does, else 0.
inline constexpr TableEntry<int32_t(QS_ByteString* a, QS_ByteString* b)> kCompareKeys{6};
/// True when the node is `top` or lies below it.
inline constexpr TableEntry<bool(QS_ByteString* key, QS_ByteString* top)> kIsKeyWithin{7};
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString* key)> kIsValidKey{20};

// What a node is.

/// The `StructNodeKind`; the root counts as an element.
inline constexpr TableEntry<int32_t(QPD_Document* document, QS_ByteString* key)> kGetKind{18};
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString* key)> kIsMarkedContentRef{21};
/// The type as written, in UTF-8.
inline constexpr TypeEntry kGetStructTypeEntry{9};
/// The type after the role maps.
inline constexpr TypeEntry kGetRoleMappedType{10};
/// The `StructObjectKind` of an object reference.
inline constexpr TableEntry<uint32_t(QPD_Document* document, QS_ByteString* key)> kGetContentItemType{19};
/// The annotation of an object reference.
inline constexpr TableEntry<QPD_Object*(QPD_Document* document, QS_ByteString* key)> kGetReferencedObject{11};

// What an element says. A text that it does not have is empty.

inline constexpr TextEntry kGetActualText{12};
inline constexpr TextEntry kGetAlt{13};
inline constexpr TextEntry kGetID{17};
inline constexpr TextEntry kGetTitle{47};
/// The text of "E". For a reference to marked content, the one that the content has.
inline constexpr TextEntry kGetExpansionText{14};
/// The text of `kGetExpansionText`, and the "ActualText" of the content for a reference to marked content.
inline constexpr TableEntry<void(QPD_Document* document, QS_ByteString* key, QS_WideString** out,
                                 QS_WideString** actualText)>
    kGetExpansionTextEx{46};
/// The text of a `StructTextKind`.
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString* key, uint32_t kind, QS_WideString** out)>
    kGetText{37};
/// The object number of what the node's dictionary has under the name, 0 for a direct object. -1 for a failure.
inline constexpr TableEntry<int32_t(QPD_Document* document, QS_ByteString* key, const char* name)> kGetDictObjectNumber{
    15};
/// The value of an attribute of that owner, such as "Table".
inline constexpr TableEntry<QPD_Object*(QPD_Document* document, QS_ByteString* key, const char* owner,
                                        const char* name)>
    kGetAttribute{16};
/// Appends the description and the MathML of the element's first supplementary file, if it has files.
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString* key, QS_WideStringArray* out)>
    kGetAssociatedFiles{39};

// Content.

/// The page that the node names, else the one that all its kids lie on; -1 when there is no such page.
inline constexpr TableEntry<int32_t(QPD_Document* document, QS_ByteString* key)> kGetPageIndex{8};
/// The first page that the node or one below it has.
inline constexpr TableEntry<QN_Page*(QPD_Document* document, QS_ByteString* key)> kGetElementPage{24};
/// The characters that a reference to marked content shows, its blanks too; a count of -1 means all that follow.
inline constexpr ContentTextEntry kGetContentText{22};
/// The text of `kGetContentText`, with blanks and line ends where its pieces only stand apart.
inline constexpr ContentTextEntry kGetContentTextFromTextPage{36};
/// The box around characters of `kGetContentText`. With start -1 that around all content of any node, which fails
/// unless it lies on one page.
inline constexpr TableEntry<bool(QPD_Document* document, QS_ByteString* key, int32_t start, int32_t count,
                                 FloatRect* out)>
    kGetContentBBox{23};

// The structure as a whole.

/// Adds a listener. The record stays the caller's and must live until it is removed. A record that is added twice hears
/// everything twice.
inline constexpr TableEntry<void(ExtTagEventListener* listener)> kAddTagEventListener{26};
/// Removes a listener once. It hears nothing more, not even the event that is being told.
inline constexpr TableEntry<void(ExtTagEventListener* listener)> kRemoveTagEventListener{27};
/// The structure tree, borrowed until the structure is released or replaced. With `create` a document without one gets
/// one.
inline constexpr TableEntry<QPD_StructTree*(QPD_Document* document, bool create)> kGetStructTreeHandle{28};
/// The structure tree as `kGetStructTreeHandle` gives it. `option` is the last argument of StructTreeOpen.
inline constexpr TableEntry<QPD_StructTree*(QPD_Document* document, bool create, bool option)> kGetStructTreeHandleEx{
    45};
/// Has the structure read afresh on its next use.
inline constexpr TableEntry<void(QPD_Document* document)> kReleaseTagTree{29};
/// Takes all pages out of the structure, under a progress bar, provided that the Order panel has a view of the
/// document.
inline constexpr TableEntry<void(QPD_Document* document)> kClearDocumentStructure{42};

// Tagging. Each call is one undo step. Whether the document may be changed is for the caller to ask.

/// Tags the document automatically, under a progress bar. Fails for one that may not be changed.
inline constexpr TableEntry<bool(QPD_Document* document)> kAutoTagDocument{30};
/// Makes characters of the page's text, given as inclusive ranges, the content of a "Link" with the annotation.
inline constexpr TableEntry<void(QN_PageView* pageView, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                                 QPD_Annot* link)>
    kRetagSelectionWithLinks{32};
/// Tags what lies wholly in the region, at the end of the page's "Part". The first call for a page appends that element
/// to the structure, also when it fails because the region is empty.
inline constexpr TableEntry<bool(QPD_Document* document, const TemplateTagRegion* region)> kTagPageRegion{48};
/// Replaces the structure of the target by that of the template, a document with the same layout: text is tagged as
/// that which lies in its place in the template. Options and result may be null.
///
/// Success removes everything that is no text from the target's pages: pictures, lines, and form XObjects with the text
/// in them. After `PlacementFailed`, and an `InternalError` while placing, the target has what was placed so far; after
/// the other failures it is as before.
inline constexpr TableEntry<bool(QPD_Document* templateDocument, QPD_Document* target,
                                 const TemplateTagOptions* options, TemplateTagResult* result)>
    kApplyTemplateTags{49};

// Comments.

/// Replaces what is in the array by a `CommentRecord*` for each comment of the page, replies behind what they answer.
/// The mode is a `CommentsMode`. The records live until `kReleaseCommentsInfo`, and a change of the role map shows only
/// after that.
inline constexpr TableEntry<bool(QPD_Document* document, QPD_Page* page, QPD_AnnotList* annotations, uint32_t mode,
                                 QS_PtrArray** out)>
    kGetCommentsInfo{43};
/// Frees the records of all calls.
inline constexpr TableEntry<void()> kReleaseCommentsInfo{44};

// Files. Paths are Windows paths; passwords may be null.

/// Checks the file with the user's choice of rules, writes the HTML report and saves the file. Says how it goes on the
/// console.
inline constexpr TableEntry<bool(const char16_t* pdfPath, const char16_t* password, const char16_t* reportPath)>
    kRunCommandLineCheck{38};
/// Copies the file, unless both paths are the same, and removes from the copy the text that is painted last over the
/// body of several pages, such as "DRAFT". 1 when the copy was saved.
inline constexpr TableEntry<int32_t(const char16_t* sourcePath, const char16_t* targetPath, const char16_t* password)>
    kRemoveRepeatedTextToFile{50};
/// Exports the active document to a file that the user chooses: as XML for 1, else as accessible text.
inline constexpr TableEntry<bool(uint32_t kind)> kExportDocument{35};

// The plug-in itself.

inline constexpr TableEntry<void()> kDoNothing{25};
/// Sets whether the structure follows changes of annotations, as it does at first. Answers the former state.
inline constexpr TableEntry<bool(bool follow)> kSetAppFlag{31};
/// Repairs what a rule of the check finds. For the rules and their arguments see engine/check/document_fixes.h.
inline constexpr TableEntry<bool(QPD_Document* document, int32_t rule, void* argument)> kApplyFix{33};
/// Has a panel show the active document anew: 0 Tags, 1 Content, 2 Order. 1 when there is no such panel or document.
inline constexpr TableEntry<int32_t(uint32_t panel)> kRefreshPanel{40};
/// Has the checker panel judge a rule again, where it shows the document. Only `kExtractionRule` can be, and only
/// after the user has asked to fix it.
inline constexpr TableEntry<void(QPD_Document* document, uint32_t rule)> kRefreshCheckRule{41};

}  // namespace lumarch_extension
