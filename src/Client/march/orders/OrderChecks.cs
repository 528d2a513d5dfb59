using Protomsg;

namespace Client;

/// <summary>
/// What may stop an order or asks the player first. "Refused…" is true, and "Require…" and "Approve…" are false, after telling the player why.
/// </summary>
public static class OrderChecks
{
    internal const int NotEnoughSoldiers = 200010;

    /// <summary>Whether the player's own city is under a shield.</summary>
    public static bool IsShielded => Proxy<CityBuffProxy>().HasType2Buff();

    /// <summary>Whether the castle is below the level at which war fever begins.</summary>
    public static bool IsTooLowForWarFever => ArmyFigures.CastleLevel < Data.Config.activationWarFare;

    /// <summary>Whether an attack on a player would start war fever.</summary>
    public static bool WouldStartWarFever =>
        !Proxy<CityBuffProxy>().HasType1Buff() && Proxy<PlayerProxy>().Level >= Data.Config.activationWarFare;

    /// <summary>Whether the player's troops are under way to attack others, alone or with a rally. A shield that he raises falls as they do.</summary>
    public static bool IsGoingToWar => Proxy<TroopProxy>().GetPlayerArmys().Exists(army =>
        Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(army.objectId) is { } rally ? !RallyChecks.IsNobodys(rally.TargetData)
            : army.marchCommandTarget == MarchCommandTarget.KMarchCommandTargetBattle && TroopHelp.IsOthers(army.Goal));

    /// <summary>Whether the player still wants to be asked before war fever starts.</summary>
    public static bool AsksAboutWarFever => PersonalSettings.IsOn(EnumClientSettingType.ActiveWarFareRemind);

    /// <summary>True lets an attack go on now. If it would end the player's shield, this asks, and goes on through the callback.</summary>
    public static bool ApproveAttack(long targetId, Action? callback = null)
    {
        if (RefusedByLevel(targetId) || RefusedByShield(targetId))
            return false;

        // From the level of war fever on, its own question covers the shield.
        if (!IsShielded || !IsTooLowForWarFever)
            return true;

        TroopHelp.ShowCheckCityBuffPanel(() =>
        {
            if (callback == null)
                return;

            Proxy<CityBuffProxy>().RemovePeaceTargetId = TroopHelp.AttackedId(targetId);
            callback();
        });
        return false;
    }

    /// <summary>True for a city, if the player is too low to attack one.</summary>
    public static bool RefusedByLevel(long id)
    {
        var isTooLow = TroopHelp.GetLandObjData(id) is CastleLandObjData && Proxy<PlayerProxy>().Level < Data.Config.attackCityLevel;
        if (isTooLow)
            Tip.CreateTip(Text(181186, Data.Config.attackCityLevel)).Show();
        return isTooLow;
    }

    /// <summary>True for a city under a shield.</summary>
    public static bool RefusedByShield(long id)
    {
        var isShielded = TroopHelp.GetLandObjData(id) is CastleLandObjData { isInShield: true };
        if (isShielded)
            Tip.CreateTip(181187).Show();
        return isShielded;
    }

    /// <summary>True for an order that starts war fever: it has been given here, or waits for the player's consent.</summary>
    public static bool GaveAsWar(TroopAttackType type, long targetId, Action order)
    {
        if (!TroopHelp.IsShowWarfeverCheck(targetId) || !WouldStartWarFever
            || (type == TroopAttackType.Assembled && RallyChecks.IsAgainstNobody(targetId)))
            return false;

        if (AsksAboutWarFever)
        {
            WarFeverQuestion.Ask(targetId, TroopBehavior.Attack, order);
            return true;
        }

        Proxy<CityBuffProxy>().warfeverTargetId = targetId;
        order();
        return true;
    }

    /// <summary>False for a resource point that needs a technology which the player lacks.</summary>
    public static bool RequireResearchFor(long targetId)
    {
        if (TroopHelp.GetLandObjData(targetId) is not RssCollectLandObjData { resourceGatherTypeDefine: { scienceReq: > 0 } resource }
            || Proxy<PlayerProxy>().IsTechnologyUnlockByType(resource.scienceReq))
            return true;

        if (Data.Find<ScienceDefine>(resource.scienceLevReq) is { } technology)
            Tip.CreateTip(Text(500101, Text(technology.name), Text(resource.l_nameId))).Show();
        else
            Log.Error($"ScienceDefine not find {resource.scienceLevReq}");
        return false;
    }

    /// <summary>True if the city has as many of each kind. A kind of which it has none at all is left to the server.</summary>
    public static bool RequireSoldiers(List<FormationUnit>? units)
    {
        var available = Proxy<TroopProxy>().GetAvailableSoldiers();
        var names = string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, (units ?? [])
            .Select(unit => available.Find(kind => kind.Id == unit.unitId && kind.Number < unit.unitCount)?.ArmysCfg)
            .OfType<TroopDefine>()
            .Select(troop => Text(troop.name)));
        if (names != "")
            Tip.CreateTip(Text(NotEnoughSoldiers, names), Tip.TipStyle.Middle).Show();
        return names == "";
    }
}
