// The handles and plain values that pass between the plug-in and its host.
//
// A handle names one host object for as long as that object's document is open: equal handles, same object.
// Handles are opaque here; each kind has a type of its own, so that the compiler keeps them apart.
#pragma once

#include <cstddef>
#include <cstdint>

// The editor's own objects.
struct QN_ActionCommand;
struct QN_ActionData;
struct QN_ActionDict;
struct QN_Annot;
struct QN_CallbackObject;
struct QN_DocHelper;
struct QN_DocView;
struct QN_Document;
struct QN_HFT;
struct QN_HtmlView;
struct QN_HtmlViewCallbacks;
struct QN_MessageDialog;
struct QN_Page;
struct QN_PageAux;
struct QN_PageObjectChange;
struct QN_PageTextSource;
struct QN_PageView;
struct QN_Panel;
struct QN_PanelManager;
struct QN_ProgressBar;
struct QN_RibbonBar;
struct QN_RibbonButton;
struct QN_RibbonCategory;
struct QN_RibbonElement;
struct QN_RibbonMenu;
struct QN_RibbonPanel;
struct QN_TextSelection;
struct QN_Theme;
struct QN_Tool;
struct QN_Window;

// PDF documents and what is in them.
struct QPD_Annot;
struct QPD_AnnotList;
struct QPD_Array;
struct QPD_CIDFont;
struct QPD_CharExtent;
struct QPD_ClipPath;
struct QPD_ColorConverter;
struct QPD_ContentGenerator;
struct QPD_ContentMark;
struct QPD_ContentMarkItem;
struct QPD_ContentMarkItemRef;
struct QPD_ConvertOptions;
struct QPD_ConvertProgress;
struct QPD_ConverterCallbacksHandler;
struct QPD_ConverterSource;
struct QPD_Dictionary;
struct QPD_DocWriter;
struct QPD_Document;
struct QPD_FixCallbacksHandler;
struct QPD_Font;
struct QPD_Form;
struct QPD_FormControl;
struct QPD_FormField;
struct QPD_GraphState;
struct QPD_Image;
struct QPD_InteractiveForm;
struct QPD_LR_Context;
struct QPD_LR_ElementListRef;
struct QPD_LR_ElementRef;
struct QPD_LR_StructureElementRef;
struct QPD_MarkInfo;
struct QPD_MarkedContentRef;
struct QPD_Metadata;
struct QPD_Object;
struct QPD_ObjectRef;
struct QPD_PDFUAFixer;
struct QPD_Page;
struct QPD_PageObject;
struct QPD_PageObjectHolder;
struct QPD_Parser;
struct QPD_Path;
struct QPD_Pause;
struct QPD_ProgressHandler;
struct QPD_RenderContext;
struct QPD_RenderDevice;
struct QPD_RenderOptions;
struct QPD_SelectionDocBuilder;
struct QPD_Stream;
struct QPD_StreamAcc;
struct QPD_StructElement;
struct QPD_StructNamespace;
struct QPD_StructNode;
struct QPD_StructTree;
struct QPD_TaggedPDFConverter;
struct QPD_TextPage;
struct QPD_TextState;
struct QPD_ValidationProfile;
struct QPD_Validator;
struct QPD_ValidatorContentLocation;
struct QPD_ValidatorElementLocation;
struct QPD_ValidatorFeedbackItem;
struct QPD_ValidatorObjectLocation;
struct QPD_ValidatorOtherLocation;
struct QPD_ValidatorPageLocation;

// Strings, arrays, files and pictures.
struct QS_Bitmap;
struct QS_BitmapSource;
struct QS_ByteString;
struct QS_CancelCheck;
struct QS_DWordArray;
struct QS_DateTime;
struct QS_FileAccess;
struct QS_FileStream;
struct QS_FileWriteStream;
struct QS_ImageEncoder;
struct QS_IntArray;
struct QS_PtrArray;
struct QS_RectRegion;
struct QS_TextRangeSet;
struct QS_WideString;
struct QS_WideStringArray;
struct QS_WordArray;
struct QS_XMLElement;

// Recognised layout.
struct LRContentElement;
struct LROptions;
struct LRPageObjectElement;

