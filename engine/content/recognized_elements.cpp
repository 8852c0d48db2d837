#include "engine/content/recognized_elements.h"

namespace lumarch {

bool Recognize(QPD_LR_Context* context) {
  constexpr int kGoesOn = 1;
  constexpr int kDone = 5;
  LRStart(context);
  int state = kGoesOn;
  while (state == kGoesOn) state = LRContinue(context, nullptr);
  return state == kDone;
}

std::optional<RecognizedContent> ReadContent(QPD_LR_ElementRef* element) {
  if (!LRIsContentType(LRElementGetType(element))) return std::nullopt;
  const HostHolder<LRContentElementRelease> content(LRContentElementCreate());
  LRElementAsContentElement(element, content);
  const HostHolder<LRPageObjectElementRelease> shown(LRPageObjectElementCreate());
  LRContentElementGetPageObjectElement(content, shown);
  RecognizedContent read{.object = LRPageObjectElementGetPageObject(shown)};
  LRContentElementGetBBox(content, &read.box, 1);
  if (read.object) {
    LRContentElementGetCharRange(content, &read.first, &read.count);
    read.isReversed = LRContentElementIsReversed(content) != 0;
  } else {
    read.annotation = LRPageObjectElementGetDict(shown);
    read.precedesLabel = LRContentElementPrecedesLabel(content) != 0;
  }
  return read;
}

}  // namespace lumarch
