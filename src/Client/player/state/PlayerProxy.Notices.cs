/*
 * Takes the server's two notices about the player into the proxy and tells the rest of the client.
 * The base notice is copied whole by CopyBaseData, which announces nothing itself, so the notices
 * sent after it find the new values in place. The attribute notice runs entry by entry through
 * Apply, which stores a value and, for some types, announces it at once. Both end in ChangeGuild
 * for an alliance and in UpdateCurrency for the purse.
 */
using Protomsg;
using static Protomsg.PlayerAttributeType;

namespace Client;

// The two notices that describe the player: all of it on entering, and then what changes.
public sealed partial class PlayerProxy
{
    private const int GuildPointIndex = 6;
    /// <summary>
    /// PersonalGuildPoint is read only from a list of at least this length. With 7 entries index 6
    /// would exist, but the old value still stays.
    /// </summary>
    private const int FullCurrencyCount = 8;

    /// <summary>
    /// An alliance change is worked out from the old GuildId, so the comparisons come before
    /// CopyBaseData. Going from alliance 5 to 9 first runs ChangeGuild(0), which leaves GuildId at
    /// 0 and so makes hasJoined true; ChangeGuild(9) follows once the data are copied.
    /// </summary>
    public void UpdatePlayerBaseInfo(MsgGS2CLPlayerBaseNotice msg)
    {
        // An alliance that was left or joined while the link was down is not told of in any other way.
        if (GuildId != 0 && GuildId != (long)msg.GuildId)
            ChangeGuild(0);
        // Rid is still 0 when no player was known before, so the alliance found at a first entry
        // is not announced as newly joined.
        var hasJoined = Rid != 0 && GuildId == 0 && msg.GuildId != 0;

        // The wounded come as changes, so those of before a reconnect would stay.
        m_hurtArms.Clear();
        CopyBaseData(msg);
        UpdateVipPoint((long)msg.VipPoint);
        Notify(CmdConstant.AddTroopsCapacityChange);
        // Sets the row that GetCountry returns, so it has to run before UpdatePlayerCountry is
        // announced.
        Identify(Rid, Country);
        if (Country == 0)
            CoreUtils.logService.Error("下发文明类型为0!");

        UpdateCurrency();
        Notify(CmdConstant.LoginProgress, this);
        Notify(CmdConstant.UpdatePlayerCountry, Country);
        if (hasJoined)
            ChangeGuild(GuildId);
        // Asked at every entry with an alliance, changed or not, and after any ChangeGuild(0)
        // above, which empties the alliance's data.
        if (GuildId != 0)
        {
            Proxy<AllianceProxy>().SendGetRequestHelps();
            Proxy<AllianceProxy>().SendQueryGuildBuildingList();
        }

        TipRemindProxy.SetGeneralSetting();
    }

    public void UpdatePlayerAttribute(MsgGS2CLPlayerAttributeNotice msg)
    {
        // Both kinds of gems count as one sum, compared before and after the whole notice. From
        // 100 + 50 to 80 + 40 is 30 spent; a mere shift between the two is 0, and a gain is
        // negative, so neither is tracked.
        var gemsBefore = Denar + PayDenar;
        foreach (var attribute in msg.Attributes)
            Apply(attribute);

        var spent = gemsBefore - (Denar + PayDenar);
        if (spent < 1)
            return;

        Track(EnumEventTracking.spent_credits, Digits(spent));
        AudioManager.Instance.PlaySound(RS.SpendDenar_SonvelEvent);
    }

    /// <summary>
    /// Does not touch GuildId; ChangeGuild sets it before calling. Without a TroopMgr the
    /// recolouring is skipped.
    /// </summary>
    internal static void FollowAllianceChange(bool hasLeft)
    {
        if (hasLeft)
        {
            Proxy<AllianceProxy>().CleanAll();
            Proxy<AllianceResarchProxy>().Clear();
        }

        Proxy<ChatProxy>().UpdatePlayerContactInfo();
        WorldMapLogicMgr.Instance.TroopMgr?.UpdateFormationColor();
    }

    private static void UpdateCurrency() => FindProxy<CurrencyProxy>()?.UpdateCurrency();

