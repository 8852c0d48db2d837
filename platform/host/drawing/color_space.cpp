/*
 * Builds a ColorSpace from a PDF name or array and turns component values into packed screen
 * colours. Read picks the reader by family, and the readers call it again for the space they stand
 * on, such as the base of a palette or the space that shows inks; the depth passed along stops
 * circles. A space that can't be built gives null, which travels up through those that need it.
 * Finished spaces keep no pointers into the document, apart from what a tint function may hold.
 */
#include "platform/host/drawing/color_space.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "platform/host/drawing/function.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

/// The most spaces that stand on each other, since a file can let one stand on itself.
constexpr int kDeepestSpace = 4;

// Clamps before scaling, so callers may pass values that are out of range. 0.5 becomes 127.5 and
// is rounded to 128.
uint32_t Pack(double red, double green, double blue) {
  const auto channel = [](double value) {
    return static_cast<uint32_t>(std::lround(std::clamp(value, 0.0, 1.0) * 255));
  };
  return 0xFF000000 | channel(red) << 16 | channel(green) << 8 | channel(blue);
}

class DeviceSpace : public ColorSpace {
 public:
  explicit DeviceSpace(int components) : ColorSpace(components) {}

  bool IsDevice() const override { return true; }
  uint32_t Color(const double* c) const override {
    if (Components() == 1) return Pack(c[0], c[0], c[0]);
    if (Components() == 3) return Pack(c[0], c[1], c[2]);
    // Each ink takes its share from the light that black leaves. 0, 0.5, 0.75, 0.498 leaves a
    // light of 0.502 and gives 0.502, 0.251 and 0.126, which is 0xFF804020.
    const double light = 1 - std::clamp(c[3], 0.0, 1.0);
    const auto ink = [light](double value) { return (1 - std::clamp(value, 0.0, 1.0)) * light; };
    return Pack(ink(c[0]), ink(c[1]), ink(c[2]));
  }

  std::vector<double> Initial() const override {
    // All zeros would be white in CMYK; the initial colour is black, as in the other device
    // spaces.
    return Components() == 4 ? std::vector<double>{0, 0, 0, 1} : ColorSpace::Initial();
  }
};

// Lightness runs from 0 to 100, and the two other components have ranges of their own. A missing
// dictionary or an array of the wrong length leaves the defaults in force, so white_ has three
// entries and ranges_ two.
class LabSpace : public ColorSpace {
 public:
  explicit LabSpace(QPD_Dictionary* dictionary) : ColorSpace(3) {
    if (!dictionary) return;
    const std::vector<double> white = ReadNumbers(dictionary->GetArray("WhitePoint"));
    if (white.size() == 3) white_ = white;
    const std::vector<Function::Range> ranges = ReadRanges(dictionary->GetArray("Range"));
    if (ranges.size() == 2) ranges_ = ranges;
  }

  Range DefaultRange(int component, int) const override {
    if (component == 0) return {0, 100};
    return {ranges_[component - 1].lowest, ranges_[component - 1].highest};
  }

  uint32_t Color(const double* c) const override {
    // Undoes the cube root of Lab, with a straight line for dark values. Both pieces give 0.008856
    // where they meet, at 6/29.
    const auto cube = [](double value) {
      return value >= 6.0 / 29 ? value * value * value : 108.0 / 841 * (value - 4.0 / 29);
    };
    // With 100, 0, 0 the middle is 1, so x, y and z equal the white point, and the matrix below
    // turns the default one into about 1, 1, 1.
    const double middle = (c[0] + 16) / 116;
    const double x = white_[0] * cube(middle + c[1] / 500);
    const double y = white_[1] * cube(middle);
    const double z = white_[2] * cube(middle - c[2] / 200);
    const auto gamma = [](double value) {
      // Colours outside the screen's range can be negative here; they take the straight branch, so
      // pow gets no negative base, and Pack clamps them.
      return value <= 0.0031308 ? 12.92 * value : 1.055 * std::pow(value, 1 / 2.4) - 0.055;
    };
    // Turned into the screen's primaries, for the white of print (D50).
    return Pack(gamma(3.1339 * x - 1.6169 * y - 0.4906 * z), gamma(-0.9788 * x + 1.9161 * y + 0.0335 * z),
                gamma(0.0719 * x - 0.2290 * y + 1.4052 * z));
  }

 private:
  std::vector<double> white_{0.9642, 1, 0.8249};
  std::vector<Function::Range> ranges_{{-100, 100}, {-100, 100}};
};

// Converts the whole palette once on construction, so neither the base space nor the table has to
// outlive the constructor.
class IndexedSpace : public ColorSpace {
 public:
  IndexedSpace(const ColorSpace& base, int highest, std::string_view table) : ColorSpace(1) {
    std::vector<double> components(base.Components());
    // Counts only entries that are complete in the table, 256 at most. With a highest index of 255
    // and 30 bytes over RGB, there are 10. The base must have at least one component, or this
    // divides by zero.
    const size_t count = std::min<size_t>(std::clamp(highest, 0, 255) + 1, table.size() / components.size());
    for (size_t i = 0; i < count; ++i) {
      for (size_t c = 0; c < components.size(); ++c) {
        const Range range = base.DefaultRange(static_cast<int>(c), 255);
        const auto value = static_cast<uint8_t>(table[i * components.size() + c]);
        // Spreads a byte over the range of the base: for a Lab component from -100 to 100, byte 0
        // is -100 and 255 is 100.
        components[c] = range.lowest + value * (range.highest - range.lowest) / 255;
      }
      colors_.push_back(base.Color(components.data()));
    }
    // Color clamps to the last entry, so there has to be one.
    if (colors_.empty()) colors_ = {Pack(0, 0, 0)};
  }

