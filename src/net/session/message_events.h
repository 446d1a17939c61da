#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <unordered_map>

#include "engine/core/event.h"

namespace net {

// Tells one message type from another.
using MessageKey = const void*;
template <class Message>
inline char MessageMark = 0;
template <class Message>
MessageKey KeyOf() {
  return &MessageMark<Message>;
}

// One event for each message type, made when somebody first listens. A listener that fails is
// reported, and the others still hear the message.
class MessageEvents {
 public:
  using Report = std::function<void(const std::exception&)>;
  explicit MessageEvents(Report report) : report_(std::make_shared<Report>(std::move(report))) {}

  template <class Message>
  [[nodiscard]] engine::Subscription On(std::function<void(const Message&)> listener) {
    auto& event = events_[KeyOf<Message>()];
    if (!event) event = std::make_shared<engine::Event<Message>>();
    return static_cast<engine::Event<Message>*>(event.get())
        ->Subscribe([listener = std::move(listener), report = report_](const Message& message) {
          try {
            listener(message);
          } catch (const std::exception& error) {
            (*report)(error);
          }
        });
  }

  template <class Message>
  void Raise(const Message& message) const {
    if (auto* event = Find<Message>()) event->Raise(message);
  }
  template <class Message>
  bool Heard() const {
    auto* event = Find<Message>();
    return event && event->Listeners() > 0;
  }

  void ReportFailure(const std::exception& error) const { (*report_)(error); }

 private:
  template <class Message>
  const engine::Event<Message>* Find() const {
    auto found = events_.find(KeyOf<Message>());
    return found == events_.end() ? nullptr
                                  : static_cast<const engine::Event<Message>*>(found->second.get());
  }

  std::unordered_map<MessageKey, std::shared_ptr<void>> events_;
  std::shared_ptr<Report> report_;
};

}  // namespace net
