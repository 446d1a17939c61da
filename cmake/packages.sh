# Sourced by ./play and ./check: installs the packages of packages.txt that are missing.
install_missing_packages() {
  # shellcheck disable=SC2046
  install_missing $(grep -v '^#' packages.txt)
}

# Before `cmake --preset arm64`: those of them that are linked, for the processor of phones, and what
# runs its programs here.
install_arm64_packages() {
  install_missing_packages
  dpkg --print-foreign-architectures | grep -qx arm64 || as_root dpkg --add-architecture arm64
  # shellcheck disable=SC2046
  install_missing qemu-user $(dpkg-query -W -f='${Multi-Arch} ${Package}\n' $(grep -v '^#' packages.txt) |
    sed -n 's/^same \(.*-dev\)$/\1:arm64/p' | sort -u)
}

as_root() {
  if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

install_missing() {
  local own missing
  own=$(dpkg --print-architecture)
  missing=$(comm -23 <(printf '%s\n' "$@" | sort -u) \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}:${Architecture}\n' "$@" 2>/dev/null |
      sed -nE "s/^installed //; T; s/:($own|all)\$//; p" | sort -u))
  [ -n "$missing" ] || return 0
  # shellcheck disable=SC2086
  echo "Installing" $missing
  local apt=(env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600)
  as_root "${apt[@]}" update
  # shellcheck disable=SC2086
  as_root "${apt[@]}" install -y --no-install-recommends $missing >/dev/null
}
