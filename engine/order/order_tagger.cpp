/*
 * Tags chosen pieces of a page as a given type and keeps the tag tree and the page's marked
 * content in step. Content is gathered into runs, which are put in reading order and parted by
 * cells, former texts, pictures or captions; each part becomes an element or goes into one that
 * exists. The results are collected in tagged_, and annotations come after the content because
 * they are placed by its last entry. When element_ is set, content goes into it and the search for
 * a place is skipped, unless it is the root, below which a new element is made. What the edits
 * need to know of the former state is recorded before they start, and elements left without
 * content are deleted after them.
 */
#include "engine/order/order_tagger.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>
#include <set>

#include "engine/content/content_limits.h"
#include "engine/content/marked_content.h"
#include "engine/content/marked_content_edits.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/order/annotation_tagger.h"
#include "engine/order/caption_place.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/field_place.h"
#include "engine/order/former_pictures.h"
#include "engine/order/former_places.h"
#include "engine/order/kid_place.h"
#include "engine/order/link_tagger.h"
#include "engine/order/link_taker.h"
#include "engine/order/list_place.h"
#include "engine/order/page_references.h"
#include "engine/order/parted_cell.h"
#include "engine/order/picture_parts.h"
#include "engine/order/piece_order.h"
#include "engine/order/printed_fields.h"
#include "engine/order/sentence_place.h"
#include "engine/order/structure_clearer.h"
#include "engine/order/structure_place.h"
#include "engine/order/table_grid.h"
#include "engine/order/table_place.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/order/text_parter.h"
#include "engine/order/whole_elements.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/structure_root.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/heading_level.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// By `OrderTagType`. Figures with captions, tables and artifacts are no single element.
constexpr std::array<const char16_t*, 17> kTypeNames = {u"P",  u"Figure",  u"Form",      u"",     u"Caption", u"H1",
                                                        u"H2", u"H3",      u"H4",        u"H5",   u"H6",      u"",
                                                        u"TD", u"Formula", u"Reference", u"Note", u""};

/// They are the lines and grounds of what is tagged. Those of a drawing stay with its words, whatever these are: nobody
/// would hear of a picture of nothing but lines.
void LeavePathsOut(QPD_Page* page, ContentPieces& pieces, uint32_t type) {
  // Whoever silences content means its lines as well.
  if (type == kTagAsArtifact) return;
  const auto tree = FindTagTree(PDFPageGetDocument(page));
  const bool arePictures = type == kTagAsFigure || type == kTagAsFigureWithCaption;
  const auto isDrawing = [&](const ContentPiece& piece) {
    if (WasPicture(piece)) return true;
    if (!tree) return false;
    // A picture and any other type ask different questions here. For a picture, a path counts as
    // drawn when its element is no table part with fixed kids and no label. For other types, it
    // has to belong to a drawn field outside of cells, or to a figure or formula.
    const ITagTree::Nodes nodes = tree->GetNodesOfContentItem({{page, piece.list, piece.position}});
    if (!arePictures) {
      const bool canHoldFields = type != kTagAsFormula && !nodes.empty();
      const ITagTree::Node form = canHoldFields ? FindAround(nodes.front(), {u"Form"}) : nullptr;
      // In a table, each stays below its head.
      return (form && IsDrawnField(form) && !FindCellAround(form)) || FindFigureOrFormula(*tree, page, piece);
    }
    if (nodes.empty()) return false;
    // Browsers tag the borders of a table as its own, and draw the bullets of a list.
    const ITagTree::Node element = nodes.front()->GetParentNode();
    return !HasFixedKids(element) && !IsOfType(element, {u"Lbl"});
  };
  const auto isLine = [&](const ContentPiece& piece) { return IsPath(piece) && !isDrawing(piece); };
  // Where nothing else is drawn, they are what a caption is for.
  const auto isCaption = [&](const ContentPiece& piece) { return type == kTagAsFigureWithCaption && piece.IsText(); };
  const auto isNoPicture = [&](const ContentPiece& piece) { return isLine(piece) || isCaption(piece); };
  // Lines go only when something else is left. Three untagged paths tagged as a figure all stay,
  // since they are the picture; beside an image, those that belong to no drawing are dropped.
  if (!std::ranges::all_of(pieces, isNoPicture)) std::erase_if(pieces, isLine);
}

/// Pieces of a picture or of a caption, one behind the other.
struct PictureRun {
  // Empty until the first piece that is no blank decides it.
  std::optional<bool> isCaption;
  ContentPieces pieces;
  FloatRect box;
};

