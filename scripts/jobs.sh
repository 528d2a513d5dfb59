# Sourced by ./test. A process holds one scene, one clock and one facade, so tests run side by side only as processes: the jobs.

jobs_folder=build/test
cores=${TEST_PROCESSES:-$(getconf _NPROCESSORS_ONLN)}

# Fewer would spend more time on starting than on testing, and more leave cores idle at the end.
classes_per_job=8 roads_per_job=8

wait_for_other_runs() {
  command -v flock >/dev/null || return 0
  exec 9>"${TMPDIR:-/tmp}/hearthmarch-test-$(id -u).lock"
  flock --nonblock 9 || { echo "Waiting for another whole run on this machine." && flock 9; }
}

begin_jobs() {
  job_names=()
  mkdir -p "$jobs_folder"

  # The pictures of earlier roads stay: somebody may be looking at them.
  find "$jobs_folder" -maxdepth 1 -type f -delete
}

# add_job NAME COMMAND...
add_job() {
  local limit=()
  ! command -v timeout >/dev/null || limit=(timeout --verbose --foreground --kill-after=10 30m)
  job_names+=("$1")
  printf '%q ' ${limit[@]+"${limit[@]}"} "${@:2}" >"$jobs_folder/$1.job"
}

# Keeps the lines that contain one of the words; all, without words. In some languages "i" is not the small letter of "I".
matching() { LC_ALL=C grep -iF "$(printf '%s\n' "$@")" || true; }

# add_tests PROJECT [WORD...]
add_tests() {
  local project=$1 classes shares share index filter
  local program=(dotnet "tests/$project.Tests/$bin/$project.Tests.dll" --progress off --ansi off)
  classes=($(cd "tests/$project.Tests" && LC_ALL=C grep -rEo --include='*.cs' --exclude-dir=obj '^public [a-z ]*class \w+Tests\b' . |
    sed 's/[^/]*:.* //' | sort | matching "${@:2}" | sed 's|.*/||'))
  [ ${#classes[@]} -gt 0 ] || return 0

  case $project in
    Game) shares=${#classes[@]} ;; # Each of its tests plays a whole program.
    Client) shares=$(((${#classes[@]} + classes_per_job - 1) / classes_per_job)) ;;
    *) shares=$((${#classes[@]} > classes_per_job ? 2 : 1)) ;;
  esac
  for ((share = 0; share < shares; share++)); do
    filter=()
    for index in "${!classes[@]}"; do
      # The first share of a whole project is all that the others lack, so a class with an unusual name is run too.
      if [ $share = 0 ] && [ $# = 1 ]; then
        [ $((index % shares)) = 0 ] || filter+=(--filter-not-class "*.${classes[index]}")
      elif [ $((index % shares)) = $share ]; then
        filter+=(--filter-class "*.${classes[index]}")
      fi
    done
    add_job "$project-$((share + 1))" "${program[@]}" ${filter[@]+"${filter[@]}"}
  done
}

# add_roads [WORD...]: in the language of the number in ROAD_LANGUAGE and a window of ROAD_SIZE, if those are set.
add_roads() {
  local roads share first
  roads=($(cd tests/scripts && find . -name '*.play' | sed 's|^\./||; s|\.play$||' | sort | matching "$@"))
  [ ${#roads[@]} -gt 0 ] || return 0
  rm -rf "${roads[@]/#/$jobs_folder/roads/}"

  # Roads of one folder show the same windows, so they stay together.
  share=$(((${#roads[@]} + cores - 1) / cores))
  [ $share -le $roads_per_job ] || share=$roads_per_job
  for ((first = 0; first < ${#roads[@]}; first += share)); do
    add_job "roads-$((first / share + 1))" dotnet $game roads tests/scripts "${roads[@]:first:share}" --shots "$jobs_folder/roads" \
      ${ROAD_LANGUAGE:+--language "$ROAD_LANGUAGE"} ${ROAD_SIZE:+--size "$ROAD_SIZE"} \
      ${ROAD_DELAY:+--delay "$ROAD_DELAY"} ${ROAD_SEED:+--seed "$ROAD_SEED"} ${ROAD_DOUBLE:+--double "$ROAD_DOUBLE"}
  done
}

run_jobs() {
  local name log status seconds good bad passed=0 failed=0
  [ ${#job_names[@]} -gt 0 ] || { echo "Nothing matches." >&2 && exit 2; }

  # Each test builds a game and drops it: rare collections on the test's own thread cost a fifth less.
  export DOTNET_gcConcurrent=0 DOTNET_GCgen0size=0x4000000
  # Short processes spend much of their time compiling: no remapping of pages for each method, and only what is hot is optimised.
  export DOTNET_EnableWriteXorExecute=0 DOTNET_TC_CallCountThreshold=200
  # A build server that a job leaves behind must not keep the next whole run waiting.
  printf "$jobs_folder/%s\n" "${job_names[@]}" |
    xargs -n 1 -P "$cores" bash -c 'bash "$0.job" >"$0.log" 2>&1 </dev/null; echo "$? $SECONDS" >"$0.result"' 9>&-

  for name in "${job_names[@]}"; do
    log=$jobs_folder/$name.log
    read -r status seconds <"$jobs_folder/$name.result"
    good=$(awk '$1 == "succeeded:" && NF == 2 { n = $2 } END { print n }' "$log")
    bad=$(awk '$1 == "failed:" && NF == 2 { n = $2 } END { print n + 0 }' "$log")
    if [ "$status" = 0 ]; then
      good=${good:-1}
    else
      # A process that crashes or times out reports no failed test, and is a failure all the same.
      [ "$bad" -gt 0 ] || bad=1
      echo "--- $log" && cat "$log"
    fi
    printf '%-40s %4d passed %3d failed %4d s\n' "$name" "${good:-0}" "$bad" "$seconds" >>"$jobs_folder/summary"
    passed=$((passed + ${good:-0})) failed=$((failed + bad))
  done

  cat "$jobs_folder/summary"
  echo "$passed passed, $failed failed"
  [ $failed = 0 ]
}
