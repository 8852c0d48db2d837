/*
 * Builds a small PDF from a description and turns what the validator says about a file into one
 * line of text. Sample::File() parses the outline of the structure into objects, puts them behind
 * a fixed set of numbered objects and writes everything out. FindingsIn() opens a file, sets up a
 * profile, runs the validator and joins the description of each item. The objects refer to each
 * other by number in plain text, so the position of an object in the list has to match the number
 * that others use for it.
 */
#include "tests/platform/host/validation/sample.h"

#include <gtest/gtest.h>

#include <memory>
#include <set>

#include "platform/host/base/provide.h"
#include "platform/host/pdf/document.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/host/validation/finding.h"
#include "platform/host/validation/provide.h"
#include "platform/interface/accessibility_rules.h"
#include "tests/support/host_operations.h"

namespace test {
namespace {

// Nobody reads the value. Its initialiser connects the operations of the host while the program
// starts, before a test calls them.
[[maybe_unused]] const bool kHost = ConnectHost({host::ProvideBase, host::ProvideValidation});

// Numbers of objects. Annotations have 20 to 29, so ten of them fit before the elements begin at
// 30.
constexpr int kRoot = 7;
constexpr int kFirstAnnotation = 20;
constexpr int kFirstElement = 30;
// Numbers from here on get no text from File(), so a test can refer to content that is absent or
// bring its own.
constexpr int kFirstMcidWithoutContent = 50;

std::string Reference(size_t number) { return std::to_string(number) + " 0 R"; }

/// Turns the outline of a structure into objects.
class StructureWriter {
 public:
  // Kids() uses the other members, so it runs in the body, when all of them exist. The outline is
  // only read here, so it need not outlive the constructor.
  explicit StructureWriter(std::string_view outline) : rest_(outline) { top = Kids(kRoot); }

  std::string top;
  std::vector<std::string> elements;
  // A set, so a number that stands twice in the outline gets one text on the page, and the texts
  // come in ascending order.
  std::set<int> mcids;

 private:
  /// Up to the closing bracket.
  std::string Kids(size_t parent) {
    // Calls itself through Element() for each bracket. The loop condition consumes the closing
    // bracket; at the top level the end of the outline stops it instead.
    std::string kids;
    while (!rest_.empty() && !Skip(')')) {
      if (Skip(' ')) continue;
      if (Skip('@')) {
        kids += "<< /Type /OBJR /Obj " + Reference(kFirstAnnotation + std::stoi(Word())) + " >> ";
      } else if (std::isdigit(rest_[0])) {
        // insert() points to the number whether it is new or was there before, so a repeated one
        // is still written as a kid.
        kids += std::to_string(*mcids.insert(std::stoi(Word())).first) + " ";
      } else {
        kids += Element(parent) + " ";
      }
    }
    return kids;
  }

  std::string Element(size_t parent) {
    // The place is taken before the kids are read, so a parent has a lower number than its kids:
    // "LI(Lbl(0) LBody(1))" gives 30, 31 and 32. The text is kept apart until the end, since the
    // kids make the vector grow and would invalidate a reference into it.
    const size_t index = elements.size();
    elements.emplace_back();
    std::string text = "<< /Type /StructElem /P " + Reference(parent) + " /S /" + Word();
    if (Skip('{')) {
      // Copied as it stands up to the first closing brace, so the entries themselves cannot
      // contain one.
      text += " " + std::string(rest_.substr(0, rest_.find('}')));
      rest_.remove_prefix(rest_.find('}') + 1);
    }
    // An element belongs to the first page, object 3, unless its braces name another.
    if (text.find("/Pg ") == text.npos) text += " /Pg 3 0 R";
    if (Skip('(')) text += " /K [" + Kids(kFirstElement + index) + "]";
    elements[index] = text + " >>";
    return Reference(kFirstElement + index);
  }

  std::string Word() {
    // Without a delimiter ahead, the rest of the outline is the word.
    const std::string word(rest_.substr(0, rest_.find_first_of(" (){")));
    rest_.remove_prefix(word.size());
    return word;
  }

  bool Skip(char c) {
    if (rest_.empty() || rest_[0] != c) return false;
    rest_.remove_prefix(1);
    return true;
  }

