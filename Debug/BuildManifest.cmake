# Writes down for KGPDRepository what the program is made of: its rooms, the libraries with the versions that were found,
# and what these ask of compiler and linker.

set(manifest "")
macro(add_to_manifest name version)
  string(TOLOWER "${name}" package)
  string(TOUPPER "PKG_${name}" constant)
  string(REGEX REPLACE "[^A-Z0-9]" "_" constant "${constant}")
  string(APPEND manifest "PACKAGE(${constant}, \"${package}\", \"${version}\")\n")
endmacro()

get_property(rooms GLOBAL PROPERTY ROOMS)
foreach(own plonko kgpd ${rooms})
  add_to_manifest(${own} ${PROJECT_VERSION})
endforeach()

get_cmake_property(variables CACHE_VARIABLES)
foreach(variable IN LISTS variables)
  if(NOT variable MATCHES "^(SDL|LIBRARIES)_(.+)_VERSION$")
    continue()
  endif()
  set(module ${CMAKE_MATCH_2})
  add_to_manifest(${module} ${${variable}})
  execute_process(COMMAND ${PKG_CONFIG_EXECUTABLE} --cflags-only-other --libs-only-l ${module}
                  OUTPUT_VARIABLE flags OUTPUT_STRIP_TRAILING_WHITESPACE)
  separate_arguments(flags)
  foreach(flag IN LISTS flags)
    if(flag MATCHES "^-D(.+)")
      string(APPEND manifest "FLAG(\"define\", \"${CMAKE_MATCH_1}\", \"${package}\")\n")
    elseif(flag MATCHES "^-l(.+)")
      string(APPEND manifest "FLAG(\"reference\", \"${CMAKE_MATCH_1}\", \"${package}\")\n")
    endif()
  endforeach()
endforeach()

file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/BuildManifest.inc CONTENT "${manifest}" @ONLY)
target_include_directories(Debug PUBLIC ${PROJECT_BINARY_DIR}/generated)
