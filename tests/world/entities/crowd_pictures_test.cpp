/*
 * Puts crowds, single figures and dressed characters on made-up hills and photographs them, with a
 * few checks on heights, looks and tap distances. The fixture builds the ground mesh from the same
 * height function that the registry uses as its world, so figures and visible ground agree. One
 * test receives its entities from a local practice server through a pumped session; others hand
 * spawn records straight to the registry. Bodies have to be there before the pictures are taken,
 * which is why those tests wait for them first.
 */
#include "engine/graphics/camera.h"
#include "engine/graphics/global_values.h"
#include "engine/graphics/renderer.h"
#include "game_tester.h"
#include "interface_pass.h"
#include "net/session/game_session.h"
#include "sample/server/practice_server.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/worn_look.h"

namespace world {
namespace {

using engine::Vec3;

// Around the town square, which is the world's 0, 0.
struct Hills : tests::MadeGround {
  // Sines keep the ground smooth and the same in each run, within 20 units above or below zero.
  Hills() {
    Height = [](Vec3 p) {
      return 14 * std::sin(p.x / 60) * std::cos(p.z / 75) + 6 * std::sin(p.z / 31);
    };
  }
  // Region 0x61A8 has row 0x61 and column 0xA8, so its origin is (-820, 0, -680). A place at 820,
  // 680 inside it is therefore the world's 0, 0.
  Vec3 RegionOrigin(int column, int row) const override {
    return {(column - 0xA8) * 1920.0f - 820, 0, (row - 0x61) * 1920.0f - 680};
  }
  // The heights are compared across two units, one to each side, so the upward part is 2 and no
  // division is needed. Level ground gives (0, 1, 0).
  Vec3 GroundNormal(Vec3 p) const override {
    const float x = Height(p + Vec3(1, 0, 0)) - Height(p - Vec3(1, 0, 0));
    const float z = Height(p + Vec3(0, 0, 1)) - Height(p - Vec3(0, 0, 1));
    return glm::normalize(Vec3(-x, 2, -z));
  }
};

// What the practice server announces, on made-up hills. The pictures are there to be looked at; the
// checks catch what must not happen.
class CrowdPictures : public tests::GameTester {
 protected:
  CrowdPictures() : GameTester(1280, 720) {
    // The globals outlive a test, so they are reset here and again in the destructor to keep one
    // test's values out of the next.
    engine::globals = {};
    registry_.World = &hills_;
    camera_ = &engine_.Objects().Create("Camera").Add<engine::Camera>();
    camera_->Far = 3000;
    camera_->FieldOfView = 40;
    camera_->Background = {0.62f, 0.75f, 0.86f, 1};
    ShowHills();
  }
  ~CrowdPictures() override { engine::globals = {}; }

  void ReadBodies() { ReadGame({"people", "clothes", "weapons", "beasts", "things"}); }
  void ShowHills() {
    // 120 cells of 12 units make a square 1440 wide, from -720 to 720 on both axes, with 121
    // corners along each side.
    constexpr int Cells = 120;
    constexpr float Size = 12;
    std::vector<Vec3> corners;
    std::vector<std::uint32_t> indices;
    std::vector<engine::Color> colors;
    for (int z = 0; z <= Cells; ++z)
      for (int x = 0; x <= Cells; ++x) {
        Vec3 at((x - Cells / 2) * Size, 0, (z - Cells / 2) * Size);
        at.y = hills_.Height(at);
        corners.push_back(at);
        // The material is unlit, so the shading has to be in the corner colours. Level ground gets
        // 0.55 + 0.45 * 0.7 = 0.865.
        const float light =
            0.55f + 0.45f * glm::dot(hills_.GroundNormal(at), Vec3(0.5f, 0.7f, 0.5f));
        colors.push_back({0.5f * light, 0.58f * light, 0.3f * light, 1});
        // The last row and column supply corners for their neighbours but begin no cell of their
        // own.
        if (x == Cells || z == Cells) continue;
        // Corner b is one row further on, 121 indices after a. The first cell has a = 0 and b =
        // 121 and gives the triangles 0, 121, 1 and 1, 121, 122.
        const std::uint32_t a = z * (Cells + 1) + x, b = a + Cells + 1;
        for (const std::uint32_t corner : {a, b, a + 1, a + 1, b, b + 1}) indices.push_back(corner);
      }
    ground_.SetPositions(corners);
    ground_.SetColors(colors);
    ground_.SetIndices(indices);
    grass_ = engine::Material::Make("Unlit/Texture");
    engine_.Objects().Create("Ground").Add<engine::Renderer>(ground_, *grass_);
  }

