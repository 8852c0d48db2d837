/*
 * Draws texts in filled, framed boxes and answers the boxes, so that the caller knows which places
 * they cover. Both public functions return early without a device context or labels; otherwise
 * they make one LabelPainter for the whole run. It selects pen, brush, font and text colours when
 * it is made, and puts the device context back when it goes.
 */
#include "core/overlay_labels.h"

#include <memory>

#include "common/drawing/gdi_scope.h"
#include "platform/windows/mfc.h"

namespace accessibility_plugin {

namespace {

// Room around the text in its box.
constexpr int kExtraWidth = 8;
constexpr int kExtraHeight = 5;

/// Null when the font cannot be made: labels then have the font of the device context.
HFONT GetOverlayFont() {
  // CreatePointFont counts in tenths of a point.
  constexpr int kTenPoints = 100;
  // Made at the first call and kept for the process; a failure is kept too and not tried again.
  static const std::unique_ptr<CFont> font = [] {
    auto made = std::make_unique<CFont>();
    if (!made->CreatePointFont(kTenPoints, u"Microsoft YaHei")) made.reset();
    return made;
  }();
  return font ? static_cast<HFONT>(*font) : nullptr;
}

/// Sets a device context up for labels and puts it back at the end. Each text is measured once.
class LabelPainter {
 public:
  LabelPainter(HDC deviceContext, const LabelColors& colors)
      : deviceContext_(deviceContext),
        pen_(CreatePen(PS_SOLID, 1, colors.frame)),
        brush_(CreateSolidBrush(colors.fill)),
        selectedPen_(deviceContext, pen_),
        selectedBrush_(deviceContext, brush_),
        selectedFont_(deviceContext, GetOverlayFont()),
        formerTextColor_(SetTextColor(deviceContext, colors.text)),
        formerMode_(SetBkMode(deviceContext, TRANSPARENT)) {}
  ~LabelPainter() {
    SetTextColor(deviceContext_, formerTextColor_);
    SetBkMode(deviceContext_, formerMode_);
  }
  LabelPainter(const LabelPainter&) = delete;
  LabelPainter& operator=(const LabelPainter&) = delete;

  RECT Draw(const OverlayText& label) {
    const SIZE size = Measure(label.text);
    const auto [x, y] = label.position;
    // A text of 40 by 15 at (100, 200) gets the box from (100, 200) to (148, 220).
    RECT box = {x, y, x + size.cx + kExtraWidth, y + size.cy + kExtraHeight};
    Rectangle(deviceContext_, box.left, box.top, box.right, box.bottom);
    RECT textBox = box;
    // DT_NOPREFIX keeps an ampersand in the text as it is, instead of underlining the next
    // character.
    DrawTextW(deviceContext_, label.text.c_str(), static_cast<int>(label.text.size()), &textBox,
              DT_CENTER | DT_VCENTER | DT_SINGLELINE | DT_NOPREFIX);
    return box;
  }

 private:
  SIZE Measure(const std::u16string& text) {
    // A new entry starts as 0 by 0 and keeps that if measuring fails. Sizes can be reused because
    // the font stays the same during the painter's life.
    const auto [size, isNew] = sizes_.try_emplace(text);
    if (isNew) GetTextExtentPoint32W(deviceContext_, text.c_str(), static_cast<int>(text.size()), &size->second);
    return size->second;
  }

  HDC deviceContext_;
  // Pen and brush stand before the selections: members are destroyed in reverse order, so they are
  // deselected before they are deleted. GDI does not allow deleting a pen or brush that is still
  // selected.
  OwnedObject pen_;
  OwnedObject brush_;
  SelectedObject selectedPen_;
  SelectedObject selectedBrush_;
  SelectedObject selectedFont_;
  COLORREF formerTextColor_;
  int formerMode_;
  std::map<std::u16string, SIZE> sizes_;
};

}  // namespace

std::vector<RECT> DrawLabelBoxes(HDC deviceContext, const std::vector<OverlayText>& labels, const LabelColors& colors) {
  std::vector<RECT> boxes;
  if (!deviceContext || labels.empty()) return boxes;
  LabelPainter painter(deviceContext, colors);
  for (const OverlayText& label : labels) boxes.push_back(painter.Draw(label));
  return boxes;
}

std::map<int, RECT> DrawLabelBoxesByKey(HDC deviceContext, const std::map<int, OverlayText>& labels,
                                        const LabelColors& colors) {
  std::map<int, RECT> boxes;
  if (!deviceContext || labels.empty()) return boxes;
  LabelPainter painter(deviceContext, colors);
  // Keys are visited in ascending order, so where boxes overlap the one with the higher key lies
  // on top.
  for (const auto& [key, label] : labels) boxes[key] = painter.Draw(label);
  return boxes;
}

}  // namespace accessibility_plugin
