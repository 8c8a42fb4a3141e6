/*
 * Tests the panel manager, partly with small screens defined here and partly with the game's own
 * templates. The fixture writes templates for four ids, one on the lowest layer, two on the middle
 * one and one on the top one; open() then shows them through UICtrl. Tests act through the
 * manager, back() and click(), let time pass with frames() or run(), and read the result from
 * isOpen(), the counters of ExampleScreen and Listener, and the log. Closed screens go to a pool,
 * so several tests rely on getting the same instance again.
 */
#include "game/ui/UICtrl.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <regex>
#include <set>

#include "engine/motion/Particles.h"
#include "engine/puppets/Puppet.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "game/account/TestAccount.h"
#include "game/core/GameManager.h"
#include "game/core/Resource.h"
#include "game/core/events/GameEventHandler.h"
#include "game/tables/Sounds.h"
#include "game/tables/texts/LanguageList.h"
#include "game/ui/TestPanels.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Chosen for their layers: strip opens on Bottom, screen and other on Normal, top on TopView. The
// tests of depth and of the back key depend on that.
constexpr UI_PANEL strip = UI_PANEL::QX_BossPanel, screen = UI_PANEL::QX_TimePanel, other = UI_PANEL::QX_CodePanel,
                   top = UI_PANEL::QX_LogOutControl;
constexpr GameEventType kind = GameEventType::COSTUME_SELECT;

/// A screen as any other: this class and a template.
struct ExampleScreen : BasePanel {
  ExampleScreen() { EventTypeList = {kind}; }
  LINK(Label, greeting);
  std::function<void()> whileOpening;
  int heard = 0, cleared = 0;
  void InitChild(const PanelData& data) override {
    greeting->setText(fmt::format("Hello {}, {}", data.Get<std::string>(0, "nobody"), data.Get<int>(1)));
    // The hook is taken out before it runs, because it may open this same instance again. Left in
    // place, it would call itself without end.
    if (auto call = std::exchange(whileOpening, nullptr)) call();
  }
  void ChildHandleGameEvent(GameEvent&) override { heard++; }
  void ChildClearObj() override { cleared++; }
};
REGISTER_COMPONENT(ExampleScreen);

struct QuietScreen : ExampleScreen {
  bool ignoreVolumeDown() const override { return true; }
};
REGISTER_COMPONENT(QuietScreen);

struct Listener : GameEventHandler {
  int heard = 0;
  std::vector<GameEventType> EventList() override { return {kind}; }
  void HandleGameEvent(GameEvent&) override { heard++; }
};
REGISTER_COMPONENT(Listener);

struct UICtrlTest : testing::Test, TestPanels {
  /// The template of a panel with some of the toolkit's panels, the first of them its root, and an effect.
  void addScreen(UI_PANEL panel, int panels = 1, const char* name = "ExampleScreen") {
    std::string inner;
    // Counts from 1, as the root is the first panel: with panels = 3 this adds the depths 1 and 2
    // below it.
    for (int i = 1; i < panels; i++) inner += fmt::format("<panel depth='{}'><sprite picture='White'/></panel>", i);
    addTemplate(
        std::string(PanelControl::GetDescription(panel)->path),
        fmt::format(
            "<panel class='{}'><label id='greeting'/><button name='{}Close' picture='Icon_Close' click='EndPanel'/>"
            "<node class='Listener'/><particles burst='1'/><puppet file='spine/hero'/>{}</panel>",
            name, nameOf(panel), inner));
  }
  ExampleScreen& open(UI_PANEL panel, PanelData data = {}) {
    // The panel must be closed and have a template, since ShowPanel gives null otherwise and the
    // result is dereferenced here.
    return dynamic_cast<ExampleScreen&>(*ui().ShowPanel(panel, data));
  }
  static std::vector<int> ordersOf(BasePanel& panel) {
    std::vector<int> orders;
    for (auto& one : panel.node().findAll<engine::Panel>()) orders.push_back(one->order);
    for (auto& one : panel.node().findAll<Particles>()) orders.push_back(one->order);
    auto puppet = panel.node().find<Puppet>();
    // The particles come last in the list, so back() is their order, and the puppet has to share
    // it.
    EXPECT_TRUE(puppet->order == orders.back() && puppet->layer == panel.LayerName());
    return orders;
  }

