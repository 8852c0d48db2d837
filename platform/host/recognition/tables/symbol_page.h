// Ticks, crosses, dots and stars that are drawn, or small images. In the cells of a table they say as much as words.
#pragma once

#include <optional>
#include <vector>

#include "platform/host/recognition/tables/chunks/contents_finder.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// A page on which each symbol is a word, so that tables with symbols are found like all others.
class SymbolPage {
 public:
  explicit SymbolPage(const PagePieces& page);

  bool HasSymbols() const { return !symbols_.empty(); }
  const PagePieces& Pieces() const { return *pieces_; }
  /// Returns the contents of the original page with the indexes of this one.
  std::vector<FoundContents> Placed(std::vector<FoundContents> contents) const;
  /// Gives the texts of a table their indexes on the original page again, and lets cells without any show their
  /// symbols.
  void TakeSymbols(FoundTable* table) const;

 private:
  std::optional<PagePieces> pieces_;  // if there are symbols
  std::vector<FoundFigure> symbols_;
  /// For each text, its index among those of the original page, with the symbols behind these.
  std::vector<int> order_;
  int texts_ = 0;  // on the original page
};

}  // namespace host
