#pragma once

// What a new player is asked before the game begins, answered by an adult who accepts everything. Runs frames until the
// game goes on, without a sound.
void AnswerFirstQuestions();
