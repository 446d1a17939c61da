# Run while building, with FOLDER, OUTPUT, HEADER, ROOM and NAME: hands the files of words to the
# program as they stand, as the array NAME that the header declares.
file(GLOB files ${FOLDER}/*/*.txt)
set(rows "")
foreach(file ${files})
  get_filename_component(language ${file} NAME_WE)
  file(READ ${file} words)
  string(APPEND rows "    {\"${language}\", R\"words(${words})words\"sv},\n")
endforeach()
file(WRITE ${OUTPUT} "#include \"${HEADER}\"

namespace ${ROOM} {
namespace {

using namespace std::string_view_literals;

constexpr gamedata::WordFile Files[] = {
${rows}};

}  // namespace

const std::span<const gamedata::WordFile> ${NAME} = Files;

}  // namespace ${ROOM}
")
