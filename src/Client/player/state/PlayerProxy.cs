using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>
/// The player's own live state, for one login. Classes of their own keep it: purse, profile, city, soldiers and so on. Setters tell
/// nobody; the operations that apply notices do.
/// </summary>
public sealed partial class PlayerProxy : GameProxy
{
    public const string ProxyNAME = nameof(PlayerProxy);

    private const long key = 0x15A3C7;
    private const long Key1 = 1_000_000_000;

    private readonly EntryWait m_entry;
    private readonly OwnProfile m_profile = new();
    private readonly Purse m_purse = new();
    private readonly PlayerCounts m_counts = new();
    private readonly ActionPoints m_actionPoints = new();
    private readonly VipState m_vip = new();
    private readonly HomeCity m_city;
    private readonly Garrison m_garrison = new();
    private readonly SoldierStocks m_soldiers = new();
    private readonly BuilderWorks m_builders = new();
    private readonly BarracksWorks m_barracks = new();
    private readonly ResearchState m_research = new();
    private readonly ActivityTimes m_events = new();
    private readonly PushSettings m_push = new();
    private readonly List<MileStonePlayerRewardInfo> m_monumentInfos = [];
    private IList<string>? m_clientLocalDatas;

    public PlayerProxy() => (m_entry, m_city) = (new EntryWait(Steps), new HomeCity(this));

    public static bool LoginInitIsFinish => HasCome(LoginStep.Consent);

    public static bool IsFogSystemInited => HasCome(LoginStep.Fog);

    public static bool IsCastlePosInitFinish => HasCome(LoginStep.CastlePlace);

    public static bool IsCityInfoInitFinish => HasCome(LoginStep.City);

    /// <summary>The city has been built once in this login; a reconnect does not undo that.</summary>
    public static bool LoadCityFinished => HasCome(LoginStep.Arrival);

    public static bool IsAllDataInitFinish => HasCome(LoginSteps.BeforeCity);

    public LoginSteps Steps { get; } = new();

    public long Rid { get; set; }

    /// <summary>Names what this installation keeps for the role, who has a namesake of the same number on every other server.</summary>
    public string StoredName => $"{Rid}{FindProxy<NetProxy>()?.StoredSuffix}";

    public long KingdomId { get; set; }

    /// <summary>When the server was first started, in server seconds.</summary>
    public long OpenTime { get; set; }

    /// <summary>0 without an alliance.</summary>
    public long GuildId { get; set; }

    public long MyCityEntityId { get; set; }

    /// <summary>The highest level of barbarians that the player has beaten.</summary>
    public long BarbarianLevel { get; set; }

    /// <summary>A bit for each finished stage of the guide; <see cref="NoviceGuideStepEx"/> continues it.</summary>
    public long NoviceGuideStep { get; set; }

    public long NoviceGuideStepEx { get; set; }

    public TessivAssignedAgreements? AssignedAgreements { get; set; }

    public ConfigDefine ConfigDefine => Data.Config;

    public List<StatusInfo> CityBuff => Proxy<CityBuffProxy>().lst_CityBuffs;

    /// <summary>
    /// The role's record, from which the expedition and the smithy read. No server sends one. What is written into the empty one that stands
    /// in for it is lost.
    /// </summary>
    public RoleInfoEntity CurrentRoleInfo => RoleInfos.GetValueOrDefault(Rid) ?? new RoleInfoEntity();

    internal Dictionary<long, RoleInfoEntity> RoleInfos { get; } = [];

    public override void OnRegister() => Log.Info(" PlayerProxy register");

    public override void OnRemove()
    {
        Log.Info(" PlayerProxy remove");
        m_entry.Stop();
    }

    /// <summary>The game server has let the player in; the role's data follows.</summary>
    public void SaveRoleLoginRes(MsgGS2CLEnterGameReply reply) => m_entry.Begin(reply);

    /// <summary>A reconnect begins: the next role information counts as the first, and the world and the city are awaited again.</summary>
    public void ForgetLoginData()
    {
        m_entry.Stop();
        m_city.BeginSession();
        Steps.Forget(~(LoginStep.Consent | LoginStep.Arrival));
    }

