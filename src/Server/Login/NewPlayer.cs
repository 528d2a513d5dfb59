namespace Server;

/// <summary>Makes a player and a city from the tables.</summary>
internal static class NewPlayer
{
    public const int DefaultsRow = 1;

    public static Player Create(Turn turn, int campId)
    {
        var defaults = turn.Tables.Get<DefaultStatsDefine>(DefaultsRow);
        var player = new Player
        {
            CampId = campId,
            OriginalCampId = campId,
            Food = defaults.food,
            Wood = defaults.wood,
            Stone = defaults.stone,
            Gold = defaults.gold,
            Gems = defaults.e_money,
            PaidGems = defaults.e_paymoney,
            ActionPoints = defaults.vitalitylimit,
            ActionPointsTime = turn.Now,
            PushSwitches = DefaultPushSwitches(turn.Tables),
        };
        Castles.Place(turn, player);
        turn.Db.Insert(player);

        player.Rename(PlayerNames.ForNewPlayer(turn.Db, player.Id));
        Portraits.GiveDefaults(turn, player, defaults);
        foreach (var item in defaults.item.Select(Amount.Parse))
            Bag.Store(turn.Db, player.Id, item.Id, item.Count);
        foreach (var troops in defaults.troop_id.Select(Amount.Parse))
            turn.Db.Insert(new Troops { PlayerId = player.Id, TroopId = troops.Id, Count = troops.Count });
        if (turn.Tables.Find<NormalStatusDefine>(defaults.peaceshield) is { } shield)
            turn.Db.Insert(new Status { PlayerId = player.Id, StatusId = shield.id, EndTime = turn.Now + shield.time });
        CityLayout.BuildDefault(turn, player.Id);
        Fog.OpenAroundCastle(turn, player);

        player.Power = defaults.power + Building.PowerOf(turn, player.Id) + Troops.PowerOf(turn, player.Id);
        turn.Db.Update(player);
        return player;
    }

    private static long DefaultPushSwitches(TableSet tables) =>
        tables.All<PushMessageGroupDefine>().Where(group => group.pushDefault == 1).Sum(group => 1L << (group.ID - 1));
}
