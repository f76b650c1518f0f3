/*
 * Checks the JSON reader, writer, patch steps and sliced serializer against fixed texts and
 * against nlohmann as the independent judge. Random values from AnyValue are dumped by nlohmann
 * and must survive both JsonReader and JsonFragment, while broken texts must be refused by both.
 * Other tests fix where the two depart from strict JSON, and what their errors say. Reader and
 * writer keep a position or open containers between calls, so the order of calls within a test
 * matters.
 */
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "Engine/Core/Error.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Packages/Json/JsonCoroutine.h"
#include "Packages/Json/JsonPatch.h"

using namespace Tarvo::Core::JsonUtil;
using Value = nlohmann::ordered_json;

namespace {

// Any value, as other programs would write it.
Value AnyValue(Engine::Random& random, int depth = 0) {
    switch (random.Int(0, depth < 4 ? 8 : 6)) {
        case 0: return nullptr;
        case 1: return random.Int(0, 2) == 0;
        case 2: return random.Int(-1000000, 1000000);
        // Dividing by a power of two is exact in binary, so the fraction carries no rounding of
        // its own.
        case 3: return random.Int(-1000000, 1000000) / 1024.0;
        case 4: return std::ldexp(random.Int(1, 1000000), random.Int(-200, 200));
        case 5: {
            // Pieces that need an escape, take several bytes in UTF-8 or look like JSON's own
            // signs.
            static const std::string kPieces[] = {"a", "\"", "\\", "\n", "/", "\x01", "é", "€", "😀", " ", "{", ","};
            std::string text;
            for (int i = random.Int(0, 8); i > 0; --i) text += kPieces[random.Int(0, std::size(kPieces))];
            return text;
        }
        case 6: {
            Value array = Value::array();
            for (int i = random.Int(0, 5); i > 0; --i) array.push_back(AnyValue(random, depth + 1));
            return array;
        }
        default: {
            Value object = Value::object();
            // The number in the key counts down, so an object never gets the same key twice.
            for (int i = random.Int(0, 5); i > 0; --i) object["k" + std::to_string(i)] = AnyValue(random, depth + 1);
            return object;
        }
    }
}

// Sends a text through the fragment's own scanning and gives back what the writer made of it.
std::string Spliced(std::string_view json) { return JsonFragment(json).ToString(); }

}  // namespace

TEST(JsonRules, ReadsAndCopiesWhatOtherProgramsWrite) {
    Engine::Random random(7);
    for (int i = 0; i < 400; ++i) {
        // The array around the value matters: a bare number at the end of the text makes the
        // reader throw, as "12" does further down.
        const Value value = Value::array({AnyValue(random)});
        // Every third text is indented by 2, the others are compact; odd rounds escape what is not
        // ASCII. So i = 0 is indented with raw characters, i = 1 compact with escapes, and all
        // four mixtures occur.
        const std::string text = value.dump(i % 3 ? -1 : 2, ' ', i % 2);
        ASSERT_EQ(JsonReader(text).ReadObject(), value) << text;
        ASSERT_EQ(Value::parse(Spliced(text)), value) << text;
        JsonReader reader(text);
        reader.IgnoreObject();
        ASSERT_THROW(reader.Peek(), std::out_of_range);  // all of it was passed over
    }
}