// Works in two passes: neighbouring pieces of the same kind form runs, then runs are joined to
// parts. Picture, blank, picture, word gives a picture run of three pieces and a caption run of
// one.
std::vector<PictureRun> FindRuns(const ContentPieces& pieces, const PictureParts& picture) {
  std::vector<PictureRun> runs(1);
  for (const ContentPiece& piece : pieces) {
    // Blanks go with what is beside them.
    if (!IsBlankText(piece)) {
      const bool isCaption = !picture.Contain(piece);
      // An empty optional equals neither true nor false, so blanks at the start do not cause a new
      // run but stay with the first real piece.
      if (runs.back().isCaption == !isCaption) runs.emplace_back();
      runs.back().isCaption = isCaption;
      runs.back().box = FloatRectUnion(runs.back().box, piece.rect);
    }
    runs.back().pieces.push_back(piece);
  }
  // The lower border of a picture touches the caption, and is none.
  const auto isWord = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  std::vector<PictureRun> parts;
  for (PictureRun& run : runs) {
    // A run outside of the picture that has no word in it, such as a border line, is turned into a
    // picture run.
    run.isCaption = *run.isCaption && std::ranges::any_of(run.pieces, isWord);
    // The first ground in a drawing may be painted before the caption.
    const auto goesOn = [&](const PictureRun& part) {
      // A run continues the last part when both are of one kind. An earlier part is continued only
      // when both are pictures and their boxes meet: picture, caption, picture gives two parts if
      // the pictures touch, else three.
      return &part == &parts.back() ? part.isCaption == run.isCaption
                                    : !*part.isCaption && !*run.isCaption && Meet(run.box, part.box);
    };
    const auto part = std::ranges::find_if(parts, goesOn);
    if (part == parts.end()) {
      parts.push_back(std::move(run));
    } else {
      std::ranges::move(run.pieces, std::back_inserter(part->pieces));
      part->box = FloatRectUnion(part->box, run.box);
    }
  }
  return parts;
}

/// One note does not stand in another. Word processors have a paragraph in each.
TagNodeInsertPos LeaveNote(const TagNodeInsertPos& place, uint32_t type) {
  const ITagTree::Node other = type == kTagAsNote ? FindAround(place.parent, {u"Note"}) : nullptr;
  // The anchor is the sibling behind which an element goes. A place with an anchor moves behind
  // the note, one at the front of its parent moves in front of the note.
  return other ? TagNodeInsertPos{other->GetParentNode(), place.anchor ? other : other->GetPrevSibling(), nullptr}
               : place;
}

/// It may stand within a sentence, which has a gap without it.
bool CanBeInSentence(uint32_t type) { return type == kTagAsReference || type == kTagAsFormula || type == kTagAsNote; }

bool IsText(uint32_t type) { return IsTextType(kTypeNames[type]) || CanBeInSentence(type); }

/// Where the element stands. A picture beside the words of a text may reach down to something else.
FloatRect GetBoxFor(uint32_t type, const ContentPieces& pieces) {
  // For text types the words alone make the box. When there are none, all pieces count, so that
  // the box is not empty for lack of words.
  ContentPieces words;
  if (IsText(type)) std::ranges::copy_if(pieces, std::back_inserter(words), &ContentPiece::IsText);
  return GetBox(words.empty() ? pieces : words);
}

std::vector<QPD_Dictionary*> FindFieldsIn(const ITagTree::Node& element) {
  std::vector<QPD_Dictionary*> fields;
  for (const ITagTree::Node& reference : CollectContentKids(element))
    if (QPD_Dictionary* annotation = reference->GetReferencedObject(); IsWidgetAnnotation(annotation))
      fields.push_back(annotation);
  return fields;
}

}  // namespace

// The tree may be null when none can be made. A new one gets its root element here, and a document
// that has a tree but no mark is marked as well.
std::shared_ptr<CTagTree> GetStructureForTagging(QPD_Document* document) {
  const auto known = FindTagTree(document);
  const auto tree = known ? known : FindOrCreateTagTree(document);
  if (!known && tree) tree->CreateRootElement();
  if (tree && !IsMarkedAsTagged(document)) SetMarkedAsTagged(document, true);
  return tree;
}

// The index in the table is the type, so the table has to keep the order of the enumeration: H2
// gives 6. A name that is not in it, such as TH, is taken for a paragraph.
uint32_t FindTagType(std::u16string_view element) {
  const auto type = std::ranges::find(kTypeNames, element);
  return type == kTypeNames.end() ? kTagAsParagraph : static_cast<uint32_t>(type - kTypeNames.begin());
}

// The differences are taken without their sign, so the size is right whichever edge is the larger.
// A box from 100 to 250 across and from 600 to 700 upwards gets width 150 and height 100.
void DescribeFigure(ITagTreeNode& figure, const ContentPieces& pieces) {
  const FloatRect box = GetBox(pieces);
  figure.SetAttribute("Layout", "BBox", AsObject(MakeArray(box)));
  figure.SetAttribute("Layout", "Width", PDFNumberNewFloat(std::abs(box.right - box.left)));
  figure.SetAttribute("Layout", "Height", PDFNumberNewFloat(std::abs(box.top - box.bottom)));
}

// Takes the pieces by value, as annotations and lines are erased from them. It leaves out lines by
// the same rule as the tagging, so that the question is asked about the pieces that would be
// changed.
bool CanTagPieces(QPD_Page* page, ContentPieces pieces, uint32_t type) {
  std::erase_if(pieces, [](const ContentPiece& piece) { return piece.annotation != nullptr; });
  LeavePathsOut(page, pieces, type);
  // Whole objects can take their marked content along; cells and parts of texts need another one.
  std::vector<PageObjectLocation> whole, changed;
  for (const ContentPiece& piece : pieces)
    (type == kTagAsTable || IsPartOfText(piece) ? changed : whole).push_back({page, piece.list, piece.position});
  // An artifact needs its objects freed from their marked content, any other type needs them to
  // take new content marks.
  return CanEditObjects(changed) && (type == kTagAsArtifact ? CanUntagObjects(whole) : CanTagObjects(whole));
}

