// The structure tree of a document, as the host keeps it.
//
// Nodes are elements, marked-content references and object references. Each has one handle for as long as the document
// is open, also after it was taken out of the tree, so that it can be linked again. The tree keeps "K", "P", "Pg",
// the parent tree and the "StructParent(s)" entries right through every edit. Types, texts and attributes are read from
// the element dictionaries each time: undo rewrites them directly.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/interface/types.h"

/// One node of the tree. Elements, references and nodes are views of the same thing, so the handles convert.
struct QPD_StructNode {
  virtual ~QPD_StructNode() = default;
  virtual StructNodeKind Kind() const = 0;
  /// The parent element; null at the top level and for a node that is not linked.
  virtual QPD_StructElement* Parent() const = 0;
  /// The dictionary of the element or reference; null for a bare MCID.
  virtual QPD_Dictionary* Dict() const = 0;
  /// The page: the node's own "Pg", for a reference without one that of the nearest element above. Null when none.
  virtual QPD_Dictionary* Page() const = 0;
};

struct QPD_StructElement : QPD_StructNode {
  /// "S" as written.
  virtual std::string Type() const = 0;
  /// The type after the role map, a standard one when the chain leads to one.
  virtual std::string MappedType() const = 0;
  virtual const std::vector<QPD_StructNode*>& Kids() const = 0;
};

struct QPD_MarkedContentRef : QPD_StructNode {
  virtual int Mcid() const = 0;
  /// The page dictionary, or the dictionary of the form stream named by "Stm".
  virtual QPD_Dictionary* Content() const = 0;
};

struct QPD_ObjectRef : QPD_StructNode {
  /// The referenced annotation, form or image dictionary; null when it leads nowhere.
  virtual QPD_Dictionary* Target() const = 0;
};

struct QPD_StructTree {
  /// The document's tree; null when it has none and `create` is false.
  static QPD_StructTree* Of(QPD_Document* document, bool create);

  virtual ~QPD_StructTree() = default;
  virtual QPD_Dictionary* Root() const = 0;
  virtual const std::vector<QPD_StructElement*>& Kids() const = 0;
  virtual bool Contains(const QPD_StructNode* node) const = 0;

  // Look-ups through the parent tree and the linked references; null when nothing refers to the content.
  virtual QPD_MarkedContentRef* FindMarkedContent(QPD_Dictionary* content, int mcid) const = 0;
  virtual QPD_ObjectRef* FindObject(QPD_Dictionary* object) const = 0;
};
