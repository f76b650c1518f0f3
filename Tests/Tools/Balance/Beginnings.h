#pragma once

class HeadlessBattle;
class Processes;

// How players of every kind fare who begin at stage 1, up to that stage. False when one of them broke off.
bool ShowBeginnings(HeadlessBattle& battle, Processes& battles, int stages);
