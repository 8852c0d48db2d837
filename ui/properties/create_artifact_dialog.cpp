#include "ui/properties/create_artifact_dialog.h"

#include <iterator>

#include "platform/kivra/button.h"

namespace accessibility_plugin {

namespace {

constexpr const char16_t* kTypes[] = {u"radioButtonPage", u"radioButtonPagination", u"radioButtonLayout"};
constexpr const char16_t* kEdges[] = {u"checkBoxLeft", u"checkBoxTop", u"checkBoxRight", u"checkBoxBottom"};

}  // namespace

void CDlg_CreateArtifact::Fill() { Get<Kivra::Button>(kTypes[0]).SetCheck(1); }

bool CDlg_CreateArtifact::Accept() {
  for (uint32_t i = 0; i < std::size(kTypes); ++i)
    if (Get<Kivra::Button>(kTypes[i]).GetCheck()) type_ = i;
  for (uint32_t i = 0; i < std::size(kEdges); ++i)
    if (Get<Kivra::Button>(kEdges[i]).GetCheck()) edges_ |= 1u << i;
  return true;
}

}  // namespace accessibility_plugin
