#include <gtest/gtest.h>

#include "Framework/Core/AbstractFactory.h"

using namespace ZazaVediv::Framework;

namespace {

struct Hat : ISingletonInstance {
    Hat(std::string name, int size) : name(std::move(name)), size(size) {}
    std::string GetSingletonKey() const override { return name; }
    std::string name;
    int size;
};

}  // namespace

TEST(SingletonFactory, AKeyKeepsItsFirstValueOrTakesItsLast) {
    SingletonFactory hats([] {
        return std::vector<std::shared_ptr<ISingletonInstance>>{
            std::make_shared<Hat>("top", 1), std::make_shared<Hat>("bowler", 2), std::make_shared<Hat>("top", 3)};
    });
    const auto sizeOf = [&](const char* name) {
        const auto* hat = hats.Get(name);
        return hat ? static_cast<const Hat&>(**hat).size : 0;
    };
    hats.Add("early", std::make_shared<Hat>("early", 9));
    hats.Remove("early");
    EXPECT_FALSE(hats.IsInitialized() || hats.Contains("top"));

    for (const auto& [prevents, size] : {std::pair(true, 1), std::pair(false, 3)}) {
        hats.Init(prevents);
        EXPECT_EQ(sizeOf("top"), size);
        EXPECT_EQ(sizeOf("bowler"), 2);
        EXPECT_EQ(hats.Count(), 2);
        hats.Remove("bowler");
        EXPECT_FALSE(hats.Contains("bowler"));
    }
}
