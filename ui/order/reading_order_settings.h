// The settings of the reading order, and the file in the user's folder that keeps them.
#pragma once

#include <cstdint>
#include <string>

namespace accessibility_plugin {

/// What the boxes of the overlay are labelled with.
enum OrderShowType : uint32_t { kShowOrder = 0, kShowStructure = 1 };

/// What the overlay of the reading order shows, and how. Colours are Windows RGB values.
struct ReadingOrderSettings {
  OrderShowType ShowType = kShowStructure;
  /// True when the overlay shows labelled boxes.
  bool bShowType = true;
  /// The place of the floating dialog, such as "120,45".
  std::u16string DlgPosition;
  bool bShowTableFigures = true;
  bool bDisplayLikeEles = true;
  bool bShowCells = true;
  /// True when the area tool explains itself when it starts.
  bool bShowMsgBox = true;
  uint32_t CellsColor = 0;
  uint32_t ContentColor = 0;
  uint32_t TableFigureColor = 0;

  bool operator==(const ReadingOrderSettings&) const = default;
};

/// Reads the file, and makes it when it is missing. Settings that it lacks have their defaults.
ReadingOrderSettings LoadOrderSettings();
/// Writes the settings and keeps whatever else is in the file. A damaged file is replaced. Nobody is told when this
/// fails.
void SaveOrderSettings(const ReadingOrderSettings& settings);

}  // namespace accessibility_plugin
