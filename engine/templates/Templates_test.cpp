/*
 * Writes small template files into a temporary folder, builds instances of them through Templates
 * and checks what comes out: links, settings, clicks, log lines and node counts. The components at
 * the top are registered as those of the game are, so that the XML can name them. Before each test
 * the fixture writes Price and Shop, where Shop nests Price; the tests then add files or replace
 * these. A test that rewrites a file must go through file(), which gives each write a later time.
 */
#include "engine/templates/Templates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/frame/TestWorld.h"

namespace engine::templates_test {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Mark : Component {
  SETTING(int, size, 20);
  SETTING(std::string, text, "");
};
struct Press : Component, Clickable {
  std::vector<std::function<void()>> calls;
  void addClick(std::function<void()> call) override { calls.push_back(std::move(call)); }
  void press() {
    for (auto& call : calls) call();
  }
};
struct Price : Component {
  LINK(Mark, cost);
};
struct Shop;
struct Row : Component {
  LINK(Mark, price);
  LINK(Price, confirm);
  LINK_OPTIONAL(Mark, badge);
  LINKS(Mark, corner);
  OWNER(Shop, shop);
  SETTING(Color, series, Color::white());
  CLICK(Row, buy);
  int bought = 0;
  bool linkedWhenCreated = false;
  // Notes whether the links were already set at this moment. The row in Shop starts inactive, so
  // the test activates it before reading the flag.
  void created() override { linkedWhenCreated = bool(price) && bool(confirm) && bool(shop); }
  // Adds 1 when the node handed over is named confirm, so the counter also proves that the right
  // node arrived.
  void buy(Node& pressed) { bought += pressed.name() == "confirm"; }
};
struct Shop : Component {
  LINK(Node, origin);
  LINK_OPTIONAL(Press, exit);
  CLICK(Shop, leave);
  int left = 0;
  void leave() { left++; }
};
REGISTER_ELEMENT(Mark, "mark");
REGISTER_ELEMENT(Press, "press");
REGISTER_COMPONENT(Price);
REGISTER_COMPONENT(Row);
REGISTER_COMPONENT(Shop);
/// A row that remembers its list in an action, and a list that has its rows as links.
struct Line : Component {
  std::function<void()> chosen;
};
struct Lines : Component {
  LINKS(Line, line);
  void created() override {
    // The list holds its rows through links and each row's action holds the list through a Ref,
    // which closes a ring.
    for (auto& one : line) one->chosen = [list = Ref<Lines>(this)] { list->line.clear(); };
  }
};
REGISTER_COMPONENT(Line);
REGISTER_COMPONENT(Lines);
struct Fails : Component {
  // Throws out of node.add, while the instance is still half built.
  Fails() { throw std::runtime_error("fails"); }
};
REGISTER_COMPONENT(Fails);

struct TemplatesTest : testing::Test, TestWorld {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("templates{}", getpid());
  // Fetched before the constructor body sets device.content, so the loader has to look up the
  // folder when it is used.
  Templates& templates = world.part<Templates>();
  // Seconds added to the write time, raised with each file: Price gets 0, Shop 1 and the first
  // file of a test 2.
  int age = 0;

  TemplatesTest() {
    device.content = folder;
    file("Price", R"(<press class="Price"> <mark id="cost" size="12"/> </press>)");
    // The use of Price raises cost from 12 to 30 through set and gains a second child through the
    // extra mark. The click leave sits inside a Row, which has no such operation, so the search
    // goes on up to Shop.
    file("Shop", R"(
<node class="Shop" name="shop">
  <node id="origin" class="Row" active="false" series="#FF0000">
    <mark id="price" size="26" text="for all"/>
    <mark id="corner"/> <mark id="corner"/>
    <use id="confirm" path="Price" click="buy"> <set id="cost" size="30"/> <mark size="1"/> </use>
    <press click="leave" name="out"/>
  </node>
</node>)");
  }
  ~TemplatesTest() override { std::filesystem::remove_all(folder); }

