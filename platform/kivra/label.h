// A text or an image that cannot be changed by the user.
#pragma once

#include "platform/kivra/base_gui_object.h"
#include "platform/kivra/image.h"

namespace Kivra {

class KIVRA_API Label : public BaseGUIObject {
 public:
  explicit Label(KIVObject* parent) : BaseGUIObject(GUIType::kLabel, parent) {}
  ~Label() override;

  const std::u16string& GetText() const { return text_; }
  void SetText(const std::u16string& text, bool redraw = true);

  const Image& GetImage() const { return image_; }
  void SetImage(Image image) { image_ = std::move(image); }

  /// Ends a text that is too long for the label with three dots.
  void TruncateTextToEllipses(bool truncate) { isTruncated_ = truncate; }
  /// The part of the text that can be seen.
  std::u16string GetShownText() const;

 private:
  std::u16string text_;
  Image image_;
  bool isTruncated_ = false;
};

}  // namespace Kivra
