// Makes new tags, and gives tags the content that the user has selected or found.
#pragma once

#include "ui/tags/other_selections.h"
#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

/// Made for one command. Content goes into the selected element, or next to the selected reference. At the root the
/// user is asked for a new tag. The user is told when content stays as it is because its page is damaged.
class SelectionTagger {
 public:
  explicit SelectionTagger(CTagPanelView& view) : view_(view) {}

  /// Makes a new tag behind the first selected one, or last below the root.
  void OnNewTag();

  bool HasContentToTag() const;
  /// Tags the first of these that there is: the finder's matches, selected text, the selection of the Content panel,
  /// the content of the selected tags.
  void OnCreateTagFromSelection();
  /// Tags the finder's matches. True when something was tagged.
  bool TagSelectedContent();

 private:
  struct TagTarget {
    /// The element that gets the content. Empty when the user has cancelled, or the document has closed.
    TagNode element;
    /// The kid that the content follows; empty for the first place.
    TagNode anchor;
  };

  TagNode CreateTagFromDialog();
  static TagTarget GetTargetAt(const TagNode& node);
  TagTarget GetTagTarget();

  void TagSelectedText();
  void TagContentPanelSelection();
  void TagSelectedTreeItems();
  /// Tags content items, or the content of tags. False when nothing changed.
  bool TagItems(const TreeNodes& items, const TagTarget& target);

  CTagPanelView& view_;
};

}  // namespace accessibility_plugin
