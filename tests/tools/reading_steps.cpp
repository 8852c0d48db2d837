// Prints what each step of recognition makes of a page, in the order of the page's way, and which `return` of a rule
// decided: its line, the functions that decided in it, and the code.
//
// reading_steps IN.pdf PAGE [WORDS]
//
// With WORDS, only what holds them, as the page paints them. L1 is a line, B1 a block. Functions of other sources are
// named, too, once these stand among the `rules` in tests/CMakeLists.txt.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/recognition/document/document_layout.h"
#include "platform/host/recognition/forms/field_descriptions.h"
#include "platform/host/recognition/forms/field_labels.h"
#include "platform/host/recognition/page/page_text.h"
#include "platform/host/recognition/tables/chunks/table_texts.h"
#include "platform/host/recognition/tables/drawn/grid_table.h"
#include "platform/host/recognition/tables/signs/text_table.h"
#include "platform/host/text_page/placed_texts.h"
#include "platform/text/text.h"
#include "tests/tools/noted_returns.h"
#include "tests/tools/open.h"

namespace host {

namespace {

/// Where a table was looked for.
struct TriedTable {
  FloatRect box;
  const char* result;
  std::string why;
};
std::vector<TriedTable> triedTables;

}  // namespace

// The finder of tables asks the first of each two, and that the rules: see `noted_returns.h`.
std::optional<FoundTable> JudgeTextTable(TableArea area, const TableRules& rules);
std::optional<FoundTable> BuildTextTable(TableArea area, const TableRules& rules) {
  const FloatRect box = area.box;
  std::optional<FoundTable> table;
  const std::vector<NotedReturn> returns = ReturnsOf([&] { table = JudgeTextTable(std::move(area), rules); });
  triedTables.push_back({box, table ? "table" : "no table", Describe(returns, returns.size() - 1)});
  return table;
}
GridTable JudgeGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts);
GridTable BuildGridTable(const PagePieces& page, const TableRules& rules, const RuleNet& net,
                         const std::vector<int>& texts) {
  static constexpr const char* kKinds[] = {"no drawn table", "table", "a drawing"};
  GridTable grid;
  const std::vector<NotedReturn> returns = ReturnsOf([&] { grid = JudgeGridTable(page, rules, net, texts); });
  triedTables.push_back({net.box, kKinds[grid.kind], Describe(returns, returns.size() - 1)});
  return grid;
}

namespace {

std::string Quoted(std::u16string_view text) {
  constexpr size_t kMost = 50;
  return '"' + text::ToUtf8(text.substr(0, kMost)) + (text.size() > kMost ? "..." : "") + '"';
}

std::string PlaceOf(const FloatRect& box) {
  char place[64];
  std::snprintf(place, sizeof place, "%.0f,%.0f to %.0f,%.0f", box.left, box.bottom, box.right, box.top);
  return place;
}

using Trait = std::pair<bool, const char*>;
std::string NamesOf(std::initializer_list<Trait> traits) {
  std::string names;
  for (const auto& [isSo, name] : traits)
    if (isSo) names += std::string(" ") + name;
  return names;
}

std::string TraitsOf(const LayoutLine& line) {
  static constexpr const char* kLabels[] = {"", "kBullet", "kDash", "kNumber", "kSection"};
  return NamesOf({{line.look.isBold, "bold"},
                  {line.look.isItalic, "italic"},
                  {line.look.isFixed, "fixed"},
                  {line.label.kind != LineLabel::kNone, kLabels[line.label.kind]},
                  {line.isFormula, "isFormula"},
                  {line.isMarked, "isMarked"},
                  {line.isPaired, "isPaired"},
                  {line.isFramed, "isFramed"},
                  {line.isChoice, "isChoice"},
                  {line.IsRow(), "IsRow"}});
}

std::string TraitsOf(const TextBlock& block) {
  return NamesOf({{block.isCode, "isCode"},
                  {block.isNote, "isNote"},
                  {block.isDate, "isDate"},
                  {block.isSmallPrint, "isSmallPrint"},
                  {block.isBehindObject, "isBehindObject"},
                  {block.isAside, "isAside"},
                  {block.isPageTitle, "isPageTitle"},
                  {block.isNumberedTitle, "isNumberedTitle"},
                  {block.IsInFormula(), "IsInFormula"},
                  {block.isListed, "isListed"}});
}

/// Why it isn't among the running text.
std::string ReasonsOf(const TextPiece& piece) {
  return NamesOf({{piece.hiddenBy, "hiddenBy"},
                  {piece.ground, "ground"},
                  {piece.isCovered, "isCovered"},
                  {piece.isClippedAway, "isClippedAway"},
                  {piece.isArtifact, "isArtifact"},
                  {piece.isUnread, "isUnread"},
                  {piece.isPoints, "isPoints"},
                  {piece.turn != 0, "turn"},
                  {piece.aslant != 0, "aslant"}});
}

const char* NameOf(Region::Type type) {
  static constexpr const char* kNames[] = {"Document",      "Paragraph", "Heading",  "Caption",    "Note",
                                           "List",          "ListItem",  "Label",    "ListBody",   "TableOfContents",
                                           "ContentsEntry", "Table",     "TableRow", "HeaderCell", "DataCell",
                                           "Figure",        "Span",      "Link",     "Field",      "Annotation",
                                           "Artifact"};
  return kNames[type];
}

}  // namespace

