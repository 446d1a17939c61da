#pragma once

#include "net/records/field_printer.h"
#include "net/records/field_reader.h"
#include "net/session/opcode_table.h"

namespace net {

// What a row does with its message.
template <class Message>
OpcodeRow RowFor(OpcodeRow row) {
  row.Message = KeyOf<Message>();
  row.Describe = [](engine::ByteView body, const RecordTables* tables) {
    Message message;
    ReadKnown(message, body, tables);
    return DescribeRecord(message);
  };
  row.Heard = [](const MessageEvents& events) { return events.Heard<Message>(); };
  row.Deliver = [](engine::ByteView body, const RecordTables* tables, const MessageEvents& events) {
    if (!events.Heard<Message>()) return;
    Message message;
    if (auto stopped = ReadKnown(message, body, tables)) events.ReportFailure(*stopped);
    events.Raise(message);
  };
  return row;
}

template <class Message>
void OpcodeTable::Request(OpcodeRow row) {
  Add(requests_, RowFor<Message>(row));
}

template <class Message>
void OpcodeTable::Event(OpcodeRow row) {
  Add(events_, RowFor<Message>(row));
}

}  // namespace net
