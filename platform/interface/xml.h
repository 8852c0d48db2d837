// XML elements. A new one belongs to the caller until it is added to a parent; otherwise release it with
// XMLElementRelease.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new element; null on failure.
inline constexpr HostOperation<126, 3, QS_XMLElement*(const char* tag)> XMLElementNewTag{{"XMLElementNewTag"}};

/// Frees an element without parent and all that is in it.
inline constexpr HostOperation<126, 5, void(QS_XMLElement* element)> XMLElementRelease{{"XMLElementRelease"}};

/// Sets an attribute. The name may have a prefix, as "xml:lang".
inline constexpr HostOperation<126, 29, void(QS_XMLElement* element, const char* name, QS_WideString* value)>
    XMLElementSetAttrValue{{"XMLElementSetAttrValue"}};

/// Appends a child.
inline constexpr HostOperation<126, 33, void(QS_XMLElement* parent, QS_XMLElement* child)> XMLElementAddChild{
    {"XMLElementAddChild"}};

/// Appends a text, which is escaped when the element is written.
inline constexpr HostOperation<126, 34, void(QS_XMLElement* element, QS_WideString* text, int)> XMLElementAddContent{
    {"XMLElementAddContent"}};

/// The element with all that is in it as XML: UTF-8 without a declaration.
inline constexpr HostOperation<126, 39, void(QS_XMLElement* element, QS_ByteString** out)> XMLElementOutputStream{
    {"XMLElementOutputStream"}};

/// The XMP metadata of a document as a new element; null when they cannot be read.
inline constexpr HostOperation<126, 41, QS_XMLElement*(QPD_Metadata* metadata)> XMLElementFromMetadata{
    {"XMLElementFromMetadata"}};

/// The number of child elements. Texts don't count.
inline constexpr HostOperation<126, 900, int(QS_XMLElement* element)> XMLElementCountChildren{
    {"XMLElementCountChildren"}};

/// The first child element with that tag, and with that prefix unless it is empty. Null when there is none.
inline constexpr HostOperation<126, 901, QS_XMLElement*(QS_XMLElement* element, const char* prefix, const char* tag)>
    XMLElementFindChild{{"XMLElementFindChild"}};

/// An attribute as a number; 0, and the value left alone, when it is missing.
inline constexpr HostOperation<126, 902, int(QS_XMLElement* element, const char* name, int* value)>
    XMLElementGetAttrInteger{{"XMLElementGetAttrInteger"}};

/// An attribute as a text; 0, and the text left alone, when it is missing.
inline constexpr HostOperation<126, 903, int(QS_XMLElement* element, const char* name, QS_WideString** out)>
    XMLElementGetAttrValue{{"XMLElementGetAttrValue"}};

/// The child element at the index; null out of range.
inline constexpr HostOperation<126, 904, QS_XMLElement*(QS_XMLElement* element, int index)> XMLElementGetChild{
    {"XMLElementGetChild"}};

/// The tag without its prefix.
inline constexpr HostOperation<126, 905, void(QS_XMLElement* element, QS_ByteString** out)> XMLElementGetTagName{
    {"XMLElementGetTagName"}};

/// A new element without a tag, for XMLElementSetTag.
inline constexpr HostOperation<126, 906, QS_XMLElement*()> XMLElementNew{{"XMLElementNew"}};

/// The root of a document as a new element; null when it is no well-formed XML.
inline constexpr HostOperation<126, 907, QS_XMLElement*(const void* buffer, size_t length, int, int)> XMLElementParse{
    {"XMLElementParse"}};

/// Sets an attribute to a number.
inline constexpr HostOperation<126, 908, void(QS_XMLElement* element, const char* name, int value)>
    XMLElementSetAttrInteger{{"XMLElementSetAttrInteger"}};

/// Sets the tag.
inline constexpr HostOperation<126, 909, void(QS_XMLElement* element, const char* tag)> XMLElementSetTag{
    {"XMLElementSetTag"}};
