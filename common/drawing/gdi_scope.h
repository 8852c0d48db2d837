// GDI objects for the length of a drawing.
#pragma once

#include "platform/windows/gdi.h"

namespace accessibility_plugin {

/// Selects a pen, a brush, a font or a bitmap into a device context and puts the former one back at the end. Null
/// changes nothing.
class SelectedObject {
 public:
  SelectedObject(HDC deviceContext, HGDIOBJ object)
      : deviceContext_(deviceContext), former_(object ? SelectObject(deviceContext, object) : nullptr) {}
  ~SelectedObject() {
    if (former_) SelectObject(deviceContext_, former_);
  }
  SelectedObject(const SelectedObject&) = delete;
  SelectedObject& operator=(const SelectedObject&) = delete;

 private:
  HDC deviceContext_;
  HGDIOBJ former_;
};

/// Deletes a GDI object at the end of a scope. Make it before the `SelectedObject` that selects the object: it is then
/// deleted after that one has put the former object back.
class OwnedObject {
 public:
  explicit OwnedObject(HGDIOBJ object) : object_(object) {}
  ~OwnedObject() {
    if (object_) DeleteObject(object_);
  }
  OwnedObject(const OwnedObject&) = delete;
  OwnedObject& operator=(const OwnedObject&) = delete;

  operator HGDIOBJ() const { return object_; }

 private:
  HGDIOBJ object_;
};

}  // namespace accessibility_plugin
