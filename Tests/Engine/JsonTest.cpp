/*
 * Checks how records become JSON text and back: the order of fields, tolerant reading, messages
 * for bad input, repeated names and the limit on nesting. A type lists its fields once, by FIELDS
 * or in VisitFields, and both directions go by that list. Unit, Base and Record are sample types
 * that cover enums, optionals, dates, shared pointers and maps. ReadJson fills a record that
 * already exists, while FromJson makes a new one.
 */
#include "Engine/Records/Json.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

enum class Mood { Calm, Angry };

struct Unit {
    int level = 1;
    float speed = 0.1f;
    FIELDS(Unit, level, speed)
};

struct Base {
    std::string id;
    FIELDS(Base, id)
};

struct Record : Base {
    bool strong = false;
    Mood mood = Mood::Calm;
    std::optional<std::string> note;
    std::optional<std::string> hint;
    DateTime born;
    std::vector<std::shared_ptr<Unit>> units;
    std::map<int, int> overrides;
    OrderedMap<int> counts;
    int Size() const { return static_cast<int>(units.size()); }

    template <class Visitor>
    static void VisitFields(Visitor& visit) {
        visit.template Base<Base>();
        // Listed before the fields, yet written after them. It has no field to be read into and is
        // calculated from units.
        visit.ReadOnly("size", &Record::Size);
        visit.Field("isStrong", &Record::strong);
        visit.Field("mood", &Record::mood);
        visit.Field("note", &Record::note);
        // An empty hint is not written at all, while an empty note is written as null.
        visit.Field("hint", &Record::hint, kLeftOutWhenNull);
        visit.Field("born", &Record::born);
        visit.Field("units", &Record::units);
        visit.Field("overrides", &Record::overrides);
        visit.Field("counts", &Record::counts);
    }
};

}  // namespace

TEST(Json, WritesFieldsInOrderAndReadsThemBack) {
    Record record;
    record.id = "x\xff\"";  // no valid UTF-8
    record.mood = Mood::Angry;
    record.units = {std::make_shared<Unit>(Unit{3, 12.5f})};
    record.overrides = {{10, 5}};
    record.counts = {{"z", 1}, {"a", 2}};
    const std::string text = ToJson(record);
    // The byte \xff is no UTF-8 and becomes the replacement character EF BF BD. The counts keep
    // the order of insertion, z before a, and the keys of overrides become strings.
    EXPECT_EQ(text,
              "{\"id\":\"x\xEF\xBF\xBD\\\"\",\"isStrong\":false,\"mood\":1,\"note\":null,"
              "\"born\":\"0001-01-01T00:00:00\",\"units\":[{\"level\":3,\"speed\":12.5}],\"overrides\":{\"10\":5},"
              "\"counts\":{\"z\":1,\"a\":2},\"size\":1}");
    EXPECT_EQ(ToJson(FromJson<Record>(text)), text);
    // Written with the fewest digits that give the float back, not as 0.10000000149.
    EXPECT_EQ(ToJson(Unit{}), R"({"level":1,"speed":0.1})");
}

TEST(Json, ReadsIntoARecordInPlace) {
    Record record;
    record.strong = true;
    record.note = "old";
    // Reading is lenient: "ID" finds id, a number becomes a string and "4" a number, an enum may
    // be given by name in any case, and unknown members are skipped. Fields that are not mentioned
    // keep their values.
    ReadJson(R"({"ID":5,"mood":"angry","unknown":[1],"units":[{"level":"4","speed":2}],"hint":"h"})", record);
    EXPECT_EQ(record.id, "5");
    EXPECT_EQ(record.mood, Mood::Angry);
    EXPECT_TRUE(record.strong);
    EXPECT_EQ(record.note, "old");
    EXPECT_EQ(record.hint, "h");
    EXPECT_EQ(record.units.at(0)->level, 4);
}

TEST(Json, AnInfiniteNumberDoesNotSpoilTheRecord) {
    const std::string text = ToJson(Unit{7, std::numeric_limits<float>::infinity()});
    EXPECT_EQ(FromJson<Unit>(text).level, 7);
    // The field that cannot be represented falls back to its default, and the rest of the record
    // survives. FromOwnJson is strict and refuses the same text.
    EXPECT_EQ(FromJson<Unit>(text).speed, Unit{}.speed);
    EXPECT_THROW(FromOwnJson<Unit>(text), FormatError);
}

TEST(Json, NamesTheFieldThatCannotBeRead) {
    // A message names the path down to the field, with rows counted from 1. 3000000000 is more
    // than an int holds, which ends at 2147483647. The text of 10 bytes has a zero byte after a
    // complete object, so reading must not stop at the zero and accept it.
    const std::pair<std::string, const char*> cases[] = {
        {R"({"units":[{"level":"four"}]})", "units: row 1: level: expected a number"},
        {R"({"units":{}})", "units: expected a list"},
        {R"({"units":[{"level":3000000000}]})", "units: row 1: level: the number 3000000000 is out of range"},
        {R"({"born":"yesterday"})", "born: expected a date"},
        {R"({"id")", "no valid JSON"},
        {std::string("{}\0 or not", 10), "no valid JSON"},
        {"null", "expected an object"},
    };
    for (const auto& [text, message] : cases) {
        Record record;
        try {
            ReadJson(text, record);
            ADD_FAILURE() << text;
        } catch (const FormatError& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(message)) << error.what();
        }
    }
}

TEST(Json, OfTwoMembersOfOneNameTheLastCountsHoweverManyThereAre) {
    for (const int count : {2, 10, 40000}) {
        std::string text = "{";
        // Writes the members "0" to count - 1. The line after it repeats "1" and adds "end", which
        // makes count + 1 different names.
        for (int i = 0; i < count; ++i) text += "\"" + std::to_string(i) + "\":" + std::to_string(i) + ",";
        text += R"("1":{"a":[1,{}],"a":[2]},"end":-1.5})";
        const auto members = FromJson<OrderedMap<JsonText>>(text);
        ASSERT_EQ(members.size(), count + 1u);
        EXPECT_EQ(members[0].second.text, "0");
        // The repeated member keeps the place of the first and takes the value of the last. The
        // same holds inside its value, where "a" is given twice.
        EXPECT_EQ(members[1].first + members[1].second.text, R"(1{"a":[2]})");
        EXPECT_EQ(members[count].first + members[count].second.text, "end-1.5");
    }
}

TEST(Json, RefusesWhatIsNestedTooDeeply) {
    const auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_EQ(FromJson<JsonText>(nested(100)).text, nested(100));
    // 100 levels are the most allowed. A million must be refused with the same error and not run
    // out of stack.
    for (const size_t depth : {101, 1000000}) EXPECT_THROW(FromJson<JsonText>(nested(depth)), FormatError);
}
