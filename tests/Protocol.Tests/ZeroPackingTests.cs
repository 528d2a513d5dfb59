/*
 * Checks zero packing in both directions, on whole groups of eight bytes, long runs and input cut
 * short.
 */
namespace Protocol.Tests;

public class ZeroPackingTests : ProtocolTest
{
    /// <summary>
    /// A mask byte names the nonzero bytes of a group, lowest bit first: 51 is bits 0, 4 and 6. FF
    /// starts a run of raw groups and is followed by their number less one. After a full group, one
    /// with six nonzero bytes joins the run, one with five does not.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("08 00 00 00 03 00 02 00 19 00 00 00 AA 01 00 00", "51 08 03 02 31 19 AA 01")]
    [InlineData("00 00 00 00 00 00 00 00", "00")]
    [InlineData("01 01 01 01 01 01 01 00", "7F 01 01 01 01 01 01 01")]
    [InlineData("01 01 01 01 01 01 01 01 02 02 02 02 02 02 00 00", "FF 01 01 01 01 01 01 01 01 01 02 02 02 02 02 02 00 00")]
    [InlineData("01 01 01 01 01 01 01 01 02 02 02 02 02 00 00 00", "FF 00 01 01 01 01 01 01 01 01 1F 02 02 02 02 02")]
    public void PacksAndUnpacks(string unpacked, string packed)
    {
        Assert.Equal(packed, Hex(ZeroPacking.Pack(Bytes(unpacked))));
        Assert.Equal(unpacked, Hex(ZeroPacking.Unpack(Bytes(packed))));
    }

    [Fact]
    public void ARunIsPaddedToAWholeGroupAndHoldsAtMost256()
    {
        Assert.Equal([0xFF, 3, .. Dense(30), 0, 0], ZeroPacking.Pack(Dense(30)));

        // 2056 bytes are 257 groups, one more than a run holds.
        byte[] twoRuns = [0xFF, 255, .. Dense(2048), 0xFF, 0, .. Dense(8)];
        Assert.Equal(twoRuns, ZeroPacking.Pack(Dense(2056)));
        Assert.Equal(Dense(2056), ZeroPacking.Unpack(twoRuns));
    }

    [Theory]
    [InlineData("FF")]
    [InlineData("FF 01 01 01 01 01 01 01 01 01")]
    [InlineData("03 01")]
    public void InputThatEndsInsideASegmentFails(string packed) =>
        Assert.Equal("invalid unpack stream.", Assert.Throws<SprotoException>(() => ZeroPacking.Unpack(Bytes(packed))).Message);

    private static byte[] Dense(int length) => [.. Enumerable.Repeat((byte)0x8A, length)];
}
