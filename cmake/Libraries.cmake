# The libraries of the system, and the few functions that turn a folder into a target.

find_package(PkgConfig REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(CURL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(ICU REQUIRED COMPONENTS uc i18n)
find_package(pugixml REQUIRED)
find_package(simdjson REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(ENGINE REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image pangocairo pangoft2 cairo librsvg-2.0 fontconfig openal sndfile libsecret-1 glesv2 egl)
pkg_check_modules(BACKEND REQUIRED IMPORTED_TARGET sqlite3 cpp-httplib)
pkg_check_modules(JEMALLOC REQUIRED IMPORTED_TARGET jemalloc)

# For the game and its benchmark; engine/runtime/Allocator.h tells why. The sanitizers have an allocator of their own.
add_library(allocator INTERFACE)
if(NOT SANITIZE)
  target_link_libraries(allocator INTERFACE PkgConfig::JEMALLOC)
endif()

# Gives a target the header cmake/precompiled/NAME.h, which is compiled once for all targets that ask for it. The
# header has a target of its own, because whoever uses it waits for everything in its target.
function(precompile target name)
  if(NOT TARGET precompiled-${name})
    file(CONFIGURE OUTPUT empty.cpp CONTENT "")
    add_library(precompiled-${name} OBJECT ${CMAKE_BINARY_DIR}/empty.cpp)
    target_include_directories(precompiled-${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_precompile_headers(precompiled-${name} PRIVATE cmake/precompiled/${name}.h)
  endif()
  target_precompile_headers(${target} REUSE_FROM precompiled-${name})
endfunction()

# A library made of every source below its folder, or below several folders that may use each other, except the
# programs (`main.cpp`). The rest of the arguments is what it uses.
function(add_layer name)
  cmake_parse_arguments(PARSE_ARGV 1 layer "" "" "FOLDERS")
  if(NOT layer_FOLDERS)
    set(layer_FOLDERS ${name})
  endif()
  foreach(folder ${layer_FOLDERS})
    file(GLOB_RECURSE more CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
    list(APPEND sources ${more})
  endforeach()
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT sources MATCHES "\\.cpp")  # app/ is nothing but its program
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} INTERFACE ${layer_UNPARSED_ARGUMENTS})
    return()
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PUBLIC ${layer_UNPARSED_ARGUMENTS} Threads::Threads)
endfunction()

# A program made of the sources in a folder. The rest of the arguments is what it uses.
function(add_program name folder)
  file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARGN})
  precompile(${name} core)
endfunction()

# What all test programs share.
function(add_test_support)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/support/*.cpp)
  add_library(test-support OBJECT ${sources})
  target_include_directories(test-support PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(test-support PUBLIC GTest::gmock GTest::gtest_main)
  precompile(test-support tests)
  target_link_libraries(precompiled-tests PRIVATE GTest::gmock)
endfunction()

# What the journeys share with the benchmark and with every test that plays the whole game: tests/game.
function(add_game_support)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/game/*.cpp)
  add_library(test-game STATIC ${sources})
  target_link_libraries(test-game PUBLIC app backend GTest::gmock)
  precompile(test-game tests)
endfunction()

# One test program for each folder below tests/, linked to the whole game; those after ALONE only to their own layer.
function(add_tests)
  cmake_parse_arguments(PARSE_ARGV 0 tests "" "" "ALONE")
  include(GoogleTest)
  foreach(name ${tests_UNPARSED_ARGUMENTS} ${tests_ALONE})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${name}/*.cpp)
    set(layer test-game)  # a feature is tested in its scene
    if(name IN_LIST tests_ALONE)
      set(layer ${name})
    endif()
    add_executable(test-${name} ${sources})
    target_link_libraries(test-${name} PRIVATE test-support ${layer})
    precompile(test-${name} tests)
    gtest_discover_tests(test-${name} DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
      PROPERTIES TIMEOUT 300)
  endforeach()
endfunction()

# For `./check --includes`, which shows that each file compiles by itself. A header with a source of the same name is the
# first that this source includes; every other header gets a source here that includes nothing else.
function(add_lone_headers)
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} *.h)
  list(FILTER headers EXCLUDE REGEX "^(build|cmake)/")
  foreach(header ${headers})
    string(REGEX REPLACE "h$" "cpp" source ${header})
    if(NOT EXISTS ${CMAKE_SOURCE_DIR}/${source})
      file(CONFIGURE OUTPUT headers/${source} CONTENT "#include \"${header}\"\n")
      list(APPEND sources ${CMAKE_BINARY_DIR}/headers/${source})
    endif()
  endforeach()
  add_library(headers OBJECT ${sources})
  target_link_libraries(headers PRIVATE test-game test-support)
endfunction()

function(add_benchmarks)
  file(GLOB sources CONFIGURE_DEPENDS bench/*.cpp)
  add_executable(bench EXCLUDE_FROM_ALL ${sources})
  target_link_libraries(bench PRIVATE test-game benchmark::benchmark benchmark::benchmark_main)
  precompile(bench core)
  file(GLOB sources CONFIGURE_DEPENDS bench/stretches/*.cpp)
  add_executable(stretches EXCLUDE_FROM_ALL ${sources})
  target_link_libraries(stretches PRIVATE allocator test-game GTest::gmock)
  precompile(stretches tests)
endfunction()
