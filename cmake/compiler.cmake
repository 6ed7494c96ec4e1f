# Read before the project begins. Clang builds the game in little more than half the time that GCC needs; any
# other compiler of C++20 serves too, when CXX names it.
if(NOT DEFINED CMAKE_CXX_COMPILER AND NOT DEFINED ENV{CXX})
  find_program(CLANG clang++-19)
  if(CLANG)
    set(CMAKE_CXX_COMPILER ${CLANG})
  endif()
endif()

# Paths inside the checkout count as relative, so that all worktrees share what one of them has compiled.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_DEPEND=1 CCACHE_INODECACHE=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
