/*
 * Draws a march on the map as a tinted icon with a ring and a beacon. CheckView decides whether
 * the march gets an icon; OnRefreshView then takes the tint from ColorOf and switches both effects
 * by the current view level, so each refresh can also turn them off.
 */
namespace Client;

/// <summary>The icon of a march, in the colour of its side. The player's own have a beacon, and the selected one a ring.</summary>
public sealed class TinyHudArmyObj : TinyHudIcon
{
    private readonly IconEffect m_ring = new(), m_beacon = new();

    /// <summary>
    /// A rally of the player's own is refused before the helper is asked.
    /// </summary>
    public override bool CheckView(LodPopDataContent data) =>
        data.landObjData is not ArmyLandObjData { isRally: true, isPlayerHave: true } && TinyHudHelper.Check_SetTroopObj(data);

    public override void DisposeView()
    {
        m_ring.Destroy();
        m_beacon.Destroy();
        base.DisposeView();
    }

    protected override void OnRefreshView(LodPopDataContent data)
    {
        var (march, isFar) = (data.landObjData as ArmyLandObjData, TinyHudHelper.Level > MapViewLevel.Tactical);
        StandOut(march is { isPlayerHave: true });
        Tint(march == null ? Color.White : ColorOf(march));
        m_ring.Show(obj, RS.TroopLOD2SelectEffectName, isFar && Proxy<TroopProxy>().CurSelectTroopId == data.objectId);
        m_beacon.Show(obj, RS.MyCity, TinyHudHelper.IsPlayer(data.armyRid) && isFar && TinyHudHelper.Level < MapViewLevel.Strategic);
    }

    private static Color ColorOf(ArmyLandObjData march)
    {
        if (!march.isPlayerHave)
            return TinyHudHelper.IsOwnAlliance(march.guildId) ? RS.LodCityAlly : HUDHelp.GetTroopColor(HUDHelp.GetTroopCampColor(march));

        // Being in a rally with none listed under the marcher's own rid means that somebody else
        // leads it.
        var followsAnother = march.rallyMarchStatus != 0 && Proxy<RallyTroopsProxy>().GetRallyDetailEntity(march.playerRid) == null;
        return followsAnother ? RS.LodCityAlly : RS.LodCityMine;
    }
}