// Gives the marked content in the page the names that its elements have in the tree. The numbers
// are kept by stream because a marked-content number is unique only within its content stream, and
// by type so that each type is renamed in one go.
void NameSequences(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& elements) {
  std::map<std::u16string, MCIDsByStream> byType;
  for (const ITagTree::Node& element : elements) {
    MCIDsByStream& ofType = byType[element->GetType()];
    for (auto& [stream, mcids] : FindOwnMCIDs(page, StructNodeGetElement(element->GetHostNode())))
      ofType[stream].merge(mcids);
  }
  PageContentEdit edit(document);
  for (const auto& [type, mcids] : byType) RenameMarkedContentTags(edit, page, mcids, WideToUtf8(type));
}

void OrderTagger::TagItemsAsType(ContentPieces pieces, uint32_t type) {
  // Remembered now, because the fields leave the pieces before FindPlace asks for them.
  haveFields_ = HoldsField(pieces);
  // Whoever sends a stamp to the background does not mean the field beside it.
  if (type == kTagAsArtifact && !std::ranges::all_of(pieces, &ContentPiece::isCut))
    std::erase_if(pieces, [](const ContentPiece& piece) { return piece.isCut; });
  std::optional<SilencedPlaces> places;
  // Has to be made from the untouched structure; KeepPlaces uses it when everything else is done.
  if (type == kTagAsArtifact) places.emplace(tree_, page_, pageIndex_, pieces);
  EmptiedElements emptied(tree_, page_);
  // With the borders of its fields, which may be tagged as a picture.
  const ITagTree::Node cell = type == kTagAsCell && !element_ ? FindWholeCell(pieces) : nullptr;
  if (IsTextType(kTypeNames[type]) || type == kTagAsForm || type == kTagAsCell) TakeBordersOfFields(pieces, emptied);
  // A cell that is chosen as a whole stays the element it is, with its fields in it, so the pieces
  // are not tagged anew.
  if (cell) {
    LeaveCell(cell);
    return emptied.Delete();
  }
  bool staysInCells = false;
  // Each label is an element of its own, in front of its field.
  if (type == kTagAsForm && std::ranges::any_of(pieces, &ContentPiece::annotation)) {
    LeavePathsOut(page_, pieces, type);
    pieces = SortByLooks(page_, pieces);
    staysInCells = true;
  }
  ContentPieces run;
  // The run is emptied before it is tagged, so the next piece starts a new one. Label, field,
  // label, field makes two calls of TagObjects, with both fields left for TagAnnotations.
  const auto finishRun = [&] {
    if (!run.empty()) TagObjects(std::exchange(run, {}), type);
  };
  ITagTree::Node lastRoom;
  std::vector<QPD_Dictionary*> annotations;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation) {
      finishRun();
      annotations.push_back(piece.annotation);
      continue;
    }
    const ITagTree::Node room = staysInCells ? FindRoom({page_, piece.list, piece.position}) : nullptr;
    // A piece without a room neither ends the run nor replaces the remembered room. Rooms A, none,
    // A, B give one run of three pieces and one of a single piece.
    if (room && std::exchange(lastRoom, room) != room) finishRun();
    run.push_back(piece);
  }
  finishRun();
  // Must follow the last run, since annotations are placed by the elements that the runs have
  // added.
  TagAnnotations(annotations, type);
  if (IsText(type) || type == kTagAsForm) PutBesideOnlyText(pieces);
  emptied.Delete();
  if (!element_) PutPicturesBetweenItems(type);
  if (places) places->KeepPlaces();
}

void OrderTagger::PutBesideOnlyText(const ContentPieces& pieces) {
  // With several elements it would be open which of them the fields belong to.
  if (tagged_.size() != 1) return;
  for (const ContentPiece& piece : pieces) {
    if (piece.isCut || !IsWidgetAnnotation(piece.annotation)) continue;
    const TagNodeInsertPos place = FindPlaceBeside(tree_, page_, tagged_.back(), piece.annotation);
    if (place.parent) AnnotationTagger(tree_, page_, pageIndex_).PutAt(place, piece.annotation);
  }
}

void OrderTagger::PutPicturesBetweenItems(uint32_t type) {
  // When the picture is among the pieces, the figures are moved and the captions are left alone.
  // Captions are moved themselves only if they were chosen without a picture.
  const bool isPicture = type == kTagAsFigure || isPictureChosen_;
  if (!isPicture && type != kTagAsFigureWithCaption) return;
  for (const ITagTree::Node& element : tagged_)
    if (IsOfType(element, {isPicture ? u"Figure" : u"Caption"})) PutBetweenItems(tree_, pageIndex_, element);
}

