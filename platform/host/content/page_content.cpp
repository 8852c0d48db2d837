/*
 * Joins the content streams of a page into one text for its list, within the document's byte
 * budget, and stores edited text back. "Contents" may be one stream or an array of them, and both
 * directions have to handle either.
 */
#include "platform/host/content/page_content.h"

#include <utility>

#include "platform/host/content/page_contents.h"
#include "platform/host/pdf/byte_budget.h"

namespace host {

namespace {

std::string ReadContents(const QPD_Dictionary& page, size_t most, bool* isWhole) {
  if (QPD_Stream* stream = page.GetStream("Contents")) return stream->Decoded(isWhole);
  std::string content;
  QPD_Array* parts = page.GetArray("Contents");
  for (int i = 0; parts && i < parts->Count(); ++i) {
    QPD_Object* part = parts->Value(i);
    if (!part || !part->Stream()) continue;
    // Stops when there is enough, since a page can name the same part a thousand times.
    if (content.size() >= most) break;
    bool isPartWhole = true;
    content += part->Stream()->Decoded(&isPartWhole);
    // Keeps the last token of one part from running into the first of the next.
    content += '\n';
    *isWhole &= isPartWhole;
  }
  return content;
}

}  // namespace

std::string ReadPageStreams(QPD_Document* document, const QPD_Dictionary* page, bool* isWhole) {
  *isWhole = true;
  return document->Part<ByteBudget>().Take(page, isWhole,
                                           [&](size_t most) { return ReadContents(*page, most, isWhole); });
}

std::string PageContentList::Load(bool* isWhole) { return ReadPageStreams(Document(), Dict(), isWhole); }

QPD_Stream* PageContentList::OwnStream() const {
  QPD_Stream* stream = Dict()->GetStream("Contents");
  // A stream with a "Subtype", or one that another page uses too, is not overwritten; Store then
  // makes a new one.
  if (!stream || stream->Dict()->Has("Subtype")) return nullptr;
  return Document()->Part<PageContents>().IsShared(stream) ? nullptr : stream;
}

void PageContentList::Store(std::string content) {
  if (QPD_Stream* own = OwnStream()) {
    own->SetData(std::move(content));
    return;
  }
  // The text holds all parts, so one new stream can replace a whole array.
  QPD_Stream* stream = NewStream(std::move(content));
  Document()->Add(stream);
  Dict()->Set("Contents", stream);
}

}  // namespace host
