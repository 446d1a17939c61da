/*
 * Prepares the files of an update and serves them to clients. The constructor packs what lies in
 * the scenario's folder, listing it in Demand and keeping the bytes in Packed under the same id.
 * AddDownloads looks up the id of a request and sends the bytes in pieces, with a FileEnd to
 * close.
 */
#include "sample/server/update_files.h"

#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "gamedata/format_keys.h"
#include "gamedata/version_file.h"
#include "gamefiles/update/patch_file.h"
#include "net/records/download.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

namespace sample {
namespace {

constexpr std::size_t PieceSize = 4'000;  // fits one packet

void Add(UpdateFiles& update, const std::string& folder, const std::string& name,
         engine::ByteView bytes) {
  // Ids count from 1, taken from the list's length before the file is added to it.
  const auto id = static_cast<std::uint32_t>(update.Demand.Files.size() + 1);
  auto& packed = update.Packed[id] = gamefiles::PackPatchFile(bytes);
  update.Demand.Files.push_back({id, name, engine::ReplaceAll(folder, "/", "\\"),
                                 static_cast<std::uint32_t>(packed.size()), true});
}

}  // namespace

UpdateFiles::UpdateFiles(const Scenario& scenario) {
  Demand.Host = "127.0.0.1";
  Demand.NewVersion = scenario.Version;
  for (const auto& file : engine::ListFiles(scenario.Update, "*", true))
    Add(*this, file.parent_path().lexically_relative(scenario.Update), file.filename(),
        engine::ReadFile(file));
  // The version file is made here from the scenario's number, after the folder's own files.
  Add(*this, "Media", "SV.T", gamedata::EncodeVersionFile(scenario.Version, {}));
}

void AddDownloads(Realm& realm) {
  realm.On<net::FileRequest>([&realm](Client& client, const net::FileRequest& request) {
    const auto file = realm.Update.Packed.find(request.Id);
    if (file == realm.Update.Packed.end()) return client.Send(net::FileEnd{2, 1});
    engine::ByteView rest = file->second;
    // 9,000 bytes go out as 4,000, 4,000 and 1,000.
    while (!rest.empty()) {
      const auto piece = rest.first(std::min(rest.size(), PieceSize));
      client.Send(net::FileData{{piece.begin(), piece.end()}});
      rest = rest.subspan(piece.size());
    }
    client.Send(net::FileEnd{});
  });
}

}  // namespace sample