  UICtrlTest() {
    addScreen(strip, 3);
    addScreen(screen, 2);
    addScreen(other);
    addScreen(top);
  }
  /// Some ids stand for screens that the game does without.
  bool hasTemplate(UI_PANEL panel) { return world.part<Templates>().has(PanelControl::GetDescription(panel)->path); }
};

TEST_F(UICtrlTest, AllPanelsOpenAndClose) {
  // Ids are numbered from 1 without gaps. One beyond this bound is not visited, here or in the
  // next test.
  for (int i = 1; i <= 131; i++) {
    UI_PANEL panel{i};
    if (!hasTemplate(panel)) continue;
    BasePanel* opened = ui().ShowPanel(panel);
    ASSERT_TRUE(opened) << nameOf(panel);
    // Without a hero, news, a tile, or anybody who is dead.
    bool closesAtOnce = panel == UI_PANEL::QX_LevelUp || panel == UI_PANEL::QX_GuildMagazine ||
                        panel == UI_PANEL::QX_InfinityDGPaidRevivePanel ||
                        (panel >= UI_PANEL::QX_InfinityDGBattlePanel && panel <= UI_PANEL::QX_InfinityDGRevivePanel);
    // A panel that closes during its own opening still has to be returned, which the assertion
    // above checks; it just must not count as open.
    EXPECT_EQ(isOpen(panel), !closesAtOnce) << nameOf(panel);
    frames();
    ui().EndPanel(panel);
    frames(30);
    EXPECT_FALSE(isOpen(panel)) << nameOf(panel);
  }
}

/// A slip in a file costs one widget, not the game.
TEST_F(UICtrlTest, AScreenOpensWithoutAnyOfItsWidgets) {
  auto read = [&](const std::string& path) {
    std::ifstream in(folder / (path + ".xml"));
    return std::string{std::istreambuf_iterator<char>(in), {}};
  };
  std::map<std::string, std::set<UI_PANEL>> users;  // of each file
  for (int i = 1; i <= 131; i++) {
    if (!hasTemplate(UI_PANEL(i))) continue;
    std::vector<std::string> files{std::string(PanelControl::GetDescription(UI_PANEL(i))->path)};
    for (std::size_t next = 0; next < files.size(); next++) {
      // The list grows while it is walked, hence the index. A file that this panel has reached
      // before is skipped, so templates that use each other do not loop for ever. If panel P uses
      // A and A uses B, files becomes A, B and both list P as a user.
      if (!users[files[next]].insert(UI_PANEL(i)).second) continue;
      std::string text = read(files[next]);
      static const std::regex use("path=\"([^\"]+)\"");
      for (std::sregex_iterator at(text.begin(), text.end(), use), end; at != end; ++at) files.push_back((*at)[1]);
    }
  }
  int opened = 0;
  for (auto& [file, panels] : users) {
    const std::string text = read(file);
    static const std::regex id(" id=\"[^\"]+\"");
    // The matches point into the unchanged text, which must outlive them. Erasing from a fresh
    // copy means that exactly one id is missing in each round.
    for (std::sregex_iterator at(text.begin(), text.end(), id), end; at != end; ++at) {
      addTemplate(file, std::string(text).erase(std::size_t(at->position()), std::size_t(at->length())));
      for (UI_PANEL panel : panels) {
        SCOPED_TRACE(fmt::format("{} without{} in {}", nameOf(panel), at->str(), file));
        if (isOpen(panel)) ui().GetComponetPanel(panel)->SilentEndPanel(true);  // a mode's first visit tells its story
        if (!ui().ShowPanel(panel)) ADD_FAILURE() << "does not open";
        frames(3);
        ui().EndPanel(panel);
        // Whatever EndPanel leaves open has to go, or the next round would begin with an open
        // panel.
        if (isOpen(panel)) ui().GetComponetPanel(panel)->SilentEndPanel(true);
        frames();
        opened++;
      }
    }
    // Puts the full text back, or the last variant would stay in use while the ids of the next
    // file are tried.
    addTemplate(file, text);
  }
  // Without this the test would pass even if no file or no id had been found.
  EXPECT_GT(opened, 100);
}