  bool Reach(const std::function<bool()>& come) {
    return tests::Until(come, [this] { session_.Pump(); });
  }
  // Twenty frames stand for a second: 1.5 runs 30 of them. The session is pumped before each frame
  // so that the frame shows what has just arrived.
  void Play(double seconds) {
    for (int frame = 0; frame < seconds * 20; ++frame) {
      session_.Pump();
      engine_.StepFrame();
    }
  }
  // With the name and crests of each guild over its people.
  void TakeWithPlates(const std::string& name, Vec3 from) {
    // Has to come first: it places the camera that the projection below relies on and renders the
    // scene that the plates are drawn over.
    Take(name, from);
    tests::DrawInterface({1280, 720}, [&](engine::Gui& gui) {
      engine::GuiStyle words = gui.Skin().Label;
      words.Text.Size = 14;
      registry_.Entities.Each([&](EntityRecord& one) {
        const Vec3 at = camera_->WorldToScreen(one.Position + Vec3(0, one.PlateHeight + 3, 0));
        // A negative z lies behind the camera, where a projected point would mean nothing; beyond
        // 300 the plates would crowd each other.
        if (one.Spawn.GuildId == 0 || at.z < 0 || at.z > 300) return;
        // Screen points count y from the bottom and the interface counts from the top, hence 720 -
        // y. Another 18 puts the lower edge of the line on the point.
        const engine::Rect line{at.x - 30, 720 - at.y - 18, 100, 18};
        gui.Text(line, one.Spawn.GuildName, words);
        registry_.GetCrestStore().DrawCrest(gui, one.UniqueId(), line);
      });
    });
    Photograph(name);
  }
  void Take(const std::string& name, Vec3 from, Vec3 at = {0, 0, 0}) {
    camera_->Owner().SetPosition(from);
    // The slight tilt of the up vector keeps it from being parallel to the view when the camera
    // looks straight down, as for crowd-above.
    camera_->Owner().LookAt(at, {0, 1, 0.01f});
    camera_->Render();
    Photograph(name);
  }

