# Every record is found by its alias: list_records.cmake writes the table from the headers.
set(records ${CMAKE_CURRENT_BINARY_DIR}/records)
set(record_sources ${records}/records.cpp)
foreach(part RANGE 7)
  list(APPEND record_sources ${records}/records_${part}.cpp)
endforeach()
file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/talvek/*.h)
add_custom_command(
  OUTPUT ${record_sources}
  COMMAND ${CMAKE_COMMAND} -DFROM=${CMAKE_CURRENT_SOURCE_DIR} -DTO=${records}
          -P ${PROJECT_SOURCE_DIR}/cmake/list_records.cmake
  DEPENDS ${headers} ${PROJECT_SOURCE_DIR}/cmake/list_records.cmake
  COMMENT "Listing the records")
target_sources(talvek_client PRIVATE ${record_sources})
# The sanitizers would find nothing in these tables and take five times as long to build them.
set_source_files_properties(${record_sources} PROPERTIES
  COMPILE_OPTIONS -fno-sanitize=all
  SKIP_PRECOMPILE_HEADERS ON)
