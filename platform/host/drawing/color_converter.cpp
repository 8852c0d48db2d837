/*
 * Recolours one page object at a time into gray, RGB or CMYK, and names the space that an object
 * is in now. Convert first stores the target and the profile, which the private methods then read,
 * so they depend on it having run. Fill and stroke colours go through ConvertColor into a copy of
 * the graphics state, while the samples of an image go through ConvertImage and Replace. Where
 * numbers have to change, both ways pass through a packed screen colour and the formulas in
 * Components, so paint and pictures get the same result. Replaced image streams are remembered by
 * source, target and profile.
 */
#include "platform/host/drawing/color_converter.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/host/content/content_syntax.h"
#include "platform/host/content/form_border.h"
#include "platform/host/content/path_object.h"
#include "platform/host/content/shading_object.h"
#include "platform/host/content/text_object.h"
#include "platform/host/drawing/color_profile.h"
#include "platform/host/drawing/color_space.h"
#include "platform/host/drawing/image_decoder.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/host/pdf/stream_filters.h"

using namespace host;

namespace {

// Both tables are indexed by Target, so their order must follow that enum. Slot 0 belongs to
// kUnchanged, which Convert turns away before it can serve as an index.
constexpr const char* kSpaces[] = {"", "DeviceGray", "DeviceRGB", "DeviceCMYK"};
constexpr int kComponents[] = {0, 1, 3, 4};

// A plain name stands for itself, and an array goes by its first entry, the family. An "ICCBased"
// array is named by the description in its profile, with the family name as the fallback when that
// is empty.
std::string NameOfSpace(QPD_Object* space) {
  if (!space) return {};
  if (space->type == kPDFName) return std::string(space->Bytes());
  QPD_Array* array = space->Array();
  QPD_Object* family = array ? array->Value(0) : nullptr;
  if (!family) return {};
  // The second entry is a profile in this family alone; in a "Separation" array, for instance, it
  // is the name of the ink.
  QPD_Object* profile = family->IsName("ICCBased") ? array->Value(1) : nullptr;
  const std::string name = profile && profile->Stream() ? ProfileName(profile->Stream()->Decoded()) : std::string();
  return name.empty() ? std::string(family->Bytes()) : name;
}

// A missing colour counts as DeviceGray, the space in which PDF content begins. The object of the
// space goes before its name, since a name such as "Profile" from TargetSpace says nothing about
// the space.
std::string NameOfSpace(const std::shared_ptr<const Color>& color) {
  if (!color) return kSpaces[QPD_ColorConverter::kGray];
  return color->space.value ? NameOfSpace(color->space.value) : color->space.name;
}

/// The space that the colours of an image are in; with a palette, that of its entries.
QPD_Object* SpaceOf(const QPD_Image& image, QPD_Dictionary* resources) {
  QPD_Object* space = image.Dict()->Value("ColorSpace");
  QPD_Dictionary* named = resources ? resources->GetDictionary("ColorSpace") : nullptr;
  // The name is swapped for a resource only if there is one under it, so a bare "DeviceRGB"
  // normally stays as it is.
  if (space && space->type == kPDFName && named && named->Has(space->Bytes())) space = named->Value(space->Bytes());
  QPD_Array* array = space ? space->Array() : nullptr;
  return array && array->Value(0) && array->Value(0)->IsName("Indexed") ? array->Value(1) : space;
}

struct Use {
  bool fill = false;
  bool stroke = false;
};

/// The colours of its state that an object shows.
Use UseOf(QPD_PageObject* object) {
  if (const auto* path = dynamic_cast<const PathObject*>(object)) return {path->IsFilled(), path->IsStroked()};
  if (const auto* text = dynamic_cast<const TextObject*>(object))
    return {text->State().IsFilled(), text->State().IsStroked()};
  // A stencil mask has no colours of its own and is painted with the fill colour, so it counts as
  // filled. Other images and shadings show neither colour of the state.
  auto* image = dynamic_cast<ImageObject*>(object);
  return {image && image->Image()->Dict()->GetBoolean("ImageMask"), false};
}

/// The colour 0xAARRGGBB as components from 0 to 1.
std::array<double, 4> Components(uint32_t color, QPD_ColorConverter::Target target) {
  // The alpha byte is ignored. Entries beyond the number of components of the target are zero, and
  // callers must not use them.
  const double red = (color >> 16 & 0xFF) / 255.0;
  const double green = (color >> 8 & 0xFF) / 255.0;
  const double blue = (color & 0xFF) / 255.0;
  // The weights add up to 1, so white stays 1 and equal channels keep their value.
  if (target == QPD_ColorConverter::kGray) return {0.3 * red + 0.59 * green + 0.11 * blue};
  if (target == QPD_ColorConverter::kRgb) return {red, green, blue};
  // Black takes the ink that the three others would share. For 0xFF804020 the largest channel is
  // 128/255, so black is 0.498 and the rest 0.502; cyan becomes 0, magenta (128 - 64) / 128 = 0.5
  // and yellow (128 - 32) / 128 = 0.75.
  const double black = 1 - std::max({red, green, blue});
  // Pure black would leave a rest of zero, by which the last line divides.
  if (black >= 1) return {0, 0, 0, 1};
  const double rest = 1 - black;
  return {(rest - red) / rest, (rest - green) / rest, (rest - blue) / rest, black};
}

// Reads the picture row by row and writes 8-bit samples, interleaved by pixel. Pure green to gray
// gives 0.59 * 255 = 150.45, stored as 150.
Samples ConvertedSamples(const QS_BitmapSource& picture, QPD_ColorConverter::Target target) {
  Samples samples;
  samples.Create(picture.width, picture.height, kComponents[target], 8);
  std::vector<uint32_t> row(picture.width);
  for (int y = 0; y < picture.height; ++y) {
    picture.ReadRow(y, row.data());
    uint8_t* sample = samples.Row(y);
    for (const uint32_t color : row) {
      const std::array<double, 4> components = Components(color, target);
      for (int i = 0; i < samples.components; ++i) *sample++ = static_cast<uint8_t>(std::lround(components[i] * 255));
    }
  }
  return samples;
}

// Writes the whole image as content text, from BI to EI. Samples in hexadecimal cannot hold the
// letters "EI" by chance, which would end the image too early.
QPD_Image NewInlineImage(const QS_BitmapSource& picture, std::string_view samples, QPD_ColorConverter::Target target) {
  constexpr const char* kBrief[] = {"", "G", "RGB", "CMYK"};
  std::string content = "BI /W " + std::to_string(picture.width) + " /H " + std::to_string(picture.height) +
                        " /BPC 8 /F /AHx /CS /" + kBrief[target] + " ID ";
  AppendHexString(&content, samples);
  content += " EI";
  // The opening bracket goes, since the filter has none.
  content.erase(content.find('<'), 1);
  // Taken before the string is moved into the shared pointer, after which its size can't be relied
  // on.
  const auto size = static_cast<uint32_t>(content.size());
  QPD_Image image;
  image.inlineImage = {std::make_shared<const std::string>(std::move(content)), 0, size};
  return image;
}

// The samples go in unpacked, hence no "Filter". The caller has to add the stream to the document.
QPD_Stream* NewSoftMask(const QS_BitmapSource& mask) {
  QPD_Stream* stream = NewStream(ConvertedSamples(mask, QPD_ColorConverter::kGray).data);
  stream->Dict()->Set("Type", NewName("XObject"));
  stream->Dict()->Set("Subtype", NewName("Image"));
  stream->Dict()->Set("Width", NewInteger(mask.width));
  stream->Dict()->Set("Height", NewInteger(mask.height));
  stream->Dict()->Set("BitsPerComponent", NewInteger(8));
  stream->Dict()->Set("ColorSpace", NewName("DeviceGray"));
  return stream;
}

/// Makes an image like the present one, of samples in another space. A photograph becomes a JPEG if that is smaller.
QPD_Stream* NewImage(QPD_Document* document, QPD_Dictionary* present, const DecodedImage& decoded,
                     const Samples& samples) {
  const std::string filter = PictureFilter(present);
  // A JPEG is tried only for pictures that came from a lossy kind of filter; flat drawings would
  // suffer from it. An empty result leads to the deflated samples below.
  const std::string jpeg = filter == "DCTDecode" || filter == "JPXDecode" ? WriteJpeg(samples) : std::string();
  const std::string deflated = Deflate(samples.data);
  const bool isJpeg = !jpeg.empty() && jpeg.size() < deflated.size();
  QPD_Stream* stream = NewStream(isJpeg ? jpeg : deflated);
  for (const QPD_Dictionary::Entry& entry : present->Entries()) {
    // These entries describe the old bytes and would misread the new ones. The rest is cloned,
    // such as a soft mask; the old "ColorSpace" comes along too, until Replace overwrites it.
    constexpr std::string_view kOfTheData[] = {"Filter", "DecodeParms", "Decode", "Length", "SMaskInData"};
    if (std::ranges::count(kOfTheData, std::string_view(entry.key)) == 0)
      stream->Dict()->Set(entry.key, entry.value->Clone());
  }
  stream->Dict()->Set("Filter", NewName(isJpeg ? "DCTDecode" : "FlateDecode"));
  stream->Dict()->Set("Width", NewInteger(samples.width));
  stream->Dict()->Set("Height", NewInteger(samples.height));
  stream->Dict()->Set("BitsPerComponent", NewInteger(8));
  // The mask by colours goes, since its colours are those before the conversion.
  if (stream->Dict()->GetArray("Mask")) {
    // Only an array is a mask by colours; a "Mask" that is a stream is a stencil and stays. What
    // the colours hid lives on in the decoded mask, which becomes a soft mask.
    stream->Dict()->Remove("Mask");
    if (decoded.mask) {
      QPD_Stream* mask = NewSoftMask(*decoded.mask);
      document->Add(mask);
      stream->Dict()->Set("SMask", mask);
    }
  }
  return stream;
}

}  // namespace

