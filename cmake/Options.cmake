# Compiler, linker and cache settings that every target shares.

find_program(CCACHE ccache)
if(CCACHE)
  # Paths below the project are hashed relative to the build folder, so that several clones share one cache.
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
      CCACHE_PCH_EXTSUM=1 ${CCACHE})
endif()

find_program(FAST_LINKER ld.lld)
if(FAST_LINKER)
  add_link_options(-fuse-ld=lld)
endif()

# What is read by the thousand goes through many small functions of several libraries.
if(CMAKE_BUILD_TYPE STREQUAL Release)
  include(CheckIPOSupported)
  check_ipo_supported(RESULT CMAKE_INTERPROCEDURAL_OPTIMIZATION LANGUAGES CXX)
endif()

add_compile_options(-Wall -Wextra -Wno-unused-parameter)
if(STRICT)
  add_compile_options(-Werror)
endif()
# The floors may be shared, and everything is compiled as the precompiled header is. Older versions of Qt ask for
# this themselves.
if(Qt6_VERSION VERSION_GREATER_EQUAL 6.8)
  add_compile_options(-fPIC)
endif()
if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp" -Wno-overloaded-virtual)
endif()
# Where some fields of a struct are named, the others have their defaults. Newer compilers would warn of each.
if(CMAKE_CXX_COMPILER_ID MATCHES Clang AND CMAKE_CXX_COMPILER_VERSION VERSION_GREATER_EQUAL 19)
  add_compile_options(-Wno-missing-designated-field-initializers)
endif()
add_compile_definitions(QT_NO_KEYWORDS QT_NO_CAST_FROM_ASCII QT_NO_CAST_TO_ASCII)

if(SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()
if(WITH_TESTS)
  add_compile_definitions(PLATFORM_TEST)
endif()

# The precompiled header holds nothing of the project. Its content follows from this list and the flags alone,
# so the cache goes by them and not by the bytes, which differ from folder to folder.
set(PRECOMPILED
    <algorithm> <cmath> <cstdint> <functional> <memory> <optional> <string> <string_view> <unordered_map> <utility>
    <variant> <vector> <QByteArray> <QString> <QStringView> <QHash> <QImage> <QPainter> <QPainterPath>)

# Named by its path in the build folder, so that the cache finds what another folder has built.
set(PRECOMPILED_FILE CMakeFiles/precompiled.dir/cmake_pch.hxx.pch)
function(use_precompiled target)
  if(NOT TARGET precompiled)
    return()
  endif()
  if(NOT CMAKE_CXX_COMPILER_ID MATCHES Clang)
    target_precompile_headers(${target} REUSE_FROM precompiled)
    return()
  endif()
  target_compile_options(${target} PRIVATE "SHELL:-include-pch ${PRECOMPILED_FILE}")
  wait_for_precompiled(${target})
endfunction()

function(wait_for_precompiled target)
  if(NOT CMAKE_CXX_COMPILER_ID MATCHES Clang)
    return()
  endif()
  get_target_property(sources ${target} SOURCES)
  set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${PRECOMPILED_FILE})
endfunction()

file(WRITE ${CMAKE_BINARY_DIR}/precompiled.cpp "")
add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
target_link_libraries(precompiled PRIVATE Qt6::Core Qt6::Gui)
target_precompile_headers(precompiled PRIVATE ${PRECOMPILED})
# Never from the cache: it names files of the folder that it was made in.
set_target_properties(precompiled PROPERTIES CXX_COMPILER_LAUNCHER "")
string(SHA256 precompiled_sum
       "${PRECOMPILED} ${CMAKE_CXX_COMPILER_VERSION} ${CMAKE_CXX_FLAGS} ${CMAKE_BUILD_TYPE} ${SANITIZE} ${WITH_TESTS} ${Qt6_VERSION}")
set(pch_folder ${CMAKE_BINARY_DIR}/CMakeFiles/precompiled.dir)
file(WRITE ${pch_folder}/cmake_pch.hxx.pch.sum ${precompiled_sum})
file(WRITE ${pch_folder}/cmake_pch.hxx.gch.sum ${precompiled_sum})

# A score of test programs would each hold the whole client, and fill three gigabytes. They share it instead.
if(WITH_TESTS)
  set(FLOOR_KIND SHARED)
  set(CMAKE_LINK_DEPENDS_NO_SHARED ON)
else()
  set(FLOOR_KIND STATIC)
endif()

# A floor: the library of everything under src/<name>.
function(add_floor name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp ${CMAKE_SOURCE_DIR}/src/${name}/*.h)
  if(NOT sources)
    return()
  endif()
  add_library(${name} ${FLOOR_KIND} ${sources})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX DEFINE_SYMBOL "" POSITION_INDEPENDENT_CODE OFF)
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARGN})
  use_precompiled(${name})
endfunction()

# What lies in assets/ is part of the program: assets/icons/bold.svg is ":/icons/bold.svg".
function(embed_assets target)
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/assets/*.css ${CMAKE_SOURCE_DIR}/assets/*.svg
       ${CMAKE_SOURCE_DIR}/assets/*.png ${CMAKE_SOURCE_DIR}/assets/*.gif
       ${CMAKE_SOURCE_DIR}/assets/*.html)
  file(GLOB fonts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/assets/fonts/*.ttf)
  # Qt builds each with the options of this target: as a part of it when it is shared, else as a target of its own.
  # Fonts are large and never change; they are read where they lie, unpacked.
  qt_add_resources(${target} assets PREFIX / BASE ${CMAKE_SOURCE_DIR}/assets FILES ${files} OUTPUT_TARGETS built)
  qt_add_resources(${target} fonts PREFIX / BASE ${CMAKE_SOURCE_DIR}/assets FILES ${fonts} OPTIONS --no-compress
                   OUTPUT_TARGETS built_fonts)
  foreach(resources IN LISTS target built built_fonts)
    wait_for_precompiled(${resources})
  endforeach()
endfunction()
