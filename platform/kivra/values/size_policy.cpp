/*
 * Packs two policies, two stretches and a flag into one word. Getters and setters go through Bits
 * and SetBits with a shift and an unshifted mask, so changing one field leaves the others alone.
 */
#include "platform/kivra/values/size_policy.h"

#include <algorithm>

namespace Kivra {
namespace {

constexpr int kHorizontalStretch = 0;
constexpr int kVerticalStretch = 8;
constexpr int kHorizontalPolicy = 16;
constexpr int kVerticalPolicy = 20;
constexpr int kHeightForWidth = 29;

constexpr uint32_t kStretchMask = 0xFF;
constexpr uint32_t kPolicyMask = 0xF;

constexpr SizePolicy::Policy kExpanding = 2;

}  // namespace

SizePolicy::SizePolicy() : word_(0) {}

// The word is zeroed first because SetBits keeps the bits around its field. Only four bits of a
// policy are stored: 18 would be kept as 2.
SizePolicy::SizePolicy(Policy horizontal, Policy vertical) : SizePolicy() {
  SetBits(kHorizontalPolicy, kPolicyMask, horizontal);
  SetBits(kVerticalPolicy, kPolicyMask, vertical);
}

SizePolicy::SizePolicy(const SizePolicy& other) = default;
SizePolicy& SizePolicy::operator=(const SizePolicy& other) = default;

uint32_t SizePolicy::Bits(int shift, uint32_t mask) const { return word_ >> shift & mask; }

// Clears the field, then puts in the masked value, so an oversized one can't spill into its
// neighbours. On a zero word, 2 at shift 16 gives 0x00020000.
void SizePolicy::SetBits(int shift, uint32_t mask, uint32_t value) {
  word_ = (word_ & ~(mask << shift)) | (value & mask) << shift;
}

SizePolicy::Policy SizePolicy::GetHorizontalPolicy() const { return Bits(kHorizontalPolicy, kPolicyMask); }
SizePolicy::Policy SizePolicy::GetVerticalPolicy() const { return Bits(kVerticalPolicy, kPolicyMask); }

// Tests a bit, not equality: policies 3 and 1 give 1, as only the horizontal one contains bit 2.
int SizePolicy::ExpandingDirections() const {
  return (GetHorizontalPolicy() & kExpanding ? 1 : 0) | (GetVerticalPolicy() & kExpanding ? 2 : 0);
}

int SizePolicy::GetHorizontalStretch() const { return static_cast<int>(Bits(kHorizontalStretch, kStretchMask)); }
int SizePolicy::GetVerticalStretch() const { return static_cast<int>(Bits(kVerticalStretch, kStretchMask)); }
// Clamped before packing, since the mask alone would turn 256 into 0.
void SizePolicy::SetHorizontalStretch(int stretch) {
  SetBits(kHorizontalStretch, kStretchMask, static_cast<uint32_t>(std::clamp(stretch, 0, 255)));
}
void SizePolicy::SetVerticalStretch(int stretch) {
  SetBits(kVerticalStretch, kStretchMask, static_cast<uint32_t>(std::clamp(stretch, 0, 255)));
}

bool SizePolicy::HasHeightForWidth() const { return Bits(kHeightForWidth, 1); }
void SizePolicy::SetHeightForWidth(bool dependent) { SetBits(kHeightForWidth, 1, dependent); }

}  // namespace Kivra
