// The Tags panel, which shows the structure of a document.
#pragma once

#include <memory>

#include "common/panels/panel_tool_handler.h"
#include "engine/tagtree/tag_event_handler.h"

namespace lumarch {
class ITagTree;
}

namespace accessibility_plugin {

/// The window of one document's view.
class CTagPanel {
 public:
  virtual ~CTagPanel() = default;

  /// Normal icons for a document with a tag tree, grey ones without.
  virtual void UpdateToolbarIcons(bool hasTagTree, int command) = 0;
};

/// One document's structure as the panel shows it.
class CTagPanelView {
 public:
  virtual ~CTagPanelView() = default;

  virtual QPD_Document* GetAppDocument() = 0;
  /// Null while the view has no window.
  virtual CTagPanel* GetPanel() = 0;

  virtual const std::shared_ptr<lumarch::ITagTree>& GetTagTree() = 0;
  virtual void SetTagTree(std::shared_ptr<lumarch::ITagTree> tree) = 0;
  /// Finds the selected nodes again after the tree was dropped.
  virtual void ReselectNodes() = 0;

  /// Brings the structure in step with an annotation that was added (`removed` false) to the page or removed from it;
  /// true when something changed.
  virtual bool AddAnnotationTags(QPD_Dictionary* annotDict, bool removed, QPD_Page* page) = 0;
};

class CTagPanelToolHandler : public IPanelToolHandler {
 public:
  bool Register() override;

  /// The document's view when it was made already.
  std::shared_ptr<CTagPanelView> FindView(QPD_Document* document);
};

/// The panel's listener to structure changes; null while this build has no Tags panel.
std::shared_ptr<lumarch::ITagEventHandler> CreateTagEventHandler();

}  // namespace accessibility_plugin
