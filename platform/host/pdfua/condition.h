// The conditions under which a document breaks PDF/UA-1, by the numbers that plug-ins know, and where one was met.
#pragma once

#include <cstdint>

#include "platform/host/validation/finding.h"

namespace host {

enum class Condition : uint32_t {
  kArtifactInTag = 8195,
  kTagInArtifact = 8196,
  kUntaggedContent = 8197,
  kSuspects = 8199,
  kUnmappedType = 8200,
  kCircularMapping = 8202,
  kMappedStandardType = 8203,

  kNoMetadata = 8211,
  kNoIdentification = 8212,
  kNoTitle = 8213,
  kTitleDisplayUnset = 8215,
  kTitleNotDisplayed = 8216,

  kTableParts = 8222,
  kListParts = 8223,
  kContentsParts = 8224,
  kRubyParts = 8225,
  kWarichuParts = 8226,

  kNoUnicode = 8227,
  kLanguageOfText = 8228,
  kLanguageOfAlternateText = 8229,
  kLanguageOfBookmarks = 8230,
  kLanguageOfAnnotation = 8231,
  kLanguageOfField = 8232,
  kLanguageOfMetadata = 8233,

  kFigureWithoutText = 8239,
  kFirstHeading = 8245,
  kSkippedHeading = 8246,
  kSeveralHeadings = 8249,
  kMixedHeadings = 8250,
  kHeaderWithoutScope = 8253,
  kFormulaWithoutText = 8260,
  kNoteWithoutId = 8266,
  kNoteIdTwice = 8267,

  kLayersWithoutName = 8268,
  kDefaultLayersWithoutName = 8269,
  kAutomaticLayers = 8270,
  kFileWithoutName = 8271,
  kDynamicForm = 8275,
  kNoPermissions = 8276,
  kNoAccess = 8277,

  kAnnotationWithoutTag = 8280,
  kAnnotationWithoutText = 8282,
  kFieldWithoutText = 8283,
  kUnknownAnnotation = 8284,
  kTrapNet = 8285,
  kNoTabOrder = 8286,
  kOtherTabOrder = 8287,
  kFieldWithoutTag = 8288,
  kLinkWithoutTag = 8289,
  kLinkWithoutText = 8290,
  kClipWithoutType = 8292,
  kClipWithoutText = 8293,
  kAttachmentWithoutName = 8294,
  kTaggedPrinterMark = 8295,
  kPrinterMarkNoArtifact = 8296,
  kReferenceForm = 8298,
  kRepeatedTaggedForm = 8299,

  kFontRegistry = 8300,
  kFontOrdering = 8301,
  kFontSupplement = 8302,
  kGlyphMapInvalid = 8303,
  kGlyphMapMissing = 8304,
  kUnknownCharacterMap = 8305,
  kWritingDirection = 8306,
  kUnknownBaseMap = 8307,
  kFontNotEmbedded = 8308,
  kMissingGlyphs = 8309,
  kCharacterListShort = 8310,
  kCharacterListWrong = 8311,
  kNumberListShort = 8312,
  kNumberListWrong = 8313,
  kWidthDiffers = 8314,
  kOnlySymbolTables = 8315,
  kGlyphNotFound = 8316,
  kNoEncoding = 8317,
  kNoBaseEncoding = 8318,
  kOtherEncoding = 8319,
  kUnlistedGlyphName = 8320,
  kNoUnicodeTable = 8321,
  kSymbolEncoding = 8322,
  kNoSymbolTable = 8323,
  kSeveralSymbolTables = 8324,
  kNoUnicodeOfFont = 8325,
  kUnicodeZero = 8326,
  kUnicodeMark = 8327,
  kMissingGlyphShown = 8328,
};

/// One place that breaks a condition.
struct Failure {
  using Place = decltype(QPD_ValidatorFeedbackItem::location);

  Condition condition;
  /// For people.
  Place place = {};
  /// The dictionary to repair: a font, an annotation, a file specification. Null when the place tells.
  QPD_Dictionary* subject = nullptr;
};

}  // namespace host
