/*
 * Checks the tables that map message ids to classes, directions and requests, and the parsing of
 * bodies that come from outside. MessageCatalog knows every message, while ProtobufFactory answers
 * only for those that are received or sent. A body that cannot be read must give null and one log
 * line, which the base class collects in Logged, and never an exception.
 */
using Protomsg;

namespace Protocol.Tests;

public class RegistryTests : ProtocolTest
{
    /// <summary>
    /// The one shared instance, whose tables stay filled from test to test.
    /// </summary>
    private static readonly ProtobufFactory s_factory = ProtobufFactory.Instance;

    [Fact]
    public async Task TheTablesAreFilledOnceWhoeverAsksFirst()
    {
        // Three callers race to fill the same tables; entries added twice or lost would show in
        // the counts below.
        await Task.WhenAll(ProtobufFactory.WarmUp(), Task.Run(s_factory.Initialize), Task.Run(s_factory.Initialize));

        // Covers the whole 16-bit range of ids, so an entry under an unexpected id is counted too.
        var ids = Enumerable.Range(0, ushort.MaxValue + 1).ToList();
        var received = ids.Select(s_factory.GetMessageData).OfType<MessageData>().ToList();
        Assert.Equal(817, MessageCatalog.All.Count);
        Assert.Equal(506, received.Count);
        Assert.Equal(284, MessageCatalog.All.Count(data => s_factory.GetMessageTypeId(data.Type) == data.Id));
        Assert.Equal(271, ids.Count(id => s_factory.GetMessageRequestId(id) != 0));
        Assert.Equal(
            received.Select(data => ($"k{data.Name}", data.Name)),
            typeof(ProtobufMsgName).GetFields().Select(field => (field.Name, (string)field.GetRawConstantValue()!)));
    }

    /// <summary>
    /// The name does not settle the direction: 10013 reads like a message to the client but is
    /// neither received nor sent, and 10802 is both. An id without a request gives 0.
    /// </summary>
    [Theory]
    [InlineData(10006, "MsgCL2GSKeepLiveRequest", false, true, 0)]
    [InlineData(10007, "MsgGS2CLKeepLiveReply", true, false, 10006)]
    [InlineData(10034, "MsgGS2CLCityBuildingUpdateNotice", true, false, 0)]
    [InlineData(10013, "MsgGS2CLScrollingMessage", false, false, 0)]
    [InlineData(10140, "MsgGS2CLBigPackage", false, false, 0)]
    [InlineData(10198, "MsgMAS2GSNoticeSystemAnnounce", false, false, 0)]
    [InlineData(10319, "MsgMS2GSRetAPRequest", false, false, 0)]
    [InlineData(10369, "MsgGS2MSCostAPReply", false, false, 0)]
    [InlineData(10551, "MsgGS2CLCityLordSkillCDNotice", false, false, 0)]
    [InlineData(10330, "MsgCL2GSClearNoticeCountRequest", true, true, 0)]
    [InlineData(10333, "MsgCS2GSClearNoticeCount", true, false, 0)]
    [InlineData(10802, "MsgCL2GSQueryCommandRanksRequestReply", true, true, 10801)]
    [InlineData(10472, "MsgGS2CLCreateStrongHoldReply", true, false, 10471)]
    [InlineData(10844, "MsgGS2CLEmptyPosReply", true, false, 0)]
    public void AnIdHasItsClassDirectionAndRequest(int id, string name, bool received, bool sent, int requestId)
    {
        var data = MessageCatalog.Find(id)!;
        Assert.Equal(name, data.Creator().GetType().Name);
        // Parsing fills the object it is given, so a shared instance would mix two messages.
        Assert.NotSame(data.Creator(), data.Creator());
        Assert.Equal(received ? name : null, s_factory.GetMessageData(id)?.Name);
        Assert.Equal(sent ? id : 0, s_factory.GetMessageTypeId(data.Type));
        Assert.Equal(requestId, s_factory.GetMessageRequestId(id));
    }

    /// <summary>
    /// The first three ids are refused before the body is looked at, 10006 because it is only sent,
    /// so their line has no length. The others break the wire format: a missing value, field number
    /// 0, wire type 7, an end of group without a start, a varint of eleven bytes, and lengths
    /// beyond the data or negative.
    /// </summary>
    [Theory]
    [InlineData(-1, "", "can not parse msgType:-1")]
    [InlineData(7102, "", "can not parse msgType:7102")]
    [InlineData(10006, "", "can not parse msgType:10006")]
    [InlineData(10007, "08", "can not parse msgType:10007 msgLen:1")]
    [InlineData(10007, "00 01", "can not parse msgType:10007 msgLen:2")]
    [InlineData(10007, "0F 01", "can not parse msgType:10007 msgLen:2")]
    [InlineData(10007, "0C", "can not parse msgType:10007 msgLen:1")]
    [InlineData(10007, "08 FF FF FF FF FF FF FF FF FF FF 01", "can not parse msgType:10007 msgLen:12")]
    [InlineData(10034, "0A 05 08", "can not parse msgType:10034 msgLen:3")]
    [InlineData(10034, "7A FF FF FF FF 07", "can not parse msgType:10034 msgLen:6")]
    [InlineData(10034, "0A FF FF FF FF 0F", "can not parse msgType:10034 msgLen:6")]
    public void WhatCannotBeReadIsLoggedAndDropped(int id, string body, string line)
    {
        Assert.Null(s_factory.Parse(id, Bytes(body)));
        Assert.Equal([line], Logged);
    }

    /// <summary>
    /// The byte opens group 15 (15 * 8 + 3 = 0x7B), and each one nests a level deeper, up to the
    /// longest body a frame allows.
    /// </summary>
    [Fact]
    public void EndlessNestingIsDropped()
    {
        const byte StartOfGroup = 0x7B;
        Assert.Null(s_factory.Parse(10007, [.. Enumerable.Repeat(StartOfGroup, Frame.MaxBodyLength)]));
    }

    [Fact]
    public void AnEmptyBodyIsAMessageOfDefaults() => Assert.Equal(new MsgGS2CLKeepLiveReply(), s_factory.Parse(10007, []));

    [Fact]
    public void NoiseNeverThrows()
    {
        // Valid keys and small lengths get further into a parser than any byte would.
        byte[] likely = [0, 1, 2, 3, 0x08, 0x0A, 0x10, 0x12, 0x1A, 0x22, 0x80, 0xFF];
        // The fixed seed repeats the same bodies on each run, so a failure can be reproduced.
        var random = new Random(1);
        var dropped = 0;
        foreach (var data in MessageCatalog.All)
        {
            // Ten bodies of 0 to 9 bytes for each message.
            for (var i = 0; i < 10; i++)
                dropped += data.Parse(random.GetItems(likely, i)) is null ? 1 : 0;
        }

        // Without a single drop the noise would have tested nothing; the next line demands one log
        // line per drop.
        Assert.NotEqual(0, dropped);
        Assert.Equal(dropped, Logged.Count);
    }
}
