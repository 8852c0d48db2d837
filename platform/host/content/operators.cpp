/*
 * Translates the spelling of content operators into codes and back. Both directions rest on one
 * list: a hash table is built from it at compile time for FindOperator, while NameOf searches the
 * list itself. The build and the lookup must use the same hash and the same steps past taken
 * slots, or entries are no longer found.
 */
#include "platform/host/content/operators.h"

#include <array>

namespace host {
namespace {

// An entry with an empty name is a free slot in the table.
struct Entry {
  std::string_view name;
  Operator code = Operator::kUnknown;
};

// Order counts where spellings share a code: f stands before F, so NameOf gives f for kFill.
constexpr Entry kOperators[] = {
    {"q", Operator::kSave},
    {"Q", Operator::kRestore},
    {"cm", Operator::kMatrix},
    {"w", Operator::kLineWidth},
    {"J", Operator::kLineCap},
    {"j", Operator::kLineJoin},
    {"M", Operator::kMiterLimit},
    {"d", Operator::kDash},
    {"ri", Operator::kIntent},
    {"i", Operator::kFlatness},
    {"gs", Operator::kExternalState},
    {"CS", Operator::kStrokeSpace},
    {"cs", Operator::kFillSpace},
    {"SC", Operator::kStrokeColor},
    {"SCN", Operator::kStrokeColorN},
    {"sc", Operator::kFillColor},
    {"scn", Operator::kFillColorN},
    {"G", Operator::kStrokeGray},
    {"g", Operator::kFillGray},
    {"RG", Operator::kStrokeRgb},
    {"rg", Operator::kFillRgb},
    {"K", Operator::kStrokeCmyk},
    {"k", Operator::kFillCmyk},
    {"m", Operator::kMoveTo},
    {"l", Operator::kLineTo},
    {"c", Operator::kCurveTo},
    {"v", Operator::kCurveToV},
    {"y", Operator::kCurveToY},
    {"h", Operator::kClosePath},
    {"re", Operator::kRectangle},
    {"S", Operator::kStroke},
    {"s", Operator::kCloseStroke},
    {"f", Operator::kFill},
    {"F", Operator::kFill},
    {"f*", Operator::kFillEvenOdd},
    {"B", Operator::kFillStroke},
    {"B*", Operator::kFillStrokeEvenOdd},
    {"b", Operator::kCloseFillStroke},
    {"b*", Operator::kCloseFillStrokeEvenOdd},
    {"n", Operator::kEndPath},
    {"W", Operator::kClip},
    {"W*", Operator::kClipEvenOdd},
    {"BT", Operator::kBeginText},
    {"ET", Operator::kEndText},
    {"Tc", Operator::kCharSpace},
    {"Tw", Operator::kWordSpace},
    {"Tz", Operator::kHorizontalScale},
    {"TL", Operator::kLeading},
    {"Tf", Operator::kFont},
    {"Tr", Operator::kRenderMode},
    {"Ts", Operator::kRise},
    {"Td", Operator::kMoveText},
    {"TD", Operator::kMoveTextSetLeading},
    {"Tm", Operator::kTextMatrix},
    {"T*", Operator::kNextLine},
    {"Tj", Operator::kShow},
    {"TJ", Operator::kShowSpaced},
    {"'", Operator::kShowOnNextLine},
    {"\"", Operator::kShowOnNextLineSpaced},
    {"Do", Operator::kPaintObject},
    {"sh", Operator::kPaintShading},
    {"BI", Operator::kInlineImage},
    {"BMC", Operator::kBeginMark},
    {"BDC", Operator::kBeginMarkWithProperties},
    {"EMC", Operator::kEndMark},
    {"MP", Operator::kOther},
    {"DP", Operator::kOther},
    {"BX", Operator::kOther},
    {"EX", Operator::kOther},
    {"d0", Operator::kOther},
    {"d1", Operator::kOther},
};

// Must stay larger than the number of operators: both the build and the search for an unknown name
// stop only at a free slot.
constexpr size_t kSlots = 256;

constexpr size_t Slot(std::string_view name) {
  size_t hash = 0;
  // The cast keeps bytes above 127 positive, whether or not char is signed. For cm this gives 99 *
  // 37 + 109 = 3772, which is slot 188.
  for (const char letter : name) hash = hash * 37 + static_cast<unsigned char>(letter);
  return hash % kSlots;
}

constexpr std::array<Entry, kSlots> MakeTable() {
  std::array<Entry, kSlots> table{};
  for (const Entry& entry : kOperators) {
    // A taken slot sends the entry on to the next one, from the last back to the first. CS and sc
    // both hash to slot 2; CS comes first in the list, so sc goes to 3.
    size_t slot = Slot(entry.name);
    while (!table[slot].name.empty()) slot = (slot + 1) % kSlots;
    table[slot] = entry;
  }
  return table;
}

constexpr std::array<Entry, kSlots> kTable = MakeTable();

}  // namespace

Operator FindOperator(std::string_view name) {
  // No spelling in the list is longer than three characters; a longer one would need a higher
  // limit here.
  if (name.empty() || name.size() > 3) return Operator::kUnknown;
  // A free slot proves that the name is missing, since the build would have used it.
  for (size_t slot = Slot(name); !kTable[slot].name.empty(); slot = (slot + 1) % kSlots)
    if (kTable[slot].name == name) return kTable[slot].code;
  return Operator::kUnknown;
}

std::string_view NameOf(Operator code) {
  // Several spellings share kOther, so none of them can stand for it.
  if (code == Operator::kUnknown || code == Operator::kOther) return {};
  for (const Entry& entry : kOperators)
    if (entry.code == code) return entry.name;
  return {};
}

}  // namespace host
