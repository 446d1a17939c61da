/*
 * Starts the practice server that lies beside the running program as a child process, and ends it
 * with the object. The constructor blocks until the child has printed its gateway line, from which
 * the port is read, or has closed its output.
 */
#pragma once

#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <signal.h>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

// A practice server as a process of its own, so that its memory and its time are nobody else's.
class ServerProcess {
 public:
  ServerProcess(int crowd, int outside, const std::filesystem::path& land) {
    // Only the file name of the running program is replaced, so the working directory does not
    // matter.
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").replace_filename("practice-server");
    const std::string people = fmt::format("--crowd={}", crowd),
                      others = fmt::format("--outside={}", outside),
                      ground = "--land=" + land.string();
    int line[2];
    if (pipe(line) != 0) throw std::runtime_error("No pipe to a practice server");
    process_ = fork();
    if (process_ == 0) {
      // The kernel ends the server if its parent dies without running the destructor; the setting
      // outlasts execl.
      prctl(PR_SET_PDEATHSIG, SIGTERM);
      dup2(line[1], STDOUT_FILENO);
      close(line[0]);
      close(line[1]);
      unsetenv("LD_PRELOAD");  // of whoever measures this one
      execl(program.c_str(), program.c_str(), "--port=0", "--logout=0", people.c_str(),
            others.c_str(), ground.c_str(), nullptr);
      // Reached only if execl fails. The pipe then closes, and the parent's fscanf meets the end
      // of the file and throws.
      _exit(127);
    }
    close(line[1]);
    const std::unique_ptr<FILE, int (*)(FILE*)> words(fdopen(line[0], "r"), std::fclose);
    if (std::fscanf(words.get(), "The gateway listens on 127.0.0.1:%hu", &port_) != 1)
      throw std::runtime_error("No practice server beside this program: build it too");
  }
  // A copy would signal and wait for the same process a second time.
  ServerProcess(const ServerProcess&) = delete;
  ServerProcess& operator=(const ServerProcess&) = delete;
  ~ServerProcess() {
    kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
  }

  std::uint16_t Port() const { return port_; }

 private:
  pid_t process_ = -1;
  std::uint16_t port_ = 0;
};
