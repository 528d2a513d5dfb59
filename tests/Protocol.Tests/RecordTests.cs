/*
 * Checks the sproto records against exact bytes, in both directions, and against malformed input.
 * Some tests spell the bytes out, while the round trip walks all record classes by reflection:
 * Sample fills a record, it is encoded, packed, unpacked and decoded, and Values turns both sides
 * into plain data to compare. The last tests pin the tags of the classes and the protocol table
 * that makes requests and responses from a tag.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;
using SprotoType;

namespace Protocol.Tests;

public class RecordTests : ProtocolTest
{
    /// <summary>
    /// Takes direct subclasses only. The count in the round trip test keeps this filter from
    /// quietly finding fewer.
    /// </summary>
    private static readonly Type[] s_records = [.. typeof(Frame).Assembly.GetTypes().Where(type => type.BaseType == typeof(SprotoRecord))];

    /// <summary>
    /// The bytes open with a field count, then one 16-bit word per field, low byte first. A small
    /// value v is stored in its word as (v + 1) * 2, so 32766 gives FE FF. For 32767 that would be
    /// 65536, which no longer fits, so the word is 0 and the value follows as a data part with its
    /// length: four bytes if it fits a signed 32-bit integer, else eight.
    /// </summary>
    [Theory]
    [InlineData(0, "01 00 02 00")]
    [InlineData(32766, "01 00 FE FF")]
    [InlineData(32767, "01 00 00 00 04 00 00 00 FF 7F 00 00")]
    [InlineData(-1, "01 00 00 00 04 00 00 00 FF FF FF FF")]
    [InlineData(-2147483648, "01 00 00 00 04 00 00 00 00 00 00 80")]
    [InlineData(2147483648, "01 00 00 00 08 00 00 00 00 00 00 80 00 00 00 00")]
    [InlineData(-2147483649, "01 00 00 00 08 00 00 00 FF FF FF 7F FF FF FF FF")]
    public void AnIntegerTakesTheLeastRoom(long value, string bytes)
    {
        Assert.Equal(bytes, Hex(new PosInfo { x = value }.encode()));
        var read = new PosInfo(Bytes(bytes));
        Assert.Equal((value, true, false), (read.x, read.HasX, read.HasY));
    }

    /// <summary>
    /// An odd word w skips (w + 1) / 2 tags: 09 00 skips tags 0 to 4, so the next word belongs to
    /// tag 5. A field set to its default is still written, but an empty map and a null list are
    /// left out. One element beyond 32 bits makes the whole integer array eight bytes wide, and the
    /// last case shows that the presence flags, not the values, decide what is written.
    /// </summary>
    [Fact]
    public void RecordsHaveTheirKnownBytes()
    {
        (SprotoRecord Record, string Bytes)[] cases =
        [
            (new RoleInfo(), "00 00"),
            (new MarchTargetArg { targetObjectType = 1 }, "02 00 09 00 04 00"),
            (new EmailInfo { takeEnclosure = false, isCollect = true }, "03 00 07 00 02 00 04 00"),
            (new MarchTargetArg { targetName = "" }, "02 00 03 00 00 00 00 00 00 00"),
            (new MessageContent { networkMessage = [7] }, "01 00 00 00 01 00 00 00 07"),
            (new MarchTargetArg { pos = new PosInfo { y = 1 } }, "01 00 00 00 06 00 00 00 02 00 01 00 04 00"),
            (new BattleReport { addBuffs = [1, 2] }, "02 00 11 00 00 00 09 00 00 00 04 01 00 00 00 02 00 00 00"),
            (new BattleReport { addBuffs = [1, 4294967296] },
                "02 00 11 00 00 00 11 00 00 00 08 01 00 00 00 00 00 00 00 00 00 00 00 01 00 00 00"),
            (new EmailInfo { emailContents = ["ä", ""] }, "02 00 17 00 00 00 0A 00 00 00 02 00 00 00 C3 A4 00 00 00 00"),
            (new ArmyInfo { path = [new PosInfo()] }, "02 00 13 00 00 00 06 00 00 00 02 00 00 00 00 00"),
            (new ArmyInfo { soldiers = [], path = null }, "00 00"),
            (new PosInfo { x = 5, HasX = false, HasY = true }, "02 00 01 00 02 00"),
        ];
        Assert.All(cases, known => Assert.Equal(known.Bytes, Hex(known.Record.encode())));
    }

    [Fact]
    public void EveryRecordSurvivesEncodingAndPackingWithAllFieldsSet()
    {
        // A changed schema that adds or drops a record must change this number too.
        Assert.Equal(500, s_records.Length);
        Assert.All(s_records, type =>
        {
            var record = (SprotoRecord)Sample(type, depth: 3);
            // Packing may pad the bytes with zeros to a whole group of eight, so decoding must
            // also cope with a tail.
            var copy = Activator.CreateInstance(type, ZeroPacking.Unpack(ZeroPacking.Pack(record.encode())));
            Assert.Equal(JsonSerializer.Serialize(Values(record)), JsonSerializer.Serialize(Values(copy)));
        });
    }

    /// <summary>
    /// The map's own keys are not sent. Keys 1 and 2 come back as 401 and as 0, the id of a soldier
    /// that has none set.
    /// </summary>
    [Fact]
    public void AMapComesBackUnderItsElementsKeyField()
    {
        var army = new ArmyInfo { soldiers = new() { [1] = new SoldierInfo { id = 401 }, [2] = new SoldierInfo() } };
        Assert.Equal([401, 0], new ArmyInfo(army.encode()).soldiers!.Keys);

        // Two elements now share a key, which must fail rather than drop one of them.
        army.soldiers[2].id = 401;
        Assert.Throws<SprotoException>(() => new ArmyInfo(army.encode()));
    }

    [Fact]
    public void UnknownAndReservedTagsAndTrailingBytesAreSkipped()
    {
        // Tag 8, which ArmyInfo lacks, has a data part; tag 9 follows it.
        var army = new ArmyInfo { rid = 1 };
        // The word 0F 00 skips tags 0 to 7. The header takes 8 bytes, the data part of tag 8 takes
        // 5 and that of tag 9 takes 8, which makes the 21 bytes read; the two EE bytes are not
        // counted. The rid set before is gone, since decoding starts from an empty record.
        Assert.Equal(21, army.Decode(Bytes("03 00 0F 00 00 00 00 00 01 00 00 00 AA 04 00 00 00 00 00 01 00 EE EE")));
        Assert.Equal((65536, false), (army.arrivalTime, army.HasRid));
        // The word 3B 00 skips 30 tags, so the value belongs to tag 30, which RoleInfo knows by
        // name but does not keep.
        Assert.Equal("00 00", Hex(new RoleInfo(Bytes("02 00 3B 00 04 00")).encode()));
        // The word 08 00 holds 3, and any number but zero reads as true.
        Assert.True(new EmailInfo(Bytes("02 00 07 00 08 00")).takeEnclosure);
    }

    /// <summary>
    /// The cases cut the input short in the header, in a length prefix and in a data part, or give
    /// lengths and element sizes that do not fit the data. The texts are compared whole, so
    /// rewording an exception breaks this test.
    /// </summary>
    [Theory]
    [InlineData(typeof(PosInfo), "", "invalid decode header.")]
    [InlineData(typeof(PosInfo), "FF FF 02 00", "invalid decode header.")]
    [InlineData(typeof(PosInfo), "02 00 04 00 00 00 04 00", "invalid pos.")]
    [InlineData(typeof(PosInfo), "01 00 00 00 FF FF FF FF 00", "invalid pos.")]
    [InlineData(typeof(PosInfo), "02 00 09 00 00 00 02 00 00 00 00", "invalid pos.")]
    [InlineData(typeof(PosInfo), "01 00 00 00 01 00 00 00 05", "read invalid integer size (1)")]
    [InlineData(typeof(EmailInfo), "02 00 07 00 00 00 00 00 00 00", "read invalid boolean.")]
    [InlineData(typeof(MarchTargetArg), "01 00 02 00", "invalid data value.")]
    [InlineData(typeof(MarchTargetArg), "01 00 00 00 02 00 00 00 01 00 04 00", "invalid decode header.")]
    [InlineData(typeof(BattleReport), "02 00 11 00 02 00", "invalid array value.")]
    [InlineData(typeof(BattleReport), "02 00 11 00 00 00 01 00 00 00 00", "error intlen(0)")]
    [InlineData(typeof(BattleReport), "02 00 11 00 00 00 02 00 00 00 04 01", "error array size(1)@sizeof(Uint32)")]
    [InlineData(typeof(BattleReport), "02 00 11 00 00 00 05 00 00 00 08 01 00 00 00", "error array size(4)@sizeof(Uint64)")]
    [InlineData(typeof(EmailInfo), "02 00 17 00 00 00 03 00 00 00 01 00 00", "error array size.")]
    [InlineData(typeof(ArmyInfo), "02 00 13 00 00 00 04 00 00 00 FF FF FF 7F", "error array object.")]
    public void MalformedBytesFailAndLeaveNothingPresent(Type type, string bytes, string message)
    {
        var record = (SprotoRecord)Activator.CreateInstance(type)!;
        Assert.Equal(message, Assert.Throws<SprotoException>(() => record.Decode(Bytes(bytes))).Message);
        // In the third case x has already been read when y fails, so a failed decode must also
        // clear the fields it had filled.
        Assert.Equal("00 00", Hex(record.encode()));
    }

    /// <summary>
    /// A stack overflow cannot be caught and would end the test process, so both directions need a
    /// depth limit that throws.
    /// </summary>
    [Fact]
    public void EndlessNestingFailsInsteadOfOverflowingTheStack()
    {
        const int Levels = 100_000;
        const int LevelSize = 14;
        var bytes = new List<byte>();
        // Builds from the outside in: each level is 14 bytes, six of header, the length of the
        // list and the length of its only element. inner is the size of all that is still to come,
        // ending with the two bytes of the empty innermost record.
        for (var inner = ((Levels - 1) * LevelSize) + 2; inner > 0; inner -= LevelSize)
            bytes.AddRange([.. Bytes("02 00 0B 00 00 00"), .. BitConverter.GetBytes(inner + 4), .. BitConverter.GetBytes(inner)]);
        Assert.Contains("nested", Assert.Throws<SprotoException>(() => new BoardMessageInfo([.. bytes, 0, 0])).Message);

        // A record that contains itself has no end, so encoding needs the limit as well.
        var loop = new BoardMessageInfo();
        loop.subFloors = [loop];
        Assert.Contains("nested", Assert.Throws<SprotoException>(() => loop.encode()).Message);
    }

    /// <summary>
    /// Assigning null marks a record or string field as present, and there is nothing to write for
    /// it. A null list differs: it counts as absent.
    /// </summary>
    [Fact]
    public void EncodingFailsOnAPresentNullAndBeyondEightMebibytes()
    {
        Assert.Throws<SprotoException>(() => new MarchTargetArg { pos = null }.encode());
        Assert.Throws<SprotoException>(() => new MarchTargetArg { targetName = null }.encode());
        Assert.Throws<SprotoException>(() => new ArmyInfo { path = [null!] }.encode());

        // The header, the field's word and its length add 8 bytes, so this record ends 8 bytes
        // below the limit.
        Assert.NotEmpty(new MessageContent { networkMessage = new byte[(8 << 20) - 16] }.encode());
        var error = Assert.Throws<SprotoException>(() => new MessageContent { networkMessage = new byte[8 << 20] }.encode());
        Assert.Equal("object is too large (>16777216)", error.Message);
    }

    /// <summary>
    /// Names are matched by case, and an unknown one gives -1. Tag also gives -1 for a record that
    /// is not itself a request or response.
    /// </summary>
    [Fact]
    public void ClassesKnowTheirTags()
    {
        Assert.Equal((21, 90, 112), (ArmyInfo.max_field_count, MapObjectInfo.max_field_count, RoleInfo.max_field_count));
        Assert.Equal((7, -1), (MarchTargetArg.getTagByAttrName("targetPos"), MarchTargetArg.getTagByAttrName("TargetPos")));
        Assert.Equal((30, 99), (RoleInfo.getTagByAttrName("denseFog"), (int)RoleInfo.RoleInfoTag.denseFogOpenFlag));
        Assert.Equal((204, -1), (new Map_SearchResource.response().Tag(), new Map_SearchResource.response.ResourcePosInfo().Tag()));
        Assert.Equal((0, "30551"), (new GateMessage.request().Tag(), Army_ArmyList.TagName));
    }

    /// <summary>
    /// A body of two zero bytes is a record without fields, the least that decodes, so each request
    /// can be made without sample data.
    /// </summary>
    [Fact]
    public void TheTableMakesTheRecordsOfEveryProtocol()
    {
        var table = SprotoType.Protocol.Instance;
        Assert.Equal((236, 120), (table.Tags.Count, table.Tags.Count(table.HasResponse)));
        Assert.All(table.Tags, tag => Assert.Equal(tag, table.DecodeRequest(tag, [0, 0])!.Tag()));
        Assert.IsType<Role_AddBuff.response>(table.DecodeResponse(23, [0, 0]));
        Assert.Equal(1, Assert.IsType<System_KickConnect.request>(table.DecodeRequest(30401, Bytes("01 00 04 00"))).reason);

        // A tag without a request gives null and one log line instead of an exception.
        Assert.Null(table.DecodeRequest(703, [0, 0]));
        Assert.Contains("703", Assert.Single(Logged));
    }

    /// <summary>
    /// Leaves out the presence flags, because setting a field must raise its flag by itself. A
    /// field whose own name began with Has would be missed.
    /// </summary>
    private static IEnumerable<PropertyInfo> Fields(Type record) =>
        record.GetProperties().Where(property => !property.Name.StartsWith("Has", StringComparison.Ordinal));

    /// <summary>Values and presence flags as plain data that can be compared.</summary>
    private static object? Values(object? value) => value switch
    {
        SprotoRecord => value.GetType().GetProperties().ToDictionary(field => field.Name, field => Values(field.GetValue(value))),
        IDictionary map => Values(map.Values),
        ICollection list => list.Cast<object>().Select(Values).ToList(),
        _ => value,
    };

    /// <summary>
    /// Fills each field with a value that is hard to carry: an integer beyond 32 bits, text of
    /// several bytes per character, and a zero byte. Strings and arrays must be handled before
    /// Activator, which cannot make them without arguments.
    /// </summary>
    private static object Sample(Type type, int depth)
    {
        if (type == typeof(long))
            return -5_000_000_000L;
        if (type == typeof(bool))
            return true;
        if (type == typeof(string))
            return "城 ä";
        if (type == typeof(byte[]))
            return new byte[] { 0, 255 };

        // Depth falls only on entering a record, and at 0 a record stays empty, which ends types
        // that contain themselves. The map key 0 need not match the element's key field, which is
        // why Values compares the values of a map and not its keys.
        var value = Activator.CreateInstance(type)!;
        if (value is IList list)
            list.Add(Sample(type.GenericTypeArguments[0], depth));
        else if (value is IDictionary map)
            map.Add(0L, Sample(type.GenericTypeArguments[1], depth));
        else if (depth > 0)
            Fields(type).ToList().ForEach(field => field.SetValue(value, Sample(field.PropertyType, depth - 1)));
        return value;
    }
}