class ReadingSteps {
 public:
  ReadingSteps(QPD_Document* document, int index, const std::u16string& words)
      : document_(document), index_(index), layout_(document), page_(Read(index)) {
    FindWanted(words);
    for (int i = 0; i < std::ssize(page_.pieces.texts); ++i) textsOf_[page_.pieces.texts[i].object].push_back(i);
    for (const LayoutLine& line : page_.lines) numbers_.emplace(line.pieces.front(), numbers_.size() + 1);
  }

  void Print() {
    PrintPieces();
    PrintTables();
    PrintLines();
    PrintOrder();
    PrintStages();
    std::puts("regions");
    for (const Region& region : layout_.Page(index_).kids) PrintRegion(region, "");
    PrintFields();
  }

 private:
  PageText Read(int index) {
    triedTables.clear();
    const KnownText known = {layout_.measures_, layout_.titles_, layout_.feet_, index};
    std::optional<PageText> page;
    returns_ = ReturnsOf([&] { page.emplace(document_, document_->Page(index), &known); });
    layout_.GoOnWithTables(layout_.neighbours_[index], &*page);
    return std::move(*page);
  }
  static DocumentLayout::TextInWork BeginWork(int index, const PageText& page) {
    return {page.Frame(index), page.lines, page.Objects(), page.frames, page.isRightToLeft, !page.ranks.empty()};
  }

  void FindWanted(std::u16string words) {
    std::erase(words, u' ');
    isAll_ = words.empty();
    std::u16string all;
    std::vector<int> texts;
    for (int i = 0; i < std::ssize(page_.pieces.texts); ++i)
      for (const char16_t unit : page_.pieces.texts[i].text)
        if (unit != u' ') {
          all += unit;
          texts.push_back(i);
        }
    for (size_t at = isAll_ ? all.npos : all.find(words); at != all.npos; at = all.find(words, at + 1))
      wanted_.insert(texts.begin() + at, texts.begin() + at + words.size());
    if (!isAll_ && wanted_.empty()) std::puts("The page paints no such words one behind the other.");
  }
  bool IsWanted(const std::vector<int>& texts) const {
    return isAll_ || std::ranges::any_of(texts, [this](int text) { return wanted_.contains(text); });
  }
  bool IsWanted(const FloatRect& box) const {
    return isAll_ || std::ranges::any_of(wanted_, [&](int text) { return Holds(box, page_.pieces.texts[text]); });
  }
  std::u16string TextOf(const std::vector<int>& texts) const {
    std::u16string all;
    for (const int text : texts) all += (all.empty() ? u"" : u" ") + page_.pieces.texts[text].text;
    return all;
  }
  int NumberOf(const LayoutLine& line) const { return numbers_.at(line.pieces.front()); }

  /// What a rule said that is asked about the whole page.
  void PrintReturnsOf(std::string_view function) const {
    std::set<std::string> printed;
    for (size_t i = 0; i < returns_.size(); ++i)
      if (returns_[i].function == function && printed.insert(Describe(returns_, i)).second)
        std::printf("  %s  %s\n", returns_[i].function, Describe(returns_, i).c_str());
  }

  void PrintPieces() const {
    const std::vector<TextPiece>& texts = page_.pieces.texts;
    std::printf("pieces: %zu, and %zu copies; running text has %.3g pt\n", texts.size(), page_.pieces.copies.size(),
                layout_.measures_.Body().size);
    PrintReturnsOf("CountsLines");
    for (int i = 0, end = 0; i < std::ssize(texts); i = end) {
      const std::string reasons = ReasonsOf(texts[i]);
      std::vector<int> alike;
      for (end = i; end < std::ssize(texts) && ReasonsOf(texts[end]) == reasons; ++end) alike.push_back(end);
      if (!reasons.empty() && IsWanted(alike)) std::printf(" %s  %s\n", reasons.c_str(), Quoted(TextOf(alike)).c_str());
    }
  }

