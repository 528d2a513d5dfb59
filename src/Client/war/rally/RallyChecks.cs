using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>
/// What is checked before a rally is launched or joined. These are no mere questions: true lets the caller go on at once; false has shown
/// a tip, or a question whose "yes" runs the callback.
/// </summary>
internal static class RallyChecks
{
    private const int NoAllianceText = 730259;
    private const int NoKeepText = 730260;
    private const int CityTooLowText = 730262;
    private const int NoMarchText = 730265;
    private const int AlreadyJoinedText = 730278;
    private const int TownHallTooLowText = 181186;

    private static CityBuffProxy Buffs => Proxy<CityBuffProxy>();

    /// <summary>True lets the player launch a rally; else he has been told why not, or is asked about war fever.</summary>
    /// <param name="targetRid">The target's owner, or 0.</param>
    /// <param name="objectId">The target.</param>
    /// <param name="callback">Without one, consent opens the window that composes the march.</param>
    public static bool MayLaunch(long targetRid, long objectId, Action? callback = null)
    {
        if (!IsInAlliance() || !HasKeep() || !HasMarchLeft())
            return false;

        if (!TroopHelp.IsShowWarfeverCheck(objectId))
            return true;

        return Require(targetRid == 0 || IsLargeEnough(objectId), Text(CityTooLowText, Data.Config.rallyCityMinLevel))
            && MayFight(objectId, OpenPanelType.CreateRally, callback);
    }

    /// <summary>Tells a player without an alliance that a rally needs one.</summary>
    public static bool IsInAlliance() => Require(Proxy<PlayerProxy>().GuildId != 0, Text(NoAllianceText));

    /// <summary>Tells a player without a castle for rallies that he needs one.</summary>
    public static bool HasKeep() =>
        Require(Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Castel) != null, Text(NoKeepText),
            Tip.TipStyle.Middle);

    /// <summary>Tells the player if no further march can leave.</summary>
    public static bool HasMarchLeft() => Require(Proxy<TroopProxy>().GetIsCityCreateTroop(), Text(NoMarchText));

    /// <summary>Tells the player if his town hall is too low to attack cities.</summary>
    public static bool MayAttackCities() =>
        Require(Proxy<PlayerProxy>().Level >= Data.Config.attackCityLevel, Text(TownHallTooLowText, Data.Config.attackCityLevel));

    /// <summary>A small city is safe from rallies unless it is in an alliance.</summary>
    public static bool IsLargeEnough(long id) =>
        TroopHelp.GetLandObjData(id) is not CastleLandObjData { guildId: 0 } city || city.Level.Value >= Data.Config.rallyCityMinLevel;

    /// <summary>
    /// True when nothing stands in the way of an order against this object. Else it has opened the question of war fever.
    /// </summary>
    public static bool MayFight(long objectId, OpenPanelType type, Action? callback = null)
    {
        var target = TroopHelp.GetLandObjData(objectId);
        if (target?.Family is null or MapFamily.Monster or MapFamily.Fort)
            return true;

        return MayFight(TroopHelp.AttackedId(objectId), target.objectType, TroopDataHelp.GetGuildId(target), type, callback);
    }

    /// <inheritdoc cref="MayFight(long, OpenPanelType, Action?)"/>
    public static bool MayFight(long objectId, RssType objectType, long guildId, OpenPanelType type, Action? callback = null)
    {
        if (!OrderChecks.WouldStartWarFever)
            return true;

        if (!OrderChecks.AsksAboutWarFever)
        {
            Buffs.warfeverTargetId = objectId;
            return true;
        }

        if (guildId == 0 && TroopHelp.IsStrongHoldType(objectType))
            return true;

        // Made before the question, which is about whoever is there now.
        var order = new OpenPanelData(objectId, type);
        WarFeverQuestion.Ask(
            objectId,
            type == OpenPanelType.Common ? TroopBehavior.Attack : TroopBehavior.Play,
            callback ?? (() => FightHelper.Instance.OpenCreateArmyPanel(order)));
        return false;
    }

    /// <inheritdoc cref="MayFight(long, OpenPanelType, Action?)"/>
    public static bool MayJoin(long entityId, Action? callback, EntityBaseData? target) =>
        MayJoin(entityId, callback, (long)(target?.GuildId ?? 0), target?.Type ?? KEntityTypeNone);

    /// <summary>Barbarians, and places that nobody holds, bring no war fever.</summary>
    public static bool MayJoin(long entityId, Action? callback, long guildId, EntityType entityType) =>
        IsNobodys(entityType, guildId) || MayJoin(entityId, callback);

    /// <inheritdoc cref="MayFight(long, OpenPanelType, Action?)"/>
    public static bool MayJoin(long entityId, Action? callback) =>
        MayFight(entityId, RssType.Troop, 0, OpenPanelType.JoinRally, callback);

    /// <summary>Whether a rally's target belongs to no player and no alliance, so that joining is no war.</summary>
    public static bool IsNobodys(EntityBaseData? target) => target != null && IsNobodys(target.Type, (long)target.GuildId);

    /// <inheritdoc cref="IsNobodys(EntityBaseData?)"/>
    public static bool IsAgainstNobody(long rallyId) => IsNobodys(Proxy<RallyTroopsProxy>().GetGuildMarchInfo(rallyId)?.TargetData);

    /// <summary>True lets the order go on. A player too small for war fever is asked first if it would end his shield.</summary>
    public static bool MayEndShield(long objectId, Action? callback)
    {
        if (!Buffs.HasType2Buff() || !OrderChecks.IsTooLowForWarFever)
            return true;

        TroopHelp.ShowCheckCityBuffPanel(callback == null ? null : Agree);
        return false;

        void Agree()
        {
            Buffs.RemovePeaceTargetId = objectId;
            callback();
        }
    }

    /// <summary>Unlike the other checks, true means that the player may not join.</summary>
    public static bool IsJoinRefused(long rid, bool isShow = true, bool isCheckTroopNum = true)
    {
        if (isCheckTroopNum && !HasMarchLeft())
            return true;

        var hasJoined = Proxy<RallyTroopsProxy>().IsRallyTroopAttackMe(rid);
        if (hasJoined && isShow)
            Tip.CreateTip(AlreadyJoinedText).Show();
        return hasJoined;
    }

    private static bool IsNobodys(EntityType type, long guildId) =>
        type is KEntityTypeBarbarianFort or KEntityTypeSummon || (guildId == 0 && type is KEntityTypeTemple or KEntityTypePass);

    private static bool Require(bool condition, string refusal, Tip.TipStyle style = Tip.TipStyle.Top)
    {
        if (!condition)
            Tip.CreateTip(refusal, style).Show();
        return condition;
    }
}
