// The ribbon: categories, panels, elements, buttons and menus.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// New category, borrowed.
inline constexpr HostOperation<151, 0, QN_RibbonCategory*(QN_RibbonBar* bar, const char* name, const char16_t* title)>
    RibbonBarAddCategory{{"RibbonBarAddCategory"}};

/// Category by name, borrowed, 0 when absent.
inline constexpr HostOperation<151, 6, QN_RibbonCategory*(QN_RibbonBar* bar, const char* name)> RibbonBarGetCategory{
    {"RibbonBarGetCategory"}};

/// Refreshes the enabled states.
inline constexpr HostOperation<151, 14, void(QN_RibbonBar* bar)> RibbonBarUpdate{{"RibbonBarUpdate"}};

/// Element by its three names, borrowed, 0 when absent.
inline constexpr HostOperation<
    151, 15, QN_RibbonElement*(QN_RibbonBar* bar, const char* category, const char* panel, const char* element)>
    RibbonBarFindElement{{"RibbonBarFindElement"}};

/// Panel by name, borrowed, 0 when absent.
inline constexpr HostOperation<152, 11, QN_RibbonPanel*(QN_RibbonCategory* category, const char* name)>
    RibbonCategoryGetPanel{{"RibbonCategoryGetPanel"}};

/// New panel at the position (-1 at the end), borrowed.
inline constexpr HostOperation<
    152, 16, QN_RibbonPanel*(QN_RibbonCategory* cat, const char* name, const char16_t* title, int zero, int position)>
    RibbonCategoryAddPanel{{"RibbonCategoryAddPanel"}};

/// New button at the position (-1 at the end), 0 for a missing panel.
inline constexpr HostOperation<
    153, 0, QN_RibbonButton*(QN_RibbonPanel* panel, int zero, const char* name, const char16_t* title, int position)>
    RibbonPanelAddButton{{"RibbonPanelAddButton"}};

/// Element by name, borrowed, 0 when absent.
inline constexpr HostOperation<153, 9, QN_RibbonElement*(QN_RibbonPanel* panel, const char* name)>
    RibbonPanelGetElement{{"RibbonPanelGetElement"}};

/// New menu item under the element, 0 on failure.
inline constexpr HostOperation<154, 0,
                               QN_RibbonButton*(QN_RibbonElement* el, int zero, const char* name, const char16_t* title,
                                                int z1, int z2, int z3, int z4)>
    RibbonElementAddSubItem{{"RibbonElementAddSubItem"}};

/// Called when the user clicks.
inline constexpr HostOperation<154, 1, void(QN_RibbonElement* el, void (*proc)(void* clientData))>
    RibbonElementSetClickProc{{"RibbonElementSetClickProc"}};

/// Asked whenever the element is shown or updated.
inline constexpr HostOperation<154, 2, void(QN_RibbonElement* el, int (*proc)(void* clientData))>
    RibbonElementSetEnabledProc{{"RibbonElementSetEnabledProc"}};

/// Asked whenever the element is shown or updated.
inline constexpr HostOperation<154, 3, void(QN_RibbonElement* el, int (*proc)(void* clientData))>
    RibbonElementSetCheckedProc{{"RibbonElementSetCheckedProc"}};

/// Datum for the three procedures; the host calls release exactly once when the element goes or the datum is
/// replaced.
inline constexpr HostOperation<154, 7, void(QN_RibbonElement* el, void* data, void (*release)(void* data))>
    RibbonElementSetClientData{{"RibbonElementSetClientData"}};

/// Sets the keyboard accelerator.
inline constexpr HostOperation<154, 9, void(QN_RibbonElement* el, int zero, int one1, int one2, int character)>
    RibbonElementSetAccelerator{{"RibbonElementSetAccelerator"}};

/// Key tip text, unchanged.
inline constexpr HostOperation<154, 11, void(QN_RibbonElement* el, const char16_t* keyTip)> RibbonElementSetKeyTip{
    {"RibbonElementSetKeyTip"}};

/// Title.
inline constexpr HostOperation<154, 13, void(QN_RibbonElement* el, const char16_t* title)> RibbonElementSetTitle{
    {"RibbonElementSetTitle"}};

/// Tooltip.
inline constexpr HostOperation<154, 15, void(QN_RibbonElement* el, const char16_t* text)> RibbonElementSetTooltip{
    {"RibbonElementSetTooltip"}};

/// Borrowed menu of the element, 0 when none.
inline constexpr HostOperation<154, 34, QN_RibbonMenu*(QN_RibbonElement* element)> RibbonElementGetMenu{
    {"RibbonElementGetMenu"}};

/// Skin names of the icons.
inline constexpr HostOperation<154, 50, void(QN_RibbonElement* el, const char16_t* large, const char16_t* small)>
    RibbonElementSetIcons{{"RibbonElementSetIcons"}};

/// Sets a display option.
inline constexpr HostOperation<154, 56, void(QN_RibbonElement* el, int option)> RibbonElementSetOption{
    {"RibbonElementSetOption"}};

/// Non-zero when the element is enabled.
inline constexpr HostOperation<154, 73, int(QN_RibbonElement* element)> RibbonElementGetState{
    {"RibbonElementGetState"}};

/// Its ribbon element, borrowed, 0 when none.
inline constexpr HostOperation<155, 0, QN_RibbonElement*(QN_RibbonButton* button)> RibbonButtonGetElement{
    {"RibbonButtonGetElement"}};

/// Sets a display option.
inline constexpr HostOperation<155, 1, void(QN_RibbonButton* button, int option)> RibbonButtonSetOption{
    {"RibbonButtonSetOption"}};

/// Non-zero when the menu item is enabled.
inline constexpr HostOperation<166, 26, int(QN_RibbonMenu* menu, const char* itemName)> RibbonMenuGetItemState{
    {"RibbonMenuGetItemState"}};
