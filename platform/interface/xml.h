// XML elements.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New element; owned until added to a parent, release with XMLElementRelease; 0 on failure.
inline constexpr HostOperation<126, 3, QS_XMLElement*(const char* tag)> XMLElementNewTag{{"XMLElementNewTag"}};

/// Frees the element with its subtree.
inline constexpr HostOperation<126, 5, void(QS_XMLElement* e)> XMLElementRelease{{"XMLElementRelease"}};

/// Sets an attribute; xml:lang keeps its prefix.
inline constexpr HostOperation<126, 29, void(QS_XMLElement* element, const char* name, QS_WideString* value)>
    XMLElementSetAttrValue{{"XMLElementSetAttrValue"}};

/// Appends; the parent owns the child from then on.
inline constexpr HostOperation<126, 33, void(QS_XMLElement* parent, QS_XMLElement* child)> XMLElementAddChild{
    {"XMLElementAddChild"}};

/// Appends character content as one child (flag 0 = plain text, to be escaped).
inline constexpr HostOperation<126, 34, void(QS_XMLElement* element, QS_WideString* text, int flag)>
    XMLElementAddContent{{"XMLElementAddContent"}};

/// Inserts before the index-th child, text pieces counted; an index beyond the end appends; the parent owns the
/// child.
inline constexpr HostOperation<126, 35, void(QS_XMLElement* parent, int index, QS_XMLElement* child)>
    XMLElementInsertChild{{"XMLElementInsertChild"}};

/// Fills out with well-formed UTF-8 XML of the subtree, escaped, without declaration.
inline constexpr HostOperation<126, 39, void(QS_XMLElement* element, QS_ByteString** result)> XMLElementOutputStream{
    {"XMLElementOutputStream"}};

/// The XMP packet as an element; owned until added, release with XMLElementRelease; 0 when it cannot be parsed.
inline constexpr HostOperation<126, 41, QS_XMLElement*(QPD_Metadata* metadata)> XMLElementFromMetadata{
    {"XMLElementFromMetadata"}};

/// Number of child elements.
inline constexpr HostOperation<126, 900, int(QS_XMLElement* element)> XMLElementCountChildren{
    {"XMLElementCountChildren"}};

/// First child of the tag, borrowed, 0 when none.
inline constexpr HostOperation<126, 901, QS_XMLElement*(QS_XMLElement* element, const char* nameSpace, const char* tag)>
    XMLElementFindChild{{"XMLElementFindChild"}};

/// Decimal value; value untouched when the attribute is missing.
inline constexpr HostOperation<126, 902, int(QS_XMLElement* element, const char* name, int* value)>
    XMLElementGetAttrInteger{{"XMLElementGetAttrInteger"}};

/// Text value.
inline constexpr HostOperation<126, 903, int(QS_XMLElement* element, const char* name, QS_WideString** value)>
    XMLElementGetAttrValue{{"XMLElementGetAttrValue"}};

/// Child, borrowed.
inline constexpr HostOperation<126, 904, QS_XMLElement*(QS_XMLElement* element, int index)> XMLElementGetChild{
    {"XMLElementGetChild"}};

/// Tag without namespace.
inline constexpr HostOperation<126, 905, void(QS_XMLElement* element, QS_ByteString** result)> XMLElementGetTagName{
    {"XMLElementGetTagName"}};

/// Element without tag, owned until added to a parent.
inline constexpr HostOperation<126, 906, QS_XMLElement*()> XMLElementNew{{"XMLElementNew"}};

/// Root element, owned, 0 when it is not XML; must accept one NUL byte at the end.
inline constexpr HostOperation<126, 907, QS_XMLElement*(const void* buffer, size_t length, int, int)> XMLElementParse{
    {"XMLElementParse"}};

/// Writes decimal text.
inline constexpr HostOperation<126, 908, void(QS_XMLElement* element, const char* name, int value)>
    XMLElementSetAttrInteger{{"XMLElementSetAttrInteger"}};

/// Sets the tag.
inline constexpr HostOperation<126, 909, void(QS_XMLElement* element, const char* tag)> XMLElementSetTag{
    {"XMLElementSetTag"}};
