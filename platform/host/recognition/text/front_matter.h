// Finds what a document says before its text begins: the name of the journal, its own title, who wrote it, where and
// when. Most of that looks like headings and heads nothing.
#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/text/heading_look.h"

namespace host {

/// What is known of one block when headings are told from other text.
struct SeenText {
  enum Kind { kHeading, kNote, kText } kind;
  HeadingLook look = {};
  std::u16string text = {};  // only of headings
  /// Whether it stands on the first page and may name authors.
  bool canBeName = false;
  bool isMarkedName = false;
  /// Whether it is running text, and longer than an address.
  bool isLong = false;
  /// Whether a paragraph stands below it and also below what is beside it on its line.
  bool headsText = false;
  bool beginsAbstract = false;
};

class FrontMatter {
 public:
  /// Takes the names of journals, conferences and authors out of `seen`, which is in reading order. They look like
  /// headings.
  FrontMatter(double bodySize, std::vector<SeenText>* seen);

  /// Returns the texts at the beginning that look like headings and head nothing: authors, dates, addresses, the name
  /// of a journal.
  const std::set<std::u16string>& Names() const { return names_; }
  /// Returns the title of an article that stands below the name of its journal; empty when there is none.
  const std::u16string& Title() const { return title_; }
  /// Returns for each look how many texts between the title and the running text have it and head nothing.
  const std::map<HeadingLook, int>& Notes() const { return notes_; }

 private:
  /// Takes out the name of a journal. It stands above its number or date, and that above the title of the article.
  void TakeMasthead(double bodySize);
  /// Takes out the name of a conference, which stands above the number of the paper. Returns false when there is none.
  bool TakeNameOfConference();
  /// Takes out the authors of an article and their addresses, which stand between its title and its abstract.
  void TakeAuthors();
  void CountWhatFollowsTitle();
  /// Finds names in `front`, which is all that stands before the running text. `title` and `last` are the looks of the
  /// title and of the last heading there.
  void FindNames(std::span<const SeenText> front, const HeadingLook& title, const HeadingLook& last);

  std::vector<SeenText>& seen_;
  std::set<std::u16string> names_;
  std::u16string title_;
  std::map<HeadingLook, int> notes_;
};

}  // namespace host
