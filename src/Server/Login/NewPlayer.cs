namespace Server;

/// <summary>Makes a player from the tables. The features add theirs through <see cref="NewPlayerAttribute"/>.</summary>
internal static class NewPlayer
{
    private const int DefaultsRow = 1;

    /// <summary>Enough for the first evening; a night's rest brings more.</summary>
    private const int FirstActionPoints = 1000;

    public static DefaultStatsDefine Defaults(this Turn turn) => turn.Tables.Get<DefaultStatsDefine>(DefaultsRow);

    public static Player Create(Turn turn, int campId)
    {
        var defaults = turn.Defaults();
        var row = new Player
        {
            CampId = campId,
            OriginalCampId = campId,
            Food = defaults.food,
            Wood = defaults.wood,
            Stone = defaults.stone,
            Gold = defaults.gold,
            Gems = defaults.e_money,
            PaidGems = defaults.e_paymoney,
            ActionPoints = FirstActionPoints,
            ActionPointsTime = turn.Now,
            PushSwitches = DefaultPushSwitches(turn.Tables),
        };
        turn.Save(row);

        var player = turn.PlayerOf(row.Id);
        player.Rename(PlayerNames.ForNewPlayer(turn.Db, player.Id));

        // The name is unique, so it is stored before a next player of this turn is made.
        turn.Save(player);
        turn.Grant(player, Goods.Of(GoodKind.Item, defaults.item) + Goods.Of(GoodKind.Soldiers, defaults.troop_id));
        PlayerHooks.Welcome(turn, player);
        turn.PowerChanged(player);
        return player;
    }

    [Power]
    public static long StartingPower(Turn turn, Player player) => turn.Defaults().power;

    private static long DefaultPushSwitches(TableSet tables) =>
        tables.All<PushMessageGroupDefine>().Where(group => group.pushDefault == 1).Sum(group => 1L << (group.ID - 1));
}