/// Ids that nobody takes, missing pictures, unknown settings: everything that the log would say once the screen opens.
TEST(ScreenFiles, AreSound) {
  // Set up without the fixture, whose constructor would put four example screens among the files
  // that are checked.
  TestPanels game;
  auto& templates = game.world.part<Templates>();
  for (auto& path : templates.paths())
    if (path.starts_with("UI/") || path.starts_with("Effects/")) EXPECT_THAT(templates.check(path), IsEmpty()) << path;
  // A counterexample to the loop above: one key that exists and one that does not, of which the
  // check has to report just the second.
  game.addTemplate("UI/Test/Bad", "<panel><label key='NoticeTitle'/><label key='NobodyWroteThis'/></panel>");
  EXPECT_THAT(templates.check("UI/Test/Bad"), ElementsAre("UI/Test/Bad:1: there is no text NobodyWroteThis"));
}

TEST_F(UICtrlTest, AScreenIsAClassAndATemplate) {
  open(screen, {"Ann", 7});
  frames();
  EXPECT_EQ(textOf("greeting"), "Hello Ann, 7");
  EXPECT_EQ(ui().ShowPanel(screen, {"Ben"}), nullptr);
  EXPECT_EQ(textOf("greeting"), "Hello Ann, 7");
  click("QX_TimePanelClose");
  EXPECT_FALSE(isOpen(screen));
  EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(UICtrlTest, EachPanelCoversThoseThatOpenedBeforeIt) {
  BasePanel &first = open(strip), &second = open(screen), &third = open(top);
  // The layer adds 0, 1000 or 10000. The rest starts 50 above the last toolkit panel of the screen
  // before: strip ends its panels at 3, so screen starts at 53 with panels 53 and 54 and particles
  // at 55; top then starts at 54 + 50 = 104.
  EXPECT_THAT(ordersOf(first), ElementsAre(1, 2, 3, 4));
  EXPECT_THAT(ordersOf(second), ElementsAre(1053, 1054, 1055));
  EXPECT_THAT(ordersOf(third), ElementsAre(10104, 10105));
  EXPECT_EQ(first.LayerName(), Layer::UIBottom);
  EXPECT_EQ(second.LayerName(), Layer::UI);
  EXPECT_EQ(third.LayerName(), Layer::UiTop);

  second.EndPanel();  // leaves no gap to fill
  // Counted on from top, whose panel has 104: 104 + 50 = 154, plus 1000 for the layer. The range
  // from 1053 is free again but is not reused.
  EXPECT_THAT(ordersOf(open(screen)), ElementsAre(1154, 1155, 1156));
}

TEST_F(UICtrlTest, WhatOutlivesAChangeOfScenesLiesBelowWhatOpensNext) {
  open(strip);
  BasePanel& survivor = open(other);
  ui().EndPanel(strip);
  PanelDepth::ClearAllPanelDepth();  // what a change of scenes does
  // Opened after the strip it stood higher; clearing the depths numbers it anew from the bottom of
  // its layer, 1000 + 1.
  EXPECT_EQ(ordersOf(survivor).front(), 1001);
  EXPECT_GT(ordersOf(open(screen)).front(), ordersOf(survivor).back());
}

TEST_F(UICtrlTest, TheBackKeyGoesToTheTopMostPanel) {
  open(strip);
  // Opened before screen and yet asked first, because the order decides and not the age.
  open(top);
  open(screen);
  back();
  EXPECT_FALSE(isOpen(top));
  back();
  EXPECT_FALSE(isOpen(screen));
  back();
  EXPECT_TRUE(isOpen(strip));  // it stays: the game asks whether to quit
  EXPECT_TRUE(isOpen(UI_PANEL::QX_POPUP_PANEL));
  EXPECT_EQ(textOf("Btn_Confirm"), "Leave");
  back();
  EXPECT_FALSE(isOpen(UI_PANEL::QX_POPUP_PANEL));
  // The strip lets the press through again, so the question returns and can be answered this time.
  back();
  click("Btn_Confirm");
  EXPECT_TRUE(device.quitAsked);
}

TEST_F(UICtrlTest, TheBackKeyMeansWhatLiesBelowABubble) {
  addPanel(UI_PANEL::QX_ToastMessage);
  open(screen);
  ui().ShowPanel(UI_PANEL::QX_ToastMessage);
  back();
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ToastMessage));
  EXPECT_FALSE(isOpen(screen));
  ui().ShowPanel(UI_PANEL::QX_ToastMessage);
  back();
  EXPECT_FALSE(isOpen(UI_PANEL::QX_ToastMessage));
  EXPECT_FALSE(isOpen(UI_PANEL::QX_POPUP_PANEL)) << "nobody wanted to quit";
}

