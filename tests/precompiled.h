// Read after src/precompiled.h, for the tests.
#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>
