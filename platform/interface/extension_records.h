// The records that other plug-ins exchange with the accessibility plug-in, see extension_entries.h. They are built
// apart from it, so every offset is fixed.
#pragma once

#include <cstddef>
#include <cstdint>

#include "platform/interface/types.h"

/// Hears of every change to the structure of any document, in the middle of the edit. A key is valid during the call
/// and names the node as it stands at that moment; it is empty for the root and for no node. Procedures may be null.
///
/// A listener may add and remove listeners, itself too. A document that it closes stays open until the edit is over.
struct ExtTagEventListener {
  using NodeProcedure = void (*)(void* clientData, QPD_Document* document, const char* key);
  using MoveProcedure = void (*)(void* clientData, QPD_Document* document, const char* key, const char* secondKey);

  uint64_t reserved = 0;
  void* clientData = nullptr;
  NodeProcedure OnBeforeDeleteNode = nullptr;
  /// The first key is that of the node; the second is empty.
  MoveProcedure OnBeforeMoveNode = nullptr;
  /// The first key is empty; the second is the new one of the node.
  MoveProcedure OnAfterMoveNode = nullptr;
  NodeProcedure OnBeforeModifyNode = nullptr;
  NodeProcedure OnAfterModifyNode = nullptr;
  /// The whole structure was replaced: no key means what it meant.
  void (*OnTagTreeRebuilt)(void* clientData, QPD_Document* document) = nullptr;
  NodeProcedure OnAfterInsertNode = nullptr;
};
static_assert(sizeof(ExtTagEventListener) == 72 && offsetof(ExtTagEventListener, OnBeforeDeleteNode) == 16);

/// Which comments of a page are asked for.
enum CommentsMode : uint32_t {
  kAllComments = 0,
  /// Only comments that a reviewer has marked.
  kMarkedComments = 1,
  /// Strike-outs, insertions and replacements, without their replies.
  kTextEdits = 2,
};

enum CommentKind : int32_t {
  kStrikeOutComment = 0,
  kInsertionComment = 1,
  kReplacementComment = 2,
  kNoteComment = 3,
  kReplyComment = 4,
  kOtherComment = 5,
};

/// A comment and its place in the document's text. The strings belong to the record.
struct __QNLumx_CommentsInWordInfo__ {
  CommentKind kind = kOtherComment;
  uint32_t reserved4 = 0;
  /// The subject; null when it is empty.
  QS_WideString* subject = nullptr;
  QS_WideString* author = nullptr;
  /// The text that a strike-out or a replacement strikes out; empty for other kinds. Null for a comment that lies
  /// nowhere.
  QS_WideString* coveredText = nullptr;
  /// The text of the comment. Null for a strike-out and for a comment that lies nowhere. Null also when it is empty,
  /// unless the comment is a replacement.
  QS_WideString* contents = nullptr;
  /// The number of the paragraph, heading, list item or table row in which the comment stands, from 1; 0 when it is not
  /// known.
  int32_t blockOrdinal = 0;
  /// The number of characters in front of the comment in that block, less one for each piece of content there that has
  /// no text. 0 for a comment that stands on no character.
  int32_t characterOffset = 0;
  int32_t pageIndex = 0;
  uint32_t reserved52 = 0;
};
using CommentRecord = __QNLumx_CommentsInWordInfo__;
static_assert(sizeof(CommentRecord) == 56 && offsetof(CommentRecord, blockOrdinal) == 40);

/// What a region holds. Any other value means text.
enum TemplateRegionKind : int32_t { kTextRegion = 1, kTableRegion = 2, kFigureRegion = 3 };

struct TemplateTagRegion {
  int32_t pageIndex = 0;
  int32_t kind = kTextRegion;
  /// The place of the region in page space.
  FloatRect rect;
};
static_assert(sizeof(TemplateTagRegion) == 24);

struct TemplateTagOptions {
  uint8_t reservedFlags[3] = {1, 1, 1};
  /// The share of the boxes that must be placed.
  float minPlacedRatio = 0.95F;
  uint8_t reservedFlag = 0;
  /// With 0 the call fails at the first box that cannot be placed.
  uint8_t continueOnFailure = 1;
};
static_assert(sizeof(TemplateTagOptions) == 12 && offsetof(TemplateTagOptions, continueOnFailure) == 9);

enum class TemplateTagStatus : int32_t {
  Ok = 0,
  MissingDocument = 1,
  TemplateUntagged = 2,
  /// The target can get no structure, or is the template.
  TargetNotReady = 3,
  StructureFailed = 4,
  /// Too few boxes were placed, or the template has no content that gives one.
  PlacementFailed = 5,
  /// An exception, as when memory runs out.
  InternalError = 6,
};

/// A box is where an element of the template has content of its own on one page.
struct TemplateTagResult {
  int32_t createdElements = 0;
  int32_t boxCount = 0;
  int32_t reserved = 0;
  /// The number of boxes whose content was found in the target and tagged, and of those where it was not.
  int32_t placedBoxes = 0;
  int32_t failedBoxes = 0;
  /// The number of elements whose content lies nowhere on their page, and of boxes that have no place in the target.
  int32_t droppedBoxes = 0;
  int32_t nodesWithoutPage = 0;
  /// The number of headers and footers of the target that were marked anew.
  int32_t remadeArtifacts = 0;
  TemplateTagStatus status = TemplateTagStatus::Ok;
};
static_assert(sizeof(TemplateTagResult) == 36 && offsetof(TemplateTagResult, status) == 32);
