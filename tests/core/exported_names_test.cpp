// The UI library finds the members of the small types that it shares with the plug-in by name, in the plug-in.
#include <gtest/gtest.h>

#include <algorithm>
#include <set>
#include <sstream>

#include "tests/support/files.h"

namespace {

constexpr struct {
  const char* type;
  const char* members;
} kShared[] = {
    {"Kivra::Rect",
     "Rect Left Top Right Bottom SetLeft SetTop SetRight SetBottom Width Height SetWidth SetHeight IsNull SetNull "
     "IsEmpty Contains Inflate Adjust MarginsAdded OffsetRect Intersected Intersects Normalize CenterPoint GetSize "
     "PlatformRect Union operator| operator== operator!="},
    {"Kivra::Size", "Size Width Height SetWidth SetHeight GetInflated GetDeflated operator+= operator== operator!="},
    {"Kivra", "operator* operator/"},
    {"Kivra::RGBColor", "RGBColor GetR GetG GetB GetA SetR SetG SetB SetA GetPlatformColor operator="},
    {"Kivra::SkinManagerColor", "operator== operator!="},
    {"Kivra::Region", "Region ~Region Interselected United Substracted Xored PlatformRegion operator== operator!="},
    {"Kivra::SizePolicy",
     "SizePolicy GetHorizontalPolicy GetVerticalPolicy ExpandingDirections GetHorizontalStretch GetVerticalStretch "
     "SetHorizontalStretch SetVerticalStretch HasHeightForWidth SetHeightForWidth operator="},
    {"KivraUtils", "DoubleToPica ConvertToPicaPoint PicaToDouble"},
    {"Kivra::Event", "GetType operator="},
    {"Kivra::ApplicationPaletteChangeEvent", "operator="},
    {"Kivra::ContextMenuEvent", "operator="},
    {"Kivra::HideEvent", "operator="},
    {"Kivra::LayoutsUpdatedEvent", "operator="},
    {"Kivra::MouseLeaveEvent", "operator="},
    {"Kivra::PaintEvent", "operator="},
    {"Kivra::PostPaintEvent", "operator="},
    {"Kivra::ShowEvent", "operator="},
    {"Kivra::WindowActivateEvent", "operator="},
    {"Kivra::WindowDeactivateEvent", "operator="},
    {"Kivra::MovingEvent", "operator="},
    {"Kivra::FocusEvent", "GotFocus LostFocus operator="},
    {"Kivra::ResizeEvent", "OldSize NewSize operator="},
    {"Kivra::MouseEvent", "GetX GetY GetButtons GetModifiers operator="},
    {"Kivra::MouseWheelEvent", "GetDelta GetPos GetButtons GetModifiers operator="},
    {"Kivra::TimerEvent", "TimerId operator="},
    {"DpiChangeEvent", "GetCurDpi operator="},
    {"Kivra::KeyEvent", "KeyEvent GetKey GetModifier GetKeyOrigPlatform GetText operator="},
    {"Kivra::DropEvent", "DropEvent ~DropEvent GetPosition GetFilePaths operator="},
    {"Kivra::TrString", "TrString operator="},
    {"TSTranslationUnit", "TSTranslationUnit Clear GetMessageMap operator="},
    {"Kivra::KIVObject", "KIVObject ~KIVObject SetParent GetParent GetImpl"},
    {"Kivra::ContextMenu", "GetImpl"},
    {"Kivra::BaseGUIObject", "Type SetName"},
    {"Kivra::SkinManager",
     "GetParentSkinManager SetParentSkinManager GetSkinMode IsInitDone ResetInitilization GetPtr"},
    {"Kivra::Dialog", "Dialog SetStringTable GetStringTable IsModalMode SupportPerformanceTest GetImpl"},
    {"Kivra::ListBoxTreeItem", "ListBoxTreeItem ~ListBoxTreeItem"},
};

TEST(ExportedNames, HoldAllThatTheLibraryShares) {
  std::set<std::string> exported;
  std::istringstream lines(test::Output("nm -DC --defined-only '" LUMARCH "'"));
  for (std::string address, type, name; lines >> address >> type && std::getline(lines >> std::ws, name);) {
    exported.insert(name.substr(0, name.find_first_of("([")));
  }
  for (const auto& [type, members] : kShared) {
    std::istringstream names(members);
    for (std::string name; names >> name;)
      EXPECT_TRUE(exported.contains(std::string(type) + "::" + name)) << type << " " << name;
  }
  EXPECT_TRUE(exported.contains("PlugInMain"));
  // Everything else stays inside.
  const auto isInner = [](const std::string& name) { return name.find("accessibility_plugin") != name.npos; };
  EXPECT_TRUE(std::ranges::none_of(exported, isInner));
}

}  // namespace
