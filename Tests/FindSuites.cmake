# Read by ctest before it begins: asks each of the PROGRAMS which suites it has. With the sanitisers a start takes longer than
# most tests, so that a suite is one test here. Those of many tests begin first, and no core waits for them in the end.
# Without the desktop's bus, nobody is shown the reminders that they set.
foreach(program ${PROGRAMS})
  execute_process(COMMAND ${program} --gtest_list_tests OUTPUT_VARIABLE list COMMAND_ERROR_IS_FATAL ANY)
  string(REGEX REPLACE "\n([^ \n])" "\n;\\1" list "${list}")
  foreach(suite ${list})
    if(suite MATCHES "^([^ \n]+)\\.[ \n]")
      set(name ${CMAKE_MATCH_1})
      string(REGEX MATCHALL "\n  " tests "${suite}")
      list(LENGTH tests count)
      add_test(${name} ${program} ${name})
      set_tests_properties(${name} PROPERTIES COST ${count} TIMEOUT 300 WORKING_DIRECTORY ${SOURCES}
                           ENVIRONMENT DBUS_SESSION_BUS_ADDRESS=disabled:)
    endif()
  endforeach()
endforeach()
