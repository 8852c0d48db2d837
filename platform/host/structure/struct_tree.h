// The structure tree of a document, as the host keeps it.
//
// The whole tree is read when it is first asked for. A kid that is its own ancestor, stands in the tree a second time
// or lies deeper than any real document needs is left out, so that every walk over `Kids` ends without guards of its
// own. The tree keeps "K", "P", "Pg", the parent tree, the "StructParent(s)" entries and the "IDTree" right through
// every edit. A tree whose root was taken out of the catalog stays usable, and is the document's tree again once its
// root is back.
#pragma once

#include <string_view>
#include <vector>

#include "platform/host/structure/struct_node.h"

struct QPD_StructTree {
  /// The document's tree; null when it has none and `create` is false.
  static QPD_StructTree* Of(QPD_Document* document, bool create = false);

  QPD_Document* Document() const;
  /// The "StructTreeRoot" dictionary.
  QPD_Dictionary* Root() const;
  /// The top-level kids, all of them elements.
  const std::vector<QPD_StructNode*>& Kids() const;
  /// True for a node that can be reached from the root; false after its removal and for a new one.
  bool Contains(const QPD_StructNode* node) const;

  // Look-ups; null when there is none. References are found only while they are linked.
  /// The element of that dictionary, also after its removal.
  QPD_StructElement* FindElement(const QPD_Dictionary* dictionary) const;
  QPD_StructElement* FindId(std::string_view id) const;
  /// `content` is the page or the form that holds the marked content.
  QPD_MarkedContentRef* FindMarkedContent(const QPD_Dictionary* content, int mcid) const;
  /// The reference to that annotation, form or image.
  QPD_ObjectRef* FindObject(const QPD_Dictionary* object) const;
  /// The elements with content on the page, their ancestors included, in document order.
  std::vector<QPD_StructElement*> ElementsOn(const QPD_Dictionary* page) const;

  // New nodes without a parent. The file does not change before they are linked.
  QPD_StructElement* NewElement(std::string_view type, QPD_Dictionary* page = nullptr);
  QPD_MarkedContentRef* NewMarkedContent(QPD_Dictionary* page, QPD_Dictionary* content, int mcid);
  QPD_ObjectRef* NewObjectReference(QPD_Dictionary* page, QPD_Dictionary* object);

  /// Links a node with all that hangs below it as kid of the parent, or of the root when that is null; a linked one
  /// moves. An index behind the last kid means the end. False when nothing was changed: only elements stand at the top
  /// level, and no element goes below itself.
  bool Insert(QPD_StructNode* node, QPD_StructElement* parent, int index);
  /// Takes the node with all that hangs below it out of the tree; it can be linked again.
  void Remove(QPD_StructNode* node);
  /// Writes "Pg". References below an element keep the page they have.
  void SetPage(QPD_StructNode* node, QPD_Dictionary* page);
};
