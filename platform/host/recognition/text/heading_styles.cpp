#include "platform/host/recognition/text/heading_styles.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <ranges>

#include "platform/host/recognition/lines/captions.h"
#include "platform/host/recognition/lines/page_number.h"
#include "platform/host/recognition/text/heading_signs.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// How many times as large as running text a heading is that needs no white above it.
constexpr double kClearlyLarger = 1.1;

int DepthOf(const LineLabel& label) {
  if (label.kind == LineLabel::kSection) return label.depth;
  return label.kind == LineLabel::kNumber && label.depth == 1 ? 1 : 0;
}

std::u16string FirstWord(const std::u16string& text) { return text.substr(0, text.find(u' ')); }

/// Returns the last sign of the text. In a quote it stands before the closing mark.
char16_t LastSign(std::u16string_view text) {
  const size_t last = text.find_last_not_of(u"\"\u201C\u201D\u00AB\u00BB");
  return last == text.npos ? 0 : text[last];
}

int SizeInKey(double size) { return static_cast<int>(std::lround(-2 * size)); }

}  // namespace

HeadingStyles::Key HeadingStyles::KeyOf(const TextBlock& block) const {
  constexpr double kNotSmaller = 0.98;
  const TextLook& look = block.look;
  if (block.isNumberedTitle && look.isItalic) return {SizeInKey(look.size), true, Key::kItalics, true, true};
  // Numbered titles rank above bold words, unless the title of the document is no larger than running text.
  if (block.isNumberedTitle) return {SizeInKey(body_.size) - !isTitleSmall_, true, Key::kCapitals, true};
  const bool isOfBody = ((look.face == 0 || look.face == body_.face) && look.isInCapitals <= body_.isInCapitals) ||
                        look.size < kNotSmaller * body_.size || IsSetOff(look.size, look.isBold);
  return {SizeInKey(look.size), !block.isPageTitle, look.isBold ? Key::kBold : Key::kPlain, isOfBody,
          look.isItalic,        look.color};
}

const HeadingStyles::Use& HeadingStyles::UseOf(const Key& key) const {
  static const Use kNone;
  const auto use = uses_.find(key);
  return use == uses_.end() ? kNone : use->second;
}

bool HeadingStyles::CanBeHeading(const TextBlock& block) const {
  constexpr size_t kMostLines = 5;
  if (block.isNumberedTitle) return true;
  const size_t mostLetters = block.look.size >= HeadingLook::kMuchLarger * body_.size ? 300 : 200;
  constexpr std::u16string_view kEndOfHeading = u"?!:…？！：؟།";  // the last sign ends all texts in Tibetan
  if (block.isCode || block.isInMenu || block.IsInFormula() || block.isListed || block.isDate ||
      block.lines.size() > kMostLines || block.text.size() > mostLetters)
    return false;
  if (block.label.kind == LineLabel::kBullet || block.label.kind == LineLabel::kDash) return false;
  // The labels of fields and the answers to choose from may be larger than the small print.
  const LayoutLine& first = block.FirstLine();
  const bool isLabel =
      first.isAboveField && !block.look.isBold && block.look.size < HeadingLook::kMuchLarger * body_.size;
  const bool areHeadsOfBoxes = first.isAboveBox && first.IsRow();
  if (isLabel || areHeadsOfBoxes || (first.isChoice && first.isQuestion)) return false;
  const bool isNames = block.markedNames > 1 && block.text != largest_;
  if (!block.isPageTitle && (isNames || BelongsToObject(block.text))) return false;
  // Words in brackets are the name of a part of a figure, or what is left of a formula.
  if (block.text.starts_with(u'(') && block.text.ends_with(u')')) return false;
  if (IsLetterAlone(block) && !IsSetOff(block.look.size, block.look.isBold)) return false;
  if (IsLarge(block.look) && IsKeyFigure(block)) return false;
  if (EndsInSumOfMoney(block.text) || IsPriceBelowName(block) || IsDatedVersion(block.text)) return false;
  const char16_t end = LastSign(block.text);
  return HasLetter(block.text) &&
         (block.isPageTitle || !IsStop(end) || kEndOfHeading.find(end) != kEndOfHeading.npos || MayEndInStop(block));
}

