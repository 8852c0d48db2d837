/*
 * Gives each object of a list its new marks, so that neighbours which belong to the same place
 * share one sequence. Announce first records where each old replacement text is used. Next then
 * walks the objects in order: KeptOf splits the old marks into those around and those inside the
 * new sequence, and the open sequence goes on or another one begins. Items are compared by
 * identity, so KeptItem must give the same new item for the same old one.
 */
#include "platform/host/tagging/sequence_maker.h"

#include <algorithm>
#include <utility>

#include "platform/host/pdf/object.h"

namespace host {
namespace {

constexpr char kArtifactTag[] = "Artifact";
constexpr char kLayerTag[] = "OC";
/// The tag of strings that show their characters from the last to the first.
constexpr char kReversedTag[] = "ReversedChars";

// AsOrnament writes a "Type" as well, so its artifacts count as named and later pass through Next
// with their marks.
bool IsNamed(const QPD_ContentMarkItem& artifact) {
  const QPD_Dictionary* properties = artifact.Properties();
  return properties && properties->Has("Type");
}

bool SaysHowItIsRead(const MarkItems& marks) {
  return std::ranges::any_of(marks,
                             [](const MarkItem& item) { return item->tag == kReversedTag || item->ReplacesText(); });
}

/// The mark for the texts and the language of an old sequence, without its place in the structure. Null when it has
/// none.
MarkItem WithoutMcid(const QPD_ContentMarkItem& item) {
  const QPD_Dictionary* properties = item.Properties();
  QPD_Dictionary* rest = NewDictionary();
  for (const char* key : {"ActualText", "Alt", "E", "Lang"})
    if (QPD_Object* value = properties->Get(key)) rest->Set(key, value->Clone());
  MarkItem span;
  if (rest->Count()) {
    span = std::make_shared<QPD_ContentMarkItem>("Span");
    span->SetProperties(rest);
  }
  // The dictionary was made here, so it is released here, whether or not a span was made from it.
  Release(rest);
  return span;
}

}  // namespace

MarkList SequenceMaker::AsOrnament(const MarkList& old) {
  auto ornament = std::make_shared<QPD_ContentMarkItem>(kArtifactTag);
  QPD_Dictionary* properties = NewDictionary();
  properties->Set("Type", NewName("Layout"));
  ornament->SetProperties(properties);
  Release(properties);
  // Works on a copy, since several objects can share one list of marks. The artifact goes to the
  // front, which makes it the outermost mark.
  auto marks = std::make_shared<MarkItems>(old ? *old : MarkItems());
  marks->insert(marks->begin(), std::move(ornament));
  return marks;
}

bool SequenceMaker::IsNamedArtifact(const MarkList& marks) {
  return marks &&
         std::ranges::any_of(*marks, [](const MarkItem& item) { return item->tag == kArtifactTag && IsNamed(*item); });
}

void SequenceMaker::Reserve(const MarkList& marks) {
  // Marks with the numbers 4 and 9 raise the counter to 10. An item without a number has -1 and
  // changes nothing.
  for (const MarkItem& item : marks ? *marks : MarkItems())
    if (item->Mcid() < kMaxMcid) nextMcid_ = std::max(nextMcid_, item->Mcid() + 1);
}

// Skips numbers that the tree knows for this list: if it uses 0 and 1, the first call gives 2.
// Counting on afterwards keeps a number from being given twice.
int SequenceMaker::NewMcid() {
  while (tree_.FindMarkedContent(list_.Dict(), nextMcid_)) ++nextMcid_;
  return nextMcid_++;
}

void SequenceMaker::Announce(const MarkList& old, const ContentPlace& place) {
  if (!old || place.isBlank) return;
  for (const MarkItem& item : *old) {
    if (!item->ReplacesText()) continue;
    // The key is the address of the item, so the old marks must live until Next has seen them.
    const auto [known, isNew] = replacements_.try_emplace(item.get(), Replacement{place});
    if (isNew) continue;
    // Each place is compared with the one just before it. For the places A, A, B the text becomes
    // divided at B, and it stays so whatever follows.
    known->second.isDivided |= !known->second.place.GoesOnIn(place);
    known->second.place = place;
  }
}

MarkItem SequenceMaker::KeptItem(const MarkItem& item) {
  if (item->Mcid() < 0) return item->tag == kArtifactTag && !IsNamed(*item) ? nullptr : item;
  // All objects of an old sequence get the same span from here, or the same null. A span for each
  // object would repeat its text and break the comparison with around_.
  const auto [known, isNew] = keptItems_.try_emplace(item.get());
  if (isNew) known->second = WithoutMcid(*item);
  return known->second;
}

const SequenceMaker::Kept& SequenceMaker::KeptOf(const MarkList& old) {
  // Neighbours often share a list, so the last result is used again. old_ also keeps that list
  // alive, so its address cannot come back for another one.
  if (old == old_) return kept_;
  old_ = old;
  kept_ = {};
  if (!old) return kept_;
  for (const MarkItem& item : *old) {
    const MarkItem kept = KeptItem(item);
    if (!kept) continue;
    const auto replacement = replacements_.find(item.get());
    // A divided text must stand around the new sequences, since inside them it would be repeated
    // in each. Layers stand outside, too.
    const bool isDivided = replacement != replacements_.end() && replacement->second.isDivided;
    (isDivided || item->tag == kLayerTag ? kept_.outer : kept_.inner).push_back(kept);
  }
  return kept_;
}

MarkList SequenceMaker::Next(const MarkList& old, const ContentPlace& place, const std::string& tag) {
  begun_ = -1;
  // Must be asked before KeptOf, which replaces old_.
  const bool hasSameMarks = given_ && old == old_ && place.isReversed == isReversed_;
  const Kept& kept = KeptOf(old);
  if (IsNamedArtifact(old)) return Keep(old);

  const bool isArtifact = !place.element;
  // A blank joins whatever is open, but only under the same outer marks, since a sequence cannot
  // reach out of the marks around it.
  const bool goesOn =
      item_ && kept.outer == around_ && (place.isBlank || (isArtifact ? !place_.element : place_.GoesOnIn(place)));
  if (!goesOn) {
    begun_ = isArtifact ? -1 : NewMcid();
    item_ = isArtifact ? std::make_shared<QPD_ContentMarkItem>(kArtifactTag)
                       : std::make_shared<QPD_ContentMarkItem>(tag, begun_);
    around_ = kept.outer;
  }
  // A blank within a sequence leaves the place alone, so that the next object is compared with the
  // last one that was not blank.
  if (!place.isBlank || !goesOn) place_ = place;
  if (goesOn && hasSameMarks) return given_;
  isReversed_ = place.isReversed;

  auto marks = std::make_shared<MarkItems>(kept.outer);
  marks->push_back(item_);
  marks->insert(marks->end(), kept.inner.begin(), kept.inner.end());
  // Characters that a replacement text already stands for need no note about their order.
  if (place.isReversed && !SaysHowItIsRead(*marks))
    marks->push_back(std::make_shared<QPD_ContentMarkItem>(kReversedTag));
  return given_ = std::move(marks);
}

// The counter and the kept marks stay, so numbers remain unique and spans shared after the end.
// Begun() still answers for the last object.
void SequenceMaker::End() {
  item_ = nullptr;
  given_ = nullptr;
  place_ = {};
}

MarkList SequenceMaker::Keep(const MarkList& old) {
  const Kept& kept = KeptOf(old);
  End();
  auto marks = std::make_shared<MarkItems>(kept.outer);
  marks->insert(marks->end(), kept.inner.begin(), kept.inner.end());
  return marks->empty() ? nullptr : std::move(marks);
}

}  // namespace host