std::string QPD_ColorConverter::SpaceName(QPD_PageObject* object, QPD_Dictionary* resources) {
  const Use use = UseOf(object);
  // An object that is both filled and stroked is named by its fill alone. The inherited state is
  // asked, since the object need not set the colour itself.
  if (use.fill) return NameOfSpace(InheritedState(*object).fill);
  if (use.stroke) return NameOfSpace(InheritedState(*object).stroke);
  if (const auto* shading = dynamic_cast<const ShadingObject*>(object))
    return shading->Shading() ? NameOfSpace(shading->Shading()->Value("ColorSpace")) : std::string();
  auto* image = dynamic_cast<ImageObject*>(object);
  return image ? NameOfSpace(SpaceOf(*image->Image(), resources)) : std::string();
}

// With a profile, the value carries the space and the name is a mere label. Without one, the value
// is null and the name of the device space counts.
Resource QPD_ColorConverter::TargetSpace() const { return {profile_ ? "Profile" : kSpaces[target_], profile_}; }

bool QPD_ColorConverter::Convert(QPD_PageObject* object, QPD_Dictionary* resources, Target target, bool embedProfile) {
  if (target < kGray || target > kCmyk) return false;
  target_ = target;
  // Embed gives null when no profile in the folder fits, and the device space is then the target
  // even though a profile was asked for.
  profile_ = embedProfile ? document_->Part<EmbeddedProfiles>().Embed(folder_, kComponents[target]) : nullptr;

  const Use use = UseOf(object);
  auto* image = dynamic_cast<ImageObject*>(object);
  // Stencil masks go on below, since their colour is the fill of the state and not in their
  // samples.
  if (image && !use.fill) return ConvertImage(image, resources);
  if (!use.fill && !use.stroke) return false;
  // Works on a copy, so that a stroke that fails after the fill was converted leaves the object
  // untouched.
  auto state = std::make_shared<GraphicsState>(*object->state);
  const GraphicsState inherited = InheritedState(*object);
  if (use.fill) state->fill = inherited.fill;
  if (use.stroke) state->stroke = inherited.stroke;
  if (use.fill && !ConvertColor(&state->fill, resources)) return false;
  if (use.stroke && !ConvertColor(&state->stroke, resources)) return false;
  // Marks the colours as set by this state, since they may have come from an inherited one.
  if (use.fill) state->set |= GraphicsState::kFill;
  if (use.stroke) state->set |= GraphicsState::kStroke;
  object->SetState(std::move(state));
  return true;
}

