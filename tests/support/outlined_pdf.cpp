/*
 * Turns an outline into a tagged file in a single pass. `ReadKid` and `ReadElement` call each
 * other along the nesting, and each word or annotation adds at once to its page, to the objects
 * and to the parent tree. Numbers are reserved with empty objects that are filled in later, since
 * kids and parents name each other. `Write` starts that pass and then fills in the pages and the
 * first three objects. `ToOutline` goes the other way, and the functions for points and lines
 * repeat the layout from the same constants.
 */
#include "tests/support/outlined_pdf.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <utility>
#include <vector>

#include "tests/support/files.h"

namespace test {

namespace {

constexpr int kLeft = 10;
constexpr int kFirstLine = 180;
constexpr int kLineHeight = 14;
constexpr int kColumnWidth = 45;

// The blank at the end lets references be strung together.
std::string Reference(size_t number) { return std::to_string(number) + " 0 R "; }

// Good for one `Write`: the reading position and the objects only move forward.
class OutlineReader {
 public:
  // The added "Document" gives the text a single root. A page must exist before the first word is
  // read, as words go to the last one.
  explicit OutlineReader(const std::string& outline) : text_("Document(" + outline + ")") { AddPage(); }

  std::string Write(const std::string& more, const std::string& drawing) {
    // Must come first: reading fills the pages, roles and parents that the rest writes out.
    const std::string top = ReadKid(kRoot, "");
    std::string kids, parents;
    for (size_t i = 0; i < pages_.size(); ++i) {
      const Page& page = pages_[i];
      const std::string content = Reference(Add(Stream(drawing + page.content)));
      objects_[page.number - 1] = "<< /Type /Page /Parent 2 0 R /Contents " + content + "/StructParents " +
                                  std::to_string(i) + " /Annots [" + page.annotations + "] >>";
      kids += Reference(page.number);
      parents += std::to_string(i) + " [" + page.parents + "] ";
    }
    objects_[0] = "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 3 0 R /MarkInfo << /Marked true >> >>";
    objects_[1] = "<< /Type /Pages /Count " + std::to_string(pages_.size()) + " /Kids [" + kids +
                  "] /MediaBox [0 0 200 200] /Resources << /Font << /F << /Type /Font /Subtype /Type1 /BaseFont "
                  "/Helvetica /Encoding /WinAnsiEncoding >> >> >> " +
                  more + " >>";
    std::string roles;
    for (const auto& [type, standard] : roles_) roles += "/" + type + " /" + standard + " ";
    // Keys of a number tree must ascend. Pages count from 0 and annotations from above 1000, so
    // the pages' entries go first; this holds for up to 1000 pages.
    objects_[2] = "<< /Type /StructTreeRoot /K " + top + "/ParentTree << /Nums [" + parents + annotationParents_ +
                  "] >> /RoleMap << " + roles + ">> >>";
    return Pdf(objects_);
  }

 private:
  // The catalog, the page tree and the structure root have the numbers 1 to 3; `objects_` starts
  // with as many empty places.
  static constexpr size_t kRoot = 3;
  struct Page {
    size_t number;
    std::string content, parents, annotations;
    int mcids = 0;
  };

  // Returns the object's number, which is its index plus 1.
  size_t Add(const std::string& object) {
    objects_.push_back(object);
    return objects_.size();
  }
  void AddPage() {
    pages_.push_back({Add(""), "", "", ""});
    line_ = 0;
  }
  // Stops at the end character without consuming it. One must still follow.
  std::string ReadUntil(const char* ends) {
    const size_t start = std::exchange(at_, text_.find_first_of(ends, at_));
    return text_.substr(start, at_ - start);
  }

  // Returns the entry for the parent's "/K", which is empty for the end of a page.
  std::string ReadKid(size_t parent, const std::string& parentType) {
    const std::string word = ReadUntil(" (){");
    if (text_[at_] == '(' || text_[at_] == '{') return ReadElement(parent, word);
    if (word == "|") return AddPage(), "";
    const int x = kLeft + kColumnWidth * std::max(column_, 0), y = kFirstLine - kLineHeight * line_;
    return word[0] == '@' ? AddAnnotation(parent, word.substr(1), x, y) : AddWord(parent, parentType, word, x, y);
  }

