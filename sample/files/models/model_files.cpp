/*
 * Writes each mesh of the shapes as a file of its own, then the model file that lists their paths.
 * The model goes last because its list is complete only then.
 */
#include "sample/files/models/model_files.h"

#include <fmt/format.h>

namespace sample {

GameFiles ModelFiles(const std::string& name, gamedata::ModelFile file,
                     const std::vector<Shape>& shapes) {
  GameFiles files;
  file.Name = name;
  for (const Shape& shape : shapes)
    for (gamedata::MeshFile& mesh : shape.Meshes()) {
      std::uint8_t look = 0;
      // The mark is cut off before the mesh is written: "hair#2" becomes a mesh named "hair" with
      // look 2.
      if (const auto mark = mesh.Name.find('#'); mark != std::string::npos) {
        look = static_cast<std::uint8_t>(std::stoi(mesh.Name.substr(mark + 1)));
        mesh.Name.resize(mark);
      }
      // Numbered by the meshes listed so far, across all shapes: "char/man_01" starts with
      // "prim/mesh/char/man_01_0.bms".
      const std::string path = fmt::format("prim/mesh/{}_{}.bms", name, file.Meshes.size());
      files.push_back(DataFile(path, mesh));
      file.Meshes.push_back({path, look});
    }
  files.push_back(DataFile("res/" + name + ".bsr", file));
  return files;
}

}  // namespace sample