// Each of these is no JSON, wherever it stands; both the reader and the writer say so.
TEST(JsonRules, RefusesWhatIsNoJson) {
    static const std::string kBad[] = {"nul", "tru", "fals", "True",         "'a'",   "\"a",      "1.2.3",
                                       "1x",  "--1", "[1,]", "[1,,2]",       "[1 2]", "{\"a\":}", "[1}",
                                       "{]",  "abc", "{",    "1ee2",         "+1",    "[:]",      "{:1}",
                                       "}",   "#",   "\\n",  "{\"a\" \"b\"}"};
    static const std::string kAround[] = {"[?]", "[1,?]", "{\"a\":?}", "{\"a\":[?],\"b\":2}", " [ [ ? ] ] "};
    for (const std::string& bad : kBad) {
        for (const std::string& around : kAround) {
            const std::string text = Engine::Text::Replace(around, "?", bad);
            // Makes sure that the sample really is invalid in this place, before the reader and
            // the writer are judged by it.
            ASSERT_FALSE(Value::accept(text)) << text;
            EXPECT_ANY_THROW(JsonReader(text).ReadObject()) << text;
            EXPECT_ANY_THROW({
                JsonFragment fragment(text);
                fragment.ArrayEnd();  // a text may open what is closed later; here nothing is open
            }) << text;
        }
    }
    // A million open arrays must end in an exception, whether they are read or skipped. Recursion
    // without a limit would use up the stack instead.
    EXPECT_THROW(JsonReader(std::string(1'000'000, '[')).ReadObject(), ParseException);
    EXPECT_THROW(JsonReader(std::string(1'000'000, '[')).IgnoreObject(), ParseException);
}

// Where the reader and the writer are wanted to be more patient, or stricter, than the rules of JSON.
TEST(JsonRules, DiffersWhereItIsWanted) {
    // Braces become an nlohmann array, or an object when each element is a pair that begins with a
    // string: {1} is [1], and {{"a", 1}} is {"a":1}.
    const std::pair<const char*, Value> read[] = {{R"({"a":1 "b":2})", {{"a", 1}, {"b", 2}}},
                                                  {R"({,"a":1})", {{"a", 1}}},
                                                  {"[01]", {1}},
                                                  {"[1.]", {1}},
                                                  {"[-]", {0}},
                                                  {"[\"a\nb\"]", {"a\nb"}},
                                                  {"[1] and more", {1}}};
    for (const auto& [text, value] : read) EXPECT_EQ(JsonReader(text).ReadObject(), value) << text;
    EXPECT_THROW(JsonReader("12").ReadObject(), std::out_of_range);  // only a sign behind it ends a number
    EXPECT_EQ(Spliced(R"("a":1,"b":2)"), R"("a":1,"b":2)");          // members for an open object
    // A number is taken over as it is spelled: neither the leading zero nor the plus sign is lost.
    EXPECT_EQ(Spliced("[01,1e+5]"), "[01,1e+5]");
}

TEST(JsonReader, TellsWhereTheFaultIs) {
    const std::string text = "{\n \"a\": 1,\n \"b\": }";
    try {
        JsonReader(text).ReadObject();
        FAIL();
    } catch (const ParseException& error) {
        EXPECT_STREQ(error.what(), "Unexpected token: ObjectEnd");
        EXPECT_EQ(error.LastToken, "}");
        EXPECT_EQ(error.Location.ToString(), "(7,2) {  \"a\": 1,  \"b\": }");
    }
    // Index 4 is the d, the second character of the second line, hence (1,1) with the mark before
    // it.
    EXPECT_EQ(TextLocation::Create("ab\ncd", 0, 4, 32).ToString(), "(1,1) ab c^d");
    EXPECT_EQ(ToString(JsonToken::Null | JsonToken::ObjectBegin), "Null, ObjectBegin");

    // After the comma ReadKey insists on a string, so the closing brace is an error here and not
    // the end of the object.
    JsonReader reader(R"({"a":1,})");
    reader.ReadObjectStart();
    reader.ReadKey();
    reader.ReadInt();
    try {
        reader.ReadKey();
        FAIL();
    } catch (const ParseException& error) {
        EXPECT_STREQ(error.what(), "Unexpected token 'ObjectEnd' expected 'String'");
    }
}

