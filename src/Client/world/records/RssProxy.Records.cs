/*
 * Derives a resource point's state, name and icon from its collector and guild, and writes them
 * into the record.
 */
namespace Client;

// Who gathers at a resource point of the store of records.
public sealed partial class RssProxy
{
    public string GetHudUIIconByRssPointState(RssPointState state) => state switch
    {
        RssPointState.CollectedByMe => RS.StateCollect1,
        RssPointState.CollectedByally => RS.StateCollect2,
        RssPointState.CollectedNoByally => RS.StateCollect3,
        _ => "",
    };

    public void UpdateRss(MapObjectInfoEntity point)
    {
        // The order of the cases matters: the player's own gathering is tested before the guild,
        // or it would count as an ally's. Guild 0 is excluded so that two players without a guild
        // are not taken for allies.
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
        point.showHudIcon = GetHudUIIconByRssPointState(point.rssPointStateType);
    }
}
