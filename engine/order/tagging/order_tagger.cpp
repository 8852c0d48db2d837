#include "engine/order/tagging/order_tagger.h"

#include <algorithm>
#include <array>
#include <optional>
#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/piece_order.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/places/cell_at_point.h"
#include "engine/order/places/cell_contents.h"
#include "engine/order/places/field_place.h"
#include "engine/order/places/kid_place.h"
#include "engine/order/places/list_place.h"
#include "engine/order/places/picture_place.h"
#include "engine/order/places/sentence_place.h"
#include "engine/order/places/structure_place.h"
#include "engine/order/places/text_parter.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/order/tagging/link_tagger.h"
#include "engine/order/tagging/link_taker.h"
#include "engine/order/tagging/parted_cell.h"
#include "engine/order/tagging/picture_parts.h"
#include "engine/order/tagging/structure_clearer.h"
#include "engine/order/tagging/whole_elements.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/field_prints.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// The type of element for each `OrderTagType`. Figures with captions, tables and artifacts are no single element.
constexpr std::array<const char16_t*, 17> kTypeNames = {u"P",  u"Figure",  u"Form",      u"",     u"Caption", u"H1",
                                                        u"H2", u"H3",      u"H4",        u"H5",   u"H6",      u"",
                                                        u"TD", u"Formula", u"Reference", u"Note", u""};

/// Whether such an element may stand within a sentence, which has a gap without it.
bool CanBeInSentence(uint32_t type) { return type == kTagAsReference || type == kTagAsFormula || type == kTagAsNote; }

/// Whether the field is in a table that holds nothing but fields. It is no real table, since the labels of its fields
/// stand outside.
bool IsInTableOfFields(const ITagTree::Node& field) {
  const ITagTree::Node table = FindAround(field, {u"Table"});
  return table && std::ranges::all_of(CollectContentKids(table), [](const ITagTree::Node& reference) {
           return IsWidgetAnnotation(reference->GetReferencedObject());
         });
}

bool IsField(const ContentPiece& piece) { return IsWidgetAnnotation(piece.annotation); }

bool IsWord(const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); }

bool IsText(uint32_t type) { return IsTextType(kTypeNames[type]) || CanBeInSentence(type); }

}  // namespace

void OrderTagger::TagItemsAsType(ContentPieces pieces, uint32_t type) {
  // A field that the frame cuts is not meant when other content goes to the background, such as a stamp beside it.
  if (type == kTagAsArtifact && !std::ranges::all_of(pieces, &ContentPiece::isCut))
    std::erase_if(pieces, [](const ContentPiece& piece) { return piece.isCut; });
  // The labels of fields are text beside them.
  if (type == kTagAsForm && !element_ && std::ranges::any_of(pieces, IsField) && std::ranges::any_of(pieces, IsWord)) {
    if (TagWithPrints(pieces)) return;
    type = kTagAsParagraph;
  }
  EmptiedElements emptied(page_);
  if (IsTextType(kTypeNames[type]) || type == kTagAsForm || type == kTagAsCell) TakeBordersOfFields(pieces, emptied);
  ContentPieces run;
  const auto finishRun = [&] {
    if (!run.empty()) TagObjects(std::exchange(run, {}), type);
  };
  std::vector<QPD_Dictionary*> links, besideTexts;
  for (const ContentPiece& piece : pieces) {
    QPD_Dictionary* annotation = piece.annotation;
    if (!annotation) {
      run.push_back(piece);
      continue;
    }
    finishRun();
    if (IsPopupAnnotation(annotation)) continue;
    if (tagged_.empty()) {
      TagAnnotationAsType(annotation, type == kTagAsFigureWithCaption ? kTagAsFigure : type);
    } else {
      (IsLinkAnnotation(annotation) ? links : besideTexts).push_back(annotation);
    }
  }
  finishRun();
  if (!links.empty()) TakeLinks(page_, tagged_.back(), links);
  PutBesideTexts(besideTexts);
  emptied.Delete();
}

void OrderTagger::TakeBordersOfFields(ContentPieces& pieces, EmptiedElements& emptied) {
  if (!AreOnlyFields(pieces)) return;
  const auto isLine = [](const ContentPiece& piece) { return !piece.annotation; };
  for (const ContentPiece& piece : pieces)
    if (isLine(piece)) emptied.Watch({piece.GetLocation(page_)});
  std::erase_if(pieces, isLine);
}

