/*
 * Measures building a list row from its template and destroying it, together with the frame that
 * follows.
 */
#include <benchmark/benchmark.h>

#include "Engine/Loop/Loop.h"
#include "Engine/Scene/SceneObject.h"
#include "Engine/SceneFiles/SceneTemplate.h"

using namespace Engine;

// A row of a list with seven objects, built and destroyed.
static void BuildListRow(benchmark::State& state) {
    Loop::Reset();
    SceneTemplate::Put("Bench/Row", R"(
node row size=900,140 at=ct
  image at=ss color=#24435e
  image at=lc pos=20,0 size=110,110 sprite=Units/01
  text at=lc pos=150,0 size=400,100 align=l text="Ball number 1" font=44
  button at=rc pos=-20,0 size=260,100 sprite=UI-Button-Green-M slice
    text text="Buy" font=40
    image at=lc size=40,40
)");
    // Looked up once before the loop, so neither the storing of the text nor the search by name is
    // in the measured time.
    const SceneTemplate* row = SceneTemplate::Find("Bench/Row");
    for (auto _ : state) {
        row->Instantiate().DestroyNow();
        Loop::RunFrame(false);
    }
}
BENCHMARK(BuildListRow)->Unit(benchmark::kMicrosecond);