  std::string_view rest_;
};

std::string Place(QPD_ValidatorFeedbackItem* item) {
  const auto subtype = [](QPD_Object* object) { return " " + std::string(object->Dictionary()->GetBytes("Subtype")); };
  switch (ValidatorFeedbackItemGetLocationKind(item)) {
    case kPageLocation: {
      QPD_ValidatorPageLocation* place = ValidatorFeedbackItemGetPageLocation(item);
      const int index = ValidatorPageLocationGetPageIndex(place);
      // The page object and the index are reported separately, so they are checked against each
      // other here.
      EXPECT_EQ(place->page->Document()->PageIndex(place->page->number), index);
      return " page " + std::to_string(index + 1);
    }
    case kContentLocation: {
      QPD_ValidatorContentLocation* place = ValidatorFeedbackItemGetContentLocation(item);
      FloatRect box;
      ValidatorContentLocationGetRect(place, &box);
      // Cuts off the fraction towards zero, so -1.9 becomes -1. This keeps small differences in
      // the boxes out of the expected texts.
      const auto text = [](float value) { return " " + std::to_string(static_cast<int>(value)); };
      return " on " + std::to_string(ValidatorContentLocationGetPage(place) + 1) + ":" + text(box.left) +
             text(box.bottom) + text(box.right) + text(box.top);
    }
    case kAnnotationLocation:
      return subtype(ValidatorObjectLocationGetObject(ValidatorFeedbackItemGetObjectLocation(item)));
    case kElementLocation:
      // The type as the element itself has it: a Picture mapped to Figure is reported as Picture.
      return " " + ValidatorElementLocationGetElement(ValidatorFeedbackItemGetElementLocation(item))->Type();
    case kWidgetLocation:
      return subtype(ValidatorOtherLocationGetObject(ValidatorFeedbackItemGetOtherLocation(item)));
    default:
      return {};
  }
}

}  // namespace

std::string Sample::File() const {
  const StructureWriter tree(structure);
  std::string shown = content;
  // These texts follow the test's own content. Each number has a line of its own: 0 stands at
  // height 700, 1 at 680, 5 at 600.
  for (int mcid : tree.mcids)
    if (mcid < kFirstMcidWithoutContent)
      shown += "\n/P <</MCID " + std::to_string(mcid) + ">> BDC BT /F1 12 Tf 72 " + std::to_string(700 - 20 * mcid) +
               " Td (Text) Tj ET EMC";

  // Object n is at index n - 1. Numbers that nothing sets stay null, which keeps the elements
  // starting at 30.
  std::vector<std::string> objects(kFirstElement - 1, "null");
  const auto set = [&](size_t number, const std::string& text) { objects[number - 1] = text; };
  std::string kids = "3 0 R ";
  // The second page is object 4, later ones follow the elements. With six elements, the third page
  // is 30 + 6 + 2 - 2 = 36.
  for (int i = 1; i < pages; ++i) kids += Reference(i == 1 ? 4 : kFirstElement + tree.elements.size() + i - 2) + " ";
  // Left open, so that the first page can add its own entries before the closing brackets.
  const std::string blankPage = "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] ";
  set(1, "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R " + catalog + " >>");
  set(2, "<< /Type /Pages /Kids [" + kids + "] /Count " + std::to_string(pages) + " >>");
  std::string listed;
  for (size_t i = 0; i < annotations.size(); ++i) {
    set(kFirstAnnotation + i, std::string("<< /Type /Annot ") +
                                  (annotations[i].find("/Rect") == std::string::npos ? "/Rect [72 72 172 92] " : "") +
                                  annotations[i] + " >>");
    listed += Reference(kFirstAnnotation + i) + " ";
  }
  set(3, blankPage + "/Contents 5 0 R /Annots [" + listed +
             "] /Resources << /Font << /F1 6 0 R /Mute 8 0 R /Odd 16 0 R /Plain << /Type /Font /Subtype /Type1"
             " /BaseFont /Helvetica /Encoding << /Differences [1 /a.alt] >> >> >> /XObject << /Im 11 0 R /Fm 12 0 R"
             " /Outer 15 0 R >> >> " +
             page + " >>");
  set(4, blankPage + ">>");
  set(5, Stream(shown));
  set(6, "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>");
  set(kRoot, "<< /Type /StructTreeRoot /K [" + tree.top + "] " + root + " >>");
  set(8, "<< /Type /Font /Subtype /Type0 /BaseFont /Mute /Encoding /Identity-H /DescendantFonts [9 0 R] >>");
  set(9,
      "<< /Type /Font /Subtype /CIDFontType2 /BaseFont /Mute /CIDSystemInfo << /Registry (Adobe) /Ordering "
      "(Identity) /Supplement 0 >> >>");
  set(10, "<< /Title (" + title + ") >>");
  set(11, Stream("x", "/Type /XObject /Subtype /Image /Width 1 /Height 1 /BitsPerComponent 8 /ColorSpace /DeviceGray"));
  set(12, Stream("0 0 9 9 re f", "/Type /XObject /Subtype /Form /BBox [0 0 9 9]"));
  set(13, "<< /NS (http://www.w3.org/1998/Math/MathML) >>");
  set(14, "<< /NS (http://iso.org/pdf2/ssn) >>");
  set(15, Stream("q 1 0 0 1 50 50 cm /Fm Do Q /P <</MCID 5>> BDC 0 0 9 9 re f EMC",
                 "/Type /XObject /Subtype /Form /BBox [0 0 99 99] /Resources << /XObject << /Fm 12 0 R >> >>"));
  set(16,
      "<< /Type /Font /Subtype /Type0 /BaseFont /Odd /Encoding /Identity-H /DescendantFonts [9 0 R] /ToUnicode 17 0 R "
      ">>");
  set(17, Stream("1 begincodespacerange <0000> <FFFF> endcodespacerange 4 beginbfchar <0001> <FFFD> <0002> <FFFF> "
                 "<0003> <0003> <0004> <E000> endbfchar"));
  set(18, "<< /EF << /F 19 0 R >> >>");
  set(19, Stream("<math/>", "/Subtype /application#2Fmathml+xml"));
  // The order matters: the numbers given out above count on the elements coming first and the
  // further pages right after them.
  objects.insert(objects.end(), tree.elements.begin(), tree.elements.end());
  for (int i = 2; i < pages; ++i) objects.push_back(blankPage + ">>");
  return Pdf(objects, "/Info 10 0 R");
}

std::string Describe(QPD_ValidatorFeedbackItem* item) {
  return std::to_string(ValidatorFeedbackItemGetRuleId(item)) + (ValidatorFeedbackItemGetStatus(item) == 0 ? "" : "?") +
         Place(item);
}

std::string FindingsIn(const std::string& path, const Scope& scope) {
  std::string message;
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "", nullptr, &message);
  // The message takes the place of the findings, so a failed comparison shows why the file did not
  // open.
  if (!document) return message;
  // Starts with every rule on, or with none and then just the one asked for.
  QPD_ValidationProfile* profile = ValidationProfileNew(scope.rule == 0);
  if (scope.rule) ValidationProfileSetRule(profile, scope.rule, 1);
  QPD_Validator* validator = ValidatorCreate(document.get(), profile);
  if (scope.pages.empty()) ValidatorRun(validator);
  for (int page : scope.pages) ValidatorCheckPage(validator, document->Page(page), nullptr);
  ValidatorPrepare(validator, 0);
  ValidatorBeginResults(validator, scope.progress ? ProgressHandlerNew(scope.progress) : nullptr);

  std::string findings;
  QPD_ValidatorFeedbackItem* item = nullptr;
  // The call fills the item, and the comma makes the loop test that item: null ends it.
  while (ValidatorNextResult(validator, &item), item) {
    const std::string finding = Describe(item);
    // The two are dropped only when all rules run. A test that asks for rule 260 alone still sees
    // it.
    if (scope.rule || (finding != "260?" && finding != "264?")) findings += (findings.empty() ? "" : ", ") + finding;
    ValidatorFeedbackItemRelease(item);
  }
  ValidatorRelease(validator);
  return findings;
}

}  // namespace test
