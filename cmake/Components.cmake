# A component is a folder of sources, compiled once. The shared libraries, the editor and the tests all
# link the same object files.

find_program(CCACHE ccache)
if(CCACHE)
    # Build folders share the cache: paths are hashed relative to the sources.
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
        CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

add_library(dirivo_options INTERFACE)
target_include_directories(dirivo_options INTERFACE ${CMAKE_SOURCE_DIR})
target_compile_options(dirivo_options INTERFACE -Wall -Wextra -Werror -Wno-multichar -Wno-unused-parameter
    -Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    # A base's overloads are hidden on purpose where a class takes one kind of them only.
    target_compile_options(dirivo_options INTERFACE -Wno-overloaded-virtual)
else()
    # The cache needs to see what a precompiled header stands for.
    target_compile_options(dirivo_options INTERFACE -fpch-preprocess)
endif()
if(DIRIVO_SANITIZE)
    target_compile_definitions(dirivo_options INTERFACE _GLIBCXX_ASSERTIONS)
    target_compile_options(dirivo_options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined
        -fno-sanitize=vptr -fno-omit-frame-pointer)
    # The sanitizer loads libraries on behalf of the program, and only the old kind of path is known to it, too.
    target_link_options(dirivo_options INTERFACE -fsanitize=address,undefined -Wl,--disable-new-dtags)
endif()

# The standard headers that most files use, compiled once for each component.
set(DIRIVO_STANDARD_HEADERS <algorithm> <array> <cstdint> <functional> <map> <memory> <optional> <string>
    <string_view> <unordered_map> <utility> <variant> <vector>)

# dirivo_component(NAME FOLDER USES COMPONENT_OR_LIBRARY...)
function(dirivo_component name folder)
    cmake_parse_arguments(arg "" "" "USES" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
    if(NOT sources)
        set(sources ${CMAKE_SOURCE_DIR}/cmake/empty.cpp)
    endif()
    add_library(${name} OBJECT ${sources})
    target_precompile_headers(${name} PRIVATE ${DIRIVO_STANDARD_HEADERS})
    target_link_libraries(${name} PUBLIC dirivo_options)
    set(all_components ${name})
    set(all_libraries)
    foreach(used ${arg_USES})
        get_target_property(parts ${used} DIRIVO_COMPONENTS)
        if(parts)
            get_target_property(libraries ${used} DIRIVO_LIBRARIES)
            list(APPEND all_components ${parts})
            list(APPEND all_libraries ${libraries})
        else()
            list(APPEND all_libraries ${used})
        endif()
    endforeach()
    list(REMOVE_DUPLICATES all_components)
    list(REMOVE_DUPLICATES all_libraries)
    target_link_libraries(${name} PRIVATE ${all_libraries})
    set_target_properties(${name} PROPERTIES DIRIVO_COMPONENTS "${all_components}" DIRIVO_LIBRARIES "${all_libraries}")
endfunction()

# A component whose one source is written by a program of ours.
function(dirivo_generated_component name source)
    add_library(${name} OBJECT ${source})
    target_link_libraries(${name} PUBLIC dirivo_options)
    set_target_properties(${name} PROPERTIES DIRIVO_COMPONENTS ${name} DIRIVO_LIBRARIES "")
endfunction()

# What a program or library needs to hold the given components: their objects and their libraries.
function(dirivo_add_components target)
    if(windows IN_LIST ARGN)
        # It loads them late.
        add_dependencies(${target} dirivo_rendering dirivo_shaping)
    endif()
    foreach(component ${ARGN})
        target_sources(${target} PRIVATE $<TARGET_OBJECTS:${component}>)
        get_target_property(libraries ${component} DIRIVO_LIBRARIES)
        target_link_libraries(${target} PRIVATE dirivo_options ${libraries})
    endforeach()
endfunction()

# dirivo_shared_library(NAME COMPONENT... LINKS SHARED_LIBRARY...)
function(dirivo_shared_library name)
    cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
    add_library(${name} SHARED)
    dirivo_add_components(${name} ${arg_UNPARSED_ARGUMENTS})
    target_link_libraries(${name} PRIVATE ${arg_LINKS})
    target_link_options(${name} PRIVATE -Wl,--no-undefined)
endfunction()

# dirivo_program(NAME MAIN COMPONENT... LINKS SHARED_LIBRARY...)
function(dirivo_program name main)
    cmake_parse_arguments(arg "" "" "LINKS" ${ARGN})
    add_executable(${name} ${CMAKE_SOURCE_DIR}/${main})
    dirivo_add_components(${name} ${arg_UNPARSED_ARGUMENTS})
    target_link_libraries(${name} PRIVATE ${arg_LINKS})
endfunction()

# dirivo_tests(NAME FOLDER COMPONENT...): one test program over the components and all that they use.
function(dirivo_tests name folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/*.cpp)
    if(NOT sources)
        return()
    endif()
    set(all_components)
    foreach(component ${ARGN})
        get_target_property(components ${component} DIRIVO_COMPONENTS)
        list(APPEND all_components ${components})
    endforeach()
    list(REMOVE_DUPLICATES all_components)
    add_executable(${name} ${CMAKE_CURRENT_SOURCE_DIR}/main.cpp ${sources})
    dirivo_add_components(${name} ${all_components})
    target_link_libraries(${name} PRIVATE GTest::gmock)
    gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
        PROPERTIES TIMEOUT 600)
endfunction()