void OrderTagger::TagAnnotations(const std::vector<QPD_Dictionary*>& annotations, uint32_t type) {
  std::vector<QPD_Dictionary*> links, besideTexts;
  for (QPD_Dictionary* annotation : annotations) {
    // Popups get no element of their own.
    if (IsPopupAnnotation(annotation)) continue;
    const ITagTree::Node reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation);
    const ITagTree::Node cell = reference ? FindCellAround(reference) : nullptr;
    // Words that stay in theirs leave the field beside them in its own.
    const ITagTree::Node cellOfWords = cell && !tagged_.empty() ? FindCellAround(tagged_.back()) : nullptr;
    // A field tagged as a form keeps its cell if the table has others. For other types it keeps
    // its cell only when the words just tagged are in a different one.
    const bool staysInCell = cell && !IsOnlyCell(cell) && (type == kTagAsForm || (cellOfWords && cellOfWords != cell));
    if (tagged_.empty() || staysInCell) {
      // A figure with a caption is no single element and has no name in the table, so the
      // annotation becomes a plain figure.
      TagAlone(annotation, type == kTagAsFigureWithCaption ? kTagAsFigure : type);
    } else {
      (IsLinkAnnotation(annotation) ? links : besideTexts).push_back(annotation);
    }
  }
  // Links are collected only while tagged_ has an entry, so its last element exists here.
  if (!links.empty()) TakeLinks(tree_, page_, tagged_.back(), links);
  PutBesideTexts(besideTexts);
}

void OrderTagger::TagAlone(QPD_Dictionary* annotation, uint32_t type) {
  // An annotation has no marked content to silence; taking its reference out of the tree is
  // enough.
  if (type == kTagAsArtifact) return RemoveAnnotationReference(tree_, page_, annotation);
  AnnotationTagger(tree_, page_, pageIndex_).TagAs(annotation, kTypeNames[type]);
}

void OrderTagger::PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations) {
  AnnotationTagger(tree_, page_, pageIndex_).PutBesideTexts(annotations, tagged_.empty() ? nullptr : tagged_.back());
}

// Gives the cell only if the pieces cover what it holds and a field is among them. References
// outside of the cell, or content of the cell that was not chosen, give null.
ITagTree::Node OrderTagger::FindWholeCell(const ContentPieces& pieces) {
  if (!HoldsField(pieces)) return {};
  std::set<ITagTree::Node> references;
  for (const ContentPiece& piece : pieces) {
    const ITagTree::Nodes ofPiece = FindReferencesTo(tree_, page_, {piece});
    // Untagged words, or a part of a text, mean that the choice is not the cell as it stands.
    // Blanks and drawings without a reference do not matter.
    if (piece.IsText() && !IsBlankText(piece) && (ofPiece.empty() || IsPartOfText(piece))) return {};
    references.insert(ofPiece.begin(), ofPiece.end());
  }
  const ITagTree::Node cell = references.empty() ? nullptr : FindCellAround(*references.begin());
  const auto isInCell = [&](const ITagTree::Node& reference) { return IsWithin(reference, cell); };
  const bool isWhole = cell && IsOfType(cell, {u"TD", u"TH"}) && std::ranges::all_of(references, isInCell) &&
                       PageReferences(tree_, page_).ConsistsOf(cell, references);
  return isWhole ? cell : nullptr;
}

// Headings and other text kinds in the cell become paragraphs, in the tree and in the page's
// marked content. The cell keeps its own type and is reported as the tagged element.
void OrderTagger::LeaveCell(const ITagTree::Node& cell) {
  for (int i = 0; const ITagTree::Node kid = cell->GetChild(i); ++i) {
    if (IsOfType(kid, {u"P"}) || !IsTextType(kid->GetRoleMappedType())) continue;
    kid->SetType(kTypeNames[kTagAsParagraph]);
    NameSequences(tree_.GetDocument(), page_, {kid});
  }
  tagged_.push_back(cell);
}

// The cell around the object counts first, then the list item. Content in neither has no room.
ITagTree::Node OrderTagger::FindRoom(const PageObjectLocation& object) {
  if (const ITagTree::Node cell = FindCellOf(tree_, {object})) return cell;
  const ITagTree::Node reference = FindReferenceTo(tree_, object);
  return reference ? FindAround(reference, {u"LI"}) : nullptr;
}

void OrderTagger::TakeBordersOfFields(ContentPieces& pieces, EmptiedElements& emptied) {
  const auto isField = [](const ContentPiece& piece) { return IsWidgetAnnotation(piece.annotation); };
  const auto isLine = [](const ContentPiece& piece) { return !piece.annotation && IsPath(piece); };
  if (std::ranges::none_of(pieces, isField)) return;
  // Lines are taken as borders only when nothing but fields and lines is chosen. A field with four
  // lines is reduced to the field; with a word beside them, the pieces stay as they are.
  if (!std::ranges::all_of(pieces, [&](const ContentPiece& piece) { return isField(piece) || isLine(piece); })) return;
  // Has to come before the lines are erased, as their places are needed for watching.
  for (const ContentPiece& piece : pieces)
    if (isLine(piece)) emptied.Watch({{page_, piece.list, piece.position}});
  std::erase_if(pieces, isLine);
}

