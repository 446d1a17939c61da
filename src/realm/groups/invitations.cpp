/*
 * Keeps the open questions between characters, one for each asked character and kind of answer.
 * Ask or Expect files a question with two functions: Heard gets the reply, and Stands tells
 * whether it still makes sense. It leaves by an answer, by running out of time, by no longer
 * standing, or when one of the two goes away. End takes it out and passes the reply to Heard,
 * while Void drops it and tells only the asked one.
 */
#include "realm/groups/invitations.h"

#include <algorithm>
#include <vector>

#include "realm/realm.h"
#include "realm/world/stand_ins.h"

namespace realm {

Invitations::Invitations(Realm& realm) : realm_(realm) {
  constexpr std::chrono::milliseconds BetweenLooks{250};
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { Forget(one); }));
  realm.Clock.Every(BetweenLooks, [this] {
    EndWhatIsOver();
    return true;
  });
}

void Invitations::Ask(PracticeCharacter& asker, PracticeCharacter& asked, net::Invited question,
                      Heard heard, Stands stands) {
  // Asking the same again changes nothing: no second message goes out, and the time to answer
  // doesn't start anew.
  if (AskerOf(asked, question.Kind) == &asker) return;
  question.AskerId = asker.State.UniqueId;
  Expect(asker, asked, question.Kind, std::move(heard), std::move(stands));
  asked.Send(question);
}

void Invitations::Expect(PracticeCharacter& asker, PracticeCharacter& asked, Kind kind, Heard heard,
                         Stands stands, std::chrono::seconds patience) {
  const Key key{asked.Number, net::AnsweredAs(kind)};
  // There is one place for each key, so an earlier question makes way and its asker hears None.
  End(key, Reply::None);
  const int number = ++last_;
  questions_[key] = {asker.Number, kind, number, std::move(heard), std::move(stands)};
  realm_.Clock.After(patience, [this, key, number] {
    const auto question = questions_.find(key);
    // The place may hold a later question by now. If 7 was answered and 8 came under the same key,
    // the timer of 7 finds 8 and leaves it alone.
    if (question == questions_.end() || question->second.Number != number) return;
    if (const PracticeCharacter* one = realm_.Characters.Find(key.first))
      one->Send(net::InvitationVoid{question->second.Kind});
    End(key, Reply::None);
  });
  if (!asked.Player) LetStandInAnswer(key, number);
}

