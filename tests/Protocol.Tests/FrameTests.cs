/*
 * Pins down how messages are cut from and written to a byte stream. A frame begins with two bytes
 * of length, which count the whole frame, and two of id, both low byte first; the body follows.
 * Frame.Cut takes the first frame off the received bytes, and FrameWriter makes the bytes for a
 * message. A body too long for one frame is sent as several MsgGS2CLBigPackage frames, which the
 * helper Pieces reads back.
 */
using Google.Protobuf;
using Protomsg;

namespace Protocol.Tests;

public class FrameTests : ProtocolTest
{
    /// <summary>
    /// In the last case 06 00 is the length 6, 17 27 the id 0x2717 = 10007 and 08 01 the body; 04
    /// 00 already belongs to the next frame. A length of 0 or 1 does not even cover its own two
    /// bytes and is broken. Lengths 2 and 3 have no room for an id, but are reported, so that a
    /// reader knows how much to pass over.
    /// </summary>
    [Theory]
    [InlineData("", FrameStatus.Incomplete, 0, 0, "")]
    [InlineData("04", FrameStatus.Incomplete, 0, 0, "")]
    [InlineData("06 00 17 27 08", FrameStatus.Incomplete, 0, 0, "")]
    [InlineData("03 00", FrameStatus.Incomplete, 0, 0, "")]
    [InlineData("FF FF 17 27", FrameStatus.Incomplete, 0, 0, "")]
    [InlineData("00 00", FrameStatus.Broken, 0, 0, "")]
    [InlineData("01 00 17 27", FrameStatus.Broken, 0, 0, "")]
    [InlineData("02 00 17 27", FrameStatus.Runt, 2, 0, "")]
    [InlineData("03 00 17", FrameStatus.Runt, 3, 0, "")]
    [InlineData("04 00 E6 29", FrameStatus.Complete, 4, 10726, "")]
    [InlineData("06 00 17 27 08 01 04 00", FrameStatus.Complete, 6, 10007, "08 01")]
    public void CutsTheFirstFrame(string received, FrameStatus status, int length, int id, string body)
    {
        Assert.Equal(status, Frame.Cut(Bytes(received), out var frame));
        Assert.Equal((length, id, body), (frame.Length, frame.Id, Hex(frame.Body.ToArray())));
    }

    [Fact]
    public void WritesLengthAndIdLowByteFirst()
    {
        // A message without set fields has no body, so its frame is just the 4 bytes of length and
        // id.
        Assert.Equal("04 00 E6 29", Hex(new FrameWriter().ToBytes(new MsgCL2GSAllActivityInfosRequest())));
        Assert.Equal("06 00 17 27 08 01", Hex(new FrameWriter().ToBytes(new MsgGS2CLKeepLiveReply { ClientTime = 1 })));
    }

    [Fact]
    public void RefusesWhatHasNoFrame()
    {
        var tooLong = WithBodyOf(Frame.MaxBodyLength + 1);
        // The buffer is made to measure, so it is the body's length that is refused, one byte
        // above the limit.
        Assert.Throws<ArgumentOutOfRangeException>(() => Frame.Write(new byte[Frame.LengthOf(tooLong)], 10001, tooLong));
        Assert.Throws<ArgumentException>(() => new FrameWriter().ToBytes(new vector2d()));
    }

    [Fact]
    public void TheLongestBodyStillGoesAsOneFrame()
    {
        Frame.Cut(new FrameWriter().ToBytes(WithBodyOf(Frame.MaxBodyLength)), out var frame);
        // 65,535 is the most that two bytes of length can express; less 4 for length and id, that
        // leaves 65,531 for the body.
        Assert.Equal((65_535, typeof(MsgCL2GSPMCommandRequest)), (frame.Length, MessageCatalog.Find(frame.Id)!.Type));
    }

    /// <summary>
    /// 65,532 is the first length that does not fit one frame. 130,998 is twice 65,499, so two
    /// pieces suffice only if each can carry that much, and 200,000 then needs a fourth.
    /// </summary>
    [Theory]
    [InlineData(65_532, 2)]
    [InlineData(130_998, 2)]
    [InlineData(200_000, 4)]
    public void ALongerBodyGoesInNumberedPiecesOfANewTransfer(int length, int count)
    {
        var message = WithBodyOf(length);
        var writer = new FrameWriter();
        var pieces = Pieces(writer.ToBytes(message));
        var transfer = pieces[0].SessionId;
        var id = (uint)MessageCatalog.Find(message.GetType())!.Id;

        Assert.Equal(
            Enumerable.Range(0, count).Select(index => (transfer, (uint)index, (uint)count, id)),
            pieces.Select(piece => (piece.SessionId, piece.PackIdx, piece.PackCount, piece.MsgType)));
        Assert.Equal(message.ToByteArray(), pieces.SelectMany(piece => piece.Content).ToArray());
        // A transfer's number is never 0 here, and sending the same message again with the same
        // writer must give another one, or pieces of the two could be mixed up.
        Assert.Distinct([0u, transfer, Pieces(writer.ToBytes(message))[0].SessionId]);
    }

    // The key takes one byte and a length of this size three.
    private static MsgCL2GSPMCommandRequest WithBodyOf(int length) =>
        new() { Command = new Random(length).GetString("abcdefgh", length - 4) };

    /// <summary>
    /// Takes a stream apart frame by frame. Each must be complete and have the id 10140 of a piece;
    /// anything left over at the end would fail the first check.
    /// </summary>
    private static List<MsgGS2CLBigPackage> Pieces(ReadOnlySpan<byte> stream)
    {
        var pieces = new List<MsgGS2CLBigPackage>();
        while (!stream.IsEmpty)
        {
            Assert.Equal(FrameStatus.Complete, Frame.Cut(stream, out var frame));
            Assert.Equal(10140, frame.Id);
            pieces.Add(MsgGS2CLBigPackage.Parser.ParseFrom(frame.Body));
            stream = stream[frame.Length..];
        }

        return pieces;
    }
}
