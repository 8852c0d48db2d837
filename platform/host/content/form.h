// The content of a form XObject. Every invocation of one stream has the same form.
#pragma once

#include "platform/host/content/page_object_holder.h"

struct QPD_Form final : QPD_PageObjectHolder {
  QPD_Stream* Stream() const;
};
