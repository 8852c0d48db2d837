// XML elements that callers hold, build and take apart.
//
// All of them are nodes of one pugixml document, so that an element keeps its handle when it moves under another one.
// The handle is the node itself.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

#include "platform/interface/types.h"

namespace host {

inline pugi::xml_node XmlNode(QS_XMLElement* element) {
  return pugi::xml_node(reinterpret_cast<pugi::xml_node_struct*>(element));
}
inline QS_XMLElement* XmlHandle(pugi::xml_node node) {
  return reinterpret_cast<QS_XMLElement*>(node.internal_object());
}

/// The name behind the prefix of a namespace.
inline std::string_view LocalName(std::string_view name) { return name.substr(name.find(':') + 1); }

/// Makes an element without a parent, which the caller owns. A tag that is no XML name is turned into one.
QS_XMLElement* NewXmlElement(std::string_view tag);
/// The root element of a document, which the caller owns. Null when it is not well-formed.
QS_XMLElement* ParseXml(std::string_view document);
/// Frees an element with its subtree. Does nothing for one that has a parent.
void ReleaseXmlElement(QS_XMLElement* element);

/// True for an element that is nested so deep that freeing it would exhaust the stack. No person writes such.
bool IsNestedTooDeep(pugi::xml_node root);
/// The element as UTF-8, without a declaration and without any blank of its own.
std::string WriteXml(pugi::xml_node node);

/// The name in UTF-8, with "_" for the characters that no XML name has. It may come in any encoding of PDF.
std::string XmlName(std::string_view name);
/// The text in UTF-8, without the characters that XML cannot hold.
std::string XmlText(std::u16string_view text);

}  // namespace host
