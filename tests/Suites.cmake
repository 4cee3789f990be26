# Read by ctest. Each suite of PROGRAM runs in a process and a folder of its own: its tests share one game, whose start
# takes longer than most of them do.
execute_process(COMMAND ${PROGRAM} --gtest_list_tests OUTPUT_VARIABLE LISTING COMMAND_ERROR_IS_FATAL ANY)
string(REGEX MATCHALL "\n[A-Za-z0-9_/]+\\." SUITES "\n${LISTING}")
get_filename_component(FILES ${PROGRAM} DIRECTORY)
foreach(SUITE ${SUITES})
  string(REGEX REPLACE "[\n.]" "" SUITE ${SUITE})
  set(FOLDER ${FILES}/files/${SUITE})
  file(MAKE_DIRECTORY ${FOLDER})
  add_test(unit.${SUITE} ${PROGRAM} --gtest_brief=1 --gtest_filter=${SUITE}.*)
  set_tests_properties(unit.${SUITE} PROPERTIES ENVIRONMENT "TMPDIR=${FOLDER};TEST_TMPDIR=${FOLDER}/")
endforeach()
