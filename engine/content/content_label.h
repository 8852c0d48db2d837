// The kinds of content whose translated names the provider has.
#pragma once

namespace lumarch {

/// The names of images, containers and forms are formats, with a place for a value.
enum ContentLabel : int {
  kPathLabel = 0,
  kShadingLabel = 1,
  kImageLabel = 2,
  kContainerLabel = 3,
  kFormLabel = 4,
  kTextLabel = 5,
  kAnnotationsLabel = 6,
  /// Reads as `kFormLabel`.
  kOtherFormLabel = 7,
};

}  // namespace lumarch
