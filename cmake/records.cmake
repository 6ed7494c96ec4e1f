# Every record is found by its alias: list_records.cmake writes the table from the headers.
set(records ${CMAKE_CURRENT_BINARY_DIR}/records)
set(record_sources ${records}/records.cpp)
set(last_part 7)
foreach(part RANGE ${last_part})
  list(APPEND record_sources ${records}/records_${part}.cpp)
endforeach()
file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/talvek/*.h)
add_custom_command(
  OUTPUT ${records}/listed
  BYPRODUCTS ${record_sources}
  COMMAND ${CMAKE_COMMAND} -DFROM=${CMAKE_CURRENT_SOURCE_DIR} -DTO=${records} -DLAST_PART=${last_part}
          -P ${PROJECT_SOURCE_DIR}/cmake/list_records.cmake
  COMMAND ${CMAKE_COMMAND} -E touch ${records}/listed
  DEPENDS ${headers} ${PROJECT_SOURCE_DIR}/cmake/list_records.cmake
  COMMENT "Listing the records"
  VERBATIM)
add_library(talvek_records OBJECT ${record_sources} ${records}/listed)
target_link_libraries(talvek_records PRIVATE talvek_options)
# The sanitizers would find nothing in these tables and take five times as long to build them.
target_compile_options(talvek_records PRIVATE -fno-sanitize=all)
