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

/// What the lines of a page stand in.
struct PageFrame {
  int index = 0;
  FloatRect visible;
  std::vector<FloatRect> fields = {};
};

class RunningTitles {
 public:
  /// Takes note of a page.
  void Add(const PageFrame& page, const std::vector<LayoutLine>& lines);
  /// The page says something away from its edges that is in no line.
  void AddText(int page) { withText_.insert(page); }
  void SetBody(const TextLook& body) { body_ = body; }

  /// Takes them out of the lines of a page. Call it when all pages are added and the body is set.
  std::vector<LayoutLine> Take(const PageFrame& page, std::vector<LayoutLine>* lines) const;
  /// True for the outermost row of a table that is none of it: its words return on pages where no table holds them.
  bool AreOne(const PageFrame& page, const std::vector<LayoutLine>& row) const;

 private:
  friend class ReadingSteps;

  enum class Edge { kTop, kBottom };
  struct Place {
    int page;
    Edge edge;
    double distance;
    std::vector<int> numbers;
    /// Of the words as they stand.
    size_t hash;
  };
  /// What other pages have in the place of a line.
  enum class Echo { kNothing, kOtherNumbers, kTheSame };

  void AddPlace(std::u16string_view line, Place place);
  static double DistanceFrom(Edge edge, const LayoutLine& line, const PageFrame& page);
  /// What stands where no running title can.
  static std::vector<const LayoutLine*> TextOf(const PageFrame& page, const std::vector<LayoutLine>& lines);
  /// Sets `isTitle` for the running titles at one edge.
  void Find(Edge edge, const PageFrame& page, const std::vector<LayoutLine>& lines, std::vector<bool>* isTitle) const;
  bool CanBeTitle(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  bool NamesSection(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  /// True for what the second page of a letter has above its text, and no other page need have: the firm and the title
  /// of the first one, or the number of the page.
  bool ContinuesLetter(Edge edge, const LayoutLine& row, const PageFrame& page) const;
  /// True for the name of a section that facing pages have the other way round, as no heading is: "BOOKS COMMENT" and
  /// "COMMENT BOOKS".
  bool IsTurned(Edge edge, const LayoutLine& line, const PageFrame& page) const;
  /// True for a line that also stands on a page with other text.
  bool ReturnsBesideText(const LayoutLine& line) const;
  /// Whether numbers that differ by so much count pages that are so far apart.
  static bool Counts(Edge edge, int pages, int numbers);
  /// `numbersStay`: those that count the pages make another text, unless left and right pages have their own.
  Echo EchoOf(Edge edge, const LayoutLine& line, const PageFrame& page, bool numbersStay = false) const;

  /// By the words in the order of the alphabet, with numbers taken as equal: facing pages may have them the other way
  /// round.
  std::map<std::u16string, std::vector<Place>> places_;
  PageCounts heads_;
  int pages_ = 0;
  SlideSteps steps_;
  PageCopies copies_;
  SectionNames sections_;
  SlideTitles slideTitles_;
  /// Pages that have other text. What returns on no such page is all that the others say.
  std::set<int> withText_;
  TextLook body_;
  /// The size of the largest words.
  double largest_ = 0;
};

}  // namespace host
