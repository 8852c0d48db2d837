// The plug-in's answers to what the engine asks of the running editor.
#pragma once

#include "engine/content/provider.h"

namespace accessibility_plugin {

/// The application makes it, and the engine's proxy holds it, too. It draws only while a `DrawingTarget` lives.
class CAccessibilityProvider : public lumarch::IPDF_Provider {
 public:
  // Keeps both pointers as given and takes ownership of neither. The three drawing methods return
  // at once while the device context is null, so a null one switches them off. Table overlays go
  // to the device and the other kinds to the context, so set the two together and keep both alive
  // for as long as they stand here.
  void SetDrawingTarget(HDC deviceContext, QPD_RenderDevice* device) {
    deviceContext_ = deviceContext;
    renderDevice_ = device;
  }

  QPD_Page* GetPage(QPD_Document* document, int pageIndex) override;
  QPD_AnnotList* GetPageAnnotList(QPD_Document* document, int pageIndex) override;
  QPD_InteractiveForm* GetInteractiveForm(QPD_Document* document, int pageIndex) override;
  QPD_Annot* GetAnnot(QPD_Document* document, int pageIndex, QPD_Dictionary* annotDict) override;
  std::u16string GetDocumentFileName(QPD_Document* document) override;
  bool NotifyPageContentChanged(QPD_Document* document, int pageIndex) override;
  void RefreshPage(QPD_Document* document, int pageIndex, bool notify) override;
  std::u16string GetContentLabel(int kind) override;
  // Only the cell, content and table kinds have a style. A call with another kind draws nothing.
  void DrawShapes(QPD_Document* document, int pageIndex, int overlayKind,
                  const std::list<lumarch::OverlayRect>& rects) override;
  void DrawLines(QPD_Document* document, int pageIndex, int overlayKind,
                 const std::list<lumarch::OverlayLine>& lines) override;
  // Cell type labels also depend on a display option. Content labels leave their boxes in
  // PageBoxes besides being drawn.
  void DrawLabeledRects(QPD_Document* document, int pageIndex, int overlayKind,
                        const std::list<lumarch::OverlayLabel>& labels) override;
  bool MovePage(QPD_Document* document, int destination, uint16_t pageIndex) override;
  // A constant answer: the arguments are ignored, and the caller gets false whatever was moved.
  bool NotifyObjectsMoved(QPD_Document*, int, QPD_Dictionary*, int) override { return false; }
  bool NotifyAnnotTagged(QPD_Document*, QPD_Dictionary*) override { return false; }
  bool IsDocumentRestricted(QPD_Document* document) override;
  std::string GetTempFilePath() override;
  char16_t GetPathSeparator() override { return u'\\'; }
  bool ReloadParsedPages(QPD_Document* document) override;
  bool IsRightToLeftUI() override;
  void UpdateOrderView(QPD_Document* document, int pageIndex, const std::map<int, FloatRect>& itemRects) override;

 private:
  HDC deviceContext_ = nullptr;
  QPD_RenderDevice* renderDevice_ = nullptr;
};

}  // namespace accessibility_plugin
