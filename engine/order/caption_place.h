// Where a picture or its caption belongs while the other one is in the structure.
#pragma once

#include "engine/order/page_references.h"
#include "engine/tagtree/page_object_location.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

bool StandsRightAbove(const FloatRect& picture, const FloatRect& text);

/// What stands right below a picture without a caption, and is no wider, may be that. Without a parent for other texts.
TagNodeInsertPos FindPlaceBelowPicture(CTagTree& tree, int pageIndex, const PageObjectLocation& text);

/// For a caption that was a part of another text, or became one with what stands beside it: behind the picture that it
/// stands right below. Without a parent where it is heard behind that as the page is read.
TagNodeInsertPos FindPlaceOfStrayCaption(CTagTree& tree, int pageIndex, const std::vector<PageObjectLocation>& caption,
                                         const FloatRect& box);

/// For a picture in that box, which is not in the structure: beside the caption that stands right below or above it and
/// has no other picture. Without a parent when there is none.
TagNodeInsertPos FindPlaceBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const FloatRect& picture);

/// For a text that a frame which was too high had joined to the caption above it, the former one: what it goes behind.
/// The page may have other pictures and their captions between the two.
ITagTree::Node PassPicturesAbove(CTagTree& tree, int pageIndex, const ITagTree::Node& former,
                                 const std::vector<PageObjectLocation>& text);

/// Has the two, which are framed together, follow each other, unless they are read together as they stand: word
/// processors tag a picture where it is anchored in the text.
void PutBesideCaption(CTagTree& tree, QPD_Page* page, int pageIndex, const ITagTree::Node& figure,
                      const FloatRect& picture, const ITagTree::Node& caption, const FloatRect& words);

}  // namespace lumarch