bool HeadingStyles::MayEndInStop(const TextBlock& block) const {
  if (!EndsSentence(LastSign(block.text))) return false;
  if (block.text == largest_ && block.look.size >= HeadingLook::kMuchLarger * body_.size) return true;
  const bool isSection = block.label.kind == LineLabel::kSection && IsSetOff(block.look.size, block.look.isBold);
  return block.lines.size() == 1 && block.look.face != 0 && block.label.IsNumbering() &&
         (isSection || IsLarge(block.look));
}

bool HeadingStyles::IsSetOff(double size, bool isBold) const {
  constexpr double kNoSmallPrint = 0.81;  // 8 points beside 10 are small print
  return size >= kLarger * body_.size || (isBold && !body_.isBold && size >= kNoSmallPrint * body_.size);
}

void HeadingStyles::FindTitle(const std::vector<TextBlock>& blocks) {
  double size = 0;
  for (const TextBlock& block : blocks) {
    if (IsLetterAlone(block) || !HasLetter(block.text) || block.look.size < size) continue;
    const bool isTitle = block.look.size > size && !HasTextAbove(block.FirstLine(), block.pageLines, body_);
    largest_ = isTitle ? block.text : u"";
    size = block.look.size;
  }
  const TextBlock* largest = nullptr;
  for (const TextBlock& block : blocks)
    if (CanBeHeading(block) && !IsLetterAlone(block) && (!largest || block.look.size > largest->look.size))
      largest = &block;
  if (largest && largest->look.size >= HeadingLook::kMuchLarger * body_.size) title_ = largest->text;
}

bool HeadingStyles::AreIndexed() const {
  constexpr size_t kFewest = 3;
  std::u16string letters = letters_;
  letters.erase(std::ranges::unique(letters).begin(), letters.end());
  return letters.size() >= kFewest && std::ranges::is_sorted(letters);
}

void HeadingStyles::Add(const std::vector<TextBlock>& blocks, const std::vector<bool>& isAboveObject) {
  if (++pages_ == 1) FindTitle(blocks);
  buttons_.merge(FindButtons(blocks, isAboveObject));
  // A single date, beside the author, says nothing. Where several entries have one, they are text, however short.
  const bool areEntriesDated = std::ranges::count(blocks, true, &TextBlock::isDate) > 1;
  const auto isDate = [&](size_t place) { return place < blocks.size() && blocks[place].isDate; };
  for (size_t i = 0; i < blocks.size(); ++i) {
    const TextBlock& block = blocks[i];
    if (block.isNumberedTitle && !std::exchange(hasNumberedTitle_, true)) {
      const auto title = std::ranges::find(seen_, SeenText::kHeading, &SeenText::kind);
      isTitleSmall_ = title != seen_.end() && !IsLarge({.size = title->look.Size()});
    }
    const bool isCaption = !block.isPageTitle && BelongsToObject(block.text);
    const TextBlock* text = TextBelowBoth(i, blocks);
    // In a programme, the day stands beside what happens. It comes between two headings, but doesn't part them.
    const auto isPaired = [&](size_t place) { return place < blocks.size() && blocks[place].FirstLine().isPaired; };
    const bool isDay = isPaired(i) && isPaired(i + 1) && !StandsOut(KeyOf(block));
    if (areEntriesDated && (isDate(i) || isDate(i + 1))) seen_.push_back({SeenText::kText});
    if (!isCaption && !isDay) See(block, text && !StandsOut(KeyOf(*text)));
    if (isAboveObject[i]) seen_.push_back({SeenText::kText});
    // It belongs to the object, the menu or what it counts, whatever its look.
    if (isCaption || block.isInMenu || (IsLarge(block.look) && IsKeyFigure(block))) continue;
    const Key key = KeyOf(block);
    Use& use = uses_[key];
    if (IsLetterAlone(block)) letters_ += block.text;
    const int depth = DepthOf(block.label);
    if (!CanBeHeading(block)) {
      use.clauses += depth > 1;
      ++use.others;
      continue;
    }
    ++use.headings;
    use.equations += IsEquation(block.text);
    ++(HasSmallBeginning(block) ? use.small : use.faces[block.look.face]);
    if (!isAboveObject[i] && !block.isBehindObject && IsCaption(block.text))
      series_.emplace(key, FirstWord(block.text));
    if (block.label.IsNumbering()) numbers_.emplace_back(key, KindOfNumber(block), block.label.value);
    if (depth <= 1 && !StandsOut(key)) continue;
    // Only what follows tells a heading in the look of the text from an entry of the contents.
    const std::optional<bool> isApart =
        StandsOut(key) ? StandsApart(block, blocks) : i + 1 < blocks.size() && DepthOf(blocks[i + 1].label) == 0;
    if (isApart) ++(*isApart ? use.apart : use.close);
    if (depth == 0) continue;
    ++use.numbered;
    ++use.depths[depth];
  }
}

