/*
 * Connects the host's plain function callbacks with the virtual methods of a tool. `Register`
 * stores `this` as client data, and each callback casts it back, so the object must live until
 * `Unregister`. Activation and deactivation enclose the tool's use: the first saves the cursor,
 * the second ends the drag and restores it.
 */
#include "common/page_tools/page_tool.h"

#include <utility>

#include "platform/interface/application.h"
#include "platform/interface/records.h"
#include "platform/interface/tool.h"
#include "platform/interface/view.h"
#include "platform/windows/mfc.h"
#include "platform/windows/user.h"

namespace accessibility_plugin {

// Makes one plain function for each handler, since the record cannot hold member pointers. Without
// a page view the handler is not called and the answer is 0.
template <CPageTool::MouseHandler handler>
int CPageTool::OnMouse(void* tool, QN_PageView* pageView, uint64_t, IntPoint point) {
  return pageView && (static_cast<CPageTool*>(tool)->*handler)(pageView, point);
}

bool CPageTool::Register() {
  _qn_tool_callbacks_ record;
  record.clientData = this;
  record.activate = [](void* tool) { static_cast<CPageTool*>(tool)->Activate(); };
  record.deactivate = [](void* tool) { static_cast<CPageTool*>(tool)->Deactivate(); };
  record.isAvailable = [](void* tool) -> int { return static_cast<CPageTool*>(tool)->IsAvailable(); };
  record.keyDown = [](void* tool, uint32_t key) -> int {
    return static_cast<CPageTool*>(tool)->OnKeyDown(static_cast<int>(key));
  };
  record.buttonDown = OnMouse<&CPageTool::OnButtonDown>;
  record.buttonUp = OnMouse<&CPageTool::OnButtonUp>;
  record.click = OnMouse<&CPageTool::OnClick>;
  record.mouseMove = OnMouse<&CPageTool::OnMouseMove>;
  record.contextMenu = OnMouse<&CPageTool::OnContextMenu>;
  record.draw = [](void* tool, QN_DocView* view, ToolPaintRecord* paint, QPD_RenderDevice* device) {
    if (view && paint) static_cast<CPageTool*>(tool)->OnDraw({view, paint->deviceContext, device});
  };
  // Comes after the common callbacks, so a tool can replace them, and before `ToolNew` is given
  // the record.
  OnRegister(record);
  tool_ = ToolNew(name_, &record);
  if (listing_ == ToolListing::kByName) AppRegisterTool(tool_);
  return true;
}

bool CPageTool::Unregister() {
  // `tool_` is cleared first, so a second call destroys nothing.
  if (QN_Tool* tool = std::exchange(tool_, nullptr)) ToolDestroy(tool);
  return true;
}

void CPageTool::ForgetDocument(QN_Document* document) {
  if (PageViewGetDocument(drag_.GetPageView()) == document) drag_.End();
  OnDocumentClosing(document);
}

// The first test keeps an unregistered tool from matching when no tool is active.
bool CPageTool::IsCurrent() const { return tool_ && AppGetActiveTool() == tool_; }

void CPageTool::MakeCurrent() {
  if (!IsCurrent()) AppSetActiveTool(tool_, 1);
}

void CPageTool::LeaveForHand() {
  if (IsCurrent()) AppSetActiveTool(AppGetToolByName("Hand"), 1);
}

// `GetKeyState` sets the high bit for a held key, which makes the result negative.
bool CPageTool::IsShiftDown() { return GetKeyState(VK_SHIFT) < 0; }

bool CPageTool::IsControlDown() { return GetKeyState(VK_CONTROL) < 0; }

void CPageTool::ShowCursorOfTool(HCURSOR cursor) {
  AFX_MAINTAIN_STATE2 state;
  if (cursor && cursor != GetCursor()) SetCursor(cursor);
}

void CPageTool::Activate() {
  // Saved before `OnActivate`, which may show another cursor.
  savedCursor_ = GetCursor();
  OnActivate();
}

void CPageTool::Deactivate() {
  // The drag is gone by the time `OnDeactivate` runs, so an override cannot read its rectangle
  // there.
  drag_.End();
  ShowCursorOfTool(savedCursor_);
  OnDeactivate();
}

}  // namespace accessibility_plugin
