# Describes all records and writes their table, so that each is found by its alias. The headers are searched
# for TALVEK_RECORD; their classes are spread over a few files that compile side by side and change seldom.
# FROM is the source folder, TO the folder of the written files, records_0 to records_LAST_PART.
file(GLOB_RECURSE headers RELATIVE ${FROM} ${FROM}/talvek/*.h)
foreach(header ${headers})
  file(STRINGS ${FROM}/${header} records REGEX "^ *TALVEK_RECORD\\(")
  if(records)
    string(MD5 digest ${header})
    string(SUBSTRING ${digest} 0 3 digits)
    math(EXPR part "0x${digits} % (${LAST_PART} + 1)")
    string(APPEND includes_${part} "#include \"${header}\"\n")
    foreach(record ${records})
      string(REGEX REPLACE "^ *TALVEK_RECORD\\(([A-Za-z0-9_]+).*" "\\1" class ${record})
      string(APPEND descriptions_${part} "TALVEK_DESCRIBE(${class})\n")
      string(APPEND classes_${part} "    &${class}::classDescription,\n")
    endforeach()
  endif()
endforeach()

function(write_if_changed name text)
  file(CONFIGURE OUTPUT ${TO}/${name} CONTENT "${text}" @ONLY)
endfunction()

foreach(part RANGE ${LAST_PART})
  write_if_changed(records_${part}.cpp "#include \"talvek/core/record.h\"
${includes_${part}}
namespace talvek {
${descriptions_${part}}
extern const ClassDescription records${part}[];
const ClassDescription records${part}[] = {
${classes_${part}}    nullptr,
};
}  // namespace talvek
")
  string(APPEND declarations "extern const ClassDescription records${part}[];\n")
  string(APPEND parts "records${part}, ")
endforeach()
write_if_changed(records.cpp "#include \"talvek/core/record.h\"

namespace talvek {
${declarations}extern const ClassDescription* const listedRecords[];
const ClassDescription* const listedRecords[] = {${parts}nullptr};
}  // namespace talvek
")