// Completes the chosen pieces first and sorts them afterwards, since drawings and captions taken
// in whole may add pieces out of order.
void OrderTagger::TagObjects(const ContentPieces& run, uint32_t type) {
  ContentPieces framed = run;
  TakeDrawingsWhole(tree_, page_, framed, type == kTagAsFigure || type == kTagAsFigureWithCaption);
  if (type == kTagAsFigureWithCaption) TakeCaptionsWhole(tree_, page_, framed);
  ContentPieces pieces = SortByReading(&tree_, page_, framed);
  LeavePathsOut(page_, pieces, type);
  if (type == kTagAsArtifact) {
    // Looks at the pictures while they are still tagged. KeepTexts then works with what was found
    // after the content has become an artifact.
    SilencedPictures pictures(tree_, page_, pieces);
    // Texts are split first, so that only the chosen part of a text object is silenced.
    MakeArtifacts(tree_.GetDocument(), page_, SplitTextObjects(tree_.GetDocument(), page_, pieces));
    return pictures.KeepTexts();
  }
  // Blanks alone make no element.
  if (std::ranges::all_of(pieces, IsBlankText)) return;
  const bool isNewText = type == kTagAsParagraph && FindReferencesTo(tree_, page_, pieces).empty();
  // With a given element everything stays together. Otherwise untagged paragraphs are parted as
  // the former texts were, and the rest by the cells it is in.
  const std::vector<ContentPieces> parts = element_    ? std::vector<ContentPieces>{pieces}
                                           : isNewText ? PartByFormerTexts(pieces)
                                                       : PartByCells(tree_, page_, pieces);
  // Judged by all pieces, before the loop: a part with nothing but the caption must still know
  // that its picture was chosen too. TagAsCaptions and FindPlace rely on it.
  isPictureChosen_ = type == kTagAsFigureWithCaption && PictureParts(tree_, page_, pieces).HavePicture();
  for (const ContentPieces& part : parts) {
    if (type == kTagAsFigureWithCaption) {
      TagAsFiguresAndCaptions(part);
    } else {
      type == kTagAsFigure ? TagAsFigures(part) : BuildTaggedElement(part, type);
    }
  }
}

void OrderTagger::TagAsFigures(const ContentPieces& pieces) {
  // Untagged content is parted by former pictures. Tagged content, or content for a given element,
  // is parted by the captions among its pictures.
  const bool isNew = FindReferencesTo(tree_, page_, pieces).empty();
  for (const ContentPieces& picture :
       isNew && !element_ ? PartByFormerPictures(pieces) : PartCaptionedPictures(tree_, page_, pieces))
    BuildTaggedElement(picture, kTagAsFigure);
}

void OrderTagger::TagAsCaptions(const ContentPieces& pieces) {
  std::vector<ContentPieces> captions = {pieces};
  // A caption chosen with its picture, or meant for a given element, stays in one piece. Only
  // stray captions are parted, by former texts if they are untagged, else by their row.
  if (!isPictureChosen_ && !element_)
    captions = FindReferencesTo(tree_, page_, pieces).empty() ? PartByFormerTexts(pieces)
                                                              : PartCaptionsInRow(tree_, page_, pieces);
  for (const ContentPieces& caption : captions) BuildTaggedElement(caption, kTagAsCaption);
}

void OrderTagger::TagAsFiguresAndCaptions(const ContentPieces& pieces) {
  // The table and the captions are dealt with before the pieces are parted, so that the parts are
  // tagged in the changed structure.
  DissolveWholeTable(tree_, page_, pieces);
  PutCaptionsBesidePictures(tree_, page_, pieces);
  for (const ContentPieces& part : PartPicturesWithCaptions(page_, pieces)) TagAsFigureAndCaption(part);
}

void OrderTagger::TagAsFigureAndCaption(ContentPieces pieces) {
  const PictureParts picture(tree_, page_, pieces);
  // Without a picture only a caption is left, and paths are no part of its words.
  if (!picture.HavePicture()) std::erase_if(pieces, IsPath);
  std::vector<PictureRun> runs = FindRuns(pieces, picture);
  // What is said of a picture that had its caption in it stays with the picture.
  const bool areTwo = !element_ && runs.size() == 2;
  // FindRuns joins neighbours of one kind, so two runs are a caption and a picture. The caption is
  // put first and is therefore tagged first: it becomes tagged_[known] and the figure
  // tagged_[known + 1].
  if (areTwo && !*runs[0].isCaption) std::swap(runs[0], runs[1]);
  const size_t known = tagged_.size();
  for (const PictureRun& run : runs) *run.isCaption ? TagAsCaptions(run.pieces) : TagAsFigures(run.pieces);
  // Tagging a run may add several elements or none. The two are put side by side only when exactly
  // one came of each.
  if (!areTwo || tagged_.size() != known + 2) return;
  PutBesideCaption(tree_, page_, pageIndex_, tagged_[known + 1], runs[1].box, tagged_[known], runs[0].box);
}

