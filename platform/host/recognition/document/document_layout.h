// The layout of a document, page by page. Everybody who needs regions gets them here.
//
// 1. `PagePieces`: what a page paints, as text, drawings and boxes.
// 2. `PageText`: its tables of contents, tables and figures, and the lines of the remaining text in reading order.
// 3. Read once from all pages: the size of running text, the parts of the sheet, titles that return on each page, where
//    lines break, the styles of headings, and what goes on over the end of a page.
// 4. `TextBlock`: lines that belong together. `RegionMaker` makes a tree of them, with headings, lists and notes.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "platform/host/pdf/document.h"
#include "platform/host/recognition/document/sheet_parts.h"
#include "platform/host/recognition/region.h"
#include "platform/host/recognition/tables/pages/long_tables.h"
#include "platform/host/recognition/tables/pages/rest_rows.h"
#include "platform/host/recognition/tables/pages/wide_tables.h"
#include "platform/host/recognition/text/heading_styles.h"
#include "platform/host/recognition/text/line_breaking.h"
#include "platform/host/recognition/text/list_nesting.h"
#include "platform/host/recognition/text/numbered_titles.h"
#include "platform/host/recognition/text/page_feet.h"
#include "platform/host/recognition/text/page_titles.h"
#include "platform/host/recognition/text/running_titles.h"
#include "platform/host/recognition/text/text_measures.h"

namespace host {

class ReadPages;
class RegionMaker;
struct PageText;
struct TextApart;

class DocumentLayout {
 public:
  /// Reads the pages. The document must outlive the layout. `read` takes what need not be read again.
  explicit DocumentLayout(QPD_Document* document, ReadPages* read = nullptr);

  /// The regions of a page as kids of a `kDocument`, or only those of a part of it. They hold for the content as it is
  /// now.
  Region Page(int index, const FloatRect* selection = nullptr) const;
  /// The regions of a whole page whose content is still as it was read.
  Region Page(int index, PageText page) const;

 private:
  /// Shows a developer what each step makes of a page.
  friend class ReadingSteps;

  /// What a page has to do with its neighbours.
  struct Neighbours {
    /// The lists that the page before left open.
    ListNesting lists;
    /// The blocks that are the rests of paragraphs of the page before, in the order of those.
    std::vector<size_t> rests = {};
    /// The blocks that end on the next page.
    std::vector<size_t> open = {};
    /// The first table of contents of the page is the rest of the last one of the page before.
    bool contentsGoOn = false;
    /// The tables of the page before that go on in one of the page.
    std::vector<OpenTable> tables = {};
    /// The last rows of a table of the page before, which are no table by themselves.
    std::optional<RestRows> restRows = {};
    /// The table whose next columns are the only table of the page, when the sheet was too wide for one page.
    std::optional<WideTable> beside = {};
    /// The first label with a number on the next page.
    LineLabel nextNumber;
  };

  /// What the tables of a page go on from.
  struct TablesBefore {
    /// For each table; null for one that begins on the page.
    std::vector<const TableOutline*> before = {};
    /// Has the first columns of their rows; null when these are their own.
    const QPD_Dictionary* pageBeside = nullptr;
  };

  /// The text of a page, or of a selection, on its way from lines to blocks.
  struct TextInWork {
    PageFrame frame;
    std::vector<LayoutLine> lines;
    /// The places of contents, tables and figures.
    std::vector<FloatRect> objects = {};
    std::vector<FloatRect> frames = {};
    bool isRightToLeft = false;
    /// The order of the lines was searched for, and that of the blocks is the same.
    bool isInOrder = false;
    bool isSelection = false;
    /// Parts of the sheet and running titles, which are no longer among the lines.
    std::vector<LayoutLine> margins = {};
    /// The foot of the first page that has it, apart from the text, which may go on below the next page's head.
    std::vector<LayoutLine> foot = {};
    /// They lead to the lines, to which nothing is added from then on.
    std::vector<TextBlock> blocks = {};
  };
  /// A step on that way. Before its first use it learns from all pages, as the steps before it have left them.
  struct Stage {
    /// Null for what was learnt while the pages were read.
    void (DocumentLayout::*learn)(const std::vector<TextInWork>& pages);
    void (DocumentLayout::*apply)(TextInWork* text) const;
  };
  static const Stage kStages[5];

  void TakeMargins(TextInWork* text) const;
  void TakeFoot(TextInWork* text) const;
  void LearnBreaking(const std::vector<TextInWork>& pages);
  void JoinLines(TextInWork* text) const;
  void LearnPageTitles(const std::vector<TextInWork>& pages);
  void MarkPageTitle(TextInWork* text) const;
  void LearnNumberedTitles(const std::vector<TextInWork>& pages);
  void MarkNumberedTitles(TextInWork* text) const;

  /// The blocks of a page that go on on the one behind it, each with its rest there.
  std::vector<std::pair<size_t, size_t>> FindParted(const TextInWork& page, const TextInWork& nextPage) const;
  /// True when a paragraph at the end of a page, the block `last`, goes on in the block `next` of the one behind it.
  bool GoesOnOver(const TextInWork& page, size_t last, const TextInWork& nextPage, size_t next) const;
  void FindNeighbours(const std::vector<TextInWork>& pages, const std::vector<std::vector<TableOutline>>& tables);
  /// `contents` are the places of the tables of contents by page.
  void FindLongContents(const std::vector<TextInWork>& pages, const std::vector<std::vector<FloatRect>>& contents);
  /// `all` are the tables of each page, `tops` its first rows of text. What goes on takes over what is known of its
  /// columns.
  void FindLongTables(const std::vector<TextInWork>& pages, const std::vector<std::vector<TextRow>>& tops,
                      std::vector<std::vector<TableOutline>>* all);
  /// Call it when `FindLongTables` is done.
  void FindWideTables(const std::vector<TextInWork>& pages, std::vector<std::vector<TableOutline>> tables);

  /// Joins them with those of the page before, and makes tables of their rests.
  TablesBefore GoOnWithTables(const Neighbours& neighbours, PageText* page) const;
  void AddMargins(const TextInWork& text, RegionMaker* maker) const;
  /// What each sheet has, such as a logo and the buttons that lead from page to page, is no part of the text.
  void TakeSheetParts(PageText* page, RegionMaker* maker) const;
  /// A heading that begins like one has to name what it stands by.
  bool CanBeCaption(const TextBlock& block) const;
  void AddApart(int index, bool isSelection, TextApart* apart, RegionMaker* maker) const;

  QPD_Document* document_;
  TextMeasures measures_;
  LineBreaking breaking_;
  SheetParts sheet_;
  RunningTitles titles_;
  PageFeet feet_;
  PageTitles pageTitles_;
  NumberedTitles numberedTitles_;
  HeadingStyles headings_;
  std::vector<Neighbours> neighbours_;
};

}  // namespace host
