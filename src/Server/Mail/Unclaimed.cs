namespace Server;

/// <summary>What somebody has earned and not claimed in time comes by mail.</summary>
internal static class Unclaimed
{
    /// <param name="turn">Its time becomes the letter's.</param>
    /// <param name="player">Gets no letter if the goods are none.</param>
    /// <param name="source">The id of the text that names what has earned them.</param>
    /// <param name="goods">All of them, in one letter.</param>
    public static void Send(Turn turn, Player player, int source, Goods goods)
    {
        if (goods.Entries.Count == 0)
            return;

        var name = $"{source}";
        Post.Send(turn, player, MailType.KMailActivityOpenServerReward,
            new CommonMailContent { Subtitle = { name }, Content = { name } }, goods.Merged());
    }
}
