namespace Server;

/// <summary>A player as the wire describes one.</summary>
internal static class PlayerNotices
{
    // The base notice lists each currency at its number minus one.
    private static readonly CurrencyType[] s_currencies =
        [.. Enumerable.Range(1, (int)CurrencyType.KCurrencyTypeFeeEmoney).Select(number => (CurrencyType)number)];

    public static MsgGS2CLPlayerBaseNotice Base(Turn turn)
    {
        var player = turn.Player;
        return new MsgGS2CLPlayerBaseNotice
        {
            PlayerId = (ulong)player.Id,
            Name = player.Name,
            Head = player.Head,
            Level = (uint)Building.TownHallLevel(turn.Db, player.Id),
            CampId = (uint)player.CampId,
            OriginalCampId = (uint)player.OriginalCampId,
            Food = (ulong)player.Food,
            Wood = (ulong)player.Wood,
            Stone = (ulong)player.Stone,
            Gold = (ulong)player.Gold,
            Emoney = (ulong)player.Gems,
            Payemoney = (ulong)player.PaidGems,
            Currencies = { s_currencies.Select(currency => (ulong)player.AmountOf(currency)) },
            Power = (ulong)player.Power,
            CastlePos = Castles.PositionOf(player),
            Displayphotos = { Portraits.OwnedBy(turn, Portraits.Heads) },
            DisplayPhotoFrame = { Portraits.OwnedBy(turn, Portraits.Frames) },
            ClientLocalDatas = { ClientData.SlotsOf(turn) },
            ServerStartTime = (ulong)turn.Db.Get<Kingdom>(Kingdom.Only).StartTime,
        };
    }

    public static MsgGS2CLPlayerAPDataNotice ActionPoints(Player player) =>
        new() { Ap = (uint)player.ActionPoints, LastAddTime = player.ActionPointsTime };

    /// <summary>The new values, whole, of what differs.</summary>
    public static MsgGS2CLPlayerAttributeNotice ChangedAttributes(Player before, Player after)
    {
        var notice = new MsgGS2CLPlayerAttributeNotice();
        foreach (var currency in s_currencies)
            Compare(PlayerAttributeType.KPlayerAttrCurrency, before.AmountOf(currency), after.AmountOf(currency), currency);
        Compare(PlayerAttributeType.KPlayerAttrPower, before.Power, after.Power);
        Compare(PlayerAttributeType.KPlayerAttrAp, before.ActionPoints, after.ActionPoints);
        return notice;

        void Compare(PlayerAttributeType type, long old, long value, CurrencyType currency = default)
        {
            if (value != old)
                notice.Attributes.Add(new PlayerAttribute { Type = (uint)type, SubType = (uint)currency, Value = (ulong)value });
        }
    }

    /// <summary>What anybody may know of a player.</summary>
    public static PlayerLordInfo Lord(Turn turn, Player player) => new()
    {
        PlayerId = (ulong)player.Id,
        Name = player.Name,
        Head = player.Head,
        Power = (ulong)player.Power,
        CampId = (uint)player.CampId,
        CastleLv = (uint)Building.TownHallLevel(turn.Db, player.Id),
    };
}
