using Protomsg;

namespace Client;

/// <summary>What is known of another player: the city on the map, the server's record, or both. The city is asked first.</summary>
public sealed class OtherPlayerPowerViewData
{
    public CastleLandObjData? CastleLandData { get; set; }

    public PlayerLordInfo? OtherPlayerLordInfo { get; set; }

    public string GetHeadIcon() =>
        CastleLandData is { } city ? ClientUtils.GetHeadIconStr(city.headId, city.headFrameID) : OtherPlayerLordInfo?.Head ?? "";

    public long GetPower() => CastleLandData?.battlePower ?? (long)(OtherPlayerLordInfo?.Power ?? 0);

    public long GetKillCount() => CastleLandData?.killCount ?? (long)(OtherPlayerLordInfo?.KillCount ?? 0);

    public string GetPlayerName() => CastleLandData?.playerName ?? OtherPlayerLordInfo?.Name ?? "";

    public long GetPlayerRid() => CastleLandData?.playerRid ?? (long)(OtherPlayerLordInfo?.PlayerId ?? 0);
}
