/*
 * Packs the files of a folder into an update and plays the download server that hands them out.
 * Each client gets a thread that polls its connection, answers an identity with its own, and a
 * file request with pieces of data and an end message. These answers all pass through Send, where
 * the manners can drop a message or cut the visit. The patch and the manners don't change once the
 * accepting thread runs, so the visits read them without a lock.
 */
#include "gamefiles/local/local_patch_server.h"

#include <algorithm>
#include <thread>
#include <utility>

#include "engine/platform/texts.h"
#include "gamefiles/update/patch_file.h"
#include "net/connection/game_connection.h"
#include "net/records/download.h"
#include "net/records/field_reader.h"
#include "net/session/opcode_table.h"

namespace gamefiles {
namespace {

constexpr std::size_t PieceSize = 4'000;  // fits one packet
constexpr std::chrono::milliseconds Rest{2};

// Ends a visit as if the line had broken.
struct Cut {};

}  // namespace

LocalPatch::LocalPatch(const engine::Path& folder, std::uint32_t version) {
  Demand.Host = "127.0.0.1";
  Demand.NewVersion = version;
  for (const auto& file : engine::ListFiles(folder, "*", true))
    Add(file.parent_path().lexically_relative(folder), file.filename(), engine::ReadFile(file));
}

void LocalPatch::Add(const std::string& folder, const std::string& name, engine::ByteView file) {
  // Ids count from 1 in the order of adding and tie an entry of the demand to its packed bytes.
  // The size beside it is the packed one.
  const auto id = static_cast<std::uint32_t>(Demand.Files.size() + 1);
  const auto& packed = Packed[id] = PackPatchFile(file);
  Demand.Files.push_back({id, name, engine::ReplaceAll(folder, "/", "\\"),
                          static_cast<std::uint32_t>(packed.size()), true});
}

LocalPatchServer::LocalPatchServer(LocalPatch patch, PatchServerManners manners)
    : patch_(std::move(patch)), manners_(std::move(manners)) {
  // The port is known only once the listener exists, and it has to be in the demand before the
  // first client is let in. Hence the thread starts here and not among the initializers.
  patch_.Demand.Port = listener_.Port();
  door_ = engine::Worker("FakeDownloadServer", [this](const std::stop_token&) { Welcome(); });
}

LocalPatchServer::~LocalPatchServer() {
  listener_.End();
  door_.Join();
}

void LocalPatchServer::Welcome() {
  while (auto socket = listener_.Accept()) {
    std::erase_if(visits_, [](const Visit& visit) { return !visit.Thread.Running(); });
    // The thread below refers to this element, so it needs a list, whose elements stay where they
    // are.
    Visit& visit = visits_.emplace_back();
    visit.Client = std::make_unique<net::GameConnection>("FakeDownload", net::ConnectionRules());
    visit.Client->Serve(std::move(*socket), manners_.Offers);
    visit.Thread = engine::Worker("FakeDownload", [this, &visit](const std::stop_token& stop) {
      Serve(*visit.Client, stop);
      // Lets go of the connection when the visit ends; the entry itself stays until the next
      // client comes or the server is destroyed.
      visit.Client.reset();
    });
  }
}

// The try spans the whole body, so a Cut thrown deep inside SendFile ends the visit quietly here
// and doesn't leave the thread.
void LocalPatchServer::Serve(net::GameConnection& client, const std::stop_token& stop) const try {
  const auto& table = net::OpcodeTable::Game();
  while (!stop.stop_requested() && !client.CloseReason()) {
    client.TakeSentOpcodes();
    const auto packet = client.TryTakeReceived();
    if (!packet) {
      std::this_thread::sleep_for(Rest);
      continue;
    }
    if (packet->Opcode() == net::Identity::Opcode) {
      Send(client, net::DownloadIdentity{{"DownloadServer"}});
    } else if (const auto* row = table.FindRequest(net::ServerKind::Download, *packet);
               row == &table.RowOf<net::FileRequest>()) {
      std::this_thread::sleep_for(manners_.Delay);
      SendFile(client, net::ReadRecord<net::FileRequest>(row->BodyOf(*packet)).Id);
    }
  }
} catch (const Cut&) {
} catch (const std::runtime_error&) {
  // Not a client that this server understands.
}

void LocalPatchServer::SendFile(net::GameConnection& client, std::uint32_t id) const {
  const auto file = patch_.Packed.find(id);
  // An unknown id is answered with an end message alone, without data.
  if (file == patch_.Packed.end()) return Send(client, net::FileEnd{2, 1});
  engine::ByteView rest = file->second;
  // 10,000 packed bytes go out as 4,000, 4,000 and 2,000.
  while (!rest.empty()) {
    const auto piece = rest.first(std::min(rest.size(), PieceSize));
    Send(client, net::FileData{{piece.begin(), piece.end()}});
    rest = rest.subspan(piece.size());
  }
  Send(client, net::FileEnd{});
}

template <class Message>
void LocalPatchServer::Send(net::GameConnection& client, const Message& message) const {
  net::Packet packet = net::OpcodeTable::Game().Build(message);
  // Looked at before Drop, so an opcode in both sets ends the visit.
  if (manners_.Cut.contains(packet.Opcode())) throw Cut();
  if (!manners_.Drop.contains(packet.Opcode())) client.Send(std::move(packet));
}

}  // namespace gamefiles
