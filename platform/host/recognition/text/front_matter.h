// What a document says before its text begins: the name of the journal, its own title, who wrote it, where and when.
// Most of that looks like headings and heads nothing.
#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <vector>

#include "platform/host/recognition/text/heading_look.h"

namespace host {

/// What headings are told by, block after block.
struct SeenText {
  enum Kind { kHeading, kNote, kText } kind;
  HeadingLook look = {};
  std::u16string text = {};  // of a heading
  /// On the first page, and with nothing that authors don't have.
  bool canBeName = false;
  bool isMarkedName = false;
  /// Of running text, and more than an address.
  bool isLong = false;
  /// Whatever stands beside it on its line.
  bool headsText = false;
  bool beginsAbstract = false;
};

class FrontMatter {
 public:
  /// Takes what is no heading out of the texts, which go as they are read.
  FrontMatter(double bodySize, std::vector<SeenText>* seen);

  /// What stands between the title and the text without heading either: authors, dates, addresses.
  const std::set<std::u16string>& Names() const { return names_; }
  /// That of an article below the name of its journal; empty without one.
  const std::u16string& Title() const { return title_; }
  /// How many texts of each look only stand there.
  const std::map<HeadingLook, int>& Notes() const { return notes_; }

 private:
  /// The name of a journal stands above its number or date, and that above the title of the article.
  void TakeMasthead(double bodySize);
  /// That of a conference stands above the number of the paper. False without one.
  bool TakeNameOfConference();
  /// An article names its authors, with their addresses, between its title and its abstract.
  void TakeAuthors();
  void CountWhatFollowsTitle();
  /// `front` is what stands before the text, with the looks of the title and of the last heading in it.
  void FindNames(std::span<const SeenText> front, const HeadingLook& title, const HeadingLook& last);

  std::vector<SeenText>& seen_;
  std::set<std::u16string> names_;
  std::u16string title_;
  std::map<HeadingLook, int> notes_;
};

}  // namespace host
