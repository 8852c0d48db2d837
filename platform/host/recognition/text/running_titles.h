// Finds what returns at the upper and lower edges of the pages: running titles, page numbers.
//
// Nobody hears what is taken for one, so in doubt a line is text. A running title stands outside all other lines with a
// gap towards them, has no field beside it, and its numbers stay or count the pages. It is no larger than the body,
// unless it returns word for word while something else is larger still.
#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/host/recognition/lines/layout_line.h"
#include "platform/host/recognition/text/page_copies.h"
#include "platform/host/recognition/text/page_counts.h"
#include "platform/host/recognition/text/section_names.h"
#include "platform/host/recognition/text/slide_steps.h"
#include "platform/host/recognition/text/slide_titles.h"

namespace host {

/// The page that lines stand on, with its visible part and its fields.
struct PageFrame {
  int index = 0;
  FloatRect visible;
  std::vector<FloatRect> fields = {};
};

class RunningTitles {
 public:
  /// Takes note of a page.
  void Add(const PageFrame& page, const std::vector<LayoutLine>& lines);
  /// Has to be called for a page that says something away from its edges that is in no line.
  void AddText(int page) { withText_.insert(page); }
  void SetBody(const TextLook& body) { body_ = body; }

  /// Takes the running titles out of the lines of a page and returns them. Call it when all pages are added and the
  /// body is set.
  std::vector<LayoutLine> Take(const PageFrame& page, std::vector<LayoutLine>* lines) const;
  /// Whether the outermost row of a table is a running title and no part of the table: its words return on pages where
  /// no table holds them.
  bool AreOne(const PageFrame& page, const std::vector<LayoutLine>& row) const;

 private:
  friend class ReadingSteps;

  enum class Edge { kTop, kBottom };
  struct Place {
    int page;
    Edge edge;
    double distance;
    std::vector<int> numbers;
    /// The hash of the words in the order of the line.
    size_t hash;
  };
  /// What other pages have in the place of a line.
  enum class Echo { kNothing, kOtherNumbers, kTheSame };

  void AddPlace(std::u16string_view line, Place place);
  static double DistanceFrom(Edge edge, const LayoutLine& line, const PageFrame& page);
  /// Returns the lines that stand where no running title can.
  static std::vector<const LayoutLine*> TextOf(const PageFrame& page, const std::vector<LayoutLine>& lines);
  /// Sets `isTitle` for the running titles at one edge.
  void Find(Edge edge, const PageFrame& page, const std::vector<LayoutLine>& lines, std::vector<bool>* isTitle) const;
  bool CanBeTitle(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  bool NamesSection(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  /// Whether the row is what the second page of a letter has above its text, and no other page need have: the firm and
  /// the title of the first page, or the number of the page.
  bool ContinuesLetter(Edge edge, const LayoutLine& row, const PageFrame& page) const;
  /// Whether the line names a section in words that facing pages have the other way round, as no heading does: "BOOKS
  /// COMMENT" and "COMMENT BOOKS".
  bool IsTurned(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  /// Whether the line also stands on a page with other text.
  bool ReturnsBesideText(const LayoutLine& line) const;
  /// Whether numbers that differ by so much count pages that are so far apart.
  static bool Counts(Edge edge, int pages, int numbers);
  /// Returns what other pages have in the place of the line. With `numbersStay`, numbers that count the pages make
  /// another text, unless left and right pages have their own titles.
  Echo EchoOf(Edge edge, const LayoutLine& line, const PageFrame& page, bool numbersStay = false) const;

  /// The places of the lines near the edges, by their words in the order of the alphabet, with `kAnyNumber` for each
  /// number: facing pages may have the words the other way round.
  std::map<std::u16string, std::vector<Place>> places_;
  PageCounts heads_;
  int pages_ = 0;
  SlideSteps steps_;
  PageCopies copies_;
  SectionNames sections_;
  SlideTitles slideTitles_;
  /// Pages that have text besides running titles. What returns on no such page is all that those pages say.
  std::set<int> withText_;
  TextLook body_;
  /// The size of the largest words.
  double largest_ = 0;
};

}  // namespace host
