/*
 * Takes artifact texts out of a frame's pieces: those of an artifact that the frame holds only in
 * part, if it holds heard text too, and those that just repeat one sign. A first pass groups the
 * framed texts by their artifact mark, a second counts all texts of these marks in the lists they
 * came from, and the two counts then decide.
 */
#include "engine/order/frame/cut_artifacts.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/content_marks.h"
#include "engine/content/object_container.h"
#include "engine/content/text_measures.h"
#include "engine/order/pieces/text_cutter.h"
#include "platform/interface/page_object.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Returns the artifact that the object is a part of; null for content that is heard.
QPD_ContentMarkItem* FindArtifact(QPD_PageObject* object) {
  const MarkItems marks = GetMarkItems(object);
  const auto artifact = std::ranges::find(marks, "Artifact", &MarkItem::GetTag);
  return artifact == marks.end() ? nullptr : artifact->Get();
}

/// An artifact, and what a frame holds of it.
struct FramedArtifact {
  int texts = 0;
  int textsInFrame = 0;
  // Codes of the visible signs in framed texts. Four equal dots count as a repeated sign, three
  // are too few.
  std::multiset<uint32_t> signs;

  void Add(QPD_PageObject* text) {
    for (int i = 0, count = TextObjectCountChars(text); i < count; ++i)
      if (!HoldsNothingVisible(text, i, i + 1)) signs.insert(TextObjectGetCharPos(text, i).code);
  }

  // Holds for 2 framed texts out of 3. It answers false as long as `texts` is not counted yet.
  bool IsCut() const { return textsInFrame < texts; }
  /// Whether all signs are alike, as dots are that lead to a page number.
  bool RepeatsOneSign() const { return signs.size() > 3 && signs.count(*signs.begin()) == signs.size(); }
};

}  // namespace

void LeaveOutCutArtifacts(ContentPieces& pieces) {
  std::map<QPD_ContentMarkItem*, FramedArtifact> artifacts;
  std::set<QPD_PageObjectHolder*> lists;
  bool isHeard = false;
  for (const ContentPiece& piece : pieces) {
    if (!piece.IsText()) continue;
    QPD_PageObject* text = piece.GetPageObject();
    QPD_ContentMarkItem* mark = FindArtifact(text);
    isHeard = isHeard || !mark;
    if (!mark) continue;
    FramedArtifact& artifact = artifacts[mark];
    // A piece that is only a part of its text object adds nothing, so its artifact counts as cut.
    artifact.textsInFrame += !IsPartOfText(piece);
    artifact.Add(text);
    lists.insert(piece.list);
  }
  const auto saysSomething = [](const auto& artifact) { return !artifact.second.RepeatsOneSign(); };
  // With nothing heard and only repeated signs, the pieces stay, or no text would be left.
  if (artifacts.empty() || (!isHeard && std::ranges::none_of(artifacts, saysSomething))) return;
  for (QPD_PageObjectHolder* list : lists) {
    for (const ListedObject& listed : ListObjects(list)) {
      if (PageObjectGetType(listed.object) != kPageObjectText) continue;
      const auto artifact = artifacts.find(FindArtifact(listed.object));
      if (artifact != artifacts.end()) ++artifact->second.texts;
    }
  }
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    // Heard text yields a null mark, which is never a key here, so it stays. Where nothing is
    // heard, cut artifacts stay too.
    const auto artifact = piece.IsText() ? artifacts.find(FindArtifact(piece.GetPageObject())) : artifacts.end();
    return artifact != artifacts.end() && ((isHeard && artifact->second.IsCut()) || !saysSomething(*artifact));
  });
}

}  // namespace lumarch
