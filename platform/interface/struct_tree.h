// The structure tree of a document.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The structure tree of the document, as StructTreeOpen; 0 when it has none and create is 0.
inline constexpr HostOperation<569, 0, QPD_StructTree*(QPD_Document* document, int create)> StructTreeFromDocument{
    {"StructTreeFromDocument"}};

/// Number of top-level elements.
inline constexpr HostOperation<569, 1, int(QPD_StructTree* tree)> StructTreeCountKids{{"StructTreeCountKids"}};

/// Top-level ELEMENT at the index (not a node), borrowed, 0 when out of range.
inline constexpr HostOperation<569, 2, QPD_StructElement*(QPD_StructTree* tree, int index)> StructTreeGetKid{
    {"StructTreeGetKid"}};

/// The reference that names the object's marked content, borrowed; with create 0 only one that exists, else 0.
inline constexpr HostOperation<569, 3,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* holder, QPD_PageObject* obj, int create)>
    StructTreeGetMCRForObject{{"StructTreeGetMCRForObject"}};

/// As StructTreeGetMCRForObject, for callers that name the annotation whose content it is: page dictionary, holder,
/// annotation dictionary, page object.
inline constexpr HostOperation<
    569, 4, QPD_MarkedContentRef*(QPD_StructTree* tree, void* a1, void* a2, void* a3, void* a4, int create)>
    StructTreeGetMCRAlt{{"StructTreeGetMCRAlt"}};

/// The reference to the annotation, form or image, borrowed; with create 1 a new unlinked one when there is none. The
/// object gets its "StructParent" when the reference is linked.
inline constexpr HostOperation<569, 5,
                               QPD_ObjectRef*(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Object* obj, int create)>
    StructTreeGetObjectRef{{"StructTreeGetObjectRef"}};

/// As StructTreeGetObjectRef, with the page dictionary and the object untyped.
inline constexpr HostOperation<569, 6, QPD_ObjectRef*(QPD_StructTree* tree, void* a1, void* a2, int create)>
    StructTreeGetObjectRefAlt1{{"StructTreeGetObjectRefAlt1"}};

/// As StructTreeGetObjectRef, with the page dictionary and the object untyped.
inline constexpr HostOperation<569, 7, QPD_ObjectRef*(QPD_StructTree* tree, void* a1, void* a2, int create)>
    StructTreeGetObjectRefAlt2{{"StructTreeGetObjectRefAlt2"}};

/// As StructTreeGetObjectRef, for an annotation.
inline constexpr HostOperation<
    569, 8, QPD_ObjectRef*(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Dictionary* annot, int create)>
    StructTreeGetAnnotRef{{"StructTreeGetAnnotRef"}};

/// Takes the node with its subtree out of its parent's kids and out of the ParentTree; the handle stays valid and
/// can be inserted again (undo, moves).
inline constexpr HostOperation<569, 9, void(QPD_StructTree* tree, QPD_StructNode* node)> StructTreeRemoveNode{
    {"StructTreeRemoveNode"}};

/// Drops the caller's hold on the tree; nothing in the document changes, and its nodes stay valid.
inline constexpr HostOperation<569, 10, void(QPD_StructTree* tree)> StructTreeRelease{{"StructTreeRelease"}};

/// The StructTreeRoot dictionary; borrowed; null when missing.
inline constexpr HostOperation<569, 11, QPD_Dictionary*(QPD_StructTree* tree)> StructTreeGetRootDict{
    {"StructTreeGetRootDict"}};

/// The element of a structure element dictionary, borrowed; 0 when it is none.
inline constexpr HostOperation<569, 12, QPD_StructElement*(QPD_StructTree* tree, QPD_Dictionary* dict)>
    StructTreeGetElementFromDict{{"StructTreeGetElementFromDict"}};