  void PrintTables() const {
    std::puts("contents, tables, figures");
    for (const FoundContents& contents : page_.contents)
      if (IsWanted(contents.box))
        std::printf("  contents  %s  %zu entries\n", PlaceOf(contents.box).c_str(), contents.entries.size());
    for (const TriedTable& tried : triedTables)
      if (IsWanted(tried.box))
        std::printf("  %s  %s  %s\n", tried.result, PlaceOf(tried.box).c_str(), tried.why.c_str());
    for (const FoundTable& table : page_.tables) {
      if (!IsWanted(table.box)) continue;
      std::printf("  in the end  %s  %d rows, %d columns, doubt %d\n", PlaceOf(table.box).c_str(), table.rows,
                  table.columns, table.doubt);
      for (int row = 0; row < table.rows; ++row) PrintRow(table, row);
    }
    for (const FoundFigure& figure : page_.figures)
      if (isAll_ || IsWanted(figure.texts))
        std::printf("  figure  %s  %zu parts  %s\n", PlaceOf(figure.box).c_str(), figure.parts.size(),
                    Quoted(TextOf(figure.texts)).c_str());
  }
  void PrintRow(const FoundTable& table, int row) const {
    constexpr size_t kMost = 15;
    std::string line;
    bool isWanted = false;
    for (const FoundCell& cell : table.cells) {
      if (cell.row != row) continue;
      line += (line.empty() ? "" : " | ") + std::string(cell.isHeader ? "*" : "") +
              text::ToUtf8(TextOf(cell.texts).substr(0, kMost));
      isWanted |= IsWanted(cell.texts);
    }
    if (isWanted) std::printf("    %s\n", line.c_str());
  }

  void PrintLines() const {
    std::puts("lines");
    PrintReturnsOf("AreNotes");
    for (const LayoutLine& line : page_.lines)
      if (IsWanted(line.pieces))
        std::printf("  L%d  %.0f,%.0f to %.0f  %.3g pt%s  %s\n", NumberOf(line), line.start, line.baseline, line.end,
                    line.look.size, TraitsOf(line).c_str(), Quoted(line.text).c_str());
  }

  void PrintOrder() const {
    std::printf("order: %s\n", page_.ranks.empty() ? "as painted, but for columns/" : "searched for by order/");
    std::map<const QPD_PageObject*, size_t> painted;
    const PlacedTexts texts(*PageContent(document_, document_->Page(index_)));
    for (const PlacedText& text : texts.All()) painted.emplace(text.object, painted.size());
    const auto placeOf = [&](const LayoutLine& line) {
      const TextPiece& piece = page_.pieces.texts[line.pieces.front()];
      return std::pair(painted[piece.object], piece.first);
    };
    for (size_t i = 1; i < page_.lines.size(); ++i) {
      const LayoutLine& last = page_.lines[i - 1];
      const LayoutLine& next = page_.lines[i];
      if (placeOf(next) < placeOf(last) && (IsWanted(last.pieces) || IsWanted(next.pieces)))
        std::printf("  L%zu was painted before L%zu\n", i + 1, i);
    }
  }