// Records that are laid out in records.h.
struct ConverterReportCallbacks;
struct DocumentOpenRequest;
struct HostUndoRecord;
struct LocalTimeRecord;
struct MessageBoxCheckBox;
struct SaveAsTypeHandlerRecord;
struct TextCharPos;
struct TextPageCharInfo;
struct _qn_action_callbacks_;
struct _qn_app_event_callbacks_;
struct _qn_doc_event_callbacks_;
struct _qn_hostobj_callbacks_;
struct _qn_page_event_callbacks_;
struct _qn_pageview_event_callbacks_;
struct _qn_panel_callbacks_;
struct _qn_tool_callbacks_;
struct _qn_winmsg_callbacks_;
struct _qpd_Oprerate_callbacks_;
struct _qpd_converter_callbacks_;
struct _qpd_progress_callbacks_;

// Platform types that the host only passes on.
struct HDC__;
using HDC = HDC__*;
struct LOGFONTW;
struct IFileDialog;
struct MSG;
struct MFC_CFileDialog;

/// A point in page space.
struct FloatPoint {
  float x = 0;
  float y = 0;
};

/// A box in page space. An all-zero box stands for "none".
struct FloatRect {
  float left = 0;
  float bottom = 0;
  float right = 0;
  float top = 0;
};

/// Maps (x, y) to (a x + c y + e, b x + d y + f).
struct FloatMatrix {
  float a = 1;
  float b = 0;
  float c = 0;
  float d = 1;
  float e = 0;
  float f = 0;
};

/// A point in device pixels.
struct IntPoint {
  int32_t x = 0;
  int32_t y = 0;
};

/// A box in device pixels, y downwards; right and bottom lie outside.
struct IntRect {
  int32_t left = 0;
  int32_t top = 0;
  int32_t right = 0;
  int32_t bottom = 0;
};

/// What `PDFObjectGetType` answers.
enum PDFObjectType : int {
  kPDFBoolean = 1,
  kPDFNumber = 2,
  kPDFString = 3,
  kPDFName = 4,
  kPDFArray = 5,
  kPDFDictionary = 6,
  kPDFStream = 7,
  kPDFNull = 8,
  kPDFReference = 9,
};

/// What `PageObjectGetType` answers.
enum PageObjectType : int {
  kPageObjectText = 1,
  kPageObjectPath = 2,
  kPageObjectImage = 3,
  kPageObjectShading = 4,
  kPageObjectForm = 5,
  kPageObjectInlineImage = 6,
  kPageObjectEmptyMark = 7,
};

/// What `StructNodeGetKind` answers.
enum StructNodeKind : int {
  kStructElement = 0,
  kStructMarkedContent = 1,
  kStructObjectReference = 2,
};

/// The texts of a structure element, as `StructElementGetText` counts them.
enum StructTextKind : uint32_t {
  kStructTitle = 0,
  kStructLanguage = 1,
  kStructAlternateText = 2,
  kStructExpansion = 3,
  kStructActualText = 4,
};

/// What `ObjectRefGetKind` answers.
enum StructObjectKind : int {
  kStructOtherObject = 0,
  kStructImage = 1,
  kStructForm = 2,
  kStructAnnotation = 3,
};

/// What `PDFFormFieldGetType` answers.
enum FormFieldType : int {
  kFieldUnknown = 0,
  kFieldPushButton = 1,
  kFieldRadioButton = 2,
  kFieldCheckBox = 3,
  kFieldText = 4,
  kFieldRichText = 5,
  kFieldFile = 6,
  kFieldListBox = 7,
  kFieldComboBox = 8,
  kFieldSignature = 9,
};

// A dictionary, an array and a stream are PDF objects too: the same handle, seen as an object.
inline QPD_Object* AsObject(QPD_Dictionary* dictionary) { return reinterpret_cast<QPD_Object*>(dictionary); }
inline QPD_Object* AsObject(QPD_Array* array) { return reinterpret_cast<QPD_Object*>(array); }
inline QPD_Object* AsObject(QPD_Stream* stream) { return reinterpret_cast<QPD_Object*>(stream); }
