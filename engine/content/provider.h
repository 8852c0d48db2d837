// What the engine asks of the running editor.
#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <string>

#include "platform/interface/types.h"

namespace lumarch {

/// A rectangle in page space to be painted; `key` is the caller's own name for it.
struct OverlayRect {
  FloatRect rect;
  int key = -1;
};

struct OverlayLine {
  float x1 = 0;
  float y1 = 0;
  float x2 = 0;
  float y2 = 0;
};

struct OverlayLabel {
  std::u16string text;
  FloatRect rect;
  int key = -1;
};

/// What an overlay shows; colours and shapes follow from it alone.
enum OverlayKind : int {
  kOverlayCells = 1,
  kOverlayFigureLabels = 2,
  kOverlayContent = 3,
  kOverlayTableLabels = 5,
  kOverlayTableAndFigureLines = 6,
  kOverlayContentLabels = 7,
  kOverlayCellTypeLabels = 8,
  kOverlayTableBorders = 9,
  kOverlaySelectedCells = 10,
  kOverlayHeaderCells = 11,
  kOverlayDataCells = 12,
  kOverlaySpanningHeaderCells = 13,
  kOverlaySpanningDataCells = 14,
  kOverlayHeaderCellsWithoutHeaders = 15,
  kOverlayDataCellsWithoutHeaders = 16,
};

/// The editor as the engine sees it. Handles are borrowed, null when the editor has no such thing; page indexes count
/// from 0. Drawing happens only while the editor paints a page view. The answers here are those without an editor.
class IPDF_Provider {
 public:
  virtual ~IPDF_Provider() = default;

  /// The page that the editor holds for its views.
  virtual QPD_Page* GetPage(QPD_Document*, int /*pageIndex*/) { return nullptr; }
  virtual QPD_AnnotList* GetPageAnnotList(QPD_Document*, int /*pageIndex*/) { return nullptr; }
  virtual QPD_InteractiveForm* GetInteractiveForm(QPD_Document*, int /*pageIndex*/) { return nullptr; }
  virtual QPD_Annot* GetAnnot(QPD_Document*, int /*pageIndex*/, QPD_Dictionary*) { return nullptr; }
  /// Returns the file's name without its folder.
  virtual std::u16string GetDocumentFileName(QPD_Document*) { return {}; }
  /// Tells that page objects changed. True when the provider sees to it that they are written into the page's content.
  virtual bool NotifyPageContentChanged(QPD_Document*, int /*pageIndex*/) { return false; }
  /// Redraws the page and marks the document changed; without `notify` the plug-in's own page-view events stay silent
  /// meanwhile.
  virtual void RefreshPage(QPD_Document*, int /*pageIndex*/, bool /*notify*/) {}
  /// The translated name of a `ContentLabel`; empty for another number.
  virtual std::u16string GetContentLabel(int /*kind*/) { return {}; }
  virtual void DrawShapes(QPD_Document*, int /*pageIndex*/, int /*overlayKind*/, const std::list<OverlayRect>&) {}
  virtual void DrawLines(QPD_Document*, int /*pageIndex*/, int /*overlayKind*/, const std::list<OverlayLine>&) {}
  virtual void DrawLabeledRects(QPD_Document*, int /*pageIndex*/, int /*overlayKind*/, const std::list<OverlayLabel>&) {
  }
  /// Puts the page in front of the one that now has the destination index.
  virtual bool MovePage(QPD_Document*, int /*destination*/, uint16_t /*pageIndex*/) { return false; }
  /// Asks to put the annotation on the page, at that index of its list. False when it stays where it is.
  virtual bool NotifyObjectsMoved(QPD_Document*, int /*pageIndex*/, QPD_Dictionary*, int /*index*/) { return false; }
  /// Tells that the annotation is about to lose its tag.
  virtual bool NotifyAnnotTagged(QPD_Document*, QPD_Dictionary*) { return false; }
  /// Whether not even the structure may be read.
  virtual bool IsDocumentRestricted(QPD_Document*) { return false; }
  /// UTF-8 path of a new, empty temporary file; empty on failure.
  virtual std::string GetTempFilePath() { return {}; }
  virtual char16_t GetPathSeparator() { return u'/'; }
  /// Makes the editor read again every page whose content it has parsed.
  virtual bool ReloadParsedPages(QPD_Document*) { return false; }
  virtual bool IsRightToLeftUI() { return false; }
  /// Tells the reading-order tool where the items of a page lie.
  virtual void UpdateOrderView(QPD_Document*, int /*pageIndex*/, const std::map<int, FloatRect>&) {}
};

}  // namespace lumarch
