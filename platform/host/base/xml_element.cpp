#include "platform/host/base/xml_element.h"

#include <algorithm>
#include <span>
#include <utility>

#include "platform/host/base/pdf_text.h"
#include "platform/interface/control_characters.h"
#include "platform/text/text.h"

namespace host {
namespace {

/// The deepest nesting that is read. No document that people write is nested deeper, and a hostile one would exhaust
/// the stack when it is freed.
constexpr int kDeepest = 1000;

/// The parent of all elements that have none.
pugi::xml_node Nursery() {
  static pugi::xml_document document;
  return document;
}

using Range = std::pair<char16_t, char16_t>;
/// The characters with which XML 1.0 lets a name begin. Those beyond U+FFFF are left out.
constexpr Range kNameStarts[] = {{':', ':'},       {'A', 'Z'},       {'_', '_'},       {'a', 'z'},
                                 {0xC0, 0xD6},     {0xD8, 0xF6},     {0xF8, 0x2FF},    {0x370, 0x37D},
                                 {0x37F, 0x1FFF},  {0x200C, 0x200D}, {0x2070, 0x218F}, {0x2C00, 0x2FEF},
                                 {0x3001, 0xD7FF}, {0xF900, 0xFDCF}, {0xFDF0, 0xFFFD}};
/// The further characters that a name may have behind its first one.
constexpr Range kNameFollowers[] = {{'-', '.'}, {'0', '9'}, {0xB7, 0xB7}, {0x300, 0x36F}, {0x203F, 0x2040}};

bool IsIn(std::span<const Range> ranges, char16_t unit) {
  return std::ranges::any_of(ranges,
                             [unit](const Range& range) { return range.first <= unit && unit <= range.second; });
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
  // The form of written XML. Control characters are left out, since parsed texts may hold some that XML forbids.
  constexpr unsigned kForm = pugi::format_raw | pugi::format_no_declaration | pugi::format_skip_control_chars;
  node.print(writer, "", kForm, pugi::encoding_utf8);
  return text::IsUtf8(writer.text) ? std::move(writer.text) : text::ToUtf8(text::FromUtf8(writer.text));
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
  std::u16string valid = DecodeForeignText(name);
  for (char16_t& unit : valid)
    if (!IsIn(kNameStarts, unit) && !IsIn(kNameFollowers, unit)) unit = u'_';
  if (!valid.empty() && !IsIn(kNameStarts, valid[0])) valid.insert(0, 1, u'_');
  return text::ToUtf8(valid);
}

std::string XmlText(std::u16string_view text) {
  std::u16string valid = WithoutControls(text);
  std::erase_if(valid, [](char16_t unit) { return unit >= 0xFFFE; });
  return text::ToUtf8(valid);
}

}  // namespace host
