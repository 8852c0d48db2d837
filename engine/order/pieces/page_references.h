// How the content of one page is spread over the structure.
#pragma once

#include <set>

#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the reference to the object, or to a form around it that is tagged with all that is in it.
ITagTree::Node FindReferenceTo(CTagTree& tree, const PageObjectLocation& object);

/// Whether the object is words or a picture. Underlines, borders and grounds count only where they are what a figure
/// shows. The reference is null for untagged content.
bool IsHeardThrough(const ITagTree::Node& reference, QPD_PageObject* object);

/// Tells which elements consist of some content of the page, and which end with it. Blanks, the annotations of links
/// and the windows of comments are silent: they belong to what is beside them and decide nothing. Knows the page's
/// content as it was when this was made.
class PageReferences {
 public:
  using Node = ITagTree::Node;
  using Nodes = ITagTree::Nodes;

  explicit PageReferences(const TaggedPage& page);

  /// Whether all content of the element is silent and on this page. False without content.
  bool IsSilent(const Node& node) const;
  /// Whether the reference leads to words, a picture or a field, or to content of another page. Silent content,
  /// underlines, borders and icons don't count.
  bool IsHeard(const Node& reference) const;
  /// Whether nothing but the references is heard in the node.
  bool ConsistsOf(const Node& node, const std::set<Node>& references) const;
  /// Returns the outermost elements that consist of the references, and those references that are only a part of their
  /// element. Silent nodes behind them come along.
  Nodes GetOutermostNodes(const Nodes& references) const;

  /// Whether the parent says nothing more on this page behind the node.
  bool EndsItsParent(const Node& node) const;
  bool HasContentOnOtherPages(const Node& element) const;

 private:
  bool IsOnPage(const Node& reference) const;
  bool IsSilentReference(const Node& reference) const;

  QPD_Dictionary* page_;
  /// References to marked content that is more than blanks, and those of them that lead to more than drawings and
  /// icons.
  std::set<Node> visible_, heard_;
};

}  // namespace lumarch
