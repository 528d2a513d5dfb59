namespace Client;

// What may stop an order or asks the player first. A check that fails has told the player why.
public sealed partial class TroopProxy
{
    /// <summary>Whether an attack may go on now. If it would end the player's shield, it asks, and goes on through the callback.</summary>
    public bool CheckTroopAttack(long targetId, Action? callback = null)
    {
        if (CheckAttackOtherCity(targetId) || CheckAttackCityBuff(targetId))
            return false;

        // From the level of war fever on, its own question covers the shield.
        if (!CheckAttackMyBuff() || !IsCheckHavePieceBuffType())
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

    /// <summary>Whether it is a city, and the player too low to attack one.</summary>
    public bool CheckAttackOtherCity(long id)
    {
        var isTooLow = TroopHelp.GetLandObjData(id) is CastleLandObjData && Proxy<PlayerProxy>().Level < Data.Config.attackCityLevel;
        if (isTooLow)
            Tip.CreateTip(Text(181186, Data.Config.attackCityLevel)).Show();
        return isTooLow;
    }

    /// <summary>Whether it is a city under a shield.</summary>
    public bool CheckAttackCityBuff(long id)
    {
        var isShielded = TroopHelp.GetLandObjData(id) is CastleLandObjData { isInShield: true };
        if (isShielded)
            Tip.CreateTip(181187).Show();
        return isShielded;
    }

    /// <summary>Whether the player's own city is under a shield.</summary>
    public bool CheckAttackMyBuff() => Proxy<CityBuffProxy>().HasType2Buff();

    /// <summary>Whether the castle is below the level at which war fever begins.</summary>
    public bool IsCheckHavePieceBuffType() => CastleLevel < Data.Config.activationWarFare;

    /// <summary>Whether an attack on a player would start war fever.</summary>
    public bool IsWarFever() => !Proxy<CityBuffProxy>().HasType1Buff() && Proxy<PlayerProxy>().Level >= Data.Config.activationWarFare;

    public bool GetIsDayShowPanel() => TipRemindProxy.IsShowRemind(EnumClientSettingType.ActiveWarFareRemind);

    /// <summary>True if the order starts war fever: then it has been given here, or waits for the player's consent.</summary>
    public bool CheckWarFever(int armyIndex, TroopAttackType type, long targetId, TroopPosInfo? pos, bool isSituStation)
    {
        if (!TroopHelp.IsShowWarfeverCheck(targetId) || !IsWarFever()
            || (type == TroopAttackType.Assembled
                && RallyTroopsProxy.IsNobodys(Proxy<RallyTroopsProxy>().GetGuildMarchInfo(targetId)?.TargetData)))
            return false;

        if (GetIsDayShowPanel())
        {
            WarFeverQuestion.Ask(targetId, TroopBehavior.Attack, Order);
            return true;
        }

        Proxy<CityBuffProxy>().warfeverTargetId = targetId;
        Order();
        return true;

        void Order() => OnMapMarCh(armyIndex, type, targetId, pos, isSituStation);
    }

    /// <summary>False for a resource point that needs a technology which the player lacks.</summary>
    public bool GetIsCollectRssItem(long targetId)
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

    /// <summary>False for a mirrored army that is routed. Otherwise its hero answers.</summary>
    public bool CheckTroopMapMarch(int armyIndex, TroopAttackType type, long targetId)
    {
        if (GetArmyByIndex(armyIndex) is not { } army)
            return true;

        if (TroopHelp.IsHaveState(army.status, ArmyStatus.FAILED_MARCH))
        {
            Log.Warning("溃败状态无法操作");
            return false;
        }

        PlayMoveVoice((int)army.mainHeroId);
        return true;
    }

    /// <summary>Whether the city has as many of each kind. A kind of which it has none at all is left to the server.</summary>
    public bool CheckSoldiersEnough(List<FormationUnit>? units)
    {
        var available = GetAvailableSoldiers();
        var names = string.Join(LanguageUtils.Culture.TextInfo.ListSeparator, (units ?? [])
            .Select(unit => available.Find(kind => kind.Id == unit.unitId && kind.Number < unit.unitCount)?.ArmysCfg)
            .OfType<TroopDefine>()
            .Select(troop => Text(troop.name)));
        if (names != "")
            Tip.CreateTip(Text(NotEnoughSoldiers, names), Tip.TipStyle.Middle).Show();
        return names == "";
    }
}
