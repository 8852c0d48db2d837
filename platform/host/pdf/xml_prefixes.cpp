/*
 * Gives the prefixes in an XML element and all below it a meaning. MendPrefixes builds a Mender,
 * which first collects the declarations of the whole subtree and then walks it from the top down.
 * On each element the faulty attributes go first; then the names of the element and of its
 * attributes are looked at. A prefix without a declaration gets one from the collected map or else
 * from the table of usual prefixes, and only if both fail is the name rewritten.
 */
#include "platform/host/pdf/xml_prefixes.h"

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace host {
namespace {

constexpr std::string_view kDeclaration = "xmlns:";

struct KnownPrefix {
  std::string_view prefix;
  const char* nameSpace;
};
constexpr KnownPrefix kKnownPrefixes[] = {
    {"dc", "http://purl.org/dc/elements/1.1/"},
    {"pdf", "http://ns.adobe.com/pdf/1.3/"},
    {"pdfaid", "http://www.aiim.org/pdfa/ns/id/"},
    {"pdfuaid", "http://www.aiim.org/pdfua/ns/id/"},
    {"rdf", "http://www.w3.org/1999/02/22-rdf-syntax-ns#"},
    {"x", "adobe:ns:meta/"},
    {"xap", "http://ns.adobe.com/xap/1.0/"},
    {"xapMM", "http://ns.adobe.com/xap/1.0/mm/"},
    {"xmp", "http://ns.adobe.com/xap/1.0/"},
    {"xmpMM", "http://ns.adobe.com/xap/1.0/mm/"},
    {"xmpRights", "http://ns.adobe.com/xap/1.0/rights/"},
};

bool IsDeclaration(std::string_view attribute) { return attribute.starts_with(kDeclaration); }

/// Removes attributes that stand there twice, and declarations that declare nothing.
void RemoveFaultyAttributes(pugi::xml_node element) {
  // The views point into the names of the attributes, so nothing is removed before the loop is
  // over.
  std::set<std::string_view> names;
  std::vector<pugi::xml_attribute> faulty;
  for (pugi::xml_attribute attribute : element.attributes()) {
    const bool isEmpty = IsDeclaration(attribute.name()) && !*attribute.value();
    // An empty declaration is not entered in the set. When an empty xmlns:a is followed by an
    // xmlns:a with a value, the second one therefore stays.
    if (isEmpty || !names.insert(attribute.name()).second) faulty.push_back(attribute);
  }
  for (pugi::xml_attribute attribute : faulty) element.remove_attribute(attribute);
}

class Mender {
 public:
  explicit Mender(pugi::xml_node root) {
    struct Walk : pugi::xml_tree_walker {
      std::map<std::string, std::string, std::less<>> found;
      bool for_each(pugi::xml_node& node) override {
        for (pugi::xml_attribute attribute : node.attributes())
          if (IsDeclaration(attribute.name()) && *attribute.value()) found.emplace(attribute.name(), attribute.value());
        return true;
      }
    } walk;
    // The traversal visits only what is below the root, so the root itself is looked at by hand.
    walk.for_each(root);
    root.traverse(walk);
    declared_ = std::move(walk.found);
  }

  void Mend(pugi::xml_node element) const {
    // This comes first, since HasMeaning asks only whether a declaration is present and would
    // accept an empty one.
    RemoveFaultyAttributes(element);
    if (!HasMeaning(element, element.name())) element.set_name(WithoutPrefix(element.name()).c_str());
    // HasMeaning may append declarations during this loop. They come up in it as well and pass,
    // since names that begin with xmlns: are left alone.
    for (pugi::xml_attribute attribute : element.attributes())
      if (!HasMeaning(element, attribute.name())) attribute.set_name(WithoutPrefix(attribute.name()).c_str());
    for (pugi::xml_node child : element.children())
      if (child.type() == pugi::node_element) Mend(child);
  }

 private:
  static std::string WithoutPrefix(std::string name) {
    // For example, foo:Bar becomes foo_Bar, a name that needs no declaration.
    std::ranges::replace(name, ':', '_');
    return name;
  }

  /// False for a name whose prefix stands for nothing. A prefix that is only not declared here gets its declaration.
  bool HasMeaning(pugi::xml_node element, std::string_view name) const {
    const size_t colon = name.find(':');
    if (colon == name.npos || IsDeclaration(name) || name.starts_with("xml:")) return true;
    const std::string_view prefix = name.substr(0, colon);
    const std::string declaration = std::string(kDeclaration) + std::string(prefix);
    // The search goes on above the element that MendPrefixes was given, up to the top of the
    // document.
    for (pugi::xml_node outer = element; outer; outer = outer.parent())
      if (outer.attribute(declaration.c_str())) return true;
    const std::string nameSpace = FindNameSpace(prefix, declaration);
    if (nameSpace.empty()) return false;
    element.append_attribute(declaration.c_str()) = nameSpace.c_str();
    return true;
  }

  /// The namespace that another element declares for the prefix, else the usual one.
  std::string FindNameSpace(std::string_view prefix, const std::string& declaration) const {
    const auto declared = declared_.find(declaration);
    return declared == declared_.end() ? UsualNameSpace(prefix) : declared->second;
  }

  /// The declarations of all elements by attribute name; of several the first one.
  std::map<std::string, std::string, std::less<>> declared_;
};

}  // namespace

std::string UsualNameSpace(std::string_view prefix) {
  const auto* known = std::ranges::find(kKnownPrefixes, prefix, &KnownPrefix::prefix);
  return known == std::end(kKnownPrefixes) ? "" : known->nameSpace;
}

void MendPrefixes(pugi::xml_node element) { Mender(element).Mend(element); }

}  // namespace host