bool OrderTagger::TagWithPrints(const ContentPieces& pieces) {
  std::vector<QPD_Dictionary*> fields;
  std::vector<FloatRect> boxes;
  for (const ContentPiece& piece : pieces) {
    if (!IsField(piece)) continue;
    fields.push_back(piece.annotation);
    boxes.push_back(piece.rect);
  }
  std::vector<ContentPieces> prints(fields.size());
  for (const ContentPiece& piece : pieces) {
    if (IsField(piece)) continue;
    const auto field = piece.annotation ? boxes.end() : FindFieldOf(boxes, piece.rect);
    if (field != boxes.end())
      prints[field - boxes.begin()].push_back(piece);
    else if (piece.annotation || !(IsPath(piece) || IsBlankText(piece)))
      return false;
  }
  const auto hasWords = [](const ContentPieces& print) { return std::ranges::any_of(print, IsWord); };
  if (!std::ranges::all_of(prints, hasWords)) return false;
  for (size_t i = 0; i < fields.size(); ++i) {
    const ITagTree::Node reference = page_.FindReferenceTo(fields[i]);
    const bool hasForm = reference && IsOfType(reference->GetParentNode(), {u"Form"});
    OrderTagger tagger(page_, hasForm ? reference->GetParentNode() : nullptr);
    tagger.TagObjects(prints[i], kTagAsForm);
    if (tagger.tagged_.empty()) continue;
    tagged_.push_back(tagger.tagged_.back());
    if (!hasForm) tree_.AddContentItems({{fields[i], page_}}, tagged_.back(), nullptr);
  }
  return true;
}

void OrderTagger::TagAnnotationAsType(QPD_Dictionary* annotation, uint32_t type) {
  if (type == kTagAsArtifact) return RemoveAnnotationReference(page_, annotation);
  const ITagTree::Node reference = page_.FindReferenceTo(annotation);
  // A link that is chosen without words stays what it is.
  if (reference && IsLinkAnnotation(annotation)) return;
  if (IsWidgetAnnotation(annotation)) {
    // A field in a heading or a figure would be announced as such, or not at all.
    if (!reference || !IsOfType(reference->GetParentNode(), {u"Form"}))
      TagAlone(annotation, kTagAsForm);
    else if (type == kTagAsForm && IsInTableOfFields(reference))
      PutBesideTexts({annotation});
    if (type == kTagAsCell) TagFieldAsCell(annotation);
    return;
  }
  TagAlone(annotation, type);
}

void OrderTagger::TagAlone(QPD_Dictionary* annotation, uint32_t type) {
  if (page_.FindReferenceTo(annotation) || !GetUsedMCIDs(PDFPageGetObjectHolder(page_)).empty()) {
    tree_.SetAnnotationTagType(page_, annotation, kTypeNames[type]);
    return;
  }
  // The page has no content that the annotation could stand beside.
  const ReadingOrder order(page_);
  const std::optional<int> place = order.FindPlace(annotation);
  const TagNodeInsertPos behind =
      place ? PassFieldsBefore(page_, FindTopOfPage(page_), order, *place) : FindEndOfPage(page_);
  const ITagTree::Node element = CreateElement(OpenPlace(tree_, behind), type);
  tree_.CreateAnnotRefNode({element, nullptr, PDFPageGetDict(page_)}, annotation);
}

void OrderTagger::TagFieldAsCell(QPD_Dictionary* field) {
  const ITagTree::Node reference = page_.FindReferenceTo(field);
  if (!reference) return;
  const ITagTree::Node form = reference->GetParentNode();
  const ITagTree::Node cell = FindCellAround(form);
  if (cell && PageReferences(page_).ConsistsOf(cell, {reference})) {
    cell->SetType(kTypeNames[kTagAsCell]);
    return;
  }
  const TagNodeInsertPos place = cell ? TagNodeInsertPos{cell->GetParentNode(), cell, nullptr}
                                      : TagNodeInsertPos{form->GetParentNode(), form, nullptr};
  tree_.MoveNode(form, CreateElement(place, kTagAsCell), nullptr);
}