// Replaces the pointer at the very end, so the caller's colour is unchanged on false. A null
// colour is read as DeviceGray with its initial value, which is black.
bool QPD_ColorConverter::ConvertColor(std::shared_ptr<const Color>* color, QPD_Dictionary* resources) {
  Color present;
  present.space.name = kSpaces[kGray];
  if (*color) present = **color;
  const std::unique_ptr<ColorSpace> space = present.space.value ? ColorSpace::Of(present.space.value, resources)
                                                                : ColorSpace::Of(present.space.name, resources);
  if (!space || !present.pattern.name.empty()) return false;
  std::vector<double> components = present.components.empty() ? space->Initial() : present.components;
  // ColorSpace::Color reads as many numbers as the space has components, so a short list is filled
  // with zeros and a long one is cut.
  components.resize(space->Components());
  // Numbers that already fit are kept and get a new space only. CMYK 0 0 0 1 thus stays exactly
  // that under a CMYK profile, without a detour through the screen colour.
  if (!HasTargetNumbers(space.get())) {
    const std::array<double, 4> converted = Components(space->Color(components.data()), target_);
    components.assign(converted.begin(), converted.begin() + kComponents[target_]);
    // Three decimals keep the content short and are finer than a step of 1/255: 128/255 becomes
    // 0.502.
    for (double& component : components) component = std::round(component * 1000) / 1000;
  }
  *color = std::make_shared<const Color>(Color{TargetSpace(), std::move(components), {}});
  return true;
}