  std::string ReadElement(size_t parent, const std::string& name) {
    // Reserved before the kids are read, because they write this number as their parent.
    const size_t number = Add("");
    const size_t ownEnd = name.find('=');
    // Without "=" `ownEnd` is npos, and adding 1 wraps to 0, so both names are the whole text.
    // "Grid=Table" gives "Grid" and "Table".
    const std::string type = name.substr(0, ownEnd), standard = name.substr(ownEnd + 1);
    if (ownEnd != name.npos) roles_[type] = standard;
    std::string entries, kids;
    // Only "}" ends the entries, so they may contain parentheses. Afterwards `at_` is at the "(".
    if (text_[at_] == '{') entries = ReadUntil("}").substr(1), ++at_;
    if (standard == "TR") column_ = 0;
    // Skips one blank between kids; a second would be read as an empty word with an MCID and a
    // line of its own.
    for (++at_; text_[at_] != ')'; at_ += text_[at_] == ' ') {
      kids += ReadKid(number, type);
      column_ += standard == "TR";
    }
    ++at_;
    // The cells shared one line, so it advances only here, at the end of the row.
    if (standard == "TR") column_ = -1, ++line_;
    objects_[number - 1] = "<< /S /" + type + " /P " + Reference(parent) + "/K [" + kids + "] " + entries + " >>";
    return Reference(number);
  }

  std::string AddWord(size_t parent, const std::string& tag, const std::string& word, int x, int y) {
    Page& page = pages_.back();
    const std::string mcid = std::to_string(page.mcids++);
    const std::string start = "/" + tag + " <</MCID " + mcid + ">> BDC ";
    const std::string place = std::to_string(x) + " " + std::to_string(y);
    // The ground goes to the very front, so that it covers no text. Its MCID still follows the
    // order of the outline.
    if (word == "#")
      page.content.insert(0, start + "q 0.9 g " + place + " 180 10 re f Q EMC\n");
    else
      page.content += start + "BT /F 10 Tf " + place + " Td (" + (word == "_" ? " " : word) + ") Tj ET EMC\n";
    // One entry for each MCID, in the same order: the parent tree finds the element by that index.
    page.parents += Reference(parent);
    line_ += column_ < 0;
    return "<< /Type /MCR /Pg " + Reference(page.number) + "/MCID " + mcid + " >> ";
  }

  std::string AddAnnotation(size_t parent, const std::string& subtype, int x, int y) {
    // Taken before the annotation is added. As each one adds an object, the keys are unique and
    // ascend.
    const std::string key = std::to_string(1000 + objects_.size());
    std::ostringstream annotation;
    annotation << "<< /Type /Annot /Subtype /" << subtype << " /Border [0 0 0] /StructParent " << key << " /Rect [" << x
               << " " << y << " " << x + 30 << " " << y + 8 << "] >>";
    const std::string reference = Reference(Add(annotation.str()));
    pages_.back().annotations += reference;
    annotationParents_ += key + " " + Reference(parent);
    return "<< /Type /OBJR /Pg " + Reference(pages_.back().number) + "/Obj " + reference + ">> ";
  }

  const std::string text_;
  size_t at_ = 0;
  std::vector<std::string> objects_ = std::vector<std::string>(kRoot);
  std::vector<Page> pages_;
  std::string annotationParents_;
  std::map<std::string, std::string> roles_;
  int line_ = 0;
  /// -1 outside of rows.
  int column_ = -1;
};

}  // namespace

std::string OutlinedPdf(const std::string& outline, const std::string& more, const std::string& drawing) {
  return OutlineReader(outline).Write(more, drawing);
}

FloatPoint GetOutlinePoint(int line, int column) {
  return {static_cast<float>(kLeft + kColumnWidth * column + 2),
          static_cast<float>(kFirstLine - kLineHeight * line + 2)};
}

FloatRect GetOutlineLines(int first, int last) {
  return {0, GetOutlinePoint(last).y - 5, 200, GetOutlinePoint(first).y + 9};
}

// The depth comes from the indentation, two blanks for each level.
std::string ToOutline(const std::string& structText) {
  std::string outline;
  size_t open = 0;
  std::istringstream lines(structText);
  for (std::string line; std::getline(lines, line);) {
    const size_t start = line.find_first_not_of(' ');
    if (start == std::string::npos || line[start] == '/' || line.starts_with("Syntax ")) continue;
    // Closes what is deeper than this line: with three open and an indentation of two blanks, two
    // are closed.
    for (; open > start / 2; --open) outline += ')';
    if (!outline.empty() && outline.back() != '(') outline += ' ';
    if (line[start] == '"') {
      // Drops the quotes; the closing one must be the last character of the line.
      const std::string text = line.substr(start + 1, line.size() - start - 2);
      outline += text == " " ? "_" : text;
    } else if (const std::string type = line.substr(start, line.find_first_of(" :", start) - start); type == "Object") {
      outline += '@';
    } else {
      outline += type + "(";
      ++open;
    }
  }
  outline += std::string(open, ')');
  // Takes off the outer "Document(" and its last parenthesis, so that the result compares with
  // what `OutlinedPdf` was given.
  const std::string top = "Document(";
  return outline.starts_with(top) ? outline.substr(top.size(), outline.size() - top.size() - 1) : outline;
}

}  // namespace test
