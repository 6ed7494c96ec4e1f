# What all our own code is compiled with.
set(options -pthread -Wall -Wextra -Wpedantic -Wno-missing-field-initializers -Wno-invalid-offsetof)
if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
  list(APPEND options -Wno-missing-designated-field-initializers -Wno-gnu-zero-variadic-macro-arguments
       # The standard library and the options of SDL stumble over these themselves.
       -Wno-deprecated-declarations -Wno-macro-redefined)
else()
  # What `lookUp` returns doesn't hang on the key.
  list(APPEND options -Wno-dangling-reference)
  # When it optimises, this compiler sees faults inside the standard library that aren't there.
  list(APPEND options -Wno-maybe-uninitialized -Wno-restrict -Wno-array-bounds -Wno-stringop-overflow
       -Wno-stringop-overread)
endif()
# A player's compiler, which may know other warnings, must not keep him from the game.
if(NOT CMAKE_BUILD_TYPE STREQUAL Release)
  list(APPEND options -Werror)
endif()

add_library(talvek_options INTERFACE)
if(TALVEK_SANITIZE)
  # What the address sanitizer stops anyway needs no second check; that saves a third of the build.
  list(APPEND options -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer
       -fno-sanitize=null,alignment,vptr,object-size,nonnull-attribute,returns-nonnull-attribute)
  if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    list(APPEND options -fno-sanitize=function,pointer-overflow -fsanitize-address-use-after-return=never)
  endif()
  target_link_options(talvek_options INTERFACE -fsanitize=address,undefined)
  target_compile_definitions(talvek_options INTERFACE TALVEK_SANITIZED)
endif()
target_compile_options(talvek_options INTERFACE ${options})
target_include_directories(talvek_options INTERFACE ${PROJECT_SOURCE_DIR}/src)
target_compile_definitions(talvek_options INTERFACE BOOST_ASIO_NO_DEPRECATED)
set(TALVEK_OPTIONS ${options})

# Libraries only name their object files, so that a change of one copies none of the others.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <OBJECTS>")

find_program(MOLD mold)
if(MOLD)
  target_link_options(talvek_options INTERFACE -fuse-ld=mold)
endif()

# talvek_sources(variable folder): every source below the folder except a main.cpp.
function(talvek_sources variable folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  set(${variable} ${sources} PARENT_SCOPE)
endfunction()

# talvek_batches(variable sources...): the same code in fewer files. Most of a file's time goes into the headers
# that it shares with its neighbours, so those of one folder are compiled together, up to eight at a time. Hence
# the private names of a folder's files must differ. A feature's handlers in the sandbox stand alone, as does
# the resource server with its large library.
function(talvek_batches variable)
  set(result)
  set(batches)
  foreach(source ${ARGN})
    if(NOT TALVEK_BATCHES OR source MATCHES "(_handlers|resource_server)\\.cpp$")
      list(APPEND result ${source})
      continue()
    endif()
    file(RELATIVE_PATH path ${CMAKE_CURRENT_SOURCE_DIR} ${source})
    cmake_path(GET path PARENT_PATH folder)
    string(MAKE_C_IDENTIFIER "in/${folder}" folder)
    if(NOT DEFINED count_${folder})
      set(count_${folder} 0)
    endif()
    math(EXPR number "${count_${folder}} / 8")
    math(EXPR count_${folder} "${count_${folder}} + 1")
    list(APPEND batches ${folder}_${number})
    # A relative path reads the same in every worktree.
    file(RELATIVE_PATH path ${CMAKE_CURRENT_BINARY_DIR}/batches ${source})
    string(APPEND text_${folder}_${number} "#include \"${path}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES batches)
  foreach(batch ${batches})
    file(CONFIGURE OUTPUT batches/${batch}.cpp CONTENT "${text_${batch}}" @ONLY)
    list(APPEND result ${CMAKE_CURRENT_BINARY_DIR}/batches/${batch}.cpp)
  endforeach()
  set(${variable} ${result} PARENT_SCOPE)
endfunction()

set(folder)
if(NOT "$ENV{XDG_CACHE_HOME}" STREQUAL "")
  set(folder "$ENV{XDG_CACHE_HOME}/talvek/precompiled")
elseif(NOT "$ENV{HOME}" STREQUAL "")
  set(folder "$ENV{HOME}/.cache/talvek/precompiled")
endif()
talvek_remember_folder(TALVEK_PRECOMPILED "${folder}")

# talvek_precompile(target HEADERS files... [OPTIONS options...]): the libraries' headers that nearly every file
# reads, parsed once. The result lies in the user's cache folder, because ccache shares a compiled file between
# worktrees only if both have used the very same precompiled header.
function(talvek_precompile target)
  cmake_parse_arguments(given "" "" "HEADERS;OPTIONS" ${ARGN})
  target_compile_options(${target} PRIVATE ${given_OPTIONS})
  if(NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    target_precompile_headers(${target} PRIVATE ${given_HEADERS})
    return()
  endif()

  set(text)
  foreach(header ${given_HEADERS})
    file(STRINGS ${header} includes REGEX "^#include <")
    list(JOIN includes "\n" includes)
    string(APPEND text "${includes}\n")
  endforeach()
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  set(command ${CMAKE_CXX_COMPILER} -std=c++20 ${flags} ${TALVEK_OPTIONS} ${given_OPTIONS})
  string(MD5 digest "${command} ${CMAKE_CXX_COMPILER_VERSION} ${text}")
  set(header ${TALVEK_PRECOMPILED}/${digest}.h)

  get_property(is_checked GLOBAL PROPERTY precompiled_${digest})
  if(NOT is_checked)
    set_property(GLOBAL PROPERTY precompiled_${digest} ON)
    file(LOCK ${header}.lock GUARD FUNCTION)
    # The compiler refuses one that is missing, or made from other system headers than today's.
    execute_process(COMMAND ${command} -Xclang -fmodules-validate-system-headers -include-pch ${header}.pch
                            -fsyntax-only -x c++ /dev/null
                    RESULT_VARIABLE is_refused OUTPUT_QUIET ERROR_QUIET)
    if(is_refused)
      file(WRITE ${header} "${text}")
      execute_process(COMMAND ${command} -fpch-instantiate-templates -x c++-header ${header} -o ${header}.pch
                      COMMAND_ERROR_IS_FATAL ANY)
    endif()
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${given_HEADERS} ${header}.pch)
    # An update of the system's packages brings other headers.
    if(EXISTS /var/lib/dpkg/status)
      set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS /var/lib/dpkg/status)
    endif()
  endif()
  target_compile_options(${target} PRIVATE "SHELL:-include-pch \"${header}.pch\"")
endfunction()
