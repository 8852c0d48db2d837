// What may stand where in a structure, and what stands above and below a node. Types are those after the role map.
#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

bool IsOfType(const ITagTree::Node& element, std::initializer_list<std::u16string_view> types);
/// The root, and elements that hold whatever a document consists of. Browsers also put such elements into headings,
/// cells and the like, as the only kid, around their text.
bool IsGrouping(const ITagTree::Node& element);
/// Whether the element stands within a line of text, as spans, links and the like do.
bool IsInline(const ITagTree::Node& element);
/// Whether it is the type of a paragraph, a heading or a caption.
bool IsTextType(const std::u16string& type);
bool IsTextType(const std::string& type);
/// Whether all that is put into the element is read as a part of it, as in paragraphs, headings, tables, figures and
/// inline elements.
bool TakesNoBlocks(const ITagTree::Node& element);
/// Whether the element has a place only in its own kind of parent, as rows, cells, list items and the like do.
bool HasFixedParent(const ITagTree::Node& element);
/// Whether the element holds only its own kind of kids, as tables, rows, lists and the like do.
bool HasFixedKids(const ITagTree::Node& element);
/// Table cells, and rows that cells above them reach into. They stay when they are empty, see `row_spans.h`. A cell
/// goes only with its whole row.
bool KeepsItsPlace(const ITagTree::Node& element);

/// The innermost element of one of the types that the node is in or is itself; empty when there is none.
ITagTree::Node FindAround(ITagTree::Node node, std::initializer_list<std::u16string_view> types);
/// Returns the paragraph, heading, table or the like that the element is or lies in, the outermost where they are
/// nested. Without one it returns the element.
ITagTree::Node FindBlockAround(const ITagTree::Node& element);
/// The outermost table, list or list of contents that the node is in or is itself; empty when there is none.
ITagTree::Node FindTableOrList(const ITagTree::Node& node);
/// The first reference in or below the node that is accepted; empty when there is none.
ITagTree::Node FindReference(const ITagTree::Node& node, const std::function<bool(const ITagTree::Node&)>& accepts);
/// The references in and below the node, in document order.
ITagTree::Nodes CollectContentKids(const ITagTree::Node& node);
bool HasContent(const ITagTree::Node& node);
/// Whether the element is heard or seen even without content. Some programs write figures with no more than a text, or
/// a place on the page.
bool StandsForItself(QPD_StructElement* element);
/// Whether the element holds a formula that is spelled out in structure elements.
bool HasMathMLElements(QPD_StructElement* element);
/// Whether nothing in or below the node has content or stands for itself.
bool IsEmpty(const ITagTree::Node& node);
ITagTree::Node GetNextSibling(const ITagTree::Node& node);
bool IsLinkAnnotation(QPD_Dictionary* annotation);
bool IsWidgetAnnotation(QPD_Dictionary* annotation);
/// Whether it is the window of a comment. The comment itself says what is in it.
bool IsPopupAnnotation(QPD_Dictionary* annotation);
/// Returns the type of element that an annotation is read in, unless somebody wants another one.
const char16_t* GetTypeOfAnnotation(QPD_Dictionary* annotation);
/// Whether both are the same node, even when one of the objects is from a released tree. False for empty ones.
bool IsSameNode(const ITagTree::Node& a, const ITagTree::Node& b);
/// Whether the node lies in `top` or is `top`.
bool IsWithin(ITagTree::Node node, const ITagTree::Node& top);
/// Returns the outermost element around the node that holds nothing else and lies below `stop`; without one the node.
/// An element that keeps its place is never taken.
ITagTree::Node FindOutermostWrapper(const ITagTree::Node& node, QPD_StructNode* stop = nullptr);

}  // namespace lumarch
