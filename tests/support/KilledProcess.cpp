#include "support/KilledProcess.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

void KillAfterSteps(int steps, const std::function<void(const std::function<void()>& stepDone)>& work) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    pid_t worker = fork();
    ASSERT_GE(worker, 0);
    if (worker == 0) {
        close(told[0]);
        work([&] {
            if (write(told[1], "!", 1) != 1) _exit(1);
        });
        _exit(1);
    }
    close(told[1]);
    char mark;
    for (int i = 0; i < steps; ++i) EXPECT_EQ(read(told[0], &mark, 1), 1) << "the process ended by itself";
    kill(worker, SIGKILL);
    waitpid(worker, nullptr, 0);
    close(told[0]);
}
