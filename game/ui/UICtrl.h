#pragma once
// The panel manager: opens panels by their id, knows which are open, and gives the back key to the top-most.
#include <deque>
#include <initializer_list>
#include <map>
#include <memory>
#include <vector>

#include "game/core/Prelude.h"
#include "game/ui/BackButton.h"
#include "game/ui/PanelData.h"
#include "game/ui/UI_PANEL.h"

class BasePanel;

class UICtrl : public Component {
 public:
  static inline Ref<UICtrl> Inst;

  /// None when it is open already: that one stays as it is. None, too, for a panel without a template.
  BasePanel* ShowPanel(UI_PANEL panel, const PanelData& data = {});
  BasePanel* ShowPanel(UI_PANEL panel, PanelType isPanelType, const PanelData& data);
  /// Opens what speaks about a panel, such as a tooltip, on the layer of the top-most one. When it is open already, it
  /// comes to the top, and nothing is returned.
  BasePanel* ShowAboveAll(UI_PANEL panel, const PanelData& data = {});
  bool IsActivePanel(UI_PANEL panel) const { return GetComponetPanel(panel); }
  /// The open panel, or none; of another class than the given one: none.
  BasePanel* GetComponetPanel(UI_PANEL panel) const;
  template <class T>
  T* GetComponetPanel(UI_PANEL panel) const {
    return dynamic_cast<T*>(GetComponetPanel(panel));
  }
  void EndPanel(UI_PANEL panel);
  /// Nothing lies on the main screen but what passes by itself. Ask before something opens without being asked for.
  bool IsMainScreenFree() const;

  /// At the start of a mode: opens the given panels, then those that wait since the mode before. `addstackPanel` waits
  /// for the next mode.
  void StartStackPanel(UI_PANEL addstackPanel, std::initializer_list<UI_PANEL> panels);
  void StartStackPanel(std::initializer_list<UI_PANEL> panels) { StartStackPanel(UI_PANEL::NONE, panels); }

  /// Receivers of the back key that are no panels.
  void AddBackButton(BackButton* receiver);
  void RemoveBackButton(BackButton* receiver);
  int IndexOfCurrentPosition(BackButton* receiver);  ///< 0 is asked first; -1: it is no receiver
  void BackBtnCtrl();                                ///< one press

  /// At a change of scenes.
  void ClearAllPopup(bool returnLogo);

  /// The panel that uses the stencil mask at present, or NONE.
  void SetStencilEnabledPanel(UI_PANEL panel);
  UI_PANEL StencilEnabledPanel = UI_PANEL::NONE;

  /// An instance below the manager, for no longer than this scene.
  Node* CreateResource(std::string_view path);
  template <class T>
  T* CreateResource(std::string_view path) {
    Node* made = CreateResource(path);
    return made ? made->get<T>() : nullptr;
  }

  SETTING(std::string, LogoObject, "");  ///< the template of the first screen, shown by every start

  void created() override;
  void update() override;
  void destroyed() override;

 private:
  friend class BasePanel;
  void ClosePanel(UI_PANEL panel, BasePanel& closed);
  void SortBackButtons();

  std::map<UI_PANEL, Ref<BasePanel>> Control;
  std::deque<UI_PANEL> stackPanel;
  std::vector<BackButton*> backButtons;
  bool UpdateBackBtnList = false;
  std::shared_ptr<const void> shownTexts;  // of the language that labels show
};
