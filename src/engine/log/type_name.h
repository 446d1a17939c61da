#pragma once

#include <exception>
#include <string>
#include <typeindex>
#include <typeinfo>

namespace engine {

// As the code writes it, without its namespace.
std::string TypeName(const std::type_info& type);
std::string TypeName(std::type_index type);
// Type name, ": " and message; the type name alone where there is no message.
std::string TextOf(const std::exception_ptr& error);

}  // namespace engine
