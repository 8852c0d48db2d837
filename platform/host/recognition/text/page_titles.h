// Finds the titles of slides: most pages begin with one, in the same place and in a look that little text has.
//
// They need not be larger than the text, nor bold: often only a bar behind them makes them stand out.
#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "platform/host/recognition/text/running_titles.h"
#include "platform/host/recognition/text/text_block.h"

namespace host {

class PageTitles {
 public:
  void SetBody(const TextLook& body) { bodySize_ = body.size; }
  /// Takes note of a page, running titles apart.
  void Add(const PageFrame& page, const std::vector<TextBlock>& blocks);
  /// To be called when all pages are added.
  void Finish();

  /// Whether the pages are slides with titles. Each slide stands for itself: no list and no sentence goes on on the
  /// next one.
  bool AreSlides() const { return !uses_.empty(); }
  /// Sets `isPageTitle` for the title of the page.
  void Mark(const PageFrame& page, std::vector<TextBlock>* blocks) const;

 private:
  /// Size in half points, bold, italic, and the colour unless the size is enough to stand out.
  using Look = std::tuple<long, bool, bool, uint64_t>;
  /// The look of a title, and how far below the edge of the page it stands.
  using Place = std::pair<Look, long>;
  struct Use {
    int pages = 0;
    std::set<std::u16string> titles;
  };

  Look LookOf(const TextLook& look) const;
  Place PlaceOf(const PageFrame& page, const TextBlock& block) const;

  std::map<Look, size_t> letters_;
  std::map<Place, Use> uses_;  // after `Finish`, only those of titles
  int pages_ = 0;
  double bodySize_ = 0;
};

}  // namespace host