TEST(JsonReader, GivesWhatIsAskedFor) {
    const std::string text =
        R"({"whole":-7.9,"huge":1e300,"none":null,"yes":true,"text":"a\\","list":[1,2,3],"no":null})";
    JsonReader reader(text);
    ASSERT_TRUE(reader.ReadObjectStart());
    std::map<std::string, int> seen;
    // ReadKey gives nothing at the end of the object, which ends the loop. Each branch has to
    // consume its value before the next key can be read.
    while (const auto key = reader.ReadKey()) {
        ++seen[key->ToString()];
        // Fractions are cut towards zero, -7.9 to -7 and not to -8; a number too large for an int,
        // like 1e300, becomes the largest int.
        if (*key == "whole") EXPECT_EQ(reader.ReadInt(), -7);
        else if (*key == "huge") EXPECT_EQ(reader.ReadInt(), std::numeric_limits<int>::max());
        else if (*key == "none") EXPECT_EQ(reader.ReadDouble(), std::nullopt);
        else if (*key == "yes") EXPECT_EQ(reader.ReadBool(), true);
        else if (*key == "text") EXPECT_EQ(reader.ReadString()->ToString(), "a\\");
        else if (*key == "list") {
            const auto list = JsonReaderUtils::ParseList(reader, [](JsonReader& each) { return *each.ReadInt(); });
            EXPECT_EQ(list, (std::vector{1, 2, 3}));
        } else EXPECT_FALSE(reader.ReadObjectStart());
    }
    // Proves that no branch was missed: the text has seven different keys.
    EXPECT_EQ(seen.size(), 7u);
}

TEST(JsonString, ComparesWhatIsMeantWithTextsAndWhatIsWrittenWithItsKind) {
    const JsonString plain("a"), escaped("\\u0061");
    EXPECT_TRUE(plain == "a" && escaped == "a");
    // Two JsonStrings of the same meaning differ if only one is written with escapes. Their hashes
    // still agree, since the hash is that of the meaning.
    EXPECT_FALSE(plain == escaped);
    EXPECT_EQ(plain.GetHashCode(), escaped.GetHashCode());
    EXPECT_EQ(JsonString("").GetHashCode(), 1);
    // The two escapes are halves of a surrogate pair and must be joined into one character.
    EXPECT_EQ(JsonString("x\\ud83d\\ude00y").ToString(), "x😀y");
    EXPECT_EQ(JsonString("abcdef", 0, 3).ToString(), "abc");  // not all of the text
    for (const char* bad : {"\\q", "\\u12", "\\u12x4", "\\"})
        EXPECT_THROW(JsonString(bad).ToString(), Engine::InvalidArgument);
}

TEST(JsonWriter, PutsCommasAndLines) {
    const auto write = [](bool prettyPrint) {
        std::string text;
        JsonWriter writer(text, prettyPrint);
        writer.ObjectBegin();
        writer.Put("a", 1);
        writer.PutNull("b");
        writer.ObjectKey("c");
        writer.ArrayBegin();
        writer.Write(true);
        writer.ArrayEnd();
        writer.ObjectEnd();
        return text;
    };
    EXPECT_EQ(write(false), R"({"a":1,"b":null,"c":[true]})");
    // Pretty printing adds line breaks and tabs, but no blank behind the colon.
    EXPECT_EQ(write(true), "{\n\t\"a\":1,\n\t\"b\":null,\n\t\"c\":[\n\t\ttrue\n\t]\n}");

    JsonFragment fragment;
    // Control characters are escaped with capital hex digits, 7F and 85 among them; the é is
    // written as it is.
    fragment.Write("\x1f\x7f\u0085é\"");
    EXPECT_EQ(fragment.ToString(), R"("\u001F\u007F\u0085é\"")");
}

