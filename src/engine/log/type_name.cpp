/*
 * Makes short readable text from runtime type information and from caught exceptions, by
 * demangling the type's name and cutting off its namespaces.
 */
#include "engine/log/type_name.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace engine {

std::string TypeName(const std::type_info& type) {
  return TypeName(std::type_index(type));
}

std::string TypeName(std::type_index type) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> readable(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &std::free);
  std::string name = status == 0 ? readable.get() : type.name();
  // Searches backwards from the first '<', so "a::Box<b::Item>" gives "Box<b::Item>".
  const auto colon = name.rfind("::", name.find('<'));  // not one inside template arguments
  return colon == std::string::npos ? name : name.substr(colon + 2);
}

std::string TextOf(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& exception) {
    return TypeName(typeid(exception)) + ": " + exception.what();
  } catch (...) {
    // Not a std::exception, so it has no message; the handler still knows the thrown type.
    const std::type_info* type = abi::__cxa_current_exception_type();
    return type ? TypeName(*type) : "unknown exception";
  }
}

}  // namespace engine
