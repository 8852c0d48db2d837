// The body of every page tool.
//
//   class CRulerTool : public CPageTool {
//    public:
//     CRulerTool() : CPageTool("Ruler", ToolListing::kByName) {}
//
//    private:
//     bool OnButtonDown(QN_PageView* pageView, IntPoint point) override { drag_.Begin(pageView, point); return true; }
//     bool OnMouseMove(QN_PageView*, IntPoint point) override { drag_.MoveTo(point); return true; }
//     bool OnButtonUp(QN_PageView*, IntPoint) override { Measure(drag_.GetPageRect()); drag_.End(); return true; }
//     void OnDraw(const ToolCanvas& canvas) override { drag_.DrawFrame(canvas.view, canvas.deviceContext); }
//   };
#pragma once

#include "common/page_tools/page_drag.h"
#include "common/page_tools/tool_handler.h"
#include "platform/windows/types.h"

namespace accessibility_plugin {

/// Whether others can find the tool by its name.
enum class ToolListing { kByName, kUnlisted };

/// What a tool draws on when the page view has been painted.
struct ToolCanvas {
  QN_DocView* view;
  HDC deviceContext;
  QPD_RenderDevice* device;
};

/// Fills the host's callback record and turns its calls into virtual functions. A drag ends when the tool is left or
/// its document closes, and the cursor that the tool found is put back when it is left.
class CPageTool : public IToolHandler {
 public:
  CPageTool(const char* name, ToolListing listing) : name_(name), listing_(listing) {}

  bool Register() final;
  bool Unregister() final;
  void ForgetDocument(QN_Document* document) final;

  /// The host's tool; null while it is not registered.
  QN_Tool* GetTool() const { return tool_; }
  bool IsCurrent() const;
  /// Does nothing when the tool is the current one already.
  void MakeCurrent();
  /// Makes the editor's tool "Hand" current when this tool is the current one.
  void LeaveForHand();

 protected:
  virtual void OnActivate() {}
  virtual void OnDeactivate() {}
  virtual void OnDocumentClosing(QN_Document*) {}
  /// Whether the user may pick the tool from the editor's list. `MakeCurrent` does not ask.
  virtual bool IsAvailable() { return true; }

  // These answer whether the tool has handled the event. The page view is the one under the pointer and never null;
  // the point is in device space.
  virtual bool OnButtonDown(QN_PageView*, IntPoint) { return false; }
  virtual bool OnButtonUp(QN_PageView*, IntPoint) { return false; }
  /// Called when the button is released where it went down, with neither Shift nor Control held.
  virtual bool OnClick(QN_PageView*, IntPoint) { return false; }
  virtual bool OnMouseMove(QN_PageView*, IntPoint) { return false; }
  virtual bool OnContextMenu(QN_PageView*, IntPoint) { return false; }
  virtual bool OnKeyDown(int /*virtualKey*/) { return false; }

  virtual void OnDraw(const ToolCanvas&) {}

  /// Called when the tool is about to be registered with this record. A tool sets here what the host wants to know of
  /// it alone.
  virtual void OnRegister(_qn_tool_callbacks_&) {}

  static bool IsShiftDown();
  static bool IsControlDown();
  /// Changes the cursor; null leaves it as it is.
  static void ShowCursorOfTool(HCURSOR cursor);
  /// The cursor that was shown before the tool became the current one.
  HCURSOR GetSavedCursor() const { return savedCursor_; }

  PageDrag drag_;

 private:
  using MouseHandler = bool (CPageTool::*)(QN_PageView*, IntPoint);

  template <MouseHandler handler>
  static int OnMouse(void* tool, QN_PageView* pageView, uint64_t flags, IntPoint point);
  void Activate();
  void Deactivate();

  const char* name_;
  ToolListing listing_;
  QN_Tool* tool_ = nullptr;
  HCURSOR savedCursor_ = nullptr;
};

}  // namespace accessibility_plugin
