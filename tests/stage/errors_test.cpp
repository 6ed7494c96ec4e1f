#include "stage/errors.h"

#include "tests/support/ui_world.h"

namespace stage {
namespace {

// A report may lead to another failure, which mustn't end the program, nor silence the reports that follow.
TEST(Errors, SurviveAListenerThatFails) {
    Errors errors;
    struct Faulty : Listener {
        void hear() { throw Reported(); }
    } faulty;
    tests::Witness<std::string, std::string> witness;
    errors.listen({&faulty, &Faulty::hear});
    errors.listen(witness.callback());
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(errors.guard("work", [] { throw std::runtime_error("expected by the test"); }));
    }
    EXPECT_EQ(witness.times(), 2u);
}

}  // namespace
}  // namespace stage
