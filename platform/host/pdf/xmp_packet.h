// An XMP packet: the properties of a document in RDF.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace host {

/// How a property holds its text.
enum class XmpForm {
  kSimple,
  kSequence,      // rdf:Seq with one item
  kAlternatives,  // rdf:Alt, one text for each language; ours is the default one
};

struct XmpProperty {
  const char* nameSpace;
  /// With the usual prefix of the namespace.
  const char* name;
  XmpForm form;
};

class XmpPacket {
 public:
  /// An empty packet.
  XmpPacket();
  /// False when the bytes hold no packet.
  bool Read(std::string_view bytes);
  std::string Write() const;
  /// Removes what makes strict readers refuse the whole packet: prefixes without a namespace, descriptions of different
  /// things, and what is said twice. The first one counts. True when there was such a fault.
  bool Mend();

  /// The text of the property, of the default language where there are several; empty when absent.
  std::string Get(const XmpProperty& property) const;
  /// The name of the property as it is written, with its prefix; empty when absent.
  std::string NameOf(const XmpProperty& property) const;
  /// False for texts that only say to be of the default language.
  bool NamesLanguage(const XmpProperty& property) const;
  /// Replaces the property wherever it stands; an empty text removes it.
  void Set(const XmpProperty& property, const std::string& text);
  /// Archives refuse a property whose namespace neither they nor the packet describe. Adds the description, an item of
  /// `pdfaExtension:schemas`, unless the packet has one.
  void DescribeNameSpace(const char* nameSpace, std::string_view description);

 private:
  pugi::xml_node Rdf() const;
  /// Made when there is none.
  pugi::xml_node FirstDescription();

  pugi::xml_document document_;
};

}  // namespace host
