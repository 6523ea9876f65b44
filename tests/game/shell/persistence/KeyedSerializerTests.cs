/*
 * Checks the serializer that stores each value under the name of its key, both on its own output
 * and on short streams written by hand. The hand-made ones show that faulty input leads to log
 * entries and default values, not to exceptions.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class KeyedSerializerTests : HeadlessTest
{
    /// <summary>
    /// Registered before any reading, for both the class and the subclass nested in it.
    /// </summary>
    public KeyedSerializerTests()
    {
        SerializableFactory.RegisterInstantiator<SerializableClass>();
        SerializableFactory.RegisterInstantiator<SerializableSubclass>();
    }

    static readonly SerializableClass Sample = new(254, true, "Hello Serialization", 32, 3.14f);

    [Fact]
    public void Values_come_back_by_their_keys()
    {
        var bytes = new Serializer(Sample).Serialize();
        // The key's length, 4, stands before its letters, and the ninth byte is the sample's own
        // 254.
        Assert.Equal([16, 1, 4, .. "byte"u8, 8, 254], bytes[..9]);
        Assert.Equal([255, 255], bytes[^2..]);

        var read = new Deserializer<SerializableClass>().Deserialize(bytes)!;
        Assert.Equal((254, true, "Hello Serialization", 32, 3.14f), (read.Byte, read.Bool, read.String, read.Int, read.Float));
        Assert.Equal(("Hello Subclass!", "Bye Subclass!"), (read.Subclass1?.String, read.Subclass2?.String));
    }

    [Fact]
    public void An_entry_without_a_value_is_skipped_and_missing_ones_keep_their_defaults()
    {
        // After the name "odd" the next key begins where a value should be. Reading has to pick up
        // again there, or the 7 stored under "byte" would be lost.
        byte[] bytes = [16, 1, 3, .. "odd"u8, 1, 1, 4, .. "byte"u8, 8, 7, 255];
        Assert.Equal(7, new Deserializer<SerializableClass>().Deserialize(bytes)!.Byte);
        var log = TakeLog().Select(entry => entry.Message).ToArray();
        Assert.Equal("Unexpected marker 'Key' encountered during deserialization!", log[0]);
        Assert.Contains("No value type was found for key: int!", log);
        Assert.Contains("No strings were deserialized!", log);
    }

    [Fact]
    public void A_root_of_another_class_is_left_unread()
    {
        // The first byte differs from the 16 that opens a readable stream. An object still comes
        // back, with its String null, and one entry is logged.
        Assert.Null(new Deserializer<SerializableClass>().Deserialize([17, 255])!.String);
        Assert.Single(TakeLog());
    }
}
