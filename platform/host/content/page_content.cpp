#include "platform/host/content/page_content.h"

#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/document.h"

namespace host {
std::string PageContentList::Load(bool* isWhole) {
  *isWhole = true;
  if (QPD_Stream* stream = Dict()->GetStream("Contents")) return stream->Decoded(isWhole);
  // The same part can be named a thousand times.
  constexpr size_t kMostBytes = size_t{1} << 28;
  std::string content;
  QPD_Array* parts = Dict()->GetArray("Contents");
  for (int i = 0; parts && i < parts->Count(); ++i) {
    QPD_Object* part = parts->Value(i);
    if (!part || !part->Stream()) continue;
    if (content.size() > kMostBytes) {
      *isWhole = false;
      break;
    }
    bool isPartWhole = true;
    content += part->Stream()->Decoded(&isPartWhole);
    content += '\n';
    *isWhole &= isPartWhole;
  }
  return content;
}

QPD_Stream* PageContentList::OwnStream() const {
  QPD_Stream* stream = Dict()->GetStream("Contents");
  if (!stream || stream->Dict()->Has("Subtype")) return nullptr;
  return Document()->Part<PageContents>().IsShared(stream) ? nullptr : stream;
}

void PageContentList::Store(std::string content) {
  if (QPD_Stream* own = OwnStream()) {
    own->SetData(std::move(content));
    return;
  }
  QPD_Stream* stream = NewStream(std::move(content));
  Document()->Add(stream);
  Dict()->Set("Contents", stream);
}

}  // namespace host
