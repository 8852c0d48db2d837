// Elements, nodes and references of the structure tree.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// 0 element, 1 marked-content reference, 2 object reference.
inline constexpr HostOperation<570, 0, int(QPD_StructElement* element)> StructElementGetKind{{"StructElementGetKind"}};

/// Fills out with the type after role mapping (mapping 1) or as written (0).
inline constexpr HostOperation<570, 1, void(QPD_StructElement* e, int mapping, QS_ByteString** out)>
    StructElementGetMappedType{{"StructElementGetMappedType"}};

/// Number of kids (elements and references).
inline constexpr HostOperation<570, 2, int(QPD_StructElement* e)> StructElementCountKids{{"StructElementCountKids"}};

/// Kid NODE at the index, borrowed, the same handle each time, 0 when out of range.
inline constexpr HostOperation<570, 3, QPD_StructNode*(QPD_StructElement* e, int index)> StructElementGetKid{
    {"StructElementGetKid"}};

/// Fills out with the type as written in S.
inline constexpr HostOperation<570, 4, void(QPD_StructElement* e, QS_ByteString** out)> StructElementGetType{
    {"StructElementGetType"}};

/// Fills out with the text of a StructTextKind; empty when absent.
inline constexpr HostOperation<570, 5, void(QPD_StructElement* e, uint32_t kind, QS_WideString** out)>
    StructElementGetText{{"StructElementGetText"}};

/// Fills out with the bytes of ID; empty when absent.
inline constexpr HostOperation<570, 6, void(QPD_StructElement* e, QS_ByteString** out)> StructElementGetId{
    {"StructElementGetId"}};

/// Writes the text of a StructTextKind, an empty one too.
inline constexpr HostOperation<570, 7, void(QPD_StructElement* e, uint32_t kind, QS_WideString* text)>
    StructElementSetText{{"StructElementSetText"}};

/// Writes "S".
inline constexpr HostOperation<570, 8, void(QPD_StructElement* e, const char* type)> StructElementSetType{
    {"StructElementSetType"}};

/// Writes ID and keeps IDTree in step: old name removed, new name added, tree made when missing.
inline constexpr HostOperation<570, 9, int(QPD_StructElement* element, QS_ByteString* id)> StructElementSetId{
    {"StructElementSetId"}};

/// Value under the key in the attribute object of that owner ("A" as dictionary or array, then class map),
/// borrowed, 0 when absent.
inline constexpr HostOperation<
    570, 12, QPD_Object*(QPD_StructElement* e, const char* owner, const char* key, int zero1, int zero2)>
    StructElementGetAttribute{{"StructElementGetAttribute"}};

/// Stores the value under the owner, making the attribute object when missing; value 0 removes the key; the
/// element takes the value, also when it already holds that same object.
inline constexpr HostOperation<
    570, 13, int(QPD_StructElement* element, const char* owner, const char* key, QPD_Object* value, int)>
    StructElementSetAttribute{{"StructElementSetAttribute"}};

/// Its namespace ("NS"), borrowed, 0 when none.
inline constexpr HostOperation<570, 14, QPD_StructNamespace*(QPD_StructElement* e)> StructElementGetNamespace{
    {"StructElementGetNamespace"}};

/// Fills out with the type after role mapping; with mode 0 an element with a namespace goes through the role maps of
/// namespaces.
inline constexpr HostOperation<570, 17, void(QPD_StructElement* e, int one, int mode, QS_ByteString** out)>
    StructElementGetMappedTypeEx{{"StructElementGetMappedTypeEx"}};

/// Element of an element node, 0 for content and object references.
inline constexpr HostOperation<571, 0, QPD_StructElement*(QPD_StructNode* n)> StructNodeGetElement{
    {"StructNodeGetElement"}};

/// Page dictionary the node names (its own Pg, for a content reference without one that of its parent); null when
/// none; same handle as PDFDocumentGetPage.
inline constexpr HostOperation<571, 1, QPD_Dictionary*(QPD_StructNode* n)> StructNodeGetPage{{"StructNodeGetPage"}};

/// 0 element, 1 marked-content reference, 2 object reference.
inline constexpr HostOperation<571, 2, int(QPD_StructNode* n)> StructNodeGetKind{{"StructNodeGetKind"}};

