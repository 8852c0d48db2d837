// The content of a form XObject. Every invocation of one stream has the same form.
#pragma once

#include <string>

#include "platform/host/content/page_object_holder.h"

struct QPD_Form final : QPD_PageObjectHolder {
  /// `inherited` are the resources of a form that has none of its own.
  QPD_Form(QPD_Document* document, QPD_Stream* stream, QPD_Dictionary* inherited);

  QPD_Stream* Stream() const { return stream_; }
  QPD_Dictionary* Resources() const override;

 private:
  std::string Load(bool* isWhole) override;
  void Store(std::string content) override;

  QPD_Stream* stream_;
  QPD_Dictionary* inherited_;
};
