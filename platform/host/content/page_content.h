// The live list of a page, read from its "Contents" and written back there.
#pragma once

#include <string>

#include "platform/host/content/page_object_holder.h"

namespace host {

/// The streams of the page as one text; an operator may begin in one and end in the next. `isWhole` tells whether all
/// parts could be read.
std::string ReadPageStreams(QPD_Document* document, const QPD_Dictionary* page, bool* isWhole);

class PageContentList final : public QPD_PageObjectHolder {
 public:
  using QPD_PageObjectHolder::QPD_PageObjectHolder;

 private:
  std::string Load(bool* isWhole) override;
  void Store(std::string content) override;
  /// The one stream of the page, null when there are several or when something else uses it too.
  QPD_Stream* OwnStream() const;
};

}  // namespace host
