/*
 * Builds the menu for one row of the Tags panel and shows it. A row with a node gets the groups
 * for edits, tools, content, document and view; without a node there are just the two commands
 * that create a structure. Rights and the number of selected rows are read once at the start and
 * decide which entries appear. Edits wrapped by IfEditable ask the view again when they run. The
 * entries capture the TagMenu itself, which must therefore outlive them.
 */
#include "ui/tags/tag_menu.h"

#include <algorithm>

#include "common/dialogs/command_menu.h"
#include "common/document_access.h"
#include "core/application.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/structure_root.h"
#include "platform/interface/document.h"
#include "platform/interface/permissions.h"
#include "ui/tags/selection_tagger.h"
#include "ui/tags/tag_commands.h"
#include "ui/tags/tag_search.h"

namespace accessibility_plugin {

namespace {

/// One opening of the menu. It has only the entries that apply, in groups with a separator between them.
class TagMenu {
 public:
  TagMenu(CTagPanelView& view, Kivra::TreeItem item)
      : view_(view),
        commands_(view, item),
        tagger_(view),
        node_(view.GetItemNode(item)),
        canEdit_(view.CanEdit()),
        canCopy_(DocumentCheckUserPermission(FindShownDocument(view.GetDocument()), kPermissionCopy)),
        isSingle_(view.GetTree().GetSelectedCount() == 1),
        menu_(view.GetDocument()) {}

  void Show() {
    if (node_) {
      AddEdits();
      AddTools();
      AddContentCommands();
      AddDocumentCommands();
      AddViewCommands();
    } else {
      // These two bypass Add, so they appear in a locked document as well, with canEdit_ handed to
      // the menu.
      menu_.Add(u"IDS_STR_TAG_CREATETAGSROOT", IfEditable([this] { commands_.OnCreateTagsRoot(); }), canEdit_);
      menu_.Add(u"IDS_STR_TAG_ADDTAGSTODOCUMENT", IfEditable([this] { commands_.OnAddTagsToDocument(); }), canEdit_);
    }
    menu_.Show(view_.GetHandle());
  }

 private:
  using Command = CommandMenu::Command;

  void AddEdits() {
    AddEdit(u"IDS_STR_TAG_NEWTAG", true, [this] { tagger_.OnNewTag(); });
    EndGroup();
    AddEdit(u"IDS_STR_MENU_CUT", view_.CanCutSelection(), [this] { view_.CutSelection(); });
    AddEdit(u"IDS_STR_MENU_PASTE", view_.CanPaste(Placement::kBeside), [this] { view_.Paste(Placement::kBeside); });
    AddEdit(u"IDS_STR_MENU_PASTE_CHILD", view_.CanPaste(Placement::kInto), [this] { view_.Paste(Placement::kInto); });
    AddEdit(u"IDS_STR_TAG_DELETETAG", view_.CanDeleteSelection(), [this] { view_.DeleteSelection(); });
    AddEdit(u"IDS_STR_TAG_Del_Empty_Tags", true, [this] { commands_.OnDeleteEmptyTags(); });
    EndGroup();
  }

  void AddTools() {
    AddEdit(u"IDS_STR_TAG_Reading_Order", true, [] { theApp.ShowReadingOrderDialog(); });
    EndGroup();
    AddEdit(u"IDS_STR_TABLEEDITOR", node_->GetType() == u"Table", [this] { commands_.OnTableEditor(); });
    EndGroup();
  }

  void AddContentCommands() {
    // Finding a tag changes nothing in the document, so this entry does not depend on the right to
    // edit.
    Add(u"IDS_STR_TAG_FINDTAGFROMSELECTION", HasSelectionToFind(view_), [this] { OnFindTagFromSelection(view_); });
    AddEdit(u"IDS_STR_TAG_CREATETAGFROMSELECTION", tagger_.HasContentToTag(),
            [this] { tagger_.OnCreateTagFromSelection(); });
    AddEdit(u"IDS_STR_MENU_FIND", true, [this] { commands_.OnFind(); });
    EndGroup();
    const bool isRoot = IsStructureRoot(node_);
    AddEdit(u"IDS_STR_TAG_CHANGETAGTOARTIFACT",
            !isRoot && std::ranges::all_of(view_.GetSelectedTagNodes(), IsMarkedContent),
            [this] { commands_.OnChangeToArtifact(); });
    Add(u"IDS_STR_TAG_COPYCONTENTSTOCLIPBOARD",
        canCopy_ && isSingle_ && !isRoot && lumarch::FindReference(node_, IsMarkedContent),
        [this] { commands_.OnCopyContents(); });
    EndGroup();
  }

