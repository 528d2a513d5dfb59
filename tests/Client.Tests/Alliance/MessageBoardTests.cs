/*
 * Checks how MessageBoard orders, folds and removes messages, without a window or a server. Shown
 * writes the rows as message numbers from top to bottom, and the fold row as a plus sign with the
 * number of hidden replies.
 */
using SprotoType;

namespace Client.Tests;

public sealed class MessageBoardTests
{
    private readonly MessageBoard _board = new();

    [Fact]
    public void Floors_and_replies_stand_newest_first_and_old_replies_fold()
    {
        Add(1, 0);
        Add(2, 0);
        for (var reply = 3; reply <= 9; reply++)
            Add(reply, 1);
        Assert.Equal("2 1 9 8 7 6 5 +2", Shown());

        // Unfolded, the thread also shows a reply that comes later, and its fold row stays with a
        // count of 0.
        _board.Toggle(_board.Find(1)!);
        Add(10, 1);
        Assert.Equal("2 1 10 9 8 7 6 5 4 3 +0", Shown());
    }

    [Fact]
    public void What_is_removed_takes_only_its_own_thread_along()
    {
        // Message 4 answers a reply and so joins the thread of 1; message 5 arrives twice and
        // stays where it first stood, under 2.
        foreach (var (message, answers) in new[] { (1, 0), (2, 0), (3, 1), (4, 3), (5, 2), (5, 1) })
            Add(message, answers);
        Assert.Equal("2 5 1 4 3", Shown());

        _board.Remove(3);
        Assert.Equal("2 5 1 4", Shown());
        _board.Remove(1);
        Assert.Equal("2 5", Shown());
        Assert.Null(_board.Find(4));
    }

    private void Add(long message, long answers) =>
        _board.Add(new BoardMessageInfo { messageIndex = message, replyMessageIndex = answers });

    private string Shown() =>
        string.Join(' ', _board.Rows().Select(row => row.Hidden is { } hidden ? $"+{hidden}" : $"{row.Message.messageIndex}"));
}