TEST_F(UICtrlTest, AHundredOpeningsLeaveNothingBehind) {
  auto handlers = GameEventSubject::HandlerCount();
  ExampleScreen& instance = open(screen);
  // The first instance stays in the pool after closing. Counting the nodes only now keeps it from
  // looking like a leak, whereas the handlers must fall back to the count from before any opening.
  instance.EndPanel();
  auto nodes = world.counts().nodes;
  for (int i = 0; i < 100; i++) {
    // ASSERT rather than EXPECT: with another instance the counters below would mean nothing.
    ASSERT_EQ(&open(screen), &instance);
    GameEventSubject::SendGameEvent(kind);
    instance.EndPanel();
  }
  EXPECT_EQ(instance.heard, 100);
  EXPECT_EQ(instance.node().find<Listener>()->heard, 100);
  EXPECT_EQ(GameEventSubject::HandlerCount(), handlers);
  EXPECT_EQ(world.counts().nodes, nodes);
}

TEST_F(UICtrlTest, APanelMayCloseAndReopenWhileItOpens) {
  ExampleScreen& instance = open(screen);
  instance.EndPanel();
  instance.whileOpening = [&] { instance.EndPanel(); };
  // The opener still gets the instance, although it has closed in the meantime.
  EXPECT_EQ(&open(screen), &instance);
  EXPECT_FALSE(isOpen(screen));

  // The inner opening finishes first and registers the panel; the outer one then finds it
  // registered and must leave it so.
  instance.whileOpening = [&] { instance.EndPanel(), open(screen, {"again"}); };
  open(screen);
  EXPECT_TRUE(isOpen(screen));
  EXPECT_EQ(ui().IndexOfCurrentPosition(&instance), 0);
  instance.EndPanel();
  EXPECT_FALSE(isOpen(screen));
  EXPECT_EQ(ui().IndexOfCurrentPosition(&instance), -1);
}

TEST_F(UICtrlTest, TheCompletionRunsOnceAfterANormalClose) {
  std::vector<int> finished;
  ExampleScreen& instance = open(screen);
  instance.onFinshed = [&] {
    EXPECT_FALSE(isOpen(screen));
    finished.push_back(1);
    // Sets a new completion while the old one is running. It has to survive the close that is just
    // ending, and must not be run by it.
    open(screen).onFinshed = [&] { finished.push_back(2); };
  };
  instance.EndPanel();
  EXPECT_THAT(finished, ElementsAre(1));
  EXPECT_TRUE(isOpen(screen));
  // A silent close runs no completion, so the 2 never appears in the list.
  ui().ClearAllPopup(false);
  EXPECT_FALSE(isOpen(screen));

  // Its opener comes too late: the panel has closed by itself.
  instance.whileOpening = [&] { instance.EndPanel(); };
  // By the time this is assigned the panel has closed, so no close belongs to it. The next line
  // opens and closes the pooled instance once more to show that the 3 does not linger.
  open(screen).onFinshed = [&] { finished.push_back(3); };
  open(screen).EndPanel();
  EXPECT_THAT(finished, ElementsAre(1));
}

