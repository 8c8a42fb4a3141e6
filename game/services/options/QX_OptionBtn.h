#pragma once
#include <string>

#include "engine/widgets/Sprite.h"
#include "game/services/options/QX_OptionBtnBasic.h"

/// A button that leads somewhere, or does something: <use path="UI/UIContent/OptionButton" Toggle="Support"/>
class QX_OptionBtn : public QX_OptionBtnBasic {
 public:
  void OnClickToggle() override;
  CLICK(QX_OptionBtn, OnClickToggle);
  void update() override;

 protected:
  void SetToggle(const OptionbtnAttribute& attribute) override;

 private:
  void ShowIcon(std::string picture);
  void Link();
  void SendSupportMail();
  Routine Save();

  LINK(Sprite, Icon);
  SETTING(Vec2, labelBesideIcon, (Vec2{14, 0}));  ///< how far an icon moves the text
  std::string errorCode;                          // what the last try to link the account said
  bool isLoginEnd = false;                        // it has an answer, which was not told yet
  Vec3 labelPlace;                                // of the text without an icon
  bool hasLabelPlace = false;
};