bool QPD_ColorConverter::HasTargetNumbers(const ColorSpace* space) const {
  // The count alone would not do: a palette index and a single ink have one component like gray,
  // but mean something else.
  return space && space->IsDevice() && space->Components() == kComponents[target_];
}

// Tries the cheap ways first: nothing to do, an image converted before, new space on the same
// data, and at last decoding and converting every sample.
bool QPD_ColorConverter::ConvertImage(ImageObject* object, QPD_Dictionary* resources) {
  QPD_Object* present = SpaceOf(*object->Image(), resources);
  // A profile is compared by identity, so another copy of the same profile counts as a different
  // space. For a palette image, the space of its entries decides.
  const bool isThere = present && (profile_ ? present == profile_ : present->IsName(kSpaces[target_]));
  if (isThere) return true;
  // A tagged image stays as it is: its tag would go on naming the old one, which is painted no more.
  QPD_Stream* stream = object->Stream();
  if (stream && stream->Dict()->Has("StructParent")) return false;
  if (const auto known = converted_.find({stream, target_, profile_}); known != converted_.end()) {
    Replace(object, known->second);
    return true;
  }
  // The samples are already numbers of the target, so the clone keeps its packed data and Replace
  // changes just the space. Nothing is decoded, and a JPEG loses no quality.
  if (stream && HasTargetNumbers(ColorSpace::Of(stream->Dict()->Value("ColorSpace"), resources).get())) {
    Replace(object, static_cast<QPD_Stream*>(stream->Clone()));
    return true;
  }
  const DecodedImage decoded = DecodeImage(*object->Image(), resources);
  if (!decoded.picture) return false;
  const Samples samples = ConvertedSamples(*decoded.picture, target_);
  if (stream)
    Replace(object, NewImage(document_, stream->Dict(), decoded, samples));
  else
    object->SetImage(NewInlineImage(*decoded.picture, samples.data, target_));
  return true;
}

// The image becomes a new one, since the old one can be painted in several places.
void QPD_ColorConverter::Replace(ImageObject* object, QPD_Stream* stream) {
  stream->Dict()->Set("ColorSpace", profile_ ? profile_ : NewName(kSpaces[target_]));
  document_->Add(stream);
  // Has to come before SetImage, since the key needs the old stream, which the object gives up
  // there.
  converted_[{object->Stream(), target_, profile_}] = stream;
  QPD_Image image;
  image.stream = stream;
  object->SetImage(std::move(image), {object->Name().name, stream});
}
