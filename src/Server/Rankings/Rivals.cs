/*
 * Creates the lords one at a time and raises each by running the GM townhall command on him.
 */
namespace Server;

/// <summary>Developer mode's way to a kingdom with others in it.</summary>
internal static class Rivals
{
    private const int HighestHall = 24;

    [Gm("lords COUNT", "makes so many other players, of every civilisation and from weak to strong")]
    public static void Make(Turn turn, Player player, GmWords words)
    {
        var camps = turn.Tables.All<ChooseInfluenceDefine>();
        var count = words.Number(0, 1, 300);
        for (var i = 0; i < count; i++)
        {
            // The remainder deals the civilisations out in turn: of three, lord 3 gets the first
            // again.
            var lord = NewPlayer.Create(turn, camps[i % camps.Count].id);
            // Next gives 0 to 23, so halls range from 1 to 24.
            GmCommands.Run(turn, lord, $"townhall {turn.Dice.Next(HighestHall) + 1}");
        }
    }
}
