namespace Client;

// The questions before an order, and the checks on rallies and reinforcements.
public static partial class TroopHelp
{
    private const int WarningTitle = 610021;
    private const int WarFeverWarning = 610019;

    /// <summary>Asks before joining a rally that may have left by the time given.</summary>
    public static void ShowDistanceCheckPanel(Action? callback, string marchTime) =>
        Alert.CreateAlert(Text(730269, marchTime), Text(WarningTitle)).SetLeftButton().SetRightButton(callback).Show();

    /// <summary>
    /// Asks before war fever starts. Agreeing marks the target, so that the fever starts and a shield ends with the order.
    /// </summary>
    public static void ShowIsAttackOtherTroop(
        long targetId, Action? callback, Action<bool>? toggleCallback, TroopBehavior behavior = TroopBehavior.None)
    {
        var duration = Proxy<CityBuffProxy>().GetBattleBuffTime();
        var isShielded = Proxy<CityBuffProxy>().HasType2Buff();
        var text = (isShielded, behavior) switch
        {
            (true, TroopBehavior.SpyOn) => Text(181192, duration),
            (true, TroopBehavior.Attack) => Text(181266, duration),
            (true, TroopBehavior.Play) => Text(181267, duration),
            _ => Text(WarFeverWarning, Proxy<CityBuffProxy>().GetBattleBuffDamage(), duration),
        };
        Alert.CreateAlert(text, Text(WarningTitle))
            .SetLeftButton(RemoveOrderLines).SetRightButton(Agree).SetAlertToggle(toggleCallback).Show();

        void Agree()
        {
            Proxy<CityBuffProxy>().warfeverTargetId = targetId;
            if (isShielded)
                Proxy<CityBuffProxy>().RemovePeaceTargetId = targetId;
            callback?.Invoke();
        }
    }

    /// <summary>Asks before an order that ends the city's shield.</summary>
    public static void ShowCheckCityBuffPanel(Action? callback) =>
        Alert.CreateAlert(181188, Text(WarningTitle)).SetLeftButton(RemoveOrderLines).SetRightButton(callback).Show();

    /// <summary>Opens the player's items for action points, or without any the exchange.</summary>
    public static void OnClickAddActionPoint()
    {
        if (Proxy<BagProxy>().GetActionPointItemList().Count > 0)
            UI.s_useItem.Show(new UseItemViewData { ItemType = UseItemType.kActionPower });
        else
            UI.s_exchageActionPoint.Show();
    }

    /// <summary>Whether a march of the player's has joined this rally.</summary>
    public static bool CheckIsMyJoinRallyTroop(long rallyId) =>
        Proxy<RallyTroopsProxy>().GetGuildMarchInfo(rallyId) is { IsDefense: false, ReenforceInfo: { } members }
        && members.Reenforces.Any(army => Proxy<TroopProxy>().IsMyTroopId((long)army.EntityId));

    public static bool CheckIsJoinRallying(long marchId) => Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(marchId) != null;

    /// <summary>Tells the player, and is false, if that city has no alliance centre to take his soldiers in.</summary>
    public static bool CheckCityCanReenforce(long rid)
    {
        if (Proxy<CityBuildingProxy>().GetOtherBuildingInfoByType(rid, EnumCityBuildingType.AllianceCenter) != null)
            return true;

        Tip.CreateTip(730352, Tip.TipStyle.Middle).Show();
        return false;
    }

    private static void RemoveOrderLines() => Notify(CmdConstant.OnRemoveMultMoveLine, true);
}
