// How the content of one page is spread over the structure.
#pragma once

#include <set>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// To the object, or to a form around it that is tagged with all that is in it.
ITagTree::Node FindReferenceTo(CTagTree& tree, const PageObjectLocation& object);

/// The object is words or a picture. Underlines, borders and grounds are none, unless they are what a figure shows. The
/// reference is null for what has no tags.
bool IsHeardThrough(const ITagTree::Node& reference, QPD_PageObject* object);

/// Tells which elements consist of some content of the page, and which end with it. Blanks, the annotations of links
/// and the windows of comments are silent: they belong to what is beside them and decide nothing. Knows the page's
/// content as it was when this was made.
class PageReferences {
 public:
  using Node = ITagTree::Node;
  using Nodes = ITagTree::Nodes;

  explicit PageReferences(const TaggedPage& page);

  /// Of an element: it has content, all of it on this page and silent.
  bool IsSilent(const Node& node) const;
  /// Words, a picture or a field, or content of another page. What is silent is none, and neither are underlines,
  /// borders and icons.
  bool IsHeard(const Node& reference) const;
  /// Nothing else is heard in the node.
  bool ConsistsOf(const Node& node, const std::set<Node>& references) const;
  /// The outermost elements that consist of the references, and those references that are only a part of their element;
  /// each with the silent nodes behind it.
  Nodes GetOutermostNodes(const Nodes& references) const;

  /// The parent says nothing more on this page behind the node.
  bool EndsItsParent(const Node& node) const;
  bool HasContentOnOtherPages(const Node& element) const;

 private:
  bool IsOnPage(const Node& reference) const;
  bool IsSilentReference(const Node& reference) const;

  QPD_Dictionary* page_;
  /// To marked content that is more than blanks, and of these the ones that are more than drawings and icons.
  std::set<Node> visible_, heard_;
};

}  // namespace lumarch
