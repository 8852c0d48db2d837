// Names and converts the colours of page objects.
//
// Colours go by what they look like on the screen, with plain formulas: black stays pure black, and so do the primary
// colours, whatever the target. Numbers that the target space takes for the same colour stay as they are.
#pragma once

#include <map>
#include <string>
#include <tuple>

#include "platform/host/content/image_object.h"
#include "platform/host/content/page_object.h"
#include "platform/host/drawing/color_space.h"
#include "platform/interface/types.h"

struct QPD_ColorConverter {
  /// The target spaces in the order of the property sheet.
  enum Target { kUnchanged, kGray, kRgb, kCmyk };

  explicit QPD_ColorConverter(QPD_Document* document) : document_(document) {}

  /// Sets the folder (a real path) with the profiles to embed.
  void SetProfileFolder(std::string folder) { folder_ = std::move(folder); }

  /// The name of the colour space: "DeviceRGB", "Separation" or that of a profile. Empty for an object without colour.
  static std::string SpaceName(QPD_PageObject* object, QPD_Dictionary* resources);

  /// Converts the colours that the object uses, and the samples of an image. False for a colour that is no plain one
  /// (patterns, shadings) and for an image that cannot be decoded or is tagged as an object; the object is then as it
  /// was.
  bool Convert(QPD_PageObject* object, QPD_Dictionary* resources, Target target, bool embedProfile);

 private:
  bool ConvertImage(host::ImageObject* object, QPD_Dictionary* resources);
  /// Lets the object paint an image in the target space.
  void Replace(host::ImageObject* object, QPD_Stream* image);
  bool ConvertColor(std::shared_ptr<const host::Color>* color, QPD_Dictionary* resources);
  /// True when the numbers of a colour in the space are those in the target space, too.
  bool HasTargetNumbers(const host::ColorSpace* space) const;
  host::Resource TargetSpace() const;

  QPD_Document* document_;
  std::string folder_;
  Target target_ = kUnchanged;
  /// The profile for the target space; null when it is the device space.
  QPD_Object* profile_ = nullptr;
  /// The new images by the old one and the space, since an image can be painted in many places.
  std::map<std::tuple<QPD_Stream*, Target, QPD_Object*>, QPD_Stream*> converted_;
};
