// What a figure is made of, and captions that must be heard whatever is said of the picture.
#pragma once

#include "engine/tagtree/tag_tree.h"
#include "platform/interface/figure_parts.h"

namespace lumarch {

class CTagTree;

FigureParts<ITagTree::Node> PartsOf(const ITagTree::Node& figure);

/// True for a figure around pictures that speak for themselves, or that have a caption. One with a text of its own is
/// heard in place of what is in it.
bool IsPictureFrame(const ITagTree::Node& figure);

/// Content of a figure without a text that is only drawn around the pictures in it, or around its caption where it has
/// none, as browsers draw borders and grounds: nobody would miss it.
bool IsBorderOfPictures(const ITagTree::Node& content);

/// Captions leave a figure whose text would be heard in place of them, or that is heard no more.
void KeepCaptions(CTagTree& tree, const ITagTree::Node& figure);
/// To be called before the node is deleted, or moved into the destination: where it is all that there is of a picture,
/// the text of the figures around it would silence their captions. Answers the outermost figure that had any, for it
/// may go, too; not one with a text, which somebody would have to write again for the picture.
ITagTree::Node KeepCaptionsWithout(CTagTree& tree, const ITagTree::Node& picture,
                                   const ITagTree::Node& destination = nullptr);

}  // namespace lumarch