void HeadingStyles::See(const TextBlock& block, bool headsText) {
  const LayoutLine& first = block.FirstLine();
  if (block.text.size() == 1) return;  // the large initial of a text
  constexpr size_t kLongestNote = 60;
  constexpr size_t kLongestAddress = 300;
  if (CanBeHeading(block) && StandsOut(KeyOf(block)))
    seen_.push_back({SeenText::kHeading, KeyOf(block), block.text, pages_ == 1 && CanBeName(block),
                     block.markedNames > 0, false, headsText, BeginsAbstract(block.text)});
  else if (block.lines.size() > 1 || block.text.size() > kLongestNote || first.isQuestion || first.isAboveField ||
           (!block.text.empty() && block.text.back() == u'.'))
    seen_.push_back({.kind = SeenText::kText,
                     .isLong = block.text.size() > kLongestAddress,
                     .beginsAbstract = BeginsAbstract(block.text)});
  else if (HasLetter(block.text))
    seen_.push_back({SeenText::kNote});
}

/// Counts the headings of each look that have text below them. Names and addresses only have each other.
void HeadingStyles::CountWhatHeadsText() {
  constexpr Key kAboveAll = {.size = std::numeric_limits<int>::min()};
  constexpr Key kBelowAll = {.size = std::numeric_limits<int>::max()};
  Key highest = kAboveAll;  // of the headings before the next text
  for (const SeenText& seen : std::views::reverse(seen_)) {
    if (seen.kind != SeenText::kHeading) {
      highest = kBelowAll;
      continue;
    }
    Key rank = seen.look;
    rank.color = 0;  // colours have no rank
    if (seen.headsText || rank < highest) ++uses_[seen.look].withText;
    highest = std::min(highest, rank);
  }
  seen_.clear();
}

void HeadingStyles::Finish() {
  const FrontMatter front(body_.size, &seen_);
  names_ = front.Names();
  if (!front.Title().empty()) title_ = front.Title();
  for (const auto& [look, count] : front.Notes()) uses_[look].notes += count;
  CountWhatHeadsText();
  int headings = 0;
  int numbered = 0;
  std::map<int, int> depths;
  for (const auto& [key, use] : uses_) {
    if (key.Size() < kClearlyLarger * body_.size || use.others > use.headings) continue;
    headings += use.headings;
    numbered += use.numbered;
    for (const auto& [depth, count] : use.depths) depths[depth] += count;
  }
  leastDepth_ = depths.empty() ? 0 : depths.begin()->first;
  // One "1." may be anything.
  isNumbered_ = numbered >= 0.6 * headings && (numbered > 1 || leastDepth_ > 1);

  for (const auto& [key, use] : uses_) {
    if (!StandsOut(key) || use.equations == use.headings || !(use.IsForHeadings() || key.IsNumberedTitle())) continue;
    const bool isLarge = key.Size() >= kLarger * body_.size;
    if (!isLarge && use.small == use.headings && !use.CanBeginSmall(key.letters == Key::kPlain)) continue;
    const bool standsLikeText = key.isInText && key.letters == Key::kPlain;
    if (standsLikeText && key.Size() < kClearlyLarger * body_.size && !use.StandsApart()) continue;
    levels_[key] = 0;
  }
  if (!isNumbered_) FindDepths();
  int next = 1;
  firstLevel_ = 0;
  const Key* last = nullptr;
  for (auto& [key, level] : levels_) {
    // "1.1" and "1.2" have the same level even where each section has its own colour.
    const bool isAlike = last && last->DiffersInColor(key) && uses_.at(*last).NestsAs(uses_.at(key));
    level = isAlike ? levels_.at(*last) : next;
    next = std::max(next, level + std::max(1, static_cast<int>(depths_[key].size())));
    if (firstLevel_ == 0 && uses_.at(key).depths.contains(leastDepth_)) firstLevel_ = level;
    last = &key;
  }
  if (firstLevel_ == 0) firstLevel_ = next;
}

