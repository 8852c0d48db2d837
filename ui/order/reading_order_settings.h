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
  /// There are labelled boxes at all.
  bool bShowType = true;
  /// Of the floating dialog: "120,45".
  std::u16string DlgPosition;
  bool bShowTableFigures = true;
  bool bDisplayLikeEles = true;
  bool bShowCells = true;
  /// The area tool explains itself when it starts.
  bool bShowMsgBox = true;
  uint32_t CellsColor = 0;
  uint32_t ContentColor = 0;
  uint32_t TableFigureColor = 0;

  bool operator==(const ReadingOrderSettings&) const = default;
};

/// The defaults for all that the file does not say. Makes the file when it is missing.
ReadingOrderSettings LoadOrderSettings();
/// Keeps whatever else is in the file; one that is damaged is replaced. Nobody hears of a failure.
void SaveOrderSettings(const ReadingOrderSettings& settings);

}  // namespace accessibility_plugin