TEST_F(UICtrlTest, APanelThatFailsToOpenIsGone) {
  ExampleScreen& instance = open(screen);
  instance.EndPanel();
  auto handlers = GameEventSubject::HandlerCount();
  instance.whileOpening = [] { throw std::runtime_error("no data"); };
  EXPECT_THROW(ui().ShowPanel(screen), std::runtime_error);
  EXPECT_FALSE(instance.active());
  EXPECT_EQ(GameEventSubject::HandlerCount(), handlers);
  // The hook was used up by the failed attempt, so the same instance now opens normally.
  EXPECT_EQ(&open(screen), &instance);
}

TEST_F(UICtrlTest, AChangeOfScenesClosesHiddenPanelsToo) {
  // Hidden from outside without being closed, so it still has its entry in the manager.
  open(screen).node().setActive(false);
  ui().ClearAllPopup(false);
  EXPECT_FALSE(isOpen(screen));
  EXPECT_TRUE(ui().ShowPanel(screen));
}

TEST_F(UICtrlTest, ARowThatWentToAnotherPanelIsLeftAlone) {
  addTemplate("UI/Row", "<node class='Listener'/>");
  auto row = [&](BasePanel& panel) -> Listener& {
    auto* listener = Resource::LoadResource("UI/Row", ResourceState::PoolObject, &panel.node())->get<Listener>();
    panel.UpdateEventHandler(*listener);
    return *listener;
  };
  ExampleScreen &first = open(screen), &second = open(other);
  Listener& moved = row(first);
  Listener& kept = row(first);
  Resource::Release(&moved.node());
  // The released row comes back from the pool below the second panel, while the first one still
  // has it from UpdateEventHandler. That is the case at stake.
  ASSERT_EQ(&row(second), &moved);
  first.EndPanel();
  GameEventSubject::SendGameEvent(kind);
  // Closing the first panel silences the row that is still its own, but not the one that now
  // belongs to the second.
  EXPECT_EQ(moved.heard, 1);
  EXPECT_EQ(kept.heard, 0);

  open(screen);  // the row that stayed listens again
  GameEventSubject::SendGameEvent(kind);
  // moved has heard both events, kept only the one after its panel reopened.
  EXPECT_EQ(moved.heard, 2);
  EXPECT_EQ(kept.heard, 1);
}

TEST_F(UICtrlTest, OnePanelWaitsForTheNextMode) {
  // In the second round the panel still waits from the first. Named again, it must not open but go
  // on waiting.
  for (int attempt = 0; attempt < 2; attempt++) {
    ui().StartStackPanel(other, {strip});
    EXPECT_TRUE(isOpen(strip));
    EXPECT_FALSE(isOpen(other));
    ui().ClearAllPopup(false);
  }
  ui().StartStackPanel({strip});
  EXPECT_TRUE(isOpen(other));
  ui().ClearAllPopup(false);
  // The panel that waited has had its turn, so a further start brings it no more.
  ui().StartStackPanel({strip});
  EXPECT_FALSE(isOpen(other));

  ui().StartStackPanel(other, {strip});
  ui().ClearAllPopup(true);  // whoever comes in next has left no mode
  ui().StartStackPanel({strip});
  EXPECT_FALSE(isOpen(other));
}

TEST_F(UICtrlTest, TheLastQuietPanelBringsTheSoundBack) {
  // Writes over the fixture's templates, so both ids now open a class that turns the volume down.
  addScreen(screen, 1, "QuietScreen");
  addScreen(other, 1, "QuietScreen");
  open(screen), open(other);
  EXPECT_FLOAT_EQ(GameManager::VolumeControl, 0.1f);
  ui().EndPanel(screen);
  EXPECT_FLOAT_EQ(GameManager::VolumeControl, 0.1f);
  // The volume has to come back after a silent close as well, not just after EndPanel.
  ui().ClearAllPopup(false);
  EXPECT_FLOAT_EQ(GameManager::VolumeControl, 1);
}