TEST(JsonWriter, TakesInWhatWasWrittenElsewhere) {
    JsonFragment inner("{\"a\" : [1, 2.5e-3]}");
    EXPECT_EQ(inner.ToString(), R"({"a":[1,2.5e-3]})");
    JsonFragment outer;
    // The spliced bracket opens an array for the writer too. That is why later values get commas
    // and ArrayEnd is accepted.
    outer.WriteSerialized("[");
    outer.Write(1);
    // Empty or blank text adds nothing, not even a comma: the result goes from 1 straight to the
    // next value.
    for (const char* nothing : {"", " \n"}) outer.WriteSerialized(nothing);
    outer.Write(inner);
    // With false the text goes in unchanged, its blank included, yet it counts as a value: a comma
    // comes before it and before the 3.
    outer.WriteSerialized("2 ", false);
    outer.Write(3);
    outer.ArrayEnd();
    EXPECT_EQ(outer.ToString(), R"([1,{"a":[1,2.5e-3]},2 ,3])");
    EXPECT_EQ(JsonFragment(outer), outer);
    EXPECT_EQ(Spliced(" "), "");

    try {
        Spliced("[1.2.3]");
        FAIL();
    } catch (const Engine::InvalidArgument& error) {
        // Index 4 is the second point: the bracket is at 0, and "1.2" fills 1 to 3.
        EXPECT_STREQ(error.what(), "Serialized json string has an unexpected decimal at index 4.  String: [1.2.3]");
    }
}

TEST(JsonWriter, RefusesAWrongOrder) {
    JsonFragment json;
    EXPECT_THROW(json.ArrayEnd(), Engine::InvalidOperation);
    // The refused ArrayEnd left the writer usable. Inside an object a value needs its key first,
    // and only the object itself can be closed.
    json.ObjectBegin();
    EXPECT_THROW(json.ArrayBegin(), Engine::InvalidOperation);
    EXPECT_THROW(json.ArrayEnd(), Engine::InvalidOperation);
}

TEST(JsonPatch, StepsAreReadAndWritten) {
    // Steps are parsed and written anew, not copied: 2.50 becomes 2.5, the fields take a fixed
    // order and the unknown "extra" is dropped. A value that is null is kept, and so is a list
    // that is null.
    const std::pair<const char*, const char*> patches[] = {
        {R"([{"op":"add","path":"/a","value":{"b":[1,2.50]}},{"op":"remove","path":"/c"}])",
         R"([{"op":"add","path":"/a","value":{"b":[1,2.5]}},{"op":"remove","path":"/c"}])"},
        {R"([{"path":"/x","op":"copy","from":"/y","extra":[1,{"z":null}]}])",
         R"([{"op":"copy","from":"/y","path":"/x"}])"},
        {R"([{"op":"test","path":"/a","value":null}])", R"([{"op":"test","path":"/a","value":null}])"},
        {"[]", "[]"},
        {"null", "null"}};
    for (const auto& [read, written] : patches) {
        EXPECT_EQ(JsonPatchOperationUtil::ToJson(JsonPatchOperationUtil::Parse(read)).ToString(), written);
    }
    EXPECT_THROW(JsonPatchOperationUtil::Parse("[{}]"), Engine::InvalidArgument);
    EXPECT_THROW(JsonPatchOperationUtil::Parse(R"([{"op":null}])"), std::exception);
}

TEST(JsonCoroutine, WritesTheSameInSlices) {
    Engine::Random random(3);
    Value value = Value::array();
    // Starting at depth 3 allows one more level of arrays or objects, so the size comes from the
    // number of values, not from nesting.
    for (int i = 0; i < 20000; ++i) value.push_back(AnyValue(random, 3));
    std::string text;
    JsonCoroutine::Serializer serializer(value, text);
    // Starts at 1 for the last call, which returns false and is not counted by the loop.
    int slices = 1;
    while (serializer.Serialize()) ++slices;
    EXPECT_GT(slices, 1);
    EXPECT_EQ(text, Json::Serialize(value));
    std::string nothing;
    // A nullptr leaves the text empty; it is not written as null.
    JsonCoroutine::Serialize(nullptr, nothing);
    EXPECT_EQ(nothing, "");
}