// Keeps a figure from taking spaces out of a tagged text. Blanks without a reference stay in the
// figure, and where there is a real word among the pieces nothing is dropped.
void OrderTagger::LeaveBlanksToTexts(ContentPieces& pieces) {
  const auto isWord = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  if (std::ranges::any_of(pieces, isWord)) return;
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    return piece.IsText() && !tree_.GetNodesOfContentItem({{page_, piece.list, piece.position}}).empty();
  });
}

// Makes or finds one element for the pieces, moves their content into it and then tidies up around
// it: links, fields, names in the page, emptied elements and the cell that was parted.
void OrderTagger::BuildTaggedElement(ContentPieces pieces, uint32_t type) {
  if (type == kTagAsFigure) LeaveBlanksToTexts(pieces);
  // Links and the former place are looked up before MakeOwnSequences changes the marked content
  // that they are found by.
  std::vector<QPD_Dictionary*> links = FindLinksOverNewText(tree_, page_, pieces);
  FormerPlace former(tree_, page_, pageIndex_, pieces);
  const std::vector<PageObjectLocation> objects = MakeOwnSequences(tree_, page_, pieces);
  // The root counts as no element to fill: a new one is made for the content.
  const bool isNew = !element_ || element_->IsRoot();
  // Must be known before TagInto gives the objects their references.
  const bool hadNoTags = tree_.GetNodesOfContentItem(objects).empty();
  // The cell that loses some of its content to another cell; null for other types and for content
  // outside of cells.
  const ITagTree::Node parted = isNew && type == kTagAsCell ? FindCellOf(tree_, objects) : nullptr;
  const auto [lacking, lackingRest] = parted ? FindLackingCells(objects, parted) : LackingCells();
  const ITagTree::Node element = lacking ? lacking
                                 : isNew ? OpenElement(objects, GetBoxFor(type, pieces), type, former)
                                         : element_;
  if (!element) return;
  EmptiedElements emptied(tree_, page_);
  // What stays in its figure takes nothing from the paragraph around that. A heading of nothing but pictures was none.
  const auto stays = [&](const ITagTree::Node& reference) {
    return reference->GetParentNode() == element && IsOfType(element->GetParentNode(), {u"P"});
  };
  // Content that stays in its figure within a paragraph empties nothing. Otherwise its elements
  // are noted before the content leaves them.
  if (!std::ranges::all_of(tree_.GetNodesOfContentItem(objects), stays)) emptied.Watch(objects);
  WholeElements whole(tree_, page_, {objects});
  {
    // The tagger lives in this block only, so it is gone before the emptied elements are asked for
    // links and fields.
    ContentTagger tagger(tree_);
    whole.TagInto(tagger, element, objects);
    // When a photo is painted tells beside which text it is read.
    const auto isPhoto = [](const PageObjectLocation& object) { return IsImage(GetObjectAtLocation(object)); };
    if (type != kTagAsFigure || std::ranges::none_of(objects, isPhoto)) tagger.MoveTogether();
  }
  std::ranges::copy(emptied.FindLinksWithoutText(), std::back_inserter(links));
  TakeLinks(tree_, page_, element, links);
  if (isNew && type == kTagAsFigure) whole.PutIntoLink(element);
  // Comes before the fields are placed, because PutBesideTexts goes by the last entry.
  tagged_.push_back(element);
  if (isNew) NameSequences(tree_.GetDocument(), page_, {element});
  if (isNew && type == kTagAsFigure) DescribeFigure(*element, pieces);
  if (isNew && type == kTagAsParagraph) PutBesideTexts(emptied.FindFieldsWithoutText());
  if (isNew && hadNoTags && type == kTagAsCell) PutBesideTexts(FindFieldsIn(element));
  if (isNew && hadNoTags) PutBesideTexts(FindStrayFields(tree_, page_, element));
  emptied.Delete();
  // From here on it is about the parted cell. There is nothing to do if the words went to the
  // empty cell they belong to, or if the parted cell no longer exists.
  if (!parted || lacking || !tree_.ContainsNode(parted)) return;
  // Here the rest belongs elsewhere and the words belong here. The rest moves to the empty cell,
  // and the words come back from the element made for them.
  if (lackingRest) {
    // Takes the last kid and puts it at the front each time, which keeps the order: of a, b, c
    // first c goes, then b, then a. A failed move has to end the loop, which would otherwise meet
    // the same kid again.
    while (const ITagTree::Node kid = parted->GetLastChild())
      if (!tree_.MoveNode(kid, lackingRest, nullptr)) return;
    return ReturnToCell(parted);
  }
  // If the old cell still has something heard on this page, the two cells share its place. If not,
  // the cell was chosen as a whole and gets its content back.
  IsHeardHere(parted, Fields::kCount) ? ShareCell(tree_, page_, parted, element) : ReturnToCell(parted);
}

