// Makes new tags, and gives tags the content that the user has selected or found.
#pragma once

#include <optional>

#include "ui/tags/tag_panel_view.h"

namespace accessibility_plugin {

/// Lives for one command. Content goes into the selected element, or next to the selected reference. At the root the
/// user is asked for a new tag, once, and Cancel ends the command.
class SelectionTagger {
 public:
  explicit SelectionTagger(CTagPanelView& view) : view_(view) {}

  /// Behind the first selected tag, or last below the root.
  void OnNewTag();

  bool HasContentToTag() const;
  /// Takes the first of these that has something to tag: the finder's matches, selected text, the selection of the
  /// Content panel, the content of the selected tags.
  void OnCreateTagFromSelection();
  /// The finder's matches alone. True when something was tagged.
  bool TagSelectedContent();

 private:
  struct TagTarget {
    /// Empty when the user has cancelled, or the document has closed.
    TagNode element;
    /// The kid that the content follows; empty for the first place.
    TagNode anchor;
  };

  TagNode CreateTagFromDialog();
  const TagTarget& GetTagTarget();
  bool IsCancelled() const { return target_ && !target_->element; }

  // True when the command has ended with that.
  bool TagSelectedText();
  bool TagContentPanelSelection();
  void TagSelectedTreeItems();

  CTagPanelView& view_;
  std::optional<TagTarget> target_;
};

}  // namespace accessibility_plugin
