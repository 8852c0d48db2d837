/*
 * Gives the content of a page the marks that tie it to the elements of a tagging plan. The
 * constructor does all the work: Collect lists the planned parts in order, MarkList turns each
 * object of a list into pieces, and a SequenceMaker gives these their marks. Forms are either
 * marked inside, by the same MarkList, or treated as one piece. Afterwards Find tells which
 * sequence begins with a given content, and lists_ holds each rearranged list as it was before and
 * after.
 */
#include "platform/host/tagging/content_marker.h"

#include <algorithm>
#include <set>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/form_object.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/text_object.h"
#include "platform/host/tagging/element_type.h"

namespace host {
namespace {

QPD_Form* FormOf(const QPD_PageObject& object) {
  const auto* form = AsForm(&object);
  return form ? form->Form() : nullptr;
}

/// True for a form that is not marked inside: the changes would count for other places too, or could not be written.
bool StaysAsItIs(const QPD_Form& form) { return form.isCommon || !form.CanWrite(); }

// Text with an empty box shows nothing, so it may join whatever is next to it.
bool IsBlank(const QPD_PageObject& object) {
  return object.Type() == kPageObjectEmptyMark || (object.Type() == kPageObjectText && IsEmpty(object.Box()));
}

}  // namespace

ContentMarker::ContentMarker(QPD_PageObjectHolder* page, const Region& regions, const TaggedContent& tagged,
                             const QPD_StructTree& tree, WordBlanks* blanks)
    : tagged_(tagged), tree_(tree), blanks_(*blanks), copies_(regions.copies.begin(), regions.copies.end()) {
  Collect(regions, &regions);
  // The numbers point into parts_, so this waits until Collect is done, and MarkList in turn needs
  // partsOf_.
  for (int i = 0; i < static_cast<int>(parts_.size()); ++i)
    if (const QPD_PageObject* object = parts_[i].content->object) partsOf_[object].push_back(i);
  MarkList(page);
}

void ContentMarker::Collect(const Region& region, const Region* around) {
  const bool isArtifact = !around || region.type == Region::kArtifact;
  // Below an artifact, `element` is null and is handed down as `around`, so everything in there is
  // an artifact too. A span has no element of its own and lends its content to the one around it.
  const Region* element = isArtifact ? nullptr : region.type == Region::kSpan ? around : &region;
  for (const RegionContent& content : region.content) parts_.push_back({&content, element});
  for (const Region& kid : region.kids) Collect(kid, element);
}

const TaggedSequence* ContentMarker::Find(const RegionContent& content) const {
  const auto sequence = sequences_.find(&content);
  return sequence == sequences_.end() ? nullptr : &sequence->second;
}

void ContentMarker::MarkList(QPD_PageObjectHolder* list) {
  std::vector<Piece> pieces;
  const std::vector<ListedObject> before = list->Listed();
  for (const ListedObject& entry : before) AddPieces(entry, &pieces);
  JoinReplaced(&pieces);

  // The maker hears of all pieces before the first one gets its marks: tagged pieces reserve
  // theirs, and the others announce their places.
  SequenceMaker marks(*list, tree_);
  for (const Piece& piece : pieces)
    piece.isTagged ? marks.Reserve(piece.object->marks) : marks.Announce(piece.object->marks, piece.place);
  std::vector<ListedObject> after;
  host::MarkList tagged;
  for (const Piece& piece : pieces) {
    QPD_PageObject* object = piece.object;
    if (piece.isTagged) {
      marks.End();
      after.push_back({object, object->marks, object->position});
      // An empty sequence does not become the tags that a following blank may join.
      if (object->Type() != kPageObjectEmptyMark) tagged = object->marks;
      continue;
    }
    // A blank joins the tags before it, unless these replace their text: it would be replaced, too.
    if (tagged && piece.place.isBlank && object->Type() == kPageObjectText && !ReplacementOf(tagged)) {
      after.push_back({object, tagged, object->position});
      continue;
    }
    // Any other piece breaks the link, so a blank after it no longer joins the earlier tags.
    tagged = nullptr;
    QPD_Form* form = FormOf(*object);
    // The form's own entry only keeps its marks. Its content is marked in its own list, with a
    // SequenceMaker of its own.
    if (piece.isOpen) {
      after.push_back({object, marks.Keep(object->marks), object->position});
      MarkList(form);
      continue;
    }
    if (form) Prepare(form);
    // A copy becomes an artifact. Once the text that it repeats is cut into words, nothing else would show that it is a
    // copy.
    if (copies_.contains(object) && !piece.place.isBlank && !SequenceMaker::IsNamedArtifact(object->marks)) {
      after.push_back({object, marks.Keep(SequenceMaker::AsOrnament(object->marks)), object->position});
      continue;
    }
    const Region* element = piece.place.element;
    after.push_back({object, marks.Next(object->marks, piece.place, element ? ElementType(*element) : std::string()),
                     object->position});
    // Only the content that a new sequence begins with gets an entry. For later content in the
    // same sequence, Find returns null.
    if (marks.Begun() >= 0) sequences_[parts_[piece.place.first].content] = {list, marks.Begun()};
  }
  Arrange(list, after);
}

// A replacement text stands for all pieces under its mark, so these must not be spread over
// elements. If A, B and C share one and only B belongs to an element, A takes B's place, and B and
// C become blanks that follow A. Without any such piece nothing changes.
void ContentMarker::JoinReplaced(std::vector<Piece>* pieces) {
  std::unordered_map<const QPD_ContentMarkItem*, ContentPlace> places;
  for (const Piece& piece : *pieces)
    if (const MarkItem replacement = ReplacementOf(piece.object->marks);
        replacement && piece.place.element && !IsBlank(*piece.object))
      places.try_emplace(replacement.get(), piece.place);
  // Only the first piece of a run carries the place; the next ones under the same replacement are
  // blanks.
  const QPD_ContentMarkItem* last = nullptr;
  for (Piece& piece : *pieces) {
    const MarkItem replacement = ReplacementOf(piece.object->marks);
    const auto place = places.find(replacement.get());
    if (place == places.end() || piece.isTagged || piece.isOpen) continue;
    piece.place = last == replacement.get() ? ContentPlace{.isBlank = true} : place->second;
    last = replacement.get();
  }
}

// Readies a form that is not marked inside by this class: its text is cut at word ends, and its
// marks go through Keep. This covers the lists of forms nested in it too.
void ContentMarker::Prepare(QPD_PageObjectHolder* form) {
  ForAllLists(form, [this](QPD_PageObjectHolder* list) {
    SequenceMaker marks(*list, tree_);
    std::vector<ListedObject> after;
    bool isChanged = false;
    for (const ListedObject& entry : list->Listed()) {
      std::vector<WordBlanks::Part> parts;
      if (entry.object->Type() == kPageObjectText && !StaysAsItIs(*list->Form()))
        parts = blanks_.Cut(static_cast<const TextObject&>(*entry.object), {}, WordEndsOf(entry.object));
      // An mcid calls for a new list even if no text is cut. Without a change no text was released
      // either, so the old list can stay.
      isChanged |= !parts.empty() || McidOf(entry.marks) >= 0;
      if (parts.empty()) after.push_back({entry.object, marks.Keep(entry.marks), entry.position});
      for (WordBlanks::Part& part : parts) {
        // The list takes over the new text, which no longer belongs to the part.
        TextObject* text = part.text.release();
        after.push_back({text, marks.Keep(text->marks), text->position});
      }
    }
    if (isChanged) Arrange(list, after);
  });
}

void ContentMarker::Arrange(QPD_PageObjectHolder* list, const std::vector<ListedObject>& objects) {
  std::vector<ListedObject> before = list->Listed();
  list->Arrange(objects);
  // The list is read again, so lists_ holds what it really contains after the change.
  lists_.push_back({list, std::move(before), list->Listed()});
}

// The order of the tests matters: what is tagged stays, then named artifacts, then planned
// content. An object that is not text goes where its first part goes, even if it has several.
void ContentMarker::AddPieces(const ListedObject& entry, std::vector<Piece>* out) const {
  QPD_PageObject* object = entry.object;
  // Empty sequences keep their marks, since one may be all that an element has, such as an empty cell.
  if (tagged_.contains(object) || (object->Type() == kPageObjectEmptyMark && !tagged_.empty()))
    return out->push_back({object, {}, false, true});
  if (SequenceMaker::IsNamedArtifact(entry.marks)) return out->push_back({object, {}});
  const auto parts = partsOf_.find(object);
  if (parts != partsOf_.end() && object->Type() == kPageObjectText) return AddTextPieces(object, parts->second, out);
  if (parts != partsOf_.end()) return out->push_back({object, PlaceOf(parts->second.front())});
  if (const QPD_Form* form = FormOf(*object)) return out->push_back(FormPiece(object, *form));
  out->push_back({object, {.isBlank = IsBlank(*object)}});
}

void ContentMarker::AddTextPieces(QPD_PageObject* object, const std::vector<int>& parts,
                                  std::vector<Piece>* out) const {
  struct Cut {
    int from;
    ContentPlace place;
  };
  // The plan may name parts of a text in another order than the text has them, but cuts must run
  // from its start to its end.
  std::vector<int> ordered = parts;
  std::ranges::sort(ordered, {}, [this](int part) { return parts_[part].content->first; });
  std::vector<Cut> cuts;
  for (const int part : ordered) {
    const ContentPlace place = PlaceOf(part);
    // Neighbours merge if they go on in the same element or both have none. With parts at 0, 5 and
    // 9, where the second goes on from the first and the third is elsewhere, cuts remain at 0 and
    // 9. A reversed part never merges.
    const bool isSame = !cuts.empty() && !place.isReversed && !cuts.back().place.isReversed &&
                        (cuts.back().place.GoesOnIn(place) || (!place.element && !cuts.back().place.element));
    if (isSame)
      cuts.back().place.last = part;
    else if (cuts.empty() || cuts.back().from < parts_[part].content->first)
      cuts.push_back({parts_[part].content->first, place});
  }

  std::vector<int> entries;
  // The first cut is left out, since the text begins there anyway.
  for (size_t i = 1; i < cuts.size(); ++i) entries.push_back(cuts[i].from);
  std::vector<WordBlanks::Part> texts =
      blanks_.Cut(static_cast<const TextObject&>(*object), entries, WordEndsOf(object));
  // Nothing had to be cut, so the object itself stays and goes where its first cut goes.
  if (texts.empty()) return out->push_back({object, cuts.front().place});
  // `cut` moves on only with a part that begins at a cut. Blanks between words come without a
  // place.
  auto cut = cuts.begin();
  for (WordBlanks::Part& part : texts)
    out->push_back({part.text.release(), part.beginsAtCut ? (cut++)->place : ContentPlace{.isBlank = true}});
}

std::vector<int> ContentMarker::WordEndsOf(const QPD_PageObject* object) const {
  const auto parts = partsOf_.find(object);
  if (parts == partsOf_.end()) return {};
  // The set sorts the ends and drops those that several parts share.
  std::set<int> ends;
  for (const int part : parts->second)
    ends.insert(parts_[part].content->wordEnds.begin(), parts_[part].content->wordEnds.end());
  return {ends.begin(), ends.end()};
}

// Decides whether a form can be one piece. It can while all content inside goes on in one element;
// otherwise the form is opened, or, if it must stay as it is, goes with the first element found.
ContentMarker::Piece ContentMarker::FormPiece(QPD_PageObject* object, const QPD_Form& form) const {
  Piece whole{object, {.isBlank = true}};
  std::vector<Piece> pieces;
  for (const QPD_PageObject* inside : form.Objects()) {
    pieces.clear();
    const auto parts = partsOf_.find(inside);
    if (parts == partsOf_.end() || inside->Type() != kPageObjectText) {
      AddPieces({const_cast<QPD_PageObject*>(inside), inside->marks, 0}, &pieces);
    } else {
      // Text is only looked at here, part by part. AddPieces would cut it and make new objects,
      // though the form may yet be marked as a whole.
      for (const int part : parts->second) pieces.push_back({object, PlaceOf(part)});
    }
    for (const Piece& piece : pieces) {
      // Tags inside must survive: a form that can be written is opened around them, and any other
      // is left as tagged.
      if (tagged_.contains(inside)) return {object, {}, !StaysAsItIs(form), StaysAsItIs(form)};
      if (piece.isTagged || (piece.place.isBlank && !piece.isOpen)) continue;
      // `whole` stays blank until the first piece that counts, and that piece sets the place.
      const bool isFirst = whole.place.isBlank;
      const bool isSame = piece.place.element ? whole.place.GoesOnIn(piece.place) : !whole.place.element;
      if (piece.isOpen || piece.place.isReversed || (!isFirst && !isSame)) {
        if (!StaysAsItIs(form)) return {object, {}, true};
        // A form that cannot be marked inside goes with its first element.
        if (!whole.place.element && piece.place.element) whole.place = piece.place;
        continue;
      }
      if (isFirst) whole.place = piece.place;
      whole.place.last = piece.place.last;
    }
  }
  // A reversed place may have come from the first element above, but it speaks of a text inside
  // and not of the whole form.
  whole.place.isReversed = false;
  return whole;
}

}  // namespace host
