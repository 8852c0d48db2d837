// What the layers of a document show when it is opened.
#pragma once

#include "platform/host/content/page_object.h"
#include "platform/host/pdf/object.h"

namespace host {

class Layers {
 public:
  explicit Layers(QPD_Document& document);

  /// The outermost layer that hides the object, on it or on the forms around it; null for one that is seen.
  QPD_Dictionary* HidingLayer(const QPD_PageObject& object) const;
  /// True when the layer, or a combination of several, is shown. True for null.
  bool IsShown(QPD_Dictionary* layer) const;

 private:
  bool IsOn(QPD_Dictionary* group) const;
  bool IsTrue(const QPD_Array& expression, int depth) const;

  /// The states of the layers; null in a document without any.
  const QPD_Dictionary* states_ = nullptr;
  bool isOnByDefault_ = true;
};

}  // namespace host