// Tells whether the cell has a reference on this page that is heard. Fields are passed over when
// they merely belong to the words, so a cell with nothing but a field can still take text.
bool OrderTagger::IsHeardHere(const ITagTree::Node& cell, Fields fields) {
  const PageReferences page(tree_, page_);
  return FindReference(cell, [&](const ITagTree::Node& reference) {
           const bool counts = fields == Fields::kCount || !IsWidgetAnnotation(reference->GetReferencedObject());
           return counts && reference->GetPageIndex() == pageIndex_ && page.IsHeard(reference);
         }) != nullptr;
}

// Finds out whether one cell holds the words of two. It compares the box of the chosen words and
// that of the rest with the grid; at most one of the two results is set.
OrderTagger::LackingCells OrderTagger::FindLackingCells(const std::vector<PageObjectLocation>& objects,
                                                        const ITagTree::Node& cell) {
  const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(objects);
  const PageReferences page(tree_, page_);
  FloatRect words, rest;
  for (const ITagTree::Node& reference : CollectContentKids(cell)) {
    if (!page.IsHeard(reference)) continue;
    FloatRect& box = std::ranges::count(nodes, reference) > 0 ? words : rest;
    box = FloatRectUnion(box, Unite(reference->GetPageIndexes()[pageIndex_]));
  }
  // Both boxes are needed: if either is empty, the cell is not parted at all.
  if (!HasExtent(words) || !HasExtent(rest)) return {};
  const TableGrid grid(tree_.GetDocument(), page_, FindTableOfRow(cell->GetParentNode()));
  const auto find = [&](const FloatRect& box) {
    // The cell found must be another one and empty on this page, or the content would be mixed
    // with that of a neighbour.
    const ITagTree::Node found = grid.FindCellOfWords(cell, box);
    return found != cell && grid.IsEmptyHere(found) ? found : nullptr;
  };
  const ITagTree::Node ofWords = find(words);
  // The words are asked for first. If they have an empty cell of their own, the rest stays where
  // it is.
  return {ofWords, ofWords ? nullptr : find(rest)};
}

// Tries the places in turn: the figure that the content already fills, the table cell at its box,
// the place it had before, and at last a new place from FindPlace.
ITagTree::Node OrderTagger::OpenElement(const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                        uint32_t type, FormerPlace& former) {
  if (const ITagTree::Node figure = type == kTagAsFigure ? FindFigureInText(objects) : nullptr) return figure;
  // It may have been taken out of the table before.
  if (type == kTagAsCell && !FindCellOf(tree_, objects)) {
    const ITagTree::Node cell = OpenCell(tree_, FindCellAt(tree_, objects.front(), box));
    // A cell with words in it is not filled any further, and a new one is made behind it. A cell
    // with fields only, or with nothing heard, is used itself.
    const bool isShared = cell && IsHeardHere(cell, Fields::kBelongToWords);
    if (cell) return isShared ? CreateElement({cell->GetParentNode(), cell, nullptr}, type) : cell;
  }
  if (const TagNodeInsertPos place =
          type == kTagAsCell ? TagNodeInsertPos() : former.Open(kTypeNames[type], objects.front());
      place.parent)
    return CreateElement(OpenPlace(tree_, LeaveNote(place, type)), type);
  const TagNodeInsertPos place = FindPlace(objects, box, type);
  const auto holdsWords = [](const PageObjectLocation& object) {
    return PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  };
  // True for words that have a reference already, so that taking them away concerns the text
  // around them.
  const auto isPartOfText = [&](const PageObjectLocation& object) {
    return holdsWords(object) && FindReferenceTo(tree_, object);
  };
  // Words that are taken for a picture are still heard where they stand, and so is a picture with several other things.
  const bool isText = IsText(type) || type == kTagAsForm ||
                      (place.anchor && IsOfType(place.anchor, {u"Figure", u"Note"})) ||
                      (type == kTagAsFigure &&
                       (std::ranges::all_of(objects, holdsWords) || std::ranges::any_of(objects, isPartOfText)));
  // For such content the surrounding text is opened at the place, so that what comes before and
  // after is still read in that order.
  return CreateElement(isText ? OpenTextAround(tree_, place, objects, box) : place, type);
}

// Gives the figure directly inside a text element if the objects are exactly what it holds.
// Tagging these as a figure again then keeps their place in the sentence.
ITagTree::Node OrderTagger::FindFigureInText(const std::vector<PageObjectLocation>& objects) {
  const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
  const ITagTree::Node figure = references.empty() ? nullptr : references.front()->GetParentNode();
  const bool isInText =
      figure && IsOfType(figure, {u"Figure"}) && IsTextType(figure->GetParentNode()->GetRoleMappedType());
  const auto isInFigure = [&](const ITagTree::Node& reference) { return IsWithin(reference, figure); };
  const bool isWhole = isInText && std::ranges::all_of(references, isInFigure) &&
                       PageReferences(tree_, page_).ConsistsOf(figure, {references.begin(), references.end()});
  return isWhole ? figure : nullptr;
}

