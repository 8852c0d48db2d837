/*
 * Turns the ticked buttons of the dialog into an artifact type and a set of edges. Two tables pair
 * the names of the controls with the values; Fill ticks the first type, and Accept reads the
 * controls into the fields behind the getters.
 */
#include "ui/properties/create_artifact_dialog.h"

#include <utility>

#include "platform/kivra/button.h"

namespace accessibility_plugin {

namespace {

constexpr std::pair<const char16_t*, lumarch::ArtifactType> kTypes[] = {
    {u"radioButtonPage", lumarch::kPageArtifact},
    {u"radioButtonPagination", lumarch::kPaginationArtifact},
    {u"radioButtonLayout", lumarch::kLayoutArtifact}};
constexpr std::pair<const char16_t*, lumarch::ArtifactEdge> kEdges[] = {{u"checkBoxLeft", lumarch::kLeftEdge},
                                                                        {u"checkBoxTop", lumarch::kTopEdge},
                                                                        {u"checkBoxRight", lumarch::kRightEdge},
                                                                        {u"checkBoxBottom", lumarch::kBottomEdge}};

}  // namespace

void CDlg_CreateArtifact::Fill() { Get<Kivra::Button>(kTypes[0].first).SetCheck(1); }

bool CDlg_CreateArtifact::Accept() {
  for (const auto& [button, type] : kTypes)
    if (Get<Kivra::Button>(button).GetCheck()) type_ = type;
  // Joins the ticked edges bit by bit, whatever the type: left and top give kLeftEdge | kTopEdge.
  for (const auto& [box, edge] : kEdges)
    if (Get<Kivra::Button>(box).GetCheck()) edges_ |= edge;
  return true;
}

}  // namespace accessibility_plugin
