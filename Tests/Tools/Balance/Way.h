#pragma once

#include <string>

class HeadlessBattle;
class Processes;

// What somebody with that aim has on his way to stage 1000. Printed as soon as he is there.
void ShowWay(HeadlessBattle& battle, Processes& battles, const std::string& policy);