/// Its marked-content reference, borrowed; 0 for other kinds.
inline constexpr HostOperation<571, 3, QPD_MarkedContentRef*(QPD_StructNode* n)> StructNodeGetMCR{{"StructNodeGetMCR"}};

/// Its object reference, borrowed; 0 for other kinds.
inline constexpr HostOperation<571, 4, QPD_ObjectRef*(QPD_StructNode* n)> StructNodeGetObjectRef{
    {"StructNodeGetObjectRef"}};

/// The dictionary of the element or reference, borrowed; the number object for a plain MCID kid.
inline constexpr HostOperation<571, 5, QPD_Object*(QPD_StructNode* n)> StructNodeGetDict{{"StructNodeGetDict"}};

/// Node of the element handle, borrowed, always the same; 0 for 0.
inline constexpr HostOperation<571, 6, QPD_StructNode*(QPD_StructElement* e)> StructNodeFromElement{
    {"StructNodeFromElement"}};

/// Node of the reference, borrowed, the same handle on every call.
inline constexpr HostOperation<571, 7, QPD_StructNode*(QPD_MarkedContentRef* r)> StructNodeFromMCR{
    {"StructNodeFromMCR"}};

/// Node of the reference, always the same handle.
inline constexpr HostOperation<571, 8, QPD_StructNode*(QPD_ObjectRef* r)> StructNodeFromObjectRef{
    {"StructNodeFromObjectRef"}};

/// Parent ELEMENT, 0 for a top-level element and for a node not linked.
inline constexpr HostOperation<571, 9, QPD_StructElement*(QPD_StructNode* n)> StructNodeGetParent{
    {"StructNodeGetParent"}};

/// Tree of the node, borrowed, 0 when it belongs to none.
inline constexpr HostOperation<571, 10, QPD_StructTree*(QPD_StructNode* n)> StructNodeGetTree{{"StructNodeGetTree"}};

/// Element view of any node, content kids included (StructElementGetKind tells them apart); StructNodeFromElement
/// leads back.
inline constexpr HostOperation<571, 11, QPD_StructElement*(QPD_StructNode* node)> StructNodeGetKidElement{
    {"StructNodeGetKidElement"}};

/// Writes the node's "Pg". References below an element keep the page that they have.
inline constexpr HostOperation<571, 12, void(QPD_StructNode* n, QPD_Dictionary* page)> StructNodeSetPage{
    {"StructNodeSetPage"}};

/// Dictionary of the content that holds the MCID: the page dictionary, or the dictionary of the form stream named
/// by Stm; compared by handle with PDFPageGetDict and PDFFormGetDict.
inline constexpr HostOperation<572, 1, QPD_Dictionary*(QPD_MarkedContentRef* r)> MarkedContentRefGetStream{
    {"MarkedContentRefGetStream"}};

/// MCID, -1 when missing.
inline constexpr HostOperation<572, 3, int(QPD_MarkedContentRef* r)> MarkedContentRefGetMCID{
    {"MarkedContentRefGetMCID"}};

/// The dictionary of an object that is no annotation, form or image, borrowed; 0 otherwise.
inline constexpr HostOperation<573, 1, QPD_Dictionary*(QPD_ObjectRef* reference)> ObjectRefGetDict{
    {"ObjectRefGetDict"}};

/// The StructObjectKind of what is referenced.
inline constexpr HostOperation<573, 2, int(QPD_ObjectRef* r)> ObjectRefGetKind{{"ObjectRefGetKind"}};

/// Dictionary of a referenced image, 0 otherwise.
inline constexpr HostOperation<573, 3, QPD_Dictionary*(QPD_ObjectRef* r)> ObjectRefGetImage{{"ObjectRefGetImage"}};

/// As ObjectRefGetDict.
inline constexpr HostOperation<573, 4, QPD_Dictionary*(QPD_ObjectRef* r)> ObjectRefGetTarget{{"ObjectRefGetTarget"}};

/// The referenced annotation or form XObject dictionary, borrowed; 0 otherwise.
inline constexpr HostOperation<573, 5, QPD_Dictionary*(QPD_ObjectRef* r)> ObjectRefGetObject{{"ObjectRefGetObject"}};

/// URI of the namespace ("http://www.w3.org/1998/Math/MathML" marks a MathML formula).
inline constexpr HostOperation<709, 0, void(QPD_StructNamespace* ns, QS_WideString** out)> StructNamespaceGetURI{
    {"StructNamespaceGetURI"}};
