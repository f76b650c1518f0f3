# Run when the game is installed: puts it into the menu of the desktop, which says what it is in the player's language.

set(comments "")
file(GLOB languages "${CMAKE_CURRENT_LIST_DIR}/../Assets/Languages/*.txt")
foreach(language IN LISTS languages)
  file(READ "${language}" texts)
  string(REGEX MATCH "\nlocale = ([^\n]+)" _ "${texts}")
  string(REPLACE " " ";" locales "${CMAKE_MATCH_1}")
  string(REGEX MATCH "\nkey_MenuOfDesktop = ([^\n]+)" _ "${texts}")
  foreach(locale IN LISTS locales)
    string(APPEND comments "Comment[${locale}]=${CMAKE_MATCH_1}\n")
  endforeach()
endforeach()
string(REPLACE "[en]" "" comments "${comments}")  # is everybody else's

# Within quotes three characters need a backslash, which is written twice itself.
string(REGEX REPLACE "([\"`$])" "\\\\\\\\\\1" program "${CMAKE_INSTALL_PREFIX}/bin/plonko")
set(command "\"${program}\"")
if(command MATCHES "%")  # is written twice, too, but some desktops look for a program of that very name first
  string(REPLACE "%" "%%" command "env ${command}")
endif()

file(WRITE "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}/share/applications/plonko.desktop"
"[Desktop Entry]
Type=Application
Name=Plonko
${comments}Exec=${command}
Icon=plonko
Categories=Game;ArcadeGame;
")
