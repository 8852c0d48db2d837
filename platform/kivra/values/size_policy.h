// How a widget shares the room of a layout, packed into one word.
#pragma once

#include <cstdint>

#include "platform/kivra/values/api.h"

namespace Kivra {

class KIVRA_API SizePolicy {
 public:
  /// A policy with the bit 2 takes more room than it needs.
  using Policy = uint32_t;

  SizePolicy();
  SizePolicy(Policy horizontal, Policy vertical);
  SizePolicy(const SizePolicy& other);
  SizePolicy& operator=(const SizePolicy& other);

  Policy GetHorizontalPolicy() const;
  Policy GetVerticalPolicy() const;
  /// The directions in which the widget grows: 1 horizontally, 2 vertically, 3 both, 0 none.
  int ExpandingDirections() const;

  // The stretch from 0 to 255.
  int GetHorizontalStretch() const;
  int GetVerticalStretch() const;
  void SetHorizontalStretch(int stretch);
  void SetVerticalStretch(int stretch);

  bool HasHeightForWidth() const;
  void SetHeightForWidth(bool dependent);

 private:
  uint32_t Bits(int shift, uint32_t mask) const;
  void SetBits(int shift, uint32_t mask, uint32_t value);

  /// The stretches in bits 0-7 and 8-15, the policies in 16-19 and 20-23, and in 29 whether the height depends on the
  /// width.
  uint32_t word_;
};

}  // namespace Kivra
