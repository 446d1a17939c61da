/*
 * Parses damaged bytes as file lists, region lists, update and version data, packed blocks and
 * stored preferences. A row pairs a Read, which parses its input and in some rows writes the
 * result back or queries it, with a Seeds that builds small starting inputs, from the matching
 * writer or from literal text. The rows hold no state between reads, apart from the one folder of
 * the preferences, and ListRows hands them out as a span.
 */
#include "engine/platform/compression.h"
#include "engine/platform/files.h"
#include "engine/preferences/preferences.h"
#include "fuzz/rows.h"
#include "gamedata/format_keys.h"
#include "gamedata/version_file.h"
#include "gamefiles/lists/game_files_list.h"
#include "gamefiles/lists/repair_manifest.h"
#include "login/connection/app_update_check.h"
#include "login/connection/region_list.h"
#include "support/temporary_folder.h"

namespace fuzz {
namespace {

using engine::AsText;
using engine::Bytes;
using engine::ByteView;

// The outer braces make the list and the inner ones its single seed. The bytes are copied, so the
// text may be a temporary, such as what Write gives back.
std::vector<Bytes> FromText(std::string_view text) {
  const auto bytes = engine::AsBytes(text);
  return {{bytes.begin(), bytes.end()}};
}

constexpr Row Rows[] = {
    {"game-files-list",
     [](ByteView bytes) { gamefiles::GameFilesList::Parse(AsText(bytes)).Write(); },
     [] { return FromText(gamefiles::GameFilesList{}.Write()); }},
    {"repair-manifest",
     [](ByteView bytes) { gamefiles::RepairManifest::Parse(AsText(bytes)).Write(); },
     [] { return FromText(gamefiles::RepairManifest{}.Write()); }},
    {"regions",
     [](ByteView bytes) {
       login::ParseRegionList(AsText(bytes));
       login::RegionsFromDivisionInfo(bytes, bytes);
       login::ParseRegionsJson(AsText(bytes));
     },
     [] {
       return FromText(
           R"({"format":1,"regions":[{"name":"One","host":"a.b","port":5,"order":2}]})");
     }},
    {"app-file", [](ByteView bytes) { login::AppFile::Read(AsText(bytes)); },
     [] { return FromText(R"({"format":1,"minBuild":" +12","link":"https://a.example/b"})"); }},
    {"version-file", [](ByteView bytes) { gamedata::DecodeVersionFile(bytes, {}); },
     [] { return std::vector<Bytes>{gamedata::EncodeVersionFile(235, {})}; }},
    {"packed",
     [](ByteView bytes) {
       // The try stands inside the loop, so bytes refused as one packing still reach the next. An
       // exception of another type than PackingError ends the read.
       for (const auto packing :
            {engine::Packing::Zlib, engine::Packing::Deflate, engine::Packing::Gzip})
         try {
           engine::Unpack(bytes, packing, 1 << 20);
         } catch (const engine::PackingError&) {
           // Perhaps in another way.
         }
     },
     [] {
       return std::vector<Bytes>{engine::Pack(engine::AsBytes("aaaaaaaaab"), engine::Packing::Zlib),
                                 engine::Pack(engine::AsBytes("abcabcabc"), engine::Packing::Gzip)};
     }},
    {"preferences",
     [](ByteView bytes) {
       // Static, so that one folder serves all reads of the process; the file in it is overwritten
       // by each input before Preferences opens it.
       static const tests::TemporaryFolder folder;
       engine::WriteFile(folder / "preferences", bytes);
       const engine::Preferences stored(folder / "preferences");
       stored.Text("a");
     },
     [] { return FromText("number a=1\ntext b=c\\nd\n"); }},
};

}  // namespace

std::span<const Row> ListRows() {
  return Rows;
}

}  // namespace fuzz
