// Structure elements, and the references that hang below them and lead to page content and to objects.
//
// Element, marked-content reference and object reference are all nodes of the structure tree. StructNodeGetElement and
// its kin lead from a node to what it is, StructNodeFromElement and its kin lead back. Handles last as long as the
// document is open, also after the node was taken out of the tree.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// The type after the role map; with `mapped` 0 as StructElementGetType.
inline constexpr HostOperation<570, 1, void(QPD_StructElement* element, int mapped, QS_ByteString** out)>
    StructElementGetMappedType{{"StructElementGetMappedType"}};

/// The number of kids of all kinds.
inline constexpr HostOperation<570, 2, int(QPD_StructElement* element)> StructElementCountKids{
    {"StructElementCountKids"}};

/// The node of the kid at the index; null out of range.
inline constexpr HostOperation<570, 3, QPD_StructNode*(QPD_StructElement* element, int index)> StructElementGetKid{
    {"StructElementGetKid"}};

/// The type as written, "S".
inline constexpr HostOperation<570, 4, void(QPD_StructElement* element, QS_ByteString** out)> StructElementGetType{
    {"StructElementGetType"}};

/// The text of a `StructTextKind`; empty when there is none.
inline constexpr HostOperation<570, 5, void(QPD_StructElement* element, uint32_t kind, QS_WideString** out)>
    StructElementGetText{{"StructElementGetText"}};

/// The bytes of the "ID"; empty when there is none.
inline constexpr HostOperation<570, 6, void(QPD_StructElement* element, QS_ByteString** out)> StructElementGetId{
    {"StructElementGetId"}};

/// Writes the text of a `StructTextKind`, an empty one too.
inline constexpr HostOperation<570, 7, void(QPD_StructElement* element, uint32_t kind, QS_WideString* text)>
    StructElementSetText{{"StructElementSetText"}};

/// Writes the type. The namespace ("NS") changes with it when it does not know the new one.
inline constexpr HostOperation<570, 8, void(QPD_StructElement* element, const char* type)> StructElementSetType{
    {"StructElementSetType"}};

/// Writes the "ID" and keeps the "IDTree" of the document in step; an empty one removes it.
inline constexpr HostOperation<570, 9, int(QPD_StructElement* element, QS_ByteString* id)> StructElementSetId{
    {"StructElementSetId"}};

/// The value of an attribute of that owner, such as "Table", from the element itself or else its classes. Null when
/// there is none.
inline constexpr HostOperation<570, 12,
                               QPD_Object*(QPD_StructElement* element, const char* owner, const char* key, int, int)>
    StructElementGetAttribute{{"StructElementGetAttribute"}};

/// Writes an attribute of that owner; null removes it. The value belongs to the element from then on; it may be the
/// very object that StructElementGetAttribute gave.
inline constexpr HostOperation<
    570, 13, int(QPD_StructElement* element, const char* owner, const char* key, QPD_Object* value, int)>
    StructElementSetAttribute{{"StructElementSetAttribute"}};

/// Gives each header cell of a table that has no "Scope" one, by what stands below and beside it.
inline constexpr HostOperation<570, 900, void(QPD_StructElement* table)> StructElementWriteScopes{
    {"StructElementWriteScopes"}};

/// The namespace that the element names; null when it names none.
inline constexpr HostOperation<570, 14, QPD_StructNamespace*(QPD_StructElement* element)> StructElementGetNamespace{
    {"StructElementGetNamespace"}};

/// The type after the role map. With `mode` 0 an element with a namespace goes through the role maps of namespaces,
/// with 1 it does not. The argument without a name is 1.
inline constexpr HostOperation<570, 17, void(QPD_StructElement* element, int, int mode, QS_ByteString** out)>
    StructElementGetMappedTypeEx{{"StructElementGetMappedTypeEx"}};

// Nodes.

/// The node as an element; null for a reference.
inline constexpr HostOperation<571, 0, QPD_StructElement*(QPD_StructNode* node)> StructNodeGetElement{
    {"StructNodeGetElement"}};

/// The page dictionary that an element names itself; for a reference also the one that it gets from the elements above.
/// Null when there is none.
inline constexpr HostOperation<571, 1, QPD_Dictionary*(QPD_StructNode* node)> StructNodeGetPage{{"StructNodeGetPage"}};

