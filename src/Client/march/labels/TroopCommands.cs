/*
 * Decides which buttons a selected march gets and carries out the one that is clicked. Offered
 * turns the result of Kinds into button parameters whose listeners call Run. Run sends the order
 * or opens a window, then tells the mediator to close the selection HUD. States are read from the
 * live march data, so a click acts on the state of that moment and not on that of the offer.
 */
using static Client.TroopHudIconType;

namespace Client;

/// <summary>The buttons under a selected march, scout or caravan, and what they do.</summary>
internal sealed class TroopCommands(TroopHUDMediator huds, MovingLandObjData march)
{
    private long Id => march.objectId;

    /// <summary>
    /// Falls back on the position in the data when the march has no scene object.
    /// </summary>
    private Vector3 Place => march.gameobject.OrNull()?.Position ?? march.Pos.Value;

    private bool IsEncamped => TroopHelp.IsHaveState(march.armyStatus, ArmyStatus.STATIONING);

    public List<CMDBtnsParam> Offered(bool isOwn) =>
        [.. Kinds(isOwn).Select(kind => new CMDBtnsParam { IconType = kind, ClickParam = march, OnBtnClickListener = _ => Run(kind) })];

    private TroopHudIconType[] Kinds(bool isOwn)
    {
        // The order of the checks matters: a failed march gets nothing anywhere, and an expedition
        // has its own buttons whatever the type of the march.
        if (TroopHelp.IsHaveState(march.armyStatus, ArmyStatus.FAILED_MARCH))
            return [];
        if (TroopNames.IsExpedition)
            return !isOwn ? [Attack] : march.state == ENMU_FORMATION_STATE.MOVE ? [Stationed] : [];
        if (isOwn)
            return march is ArmyLandObjData { state: not ENMU_FORMATION_STATE.IDLE } ? [Retreat, Stationed] : [Retreat];
        if (march is not ArmyLandObjData)
            return [];
        // The test against 0 keeps two players without a guild from counting as guild mates, since
        // their ids would be equal.
        return march.guildId != 0 && march.guildId == Proxy<PlayerProxy>().GuildId ? [Info] : [Attack, Investigation];
    }

    private void Run(TroopHudIconType kind)
    {
        switch (kind)
        {
            case Retreat:
                OnTroopRetreatClicked();
                break;
            case Stationed:
                OnTroopStationedClicked();
                break;
            case Attack when TroopNames.IsExpedition:
                UI.s_createMainTroops.Show(new OpenPanelData(Id, OpenPanelType.Common));
                break;
            case Attack:
                FightHelper.Instance.Attack(Id);
                break;
            case Investigation:
                Proxy<ScoutProxy>().CheckScoutCondition(Id, () => FightHelper.Instance.Scout(Place.XZ(), Id));
                break;
            case Info:
                UI.s_OtherPlayerInfo.Show(march.playerRid);
                break;
        }

        // Passes 0 after a retreat, or after a halt while the march is not encamped yet, and
        // otherwise the march's own id. The state is read after the order has been given.
        huds.CloseTroopSelectHudUI(kind == Retreat || (kind == Stationed && !IsEncamped) ? 0 : Id);
    }

    private void OnTroopRetreatClicked()
    {
        switch (march)
        {
            // The three types are sent home through different proxies, each with its own index
            // rather than the object id.
            case ArmyLandObjData army:
                Proxy<TroopProxy>().IsSendByRetreatBtn = true;
                Proxy<TroopProxy>().TroopMapMarCh(army.armyIndex, TroopAttackType.Retreat, 0, null, false, true);
                break;
            case TransportLandObjData caravan:
                Proxy<TransportProxy>().SendMoveBack(caravan.transportIndex);
                break;
            case ScoutLandObjData scout:
                Proxy<ScoutProxy>().ScoutMoveBack(scout.scoutsIndex);
                break;
        }
    }

    private void OnTroopStationedClicked()
    {
        // Sends nothing for a scout or caravan, nor for an army that already stands.
        if (march is not ArmyLandObjData army || IsEncamped)
            return;

        // An expedition sends the place to halt at; on the world map the order carries no place
        // and goes out only while the army has a scene object.
        if (TroopNames.IsExpedition)
            Proxy<ExpeditionProxy>().TroopStation(Id, Place);
        else if (army.gameobject.Exists())
            Proxy<TroopProxy>().TroopMapMarCh(army.armyIndex, TroopAttackType.Stationed, 0, null, false, true);
    }
}
