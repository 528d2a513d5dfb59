/*
 * Checks the generated Protobuf classes: that the schema files are complete, that known messages
 * give known bytes, and that each message with an id survives being framed, cut and parsed. It
 * works from descriptors, so s_messages, found by reflection, feeds the tests that look for fields
 * by name, and Filled and Sample build test messages without naming their types.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Google.Protobuf.WellKnownTypes;
using Protomsg;

namespace Protocol.Tests;

public class SchemaTests : ProtocolTest
{
    /// <summary>
    /// A descriptor hangs on an instance, so one of each class is made. Nested message classes are
    /// included.
    /// </summary>
    private static readonly MessageDescriptor[] s_messages =
    [
        .. typeof(Frame).Assembly.GetTypes()
            .Where(type => type.IsClass && type.IsAssignableTo(typeof(IMessage)))
            .Select(type => ((IMessage)Activator.CreateInstance(type)!).Descriptor),
    ];

    [Theory]
    [InlineData("msg_common.proto", 40, 37)]
    [InlineData("msg_common_rank.proto", 8, 5)]
    [InlineData("msg_common_map.proto", 105, 16)]
    [InlineData("msg_common_scout.proto", 4, 2)]
    [InlineData("msg_common_transport.proto", 1, 2)]
    [InlineData("msg_common_guild.proto", 45, 20)]
    [InlineData("msg_common_mail.proto", 60, 8)]
    [InlineData("msg_common_task.proto", 17, 6)]
    [InlineData("army.proto", 19, 0)]
    [InlineData("hero.proto", 35, 0)]
    [InlineData("item.proto", 14, 7)]
    [InlineData("guild.proto", 161, 2)]
    [InlineData("activity.proto", 31, 0)]
    [InlineData("msg_server.proto", 173, 1)]
    [InlineData("msg_server_guild.proto", 46, 0)]
    public void AFileDeclaresAllOfItsTypes(string name, int messages, int enums)
    {
        // The file is reached through any message it declares. Its counts cover top-level types
        // only, not nested ones.
        var file = s_messages.First(message => message.File.Name == name).File;
        Assert.Equal((messages, enums), (file.MessageTypes.Count, file.EnumTypes.Count));
    }

    /// <summary>
    /// The serialized length changes with almost any edit to names, numbers or types, so it is a
    /// cheap check against drifting from the schema. It cannot tell two edits that cancel out in
    /// length.
    /// </summary>
    [Fact]
    public void TheDescriptorsAreThoseThatPeersHave()
    {
        Assert.Equal(10_065, MsgCommonGuildReflection.Descriptor.SerializedData.Length);
        Assert.Equal(13_729, GuildReflection.Descriptor.SerializedData.Length);
        Assert.Equal(509, ErrorCodeReflection.Descriptor.EnumTypes.Single().Values.Count);

        var ids = Msgtype.MsgTypeReflection.Descriptor.FindTypeByName<EnumDescriptor>("MsgType");
        var reserved = Reservedtype.ReservedMsgTypeReflection.Descriptor.EnumTypes.Single().Values;
        Assert.Equal((916, 43), (ids.Values.Count, reserved.Count));
        // A reserved name missing from MsgType comes back as null and fails here as well.
        Assert.All(reserved, value => Assert.Equal(value.Number, ids.FindValueByName(value.Name).Number));
    }

    /// <summary>
    /// A new reply with an error_code field must implement IReply or this fails. The code is
    /// compared as text, so the integer type of the field does not matter.
    /// </summary>
    [Fact]
    public void AReplyWithACodeCanSayNo() => Assert.All(
        s_messages.Where(message => message.Name.Contains("Reply") && message.FindFieldByName("error_code") != null), message =>
        {
            var reply = Assert.IsAssignableFrom<IReply>(message.Parser.ParseFrom(ByteString.Empty));
            reply.ErrorCode = 7;
            Assert.Equal("7", $"{message.FindFieldByName("error_code").Accessor.GetValue(reply)}");
        });

    /// <summary>
    /// A nested message that is set but empty is still written (12 00), and a negative score takes
    /// ten bytes because it is extended to 64 bits. ErrorCode has field number 99, hence the key 98
    /// 06 (99 * 8 = 792). In the last case field 3 is unknown to the class: it is kept, and written
    /// after the known fields.
    /// </summary>
    [Fact]
    public void MessagesHaveTheirKnownBytes()
    {
        // Content is itself a serialized message, so the level appears as 10 03 inside the bytes
        // 12 02 10 03.
        var level = new SyncData { Type = 15, Content = new EntityTypeData { Level = 3 }.ToByteString() };
        (IMessage Message, string Bytes)[] cases =
        [
            (new MapData { Position = new vector2d { X = 6000, Y = 12000 } }, "12 06 08 F0 2E 10 E0 5D"),
            (new MapData { Position = new vector2d() }, "12 00"),
            (new SyncEntityData { EntityType = (EntityType)101, EntityId = 5, Data = { level } }, "08 65 10 05 1A 06 08 0F 12 02 10 03"),
            (new MsgMS2GSTransportIntoHomeRequest { PlayerId = 5, RptIdx = { 1, 300 } }, "08 05 12 03 01 AC 02"),
            (new MsgGS2MSStartWarManiaReply { ErrorCode = 5039 }, "98 06 AF 27"),
            (new MsgGS2GuildRenameNotice { PlayerId = 1, Name = "ab" }, "08 01 1A 02 61 62"),
            (new MsgS2ASUpdateRankDataNotice { RankBoardId = 7, Score = -1 }, "10 07 20 FF FF FF FF FF FF FF FF FF 01"),
            (new BRExtraBarbarians { ConfigId = 17 }, "40 11"),
            (MsgCL2GSJoinMailOperaReply.Parser.ParseFrom(Bytes("08 07 18 01 98 06 02")), "08 07 98 06 02 18 01"),
        ];
        Assert.All(cases, known => Assert.Equal(known.Bytes, Hex(known.Message.ToByteArray())));
    }

    [Fact]
    public void EveryMessageWithAnIdSurvivesAFrameWithAllFieldsSet()
    {
        Assert.All(MessageCatalog.All, data =>
        {
            var message = Filled(data.Creator().Descriptor, depth: 3);
            Assert.Equal(FrameStatus.Complete, Frame.Cut(new FrameWriter().ToBytes(message), out var frame));
            // The id comes from the frame, not from the data at hand, so a message written under a
            // wrong id fails too.
            Assert.Equal(message, MessageCatalog.Find(frame.Id)!.Parse(frame.Body));
            Assert.NotEmpty(message.ToString()!);
        });
    }

    /// <summary>
    /// Text forms end up in logs. Fields are picked by name, so a new one that contains session,
    /// token or password is covered without a change here, and must be hidden in ToString yet stay
    /// readable.
    /// </summary>
    [Fact]
    public void TheTextFormShowsNoSessionKey()
    {
        var secrets = s_messages.SelectMany(message => message.Fields.InFieldNumberOrder())
            .Where(field => field is { FieldType: FieldType.String, IsRepeated: false })
            .Where(field => new[] { "session", "token", "password" }.Any(field.Name.ToLowerInvariant().Contains))
            .ToList();
        // Guards the check below, which would pass on an empty list.
        Assert.NotEmpty(secrets);
        Assert.All(secrets, field =>
        {
            var message = field.ContainingType.Parser.ParseFrom([]);
            field.Accessor.SetValue(message, "hush");
            Assert.DoesNotContain("hush", message.ToString());
            Assert.Equal("hush", field.Accessor.GetValue(message));
        });
    }

    /// <summary>
    /// The bytes 10 03 are field 2 with the value 3. The reader goes by the type the caller asks
    /// for; an unset body is null without a log line, while a cut one is null with a line that
    /// names the type.
    /// </summary>
    [Fact]
    public void APackedBodyIsReadWhateverItsTypeUrlAndLoggedWhenUnreadable()
    {
        var body = new Any { TypeUrl = "wrong", Value = ByteString.CopyFrom(Bytes("10 03")) };
        Assert.Equal(3u, body.Read<EntityTypeData>()!.Level);
        Assert.Null(new MailInfo().Content.Read<EntityTypeData>());
        Assert.Empty(Logged);

        Assert.Null(ByteString.CopyFrom(Bytes("10")).Read<EntityTypeData>());
        Assert.Contains("EntityTypeData", Assert.Single(Logged));
    }

    /// <summary>
    /// Sets every field down to the given depth. At depth 0 a message stays empty, which ends types
    /// that contain themselves. A repeated field cannot be assigned, so its live list gets one
    /// element; a map field would fail the cast to IList.
    /// </summary>
    private static IMessage Filled(MessageDescriptor descriptor, int depth)
    {
        var message = descriptor.Parser.ParseFrom([]);
        foreach (var field in depth == 0 ? [] : descriptor.Fields.InFieldNumberOrder())
        {
            if (field.IsRepeated)
                ((IList)field.Accessor.GetValue(message)).Add(Sample(field, depth));
            else
                field.Accessor.SetValue(message, Sample(field, depth));
        }

        return message;
    }

    /// <summary>
    /// Picks extremes, such as the smallest integers, which take the longest varints, and the last
    /// declared value of an enum. The accessor wants the real enum type, not a number, and Enum is
    /// qualified because WellKnownTypes has one too. A field type not listed throws, so it cannot
    /// go untested.
    /// </summary>
    private static object Sample(FieldDescriptor field, int depth) => field.FieldType switch
    {
        FieldType.Message => Filled(field.MessageType, depth - 1),
        FieldType.Enum => System.Enum.ToObject(field.EnumType.ClrType, field.EnumType.Values[^1].Number),
        FieldType.String => "城 ä",
        FieldType.Bytes => ByteString.CopyFrom(0, 255),
        FieldType.Bool => true,
        FieldType.Int32 => int.MinValue,
        FieldType.Int64 => long.MinValue,
        FieldType.UInt32 => uint.MaxValue,
        FieldType.UInt64 => ulong.MaxValue,
        FieldType.Float => 1.5f,
        FieldType.Double => 2.5,
        _ => throw new NotSupportedException(field.FullName),
    };
}