TEST_F(UICtrlTest, OnlyOrdinaryPanelsAreHeard) {
  TestSheets sheets;
  sheets.tables->dic_Sound =
      Excel::TableReader::Read<Excel::SoundDic>("10006\t0\t\tSound/Open\t10007\t0\t\tSound/Close");
  sheets.tables->dic_CONST->EffectVolume = sheets.tables->dic_CONST->EffectPitch = 1;
  node("app").add<GameManager>();
  auto heard = [this] {
    std::string all;
    for (auto& one : world.part<Sounds>().mixer().playing())
      if (one.clip != "Sound/Bell") all += one.clip + " ";  // that of the first picture rings meanwhile
    // Lets the clips run out, so that the next call reports just what has begun since this one.
    run(3);
    return all;
  };
  open(screen);
  EXPECT_EQ(heard(), "Sound/Open ");
  ui().EndPanel(screen);
  EXPECT_EQ(heard(), "Sound/Close ");
  open(top);
  ui().EndPanel(top);
  open(screen);
  // Discards the sounds up to here, so that the last check hears the silent close alone.
  heard();
  ui().ClearAllPopup(false);
  EXPECT_EQ(heard(), "");
}

TEST_F(UICtrlTest, APanelWithoutASoundTemplateDoesNotOpen) {
  std::filesystem::remove(folder / "UI/Common/QX_TimePanel.xml");
  EXPECT_FALSE(ui().ShowPanel(screen));
  EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("there is no template UI/Common/QX_TimePanel")));
  // Drops the first message, because the check below expects exactly one.
  logged.clear();
  addTemplate("UI/Common/QX_TimePanel", "<panel>\n<label></panel>");
  EXPECT_FALSE(ui().ShowPanel(screen));
  EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("UI/Common/QX_TimePanel:2: ")));
}

TEST_F(UICtrlTest, PanelsSpeakTheLanguageOfTheMoment) {
  ui().ShowPanel(UI_PANEL::QX_HelpPanel)->EndPanel();  // one from the pool, too
  BasePanel* shown = ui().ShowPanel(UI_PANEL::QX_HelpPanel);
  frames();
  EXPECT_EQ(shown->node().find<Label>()->text(), "What is it good for?");
  ReadLocalJsonData::CreateSheetList(Excel::LanguageList::KO);
  frames();
  EXPECT_EQ(shown->node().find<Label>()->text(), "무엇에 쓰나요?");
  // Goes back to the pool before the language changes, so the last line shows whether a label
  // there was updated too.
  shown->EndPanel();
  ReadLocalJsonData::CreateSheetList(Excel::LanguageList::EN);
  frames();
  EXPECT_EQ(ui().ShowPanel(UI_PANEL::QX_HelpPanel)->node().find<Label>()->text(), "What is it good for?");
}

TEST_F(UICtrlTest, ARestartShowsTheFirstScreenAgain) {
  addTemplate("UI/Test/Logo", "<node name='logo'/>");
  addTemplate("UI/Test/Manager", "<root class='UICtrl' LogoObject='UI/Test/Logo'/>");
  UICtrl* first = &ui();
  // The second round shows that the first screen returns after its removal, while the manager
  // stays the same one.
  for (int i = 0; i < 2; i++) {
    world.part<Templates>().make("UI/Test/Manager");
    frames(2);
    EXPECT_EQ(&ui(), first);
    ASSERT_TRUE(world.find("UI/logo"));
    // Stands in for a change of scenes, which removes what carries this tag.
    for (auto& object : world.tagged("LeaveSceneAfterRemove")) object->destroy();
    frames();
    EXPECT_FALSE(world.find("UI/logo"));
  }
}

TEST_F(UICtrlTest, ADestroyedPanelIsNoLongerOpen) {
  // A Ref, as the test still reads from the instance after its node has been destroyed.
  Ref<ExampleScreen> instance = open(screen);
  instance->node().destroy();
  EXPECT_FALSE(isOpen(screen));
  frames();
  EXPECT_EQ(instance->cleared, 1);
  EXPECT_EQ(ui().IndexOfCurrentPosition(instance.held()), -1);
  // A destroyed instance must not come back from the pool, so this opening makes a new one.
  EXPECT_NE(&open(screen), instance.held());
}

}  // namespace
