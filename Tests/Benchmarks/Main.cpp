/*
 * Runs the benchmarks one after another, each in a forked child, and returns 1 if one of them
 * fails. Names has the library list what the command line selects, and main forks once for each
 * line of that list. Rows is copied into each child by the fork, so the parent's isFirst decides
 * whether the child prints the context and header.
 */
#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <sstream>
#include <string>
#include <string_view>

namespace {

// One table, though every row comes from another process.
struct Rows : benchmark::ConsoleReporter {
    Rows() : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_Defaults : OO_Tabular) {}
    bool ReportContext(const Context& context) override {
        if (isFirst) ConsoleReporter::ReportContext(context);
        // Set after the base call, which would put in a width fitted to this process's single
        // benchmark, and the columns would not line up.
        name_field_width_ = 50;
        printed_header_ = !isFirst;
        return true;
    }
    bool isFirst = true;
};

void List(bool only) {
    static std::string program = "benchmarks";  // the library keeps the pointer
    std::string flag = only ? "--benchmark_list_tests=true" : "--benchmark_list_tests=false";
    char* arguments[] = {program.data(), flag.data(), nullptr};
    int count = 2;
    benchmark::Initialize(&count, arguments);
}

std::string Names() {
    std::ostringstream names;
    benchmark::ConsoleReporter reporter;
    reporter.SetOutputStream(&names);
    List(true);
    benchmark::RunSpecifiedBenchmarks(&reporter);
    // The flag is global to the library: left on, the children would list their benchmark instead
    // of running it.
    List(false);
    return names.str();
}

}  // namespace

// Each benchmark runs in a process of its own: a program starts the game once, and nothing is warmed up by the one
// before.
int main(int argc, char** argv) {
    // Looked up before Initialize, which removes the flags it knows from argv.
    const bool onlyList = std::any_of(
        argv, argv + argc, [](std::string_view argument) { return argument.starts_with("--benchmark_list_tests"); });
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    if (onlyList) return benchmark::RunSpecifiedBenchmarks() == 0;

    bool isWell = true;
    Rows rows;
    std::istringstream names(Names());
    for (std::string name; std::getline(names, name); rows.isFirst = false) {
        const pid_t process = fork();
        if (process == 0) {
            // Without the closing $, FullBoard would run FullBoardUnseen as well.
            benchmark::RunSpecifiedBenchmarks(&rows, "^" + name + "$");
            _exit(0);
        }
        int status = 0;
        waitpid(process, &status, 0);
        if (status == 0) continue;
        std::fprintf(stderr, "%s crashed.\n", name.c_str());
        isWell = false;
    }
    return isWell ? 0 : 1;
}
