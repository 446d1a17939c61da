# Run while building, with FOLDER and OUTPUT: hands the files of words to the program as they stand.
file(GLOB files ${FOLDER}/*/*.txt)
set(rows "")
foreach(file ${files})
  get_filename_component(language ${file} NAME_WE)
  file(READ ${file} words)
  string(APPEND rows "    {\"${language}\", R\"words(${words})words\"sv},\n")
endforeach()
file(WRITE ${OUTPUT} "#include \"gamedata/texts/word_files.h\"

namespace gamedata {
namespace {

using std::string_view_literals::operator\"\"sv;  // a compiler may give up counting so many letters

constexpr WordFile Files[] = {
${rows}};

}  // namespace

const std::span<const WordFile> WordFiles = Files;

}  // namespace gamedata
")