  Hills hills_;
  net::GameSession session_;
  engine::Camera* camera_;
  engine::Mesh ground_;
  std::unique_ptr<engine::Material> grass_;
};

TEST_F(CrowdPictures, ACrowdOnTheHills) {
  ReadBodies();
  sample::Scenario scenario;
  // Port 0 lets the system choose a free one, which is then read back from the server.
  scenario.Port = 0;
  scenario.Crowd = 120;
  const sample::PracticeServer server(scenario);
  registry_.OnSession(session_);
  using enum net::SessionState;
  session_.ConnectGateway("127.0.0.1", server.Port());
  // Each request is valid in one state of the session, so the test waits for that state before it
  // sends the next.
  ASSERT_TRUE(Reach([&] { return session_.State() == ReadyToLogin; }));
  session_.Login("anna", "anna", 64);
  ASSERT_TRUE(Reach([&] { return session_.State() == CharacterSelection; }));
  session_.JoinGame("Aldis");
  ASSERT_TRUE(Reach([&] { return registry_.Entities.size() >= 120; }));
  ASSERT_TRUE(AllHaveBodies());
  Play(1.5);
  Take("crowd-side", {0, 60, -330});
  Take("crowd-near", {-60, 30, -110});
  Take("crowd-above", {0, 900, 0});
  for (int pass = 0; pass < 2; ++pass) {  // the first one asks for the crests
    TakeWithPlates("crowd-crests", {-60, 30, -110});
    // These ten frames pump the session, so the answers can arrive before the second pass draws.
    Play(0.5);
  }
  registry_.Entities.Each(
      [&](EntityRecord& one) { EXPECT_NEAR(one.Position.y, hills_.Height(one.Position), 0.01); });
}

TEST_F(CrowdPictures, EveryoneFacesTheirWay) {
  ReadBodies();
  using enum net::EntityKind;
  struct Row {
    net::EntityKind Kind;
    std::uint32_t RefId;
  };
  std::uint32_t id = 1;
  // Rows stand at -52, -17, 18 and 53. Just the last is beyond 50, so that one alone is set moving
  // by its angle.
  float z = -52;
  for (const Row& row :
       {Row{Character, 1907}, Row{Monster, 1933}, Row{Pet, 2190}, Row{Character, 1920}}) {
    for (int way = 0; way < 4; ++way) {  // east, north, west, south
      net::SpawnRecord spawn;
      spawn.Kind = row.Kind;
      spawn.RefId = row.RefId;
      spawn.UniqueId = id++;
      spawn.SizeByte = 0x22;
      spawn.Position = net::Place{0x61A8, 760 + static_cast<float>(way) * 40, 0, 680 + z};
      // A full turn is 0x10000, so 0x4000 is a quarter of it.
      spawn.Angle = static_cast<std::uint16_t>(way * 0x4000);
      spawn.MoveByAngle = z > 50;
      registry_.SpawnOrQueue(spawn);
    }
    z += 35;
  }
  ASSERT_TRUE(AllHaveBodies());
  Play(1);
  Take("ways-above", {0, 190, -1});
  Take("ways-side", {0, 50, -170}, {0, 5, 0});
}

TEST_F(CrowdPictures, CostumesWingsAndUniformsLieOverTheClothes) {
  ReadGame({"people", "clothes", "weapons", "skills", "features"});
  // Guild 0 has no uniform, guild 1 has number 0 and others have number 3, which the fifth
  // figure's guild 2 gets.
  registry_.Side.FortressUniformOf = [](std::uint32_t guild) {
    return guild == 0 ? std::nullopt : std::optional(guild == 1 ? 0 : 3);
  };
  constexpr std::uint32_t Wings = 5503;
  const std::vector<net::WornItem> clothes{{4506, 0}, {4578, 0}, {4614, 0},
                                           {4650, 0}, {4686, 0}, {4722, 0}};
  struct Row {
    std::uint32_t Figure, Costume, Buff, Guild;
  };
  std::uint32_t id = 0;
  for (const Row& row : {Row{1909, 0, 0, 0}, Row{1909, 61320, 0, 0}, Row{1909, 22913, Wings, 0},
                         Row{1909, 0, 0, 1}, Row{1920, 0, Wings, 2}}) {
    net::SpawnRecord spawn;
    spawn.UniqueId = ++id;
    spawn.RefId = row.Figure;
    spawn.SizeByte = 0x22;
    // The five stand 12 apart from 796 to 844, centred on 820, the middle of the square.
    spawn.Position = net::Place{0x61A8, 784 + 12 * static_cast<float>(id), 0, 680};
    // Figures 1, 2 and 4 face south towards the camera. Figures 3 and 5 have wings and turn their
    // backs to it.
    spawn.Angle = id < 3 || id == 4 ? 0xC000 : 0x5000;
    spawn.WornItems = clothes;
    spawn.GuildId = row.Guild;
    if (row.Costume != 0) spawn.WornItems.push_back({row.Costume, 0});
    if (row.Buff != 0) spawn.Buffs = {{row.Buff, 1, 0}};
    registry_.SpawnOrQueue(spawn);
  }
  ASSERT_TRUE(AllHaveBodies());
  Play(1);
  const float ground = hills_.Height(Vec3(0));
  Take("looks", {0, ground + 14, -70}, {0, ground + 9, 0});
  const auto groupOf = [&](std::uint32_t uniqueId) {
    return registry_.Entities.Find(uniqueId)->Body->LookGroup();
  };
  EXPECT_EQ(groupOf(1), "");
  EXPECT_EQ(groupOf(2), "SET_FIRST_WEAVER");
  EXPECT_EQ(groupOf(5), "FORTRESS_UNIFORM_3");
  EXPECT_EQ(registry_.Looks.ListEntityBuffLooks(5), std::vector<std::string>{"SKILL_MALL_WING_01"});
}

TEST_F(CrowdPictures, ATapFindsTheOwnBody) {
  camera_->Owner().SetPosition({0, 5, -50});
  const auto at = [&](float x, float height) {
    // The sideways shift is added after the projection, so x is in pixels while height is in world
    // units.
    return engine::Vec2(camera_->WorldToScreen({0, height, 0})) + engine::Vec2(x, 0);
  };
  const auto far = [&](engine::Vec2 point) {
    return OwnBodyScreenDistance(registry_, *camera_, point);
  };
  // The greatest float stands for no body to tap, here because no own figure is set yet.
  EXPECT_EQ(far(at(0, 5)), std::numeric_limits<float>::max());
  EntityRecord own(engine_.Time());
  own.Spawn.UniqueId = 7;
  own.PlateHeight = 10;
  registry_.SetOwnFigure(own);
  EXPECT_NEAR(far(at(0, 10)), 0, 0.01);
  EXPECT_NEAR(far(at(10, 5)), 10, 0.01);
  camera_->Owner().SetPosition({0, 5, 50});  // behind it
  EXPECT_EQ(far(at(0, 5)), std::numeric_limits<float>::max());
}

}  // namespace
}  // namespace world
