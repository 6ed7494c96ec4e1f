# What all our own code is compiled with.
add_library(talvek_options INTERFACE)
target_compile_options(talvek_options INTERFACE
  -Wall -Wextra -Wpedantic -Wno-missing-field-initializers -Wno-invalid-offsetof
  # When it optimises, this compiler sees faults inside the standard library that aren't there.
  -Wno-maybe-uninitialized
  $<$<CONFIG:Release>:-Wno-restrict -Wno-array-bounds -Wno-stringop-overflow -Wno-stringop-overread>
  # Nor may a player's compiler, which knows other warnings, keep him from the game.
  $<$<NOT:$<CONFIG:Release>>:-Werror>)
target_include_directories(talvek_options INTERFACE ${PROJECT_SOURCE_DIR}/src)
target_compile_definitions(talvek_options INTERFACE BOOST_ASIO_NO_DEPRECATED)
if(TALVEK_SANITIZE)
  # What the address sanitizer stops anyway needs no second check; that saves a third of the build.
  target_compile_options(talvek_options INTERFACE
    -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer
    -fno-sanitize=null,alignment,vptr,object-size,nonnull-attribute,returns-nonnull-attribute)
  target_link_options(talvek_options INTERFACE -fsanitize=address,undefined)
endif()

# Libraries only name their object files, so that a change of one copies none of the others.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <OBJECTS>")

find_program(MOLD mold)
if(MOLD)
  target_link_options(talvek_options INTERFACE -fuse-ld=mold)
endif()

# talvek_library(name folder libraries...): a static library of every source below the folder
# except a main.cpp.
function(talvek_library name folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources)
    file(WRITE ${CMAKE_CURRENT_BINARY_DIR}/${name}_empty.cpp "")
    set(sources ${CMAKE_CURRENT_BINARY_DIR}/${name}_empty.cpp)
  endif()
  add_library(${name} STATIC ${sources})
  target_link_libraries(${name} PUBLIC talvek_options ${ARGN})
endfunction()

# The headers that nearly every file reads. In a second worktree they are read as text: ccache then compiles
# each file once for all worktrees, which a precompiled header would prevent.
function(talvek_precompile target header)
  if(CCACHE AND EXISTS ${PROJECT_SOURCE_DIR}/.git AND NOT IS_DIRECTORY ${PROJECT_SOURCE_DIR}/.git)
    target_compile_options(${target} PRIVATE -include ${CMAKE_CURRENT_SOURCE_DIR}/${header})
  else()
    target_precompile_headers(${target} PRIVATE ${header})
  endif()
endfunction()
