// Drawing: paths and whole pages, on a device context or a bitmap. Colours are 0xAARRGGBB.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty path; release with PathDestroy.
inline constexpr HostOperation<76, 0, QPD_Path*()> PathNew{{"PathNew"}};

/// Frees the path.
inline constexpr HostOperation<76, 1, void(QPD_Path* path)> PathDestroy{{"PathDestroy"}};

/// Adds a closed rectangle.
inline constexpr HostOperation<76, 11, void(QPD_Path* path, float left, float bottom, float right, float top)>
    PathAppendRect{{"PathAppendRect"}};

// Graphics states: those of page objects (PageObjectGetGraphState), which are only read, and new ones to draw with.

/// A new state with line width 1; release with GraphStateDestroy.
inline constexpr HostOperation<81, 0, QPD_GraphState*()> GraphStateNew{{"GraphStateNew"}};

/// Frees a state that was made with GraphStateNew.
inline constexpr HostOperation<81, 1, void(QPD_GraphState* state)> GraphStateDestroy{{"GraphStateDestroy"}};

/// The line width.
inline constexpr HostOperation<81, 13, float(QPD_GraphState* state)> GraphStateGetLineWidth{{"GraphStateGetLineWidth"}};

/// Sets the line width.
inline constexpr HostOperation<81, 14, void(QPD_GraphState* state, float width)> GraphStateSetLineWidth{
    {"GraphStateSetLineWidth"}};

/// Non-zero when both fill areas with the same colour and transparency: which one is painted last cannot be seen.
inline constexpr HostOperation<81, 900, int(QPD_GraphState* one, QPD_GraphState* other)> GraphStateFillsAlike{
    {"GraphStateFillsAlike"}};

// The clip of a page object, PageObjectGetClipPath.

/// The box around what the clip leaves, in the space of the list that holds the object.
inline constexpr HostOperation<903, 0, FloatRect(QPD_ClipPath* clip)> ClipPathGetBBox{{"ClipPathGetBBox"}};

/// Non-zero when the object is clipped.
inline constexpr HostOperation<903, 1, int(QPD_ClipPath* clip)> ClipPathIsSet{{"ClipPathIsSet"}};

// Pictures of pages. A render context collects what is to be drawn. Contexts and options are kept for as long as the
// editor runs: make them once.

/// New options.
inline constexpr HostOperation<92, 0, QPD_RenderOptions*()> PDFRenderOptionsNew{{"PDFRenderOptionsNew"}};

/// Sets how colours are drawn; 0 draws them as they are.
inline constexpr HostOperation<92, 3, void(QPD_RenderOptions* options, int mode)> PDFRenderOptionsSetColorMode{
    {"PDFRenderOptionsSetColorMode"}};

/// Sets the colour of the background.
inline constexpr HostOperation<92, 5, void(QPD_RenderOptions* options, uint32_t color)> PDFRenderOptionsSetBackColor{
    {"PDFRenderOptionsSetBackColor"}};

/// Sets what else counts when a page is drawn. The usual flags are 0x11000101.
inline constexpr HostOperation<92, 9, void(QPD_RenderOptions* options, uint32_t flags)> PDFRenderOptionsSetFlags{
    {"PDFRenderOptionsSetFlags"}};

/// Lets the drawing pause, by what PauseGetHandle gives.
inline constexpr HostOperation<92, 12, void(QPD_RenderOptions* options, void* pauseHandle)> PDFRenderOptionsSetPause{
    {"PDFRenderOptionsSetPause"}};

/// A new empty context. The last argument is 1.
inline constexpr HostOperation<93, 0, QPD_RenderContext*(QPD_Page* page, int)> PDFRenderContextNew{
    {"PDFRenderContextNew"}};

/// Adds the content of a page, parsed when it was not yet. The matrix is that from page space to the device,
/// PDFPageGetDisplayMatrix. PDFAnnotListDisplay adds the annotations.
inline constexpr HostOperation<93, 4, void(QPD_RenderContext* context, QPD_Page* page, FloatMatrix matrix)>
    PDFRenderContextAddPage{{"PDFRenderContextAddPage"}};

/// Draws all that was added, the first as the lowest, and empties the context.
inline constexpr HostOperation<
    93, 9, void(QPD_RenderContext* context, QPD_RenderDevice* device, QPD_RenderOptions* options, int)>
    PDFRenderContextRender{{"PDFRenderContextRender"}};

// Devices to draw on.

/// A new device without a target, for BitmapDeviceAttach; release with RenderDeviceDestroy.
inline constexpr HostOperation<95, 0, QPD_RenderDevice*()> RenderDeviceNew{{"RenderDeviceNew"}};

/// Frees the device. What it draws on stays.
inline constexpr HostOperation<95, 1, void(QPD_RenderDevice* device)> RenderDeviceDestroy{{"RenderDeviceDestroy"}};

/// Fills and strokes the path; colour 0 leaves one of them out. The matrix is that to the device, and the line width
/// comes from the state. The arguments without a name are 2, 1, 0 and 0. 0 when nothing could be drawn.
inline constexpr HostOperation<95, 29,
                               int(QPD_RenderDevice* device, QPD_Path* path, FloatMatrix matrix, QPD_GraphState* state,
                                   uint32_t fill, uint32_t stroke, int, int, int, int)>
    RenderDeviceDrawPath{{"RenderDeviceDrawPath"}};

/// Makes the device draw on the bitmap, which must outlive it.
inline constexpr HostOperation<96, 3, int(QPD_RenderDevice* device, QS_Bitmap* bitmap, int)> BitmapDeviceAttach{
    {"BitmapDeviceAttach"}};

/// A new device that draws on a device context; release with RenderDeviceDestroy.
inline constexpr HostOperation<97, 0, QPD_RenderDevice*(HDC deviceContext)> DCRenderDeviceNew{{"DCRenderDeviceNew"}};

// Pauses of long drawings.

/// A new pause; release with PauseDestroy. The mode is 0 or 3.
inline constexpr HostOperation<38, 0, QPD_Pause*(QPD_Document* document, int mode), kAlsoForNull> PauseNew{
    {"PauseNew"}};

/// Frees the pause.
inline constexpr HostOperation<38, 1, void(QPD_Pause* pause)> PauseDestroy{{"PauseDestroy"}};

/// What PDFRenderOptionsSetPause takes; valid as long as the pause.
inline constexpr HostOperation<38, 8, void*(QPD_Pause* pause)> PauseGetHandle{{"PauseGetHandle"}};
