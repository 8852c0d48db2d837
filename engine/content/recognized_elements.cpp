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

}  // namespace lumarch
