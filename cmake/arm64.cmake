# The processor that phones have. `install_arm64_packages` in cmake/packages.sh brings its libraries,
# which stand beside the machine's own, and the program that runs here what was built for it.
set(CMAKE_SYSTEM_NAME Linux)
set(CMAKE_SYSTEM_PROCESSOR aarch64)
set(CMAKE_C_COMPILER_TARGET aarch64-linux-gnu)
set(CMAKE_CXX_COMPILER_TARGET aarch64-linux-gnu)
set(CMAKE_LIBRARY_ARCHITECTURE aarch64-linux-gnu)
set(PKG_CONFIG_EXECUTABLE aarch64-linux-gnu-pkg-config)
set(CMAKE_CROSSCOMPILING_EMULATOR qemu-aarch64)
# The machine's own linker knows no other processor.
set(CMAKE_EXE_LINKER_FLAGS_INIT -fuse-ld=lld-16)
