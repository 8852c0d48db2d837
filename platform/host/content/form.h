// The content of a form XObject where it is painted. Other places that paint the same stream have a list of their own.
//
// A list that was changed is written into a stream of its own when something else paints the one that it was read from,
// and goes back there when it is again as it was read.
#pragma once

#include <string>
#include <vector>

#include "platform/host/content/page_object_holder.h"

struct QPD_Form final : QPD_PageObjectHolder {
  /// `inherited` are the resources of a form that has none of its own.
  QPD_Form(QPD_Document* document, QPD_Stream* stream, QPD_Dictionary* inherited);

  QPD_Stream* Stream() const { return stream_; }
  QPD_Dictionary* Resources() const override;

  /// The stream that the list was read from.
  QPD_Stream* ReadFrom() const { return read_; }
  QPD_Dictionary* Inherited() const { return inherited_; }

  /// True while the pages paint the stream of the list at other places, too.
  bool IsShared() const;

  /// The object that paints the list; null until the list was reached through it.
  const host::FormObject* painting = nullptr;
  /// True when the list stands for several places. This happens when there are too many for a list each.
  bool isCommon = false;

  /// Reads the stream that the other form was read from. Forms that could not be walked there cannot be walked here.
  void ReadLike(const QPD_Form& other);

 private:
  std::string Load(bool* isWhole) override;
  void Store(std::string content) override;
  void MoveTo(QPD_Stream* stream);

  QPD_Stream* stream_;
  QPD_Stream* read_;
  /// The stream that was made for the list.
  QPD_Stream* own_ = nullptr;
  QPD_Dictionary* inherited_;
};
