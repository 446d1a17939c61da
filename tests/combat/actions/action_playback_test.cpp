/*
 * Checks how the actions that a server reports are played out: blows land after a delay, and
 * health bars, numbers, falls and the lock on walking follow them. A test hands an action to the
 * playback, often lets the server state the outcome at once, and then steps a fixed clock to see
 * what shows before and after the blow. The fixture sets up the player and a ram with 100 health
 * in one registry, through which server states and blows meet.
 */
#include "combat/actions/action_playback.h"

#include <gmock/gmock.h>

#include "../../world/entities/game_tester.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/sounds/body_sounds.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "render/effects/effect_store.h"
#include "render/sound/sound_player.h"
#include "sample/files/models/model_files.h"

namespace combat {
namespace {

using net::HitRecord;

constexpr std::uint32_t Own = 1, Ram = 5;
// Picked for how they play: Strike leaves its caster free to walk, TwinAxes lands two blows,
// Crescent and Millstone lock whoever casts them, and SecondStep carries on from FirstStep.
constexpr std::uint32_t Strike = 2, TwinAxes = 7003, Crescent = 77, Millstone = 95, FirstStep = 90,
                        SecondStep = 91;

class ActionPlaybackTest : public tests::GameTester {
 protected:
  ActionPlaybackTest() {
    sample::Shape box("box");
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    ReadGame({"skills"}, sample::ModelFiles("mob/china/mangnyang", {}, {box}));
    registry_.World = &ground_;
    own_.Spawn = tests::Somebody(Own, net::EntityKind::Character);
    registry_.SetOwnFigure(own_);
    net::SpawnRecord ram = tests::Somebody(Ram);
    ram.Hp = ram.MaxHp = 100;
    ram.Position = tests::At(10, 0);
    registry_.SpawnOrQueue(ram);
    // Each frame now lasts 0.05 seconds whatever the speed of the machine, so the short spans
    // below give the same result on every run.
    engine_.Time().SetCaptureRate(20);
    engine_.StepFrame();
  }
  // Looks the ram up at each call and does not check the result, so it may be called only while
  // the ram is there.
  world::EntityRecord& TheRam() { return *registry_.Entities.Find(Ram); }
  // By default the player acts on the ram. Tests swap or replace caster and target for other
  // cases, and an empty list of damages means an action that has hit nobody so far.
  static net::ActionRecord Action(std::uint32_t skill, std::uint32_t cast,
                                  std::vector<std::uint32_t> damages) {
    net::ActionRecord action;
    action.SkillId = skill;
    action.CasterId = Own;
    action.CastId = cast;
    action.TargetId = Ram;
    for (const std::uint32_t damage : damages)
      action.Hits.push_back({.TargetId = Ram, .Damage = damage});
    return action;
  }
  // Reports the health straight to the registry, apart from any blow, as a server does that does
  // not wait for the swing.
  void ServerSays(std::uint32_t hp) {
    net::EntityStateRecord state;
    state.UniqueId = Ram;
    state.Flags = 1;
    state.Hp = hp;
    registry_.States.ApplyEntityState(state);
  }
  void Play(double seconds) {
    // Twenty frames to the second: 0.5 makes 10 frames, and a part of a frame is rounded up to a
    // whole one.
    for (int frame = 0; frame < seconds * 20; ++frame) engine_.StepFrame();
  }
  std::vector<std::string> Numbers() {
    std::vector<std::string> digits;
    for (const FloatingText& text : playback_.Show.Numbers.All()) digits.push_back(text.Digits);
    return digits;
  }