void OrderTagger::PutAt(const TagNodeInsertPos& place, QPD_Dictionary* annotation) {
  QPD_Dictionary* page = PDFPageGetDict(page_);
  const char16_t* type = GetTypeOfAnnotation(annotation);
  const ITagTree::Node reference = page_.FindReferenceTo(annotation);
  const ITagTree::Node former = reference ? reference->GetParentNode() : nullptr;
  if (former && IsOfType(former, {type}) && PageReferences(page_).ConsistsOf(former, {reference})) {
    const ITagTree::Node around = former->GetParentNode();
    if (former != place.anchor) tree_.MoveNode(former, place.parent, place.anchor);
    return tree_.DeleteWhenEmpty(around);
  }
  const ITagTree::Node element = tree_.CreateNode({{place.parent, place.anchor, page}, u"", type});
  tree_.CreateAnnotRefNode({element, nullptr, page}, annotation);
  if (former) tree_.DeleteWhenEmpty(former);
}

void OrderTagger::PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations) {
  if (annotations.empty()) return;
  PlaceAnnotations(tree_, page_, annotations,
                   [this](QPD_Dictionary* annotation, const TagNodeInsertPos& place) { PutAt(place, annotation); });
}

void OrderTagger::TagObjects(const ContentPieces& run, uint32_t type) {
  ContentPieces framed = run;
  TakeDrawingsWhole(page_, framed, type == kTagAsFigure || type == kTagAsFigureWithCaption);
  ContentPieces pieces = SortByReading(&tree_, page_, framed);
  LeavePathsOut(page_, pieces, type);
  if (type == kTagAsArtifact)
    return MakeArtifacts(tree_.GetDocument(), page_, SplitTextObjects(tree_.GetDocument(), page_, pieces));
  if (std::ranges::all_of(pieces, IsBlankText)) return;
  type == kTagAsFigureWithCaption ? TagAsFiguresAndCaptions(pieces) : BuildTaggedElement(pieces, type);
}

void OrderTagger::TagAsFiguresAndCaptions(ContentPieces pieces) {
  PutCaptionsBesidePictures(page_, pieces);
  // A text may be partly picture and partly caption: it is cut once for all runs.
  const std::vector<PageObjectLocation> objects = SplitTextObjects(tree_.GetDocument(), page_, pieces);
  for (size_t i = 0; i < pieces.size(); ++i) pieces[i] = MakePiece(objects[i], pieces[i].matrix);
  const PictureParts picture(page_, pieces);
  isPictureChosen_ = picture.HavePicture();
  std::erase_if(pieces,
                [&](const ContentPiece& piece) { return isPictureChosen_ ? picture.IsBorder(piece) : IsPath(piece); });
  // Lines are read behind what is painted before them, which may be the caption.
  const auto isNamed = [&](const ContentPiece& piece) {
    return !IsPath(piece) && !IsBlankText(piece) && picture.Contain(piece);
  };
  const auto behindWords = std::find_if(pieces.rbegin(), pieces.rend(), isNamed).base();
  if (behindWords != pieces.begin()) std::stable_partition(behindWords, pieces.end(), IsPath);
  const size_t known = tagged_.size();
  ContentPieces run;
  std::optional<bool> isCaption;
  const auto finishRun = [&] { BuildTaggedElement(std::exchange(run, {}), *isCaption ? kTagAsCaption : kTagAsFigure); };
  FloatRect boxes[2];
  for (const ContentPiece& piece : pieces) {
    // Blanks go with what is beside them.
    if (!IsBlankText(piece)) {
      const bool isPicture = picture.Contain(piece);
      if (isCaption == isPicture) finishRun();
      isCaption = !isPicture;
      boxes[*isCaption] = FloatRectUnion(boxes[*isCaption], piece.rect);
    }
    run.push_back(piece);
  }
  finishRun();
  if (element_ || tagged_.size() != known + 2) return;
  const bool beginsWithCaption = IsOfType(tagged_[known], {u"Caption"});
  PutBesideCaption(tagged_[known + beginsWithCaption], tagged_[known + !beginsWithCaption],
                   GetCentre(boxes[false]).y > GetCentre(boxes[true]).y);
}

