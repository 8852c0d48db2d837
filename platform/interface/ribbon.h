// The ribbon: categories hold panels, panels hold elements, and an element may have a menu of further ones.
//
// Names are for programs, titles for people. All of it belongs to the ribbon, and is null when there is none of that
// name. A position counts from 0; -1 is the end.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Adds a category at the end.
inline constexpr HostOperation<151, 0,
                               QN_RibbonCategory*(QN_RibbonBar* ribbon, const char* name, const char16_t* title)>
    RibbonBarAddCategory{{"RibbonBarAddCategory"}};

/// The category with that name.
inline constexpr HostOperation<151, 6, QN_RibbonCategory*(QN_RibbonBar* ribbon, const char* name)> RibbonBarGetCategory{
    {"RibbonBarGetCategory"}};

/// Asks all elements again whether they are enabled.
inline constexpr HostOperation<151, 14, void(QN_RibbonBar* ribbon)> RibbonBarUpdate{{"RibbonBarUpdate"}};

/// The element with that name in that panel.
inline constexpr HostOperation<
    151, 15, QN_RibbonElement*(QN_RibbonBar* ribbon, const char* category, const char* panel, const char* element)>
    RibbonBarFindElement{{"RibbonBarFindElement"}};

/// The panel with that name.
inline constexpr HostOperation<152, 11, QN_RibbonPanel*(QN_RibbonCategory* category, const char* name)>
    RibbonCategoryGetPanel{{"RibbonCategoryGetPanel"}};

/// Adds a panel.
inline constexpr HostOperation<
    152, 16, QN_RibbonPanel*(QN_RibbonCategory* category, const char* name, const char16_t* title, int, int position)>
    RibbonCategoryAddPanel{{"RibbonCategoryAddPanel"}};

/// Adds a button. RibbonButtonGetElement leads to its element.
inline constexpr HostOperation<
    153, 0, QN_RibbonButton*(QN_RibbonPanel* panel, int, const char* name, const char16_t* title, int position)>
    RibbonPanelAddButton{{"RibbonPanelAddButton"}};

/// The element with that name.
inline constexpr HostOperation<153, 9, QN_RibbonElement*(QN_RibbonPanel* panel, const char* name)>
    RibbonPanelGetElement{{"RibbonPanelGetElement"}};

// Elements: buttons and menu items.

/// Adds an item at the end of the element's menu.
inline constexpr HostOperation<154, 0,
                               QN_RibbonButton*(QN_RibbonElement* element, int, const char* name, const char16_t* title,
                                                int, int, int, int)>
    RibbonElementAddSubItem{{"RibbonElementAddSubItem"}};

/// Sets what a click calls.
inline constexpr HostOperation<154, 1, void(QN_RibbonElement* element, void (*procedure)(void* clientData))>
    RibbonElementSetClickProc{{"RibbonElementSetClickProc"}};

/// Sets what tells whether the element can be clicked; asked whenever it is shown or updated.
inline constexpr HostOperation<154, 2, void(QN_RibbonElement* element, int (*procedure)(void* clientData))>
    RibbonElementSetEnabledProc{{"RibbonElementSetEnabledProc"}};

/// Sets what tells whether the element is checked; asked whenever it is shown or updated.
inline constexpr HostOperation<154, 3, void(QN_RibbonElement* element, int (*procedure)(void* clientData))>
    RibbonElementSetCheckedProc{{"RibbonElementSetCheckedProc"}};

/// Sets what the three procedures are called with. `release`, which may be null, is called once, when the element goes
/// or gets other data.
inline constexpr HostOperation<154, 7, void(QN_RibbonElement* element, void* data, void (*release)(void* data)),
                               kAlsoForNull>
    RibbonElementSetClientData{{"RibbonElementSetClientData"}};

/// Sets the character that stands for a click on the keyboard. The arguments without a name are 0, 1 and 1.
inline constexpr HostOperation<154, 9, void(QN_RibbonElement* element, int, int, int, int character)>
    RibbonElementSetAccelerator{{"RibbonElementSetAccelerator"}};

/// Sets the letters that choose the element after Alt was pressed.
inline constexpr HostOperation<154, 11, void(QN_RibbonElement* element, const char16_t* keyTip)> RibbonElementSetKeyTip{
    {"RibbonElementSetKeyTip"}};

/// Sets the title.
inline constexpr HostOperation<154, 13, void(QN_RibbonElement* element, const char16_t* title)> RibbonElementSetTitle{
    {"RibbonElementSetTitle"}};

/// Sets the text that is shown while the pointer rests on the element.
inline constexpr HostOperation<154, 15, void(QN_RibbonElement* element, const char16_t* text)> RibbonElementSetTooltip{
    {"RibbonElementSetTooltip"}};

/// The menu of the element; null when it has none.
inline constexpr HostOperation<154, 34, QN_RibbonMenu*(QN_RibbonElement* element)> RibbonElementGetMenu{
    {"RibbonElementGetMenu"}};

/// Sets the icons, by their names in the skin.
inline constexpr HostOperation<154, 50, void(QN_RibbonElement* element, const char16_t* large, const char16_t* small)>
    RibbonElementSetIcons{{"RibbonElementSetIcons"}};

/// Sets how the element is shown. The usual option is 1.
inline constexpr HostOperation<154, 56, void(QN_RibbonElement* element, int option)> RibbonElementSetOption{
    {"RibbonElementSetOption"}};

/// Non-zero when the element can be clicked.
inline constexpr HostOperation<154, 73, int(QN_RibbonElement* element)> RibbonElementGetState{
    {"RibbonElementGetState"}};

/// The element of the button.
inline constexpr HostOperation<155, 0, QN_RibbonElement*(QN_RibbonButton* button)> RibbonButtonGetElement{
    {"RibbonButtonGetElement"}};

/// Sets how the button is shown. The usual option is 1.
inline constexpr HostOperation<155, 1, void(QN_RibbonButton* button, int option)> RibbonButtonSetOption{
    {"RibbonButtonSetOption"}};

/// Non-zero when the item with that name can be clicked.
inline constexpr HostOperation<166, 26, int(QN_RibbonMenu* menu, const char* name)> RibbonMenuGetItemState{
    {"RibbonMenuGetItemState"}};
