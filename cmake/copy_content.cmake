# Copies the folders of content/ that the client reads as they are.
foreach(folder ui art text fonts art_assets settings sandbox versions)
  if(EXISTS ${FROM}/${folder})
    file(COPY ${FROM}/${folder} DESTINATION ${TO})
  endif()
endforeach()
file(COPY ${FROM}/music DESTINATION ${TO} FILES_MATCHING PATTERN "*.mp3")
# The practice server's resource server has the same versions, so there is nothing to update.
file(COPY ${FROM}/versions ${FROM}/sandbox/update.html ${FROM}/sandbox/games.html ${FROM}/sandbox/review.html DESTINATION ${TO}/resources)
