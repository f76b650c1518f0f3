#include "Engine/Graphics/Screen.h"
#include "Engine/Loop/Desktop.h"

int main() {
    Engine::Screen::OpenWindow("Plonko");
    Engine::RunOnDesktop();
    return 0;
}
