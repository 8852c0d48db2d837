// The operators of content streams.
#pragma once

#include <cstdint>
#include <string_view>

namespace host {

enum class Operator : uint8_t {
  kUnknown,
  /// These neither paint nor change what later operators do: MP, DP, BX, EX, d0, d1.
  kOther,
  // Graphics state
  kSave,
  kRestore,
  kMatrix,
  kLineWidth,
  kLineCap,
  kLineJoin,
  kMiterLimit,
  kDash,
  kIntent,
  kFlatness,
  kExternalState,
  // Colour
  kStrokeSpace,
  kFillSpace,
  kStrokeColor,
  kStrokeColorN,
  kFillColor,
  kFillColorN,
  kStrokeGray,
  kFillGray,
  kStrokeRgb,
  kFillRgb,
  kStrokeCmyk,
  kFillCmyk,
  // Paths
  kMoveTo,
  kLineTo,
  kCurveTo,
  kCurveToV,
  kCurveToY,
  kClosePath,
  kRectangle,
  kStroke,
  kCloseStroke,
  kFill,
  kFillEvenOdd,
  kFillStroke,
  kFillStrokeEvenOdd,
  kCloseFillStroke,
  kCloseFillStrokeEvenOdd,
  kEndPath,
  kClip,
  kClipEvenOdd,
  // Text
  kBeginText,
  kEndText,
  kCharSpace,
  kWordSpace,
  kHorizontalScale,
  kLeading,
  kFont,
  kRenderMode,
  kRise,
  kMoveText,
  kMoveTextSetLeading,
  kTextMatrix,
  kNextLine,
  kShow,
  kShowSpaced,
  kShowOnNextLine,
  kShowOnNextLineSpaced,
  // Images, forms and shadings
  kPaintObject,
  kPaintShading,
  kInlineImage,
  // Marked content
  kBeginMark,
  kBeginMarkWithProperties,
  kEndMark,
};

Operator FindOperator(std::string_view name);
/// The spelling of an operator; empty for kUnknown and kOther.
std::string_view NameOf(Operator code);

constexpr bool IsPathConstruction(Operator code) { return code >= Operator::kMoveTo && code <= Operator::kRectangle; }
/// How many numbers an operator that builds a path takes.
constexpr int PathOperands(Operator code) {
  switch (code) {
    case Operator::kMoveTo:
    case Operator::kLineTo:
      return 2;
    case Operator::kCurveTo:
      return 6;
    case Operator::kClosePath:
      return 0;
    default:
      return 4;
  }
}
constexpr bool IsPathPainting(Operator code) { return code >= Operator::kStroke && code <= Operator::kEndPath; }
constexpr bool IsShow(Operator code) { return code >= Operator::kShow && code <= Operator::kShowOnNextLineSpaced; }
/// True for the operators ' and ", which move to the next line before they show text.
constexpr bool IsShowOnNextLine(Operator code) {
  return code == Operator::kShowOnNextLine || code == Operator::kShowOnNextLineSpaced;
}
/// True for Td, TD and T*, which move to another line of text.
constexpr bool IsTextMove(Operator code) {
  return code == Operator::kMoveText || code == Operator::kMoveTextSetLeading || code == Operator::kNextLine;
}
constexpr bool IsMark(Operator code) { return code >= Operator::kBeginMark; }

}  // namespace host
