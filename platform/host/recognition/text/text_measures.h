// Measures the running text of a whole document: its size, how far its lines are apart, where its columns begin.
#pragma once

#include <map>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

class TextMeasures {
 public:
  /// Counts the lines of a page, in the order of the content.
  void Add(const std::vector<LayoutLine>& lines);
  /// Counts what stands in the tables of a page.
  void AddTables(const PagePieces& page, const std::vector<FoundTable>& tables);
  /// Remembers the words that lie aslant across the text of a page.
  void AddWatermarks(const PagePieces& page);
  /// To be called when all pages are counted.
  void Finish();

  /// Returns the look of running text, which all else stands around.
  const TextLook& Body() const { return body_; }
  /// Returns the look of most letters: an index, the notes or program text may hold more than the text.
  const TextLook& MostUsed() const { return mostUsed_; }
  /// Returns the look that headings stand out from. That is the look of text in tables where there is hardly any other,
  /// as on spreadsheets, or where all others are titles, as on data sheets.
  TextLook LookBelowHeadings() const;
  /// Returns the usual distance of two baselines within a paragraph of that size.
  double Leading(double size) const;
  /// Returns where the column begins in which the place lies.
  double ColumnStart(double place) const;
  /// Whether one of several columns begins at the place.
  bool BeginsColumn(double place) const;
  /// Whether the text is a watermark, also where no text lies below it, as on the last page.
  bool IsWatermark(const TextPiece& text) const { return text.aslant != 0 && watermarks_.contains(text.text); }
  bool IsWatermark(const Drawing& drawing) const {
    return !drawing.isImage && drawnWatermarks_.contains(SeenAs(drawing));
  }

 private:
  struct Look {
    size_t letters = 0;
    TextLook look;
    std::map<size_t, size_t> faces;  // letters of each
    int pages = 0;                   // pages with most of their long sentences in it

    TextLook WithUsualFace() const;
  };
  using Looks = std::map<std::tuple<int, bool, bool, bool, bool>, Look>;

  static int KeyOf(double size);
  /// The colour of a drawing and the sides of its box.
  using SeenDrawing = std::tuple<uint64_t, long, long, long, long>;
  static SeenDrawing SeenAs(const Drawing& drawing);
  static void Count(const TextLook& look, size_t letters, Looks* looks);
  static size_t LettersOf(const Looks& looks);
  static const Look& MostUsed(const Looks& looks);
  void CountLongSentences(const std::vector<LayoutLine>& lines);
  const Look& TextAround(const Look& mostUsed) const;
  void FindColumns();

  Looks looks_;
  Looks looksInTables_;
  size_t lettersInSentences_ = 0;                // outside of tables
  std::map<int, std::map<int, int>> distances_;  // by size: how often each occurs
  std::map<int, double> leadings_;
  TextLook mostUsed_;
  TextLook body_;
  std::map<int, int> starts_;  // of lines, in points: how often each occurs
  std::vector<double> columns_;
  std::set<std::u16string> watermarks_;
  std::set<SeenDrawing> drawnWatermarks_;
  /// On how many pages words lie aslant across the middle. What returns so on most of them needs no text below it.
  std::map<std::u16string, int> pagesAcross_;
  int pages_ = 0;
};

}  // namespace host