void OrderTagger::PutBesideCaption(const ITagTree::Node& figure, const ITagTree::Node& caption, bool isAbove) {
  if (FindCellAround(figure) || FindCellAround(caption)) return;
  const PageReferences page(page_);
  const auto isNext = [&](const ITagTree::Node& node, ITagTree::Node next) {
    do next = GetNextSibling(next);
    while (next && next != node && page.IsSilent(next));
    return next == node;
  };
  if (isNext(caption, figure) || isNext(figure, caption)) return;
  const ITagTree::Node former = figure->GetParentNode();
  tree_.MoveNode(figure, caption->GetParentNode(), isAbove ? caption->GetPrevSibling() : caption);
  tree_.DeleteWhenEmpty(former);
}

void OrderTagger::LeaveBlanksToTexts(ContentPieces& pieces) {
  const auto isWord = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  if (std::ranges::any_of(pieces, isWord)) return;
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    return piece.IsText() && !tree_.GetNodesOfContentItem({piece.GetLocation(page_)}).empty();
  });
}

ITagTree::Node OrderTagger::FindPictureInContext(const std::vector<PageObjectLocation>& objects) {
  std::set<ITagTree::Node> references;
  for (const PageObjectLocation& object : objects) references.insert(FindReferenceTo(tree_, object));
  if (references.contains(nullptr)) return nullptr;
  const ITagTree::Node picture = (*references.begin())->GetParentNode();
  const auto isInPicture = [&](const ITagTree::Node& reference) { return IsWithin(reference, picture); };
  if (!IsOfType(picture, {u"Figure", u"Formula"}) || !std::ranges::all_of(references, isInPicture)) return nullptr;
  const PageReferences page(page_);
  ITagTree::Node around = picture;
  do around = around->GetParentNode();
  while (IsInline(around) && page.ConsistsOf(around, references));
  return page.ConsistsOf(picture, references) && !page.ConsistsOf(around, references) ? picture : nullptr;
}

void OrderTagger::BuildTaggedElement(ContentPieces pieces, uint32_t type) {
  if (type == kTagAsFigure) LeaveBlanksToTexts(pieces);
  std::vector<QPD_Dictionary*> links = FindLinksOverNewText(page_, pieces);
  const std::vector<PageObjectLocation> objects = MakeOwnSequences(page_, pieces);
  const bool isNew = !element_ || element_->IsRoot();
  if (!element_ && (type == kTagAsFigure || type == kTagAsFormula))
    if (const ITagTree::Node picture = FindPictureInContext(objects)) {
      picture->SetType(kTypeNames[type]);
      if (type == kTagAsFigure) DescribeFigure(*picture, pieces);
      return tagged_.push_back(picture);
    }
  const bool hadNoTags = tree_.GetNodesOfContentItem(objects).empty();
  const ITagTree::Node parted = isNew && type == kTagAsCell ? FindCellOf(tree_, objects) : nullptr;
  const auto [lacking, lackingRest] = parted ? FindLackingCells(objects, parted) : LackingCells();
  const ITagTree::Node element = lacking ? lacking : isNew ? OpenElement(objects, GetBox(pieces), type) : element_;
  if (!element) return;
  EmptiedElements emptied(page_);
  emptied.Watch(objects);
  WholeElements whole(page_, {objects});
  {
    ContentTagger tagger(tree_);
    whole.TagInto(tagger, element, objects);
    tagger.MoveTogether();
  }
  std::ranges::copy(emptied.FindLinksWithoutText(), std::back_inserter(links));
  TakeLinks(page_, element, links);
  if (isNew && type == kTagAsFigure) whole.PutIntoLink(element);
  tagged_.push_back(element);
  if (isNew) NameSequences(tree_.GetDocument(), page_, {element});
  if (isNew && type == kTagAsFigure) DescribeFigure(*element, pieces);
  if (isNew && type == kTagAsParagraph) PutBesideTexts(emptied.FindFieldsWithoutText());
  if (isNew && hadNoTags && IsTextType(element->GetType())) PutBesideTexts(FindStrayFields(page_, element));
  emptied.Delete();
  if (!parted || lacking || !tree_.ContainsNode(parted)) return;
  if (lackingRest) {
    while (const ITagTree::Node kid = parted->GetLastChild())
      if (!tree_.MoveNode(kid, lackingRest, nullptr)) return;
    return ReturnToCell(parted);
  }
  // The cell may go on on other pages, or stand there again as the head.
  const auto isHere = [this](const ITagTree::Node& reference) { return reference->GetPageIndex() == page_.index; };
  FindReference(parted, isHere) ? ShareCell(page_, parted, element) : ReturnToCell(parted);
}

