// What the panels and the document's events tell the property sheet, through `theApp.ShowPropertySheet`.
#pragma once

namespace accessibility_plugin {

struct PropertySheetRequest {
  enum Kind {
    kHide,
    /// Show the sheet with the page of the source. Only this request makes a sheet.
    kShow,
    /// Read the selection of the panel in front again, whatever the source. A hidden sheet does what `kDrop` says.
    kUpdate,
    /// Disable the page of the source, which lets go of what it holds.
    kReset,
    kEnable,
    /// All pages let go of what they hold, but go on showing it.
    kDrop,
  };
  /// The panel whose selection is shown. Each has its page of the sheet.
  enum Source { kContentPanel, kTagsPanel };

  Kind kind;
  Source source;
  bool setFocus = false;
};

}  // namespace accessibility_plugin
