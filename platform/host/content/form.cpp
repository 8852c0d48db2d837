#include "platform/host/content/form.h"

#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/byte_budget.h"

using namespace host;

namespace {

/// Copies the resources with their categories. Otherwise a form that is painted in thousands of places would collect
/// the names of them all.
QPD_Dictionary* CopyResources(const QPD_Dictionary& resources) {
  QPD_Dictionary* copy = NewDictionary();
  for (const QPD_Dictionary::Entry& entry : resources.Entries()) {
    QPD_Object* category = entry.value->Resolve();
    const bool isDictionary = category && category->type == kPDFDictionary;
    copy->Set(entry.key, (isDictionary ? category : entry.value)->Clone());
  }
  return copy;
}

/// Makes a stream that can take the place of the other one.
QPD_Stream* NewPlacement(QPD_Document* document, QPD_Stream* form, const QPD_Dictionary* resources) {
  QPD_Dictionary* dictionary = NewDictionary();
  for (const QPD_Dictionary::Entry& entry : form->Dict()->Entries()) {
    const bool isOfData = entry.key == "Length" || entry.key == "Filter" || entry.key == "DecodeParms";
    // The numbers for the structure are left out, since it gives each stream its own.
    if (!isOfData && entry.key != "StructParents" && entry.key != "StructParent")
      dictionary->Set(entry.key, entry.value->Clone());
  }
  if (resources) dictionary->Set("Resources", CopyResources(*resources));
  QPD_Stream* stream = NewStream({}, dictionary);
  document->Add(stream);
  return stream;
}

}  // namespace

QPD_Form::QPD_Form(QPD_Document* document, QPD_Stream* stream, QPD_Dictionary* inherited)
    : QPD_PageObjectHolder(document, stream->Dict(), nullptr), stream_(stream), read_(stream), inherited_(inherited) {}

QPD_Dictionary* QPD_Form::Resources() const {
  QPD_Dictionary* own = Dict()->GetDictionary("Resources");
  return own ? own : inherited_;
}

bool QPD_Form::IsShared() const { return stream_ == read_ && Document()->Part<PageContents>().IsPaintedOften(read_); }

void QPD_Form::ReadLike(const QPD_Form& other) {
  Read();
  ShareForms(other);
}

std::string QPD_Form::Load(bool* isWhole) {
  return Document()->Part<ByteBudget>().Take(Dict(), isWhole, [&](size_t) { return stream_->Decoded(isWhole); });
}

void QPD_Form::Store(std::string content) {
  // The form goes back to its first stream when it is as it was read. Equal content alone is not enough, since new tags
  // that look like those of the shared stream are for this place alone.
  if (IsAsRead() && read_->Decoded() == content) return MoveTo(read_);
  if (!own_ && IsShared()) own_ = NewPlacement(Document(), read_, Resources());
  // The form keeps its own stream even when nothing else paints the first one any more, since the structure may name
  // it.
  if (own_) MoveTo(own_);
  stream_->SetData(std::move(content));
}

void QPD_Form::MoveTo(QPD_Stream* stream) {
  if (stream == stream_) return;
  Document()->Part<PageContents>().MoveForm(this, stream_, stream);
  stream_ = stream;
  SetDict(stream->Dict());
}
