#include "platform/host/base/xml_element.h"

#include <cctype>

#include "platform/text/text.h"

namespace host {
namespace {

/// No document that people write is nested deeper; a hostile one would exhaust the stack when it is freed.
constexpr int kDeepest = 1000;

/// The parent of all elements that have none.
pugi::xml_node Nursery() {
  static pugi::xml_document document;
  return document;
}

bool IsNameCharacter(unsigned char character) {
  return character >= 0x80 || std::isalnum(character) || character == '_' || character == ':' || character == '-' ||
         character == '.';
}

}  // namespace

bool IsNestedTooDeep(pugi::xml_node root) {
  struct Depth : pugi::xml_tree_walker {
    bool tooDeep = false;
    bool for_each(pugi::xml_node&) override { return !(tooDeep = depth() > kDeepest); }
  } walker;
  root.traverse(walker);
  return walker.tooDeep;
}

std::string WriteXml(pugi::xml_node node) {
  struct Writer : pugi::xml_writer {
    std::string text;
    void write(const void* data, size_t size) override { text.append(static_cast<const char*>(data), size); }
  } writer;
  node.print(writer, "", pugi::format_raw | pugi::format_no_declaration, pugi::encoding_utf8);
  return writer.text;
}

QS_XMLElement* NewXmlElement(std::string_view tag) {
  pugi::xml_node node = Nursery().append_child(pugi::node_element);
  node.set_name(XmlName(tag).c_str());
  return XmlHandle(node);
}

QS_XMLElement* ParseXml(std::string_view document) {
  pugi::xml_document parsed;
  if (!parsed.load_buffer(document.data(), document.size()) || IsNestedTooDeep(parsed)) return nullptr;
  return XmlHandle(Nursery().append_copy(parsed.document_element()));
}

void ReleaseXmlElement(QS_XMLElement* element) {
  const pugi::xml_node node = XmlNode(element);
  if (node && node.parent() == Nursery()) Nursery().remove_child(node);
}

std::string XmlName(std::string_view name) {
  std::string valid(name);
  for (char& character : valid)
    if (!IsNameCharacter(character)) character = '_';
  if (!valid.empty() && (std::isdigit(static_cast<unsigned char>(valid[0])) || valid[0] == '-' || valid[0] == '.'))
    valid.insert(0, 1, '_');
  return valid;
}

std::string XmlText(std::u16string_view text) {
  std::u16string valid(text);
  std::erase_if(valid, [](char16_t unit) {
    return (unit < u' ' && unit != u'\t' && unit != u'\n' && unit != u'\r') || unit == 0xFFFE || unit == 0xFFFF;
  });
  return text::ToUtf8(valid);
}

}  // namespace host
