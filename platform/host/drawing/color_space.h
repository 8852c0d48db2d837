// What the numbers of a colour mean on the screen.
//
// Spaces with a profile are taken for the device space with as many components: profiles are not applied.
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

namespace host {

class ColorSpace {
 public:
  /// The space of a name or an array. Names are looked up in the "ColorSpace" resources, which may be missing. Null for
  /// a pattern, an unknown space and a damaged one.
  static std::unique_ptr<ColorSpace> Of(QPD_Object* space, QPD_Dictionary* resources);
  static std::unique_ptr<ColorSpace> Of(std::string_view name, QPD_Dictionary* resources);
  /// The space for gray, RGB or CMYK; null for another number of components.
  static std::unique_ptr<ColorSpace> Device(int components);
  virtual ~ColorSpace() = default;

  int Components() const { return components_; }
  /// True for the spaces whose numbers mean the same in the device space with as many components.
  virtual bool IsDevice() const { return false; }
  /// The usual range of a component. `highest` is the largest sample of an image.
  struct Range {
    double lowest = 0;
    double highest = 1;
  };
  virtual Range DefaultRange(int /*component*/, int /*highest*/) const { return {}; }
  /// The colour as 0xFFRRGGBB. Values out of range count as the nearest one in it.
  virtual uint32_t Color(const double* components) const = 0;
  /// The colour in force when the space is chosen.
  virtual std::vector<double> Initial() const { return std::vector<double>(components_); }

 protected:
  explicit ColorSpace(int components) : components_(components) {}

 private:
  int components_;
};

}  // namespace host