    /// <summary>All that the server knows of the player, at every entry.</summary>
    public void UpdatePlayerBaseInfo(MsgGS2CLPlayerBaseNotice msg)
    {
        // An alliance that was left or joined while the link was down is not told of in any other way.
        if (GuildId != 0 && GuildId != (long)msg.GuildId)
            ChangeGuild(0);
        var hasJoined = Rid != 0 && GuildId == 0 && msg.GuildId != 0;

        // The wounded come as changes, so those of before a reconnect would stay.
        m_soldiers.Wounded.Clear();
        (Rid, GuildId, OpenTime) = ((long)msg.PlayerId, (long)msg.GuildId, (long)msg.ServerStartTime);
        FormerNames.TakeOver(this, Proxy<NetProxy>());
        (NoviceGuideStep, NoviceGuideStepEx) = ((long)msg.NoviceGuideStep, (long)msg.NoviceGuideStepEx);
        m_clientLocalDatas = msg.ClientLocalDatas;
        m_profile.Take(msg);
        m_counts.Take(msg);
        m_purse.Take(msg);
        m_vip.SetPoints((long)msg.VipPoint);
        Notify(CmdConstant.AddTroopsCapacityChange);
        m_profile.Identify(Rid, Country);
        if (Country == 0)
            Log.Error("下发文明类型为0!");

        FindProxy<CurrencyProxy>()?.UpdateCurrency();
        Notify(CmdConstant.LoginProgress, this);
        Notify(CmdConstant.UpdatePlayerCountry, Country);
        if (hasJoined)
            ChangeGuild(GuildId);
        if (GuildId != 0)
        {
            Proxy<AllianceProxy>().SendGetRequestHelps();
            Proxy<AllianceProxy>().SendQueryGuildBuildingList();
        }

        PersonalSettings.SetDefaults();
    }

    /// <summary>What has changed since.</summary>
    public void UpdatePlayerAttribute(MsgGS2CLPlayerAttributeNotice msg)
    {
        var gemsBefore = m_purse.Gems;
        foreach (var attribute in msg.Attributes)
            Apply((PlayerAttributeType)attribute.Type, (CurrencyType)attribute.SubType, (long)attribute.Value);

        var spent = gemsBefore - m_purse.Gems;
        if (spent < 1)
            return;

        Notify(CmdConstant.EventTracking,
            new EventTrackingData(EnumEventTracking.spent_credits, spent.ToString(CultureInfo.InvariantCulture)));
        AudioManager.Instance.PlaySound(RS.SpendDenar_SonvelEvent);
    }

    public string? GetClientLocalData(ClientLocalDataType type) => m_clientLocalDatas?.ElementAtOrDefault((int)type);

    /// <summary>Has the server keep a text for the client. A slot that the server has not given is ignored.</summary>
    public void SetClientLocalData(ClientLocalDataType type, string value)
    {
        if (m_clientLocalDatas == null || GetClientLocalData(type) == null)
            return;

        m_clientLocalDatas[(int)type] = value;
        Send(new MsgCL2GSUpdateClientLocalDataRequest { Type = type, Data = value });
    }

    public void UpdateMonumentInfos(IEnumerable<MileStonePlayerRewardInfo> list)
    {
        m_monumentInfos.Clear();
        m_monumentInfos.AddRange(list);
    }

    /// <summary>The number of the kingdom, as positions name it.</summary>
    public long GetGameNode() => TessivSDK.shareInstance().getServerID();

    /// <summary>The id that profiles show for a role; 0 stands for the player's own.</summary>
    public long GetEncryptId(long id) => ((id != 0 ? id : Rid) ^ key) + Key1;

    public long GetDecodeId(long id) => (id - Key1) ^ key;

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

    /// <inheritdoc cref="OwnProfile.Identify"/>
    internal void Identify(long rid, int civilisation) => m_profile.Identify(rid, civilisation);

    private static bool HasCome(LoginStep steps) => FindProxy<PlayerProxy>()?.Steps.Has(steps) == true;

    private void Apply(PlayerAttributeType type, CurrencyType currency, long value)
    {
        switch (type)
        {
            case PlayerAttributeType.KPlayerAttrCurrency:
                if (currency == CurrencyType.KCurrencyTypeVip)
                    m_vip.SetPoints(value);
                m_purse.Set(currency, value);
                FindProxy<CurrencyProxy>()?.UpdateCurrency();
                break;
            case PlayerAttributeType.KPlayerAttrAp:
                m_actionPoints.Take(value);
                break;
            case PlayerAttributeType.KPlayerAttrGuild:
                ChangeGuild(value);
                break;
            default:
                m_counts.Set(type, value);
                break;
        }
    }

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