OrderTagger::LackingCells OrderTagger::FindLackingCells(const std::vector<PageObjectLocation>& objects,
                                                        const ITagTree::Node& cell) {
  const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(objects);
  const PageReferences page(page_);
  FloatRect words, rest;
  for (const ITagTree::Node& reference : CollectContentKids(cell)) {
    if (!page.IsHeard(reference)) continue;
    FloatRect& box = std::ranges::count(nodes, reference) > 0 ? words : rest;
    box = FloatRectUnion(box, Unite(reference->GetPageIndexes()[page_.index]));
  }
  if (!HasExtent(words) || !HasExtent(rest)) return {};
  const auto find = [&](const FloatRect& box) { return FindEmptyCellBeside(page_, cell, GetCentre(box)); };
  const ITagTree::Node ofWords = find(words);
  return {ofWords, ofWords ? nullptr : find(rest)};
}

ITagTree::Node OrderTagger::OpenElement(const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                        uint32_t type) {
  const bool isCell = type == kTagAsCell;
  const bool canFillCell =
      !element_ && (isCell ? !FindCellOf(tree_, objects)  // The words may have left the table before.
                           : IsText(type) && tree_.GetNodesOfContentItem(objects).empty());
  if (const auto cell = canFillCell ? FindCellAt(page_, GetCentre(box)) : nullptr) {
    if (IsEmpty(cell)) return isCell ? cell : CreateElement({cell, nullptr, nullptr}, type);
    if (isCell) return CreateElement({cell->GetParentNode(), cell, nullptr}, type);
  }
  const TagNodeInsertPos place = FindPlace(objects, box, type);
  return CreateElement(IsText(type) ? OpenTextAround(page_, place, objects, box) : place, type);
}

void OrderTagger::ReturnToCell(const ITagTree::Node& cell) {
  const ITagTree::Node replacement = std::exchange(tagged_.back(), cell);
  const ITagTree::Node anchor = FindKidBefore(tree_.GetDocument(), cell, {replacement});
  while (const ITagTree::Node kid = replacement->GetLastChild())
    if (!tree_.MoveNode(kid, cell, anchor)) return;
  TakeWhatIsSpoken(tree_.GetDocument(), *cell, *replacement);
  tree_.DeleteNode(replacement, /*recordUndo=*/true);
  // A header cell that is tagged as a cell stays the head of its column.
  if (!IsOfType(cell, {u"TH"})) cell->SetType(kTypeNames[kTagAsCell]);
}

TagNodeInsertPos OrderTagger::FindPlace(const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                        uint32_t type) {
  if (element_) return {element_, element_->GetLastChild(), nullptr};
  const TagNodeInsertPos inSentence =
      CanBeInSentence(type) ? FindPlaceInSentence(page_, objects, box) : TagNodeInsertPos();
  if (inSentence.parent) return OpenPlace(tree_, inSentence);
  // Pictures, formulas and captions belong to their cell, whatever it is.
  const bool staysInCell = type == kTagAsFigure || type == kTagAsFormula || type == kTagAsCaption;
  const TagNodeInsertPos inCell =
      staysInCell ? FindPlaceOfPicture(page_, objects, box, type == kTagAsCaption && !isPictureChosen_)
                  : TagNodeInsertPos();
  if (inCell.parent) return inCell;
  const NewElement kind = type == kTagAsCell        ? NewElement::kCell
                          : type == kTagAsParagraph ? NewElement::kParagraph
                                                    : NewElement::kBlock;
  const TagNodeInsertPos place = FindPlaceForContent(page_, objects, kind);
  const bool isNew = type != kTagAsFigure && tree_.GetNodesOfContentItem(objects).empty();
  return OpenPlace(tree_, isNew ? FindPlaceInList(page_, place, objects, box) : place);
}

ITagTree::Node OrderTagger::CreateElement(const TagNodeInsertPos& place, uint32_t type) {
  return tree_.CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", kTypeNames[type]});
}

}  // namespace lumarch
