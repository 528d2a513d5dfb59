using Google.Protobuf;
using Protocol;

namespace Server;

/// <summary>
/// Takes a known player's entry in advance, while a client still starts, and undoes it. The real one then finds its code compiled, its
/// tables read and, in a client of the same process, its messages known.
/// </summary>
internal static class Rehearsal
{
    public static void Run(World world)
    {
        if (world.Db.Table<Account>().FirstOrDefault() is not { } account)
            return;

        try
        {
            world.Run(turn =>
            {
                Enter(turn, turn.PlayerOf(account.PlayerId));
                throw new Refusal(ErrorCode.KEcgeneralServiceNotReady);
            });
        }
        catch (Refusal)
        {
            // Nothing has happened.
        }
    }

    private static void Enter(Turn turn, Player player)
    {
        turn.Raise(player, new Deed(DeedKind.Entered));
        foreach (var (_, run) in Hook<EntryAttribute, Func<Turn, Player, IMessage[]>>.All)
        {
            try
            {
                foreach (var notice in run(turn, player))
                    MessageCatalog.Find(notice.GetType())?.Parse(notice.ToByteArray());
            }
            catch (InvalidOperationException)
            {
                // It needs a connection.
            }
        }
    }
}
