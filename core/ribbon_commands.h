// The commands behind the buttons of the ribbon.
#pragma once

namespace accessibility_plugin {

/// The number that each button carries.
enum RibbonCommand : int {
  kAutoTagDocument = 0,
  kAutoTagFormFields = 1,
  kFullCheck = 2,
  kCheckReport = 3,
  kReadingOrder = 4,
  kAlternateText = 5,
  kSetArea = 6,
  kSetAreaOrder = 7,
  kApplyAreas = 8,
  kExportAccessibleText = 9,
  kExportXml = 10,
};

/// Does nothing unless the command is enabled.
void OnRibbonCommand(int command);
/// Always false without an active document.
bool IsCommandEnabled(int command);
/// True for the area button whose mode is at work.
bool IsCommandChecked(int command);

}  // namespace accessibility_plugin
