#!/usr/bin/env bash
# A day is lived and saved. Then the program is killed while it saves again and again, at other moments each time; the
# game must be found as it was saved.   killed.sh PROGRAM FOLDER
set -e
program=$1 folder=$2 scripts=$(dirname "$0")
rm -rf "$folder"
mkdir -p "$folder"
play=("$program" --headless --seed 1 --data "$folder/data" --script)

"${play[@]}" "$scripts/begin.play"
cp "$scripts/again.play" "$folder/again.play"
for ((i = 0; i < 2000; i++)); do printf 'call ArchiveManager.AutoCache\nframes 2\n'; done >>"$folder/again.play"
for moment in 0.1 0.23 0.37; do
  touch "$folder/begun"
  "${play[@]}" "$folder/again.play" 2>/dev/null &
  until [[ $(find "$folder/data" -name '*.gsave' -newer "$folder/begun") ]]; do
    kill -0 $!  # fails if it has ended without a save
    sleep 0.1
  done
  sleep "$moment"
  kill -KILL $!
  wait $! 2>/dev/null || true
done
"${play[@]}" "$scripts/found.play"