  tests::MadeGround ground_;
  gamedata::GameDataContext data_{{}, engine_.Texts()};
  render::EffectStore store_{textures_};
  render::SoundPlayer sounds_{data_, engine_.Sounds(), engine_.Dice()};
  world::EntityRecord own_{engine_.Time()};
  // The playback takes the effects and the sounds by reference, so these services have to be
  // declared before it.
  SkillEffectPlayer& effects_ =
      registry_.AddService<SkillEffectPlayer>(SkillEffectPlayer::Services{.Scope = registry_,
                                                                          .Models = models_,
                                                                          .Effects = store_,
                                                                          .Time = engine_.Time(),
                                                                          .Dice = engine_.Dice()});
  BodySounds& bodySounds_ = registry_.AddService<BodySounds>(registry_, models_, sounds_);
  ActionPlayback& playback_ =
      registry_.AddService<ActionPlayback>(ActionPlayback::Services{.Registry = registry_,
                                                                    .Models = models_,
                                                                    .Effects = effects_,
                                                                    .Sounds = bodySounds_,
                                                                    .Time = engine_.Time(),
                                                                    .Dice = engine_.Dice()});
};

TEST_F(ActionPlaybackTest, WhoeverHasGoneHomeStrikesNoLonger) {
  net::ActionRecord bite = Action(Strike, 7, {});
  // Now the ram bites the player. The action has no hits, and still counts as striking at him.
  std::swap(bite.CasterId, bite.TargetId);
  EXPECT_FALSE(playback_.HasJustStruckOwn(Ram));
  playback_.PlaySkillAction(bite);
  EXPECT_TRUE(playback_.HasJustStruckOwn(Ram));
  Play(7);
  EXPECT_FALSE(playback_.HasJustStruckOwn(Ram));
  EXPECT_EQ(TheRam().ActsOn, Own) << "it has struck nobody else since";
}

TEST_F(ActionPlaybackTest, ABlowIsSeenWhenItLandsAndTheBarFollowsIt) {
  playback_.PlaySkillAction(Action(Strike, 7, {30}));
  ServerSays(70);  // at once, as servers do
  // The server has already said 70, but the bar waits for the blow that is still on its way.
  EXPECT_EQ(TheRam().ShownHp, 100u);
  EXPECT_THAT(Numbers(), testing::IsEmpty());
  EXPECT_TRUE(own_.Posture.Acts());
  EXPECT_FALSE(own_.Posture.Locked()) << "one may walk away from a fight";
  Play(0.5);
  EXPECT_EQ(TheRam().ShownHp, 70u);
  EXPECT_THAT(Numbers(), testing::ElementsAre("30"));
  Play(1.2);
  EXPECT_THAT(Numbers(), testing::IsEmpty()) << "it goes by the clock, though nobody draws";
  EXPECT_FALSE(own_.Posture.Acts());
}

// After a pause all that has happened comes at once: the way there, and the blow.
TEST_F(ActionPlaybackTest, WhoeverStrikesHasArrived) {
  // Puts the ram x away from the player, on its way to a place goal away from him, lets it strike,
  // and gives its distance after 0.4 seconds.
  const auto strikesFrom = [this](float x, float goal) {
    TheRam().Position = own_.Position + engine::Vec3(x, 0, 0);
    TheRam().Destination = own_.Position + engine::Vec3(goal, 0, 0);
    net::ActionRecord action = Action(Strike, static_cast<std::uint32_t>(x), {3});
    std::swap(action.CasterId, action.TargetId);
    playback_.PlaySkillAction(action);
    Play(0.4);
    return TheRam().Position.x - own_.Position.x;
  };
  EXPECT_FLOAT_EQ(strikesFrom(900, 12), 12);
  // At 60 it is 48 behind its goal and is put there. In the next check it is only 8 behind and
  // stays where it is.
  EXPECT_FLOAT_EQ(strikesFrom(60, 12), 12);
  EXPECT_FLOAT_EQ(strikesFrom(20, 12), 20) << "a little behind: he strikes from where he is seen";
  EXPECT_FLOAT_EQ(strikesFrom(900, 800), 900) << "what reaches so far needs no way there";

  // Whom it strikes comes there after it, and between two blows it has no time to go on.
  own_.Position.x -= 700;
  EXPECT_FLOAT_EQ(strikesFrom(1600, 712), 1600);
  own_.Position.x += 700;
  // The player is back, so the ram is 1600 - 700 = 900 away and its goal 712 - 700 = 12. The new
  // blow puts it there at once, without a frame in between.
  net::ActionRecord next = Action(Strike, 1, {3});
  std::swap(next.CasterId, next.TargetId);
  playback_.PlaySkillAction(next);
  EXPECT_FLOAT_EQ(TheRam().Position.x - own_.Position.x, 12);
}

TEST_F(ActionPlaybackTest, WhoDiesFallsWithTheLastBlow) {
  net::ActionRecord action = Action(TwinAxes, 7, {60, 60});
  // Only the second of the two blows kills, so the ram must stay on its feet through the first.
  action.Hits.back().Ends = true;
  playback_.PlaySkillAction(action);
  ServerSays(0);
  Play(0.35);
  EXPECT_FALSE(TheRam().Dead);
  // Only the first blow has landed: 100 - 60 = 40, though the server has already said 0.
  EXPECT_EQ(TheRam().ShownHp, 40u);
  Play(0.3);
  EXPECT_TRUE(TheRam().Dead);
  EXPECT_EQ(playback_.BlowsComing(), 0u);
}

TEST_F(ActionPlaybackTest, ResultsFindTheirCastOrLandAtOnce) {
  playback_.PlaySkillAction(Action(Crescent, 8, {}));
  EXPECT_TRUE(own_.Posture.Locked());
  net::ActionRecord result = Action(0, 8, {10});
  // Without caster and target, only the number of the cast can tell where this result belongs.
  result.CasterId = result.TargetId = 0;
  Play(0.1);
  playback_.PlayActionResult(result);
  result.CastId = 99;  // nobody knows it
  // The same record goes out again with another damage, so the numbers show which result landed
  // first. The 10 waits for the swing of cast 8, while the 20 has no cast to wait for.
  result.Hits.front().Damage = 20;
  playback_.PlayActionResult(result);
  Play(0.05);
  EXPECT_THAT(Numbers(), testing::ElementsAre("20"));
  Play(0.4);
  EXPECT_THAT(Numbers(), testing::ElementsAre("20", "10"));
  Play(2);
  EXPECT_FALSE(own_.Posture.Locked()) << "he can always walk again";
}

TEST_F(ActionPlaybackTest, WhatIsBrokenOffStrikesNobody) {
  // The server says so to him, and to all others that nothing has come of it.
  playback_.PlaySkillAction(Action(Millstone, 8, {}));
  Play(0.1);
  EXPECT_TRUE(own_.Posture.Locked());
  // Frees the player at once, so that he need not stand through a cast that has come to nothing.
  playback_.BreakOff(Own);
  EXPECT_FALSE(own_.Posture.Locked());
  playback_.PlaySkillAction(Action(Millstone, 9, {}));
  Play(0.1);
  // A result without hits for a known cast ends it just as BreakOff does.
  net::ActionRecord nothing;
  nothing.CastId = 9;
  playback_.PlayActionResult(nothing);
  EXPECT_FALSE(own_.Posture.Locked());
  // Once he strikes, it is too late.
  playback_.PlaySkillAction(Action(Millstone, 10, {7}));
  Play(0.3);
  // At 0.3 seconds the blow is under way, so breaking off changes nothing: he stays locked and the
  // 7 still lands.
  playback_.BreakOff(Own);
  EXPECT_TRUE(own_.Posture.Locked());
  Play(0.3);
  EXPECT_THAT(Numbers(), testing::ElementsAre("7"));
}

TEST_F(ActionPlaybackTest, OnlyWhoeverMeansHarmOrDoesItIsAnOpponent) {
  constexpr std::uint32_t Corwin = 6, Heal = 164;
  net::SpawnRecord corwin = tests::Somebody(Corwin, net::EntityKind::Character);
  corwin.Name = "Corwin";
  registry_.SpawnOrQueue(corwin);
  // Plays one skill between the player and Corwin and tells whether Corwin counts as an opponent
  // right after it. The 21 seconds that follow let this be forgotten, so no case colours the next.
  const auto meets = [&](std::uint32_t skill, std::uint32_t by, std::uint32_t damage) {
    // Each call needs a cast number of its own, or an action could be taken for part of an earlier
    // one.
    static std::uint32_t casts = 100;
    net::ActionRecord action = Action(skill, ++casts, {});
    action.CasterId = by;
    action.TargetId = by == Own ? Corwin : Own;
    if (damage > 0) action.Hits.push_back({.TargetId = action.TargetId, .Damage = damage});
    playback_.PlaySkillAction(action);
    const bool foe = playback_.IsRecentOpponent("Corwin");
    Play(21);
    EXPECT_FALSE(playback_.IsRecentOpponent("Corwin")) << "nobody bears a grudge for long";
    return foe;
  };
  EXPECT_FALSE(meets(Heal, Own, 0));
  EXPECT_FALSE(meets(Heal, Corwin, 0));
  EXPECT_TRUE(meets(Strike, Own, 0));
  EXPECT_TRUE(meets(Strike, Corwin, 0)) << "also one that misses";
  // The same skill without damage made no opponent above, so here it is the damage that decides.
  EXPECT_TRUE(meets(Heal, Corwin, 5));
}

TEST_F(ActionPlaybackTest, TheNextStepOfAChainGoesOnWithItsCast) {
  playback_.PlaySkillAction(Action(FirstStep, 8, {1, 2}));
  Play(0.5);
  playback_.PlaySkillAction(Action(SecondStep, 9, {3, 4}));
  // The second step has its own number, 9, but takes the place of the first in the list of casts
  // instead of standing beside it.
  EXPECT_EQ(playback_.Casts(), 1u);
  Play(0.6);
  EXPECT_THAT(Numbers(), testing::ElementsAre("1", "2", "3", "4"));
}

TEST_F(ActionPlaybackTest, WhoIsThrownDownLiesThereAndGetsUp) {
  net::ActionRecord action = Action(Strike, 7, {5});
  // The way of the hit throws the ram down, not the skill: Strike leaves it standing elsewhere.
  action.Hits.front().Kind = HitRecord::Way::KnockedDown;
  playback_.PlaySkillAction(action);
  Play(0.5);
  EXPECT_TRUE(TheRam().Posture.Lies());
  Play(3.6);
  EXPECT_FALSE(TheRam().Posture.Lies());
  // Whoever leaves in the middle leaves nothing behind.
  playback_.PlaySkillAction(Action(Strike, 9, {5}));
  // The ram goes while the blow is still on its way. The blow must be dropped, as there is nobody
  // left for it to land on.
  registry_.DespawnEntity(Ram, true);
  Play(1);
  EXPECT_EQ(playback_.BlowsComing(), 0u);
}

// The app is behind another one: nothing is shown then, nor once it comes back.
TEST_F(ActionPlaybackTest, WhatNobodySeesOnlyChangesStates) {
  world::ViewState view{.Away = true};
  registry_.View = &view;
  // Lets the registry take in the new view before the action arrives.
  registry_.Step();
  net::ActionRecord action = Action(TwinAxes, 7, {60, 60});
  action.Hits.back().Ends = true;
  playback_.PlaySkillAction(action);
  ServerSays(0);
  // No frame has passed since the action: with nobody watching, both blows and the fall take
  // effect at once.
  EXPECT_TRUE(TheRam().Dead);
  EXPECT_EQ(TheRam().ShownHp, 0u);
  view.Away = false;
  Play(0.5);
  EXPECT_THAT(Numbers(), testing::IsEmpty());
  EXPECT_EQ(playback_.BlowsComing(), 0u);
  EXPECT_FALSE(own_.Posture.Locked());
  // The view is local to this test and the registry lives on after it, so the pointer has to be
  // cleared first.
  registry_.View = nullptr;  // it outlives the view
}

}  // namespace
}  // namespace combat