  // Lets samples of an image pass as indexes instead of being scaled to 0 to 1.
  Range DefaultRange(int, int highest) const override { return {0, double(highest)}; }
  uint32_t Color(const double* index) const override {
    return colors_[static_cast<size_t>(std::clamp(index[0], 0.0, double(colors_.size()) - 1))];
  }

 private:
  std::vector<uint32_t> colors_;
};

/// A space of inks, which the screen shows by another space.
class InkSpace : public ColorSpace {
 public:
  InkSpace(int inks, std::unique_ptr<ColorSpace> shown, std::unique_ptr<Function> tint)
      : ColorSpace(inks), shown_(std::move(shown)), tint_(std::move(tint)) {}

  uint32_t Color(const double* inks) const override {
    std::vector<double> components = (*tint_)({inks, inks + Components()});
    // The function may give more or fewer values than the shown space reads.
    components.resize(shown_->Components());
    return shown_->Color(components.data());
  }
  // Full ink is the initial colour, where other spaces mostly begin with zeros.
  std::vector<double> Initial() const override { return std::vector<double>(Components(), 1.0); }

 private:
  std::unique_ptr<ColorSpace> shown_;
  std::unique_ptr<Function> tint_;
};

// Declared ahead, since the readers below and Read call each other.
std::unique_ptr<ColorSpace> Read(QPD_Object* space, QPD_Dictionary* resources, int depth);

std::unique_ptr<ColorSpace> ReadName(std::string_view name, QPD_Dictionary* resources, int depth) {
  struct Names {
    std::string_view name, shortName;
    int components;
  };
  // Device names go before the resources, so a resource can't redefine them here. The short forms
  // are those of inline images, and the calibrated spaces are taken for device ones.
  for (const Names& device : {Names{"DeviceGray", "G", 1},
                              {"DeviceRGB", "RGB", 3},
                              {"DeviceCMYK", "CMYK", 4},
                              {"CalGray", "CalGray", 1},
                              {"CalRGB", "CalRGB", 3}})
    if (name == device.name || name == device.shortName) return ColorSpace::Device(device.components);
  QPD_Dictionary* named = resources ? resources->GetDictionary("ColorSpace") : nullptr;
  return named ? Read(named->Value(name), resources, depth + 1) : nullptr;
}

std::unique_ptr<ColorSpace> ReadProfile(QPD_Stream* profile, QPD_Dictionary* resources, int depth) {
  if (!profile) return nullptr;
  // The number of components settles the space, and the alternate is asked only if that number is
  // not 1, 3 or 4.
  std::unique_ptr<ColorSpace> device = ColorSpace::Device(profile->Dict()->GetInteger("N"));
  return device ? std::move(device) : Read(profile->Dict()->Value("Alternate"), resources, depth + 1);
}

std::unique_ptr<ColorSpace> ReadIndexed(QPD_Array* array, QPD_Dictionary* resources, int depth) {
  const std::unique_ptr<ColorSpace> base = Read(array->Value(1), resources, depth + 1);
  QPD_Object* highest = array->Value(2);
  QPD_Object* table = array->Value(3);
  if (!base || !highest || !table) return nullptr;
  const std::string colors = table->Stream() ? table->Stream()->Decoded() : std::string(table->Bytes());
  return std::make_unique<IndexedSpace>(*base, highest->Integer(), colors);
}

std::unique_ptr<ColorSpace> ReadInks(QPD_Array* array, QPD_Dictionary* resources, int depth) {
  QPD_Object* names = array->Value(1);
  // "Separation" has a single name here, "DeviceN" an array with one name per ink.
  const int inks = names && names->Array() ? names->Array()->Count() : 1;
  std::unique_ptr<ColorSpace> shown = Read(array->Value(2), resources, depth + 1);
  std::unique_ptr<Function> tint = Function::Of(array->Value(3));
  if (inks == 0 || !shown || !tint) return nullptr;
  return std::make_unique<InkSpace>(inks, std::move(shown), std::move(tint));
}

std::unique_ptr<ColorSpace> Read(QPD_Object* space, QPD_Dictionary* resources, int depth) {
  // The outermost space has depth 0, so four more may lie below it. A resource that names itself
  // ends here with null.
  if (!space || depth > kDeepestSpace) return nullptr;
  QPD_Array* array = space->Array();
  if (!array) return ReadName(space->Bytes(), resources, depth);
  QPD_Object* family = array->Value(0);
  if (!family) return nullptr;
  const std::string_view name = family->Bytes();
  if (name == "ICCBased") return ReadProfile(array->Value(1) ? array->Value(1)->Stream() : nullptr, resources, depth);
  if (name == "Indexed" || name == "I") return ReadIndexed(array, resources, depth);
  if (name == "Separation" || name == "DeviceN") return ReadInks(array, resources, depth);
  if (name == "Lab") return std::make_unique<LabSpace>(array->Value(1) ? array->Value(1)->Dictionary() : nullptr);
  // Handles arrays such as [/DeviceRGB] or [/CalRGB ...]. The resources are left out, since a
  // family is no resource name; an unknown one and "Pattern" give null.
  return ReadName(name, nullptr, depth);
}

}  // namespace

std::unique_ptr<ColorSpace> ColorSpace::Of(QPD_Object* space, QPD_Dictionary* resources) {
  return Read(space, resources, 0);
}

std::unique_ptr<ColorSpace> ColorSpace::Of(std::string_view name, QPD_Dictionary* resources) {
  return ReadName(name, resources, 0);
}

std::unique_ptr<ColorSpace> ColorSpace::Device(int components) {
  if (components != 1 && components != 3 && components != 4) return nullptr;
  return std::make_unique<DeviceSpace>(components);
}

}  // namespace host
