/*
 * Packs colour channels into 32-bit values. One packer serves all three procedures, which differ
 * in the order in which they pass the channels.
 */
#include "platform/host/base/provide_parts.h"
#include "platform/interface/color.h"

namespace host {
namespace {

uint32_t Pack(int highest, int high, int low, int lowest) {
  // Keeps the low eight bits, so 256 becomes 0. `ColorUtilWithAlpha` relies on this when it passes
  // shifted values that still carry higher channels.
  const auto byte = [](int value) { return static_cast<uint32_t>(value) & 0xFF; };
  return byte(highest) << 24 | byte(high) << 16 | byte(low) << 8 | byte(lowest);
}

}  // namespace

void ProvideColors(FunctionTables& tables) {
  tables.Provide(ColorUtilArgb, Pack);
  tables.Provide(ColorUtilRgb, [](int red, int green, int blue) { return Pack(0, blue, green, red); });
  // The colorref has red in its lowest byte, and the result has blue there: alpha 0xFF with
  // 0x00332211 gives 0xFF112233.
  tables.Provide(ColorUtilWithAlpha,
                 [](int alpha, uint32_t colorref) { return Pack(alpha, colorref, colorref >> 8, colorref >> 16); });
}

}  // namespace host
