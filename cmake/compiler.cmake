# Read before the project begins. Clang builds the game in little more than half the time that GCC needs; any
# other compiler of C++20 serves too, when CXX names it.
if(NOT DEFINED CMAKE_CXX_COMPILER AND NOT DEFINED ENV{CXX})
  find_program(CLANG clang++-19)
  if(CLANG)
    set(CMAKE_CXX_COMPILER ${CLANG})
  endif()
endif()

# talvek_remember_folder(variable folder): where compiled things wait for the next build. Worktrees share them only
# in the user's own folders. The build remembers these: with those of another HOME all would be compiled anew. What
# can't be written there lies in the build folder.
function(talvek_remember_folder variable folder)
  foreach(place "${${variable}}" "${folder}" "${CMAKE_BINARY_DIR}/cache")
    execute_process(COMMAND sh -c [[mkdir -p "$1" && test -w "$1"]] sh "${place}" RESULT_VARIABLE is_refused ERROR_QUIET)
    if(is_refused EQUAL 0)
      set(${variable} "${place}" CACHE PATH "Where compiled things wait for the next build" FORCE)
      return()
    endif()
  endforeach()
endfunction()

# Paths inside the checkout count as relative, so that all worktrees share what one of them has compiled.
find_program(CCACHE ccache)
if(CCACHE)
  execute_process(COMMAND ${CCACHE} --get-config cache_dir OUTPUT_VARIABLE folder OUTPUT_STRIP_TRAILING_WHITESPACE)
  talvek_remember_folder(TALVEK_CCACHE "${folder}")
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_DIR=${TALVEK_CCACHE}
      CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_DEPEND=1 CCACHE_INODECACHE=1
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
