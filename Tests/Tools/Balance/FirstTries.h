#pragma once

class HeadlessBattle;
class Processes;

// How often each way to aim wins stages at the first try, with equal armies. False when a battle broke off.
bool ShowFirstTries(HeadlessBattle& battle, Processes& battles);
