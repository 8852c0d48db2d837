// Prints what the accessibility validator finds in a PDF file: a line for each rule with findings, with their number
// and the place of the first one.
//
//   validate IN.pdf
//
// Exit code 3: the file cannot be opened.
#include <cstdio>
#include <map>
#include <string>

#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/rule_validator.h"
#include "tests/tools/open.h"

namespace {

// Visitor for the location of a finding: `std::visit` picks the overload by the kind of place
// held. A kind that fits no overload does not compile.
struct Place {
  std::string operator()(std::monostate) const { return "document"; }
  std::string operator()(const QPD_ValidatorPageLocation& place) const { return "page " + Number(place.index); }
  // The casts cut the fraction off, so a left edge of 72.9 is printed as 72.
  std::string operator()(const QPD_ValidatorContentLocation& place) const {
    return "page " + Number(place.page) + " at " + std::to_string(static_cast<int>(place.box.left)) + ", " +
           std::to_string(static_cast<int>(place.box.bottom));
  }
  std::string operator()(const QPD_ValidatorObjectLocation& place) const { return Object("annotation", place.object); }
  std::string operator()(const QPD_ValidatorOtherLocation& place) const { return Object("widget", place.object); }
  std::string operator()(const QPD_ValidatorElementLocation& place) const {
    return place.element->Type() + " " + std::to_string(place.element->Dict()->number);
  }

  // Indexes count from 0 and people count pages from 1: index 0 becomes "1".
  static std::string Number(int index) { return std::to_string(index + 1); }
  static std::string Object(const char* kind, const QPD_Object* object) {
    return std::string(kind) + " " + std::to_string(object->number);
  }
};

// What is known of one rule. The map below creates it with these defaults at the rule's first
// finding.
struct Summary {
  int count = 0;
  bool isFailure = false;
  std::string place;
};

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::fputs("Usage: validate IN.pdf\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  host::RuleValidator validator(document.get(), host::RuleProfile(true));
  validator.ExamineAllPages();
  validator.Finish(nullptr);
  std::map<uint32_t, Summary> rules;
  // Each finding is owned by the loop condition and freed before the next one is fetched, so what
  // is needed later is copied into the summary. A null item ends the loop.
  while (const std::unique_ptr<QPD_ValidatorFeedbackItem> item = validator.Next()) {
    Summary& rule = rules[item->rule];
    // The count is still 0 only for the first finding, so later ones raise it and leave the place
    // alone.
    if (rule.count++ == 0) rule.place = std::visit(Place(), item->location);
    // One failed finding is enough to make the whole rule failed, whatever comes before or after
    // it.
    rule.isFailure = rule.isFailure || item->status == kFindingFailed;
  }
  // Lines come in ascending order of rule number. Rules without findings have no entry and print
  // nothing, and findings do not change the exit code.
  for (const auto& [rule, found] : rules)
    std::printf("%u %s %d, first: %s\n", rule, found.isFailure ? "failed" : "manual", found.count, found.place.c_str());
}