void HeadingStyles::FindDepths() {
  std::erase_if(numbers_, [this](const auto& number) { return !levels_.contains(std::get<Key>(number)); });
  for (const auto& [key, kind, value] : numbers_) nesting_.Add(kind, value);
  nesting_.Finish();
  for (const auto& [key, kind, value] : numbers_) depths_[key].insert(nesting_.DepthOf(kind));
}

bool HeadingStyles::IsOneOfSeries(const TextBlock& block) const {
  return LevelOf(block) > 0 && series_.contains({KeyOf(block), FirstWord(block.text)});
}

bool HeadingStyles::IsHeading(const TextBlock& block) const {
  if (!CanBeHeading(block) || block.isNote || names_.contains(block.text) || (IsLetterAlone(block) && !AreIndexed()))
    return false;
  // The questions of a form may look like its headings. A number may be filled in behind its title.
  const bool isTitle =
      block.look.size >= HeadingLook::kMuchLarger * body_.size || (block.look.isBold && block.text == largest_);
  if (!isTitle && (block.FirstLine().isQuestion || IsEquation(block.text))) return false;
  if (LeadsToPage(block.text)) return false;
  // The title of the document in small letters is its entry in a navigation.
  if (buttons_.contains(block.text) || (block.text == title_ && !IsLarge(block.look))) return false;
  if (block.isNumberedTitle) return true;
  const int depth = DepthOf(block.label);
  const Key key = KeyOf(block);
  if (!IsLarge(block.look) && HasSmallBeginning(block) && !UseOf(key).CanBeginSmall(key.letters == Key::kPlain) &&
      !(UseOf(key).StandsApart() && UseOf(key).IsUsual(block.look.face)))
    return false;
  // Lists of contents have the same numbers, so the look must be that of headings, too.
  if (isNumbered_ && depth >= std::max(leastDepth_, 2)) return StandsOut(key) || UseOf(key).HeadInLookOfText();
  if (!levels_.contains(key))
    return depth > 1 &&
           IsSetOff(block.look.size, block.look.isBold);  // mostly a look of other text, so it takes a section number
  if (block.isPageTitle || IsLarge(block.look) || !isNumbered_ || depth > 0) return true;
  // Beside numbered headings there may be others, but bold words in the text are none.
  return UseOf(key).StandsApart() && !BeginsSmall(block.text);
}

int HeadingStyles::LevelOf(const TextBlock& block) const {
  const bool isTitle = pages_ > 1 && !title_.empty() && block.text == title_ && IsLarge(block.look);
  if (!IsHeading(block)) return isTitle ? 1 : 0;
  const int depth = DepthOf(block.label);
  if (isNumbered_ && depth >= leastDepth_) return firstLevel_ + depth - leastDepth_;
  const Key key = KeyOf(block);
  const auto level = levels_.lower_bound(key);
  if (level == levels_.end()) return static_cast<int>(levels_.size()) + 1;
  const auto depths = depths_.find(key);
  if (depths == depths_.end() || !block.label.IsNumbering()) return level->second;
  const auto deeper = depths->second.lower_bound(nesting_.DepthOf(KindOfNumber(block)));
  return level->second + static_cast<int>(std::distance(depths->second.begin(), deeper));
}

}  // namespace host
