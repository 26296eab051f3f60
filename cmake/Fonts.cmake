# The theme's fonts, in the build folder; see fonts.sh. The program finds them through FONT_FOLDER.
set(FONT_FOLDER ${CMAKE_BINARY_DIR}/fonts)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS resources/theme.xml cmake/fonts.sh)
execute_process(COMMAND bash ${CMAKE_SOURCE_DIR}/cmake/fonts.sh ${FONT_FOLDER} RESULT_VARIABLE failed)
if(failed)
  message(FATAL_ERROR "The theme's fonts can't be fetched. They are needed for all text; look above for the reason.")
endif()
set_source_files_properties(engine/render/Fonts.cpp PROPERTIES COMPILE_DEFINITIONS "FONT_FOLDER=\"${FONT_FOLDER}\"")
