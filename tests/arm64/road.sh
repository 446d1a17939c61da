#!/usr/bin/env bash
# road.sh SERVER CLIENT...: starts the practice server, and the client that plays with it.
set -euo pipefail
exec 3< <(exec "$1" --port=0 --crowd=0 --monsters=0)
server=$!
trap 'kill "$server" 2>/dev/null || true' EXIT
read -r address <&3
shift
TORNVALE_SERVER_PORT=${address##*:} "$@"