    private void CopyBaseData(MsgGS2CLPlayerBaseNotice msg)
    {
        // Rid and the id that the role records hold as logged in are set together, so that they
        // name the same role.
        SetCrrRoleID(Rid = (long)msg.PlayerId);
        PlayerName = msg.Name;
        Country = (int)msg.CampId;
        GuildId = (long)msg.GuildId;
        Power = (long)msg.Power;
        OpenTime = (long)msg.ServerStartTime;

        Food = (long)msg.Food;
        Wood = (long)msg.Wood;
        Stone = (long)msg.Stone;
        Gold = (long)msg.Gold;
        Denar = (long)msg.Emoney;
        PayDenar = (long)msg.Payemoney;
        if (msg.Currencies.Count >= FullCurrencyCount)
            PersonalGuildPoint = (long)msg.Currencies[GuildPointIndex];

        KillCount = (long)msg.KillCount;
        CollectionCount = (long)msg.CollectionCount;
        HelpCount = (long)msg.HelpCount;
        ResHelpCount = (long)msg.ResHelpCount;
        ScoutCount = (long)msg.ScoutCount;
        ExternTrainCounts = msg.ExternTrainCounts;
        ExternTrainPlies = msg.ExternTrainPlies;
        NoviceGuideStep = (long)msg.NoviceGuideStep;
        NoviceGuideStepEx = (long)msg.NoviceGuideStepEx;
        isPlayerAttrActivityCommand5Reward = msg.ActivityCommand5Reward == 1;
        m_clientLocalDatas = msg.ClientLocalDatas;

        UpdateHeadIconAndFrame(msg.Head);
        // The photos and frames are spread into new lists, so changes to these do not reach the
        // message.
        OwnedHeadIconList = [.. msg.Displayphotos];
        OwnedHeadFrameList = [.. msg.DisplayPhotoFrame];
    }

    /// <summary>
    /// Every value is a new total, not a difference. Types without a case are ignored, and the
    /// plain counts are stored without a notice.
    /// </summary>
    private void Apply(PlayerAttribute attribute)
    {
        var value = (long)attribute.Value;
        switch ((PlayerAttributeType)attribute.Type)
        {
            case KPlayerAttrCurrency:
                SetCurrency((CurrencyType)attribute.SubType, value);
                UpdateCurrency();
                break;
            case KPlayerAttrPower:
                Power = value;
                Notify(CmdConstant.UpdatePlayerPower);
                break;
            case KPlayerAttrAp:
                // The regrown points are counted from the old ActionPower, before it is replaced.
                // With 50 stored, 5 regrown and 40 arriving, listeners get 55 as the former
                // amount; with 60 arriving they get 50.
                ChangeActionPower(value, CountRegrownActionPower());
                break;
            case KPlayerAttrGuild:
                ChangeGuild(value);
                break;
            case KPlayerAttrExternTrainCounts:
                ExternTrainCounts = value;
                Notify(CmdConstant.AddTroopsCapacityChange);
                break;
            case KPlayerAttrExternTrainPlies:
                ExternTrainPlies = value;
                Notify(CmdConstant.AddTroopsCapacityChange);
                break;
            case KPlayerAttrActivityCommand5Reward:
                isPlayerAttrActivityCommand5Reward = value == 1;
                break;
            case KPlayerAttrKillCount:
                KillCount = value;
                break;
            case KPlayerAttrCollectionCount:
                CollectionCount = value;
                break;
            case KPlayerAttrHelpCount:
                HelpCount = value;
                break;
            case KPlayerAttrResHelpCount:
                ResHelpCount = value;
                break;
            case KPlayerAttrScoutCount:
                ScoutCount = value;
                break;
        }
    }

    private void SetCurrency(CurrencyType type, long value)
    {
        switch (type)
        {
            case CurrencyType.KCurrencyTypeEmoney:
                Denar = value;
                break;
            case CurrencyType.KCurrencyTypeGold:
                Gold = value;
                break;
            case CurrencyType.KCurrencyTypeFood:
                Food = value;
                break;
            case CurrencyType.KCurrencyTypeWood:
                Wood = value;
                break;
            case CurrencyType.KCurrencyTypeStone:
                Stone = value;
                break;
            case CurrencyType.KCurrencyTypeVip:
                // Goes through UpdateVipPoint rather than a plain assignment, because the level
                // has to follow the points.
                UpdateVipPoint(value);
                break;
            case CurrencyType.KCurrencyTypePersonalPoint:
                PersonalGuildPoint = value;
                break;
            case CurrencyType.KCurrencyTypeFeeEmoney:
                PayDenar = value;
                break;
        }
    }

    /// <summary>
    /// 0 means that the player has left. The id is not compared with the old one, so the same id
    /// again is announced again. GuildId changes first, so that whoever is told already reads the
    /// new one.
    /// </summary>
    private void ChangeGuild(long guildId)
    {
        GuildId = guildId;
        FollowAllianceChange(hasLeft: guildId == 0);
        Notify(guildId != 0 ? CmdConstant.AllianceJoinUpdate : CmdConstant.AllianceEixt, Rid);
        if (guildId == 0)
            Notify(CmdConstant.AllianceEixtEx);
        Notify(CmdConstant.MapUpdateGuildAddName);
    }
}
