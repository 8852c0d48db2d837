// Paths, graphics states, render devices and page rendering.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Empty path, owned, release with PathDestroy (76,1).
inline constexpr HostOperation<76, 0, QPD_Path*()> PathNew{{"PathNew"}};

/// Frees the path.
inline constexpr HostOperation<76, 1, void(QPD_Path* path)> PathDestroy{{"PathDestroy"}};

/// Adds a closed rectangle.
inline constexpr HostOperation<76, 11, void(QPD_Path* path, float left, float bottom, float right, float top)>
    PathAppendRect{{"PathAppendRect"}};

/// New default graph state (line width 1), owned, release with GraphStateDestroy.
inline constexpr HostOperation<81, 0, QPD_GraphState*()> GraphStateNew{{"GraphStateNew"}};

/// Frees the graph state.
inline constexpr HostOperation<81, 1, void(QPD_GraphState* gs)> GraphStateDestroy{{"GraphStateDestroy"}};

/// Line width.
inline constexpr HostOperation<81, 13, float(QPD_GraphState* state)> GraphStateGetLineWidth{{"GraphStateGetLineWidth"}};

/// Sets the line width.
inline constexpr HostOperation<81, 14, void(QPD_GraphState* gs, float width)> GraphStateSetLineWidth{
    {"GraphStateSetLineWidth"}};

/// Box of the clip region, in the coordinates of the object's list.
inline constexpr HostOperation<903, 0, FloatRect(QPD_ClipPath* path)> ClipPathGetBBox{{"ClipPathGetBBox"}};

/// Non-zero when the object is clipped.
inline constexpr HostOperation<903, 1, int(QPD_ClipPath* path)> ClipPathIsSet{{"ClipPathIsSet"}};

/// New options, owned by the host for the life of the process.
inline constexpr HostOperation<92, 0, QPD_RenderOptions*()> PDFRenderOptionsNew{{"PDFRenderOptionsNew"}};

/// 0 = normal colours.
inline constexpr HostOperation<92, 3, void(QPD_RenderOptions* options, int mode)> PDFRenderOptionsSetColorMode{
    {"PDFRenderOptionsSetColorMode"}};

/// Background colour.
inline constexpr HostOperation<92, 4, uint32_t(QPD_RenderOptions* options)> PDFRenderOptionsGetBackColor{
    {"PDFRenderOptionsGetBackColor"}};

/// Sets the background colour.
inline constexpr HostOperation<92, 5, void(QPD_RenderOptions* options, uint32_t colour)> PDFRenderOptionsSetBackColor{
    {"PDFRenderOptionsSetBackColor"}};

/// Sets the foreground colour.
inline constexpr HostOperation<92, 7, void(QPD_RenderOptions* options, uint32_t colour)> PDFRenderOptionsSetForeColor{
    {"PDFRenderOptionsSetForeColor"}};

/// Sets the rendering flags.
inline constexpr HostOperation<92, 9, void(QPD_RenderOptions* options, uint32_t flags)> PDFRenderOptionsSetFlags{
    {"PDFRenderOptionsSetFlags"}};

/// Takes the handle of PauseGetHandle; borrowed.
inline constexpr HostOperation<92, 12, void(QPD_RenderOptions* options, void* pauseHandle)> PDFRenderOptionsSetPause{
    {"PDFRenderOptionsSetPause"}};

/// A new context for drawing pages.
inline constexpr HostOperation<93, 0, QPD_RenderContext*(QPD_Page* page, int flag)> PDFRenderContextNew{
    {"PDFRenderContextNew"}};

/// Adds the page's objects under the display matrix.
inline constexpr HostOperation<93, 4, void(QPD_RenderContext* context, QPD_Page* page, FloatMatrix matrix)>
    PDFRenderContextAddPage{{"PDFRenderContextAddPage"}};

/// Draws everything added (last argument 0).
inline constexpr HostOperation<
    93, 9, void(QPD_RenderContext* context, QPD_RenderDevice* device, QPD_RenderOptions* options, int)>
    PDFRenderContextRender{{"PDFRenderContextRender"}};

/// Render device without target; owned, release with RenderDeviceDestroy (95,1).
inline constexpr HostOperation<95, 0, QPD_RenderDevice*()> RenderDeviceNew{{"RenderDeviceNew"}};

/// Frees a device made by DCRenderDeviceNew.
inline constexpr HostOperation<95, 1, void(QPD_RenderDevice* dev)> RenderDeviceDestroy{{"RenderDeviceDestroy"}};

/// Draws the path; colour 0 = nothing; fillMode 2, the last three 0 or 1,0,0; a recording device is enough for
/// tests.
inline constexpr HostOperation<95, 29,
                               int(QPD_RenderDevice* device, QPD_Path* path, FloatMatrix matrix,
                                   QPD_GraphState* graphState, uint32_t fill, uint32_t stroke, int fillMode, int, int,
                                   int)>
    RenderDeviceDrawPath{{"RenderDeviceDrawPath"}};

/// Makes the bitmap the device's target; the bitmap stays the caller's.
inline constexpr HostOperation<96, 3, int(QPD_RenderDevice* device, QS_Bitmap* bitmap, int flag)> BitmapDeviceAttach{
    {"BitmapDeviceAttach"}};

/// Render device on a device context, owned, release with RenderDeviceDestroy.
inline constexpr HostOperation<97, 0, QPD_RenderDevice*(HDC dc)> DCRenderDeviceNew{{"DCRenderDeviceNew"}};

/// Pause object for long renderings (modes 0 and 3); owned, release with PauseDestroy; a stub that never pauses
/// is enough.
inline constexpr HostOperation<38, 0, QPD_Pause*(QPD_Document* document, int mode)> PauseNew{{"PauseNew"}};

/// Frees the pause object.
inline constexpr HostOperation<38, 1, void(QPD_Pause* pause)> PauseDestroy{{"PauseDestroy"}};

/// Borrowed handle that the renderer takes.
inline constexpr HostOperation<38, 8, void*(QPD_Pause* pause)> PauseGetHandle{{"PauseGetHandle"}};

/// Chains the pause of the export step.
inline constexpr HostOperation<38, 9, void(QPD_Pause* pause, QPD_Pause* outer)> PauseSetOuter{{"PauseSetOuter"}};
