/*
 * Rebuilds the structure of one document after the template of another and reports how much of it
 * could be filled. The entry point turns exceptions into a status and hands over to a stage that
 * checks both documents, reads the template into a list and starts the rebuild. That makes the
 * empty elements first and only then gives them content, since the content stage needs the map
 * from template nodes to new elements. One record of counts passes through all stages. At the end
 * the cached content and tag tree of the target are dropped before listeners are told.
 */
#include "extension/template/template_tagging.h"

#include <exception>

#include "common/document_access.h"
#include "engine/content/content_mgr.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/tag_event_handler_mgr.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "extension/template/content_placer.h"
#include "extension/template/page_finishing.h"
#include "extension/template/pagination_artifacts.h"
#include "platform/interface/document_keeper.h"
#include "platform/interface/holders.h"
#include "platform/interface/pdf_document.h"
#include "ui/tags/tag_event_handler.h"

namespace accessibility_plugin {

namespace {

/// Gives the document a new structure with nothing but a root. Empty when the document may have none.
std::shared_ptr<lumarch::ITagTree> ReplaceStructure(QPD_Document* document) {
  if (const auto old = lumarch::GetExistingTagTree(document)) old->DeleteNodes({old->GetRoot()});
  const auto tree = lumarch::GetOrCreateTagTree(document);
  return tree && tree->CreateRootElement() ? tree : nullptr;
}

bool AreEnoughPlaced(const TemplateTagResult& counts, float leastShare) {
  // The first test also keeps a template without boxes from dividing zero by zero. With 3 of 4
  // boxes placed the share is 0.75, which passes a least share of 0.75 but not one of 0.8.
  return counts.placedBoxes > 0 &&
         static_cast<float>(counts.placedBoxes) / static_cast<float>(counts.boxCount) >= leastShare;
}

/// Runs a stage and keeps its exceptions from the plug-in that called.
template <typename Stage>
TemplateTagStatus Run(Stage stage) {
  try {
    return stage();
  } catch (const std::exception&) {
    return TemplateTagStatus::InternalError;
  }
}

/// Gives the content of the target to its new elements.
TemplateTagStatus Fill(QPD_Document* templateDocument, const TemplateNodes& nodes, QPD_Document* target,
                       const TargetNodeMap& counterparts, const TemplateTagOptions& options,
                       TemplateTagResult& counts) {
  const auto tree = lumarch::GetExistingTagTree(target);
  // Collected before any content is tagged; the placer and the finishing of the pages both work
  // from this one map.
  const RepeatedBlockMap blocks = CollectRepeatedBlocks(target);
  TemplateContentBoxes boxes = CollectTemplateContentBoxes(nodes, counts);
  MapContentBoxesToTarget(templateDocument, target, boxes, counts);
  ContentPlacer placer(target, *tree, counterparts, boxes, blocks);
  if (!placer.PlaceContentBoxes(options, counts)) return TemplateTagStatus::PlacementFailed;
  placer.WrapRepeatedBlocks();
  counts.remadeArtifacts = FixHeaderFooterArtifacts(target);
  for (const TemplateNodeInfo& node : nodes)
    if (node.inRunningTitle) MarkRunningTitleArtifacts(*node.node, templateDocument, target);
  // Judged only after the artifacts are done. The status then says that too little was placed,
  // while the changes made so far stay in the target.
  if (!AreEnoughPlaced(counts, options.minPlacedRatio)) return TemplateTagStatus::PlacementFailed;

  FinishTargetPages(target, *tree, blocks);
  return TemplateTagStatus::Ok;
}

/// Makes all changes of the target, as one undo step. A failure takes them back as long as no content was touched.
TemplateTagStatus Rebuild(QPD_Document* templateDocument, const TemplateNodes& nodes, QPD_Document* target,
                          const TemplateTagOptions& options, TemplateTagResult& counts) {
  // Declared before the edit scope, and so destroyed after it: events of the target are still held
  // back while the edit ends.
  const TagEventSuspension mute(target);
  lumarch::EditScope edit(target);
  // Stands outside the stage because it also tells how far the work came. It is still empty after
  // a missing tree, a failed element or an exception, and in these cases the edit is taken back.
  std::optional<TargetNodeMap> counterparts;
  const TemplateTagStatus built = Run([&] {
    const auto tree = ReplaceStructure(target);
    if (!tree) return TemplateTagStatus::TargetNotReady;
    counterparts = BuildTargetStructure(nodes, *tree, counts);
    return counterparts ? TemplateTagStatus::Ok : TemplateTagStatus::StructureFailed;
  });
  if (counterparts) return Run([&] { return Fill(templateDocument, nodes, target, *counterparts, options, counts); });
  edit.TakeBack();
  return built;
}

TemplateTagStatus Apply(QPD_Document* templateDocument, QPD_Document* target, const TemplateTagOptions& options,
                        TemplateTagResult& counts) {
  // The order of the checks decides which status the caller gets when several things are wrong.
  if (!FindShownDocument(templateDocument) || !FindShownDocument(target)) return TemplateTagStatus::MissingDocument;
  const auto templateTree = lumarch::GetExistingTagTree(templateDocument);
  if (!templateTree) return TemplateTagStatus::TemplateUntagged;
  // A document cannot be its own template: replacing the structure of the target would delete the
  // very nodes that are to be copied.
  if (target == templateDocument || !PDFDocumentGetRoot(target)) return TemplateTagStatus::TargetNotReady;

  // Listeners hear of the target only, but may close any document.
  const HostHolder<DocumentKeeperRelease> keeper(DocumentKeeperNew(FindShownDocument(templateDocument)));
  const TemplateTagStatus status =
      Rebuild(templateDocument, CollectTemplateNodes(*templateTree->GetRoot()), target, options, counts);
  // Runs after a failed rebuild too, since the stages there turn their exceptions into a status.
  // The caches go first, so that a listener that asks for the tree does not get the one used here.
  lumarch::GetContentMgr().RemoveDocContent(target);
  lumarch::GetTagTreeManager().ReleaseTagTree(target);
  lumarch::GetTagEventHandlerMgrImpl().Fire(&lumarch::ITagEventHandler::OnTagTreeRebuilt, target);
  return status;
}

}  // namespace

bool ExtApplyTemplateTags(QPD_Document* templateDocument, QPD_Document* target, const TemplateTagOptions* options,
                          TemplateTagResult* result) {
  TemplateTagResult counts;
  // The counts are filled through a reference, so after a failure the result still holds what was
  // counted up to then. Null options mean the defaults.
  counts.status =
      Run([&] { return Apply(templateDocument, target, options ? *options : TemplateTagOptions(), counts); });
  if (result) *result = counts;
  return counts.status == TemplateTagStatus::Ok;
}

}  // namespace accessibility_plugin
