// What a figure is made of, and captions that must be heard whatever is said of the picture.
#pragma once

#include "engine/tagtree/tag_tree.h"
#include "platform/interface/figure_parts.h"

namespace lumarch {

class CTagTree;

FigureParts<ITagTree::Node> PartsOf(const ITagTree::Node& figure);

/// Whether the figure is only a frame around pictures that have texts or captions of their own. A figure with a text is
/// none: its text is heard in place of what is in it.
bool IsPictureFrame(const ITagTree::Node& figure);

/// Whether the content is only a border or ground that a browser has drawn around the pictures in a figure, or around
/// its caption when it has no pictures. Nobody would miss it. False in a figure with a text.
bool IsBorderOfPictures(const ITagTree::Node& content);

/// Moves the captions out of a figure, because its text would be heard in place of them, or because the figure goes.
void KeepCaptions(CTagTree& tree, const ITagTree::Node& figure);
/// Call this before a picture is deleted or moved into the destination. When nothing else is left of the figures around
/// it, their texts would silence the captions, so these are moved out. Returns the outermost figure that had captions,
/// which may go, too. Empty for a figure with a text, which somebody would have to write again.
ITagTree::Node KeepCaptionsWithout(CTagTree& tree, const ITagTree::Node& picture,
                                   const ITagTree::Node& destination = nullptr);

}  // namespace lumarch
