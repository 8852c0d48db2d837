/*
 * Supplies the procedures for building, parsing, searching and writing XML, with pugixml nodes
 * behind the handles. All elements live in one shared document, where new and parsed ones hang
 * under a common root until they are added to a parent. Names pass through `XmlName` and wide
 * texts through `XmlText` on their way into the tree, so that what is written out stays valid.
 * Results are copied into strings that the caller made.
 */
#include "platform/host/base/provide_parts.h"
#include "platform/host/base/strings.h"
#include "platform/host/base/xml_element.h"
#include "platform/interface/xml.h"
#include "platform/text/text.h"

namespace host {
namespace {

// Takes what stands before the first colon: "a:b" gives "a", and "b" gives an empty prefix.
std::string_view Prefix(pugi::xml_node node) {
  const std::string_view name = node.name();
  const size_t colon = name.find(':');
  return colon == name.npos ? std::string_view() : name.substr(0, colon);
}

// Cleans the name just as `SetAttribute` does, so an attribute set as "my key" and stored as
// "my_key" is found under either name.
pugi::xml_attribute Attribute(QS_XMLElement* element, const char* name) {
  return XmlNode(element).attribute(XmlName(View(name)).c_str());
}

void SetAttribute(QS_XMLElement* element, const char* name, const std::string& value) {
  pugi::xml_attribute attribute = Attribute(element, name);
  // Appends only when the attribute is missing; setting it again replaces the value instead of
  // making a duplicate, which XML forbids.
  if (!attribute) attribute = XmlNode(element).append_attribute(XmlName(View(name)).c_str());
  attribute.set_value(value.c_str());
}

void ProvideElements(FunctionTables& tables) {
  tables.Provide(XMLElementNew, [] { return NewXmlElement({}); });
  tables.Provide(XMLElementNewTag, [](const char* tag) { return NewXmlElement(View(tag)); });
  // Removes only elements directly under the shared root. One that was added to a parent stays
  // there and goes with that parent.
  tables.Provide(XMLElementRelease, ReleaseXmlElement);
  tables.Provide(XMLElementParse, [](const void* buffer, size_t length, int, int) {
    // A null buffer counts as empty whatever its length says.
    std::string_view document(static_cast<const char*>(buffer), buffer ? length : 0);
    // The length may include a terminator, which is not part of the document. One NUL at most is
    // dropped.
    if (document.ends_with('\0')) document.remove_suffix(1);
    return ParseXml(document);
  });
  tables.Provide(XMLElementOutputStream,
                 [](QS_XMLElement* element, QS_ByteString** result) { Answer(result, WriteXml(XmlNode(element))); });
  tables.Provide(XMLElementSetTag, [](QS_XMLElement* element, const char* tag) {
    XmlNode(element).set_name(XmlName(View(tag)).c_str());
  });
  tables.Provide(XMLElementGetTagName, [](QS_XMLElement* element, QS_ByteString** result) {
    Answer(result, std::string(LocalName(XmlNode(element).name())));
  });
}

void ProvideAttributes(FunctionTables& tables) {
  tables.Provide(XMLElementSetAttrValue, [](QS_XMLElement* element, const char* name, QS_WideString* value) {
    SetAttribute(element, name, XmlText(View(value)));
  });
  tables.Provide(XMLElementSetAttrInteger, [](QS_XMLElement* element, const char* name, int value) {
    SetAttribute(element, name, std::to_string(value));
  });
  tables.Provide(XMLElementGetAttrValue, [](QS_XMLElement* element, const char* name, QS_WideString** value) -> int {
    const pugi::xml_attribute attribute = Attribute(element, name);
    if (attribute) Answer(value, text::FromUtf8(attribute.value()));
    // In pugixml `empty()` tells whether the attribute is missing, not whether its value is blank.
    // So a present attribute with the value "" still gives 1, and a missing one gives 0 and leaves
    // the caller's string alone.
    return !attribute.empty();
  });
  tables.Provide(XMLElementGetAttrInteger, [](QS_XMLElement* element, const char* name, int* value) -> int {
    const pugi::xml_attribute attribute = Attribute(element, name);
    // A missing attribute leaves the caller's number as it was, so it can hold a default. With a
    // null `value` the call only tests whether the attribute exists.
    if (attribute && value) *value = attribute.as_int(*value);
    return !attribute.empty();
  });
}

void ProvideChildren(FunctionTables& tables) {
  // Moves the child with its subtree rather than copying it. pugixml moves nodes only within one
  // document, which is why all elements share one.
  tables.Provide(XMLElementAddChild,
                 [](QS_XMLElement* parent, QS_XMLElement* child) { XmlNode(parent).append_move(XmlNode(child)); });
  tables.Provide(XMLElementAddContent, [](QS_XMLElement* element, QS_WideString* text, int) {
    // Each call appends another text node behind the existing children; earlier text is not
    // replaced.
    XmlNode(element).append_child(pugi::node_pcdata).set_value(XmlText(View(text)).c_str());
  });
  tables.Provide(XMLElementCountChildren, [](QS_XMLElement* element) {
    int count = 0;
    // Texts are child nodes too, but only elements count, so the count matches the indexes of
    // `XMLElementGetChild`.
    for (pugi::xml_node child : XmlNode(element)) count += child.type() == pugi::node_element;
    return count;
  });
  tables.Provide(XMLElementGetChild, [](QS_XMLElement* element, int index) -> QS_XMLElement* {
    // The type is tested first, so texts do not use up the index: among text, A, text, B, index 1
    // finds B. An index past the last element gives null.
    for (pugi::xml_node child : XmlNode(element))
      if (child.type() == pugi::node_element && index-- == 0) return XmlHandle(child);
    return nullptr;
  });
  tables.Provide(XMLElementFindChild, [](QS_XMLElement* element, const char* nameSpace, const char* tag) {
    return XmlHandle(XmlNode(element).find_child([&](pugi::xml_node child) {
      // The namespace is compared with the prefix as written, not with a declared URI. An empty or
      // null one matches any prefix. Only direct children are searched, and the first match wins.
      return LocalName(child.name()) == View(tag) && (View(nameSpace).empty() || Prefix(child) == View(nameSpace));
    }));
  });
}

}  // namespace

void ProvideXml(FunctionTables& tables) {
  ProvideElements(tables);
  ProvideAttributes(tables);
  ProvideChildren(tables);
}

}  // namespace host
