namespace Client;

/// <summary>The hero's head and the state over one of the player's marches, from afar.</summary>
public sealed class TinyHudArmyHud_2 : TinyHudLabel<UI_Tip_WorldObjectLodArmyView>
{
    public override bool CheckView(LodPopDataContent data) =>
        TinyHudHelper.IsPlayer(data.armyRid) && Proxy<TroopProxy>().IsMyTroopId(data.objectId);

    protected override void Fill(UI_Tip_WorldObjectLodArmyView view, LodPopDataContent data)
    {
        if (data.landObjData is not ArmyLandObjData march)
            return;

        if (IsNew(march.mainHeroId))
            view.m_UI_Model_CaptainHead.SetHero(march.mainHeroId);
        view.ShowState(TroopHelp.GetIcon(data.status), isOverBuilding: (data.status & (long)ArmyStatus.COLLECTING) != 0
            && TroopHelp.GetLandObjData(march.targetId)?.Family == MapFamily.AllianceBuilding);
    }
}

/// <summary>The head and the state over one of the player's scouts, from afar.</summary>
public sealed class TinyHudScoutHud_2 : TinyHudLabel<UI_Tip_WorldObjectLodArmyView>
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.IsPlayer(data.armyRid);

    protected override void Fill(UI_Tip_WorldObjectLodArmyView view, LodPopDataContent data)
    {
        if (IsNew(data.scoutsIndex))
            view.ShowPlainHead(ScoutProxy.GetScoutIcon(data.scoutsIndex));
        view.ShowState(TroopHelp.GetIcon(data.status));
    }
}

/// <summary>The cart over any caravan, from afar.</summary>
public sealed class TinyHudTransportHud_1 : TinyHudLabel<UI_Tip_WorldObjectLodArmyView>
{
    protected override void Fill(UI_Tip_WorldObjectLodArmyView view, LodPopDataContent data)
    {
        if (IsNew(0))
            view.ShowPlainHead(Data.Config.transportIcon);
        view.ShowState(RS.StateTransport);
    }
}
