/*
 * Reads, changes and writes the properties of an XMP packet, which is kept as a pugixml document.
 * Names are compared by local part and namespace, so a packet may use other prefixes than the
 * properties do. A property can be an attribute of a description or an element below it, and the
 * methods that look one up start from Rdf and go through the descriptions in their order. Set
 * first removes the old value everywhere and then writes the new one in one place.
 */
#include "platform/host/pdf/xmp_packet.h"

#include <algorithm>
#include <set>
#include <utility>
#include <vector>

#include "platform/host/base/xml_element.h"
#include "platform/host/pdf/xml_prefixes.h"

namespace host {
namespace {

constexpr char kRdf[] = "http://www.w3.org/1999/02/22-rdf-syntax-ns#";
constexpr char kExtension[] = "http://www.aiim.org/pdfa/ns/extension/";
constexpr char kEmptyPacket[] =
    "<?xpacket begin=\"\xEF\xBB\xBF\" id=\"W5M0MpCehiHzreSzNTczkc9d\"?>"
    "<x:xmpmeta xmlns:x=\"adobe:ns:meta/\">"
    "<rdf:RDF xmlns:rdf=\"http://www.w3.org/1999/02/22-rdf-syntax-ns#\"><rdf:Description rdf:about=\"\"/></rdf:RDF>"
    "</x:xmpmeta><?xpacket end=\"w\"?>";

/// The namespace that the prefix of a name stands for at this place.
std::string_view NameSpace(pugi::xml_node node, std::string_view name) {
  // Goes outwards from the node, so the nearest declaration wins, as in XML. The result points
  // into the document and holds only as long as that declaration is unchanged.
  const size_t colon = name.find(':');
  const std::string declaration = colon == name.npos ? "xmlns" : "xmlns:" + std::string(name.substr(0, colon));
  for (; node; node = node.parent())
    if (const pugi::xml_attribute found = node.attribute(declaration.c_str())) return found.value();
  return {};
}

bool Is(pugi::xml_node node, std::string_view nameSpace, std::string_view name) {
  return LocalName(node.name()) == LocalName(name) && NameSpace(node, node.name()) == nameSpace;
}

/// True when the attribute is the property, since a simple one may also be written as an attribute of its description.
bool Is(pugi::xml_node description, pugi::xml_attribute attribute, const XmpProperty& property) {
  return LocalName(attribute.name()) == LocalName(property.name) &&
         NameSpace(description, attribute.name()) == property.nameSpace;
}

/// The item that holds the text of the default language.
pugi::xml_node DefaultItem(pugi::xml_node alternatives) {
  for (pugi::xml_node item : alternatives)
    if (std::string_view(item.attribute("xml:lang").value()) == "x-default") return item;
  return {};
}

/// Removes the property from one description. An element with texts in other languages stays and is returned.
pugi::xml_node Remove(pugi::xml_node description, const XmpProperty& property) {
  std::vector<pugi::xml_node> elements;
  for (pugi::xml_node child : description)
    if (Is(child, property.nameSpace, property.name)) elements.push_back(child);
  std::vector<pugi::xml_attribute> attributes;
  for (pugi::xml_attribute attribute : description.attributes())
    if (Is(description, attribute, property)) attributes.push_back(attribute);
  for (pugi::xml_attribute attribute : attributes) description.remove_attribute(attribute);

  pugi::xml_node kept;
  for (pugi::xml_node element : elements) {
    pugi::xml_node alternatives = element.first_child();
    // Only the default text goes. In an rdf:Alt with x-default and de, the item for de is left and
    // keeps the element; with x-default alone the list ends up empty and the element goes, too.
    alternatives.remove_child(DefaultItem(alternatives));
    if (property.form == XmpForm::kAlternatives && alternatives.first_child()) {
      kept = element;
    } else {
      description.remove_child(element);
    }
  }
  return kept;
}

// The walk collects the prefixes in a set before anything changes, so a prefix that is used ten
// times is declared once.
bool DeclarePrefixes(pugi::xml_node rdf) {
  struct Walk : pugi::xml_tree_walker {
    std::set<std::string> missing;
    void Look(pugi::xml_node node, std::string_view name) {
      const std::string prefix(name.substr(0, name.find(':')));
      if (prefix != name && prefix != "xml" && prefix != "xmlns" && NameSpace(node, name).empty())
        missing.insert(prefix);
    }
    bool for_each(pugi::xml_node& node) override {
      Look(node, node.name());
      for (pugi::xml_attribute attribute : node.attributes()) Look(node, attribute.name());
      return true;
    }
  } walk;
  rdf.traverse(walk);
  for (const std::string& prefix : walk.missing) {
    const std::string usual = UsualNameSpace(prefix);
    // The declaration goes on the RDF element, from where it reaches the descriptions. An unknown
    // prefix gets a made-up namespace: foo stands for ns:foo.
    rdf.append_attribute(("xmlns:" + prefix).c_str()) = (usual.empty() ? "ns:" + prefix : usual).c_str();
  }
  return !walk.missing.empty();
}

/// Makes all descriptions be about the document. True when that was needed.
bool UniteSubjects(pugi::xml_node rdf) {
  // The first subject that is not empty wins. Subjects a, none, b become a, none, a: an empty or
  // absent one is left as it is.
  std::string subject;
  bool differ = false;
  for (pugi::xml_node description : rdf) {
    for (pugi::xml_attribute about : description.attributes()) {
      const std::string_view name = about.name();
      if (LocalName(name) != "about" || NameSpace(description, name) != kRdf || !*about.value()) continue;
      if (subject.empty()) subject = about.value();
      if (about.value() == subject) continue;
      about = subject.c_str();
      differ = true;
    }
  }
  return differ;
}

bool DropRepeated(pugi::xml_node rdf) {
  // Holds namespace and local name for all descriptions together. Thus xap:CreateDate and
  // xmp:CreateDate are one property when both prefixes stand for the same namespace. The
  // attributes of a description are entered before its elements, so the attribute stays when it
  // has both.
  std::set<std::pair<std::string, std::string>> known;
  const auto isNew = [&](pugi::xml_node node, std::string_view name) {
    return known.emplace(NameSpace(node, name), LocalName(name)).second;
  };
  std::vector<std::pair<pugi::xml_node, pugi::xml_attribute>> attributes;
  std::vector<pugi::xml_node> elements;
  for (pugi::xml_node description : rdf) {
    for (pugi::xml_attribute attribute : description.attributes()) {
      const std::string_view name = attribute.name();
      // Declarations, xml:lang and names of RDF itself, such as rdf:about, may recur in each
      // description and are not properties.
      const bool isProperty =
          name.find(':') != name.npos && !name.starts_with("xml") && NameSpace(description, name) != kRdf;
      if (isProperty && !isNew(description, name)) attributes.emplace_back(description, attribute);
    }
    for (pugi::xml_node element : description)
      if (element.type() == pugi::node_element && !isNew(element, element.name())) elements.push_back(element);
  }
  for (auto& [description, attribute] : attributes) description.remove_attribute(attribute);
  for (pugi::xml_node element : elements) element.parent().remove_child(element);
  return !attributes.empty() || !elements.empty();
}

}  // namespace

XmpPacket::XmpPacket() { Read(kEmptyPacket); }

// The old document is gone even when the result is false. The processing instructions around the
// packet are parsed, too, so that Write has them. Blanks stay only where they are the sole content
// of an element; the first child of a property is thus its list and not a line break before it.
bool XmpPacket::Read(std::string_view bytes) {
  // Blanks are kept, since archives have the very same text in the information dictionary.
  constexpr unsigned kAll = pugi::parse_full | pugi::parse_ws_pcdata_single;
  return document_.load_buffer(bytes.data(), bytes.size(), kAll) && !IsNestedTooDeep(document_) && Rdf();
}

std::string XmpPacket::Write() const { return WriteXml(document_); }

bool XmpPacket::Mend() {
  // The order matters: the later steps compare names by namespace and need the prefixes declared.
  // DropRepeated stands first in the last line, because the || would skip it once one of the flags
  // is true.
  const bool lackedPrefixes = DeclarePrefixes(Rdf());
  const bool differed = UniteSubjects(Rdf());
  return DropRepeated(Rdf()) || lackedPrefixes || differed;
}

pugi::xml_node XmpPacket::Rdf() const {
  return document_.find_node([](pugi::xml_node node) { return Is(node, kRdf, "RDF"); });
}

std::string XmpPacket::Get(const XmpProperty& property) const {
  for (pugi::xml_node description : Rdf()) {
    for (pugi::xml_attribute attribute : description.attributes())
      if (Is(description, attribute, property)) return attribute.value();
    for (pugi::xml_node element : description) {
      if (!Is(element, property.nameSpace, property.name)) continue;
      const pugi::xml_node list = element.first_child();
      const pugi::xml_node item = DefaultItem(list);
      // Without a default item the first one serves: a list with en and de gives the text for en.
      return property.form == XmpForm::kSimple ? element.text().get() : (item ? item : list.first_child()).text().get();
    }
  }
  return {};
}

// Searches in the same order as Get, so it names the occurrence whose text Get returns.
std::string XmpPacket::NameOf(const XmpProperty& property) const {
  for (pugi::xml_node description : Rdf()) {
    for (pugi::xml_attribute attribute : description.attributes())
      if (Is(description, attribute, property)) return attribute.name();
    for (pugi::xml_node element : description)
      if (Is(element, property.nameSpace, property.name)) return element.name();
  }
  return {};
}

bool XmpPacket::NamesLanguage(const XmpProperty& property) const {
  for (pugi::xml_node description : Rdf())
    for (pugi::xml_node element : description)
      if (Is(element, property.nameSpace, property.name))
        for (pugi::xml_node item : element.first_child())
          if (std::string_view(item.attribute("xml:lang").value()) != "x-default") return true;
  return false;
}

pugi::xml_node XmpPacket::FirstDescription() {
  pugi::xml_node rdf = Rdf();
  const pugi::xml_node first = rdf.find_child([](pugi::xml_node child) { return Is(child, kRdf, "Description"); });
  return first ? first : rdf.append_child("rdf:Description");
}

void XmpPacket::Set(const XmpProperty& property, const std::string& text) {
  // Only the form of alternatives can leave an element here, one with texts in other languages,
  // which the new default text then joins. The other forms start with a new element.
  pugi::xml_node element;
  for (pugi::xml_node child : Rdf())
    if (Is(child, kRdf, "Description"))
      if (const pugi::xml_node kept = Remove(child, property)) element = kept;
  if (text.empty()) return;

  if (!element) {
    element = FirstDescription().append_child(property.name);
    // The prefix ends one before the local name. In dc:title that name starts at 3, so 3 - 1 = 2
    // letters are taken, dc. The name of the property must therefore have a prefix.
    const std::string prefix(property.name, LocalName(property.name).data() - property.name - 1);
    element.append_attribute(("xmlns:" + prefix).c_str()) = property.nameSpace;
  }
  if (property.form == XmpForm::kSimple) {
    element.text().set(text.c_str());
    return;
  }
  const bool alternatives = property.form == XmpForm::kAlternatives;
  pugi::xml_node list = element.first_child();
  if (!list) list = element.append_child(alternatives ? "rdf:Alt" : "rdf:Seq");
  // In front of the other languages, as XMP wants the default text first.
  pugi::xml_node item = list.prepend_child("rdf:li");
  if (alternatives) item.append_attribute("xml:lang") = "x-default";
  item.text().set(text.c_str());
}

void XmpPacket::DescribeNameSpace(const char* nameSpace, std::string_view description) {
  pugi::xml_node schemas = Rdf().find_node([](pugi::xml_node node) { return Is(node, kExtension, "schemas"); });
  const auto isAboutIt = [&](pugi::xml_node node) {
    if (node.text().get() == std::string_view(nameSpace)) return true;
    return std::ranges::any_of(node.attributes(), [&](pugi::xml_attribute attribute) {
      return LocalName(attribute.name()) == "namespaceURI" && attribute.value() == std::string_view(nameSpace);
    });
  };
  // The namespace may stand as the text of an element or as an attribute, since RDF allows both.
  // Without schemas the search on the null node finds nothing.
  if (schemas.find_node(isAboutIt)) return;

  if (!schemas) {
    schemas = FirstDescription().append_child("pdfaExtension:schemas");
    schemas.append_attribute("xmlns:pdfaExtension") = kExtension;
    schemas.append_child("rdf:Bag");
  }
  // The description is parsed as XML into the list, which is the first child, and can use the
  // prefixes that are declared around it.
  schemas.first_child().append_buffer(description.data(), description.size());
}

}  // namespace host
