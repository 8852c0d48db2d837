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
  /// Reads all pages. The document must outlive the layout. `read` keeps the pages that need not be read again.
  explicit DocumentLayout(QPD_Document* document, ReadPages* read = nullptr);

  /// Returns the regions of a page as kids of a `kDocument`, or only those of a part of it. They hold for the content
  /// as it is now.
  Region Page(int index, const FloatRect* selection = nullptr) const;
  /// Returns the regions of a whole page whose content is still as it was read.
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
    /// Whether the first table of contents of the page is the rest of the last one of the page before.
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

  /// The tables that those of a page go on from.
  struct TablesBefore {
    /// The table before each one; null for a table that begins on the page.
    std::vector<const TableOutline*> before = {};
    /// The page with the first columns of their rows; null if the tables have these themselves.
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
    /// Whether the order of the lines was searched for. That of the blocks is the same then.
    bool isInOrder = false;
    bool isSelection = false;
    /// The parts of the sheet and the running titles, which are no longer among the lines.
    std::vector<LayoutLine> margins = {};
    /// The foot of the first page that has it. It is apart from the text, which may go on below the next page's head.
    std::vector<LayoutLine> foot = {};
    /// The blocks lead to the lines, to which nothing is added once there are blocks.
    std::vector<TextBlock> blocks = {};
  };
  /// A step from lines to blocks. Before its first use it learns from all pages, as the steps before it have left them.
  struct Stage {
    /// Null for a step that learnt all it needs while the pages were read.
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

  /// Returns the blocks of a page that go on on the next one, each with its rest there.
  std::vector<std::pair<size_t, size_t>> FindParted(const TextInWork& page, const TextInWork& nextPage) const;
  /// Whether the paragraph `last` at the end of a page goes on in the block `next` of the following page.
  bool GoesOnOver(const TextInWork& page, size_t last, const TextInWork& nextPage, size_t next) const;
  void FindNeighbours(const std::vector<TextInWork>& pages, const std::vector<std::vector<TableOutline>>& tables);
  /// Finds the tables of contents that go on on the next page. `contents` has the places of those of each page.
  void FindLongContents(const std::vector<TextInWork>& pages, const std::vector<std::vector<FloatRect>>& contents);
  /// Finds the tables that go on on the next page. `all` has the tables of each page, and `tops` its first rows of
  /// text. A table that goes on takes over what is known of the columns of the one before.
  void FindLongTables(const std::vector<TextInWork>& pages, const std::vector<std::vector<TextRow>>& tops,
                      std::vector<std::vector<TableOutline>>* all);
  /// Finds the tables whose next columns are on another page. `FindLongTables` has to be done before.
  void FindWideTables(const std::vector<TextInWork>& pages, std::vector<std::vector<TableOutline>> tables);

  /// Joins the tables of the page with those that they go on from, and makes tables of the rows and columns that are
  /// none by themselves.
  TablesBefore GoOnWithTables(const Neighbours& neighbours, PageText* page) const;
  void AddMargins(const TextInWork& text, RegionMaker* maker) const;
  /// Takes what is on each sheet out of the page, such as a logo and the buttons that lead from page to page. It is no
  /// part of the text.
  void TakeSheetParts(PageText* page, RegionMaker* maker) const;
  /// Whether the block begins like a caption. If it may be a heading, it also has to name what it stands by.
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