  void PrintStages() {
    DocumentLayout::TextInWork text = BeginWork(index_, page_);
    std::puts("margins");
    for (const DocumentLayout::Stage& stage : DocumentLayout::kStages) {
      const DocumentLayout::TextInWork before = text;
      if (stage.apply == &DocumentLayout::TakeMargins) PrintTitles(text);
      const std::vector<NotedReturn> returns = ReturnsOf([&] { (layout_.*stage.apply)(&text); });
      PrintMargins(before, text);
      if (before.blocks.size() != text.blocks.size()) {
        PrintBlocks(text, returns);
        continue;
      }
      for (size_t i = 0; i < text.blocks.size(); ++i)
        if (const std::string traits = TraitsOf(text.blocks[i]);
            traits != TraitsOf(before.blocks[i]) && IsWanted(text.lines[text.blocks[i].lines.front()].pieces))
          std::printf("  B%zu%s\n", i + 1, traits.c_str());
    }
    const std::vector<bool> isItem = FindItems(text.blocks, layout_.neighbours_[index_].nextNumber);
    for (size_t i = 0; i < text.blocks.size(); ++i)
      if (!isItem[i] && text.blocks[i].label.kind != LineLabel::kNone &&
          IsWanted(text.lines[text.blocks[i].lines.front()].pieces))
        std::printf("  B%zu is no item for FindItems\n", i + 1);
    blocks_ = std::move(text.blocks);
    for (size_t i = 0; i < blocks_.size(); ++i)
      for (const int line : blocks_[i].lines)
        for (const int piece : text.lines[line].pieces) blockOf_[piece] = i;
    lines_ = std::move(text.lines);
  }
  /// Of the lines that may be running titles, the outermost first, what was said.
  void PrintTitles(const DocumentLayout::TextInWork& text) const {
    using Edge = RunningTitles::Edge;
    for (const Edge edge : {Edge::kTop, Edge::kBottom}) {
      std::vector<LayoutLine> inwards = text.lines;
      std::ranges::stable_sort(
          inwards, {}, [&](const LayoutLine& line) { return RunningTitles::DistanceFrom(edge, line, text.frame); });
      std::vector<bool> isTitle(text.lines.size());
      const auto find = [&] { layout_.titles_.Find(edge, text.frame, text.lines, &isTitle); };
      const std::vector<NotedReturn> returns = ReturnsOf(find);
      size_t line = 0;
      bool isNear = isAll_;
      for (size_t i = 0; i < returns.size(); ++i) {
        const std::string_view function = returns[i].function;
        if (line < inwards.size()) isNear |= IsWanted(inwards[line].pieces);
        if (function == "CanBeTitle" && IsWanted(inwards[line++].pieces))
          std::printf("  L%d  %s\n", NumberOf(inwards[line - 1]), Describe(returns, i).c_str());
        if (function == "Find" && isNear)
          std::printf("  none behind these at the %s  %s\n", edge == Edge::kTop ? "top" : "bottom",
                      Describe(returns, i).c_str());
      }
    }
  }
  void PrintMargins(const DocumentLayout::TextInWork& before, const DocumentLayout::TextInWork& now) const {
    const auto print = [this](const LayoutLine& line, const char* what) {
      if (IsWanted(line.pieces)) std::printf("  L%d  %s  %s\n", NumberOf(line), what, Quoted(line.text).c_str());
    };
    std::vector<LayoutLine> lines = before.lines;
    std::set<int> sheet;
    for (const LayoutLine& line : layout_.sheet_.Take(&lines)) sheet.insert(NumberOf(line));
    for (size_t i = before.margins.size(); i < now.margins.size(); ++i)
      print(now.margins[i], sheet.contains(NumberOf(now.margins[i])) ? "part of the sheet" : "running title");
    for (size_t i = before.foot.size(); i < now.foot.size(); ++i) print(now.foot[i], "foot of the page");
  }
  void PrintBlocks(const DocumentLayout::TextInWork& text, const std::vector<NotedReturn>& returns) const {
    std::puts("blocks");
    std::vector<std::string> why = {""};
    for (size_t i = 0; i < returns.size(); ++i)
      if (returns[i].function == std::string_view("BeginsBlock")) why.push_back(Describe(returns, i));
    std::vector<size_t> blockOf(text.lines.size());
    for (size_t i = 0; i < text.blocks.size(); ++i)
      for (const int line : text.blocks[i].lines) blockOf[line] = i;
    for (size_t i = 0; i < text.lines.size(); ++i) {
      const TextBlock& block = text.blocks[blockOf[i]];
      const bool isFirst = block.lines.front() == static_cast<int>(i);
      if (isAll_ ? !isFirst : !IsWanted(text.lines[i].pieces) && (i == 0 || !IsWanted(text.lines[i - 1].pieces)))
        continue;
      std::printf("  L%d  %s B%zu%s  %s\n", NumberOf(text.lines[i]), isFirst ? "begins" : "goes on in", blockOf[i] + 1,
                  isFirst ? TraitsOf(block).c_str() : "", why[i].c_str());
    }
  }