  void file(const std::string& path, const std::string& text) {
    std::filesystem::create_directories((folder / path).parent_path());
    std::ofstream(folder / (path + ".xml")) << text;
    // Two writes within the clock's grain would look like one.
    last_write_time(folder / (path + ".xml"),
                    std::filesystem::file_time_type::clock::now() + std::chrono::seconds(age++));
  }
};

TEST_F(TemplatesTest, MembersTakeTheirNodesBeforeAnythingIsCreated) {
  auto shop = templates.make("Shop")->get<Shop>();
  ASSERT_TRUE(shop->origin);
  EXPECT_FALSE(shop->exit);
  auto row = shop->origin->get<Row>();
  EXPECT_EQ(row->price->size, 26);
  EXPECT_EQ(row->price->text, "for all");
  EXPECT_EQ(row->corner.size(), 2u);
  EXPECT_EQ(row->confirm->cost->size, 30);
  EXPECT_EQ(row->series, (Color{1, 0, 0, 1}));
  // One child is cost from the Price file, the other the mark added inside use.
  EXPECT_EQ(row->confirm->node().children().size(), 2u);
  shop->origin->setActive(true);
  EXPECT_TRUE(row->linkedWhenCreated);
  EXPECT_THAT(logged, IsEmpty());
}

TEST_F(TemplatesTest, CopiesAreBuiltAnewAndReachTheirOwnersOperations) {
  auto shop = templates.make("Shop")->get<Shop>();
  Node* list = &node("list", &shop->node());
  // The list hangs below the shop, so a search upwards from the copy still finds the owner and its
  // leave.
  Node* copy = templates.copy(*shop->origin, list);
  EXPECT_FALSE(copy->active());
  copy->setActive(true);
  auto row = copy->get<Row>();
  EXPECT_EQ(row->shop.get(), shop);
  EXPECT_NE(row, shop->origin->get<Row>());
  EXPECT_EQ(row->confirm->cost->size, 30);
  // The operation is bound to the copy's own Row: its counter goes to 1 while that of the original
  // stays 0.
  row->confirm->node().get<Press>()->press();
  EXPECT_EQ(row->bought, 1);
  EXPECT_EQ(shop->origin->get<Row>()->bought, 0);
  copy->child("out")->get<Press>()->press();
  EXPECT_EQ(shop->left, 1);
  // A nested part alone keeps what the files around it say.
  EXPECT_EQ(templates.copy(row->confirm->cost->node(), list)->get<Mark>()->size, 30);
  EXPECT_THAT(logged, IsEmpty());
}

TEST_F(TemplatesTest, MistakesAreNamedWithTheirPlace) {
  struct Case {
    const char *text, *problem;
  } cases[] = {
      {"<node>\n<mark id='nothing'/></node>", "Bad:2: nobody takes the id nothing"},
      {"<node class='Price'/>", "Bad:1: Price wants a Mark cost"},
      {"<node class='Price'><node id='cost'/></node>", "Bad:1: Price wants a Mark"},
      {"<node class='Price'><mark id='cost'/><mark id='cost'/></node>", "Bad:1: a second cost"},
      {"<mark colour='1'/>", "Bad:1: nobody knows the setting colour"},
      {"<mark size='big'/>", "Bad:1: size cannot be \"big\""},
      {"<node class='Nobody'/>", "Bad:1: there is no class Nobody"},
      {"<thing/>", "Bad:1: there is no element <thing>"},
      {"<press click='fly'/>", "Bad:1: nobody has the operation fly"},
      {"<node>\n<use path='Bad'/></node>", "nests itself"},
      {"<node><use path='Price'><set id='far' size='1'/></use></node>", "no node inside has the id far"},
      {"<node>\n</mark>", "Bad:2: "},
  };
  for (auto& one : cases) {
    file("Bad", one.text);
    EXPECT_THAT(templates.check("Bad"), testing::Contains(HasSubstr(one.problem))) << one.text;
  }
  EXPECT_THAT(templates.check("Shop"), IsEmpty());
  frames();
  EXPECT_EQ(templates.make("../../etc/passwd"), nullptr);
  EXPECT_EQ(templates.make("Missing"), nullptr);
  EXPECT_EQ(templates.make("Missing"), nullptr);
  // Three calls but two problems: the path that leads out of the folder, and Missing, whose second
  // call adds no line.
  EXPECT_EQ(logged.size(), 2u) << "each problem is said once";
}

TEST_F(TemplatesTest, AClassPutOnAPartTakesItsIds) {
  // With needs on the root, Part passes alone although nothing in it takes cost; the Price comes
  // from the file that uses it.
  file("Part", R"(<node needs="Price"> <mark id="cost" size="7"/> </node>)");
  file("User", R"(<node> <use path="Part" class="Price"/> </node>)");
  EXPECT_THAT(templates.check("Part"), IsEmpty());
  EXPECT_THAT(templates.check("User"), IsEmpty());
  EXPECT_EQ(templates.make("User")->find<Price>()->cost->size, 7);
  file("User", R"(<node> <use path="Part"/> </node>)");
  // Without the class nobody takes cost, and the message names Part, where the id is written, not
  // User.
  EXPECT_THAT(templates.check("User"), ElementsAre("Part:1: nobody takes the id cost"));
}

TEST_F(TemplatesTest, WhatAFileLacksIsThereAndEmpty) {
  file("Bare", R"(<node class="Shop"> <node class="Row"/> </node>)");
  auto shop = templates.make("Bare")->get<Shop>();
  frames();
  EXPECT_TRUE(shop->origin);
  auto row = shop->node().child(size_t(0))->get<Row>();
  ASSERT_TRUE(row->confirm && row->price);
  EXPECT_TRUE(row->confirm->cost) << "and so is what the empty one needs";
  EXPECT_FALSE(row->badge);
  EXPECT_EQ(row->price->node().scale().x, 0) << "it takes no room";
  // One line each for origin, price and confirm. The optional badge and the cost of the filled-in
  // confirm add none.
  EXPECT_EQ(logged.size(), 3u);
  shop->node().destroy();
  frames();
  EXPECT_EQ(world.counts().heldAfterFree, 0u);
}

TEST_F(TemplatesTest, AListAndItsRowsDoNotKeepEachOtherForEver) {
  file("Lines", R"(<node class="Lines"> <node id="line" class="Line"/> <node id="line" class="Line"/> </node>)");
  // The rows' actions still refer to the list when it goes, so destroying has to break the ring.
  templates.make("Lines")->destroy();
  frames();
  EXPECT_EQ(world.counts().heldAfterFree, 0u);
}

TEST_F(TemplatesTest, NothingStaysOfAnInstanceThatFails) {
  // Price comes first, so nodes already exist when Fails throws, and their count has to fall back
  // to 0.
  file("Broken", R"(<node class="Shop"> <use path="Price"/> <node class="Fails"/> </node>)");
  EXPECT_THROW(templates.make("Broken"), std::runtime_error);
  frames();
  EXPECT_EQ(world.counts().nodes, 0u);
}

TEST_F(TemplatesTest, AChangedFileIsReadAtTheNextUse) {
  auto first = templates.revision("Shop");
  EXPECT_EQ(first, templates.revision("Shop"));
  Node* old = templates.make("Price");
  file("Price", R"(<press class="Price"> <mark id="cost" size="50"/> </press>)");
  EXPECT_GT(templates.revision("Shop"), first) << "a nested file counts";
  EXPECT_EQ(templates.make("Price")->find<Mark>()->size, 50);
  // The old instance was built with size 12, before the file said 50.
  EXPECT_EQ(templates.copy(*old, nullptr)->find<Mark>()->size, 12) << "a copy is like its original";
}

}  // namespace engine::templates_test
