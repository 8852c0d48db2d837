// The structure tree of a document: finding, making, linking and removing nodes, see struct_node.h.
//
// References are found only while they are in the tree. With `create` 1 a new one is made when there is none; otherwise
// the answer is null. A new node changes the file only once it is inserted. "ParentTree", "StructParent" and the like
// are kept right through every edit.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The number of elements at the top level.
inline constexpr HostOperation<569, 1, int(QPD_StructTree* tree)> StructTreeCountKids{{"StructTreeCountKids"}};

/// The element (not its node) at the index of the top level; null out of range.
inline constexpr HostOperation<569, 2, QPD_StructElement*(QPD_StructTree* tree, int index)> StructTreeGetKid{
    {"StructTreeGetKid"}};

/// The reference to the marked content that a page object is in; null also for an object without an MCID.
inline constexpr HostOperation<569, 3,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* list, QPD_PageObject* object, int create)>
    StructTreeGetMCRForObject{{"StructTreeGetMCRForObject"}};

/// Answers the same as StructTreeGetMCRForObject, for callers that name the annotation whose appearance it is.
inline constexpr HostOperation<569, 4,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, void* page, void* list, void* annotation,
                                                     void* object, int create)>
    StructTreeGetMCRAlt{{"StructTreeGetMCRAlt"}};

/// The reference to the object on that page.
inline constexpr HostOperation<
    569, 5, QPD_ObjectRef*(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Object* object, int create)>
    StructTreeGetObjectRef{{"StructTreeGetObjectRef"}};

/// Answers the same as StructTreeGetObjectRef, for a page dictionary and an object without types.
inline constexpr HostOperation<569, 6, QPD_ObjectRef*(QPD_StructTree* tree, void* page, void* object, int create)>
    StructTreeGetObjectRefAlt1{{"StructTreeGetObjectRefAlt1"}};

/// Answers the same as StructTreeGetObjectRefAlt1.
inline constexpr HostOperation<569, 7, QPD_ObjectRef*(QPD_StructTree* tree, void* page, void* object, int create)>
    StructTreeGetObjectRefAlt2{{"StructTreeGetObjectRefAlt2"}};

/// Answers the same as StructTreeGetObjectRef, for the dictionary of an annotation.
inline constexpr HostOperation<
    569, 8, QPD_ObjectRef*(QPD_StructTree* tree, QPD_Dictionary* page, QPD_Dictionary* annotation, int create)>
    StructTreeGetAnnotRef{{"StructTreeGetAnnotRef"}};

/// Takes the node with all that hangs below it out of the tree. It can be inserted again.
inline constexpr HostOperation<569, 9, void(QPD_StructTree* tree, QPD_StructNode* node)> StructTreeRemoveNode{
    {"StructTreeRemoveNode"}};

/// Gives the tree back. Nothing in the document changes, and its nodes stay valid.
inline constexpr HostOperation<569, 10, void(QPD_StructTree* tree)> StructTreeRelease{{"StructTreeRelease"}};

/// The "StructTreeRoot" dictionary.
inline constexpr HostOperation<569, 11, QPD_Dictionary*(QPD_StructTree* tree)> StructTreeGetRootDict{
    {"StructTreeGetRootDict"}};

/// A new element of that type, given in UTF-8. The page that it names may be null. Null without a type.
inline constexpr HostOperation<569, 13,
                               QPD_StructElement*(QPD_StructTree* tree, const char* type, QPD_Dictionary* page)>
    StructTreeCreateElement{{"StructTreeCreateElement"}};

/// Non-zero while the node is in the tree: not when it is new, nor after it or an element above it was removed.
inline constexpr HostOperation<569, 14, int(QPD_StructTree* tree, QPD_StructNode* node)> StructTreeContainsNode{
    {"StructTreeContainsNode"}};

/// Puts the element into the top level, in the same way as StructTreeInsertKid.
inline constexpr HostOperation<569, 15, int(QPD_StructTree* tree, QPD_StructElement* element, int index)>
    StructTreeInsertTopElement{{"StructTreeInsertTopElement"}};

/// Makes the node, with all that hangs below it, the kid of the parent at the index; behind the last kid means the end.
/// A node that is in the tree is moved: the index counts without it. 0 when nothing was changed, because the node would
/// hang below itself or too deep.
inline constexpr HostOperation<569, 16,
                               int(QPD_StructTree* tree, QPD_StructNode* node, QPD_StructElement* parent, int index)>
    StructTreeInsertKid{{"StructTreeInsertKid"}};

/// The document of the tree.
inline constexpr HostOperation<569, 17, QPD_Document*(QPD_StructTree* tree)> StructTreeGetDocument{
    {"StructTreeGetDocument"}};

/// The reference to the marked content with that MCID in the list, or in that of the page for null.
inline constexpr HostOperation<569, 18,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* list, uint32_t mcid, int create)>
    StructTreeGetMCR{{"StructTreeGetMCR"}};

/// Answers the same as StructTreeGetMCR, for content in an appearance of the annotation.
inline constexpr HostOperation<569, 19,
                               QPD_MarkedContentRef*(QPD_StructTree* tree, QPD_Dictionary* page,
                                                     QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                                     uint32_t mcid, int create)>
    StructTreeGetMCREx{{"StructTreeGetMCREx"}};

/// Calls the procedure for every element with content on the page and for all elements above them, each once and in
/// document order, until it answers other than 0. The answer is its last one.
inline constexpr HostOperation<569, 20,
                               int(QPD_StructTree* tree, QPD_Dictionary* page,
                                   int (*procedure)(QPD_StructNode* node, void* data), void* data)>
    StructTreeEnumPageNodes{{"StructTreeEnumPageNodes"}};

/// The element with that "ID" now; null when there is none.
inline constexpr HostOperation<569, 21, QPD_StructElement*(QPD_StructTree* tree, const char* id, int length)>
    StructTreeFindElementById{{"StructTreeFindElementById"}};

/// The structure tree of the document; release with StructTreeRelease. With `create` 1 a document without one gets it,
/// otherwise the answer is null. The last argument is 1.
inline constexpr HostOperation<569, 23, QPD_StructTree*(QPD_Document* document, int create, int)> StructTreeOpen{
    {"StructTreeOpen"}};

/// A new object that reads and writes "MarkInfo"; release with MarkInfoRelease. Null on failure.
inline constexpr HostOperation<574, 0, QPD_MarkInfo*(QPD_Document* document)> MarkInfoCreate{{"MarkInfoCreate"}};

/// Frees the object. What was written stays.
inline constexpr HostOperation<574, 1, void(QPD_MarkInfo* info)> MarkInfoRelease{{"MarkInfoRelease"}};

/// Non-zero when the document says that it is tagged.
inline constexpr HostOperation<574, 2, int(QPD_MarkInfo* info)> MarkInfoIsTagged{{"MarkInfoIsTagged"}};

/// Writes whether the document is tagged.
inline constexpr HostOperation<574, 5, void(QPD_MarkInfo* info, int tagged)> MarkInfoSetTagged{{"MarkInfoSetTagged"}};