/// New element of the type (UTF-8) without a parent; a page is stored as its "Pg"; 0 on failure.
inline constexpr HostOperation<569, 13,
                               QPD_StructElement*(QPD_StructTree* tree, const char* type, QPD_Dictionary* page)>
    StructTreeCreateElement{{"StructTreeCreateElement"}};

/// Non-zero when the node can be reached from the tree's root; 0 after its removal and for a new node.
inline constexpr HostOperation<569, 14, int(QPD_StructTree* tree, QPD_StructNode* node)> StructTreeContainsNode{
    {"StructTreeContainsNode"}};

/// Links the element as top-level kid at the index, as StructTreeInsertKid.
inline constexpr HostOperation<569, 15, int(QPD_StructTree* tree, QPD_StructElement* element, int index)>
    StructTreeInsertTopElement{{"StructTreeInsertTopElement"}};

/// Links the node with all that hangs below it as the parent's kid at the index; behind the last kid means the end. 0
/// when nothing was changed, because the node would hang below itself or too deep.
inline constexpr HostOperation<569, 16,
                               int(QPD_StructTree* tree, QPD_StructNode* node, QPD_StructElement* parent, int index)>
    StructTreeInsertKid{{"StructTreeInsertKid"}};

/// Its document, borrowed; the same handle as everywhere (map key).
inline constexpr HostOperation<569, 17, QPD_Document*(QPD_StructTree* tree)> StructTreeGetDocument{
    {"StructTreeGetDocument"}};

/// The reference with that MCID in that content, borrowed; with create 1 a new unlinked one when there is none.
inline constexpr HostOperation<569, 18,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* holder, uint32_t mcid, int create)>
    StructTreeGetMCR{{"StructTreeGetMCR"}};

/// As StructTreeGetMCR, for content in an appearance stream of the annotation.
inline constexpr HostOperation<569, 19,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* holder, QPD_Dictionary* annot, uint32_t mcid,
                                                     int create)>
    StructTreeGetMCREx{{"StructTreeGetMCREx"}};

/// Calls proc for every element with content on the page, its ancestors included, each once and in document order;
/// proc answers 0 to go on. Answers what proc answered last.
inline constexpr HostOperation<
    569, 20, int(QPD_StructTree* tree, QPD_Dictionary* page, int (*proc)(QPD_StructNode* node, void* data), void* data)>
    StructTreeEnumPageNodes{{"StructTreeEnumPageNodes"}};

/// Element that carries the ID now, 0 when none; must follow undo, which rewrites the element dictionary
/// directly.
inline constexpr HostOperation<569, 21, QPD_StructElement*(QPD_StructTree* tree, const char* id, int length)>
    StructTreeFindElementById{{"StructTreeFindElementById"}};

/// Structure tree of the document, 0 when it has none and create is 0; create 1 makes "StructTreeRoot"; owned,
/// release with StructTreeRelease; hand out one tree and the same node handles as long as the document is open.
inline constexpr HostOperation<569, 23, QPD_StructTree*(QPD_Document* pdf, int create, int option)> StructTreeOpen{
    {"StructTreeOpen"}};

/// View of the catalog's MarkInfo; owned, release with MarkInfoRelease; null on failure.
inline constexpr HostOperation<574, 0, QPD_MarkInfo*(QPD_Document* pdf)> MarkInfoCreate{{"MarkInfoCreate"}};

/// Frees the access object, the document stays as written.
inline constexpr HostOperation<574, 1, void(QPD_MarkInfo* mi)> MarkInfoRelease{{"MarkInfoRelease"}};

/// Value of Marked; 0 when absent.
inline constexpr HostOperation<574, 2, int(QPD_MarkInfo* info)> MarkInfoIsTagged{{"MarkInfoIsTagged"}};

/// Writes "Marked" true or false, making "MarkInfo" when missing.
inline constexpr HostOperation<574, 5, void(QPD_MarkInfo* mi, int tagged)> MarkInfoSetTagged{{"MarkInfoSetTagged"}};