// He thinks about it for a moment.
void Invitations::LetStandInAnswer(const Key& key, int number) {
  constexpr std::chrono::milliseconds Moment{1'500};
  realm_.Clock.After(Moment, [this, key, number] {
    const auto question = questions_.find(key);
    PracticeCharacter* one = realm_.Characters.Find(key.first);
    if (!one || question == questions_.end() || question->second.Number != number) return;
    // Without a value in Accepts he says nothing, and the question runs out of time. The kind in
    // the key has been through AnsweredAs already and goes through it again in Answer, so it must
    // come out unchanged.
    if (const auto accepts = one->Kept.Of<Manner>().Accepts) Answer(*one, key.second, *accepts);
  });
}

void Invitations::Answer(PracticeCharacter& asked, Kind kind, bool accepts) {
  // What no longer stands goes first. A yes that comes too late then finds no question, and its
  // asker has heard Over instead of Yes.
  EndWhatIsOver();
  End({asked.Number, net::AnsweredAs(kind)}, accepts ? Reply::Yes : Reply::No);
  if (accepts) EndWhatIsOver();  // what has begun now leaves no room for others of its kind
}

void Invitations::EndWhatIsOver() {
  // Keys are gathered first, because End calls Heard, which may add or remove questions and would
  // upset a walk through the map. For the same reason each key is looked up again below. A
  // question without Stands is never over in this way.
  std::vector<Key> over;
  for (const auto& [key, question] : questions_) {
    PracticeCharacter* asker = realm_.Characters.Find(question.Asker);
    PracticeCharacter* asked = realm_.Characters.Find(key.first);
    if (asker && asked && question.Stands && !question.Stands(*asker, *asked)) over.push_back(key);
  }
  for (const Key& key : over) {
    const auto question = questions_.find(key);
    if (question == questions_.end()) continue;
    realm_.Characters.Find(key.first)->Send(net::InvitationVoid{question->second.Kind});
    End(key, Reply::Over);
  }
}

void Invitations::AnswerLast(PracticeCharacter& asked, bool accepts) {
  const Questions::value_type* last = nullptr;
  // Numbers rise with each question, so the highest one among his is the latest.
  for (const auto& question : questions_)
    if (question.first.first == asked.Number &&
        (!last || question.second.Number > last->second.Number))
      last = &question;
  if (last) Answer(asked, last->second.Kind, accepts);
}

void Invitations::End(const Key& key, Reply reply) {
  // Taken out before Heard is called, so that Heard may ask anew under the same key. If one of the
  // two isn't found, nobody hears the reply.
  const auto question = questions_.extract(key);
  if (question.empty()) return;
  PracticeCharacter* asker = realm_.Characters.Find(question.mapped().Asker);
  PracticeCharacter* asked = realm_.Characters.Find(key.first);
  if (asker && asked) question.mapped().Heard(*asker, *asked, reply);
}

void Invitations::Void(Questions::iterator question) {
  const auto& [key, asks] = *question;
  // Sent before the erase, since `key` and `asks` refer into the entry.
  if (const PracticeCharacter* asked = realm_.Characters.Find(key.first))
    asked->Send(net::InvitationVoid{asks.Kind});
  questions_.erase(question);
}

void Invitations::CallOff(PracticeCharacter& asker, Kind kind) {
  const auto found = std::ranges::find_if(questions_, [&](const auto& question) {
    return question.second.Asker == asker.Number && question.second.Kind == kind;
  });
  if (found != questions_.end()) Void(found);
}

const PracticeCharacter* Invitations::AskerOf(const PracticeCharacter& one, Kind kind) const {
  const auto found = questions_.find({one.Number, net::AnsweredAs(kind)});
  // Several kinds may share one answer and so one key, which is why the question's own kind is
  // compared too.
  if (found == questions_.end() || found->second.Kind != kind) return nullptr;
  return realm_.Characters.Find(found->second.Asker);
}

void Invitations::Forget(const PracticeCharacter& gone) {
  for (auto next = questions_.begin(); next != questions_.end();) {
    const auto question = next++;
    // What he asked is dropped without a reply, as he is the one who would hear it.
    if (question->second.Asker == gone.Number) Void(question);
  }
  // What he was asked ends with None for the askers. The search starts afresh after each End,
  // because Heard may change the map, and the key is copied because its entry leaves the map
  // inside End.
  const auto his = [&] { return questions_.lower_bound({gone.Number, Kind{}}); };
  for (auto next = his(); next != questions_.end() && next->first.first == gone.Number;
       next = his())
    End(Key(next->first), Reply::None);
}

void AddInvitations(Realm& realm) {
  auto& invitations = realm.Use<Invitations>();
  // The message is passed only for its type; all these answers differ in nothing but their kind.
  const auto hear = [&]<class Message>(const Message&, net::InvitationKind kind) {
    realm.On<Message>([&invitations, kind](Client& client, const Message& answer) {
      invitations.Answer(*client.Character, kind, answer.Accepts);
    });
  };
  hear(net::AnswerInvitation(), net::InvitationKind::Party);
  hear(net::AnswerGuildInvitation(), net::InvitationKind::Guild);
  hear(net::AnswerUnionInvitation(), net::InvitationKind::Union);
  hear(net::AnswerAcademyInvitation(), net::InvitationKind::Academy);
  // "!as Isolde yes": to whatever she was asked last.
  const auto say = [&](const char* word, bool accepts) {
    realm.OnDeed(word, [&invitations, accepts](Entity& one, const Order&) {
      invitations.AnswerLast(*one.Character, accepts);
    });
  };
  say("yes", true);
  say("no", false);
}

}  // namespace realm
