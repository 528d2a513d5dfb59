using System.Globalization;
using SQLite;

namespace Server;

/// <summary>The heads and frames that players own.</summary>
internal static class Portraits
{
    /// <summary>The groups of <see cref="PlayerHeadDefine"/>.</summary>
    public const int Heads = 1, Frames = 2;

    /// <summary>A new player wears the head of the civilisation, if it has one, and the initial frame.</summary>
    [NewPlayer]
    public static void GiveDefaults(Turn turn, Player player)
    {
        var defaults = turn.Defaults();
        foreach (var id in defaults.displayphoto.Concat(defaults.displayphotoframe))
            turn.Save(new OwnedPortrait { PlayerId = player.Id, PortraitId = int.Parse(id, CultureInfo.InvariantCulture) });

        var all = turn.Tables.All<PlayerHeadDefine>();
        var picture = turn.Tables.Get<ChooseInfluenceDefine>(player.CampId).playerImg;
        player.HeadId = (all.FirstOrDefault(row => row.group == Heads && row.icon == picture) ?? Initial(Heads)).id;
        player.FrameId = Initial(Frames).id;

        PlayerHeadDefine Initial(int group) => all.First(row => row.group == group && row.initial == 1);
    }

    /// <summary>
    /// Gives for good what a row offers with a <see cref="PlayerHeadDefine.get"/> of -N: to the first N in power at a midnight.
    /// </summary>
    public static void Honour(Turn turn, long playerId, int rank)
    {
        var player = turn.PlayerOf(playerId);
        var owned = turn.RowsOf<OwnedPortrait>(player).Select(own => own.PortraitId).ToHashSet();
        var earned = turn.Tables.All<PlayerHeadDefine>().Where(row => row.get <= -rank && !owned.Contains(row.id)).ToList();
        if (earned.Count == 0)
            return;

        earned.ForEach(row => turn.Save(new OwnedPortrait { PlayerId = playerId, PortraitId = row.id }));

        // Only this notice lists what is owned, and it makes the client forget the wounded.
        foreach (var notice in PlayerNotices.Base(turn, player).Concat(Hospital.OnEntry(turn, player)))
            turn.Push(player, notice);
    }

    /// <summary>The ids, as text, of what the player may wear: what was given, and what is free for all.</summary>
    public static IEnumerable<string> OwnedBy(Turn turn, Player player, int group)
    {
        var given = turn.RowsOf<OwnedPortrait>(player).Select(row => row.PortraitId).ToHashSet();
        return turn.Tables.All<PlayerHeadDefine>()
            .Where(row => row.group == group && (row.get == 1 || given.Contains(row.id)))
            .Select(row => row.id.ToString(CultureInfo.InvariantCulture));
    }

    public static int RequireOwned(Turn turn, int group, string id, ErrorCode otherwise)
    {
        Refusal.Unless(OwnedBy(turn, turn.Player, group).Contains(id), otherwise);
        return int.Parse(id, CultureInfo.InvariantCulture);
    }
}

[Table("portraits")]
internal sealed class OwnedPortrait : PlayerRow
{
    public int PortraitId { get; set; }
}
