// What the panels and the document's events tell the property sheet, through `theApp.ShowPropertySheet`.
#pragma once

namespace accessibility_plugin {

struct PropertySheetRequest {
  enum Kind {
    kHide,
    /// Show the sheet with the page of the source. Only this request makes a sheet.
    kShow,
    /// The selection of the source is shown from now on. A hidden sheet does what `kDrop` says.
    kUpdate,
    /// Read what is shown again, since an edit may have changed it. The source of this request does not count.
    kRefresh,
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
