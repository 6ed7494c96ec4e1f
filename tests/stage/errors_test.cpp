#include "stage/errors.h"

namespace stage {
namespace {

// A report may lead to another failure, which mustn't end the program, nor silence the reports that follow.
TEST(Errors, SurviveAListenerThatFails) {
    struct Faulty : Listener {
        int heard = 0;
        void hear() {
            ++heard;
            throw Reported();
        }
    } faulty;
    Errors errors;
    errors.listen({&faulty, &Faulty::hear});
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(errors.guard("work", [] { throw std::runtime_error("expected by the test"); }));
    }
    EXPECT_EQ(faulty.heard, 2);
}

}  // namespace
}  // namespace stage
