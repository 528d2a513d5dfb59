namespace Client;

/// <summary>The icon of a scout: green for the player's own, blue for an ally's.</summary>
public class TinyHudScoutObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.Check_SetTroopObj(data);

    protected override void OnRefreshView(LodPopDataContent data)
    {
        var isOwn = TroopDataHelp.IsPlayerTroopObject(data.landObjData);
        StandOut(isOwn);
        Tint(isOwn ? RS.LodCityMine : TinyHudHelper.IsOwnAlliance(data.guildId) ? RS.blue : RS.white);
    }
}

/// <summary>The icon of a caravan, which is like a scout's.</summary>
public sealed class TinyHudTransportObj : TinyHudScoutObj;
