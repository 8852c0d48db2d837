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
  /// Null for an annotation. Leads to its list by `holder`.
  QPD_PageObject* object = nullptr;
  /// Of a text object: entries as `TextObject::Entries` counts them, kerning included.
  int first = 0;
  int count = 0;
  QPD_Dictionary* annotation = nullptr;
  /// Page space.
  FloatRect box;
  /// Entries in front of which a word ends without a blank, ascending. The last one may be `first + count`.
  std::vector<int> wordEnds = {};
  /// A word in a right-to-left script whose letters are shown from the left.
  bool isReversed = false;
  /// A field that belongs to the text behind it.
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
  /// 0 sure, to 4 guessed.
  int doubt = 0;
  /// The region goes on from the page before: it is one with the last region of its type there, artifacts aside. What
  /// of its kids goes on says so too.
  bool goesOn = false;
  /// For such a table: how many others are read behind the one there.
  int tablesBehind = 0;
  /// For the only table of a page: its rows are the rest of those on that page.
  const QPD_Dictionary* pageBeside = nullptr;
  /// For a paragraph that goes on on the next page: its number among those, from 1.
  int partedAs = 0;
  /// For its rest there: that number.
  int restOf = 0;
  /// An artifact that is one for no other reason than that it returns on other pages.
  bool returns = false;
  /// Page space.
  FloatRect box;
  /// What the document said of a figure before.
  std::u16string alternateText = {};
  /// The same of a text in another language than the rest.
  std::u16string language = {};

  std::vector<Region> kids;
  std::vector<RegionContent> content;
  /// For the page: texts that only repeat another one in its place.
  std::vector<const QPD_PageObject*> copies;
};

}  // namespace host