/// The `StructNodeKind`.
inline constexpr HostOperation<571, 2, int(QPD_StructNode* node), -1> StructNodeGetKind{{"StructNodeGetKind"}};

/// The node as a marked-content reference; null for the other kinds.
inline constexpr HostOperation<571, 3, QPD_MarkedContentRef*(QPD_StructNode* node)> StructNodeGetMCR{
    {"StructNodeGetMCR"}};

/// The node as an object reference; null for the other kinds.
inline constexpr HostOperation<571, 4, QPD_ObjectRef*(QPD_StructNode* node)> StructNodeGetObjectRef{
    {"StructNodeGetObjectRef"}};

/// What stands for the node in the "K" of its parent: its dictionary, or the number of a plain MCID. Null for a new
/// reference that was not inserted yet.
inline constexpr HostOperation<571, 5, QPD_Object*(QPD_StructNode* node)> StructNodeGetDict{{"StructNodeGetDict"}};

/// The node of the element.
inline constexpr HostOperation<571, 6, QPD_StructNode*(QPD_StructElement* element)> StructNodeFromElement{
    {"StructNodeFromElement"}};

/// The node of the reference.
inline constexpr HostOperation<571, 7, QPD_StructNode*(QPD_MarkedContentRef* reference)> StructNodeFromMCR{
    {"StructNodeFromMCR"}};

/// The node of the reference.
inline constexpr HostOperation<571, 8, QPD_StructNode*(QPD_ObjectRef* reference)> StructNodeFromObjectRef{
    {"StructNodeFromObjectRef"}};

/// The parent element; null at the top level and for a node that is not in the tree.
inline constexpr HostOperation<571, 9, QPD_StructElement*(QPD_StructNode* node)> StructNodeGetParent{
    {"StructNodeGetParent"}};

/// The tree that the node was made for.
inline constexpr HostOperation<571, 10, QPD_StructTree*(QPD_StructNode* node)> StructNodeGetTree{{"StructNodeGetTree"}};

/// Writes the page that the node names. References below an element keep the page that they have.
inline constexpr HostOperation<571, 12, void(QPD_StructNode* node, QPD_Dictionary* page)> StructNodeSetPage{
    {"StructNodeSetPage"}};

// References to marked content.

/// The dictionary of the content with the MCID: that of the page, as PDFPageGetDict gives it, or that of a form
/// XObject, as PDFFormGetDict does.
inline constexpr HostOperation<572, 1, QPD_Dictionary*(QPD_MarkedContentRef* reference)> MarkedContentRefGetStream{
    {"MarkedContentRefGetStream"}};

/// The MCID; -1 when it is missing.
inline constexpr HostOperation<572, 3, int(QPD_MarkedContentRef* reference), -1> MarkedContentRefGetMCID{
    {"MarkedContentRefGetMCID"}};

// References to objects.

/// The dictionary of an object that is no annotation, form or image; null for those.
inline constexpr HostOperation<573, 1, QPD_Dictionary*(QPD_ObjectRef* reference)> ObjectRefGetDict{
    {"ObjectRefGetDict"}};

/// The `StructObjectKind` of the object.
inline constexpr HostOperation<573, 2, int(QPD_ObjectRef* reference)> ObjectRefGetKind{{"ObjectRefGetKind"}};

/// The dictionary of an image; null for another object.
inline constexpr HostOperation<573, 3, QPD_Dictionary*(QPD_ObjectRef* reference)> ObjectRefGetImage{
    {"ObjectRefGetImage"}};

/// Answers the same as ObjectRefGetDict.
inline constexpr HostOperation<573, 4, QPD_Dictionary*(QPD_ObjectRef* reference)> ObjectRefGetTarget{
    {"ObjectRefGetTarget"}};

/// The dictionary of an annotation or a form; null for another object.
inline constexpr HostOperation<573, 5, QPD_Dictionary*(QPD_ObjectRef* reference)> ObjectRefGetObject{
    {"ObjectRefGetObject"}};

// Namespaces.

/// The name of the namespace, such as "http://www.w3.org/1998/Math/MathML".
inline constexpr HostOperation<709, 0, void(QPD_StructNamespace* nameSpace, QS_WideString** out)> StructNamespaceGetURI{
    {"StructNamespaceGetURI"}};
