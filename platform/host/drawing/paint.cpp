/*
 * Turns colours and shadings of a document into what Cairo paints with. Palette resolves a colour
 * to one ARGB value and keeps the colour spaces it has read. ShadingSource builds a linear or
 * radial gradient from the coordinates of a shading. Its colours come from Gradients, a part of
 * the document that samples the functions of a shading through ShadingColors and keeps the result
 * until the document is edited.
 */
#include "platform/host/drawing/paint.h"

#include <algorithm>
#include <map>
#include <utility>
#include <vector>

#include "platform/host/drawing/function.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/object.h"

namespace host {
namespace {

constexpr uint32_t kBlack = 0xFF000000;
/// The number of colours that a gradient is made of.
constexpr int kStops = 64;

/// The colour of a shading at a place between its ends, by one function or one for each component.
class ShadingColors {
 public:
  ShadingColors(QPD_Dictionary* shading, QPD_Dictionary* resources)
      : space_(ColorSpace::Of(shading->Value("ColorSpace"), resources)) {
    QPD_Object* function = shading->Value("Function");
    QPD_Array* parts = function ? function->Array() : nullptr;
    if (!parts) functions_.push_back(Function::Of(function));
    for (int i = 0; parts && i < parts->Count(); ++i) functions_.push_back(Function::Of(parts->Value(i)));
    const std::vector<Function::Range> domain = ReadRanges(shading->GetArray("Domain"));
    if (!domain.empty()) domain_ = domain[0];
  }

  // Has to hold before At is called, which uses the space and each function without a further
  // check.
  bool AreKnown() const {
    return space_ &&
           std::all_of(functions_.begin(), functions_.end(), [](const auto& function) { return function != nullptr; });
  }

  // `part` runs from 0 to 1 and is stretched over the domain: with a domain of 2 to 6, 0.25 gives
  // the input 3.
  uint32_t At(double part) const {
    const double input = domain_.lowest + part * (domain_.highest - domain_.lowest);
    std::vector<double> components;
    for (const auto& function : functions_) {
      const std::vector<double> values = (*function)({input});
      components.insert(components.end(), values.begin(), values.end());
    }
    // Functions may give too few or too many values. Missing components become 0, so that Color
    // finds as many as the space has.
    components.resize(space_->Components());
    return space_->Color(components.data());
  }

 private:
  std::unique_ptr<ColorSpace> space_;
  std::vector<std::unique_ptr<Function>> functions_;
  Function::Range domain_;
};

/// The colours of the shadings of a document from end to end, until it is edited: a content can paint one a thousand
/// times.
class Gradients final : public DocumentPart {
 public:
  explicit Gradients(QPD_Document* document) : document_(document) {}

  /// The colours from one end to the other; empty when they are not known.
  const std::vector<uint32_t>& Of(QPD_Dictionary* shading, QPD_Dictionary* resources) {
    if (document_->HasNewEdits(&edits_)) known_.clear();
    // The resources belong to the key because the name of a colour space is looked up in them. An
    // empty result is kept as well, so an unreadable shading is tried once between edits.
    const auto [entry, isNew] = known_.try_emplace({shading, resources});
    if (isNew) entry->second = Read(shading, resources);
    return entry->second;
  }

 private:
  static std::vector<uint32_t> Read(QPD_Dictionary* shading, QPD_Dictionary* resources) {
    const ShadingColors colors(shading, resources);
    std::vector<uint32_t> stops;
    // Both ends are included, which makes kStops + 1 colours, or none at all. ShadingSource counts
    // on this when it reads colors[kStops].
    for (int i = 0; colors.AreKnown() && i <= kStops; ++i) stops.push_back(colors.At(double(i) / kStops));
    return stops;
  }

  QPD_Document* document_;
  uint64_t edits_ = 0;
  std::map<std::pair<QPD_Dictionary*, QPD_Dictionary*>, std::vector<uint32_t>> known_;
};

void AddStop(cairo_pattern_t* gradient, double place, uint32_t color) {
  cairo_pattern_add_color_stop_rgba(gradient, place, (color >> 16 & 0xFF) / 255.0, (color >> 8 & 0xFF) / 255.0,
                                    (color & 0xFF) / 255.0, (color >> 24) / 255.0);
}

}  // namespace

// A space is found by its object if it has one, otherwise by its name. Null results are kept too.
// The pointer belongs to the palette.
const ColorSpace* Palette::Space(const Resource& space) {
  if (space.value) {
    auto [known, isNew] = spaces_.try_emplace(space.value);
    if (isNew) known->second = ColorSpace::Of(space.value, nullptr);
    return known->second.get();
  }
  auto [known, isNew] = named_.try_emplace(space.name);
  if (isNew) known->second = ColorSpace::Of(space.name, nullptr);
  return known->second.get();
}

uint32_t Palette::ColorOf(const Color* color) {
  const ColorSpace* space = color ? Space(color->space) : nullptr;
  // The space below a pattern, which the components of a pattern colour belong to. Their number tells a device space.
  std::unique_ptr<ColorSpace> below;
  // `below` owns the device space until the function returns, while `space` only points to it.
  // Three components, for example, ask for the device space of three.
  if (!space && color) space = (below = ColorSpace::Device(static_cast<int>(color->components.size()))).get();
  if (!space) return kBlack;
  std::vector<double> components = color->components.empty() ? space->Initial() : color->components;
  // The colour may carry fewer components than the space reads; the rest become 0.
  components.resize(space->Components());
  return space->Color(components.data());
}

cairo_matrix_t ToCairo(const Matrix& matrix) { return {matrix.a, matrix.b, matrix.c, matrix.d, matrix.e, matrix.f}; }

Pattern ShadingSource(QPD_Dictionary* shading, const Matrix& matrix, QPD_Dictionary* resources) {
  constexpr int kAxial = 2;
  constexpr int kRadial = 3;
  if (!shading || !matrix.IsInvertible()) return nullptr;
  const int type = shading->GetInteger("ShadingType");
  const std::vector<double> c = ReadNumbers(shading->GetArray("Coords"));
  Pattern gradient;
  if (type == kAxial && c.size() >= 4) gradient.reset(cairo_pattern_create_linear(c[0], c[1], c[2], c[3]));
  // Negative radii are raised to 0, since Cairo expects none below that.
  if (type == kRadial && c.size() >= 6)
    gradient.reset(cairo_pattern_create_radial(c[0], c[1], std::max(c[2], 0.0), c[3], c[4], std::max(c[5], 0.0)));
  if (!gradient || !shading->Document()) return nullptr;
  const std::vector<uint32_t>& colors = shading->Document()->Part<Gradients>().Of(shading, resources);
  if (colors.empty()) return nullptr;

  QPD_Array* extend = shading->GetArray("Extend");
  const auto extends = [&](int end) { return extend && extend->Value(end) && extend->Value(end)->Boolean(); };
  // Transparent beyond an end that does not extend.
  if (!extends(0)) AddStop(gradient.get(), 0, 0);
  for (int i = 0; i <= kStops; ++i) AddStop(gradient.get(), double(i) / kStops, colors[i]);
  if (!extends(1)) AddStop(gradient.get(), 1, 0);
  cairo_pattern_set_extend(gradient.get(), CAIRO_EXTEND_PAD);
  // Cairo wants the way from the canvas back to the gradient, hence the inverse. The test at the
  // top makes sure that there is one.
  const cairo_matrix_t toShading = ToCairo(matrix.Inverse());
  cairo_pattern_set_matrix(gradient.get(), &toShading);
  return gradient;
}

}  // namespace host
