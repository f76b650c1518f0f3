#include "Engine/Loop/Loop.h"

int main() {
    Engine::Loop::RunFrame();
    return 0;
}
