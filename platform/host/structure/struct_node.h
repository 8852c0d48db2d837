// The nodes of a structure tree: elements, marked-content references and object references.
//
// A node is the handle that callers keep: one for each element or reference, for as long as the document is open, also
// after it was taken out of the tree. Its tree makes it, links it and owns it. Types, texts, attributes and the page of
// an element are read from its dictionary each time, because others write there too.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/host/pdf/object.h"

struct QPD_StructNode {
  QPD_StructNode(const QPD_StructNode&) = delete;
  QPD_StructNode& operator=(const QPD_StructNode&) = delete;

  StructNodeKind Kind() const { return kind_; }
  QPD_StructTree* Tree() const { return tree_; }
  /// The parent element; null at the top level and for a node that is not linked.
  QPD_StructElement* Parent() const;
  /// What stands in the parent's "K": the dictionary of the element or reference, or the number of a bare MCID. Null
  /// for a new reference that was never linked.
  QPD_Object* Object() const { return object_; }
  /// The dictionary of the element or reference; null for a bare MCID.
  QPD_Dictionary* Dict() const;
  /// The page that the node names in "Pg". A reference without one gets that of the nearest element above. Null when
  /// there is none.
  QPD_Dictionary* Page() const;

  /// Notes that the node goes out as a handle, which lasts as long as the document.
  void Give() { isGiven_ = true; }

  // The node as its own kind; null when it is of another.
  QPD_StructElement* Element();
  QPD_MarkedContentRef* MarkedContent();
  QPD_ObjectRef* ObjectReference();

 protected:
  friend struct QPD_StructTree;
  friend struct QPD_StructElement;
  QPD_StructNode(QPD_StructTree* tree, StructNodeKind kind, QPD_Object* object)
      : tree_(tree), kind_(kind), object_(object) {}

  QPD_StructTree* tree_;
  StructNodeKind kind_;
  bool isGiven_ = false;
  QPD_Object* object_;
  /// The element whose kid this is, which may be the one that stands for the root. Null when the node is not linked.
  QPD_StructElement* parent_ = nullptr;
  /// The index among the parent's kids when it was last asked for.
  mutable size_t place_ = 0;
};

struct QPD_StructElement : QPD_StructNode {
  QPD_StructElement(QPD_StructTree* tree, QPD_Dictionary* dictionary)
      : QPD_StructNode(tree, kStructElement, dictionary) {}

  const std::vector<QPD_StructNode*>& Kids() const { return kids_; }

  /// The type as written in "S".
  std::string Type() const;
  /// The type after the document's "RoleMap": a standard one when the chain leads to one.
  std::string MappedType() const;
  /// The type after the role maps of namespaces when the element has a namespace, else the same as MappedType.
  std::string MappedTypeInNamespaces() const;
  void SetType(std::string_view type);

  /// The text; empty when absent.
  std::u16string Text(StructTextKind kind) const;
  /// Writes the text, an empty one too.
  void SetText(StructTextKind kind, std::u16string_view text);

  std::string_view Id() const;
  /// Writes "ID" and keeps the document's "IDTree" in step; an empty id removes it from both.
  void SetId(std::string_view id);

  /// The value under the key in the attribute objects of that owner, then in the element's classes; null when absent.
  QPD_Object* Attribute(std::string_view owner, std::string_view key) const;
  /// Sets the attribute, which takes the value; null removes the key. Attribute objects that other elements may share
  /// are copied first.
  void SetAttribute(std::string_view owner, std::string_view key, QPD_Object* value);

  /// The namespace dictionary; null when the element names none.
  QPD_Dictionary* Namespace() const;

 private:
  friend struct QPD_StructTree;
  size_t PlaceOf(const QPD_StructNode* kid) const;

  std::vector<QPD_StructNode*> kids_;
};

namespace host {

struct ContentReference;
/// The linked references by what they name: a page or form and an MCID, or an object and -1. Damaged files name one
/// thing several times; the first reference counts.
using ContentIndex = std::multimap<std::pair<const QPD_Dictionary*, int>, ContentReference*>;
/// The linked references by the page that their content is on.
using PageIndex = std::multimap<const QPD_Dictionary*, ContentReference*>;

/// What marked-content and object references have in common: they name something outside the tree.
struct ContentReference : QPD_StructNode {
  /// The page or form dictionary that holds the marked content, or the referenced object. Null when it leads nowhere.
  QPD_Dictionary* Named() const { return named_; }
  /// The MCID; -1 for an object reference.
  int Mcid() const { return mcid_; }
  /// False for marked content that an edit has referred to.
  bool IsFromFile() const { return isFromFile_; }

 protected:
  friend struct ::QPD_StructTree;
  friend struct ::QPD_StructNode;
  using QPD_StructNode::QPD_StructNode;

  QPD_Dictionary* named_ = nullptr;
  int mcid_ = -1;
  bool isFromFile_ = true;
  QPD_Dictionary* page_ = nullptr;
  /// The reference's places in the indexes, while it is linked.
  struct Places {
    ContentIndex::iterator byContent;
    PageIndex::iterator byPage;
  };
  std::optional<Places> places_;
};

}  // namespace host

struct QPD_MarkedContentRef : host::ContentReference {
  QPD_MarkedContentRef(QPD_StructTree* tree, QPD_Object* object)
      : ContentReference(tree, kStructMarkedContent, object) {}

  /// The page dictionary, or the dictionary of the form stream named by "Stm".
  QPD_Dictionary* Content() const { return named_; }
};

struct QPD_ObjectRef : host::ContentReference {
  QPD_ObjectRef(QPD_StructTree* tree, QPD_Object* object) : ContentReference(tree, kStructObjectReference, object) {}

  /// The referenced annotation, form or image dictionary; null when it leads nowhere.
  QPD_Dictionary* Target() const { return named_; }
  StructObjectKind TargetKind() const;
};