  /// A line for each region that holds text itself, with those around it. Without words, tables are told above.
  void PrintRegion(const Region& region, const std::string& around) {
    const auto isPartOfText = [](const Region& kid) {
      return kid.type == Region::kSpan || kid.type == Region::kLink || kid.type == Region::kField;
    };
    const std::vector<int> texts = TextsOf(region);
    if (region.type == Region::kLabel || !IsWanted(texts)) return;
    std::string path = around + ' ' + NameOf(region.type);
    if (region.type == Region::kHeading) path += std::to_string(region.level);
    if (std::ranges::none_of(region.kids, isPartOfText) && !(isAll_ && region.type == Region::kTable)) {
      for (const Region& kid : region.kids) PrintRegion(kid, path);
      return;
    }
    const auto block = texts.empty() ? blockOf_.end() : blockOf_.find(texts.front());
    if (block != blockOf_.end()) path += " B" + std::to_string(block->second + 1);
    std::printf(" %s  %s\n", path.c_str(), Quoted(TextOf(texts)).c_str());
    if (block != blockOf_.end() && !isAll_) PrintHeading(blocks_[block->second]);
  }
  void PrintHeading(const TextBlock& block) {
    const std::vector<NotedReturn> returns = ReturnsOf([&] { layout_.headings_.LevelOf(block); });
    for (size_t i = 0; i < returns.size(); ++i)
      if (returns[i].function == std::string_view("IsHeading"))
        std::printf("    a heading?  %s\n", Describe(returns, i).c_str());
    const HeadingStyles::Use& use = layout_.headings_.UseOf(layout_.headings_.KeyOf(block));
    std::printf("    of its look  headings %d, withText %d, others %d, notes %d, apart %d, close %d\n", use.headings,
                use.withText, use.others, use.notes, use.apart, use.close);
    if (layout_.headings_.CanBeHeading(block)) PrintAlike(block);
  }
  /// What else in the document may be headings of this look.
  void PrintAlike(const TextBlock& block) {
    int left = 5;
    for (int i = 0; i < document_->PageCount(); ++i) {
      DocumentLayout::TextInWork text = BeginWork(i, Read(i));
      for (const DocumentLayout::Stage& stage : DocumentLayout::kStages) (layout_.*stage.apply)(&text);
      for (const TextBlock& other : text.blocks) {
        if (other.text == block.text || !layout_.headings_.CanBeHeading(other) ||
            layout_.headings_.KeyOf(other) != layout_.headings_.KeyOf(block))
          continue;
        std::printf("      page %d  %s\n", i + 1, Quoted(other.text).c_str());
        if (--left == 0) return;
      }
    }
  }
  /// What each field is called in a document for PDF/UA, the word of its label that stands nearest, and why.
  void PrintFields() const {
    const PageText page(document_, document_->Page(index_), nullptr);
    if (!IsFilledIn(page)) return;
    std::puts("fields");
    const auto names = DescribeFields(page, [](const QPD_Dictionary&) { return FloatRect(); });
    const FormLayout form(page, 0);
    const LabelFinder finder(page, form);
    for (const AnnotationPiece& field : page.pieces.annotations) {
      if (field.kind != AnnotationPiece::kField || IsEmpty(field.box)) continue;
      std::optional<FieldPlace> place;
      const std::vector<NotedReturn> returns = ReturnsOf([&] { place = finder.PlaceOf(field); });
      if (!isAll_ && !(place && wanted_.contains(place->text))) continue;
      const auto name = names.find(field.dictionary);
      std::printf("  %s  %s\n", PlaceOf(field.box).c_str(), name == names.end() ? "-" : Quoted(name->second).c_str());
      for (size_t i = 0; i < returns.size(); ++i)
        if (returns[i].function == std::string_view("PlaceAmong"))
          std::printf("    %s  %s\n", place ? Quoted(page.pieces.texts[place->text].text).c_str() : "no label",
                      Describe(returns, i).c_str());
    }
  }

  std::vector<int> TextsOf(const Region& region) const {
    std::vector<int> texts;
    for (const RegionContent& content : region.content)
      if (const auto own = textsOf_.find(content.object); own != textsOf_.end())
        std::ranges::copy_if(own->second, std::back_inserter(texts), [&](int text) {
          const int first = page_.pieces.texts[text].first;
          return first >= content.first && first < content.first + content.count;
        });
    for (const Region& kid : region.kids) std::ranges::copy(TextsOf(kid), std::back_inserter(texts));
    return texts;
  }

  QPD_Document* document_;
  int index_;
  const DocumentLayout layout_;
  /// What the rules said while the page was read.
  std::vector<NotedReturn> returns_;
  const PageText page_;
  std::map<const QPD_PageObject*, std::vector<int>> textsOf_;
  bool isAll_ = true;
  /// The texts of the words.
  std::set<int> wanted_;
  /// Of the lines, by their first texts.
  std::map<int, int> numbers_;
  std::vector<TextBlock> blocks_;
  /// The lines of the blocks, which only refer to them.
  std::vector<LayoutLine> lines_;
  /// By text.
  std::map<int, size_t> blockOf_;
};

}  // namespace host

int main(int count, char** arguments) {
  if (count != 3 && count != 4) {
    std::fputs("Usage: reading_steps IN.pdf PAGE [WORDS]\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  const int page = std::atoi(arguments[2]);
  if (page < 1 || page > document->PageCount()) {
    std::fprintf(stderr, "the file has %d pages\n", document->PageCount());
    return 1;
  }
  host::ReadingSteps(document.get(), page - 1, text::FromUtf8(count == 4 ? arguments[3] : "")).Print();
}
