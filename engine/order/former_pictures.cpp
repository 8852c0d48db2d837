/*
 * Carries the alternate text of a picture through the time in which its content is only an
 * artifact. SilencedPictures notes figures and their texts while the elements still exist; once
 * the edit is done, KeepTexts writes the texts into the artifact marks of those whose figure has
 * left the tree. FormerPictures reads them from the marks before the content is tagged again, and
 * its Return, which needs the new tags, puts the objects back into a figure with that text. The
 * mark's "Alt" entry is the link between the two halves.
 */
#include "engine/order/former_pictures.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/sequence_cutter.h"
#include "engine/order/bare_figures.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

constexpr char kArtifact[] = "Artifact";
constexpr char kText[] = "Alt";
/// An entry without any text would not be kept.
constexpr char16_t kNoText[] = u" ";

/// The artifact that keeps the text of the picture which the object was a part of; empty for any other object.
MarkItem FindFormerPicture(QPD_PageObject* object) {
  for (const MarkItem& item : GetMarkItems(object))
    if (item.GetTag() == kArtifact && PDFDictionaryKeyExist(item.GetProperties(), kText)) return item;
  return {};
}

/// The innermost one that has a text. An image needs none: it is a picture by itself.
ITagTree::Node FindPicture(CTagTree& tree, const PageObjectLocation& object) {
  // A fallback only: an image in a figure without text, inside another with the text "Map", yields
  // the outer one.
  ITagTree::Node image;
  for (ITagTree::Node element = FindReferenceTo(tree, object); element; element = element->GetParentNode()) {
    if (!IsOfType(element, {u"Figure", u"Formula"})) continue;
    if (!element->GetText(kStructAlternateText).empty()) return element;
    if (!image && IsImage(GetObjectAtLocation(object))) image = element;
  }
  return image;
}

}  // namespace

bool WasPicture(const ContentPiece& piece) {
  return FindFormerPicture(ObjectContainerGetAt(piece.list, piece.position)).Get() != nullptr;
}

SilencedPictures::SilencedPictures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) : tree_(tree) {
  const BareFigures bareFigures(tree, page);
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation object = {page, piece.list, piece.position};
    ITagTree::Node figure = FindPicture(tree, object);
    if (!figure && !piece.IsText()) figure = bareFigures.Find(piece.rect);
    if (!figure) continue;
    // One entry for each figure, however many pieces it has. The text is copied now because the
    // element may be gone when KeepTexts runs.
    auto picture = std::ranges::find(pictures_, figure, &Picture::figure);
    if (picture == pictures_.end())
      picture = pictures_.insert(picture, {figure, figure->GetText(kStructAlternateText), {}});
    picture->objects.push_back(object);
  }
}

void SilencedPictures::KeepTexts() {
  PageContentEdit edit(tree_.GetDocument());
  for (const Picture& picture : pictures_) {
    if (tree_.ContainsNode(picture.figure)) continue;
    // New for each picture, so two pictures that lay in one artifact get separate items.
    // FormerPictures groups by item and would otherwise take them for one.
    MarkItemSuccessors artifacts;
    const auto describe = [&](const MarkItem& old) {
      const MarkItem artifact = old.CopyWithMCID(-1);
      artifact.SetText(kText, picture.text.empty() ? kNoText : picture.text);
      return artifact;
    };
    for (const PageObjectLocation& object : picture.objects) {
      MarkItems marks = GetMarkItems(GetObjectAtLocation(object));
      const auto artifact = std::ranges::find(marks, kArtifact, &MarkItem::GetTag);
      if (artifact == marks.end()) continue;
      *artifact = artifacts.Get(*artifact, describe);
      edit.SetMarks(object, marks);
    }
  }
}

FormerPictures::FormerPictures(QPD_Page* page, const ContentPieces& pieces, bool arePicture) : page_(page) {
  std::map<QPD_ContentMarkItem*, Picture> pictures;
  for (const ContentPiece& piece : pieces) {
    QPD_PageObject* object = piece.annotation ? nullptr : ObjectContainerGetAt(piece.list, piece.position);
    // A single tagged text gives up the whole selection, unless a picture is wanted: pictures_ is
    // filled only after the loop, so it stays empty.
    if (!arePicture && piece.IsText() && GetObjectMCID(object) >= 0) return;
    const MarkItem artifact = FindFormerPicture(object);
    if (!artifact.Get()) continue;
    Picture& picture = pictures[artifact.Get()];
    picture.text = HostText(PDFDictionaryGetUnicodeText, artifact.GetProperties(), kText);
    picture.objects.push_back(object);
    picture.holdsWords = picture.holdsWords || piece.IsText();
  }
  for (auto& [artifact, picture] : pictures) pictures_.push_back(std::move(picture));
}

void FormerPictures::Return(CTagTree& tree) {
  for (const Picture& picture : pictures_) Return(tree, picture);
}

void FormerPictures::Return(CTagTree& tree, const Picture& picture) {
  // They may have moved since.
  std::vector<PageObjectLocation> objects;
  ContentPieces pieces;
  std::map<QPD_PageObjectHolder*, std::set<uint64_t>> lists;
  ForEachObjectList(page_, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const auto& [position, object] : ListObjects(list)) {
      // Positions are looked up anew by object. What has no content id is still untagged and has
      // no reference to move.
      if (std::ranges::count(picture.objects, object) == 0 || GetObjectMCID(object) < 0) continue;
      objects.push_back({page_, list, position});
      pieces.push_back(MakePiece(objects.back(), matrix));
      lists[list].insert(position);
    }
  });
  if (objects.empty()) return;
  {
    PageContentEdit edit(tree.GetDocument());
    // A reference stands for its whole marked sequence, so the objects need sequences of their
    // own, or moving it would take neighbours along.
    for (const auto& [list, positions] : lists) SeparateObjects(edit, &tree, page_, list, positions);
  }
  const ITagTree::Nodes references = tree.GetNodesOfContentItem(objects);
  if (references.empty()) return;
  ITagTree::Node figure = FindAround(references.front(), {u"Figure", u"Formula"});
  // A single space stands for a figure that had no text. Such a picture gets its figure back, but
  // no text.
  const bool isDescribed = picture.text != kNoText;
  if (figure && !isDescribed) return;
  // A figure around the first reference serves only if it consists of just these references; the
  // text would otherwise describe other content too.
  if (!figure || !PageReferences(tree, page_).ConsistsOf(figure, {references.begin(), references.end()})) {
    // No new figure is made around words, so they stay as they have just been tagged.
    if (picture.holdsWords) return;
    const ITagTree::Node first = references.front();
    figure =
        tree.CreateNode({{first->GetParentNode(), first->GetPrevSibling(), PDFPageGetDict(page_)}, u"", u"Figure"});
    // Appending after the last child keeps the references in their order.
    for (const ITagTree::Node& reference : references) tree.MoveNode(reference, figure, figure->GetLastChild());
    DescribeFigure(*figure, pieces);
    NameSequences(tree.GetDocument(), page_, {figure});
  }
  // A text that the figure has by now takes precedence over the kept one.
  if (isDescribed && figure->GetText(kStructAlternateText).empty()) figure->SetText(kStructAlternateText, picture.text);
}

}  // namespace lumarch
