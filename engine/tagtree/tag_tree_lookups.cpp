// From page content, objects and findings to the nodes that stand for them.
#include <algorithm>

#include "engine/content/content_marks.h"
#include "engine/content/form_use.h"
#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/validation.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// The last argument of the host's look-ups: no reference is made where there is none.
constexpr int kFindOnly = 0;

/// Whether the element must not get new structure by accident.
bool IsClosed(const Node& element) {
  return IsOfType(element, {u"Link", u"TOCI", u"TOC", u"Table", u"TR", u"TH", u"TD", u"Figure"});
}

}  // namespace

// A reference that has no place in the tree gives an empty answer, because GetNodeByHandle asks
// the host for that before it makes a node object.
Node CTagTree::FindObjectRefNode(QPD_Dictionary* page, QPD_Dictionary* object) {
  return GetNodeByHandle(StructNodeFromObjectRef(StructTreeGetObjectRef(hostTree_, page, AsObject(object), kFindOnly)));
}

Node CTagTree::FindAnnotRefRaw(QPD_Dictionary* page, QPD_Dictionary* annotation) {
  return GetNodeByHandle(StructNodeFromObjectRef(StructTreeGetAnnotRef(hostTree_, page, annotation, kFindOnly)));
}

// Several pages can paint one form, so a reference into it may name another page than the one
// asked for. It is turned down only if that other page does paint the list: asked for page 2, a
// reference that names page 5 gives nothing when page 5 paints the form, and is accepted when it
// does not.
Node CTagTree::GetReferenceOfPage(QPD_MarkedContentRef* reference, QPD_Dictionary* page, QPD_PageObjectHolder* list) {
  QPD_StructNode* handle = StructNodeFromMCR(reference);
  QPD_Dictionary* named = StructNodeGetPage(handle);
  if (!named || named == page || !PageObjectHolderGetForm(list)) return GetNodeByHandle(handle);
  const CQPD_PageProxy other = GetProviderProxy()->GetPageProxy(GetDocument(), GetIndexOfPage(GetDocument(), named));
  return Paints(PDFPageGetObjectHolder(other.GetPage()), list) ? nullptr : GetNodeByHandle(handle);
}

// The object's MCID serves only when the host knows no reference for the object itself. A
// reference that is found but turned down ends the search.
Node CTagTree::FindObjectContentRefRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_PageObject* object) {
  QPD_MarkedContentRef* reference = StructTreeGetMCRForObject(hostTree_, page, list, object, kFindOnly);
  return reference ? GetReferenceOfPage(reference, page, list)
                   : FindMarkedContentRaw(page, list, GetObjectMCID(object));
}

// An MCID is unique only within one content stream, so the number means nothing without its page
// and list.
Node CTagTree::FindMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid) {
  if (!page || !list) return nullptr;
  return GetReferenceOfPage(FindReferenceTo(hostTree_, page, list, mcid), page, list);
}

// Accepts a reference whatever page it names, as GetReferenceOfPage is not asked here.
Node CTagTree::FindStreamMarkedContentRaw(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                          int mcid) {
  if (!page || !list || !annotation) return nullptr;
  return GetNodeByHandle(StructNodeFromMCR(StructTreeGetMCREx(hostTree_, page, list, annotation, mcid, kFindOnly)));
}

Node CTagTree::FindObjectContentRefRawEx(QPD_Dictionary* page, QPD_PageObjectHolder* list, QPD_Dictionary* annotation,
                                         QPD_PageObject* object) {
  return GetNodeByHandle(StructNodeFromMCR(StructTreeGetMCRAlt(hostTree_, page, list, annotation, object, kFindOnly)));
}

Node CTagTree::FindObjRefRawAlt1(QPD_Dictionary* page, QPD_Object* object) {
  return GetNodeByHandle(StructNodeFromObjectRef(StructTreeGetObjectRefAlt1(hostTree_, page, object, kFindOnly)));
}

Node CTagTree::FindObjRefRawAlt2(QPD_Dictionary* page, QPD_Object* object) {
  return GetNodeByHandle(StructNodeFromObjectRef(StructTreeGetObjectRefAlt2(hostTree_, page, object, kFindOnly)));
}

// Objects without a node are left out, so the answer can be shorter than the input and cannot be
// matched to it by position.
Nodes CTagTree::GetNodesOfObjects(const std::vector<ObjectOnPage>& objects) {
  std::vector<std::pair<int, Node>> found;
  for (const auto& [object, page] : objects)
    if (Node node = object && page ? FindObjectRefNode(PDFPageGetDict(page), object) : nullptr)
      found.emplace_back(GetIndexOfPage(GetDocument(), PDFPageGetDict(page)), std::move(node));
  // Sorting by the page alone keeps node pointers out of the comparison, and being stable keeps
  // the caller's order within a page: A, B, C on pages 3, 1, 3 become B, A, C.
  std::ranges::stable_sort(found, {}, &std::pair<int, Node>::first);
  Nodes nodes;
  for (auto& [page, node] : found) nodes.push_back(std::move(node));
  return nodes;
}

// An element location decides alone: if its element is not in the tree, the answer is empty and
// the object locations are not tried. The page index matters only without one.
Node CTagTree::GetNodeOfFeedbackItem(int pageIndex, QPD_ValidatorFeedbackItem* item) {
  if (QPD_ValidatorElementLocation* location = ValidatorFeedbackItemGetElementLocation(item))
    return GetNodeByHandle(StructNodeFromElement(ValidatorElementLocationGetElement(location)));
  QPD_Dictionary* page = PDFDocumentGetPage(GetDocument(), pageIndex);
  QPD_Object* object = ValidatorObjectLocationGetObject(ValidatorFeedbackItemGetObjectLocation(item));
  if (!object) object = ValidatorOtherLocationGetObject(ValidatorFeedbackItemGetOtherLocation(item));
  return page && object ? FindObjectRefNode(page, PDFObjectGetDict(object)) : nullptr;
}

// What goes is the node that FindOutermostWrapper gives for the reference, which need not be the
// reference itself. Without a reference nothing is edited.
bool CTagTree::DeleteMarkedContentNode(QPD_Dictionary* page, QPD_PageObjectHolder* list, int mcid,
                                       QPD_StructNode* stop) {
  const Node reference = FindMarkedContentRaw(page, list, mcid);
  return reference && DeleteNodes({FindOutermostWrapper(reference, stop)});
}

Nodes CTagTree::EnumPageNodes(QPD_Page* page) {
  std::vector<QPD_StructNode*> handles;
  // The lambda captures nothing, so that it can convert to a plain function pointer; the vector
  // reaches it through the data argument.
  const auto note = [](QPD_StructNode* node, void* data) {
    static_cast<std::vector<QPD_StructNode*>*>(data)->push_back(node);
    return 0;
  };
  if (QPD_Dictionary* dictionary = PDFPageGetDict(page)) StructTreeEnumPageNodes(hostTree_, dictionary, note, &handles);
  Nodes nodes;
  for (QPD_StructNode* handle : handles) nodes.push_back(GetNode(handle));
  return nodes;
}

// The walk starts at the node itself and goes on past each match up to the root, so the last match
// is the outermost: a Link in a TD of a Table gives the Table.
Node CTagTree::FindTypedAncestor(const Node& node) {
  Node outermost;
  for (Node above = node; above; above = above->GetParentNode())
    if (IsClosed(above)) outermost = above;
  return outermost;
}

}  // namespace lumarch
