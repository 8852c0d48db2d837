// A recognised part of a page: a paragraph, a list item, a table cell. Regions form a tree in reading order.
//
// Blocks of text hold spans and links, and only those hold content. A region without kids and content stands for an
// empty table cell.
#pragma once

#include <string>
#include <vector>

#include "platform/interface/types.h"

namespace host {

/// Entries of a text object, another page object, or an annotation.
struct RegionContent {
  /// The page object, whose `holder` is the list that it stands in; null for an annotation.
  QPD_PageObject* object = nullptr;
  /// The first entry of a text object and how many there are, counted as in `TextObject::Entries`, kerning included.
  int first = 0;
  int count = 0;
  QPD_Dictionary* annotation = nullptr;
  /// The box in page space.
  FloatRect box;
  /// Entries in front of which a word ends without a blank, ascending. The last one may be `first + count`.
  std::vector<int> wordEnds = {};
  /// Whether this is a word in a right-to-left script whose letters are shown from the left.
  bool isReversed = false;
  /// Whether this is a field that belongs to the text behind it.
  bool precedesLabel = false;
};

struct Region {
  enum Type {
    kDocument,
    kParagraph,
    kHeading,
    kCaption,
    /// A footnote.
    kNote,
    kList,
    kListItem,
    kLabel,
    kListBody,
    kTableOfContents,
    /// A title with its page.
    kContentsEntry,
    kTable,
    kTableRow,
    kHeaderCell,
    kDataCell,
    kFigure,
    kSpan,
    kLink,
    kField,
    kAnnotation,
    /// Running titles, page numbers: no part of the document's text. The last kids of the page.
    kArtifact,
  };

  Type type = kParagraph;
  /// The rank of a heading among those of the document, from 1.
  int level = 0;
  /// For cells.
  int rowSpan = 1;
  int columnSpan = 1;
  /// How doubtful the recognition is, from 0 for sure to 4 for guessed.
  int doubt = 0;
  /// Whether the region goes on from the page before: it is one with the last region of its type there, artifacts
  /// aside. Those of its kids that go on say so too.
  bool goesOn = false;
  /// How many other tables are read behind the one on the page before that this table goes on from.
  int tablesBehind = 0;
  /// The page with the first columns of this table, whose rows go on here. Only for a table that is alone on its page.
  const QPD_Dictionary* pageBeside = nullptr;
  /// The number of a paragraph that goes on on the next page, among all such paragraphs, from 1.
  int partedAs = 0;
  /// The number of the paragraph on the page before that this one is the rest of.
  int restOf = 0;
  /// Whether this is an artifact for no other reason than that it returns on other pages.
  bool returns = false;
  /// The box in page space.
  FloatRect box;
  /// The alternate text that the document already gave a figure.
  std::u16string alternateText = {};
  /// The language that the document already gave a text, where it differs from that of the rest.
  std::u16string language = {};

  std::vector<Region> kids;
  std::vector<RegionContent> content;
  /// Texts that only repeat another one in its place. Only the region of the whole page has them.
  std::vector<const QPD_PageObject*> copies;
};

}  // namespace host
