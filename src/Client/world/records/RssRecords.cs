// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>What the proxy of resource points offers to the store of records.</summary>
public static class RssRecords
{
    private static (int Level, double Time) s_lastSearch = (-1, 0);

    extension(RssProxy points)
    {
        /// <summary>Writes down who gathers there.</summary>
        public void UpdateRss(MapObjectInfoEntity point)
        {
            var player = Proxy<PlayerProxy>();
            (point.rssPointStateType, point.name) = point.collectRid switch
            {
                < 1 => (RssPointState.Uncollected, ""),
                var rid when rid == player.Rid =>
                    (RssPointState.CollectedByMe, string.IsNullOrEmpty(point.cityName) ? point.name : point.cityName),
                _ when point.guildId != 0 && point.guildId == player.GuildId => (RssPointState.CollectedByally, point.cityName),
                _ => (RssPointState.CollectedNoByally, point.cityName),
            };
            point.isShowHud = true;
            point.showHudIcon = points.GetHudUIIconByRssPointState(point.rssPointStateType);
        }

        /// <summary>Where the mirrored armies gather, or are going to.</summary>
        public List<Vector2> IsCollecting() =>
        [
            .. Proxy<TroopProxy>().GetArmys()
                .Select(army => TroopHelp.IsHaveState(army.status, ArmyStatus.COLLECT_MARCH) ? army.path?.LastOrDefault()
                    : TroopHelp.IsHaveState(army.status, ArmyStatus.COLLECTING) ? army.collectResource?.pos ?? army.targetArg?.pos
                    : null)
                .OfType<SprotoType.PosInfo>().Select(PosHelper.ServerPosToClientV2),
        ];

        public void SendSearchBarbarian(int level)
        {
            if (Time.RealNow - s_lastSearch.Time > MapSearch.CooldownSeconds || level != s_lastSearch.Level)
                AppFacade.GetInstance().SendSproto(new SprotoType.Map_SearchBarbarian.request { level = level });
            else
                points.SearchNearlyBarbarian(level, null);
            s_lastSearch = (level, Time.RealNow);
        }
    }
}
