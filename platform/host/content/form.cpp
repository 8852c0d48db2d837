#include "platform/host/content/form.h"

#include <utility>

#include "platform/host/pdf/object.h"

QPD_Form::QPD_Form(QPD_Document* document, QPD_Stream* stream, QPD_Dictionary* inherited)
    : QPD_PageObjectHolder(document, stream->Dict(), nullptr), stream_(stream), inherited_(inherited) {}

QPD_Dictionary* QPD_Form::Resources() const {
  QPD_Dictionary* own = Dict()->GetDictionary("Resources");
  return own ? own : inherited_;
}

std::string QPD_Form::Load(bool* isWhole) { return stream_->Decoded(isWhole); }
void QPD_Form::Store(std::string content) { stream_->SetData(std::move(content)); }
