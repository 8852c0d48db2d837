/*
 * Builds a dialog from each layout in the resource folder and compares the rectangles of its
 * controls on the screen, while any problem the script reports becomes a failure of the test.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "platform/kivra/dialog.h"
#include "platform/kivra/dialog_impl.h"
#include "platform/kivra/resources.h"
#include "platform/kivra/script.h"
#include "platform/text/text.h"

namespace Kivra {
namespace {

/// Opens every layout of the program: none has a mistake, or controls that cover each other.
TEST(Layouts, AreSound) {
  Script::Instance().OnProblem([](const std::u16string& problem) { ADD_FAILURE() << text::ToUtf8(problem); });
  int count = 0;
  for (const auto& entry : std::filesystem::directory_iterator(ResourceFolder() + "/ui")) {
    const std::string name = entry.path().filename();
    SCOPED_TRACE(name);
    const Dialog dialog(GetUiDirPath(u"Lumarch") + text::FromUtf8(name), nullptr, Dialog::GetDefaultDialogStyle(), 0.95,
                        u"");
    RECT window;
    GetClientRect(dialog.GetPlatformHandle(), &window);
    EXPECT_GT(dialog.GetImpl()->controls.size(), 0u);
    std::vector<std::pair<HWND, Rect>> siblings;
    for (const auto& control : dialog.GetImpl()->controls) {
      const std::string controlName = text::ToUtf8(control->GetName());
      // A group box is a frame around other controls, so overlapping them is its purpose.
      if (control->Type() == GUIType::kGroupBox) continue;
      RECT area;
      GetWindowRect(control->GetPlatformHandle(), &area);
      const Rect place(area);
      EXPECT_FALSE(place.IsEmpty()) << controlName;
      const HWND parent = GetParent(control->GetPlatformHandle());
      // Only controls with the same parent are compared; those on different tabs may share a
      // place.
      for (const auto& [otherParent, other] : siblings)
        EXPECT_FALSE(otherParent == parent && place.Intersects(other)) << controlName;
      siblings.emplace_back(parent, place);
      RECT outer;
      GetWindowRect(parent, &outer);
      // The union grows beyond the parent as soon as one edge of the control lies outside it.
      EXPECT_EQ(place | Rect(outer), Rect(outer)) << controlName << " sticks out";
    }
    ++count;
  }
  // Guards against a wrong or empty folder, where the loop would check nothing.
  EXPECT_GE(count, 20);
  Script::Instance().Reset();
}

}  // namespace
}  // namespace Kivra
