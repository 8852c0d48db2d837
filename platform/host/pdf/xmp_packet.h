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
  /// The name with the usual prefix of the namespace.
  const char* name;
  XmpForm form;
};

class XmpPacket {
 public:
  XmpPacket();
  /// False when the bytes hold no packet.
  bool Read(std::string_view bytes);
  std::string Write() const;
  /// Removes what makes strict readers refuse the whole packet: prefixes without a namespace, descriptions of different
  /// things, and properties that come twice, of which the first one stays. True when there was such a fault.
  bool Mend();

  /// The text of the property, in the default language if it has several. Empty when absent.
  std::string Get(const XmpProperty& property) const;
  /// The name of the property as it is written, with its prefix; empty when absent.
  std::string NameOf(const XmpProperty& property) const;
  /// False when the text only says that it is in the default language.
  bool NamesLanguage(const XmpProperty& property) const;
  /// Replaces the property wherever it stands; an empty text removes it.
  void Set(const XmpProperty& property, const std::string& text);
  /// Describes a namespace in the packet, unless that was done already. Archives refuse a property whose namespace
  /// neither they nor the packet describe. The description is an item of `pdfaExtension:schemas`.
  void DescribeNameSpace(const char* nameSpace, std::string_view description);

 private:
  pugi::xml_node Rdf() const;
  /// The first description, made when there is none.
  pugi::xml_node FirstDescription();

  pugi::xml_document document_;
};

}  // namespace host
