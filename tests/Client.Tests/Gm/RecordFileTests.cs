/*
 * Writes record files with RecordFile and reads them back whole, cut short or with a forged
 * length. The damage tests rely on WriteTwo, whose two equal records let half the file's length
 * serve as the size of one.
 */
using System.Buffers.Binary;
using Protocol;
using Protomsg;

namespace Client.Tests;

public sealed class RecordFileTests : ClientTest
{
    private const int HeaderOfMessage = 17;
    /// <summary>
    /// The body's length is a 4-byte integer that ends the header: 13 + 4 = 17.
    /// </summary>
    private const int LengthAt = 13;

    private static readonly int s_id = MessageCatalog.Find(typeof(MsgGS2CLKeepLiveReply))!.Id;

    private string FilePath => Path.Combine(DataFolder, "records", "one");

    [Fact]
    public void What_is_written_is_read_again_and_requests_are_left_out()
    {
        // The file must be closed before it is read below.
        using (var file = new RecordFile(FilePath))
        {
            file.Write(1.5f, 2.5f, 980);
            var request = MessageCatalog.Find(typeof(MsgCL2GSKeepLiveRequest))!.Id;
            // Written like the others, yet absent from the records read: the test expects two of
            // three.
            file.Write(RecordKind.Sent, request, new MsgCL2GSKeepLiveRequest { ClientTime = 5 });
            file.Write(RecordKind.Received, s_id, new MsgGS2CLKeepLiveReply { ServerTime = 7 });
        }

        var records = RecordFile.Read(FilePath);

        Assert.Equal([RecordKind.View, RecordKind.Received], records.Select(record => record.mode));
        Assert.Equal(new Vector3(1.5f, 2.5f, 980), records[0].view);
        Assert.Equal(7, Assert.IsType<MsgGS2CLKeepLiveReply>(records[1].message!.msg).ServerTime);
        Assert.Equal(Clock.GetUtcNow().ToFileTime(), records[1].time);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1000)]
    [InlineData(int.MaxValue)]
    public void A_forged_length_ends_the_record_before_memory_is_taken_for_it(int length)
    {
        WriteTwo();
        var bytes = File.ReadAllBytes(FilePath);
        // Half the file is where the second record starts, so this overwrites that record's length
        // and leaves the first intact.
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan((bytes.Length / 2) + LengthAt), length);
        File.WriteAllBytes(FilePath, bytes);

        var before = GC.GetAllocatedBytesForCurrentThread();

        Assert.Single(RecordFile.Read(FilePath));
        // At most 1 MiB may be allocated, whereas a buffer of int.MaxValue bytes would take about
        // 2 GB.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        Assert.Contains(Logged, line => line.Contains("ends inside a record", StringComparison.Ordinal));
    }

    [Fact]
    public void A_file_that_is_cut_anywhere_gives_its_whole_records()
    {
        WriteTwo();
        var bytes = File.ReadAllBytes(FilePath);
        for (var length = 0; length <= bytes.Length; length++)
        {
            File.WriteAllBytes(FilePath, bytes[..length]);
            // Integer division counts whole records: with records of n bytes, a cut at n - 1 gives
            // 0, at n gives 1 and at 2n gives 2.
            Assert.Equal(length / (bytes.Length / 2), RecordFile.Read(FilePath).Count);
        }

        // Shows that the records have a body, so that some cuts fell inside one and not just in a
        // header.
        Assert.True(bytes.Length / 2 > HeaderOfMessage);
    }

    /// <summary>
    /// Dots, slashes, backslashes and colons each become an underscore, so the six characters of
    /// "../../" give six. An empty account still gets a name.
    /// </summary>
    [Theory]
    [InlineData("1234567", "1234567")]
    [InlineData("../../etc", "______etc")]
    [InlineData("..", "__")]
    [InlineData("a\\b:c", "a_b_c")]
    [InlineData("", "_")]
    public void An_account_names_one_folder_whatever_it_holds(string account, string folder) =>
        Assert.Equal(folder, MessageRecordMediator.FolderOf(account));

    private void WriteTwo()
    {
        using var file = new RecordFile(FilePath);
        for (var i = 0; i < 2; i++)
            file.Write(RecordKind.Received, s_id, new MsgGS2CLKeepLiveReply { ServerTime = 7, ClientTime = 8 });
    }
}