// Undoes the new element: its kids go into the cell, and the cell takes its place in tagged_. The
// element just made has to be the last entry there.
void OrderTagger::ReturnToCell(const ITagTree::Node& cell) {
  const ITagTree::Node replacement = std::exchange(tagged_.back(), cell);
  const ITagTree::Node anchor = FindKidBefore(tree_.GetDocument(), cell, {replacement});
  // The anchor stays the same and the last kid goes first, so each kid lands in front of those
  // moved before it and the order is kept.
  while (const ITagTree::Node kid = replacement->GetLastChild())
    if (!tree_.MoveNode(kid, cell, anchor)) return;
  // Must come before the deletion, as it reads from the element that is about to go.
  TakeWhatIsSpoken(tree_.GetDocument(), *cell, *replacement);
  tree_.DeleteNode(replacement, /*recordUndo=*/true);
  // A head that is tagged as a cell heads its column as before.
  if (!IsOfType(cell, {u"TH"})) cell->SetType(kTypeNames[kTagAsCell]);
}

bool OrderTagger::IsInHeading(const PageObjectLocation& object) {
  // Untagged objects are in no heading; the level is read from the block around the reference, not
  // from the reference's direct parent.
  const ITagTree::Node reference = FindReferenceTo(tree_, object);
  return reference && HeadingLevel(FindBlockAround(reference->GetParentNode())->GetRoleMappedType()) > 0;
}

// Asks for the special places from the narrowest on; the first answer that has a parent wins. What
// is left goes by the content around it.
TagNodeInsertPos OrderTagger::FindPlace(const std::vector<PageObjectLocation>& objects, const FloatRect& box,
                                        uint32_t type) {
  // A given element is filled from its end.
  if (element_) return {element_, element_->GetLastChild(), nullptr};
  const TagNodeInsertPos inSentence =
      CanBeInSentence(type) ? FindPlaceInSentence(tree_, objects, box) : TagNodeInsertPos();
  if (inSentence.parent) return inSentence;
  const TagNodeInsertPos amongRows = IsTextType(kTypeNames[type]) && type != kTagAsCaption
                                         ? FindPlaceAmongRows(tree_, objects, haveFields_)
                                         : TagNodeInsertPos();
  if (amongRows.parent) return amongRows;
  const bool isNew = tree_.GetNodesOfContentItem(objects).empty();
  const bool isCaption = type == kTagAsCaption, isPicture = type == kTagAsFigure || type == kTagAsFormula;
  const TagNodeInsertPos inTable = type != kTagAsCell && (isNew || isPicture || isCaption)
                                       ? FindPlaceInTable(tree_, objects, box, isCaption && !isPictureChosen_)
                                       : TagNodeInsertPos();
  if (inTable.parent) return inTable;
  const TagNodeInsertPos belowPicture =
      isCaption && !isPictureChosen_ ? FindPlaceOfStrayCaption(tree_, pageIndex_, objects, box) : TagNodeInsertPos();
  if (belowPicture.parent) return belowPicture;
  // Captions, figures and formulas are placed as blocks, while headings, forms, references and
  // notes count as text.
  const NewElement kind = type == kTagAsCell        ? NewElement::kCell
                          : type == kTagAsParagraph ? NewElement::kParagraph
                          : isPicture || isCaption  ? NewElement::kBlock
                                                    : NewElement::kText;
  if (type == kTagAsFigure && isNew) {
    // An untagged picture goes to its caption first. Only without one is a single image looked at
    // as a sign within a text.
    if (const TagNodeInsertPos place = FindPlaceBesideCaption(tree_, page_, pageIndex_, box); place.parent)
      return place;
    // A sign among words is heard in their sentence.
    const bool isSign = objects.size() == 1 && IsImage(GetObjectAtLocation(objects.front()));
    if (const ITagTree::Node text = isSign ? FindTextAround(tree_, objects.front()) : nullptr)
      return {text, FindKidBefore(tree_, text, objects.front()), nullptr};
  }
  const bool isHeading = HeadingLevel(std::u16string_view(kTypeNames[type])) > 0;
  // Whoever frames a heading with what stands beside it wants that in the heading.
  std::vector<PageObjectLocation> deciding = objects;
  // Objects that are already in a heading come first, the others keep their order behind them. An
  // image and then a heading's words are thus asked about as the words, then the image.
  if (isHeading) std::ranges::stable_partition(deciding, [this](const auto& object) { return IsInHeading(object); });
  const TagNodeInsertPos place = LeaveNote(FindPlaceForContent(tree_, pageIndex_, deciding, kind), type);
  const ListNeighbour neighbour = isHeading                           ? ListNeighbour::kHeading
                                  : isCaption || type == kTagAsFigure ? ListNeighbour::kPicture
                                                                      : ListNeighbour::kText;
  // New content may belong into a list beside it, and a tagged paragraph behind the list item it
  // was in. Other tagged content keeps the place found above.
  return OpenPlace(tree_, isNew                     ? FindPlaceInList(tree_, place, objects, box, neighbour)
                          : type == kTagAsParagraph ? FindPlaceBehindItem(tree_, place, objects, box)
                                                    : place);
}

// The type must be one that has a name in the table, which is why the callers break up tables,
// artifacts and figures with captions beforehand.
ITagTree::Node OrderTagger::CreateElement(const TagNodeInsertPos& place, uint32_t type) {
  return tree_.CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", kTypeNames[type]});
}

}  // namespace lumarch