  void AddDocumentCommands() {
    // The maps can be opened in a locked document too, under a name that does not speak of
    // editing.
    Add(canEdit_ ? u"IDS_STR_TAG_EDITCLASSMAP" : u"IDS_STR_TAG_CLASS_MAP", true, [this] { commands_.OnClassMap(); });
    Add(canEdit_ ? u"IDS_STR_TAG_EDITROLEMAP" : u"IDS_STR_TAG_ROLE_MAP", true, [this] { commands_.OnRoleMap(); });
    EndGroup();
    // The group has just been closed and is empty again, so leaving here causes no doubled
    // separator.
    if (!canEdit_) return;
    AddCheck(u"IDS_STR_TAG_TAGANNOTATIONS", view_.AreAnnotationsTagged(), [this] { view_.OnTagAnnotations(); });
    AddCheck(u"IDS_STR_TAG_DOCUMENTISTAGGEDPDF", lumarch::IsMarkedAsTagged(view_.GetDocument()),
             IfEditable([this] { commands_.OnDocumentIsTagged(); }));
    EndGroup();
  }

  void AddViewCommands() {
    Add(u"IDS_STR_CHECK_MENU_SHOWINCONTENTPANEL", isSingle_ && IsContentReference(node_),
        [this] { commands_.OnShowInContentPanel(); });
    AddRoleMapping(u"IDS_STR_TAG_APPLYROLEMAP", RoleMapping::kRoleMap);
    AddRoleMapping(u"IDS_STR_TAG_APPLYROLEMAP2", RoleMapping::kNamespaces);
    if (canCopy_) {
      AddCheck(u"IDS_STR_MENU_HIGHLIGHTCONTENT", IsTagContentHighlighted(), [this] { commands_.OnHighlightContent(); });
    }
    Add(u"IDS_STR_CONTENT_MENU_PROPERTIES", true, [this] { commands_.OnProperties(); });
  }

  void AddRoleMapping(const char16_t* key, RoleMapping mapping) {
    // The view has one mapping at a time, so at most one of the two entries is checked.
    AddCheck(key, view_.GetRoleMapping() == mapping, [this, mapping] { view_.ToggleRoleMapping(mapping); });
  }

  void Add(const char16_t* key, bool applies, Command command) {
    if (!applies) return;
    menu_.Add(key, std::move(command));
    isGroupEmpty_ = false;
  }
  void AddEdit(const char16_t* key, bool applies, Command command) {
    // The right to edit is tested twice: here to leave the entry out, and in IfEditable when the
    // command runs.
    Add(key, canEdit_ && applies, IfEditable(std::move(command)));
  }
  void AddCheck(const char16_t* key, bool isChecked, Command command) {
    menu_.AddCheck(key, isChecked, std::move(command));
    isGroupEmpty_ = false;
  }
  void EndGroup() {
    // The exchange marks the next group as empty and tells whether this one was. In a locked
    // document AddEdits and AddTools add nothing, so their four calls add no separator and the
    // menu does not begin with one.
    if (!std::exchange(isGroupEmpty_, true)) menu_.AddSeparator();
  }

  /// The command, run only when the document may be edited: it may have been locked while the menu was open.
  Command IfEditable(Command command) {
    // If the right is gone by the time of the click, the command does nothing and shows no
    // message.
    return [this, command = std::move(command)] {
      if (view_.CanEdit()) command();
    };
  }

  CTagPanelView& view_;
  TagCommands commands_;
  SelectionTagger tagger_;
  /// The node of the row; empty in a document without structure.
  const TagNode node_;
  // The state when the menu was opened. It decides about entries, not about whether a guarded
  // command may still run.
  const bool canEdit_;
  const bool canCopy_;
  const bool isSingle_;
  CommandMenu menu_;
  // Starts as true so that no separator can come before the first entry. Whatever adds an entry to
  // a group must set it to false.
  bool isGroupEmpty_ = true;
};

}  // namespace

// The TagMenu is a temporary that lives until Show returns, so the chosen command has to run
// before that.
void ShowTagMenu(CTagPanelView& view, Kivra::TreeItem item) { TagMenu(view, item).Show(); }

}  // namespace accessibility_plugin
