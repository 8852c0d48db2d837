// The structure tree of a document, as the host keeps it.
//
// The whole tree is read when it is first asked for. A kid that is its own ancestor, stands in the tree a second time
// or lies deeper than any real document needs is left out, so that every walk over `Kids` ends without guards of its
// own. The tree keeps "K", "P", "Pg", the parent tree, the "StructParent(s)" entries and the "IDTree" right through
// every edit. A tree whose root was taken out of the catalog stays usable, and is the document's tree again once its
// root is back.
#pragma once

#include <list>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/host/base/reused_memory.h"
#include "platform/host/pdf/budget.h"
#include "platform/host/pdf/change_log.h"
#include "platform/host/structure/element_ids.h"
#include "platform/host/structure/id_tree.h"
#include "platform/host/structure/parent_tree.h"
#include "platform/host/structure/struct_node.h"

struct QPD_StructTree : host::ReusedMemory<QPD_StructTree> {
  /// The document's tree; null when it has none and `create` is false.
  static QPD_StructTree* Of(QPD_Document* document, bool create = false);

  /// Reads the tree of a "StructTreeRoot" dictionary. `Of` keeps one for each root.
  QPD_StructTree(QPD_Document* document, QPD_Dictionary* root);
  ~QPD_StructTree();

  QPD_Document* Document() const { return document_; }
  /// The "StructTreeRoot" dictionary.
  QPD_Dictionary* Root() const { return root_.Dict(); }
  /// The top-level kids, all of them elements.
  const std::vector<QPD_StructNode*>& Kids() const { return root_.Kids(); }
  /// All elements that were ever in the tree.
  size_t CountElements() const { return elements_.size(); }
  /// True for a node that can be reached from the root; false after its removal and for a new one.
  bool Contains(const QPD_StructNode* node) const;

  // Look-ups; null when there is none. References are found only while they are linked.
  /// The element of that dictionary, also after its removal.
  QPD_StructElement* FindElement(const QPD_Dictionary* dictionary) const;
  QPD_StructElement* FindId(std::string_view id);
  /// The reference to marked content. `content` is the page or the form that holds it. A form may have a reference for
  /// each page that paints it: that of `page` comes first.
  QPD_MarkedContentRef* FindMarkedContent(const QPD_Dictionary* content, int mcid,
                                          const QPD_Dictionary* page = nullptr) const;
  /// The reference to that annotation, form or image.
  QPD_ObjectRef* FindObject(const QPD_Dictionary* object) const;
  /// The elements with content on the page, their ancestors included, in document order.
  std::vector<QPD_StructElement*> ElementsOn(const QPD_Dictionary* page) const;

  // These make nodes without a parent. The file does not change before they are linked.
  QPD_StructElement* NewElement(std::string_view type, QPD_Dictionary* page = nullptr);
  QPD_MarkedContentRef* NewMarkedContent(QPD_Dictionary* page, QPD_Dictionary* content, int mcid);
  QPD_ObjectRef* NewObjectReference(QPD_Dictionary* page, QPD_Dictionary* object);

  /// Links a node, with all that hangs below it, as a kid of the parent, or of the root for null. A linked node is
  /// taken out first, and the index counts without it; one behind the last kid means the end. False when nothing was
  /// changed: only elements stand at the top level, and no element goes below itself or too deep.
  bool Insert(QPD_StructNode* node, QPD_StructElement* parent, int index);
  /// Takes the node with all that hangs below it out of the tree; it can be linked again.
  void Remove(QPD_StructNode* node);
  /// Writes the page that the node names. References below an element keep the page that they have.
  void SetPage(QPD_StructNode* node, QPD_Dictionary* page);

  /// Called when the root is back in the catalog. Takes back the numbers of the content, which another structure may
  /// have used.
  void Return() { UpdateParentTree(&root_); }

  /// Frees the objects of a tree that nothing brings back into the document. Nodes that somebody outside the host has
  /// stay alone, and take no kids any more.
  void Abandon();

  /// Leads the page's references to a form, or to marked content in it, to the form of the list. References to content
  /// that the list has lost stay, since the old form may be painted a second time.
  void MoveContent(const QPD_Dictionary* page, const QPD_Dictionary* before, const QPD_PageObjectHolder& now);

  /// Mends after edits whatever others changed behind the tree: numbers taken from pages, ids written directly.
  void BeforeSave();
  /// Lets the next saving mend the tree even if nobody edits it: some readers need the ways from content up to the
  /// root.
  void MendWhenSaved() { edited_ = true; }
  /// Called for every change, also for those that others make directly.
  void ObjectChanged(QPD_Object* object);

 private:
  friend struct QPD_StructNode;
  friend struct QPD_StructElement;

  void Read();
  /// The log that edits of this tree go to. Null also for a tree that is as new as the log, since undo takes it out as
  /// a whole.
  host::ChangeLog* Log() const;
  /// Notes the place of a node. Call it before the node is linked or taken out.
  void LogPlace(QPD_StructNode* node);
  QPD_StructNode* ReadKid(QPD_Object* kid, StructNodeKind kind, QPD_Dictionary* page);
  /// True when the node may become a kid of the parent.
  bool Fits(const QPD_StructNode& node, const QPD_StructElement& parent) const;

  /// Updates everything that leads to a branch, once it hangs in the tree.
  void Link(QPD_StructNode* top);
  /// Takes back what leads to a branch, before it is taken out. The branch itself stays whole.
  void Unlink(QPD_StructNode* top);
  void Note(host::ContentReference* reference);
  void UpdateParentTree(QPD_StructNode* top);

  /// Makes the reference name its page when the elements above it do not.
  void WritePage(host::ContentReference* reference);

  QPD_Document* document_;
  std::list<QPD_StructElement> elements_;
  std::list<QPD_MarkedContentRef> markedContent_;
  std::list<QPD_ObjectRef> objectReferences_;
  /// An element that stands for the root, so that the top level is edited like any other. No caller sees it.
  QPD_StructElement root_;
  std::unordered_map<const QPD_Dictionary*, QPD_StructElement*> byDictionary_;
  host::ContentIndex byContent_;
  host::PageIndex byPage_;
  /// The index of ids, made when the first one is looked for.
  std::optional<host::ElementIds> ids_;
  host::ParentTree parentTree_;
  host::IdTree idTree_;
  /// Limits the bytes of long texts, since thousands of elements can share one.
  host::Budget longTexts_{1 << 24};
  bool edited_ = false;
  bool isAbandoned_ = false;
};
