using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>The player's own live state, for one login. Its setters tell nobody; the operations that apply notices do.</summary>
public sealed partial class PlayerProxy : GameProxy
{
    public const string ProxyNAME = nameof(PlayerProxy);

    private const long key = 0x15A3C7;
    private const long Key1 = 1_000_000_000;

    private IList<string>? m_clientLocalDatas;

    public long Rid { get; set; }

    public long KingdomId { get; set; }

    /// <summary>When the server was first started, in server seconds.</summary>
    public long OpenTime { get; set; }

    public long Food { get; set; }

    public long Wood { get; set; }

    public long Stone { get; set; }

    public long Gold { get; set; }

    /// <summary>Free gems.</summary>
    public long Denar { get; set; }

    /// <summary>Paid gems.</summary>
    public long PayDenar { get; set; }

    public long PersonalGuildPoint { get; set; }

    public long Power { get; set; }

    /// <summary>0 without an alliance.</summary>
    public long GuildId { get; set; }

    public long HelpCount { get; set; }

    public long ResHelpCount { get; set; }

    public long ScoutCount { get; set; }

    public long CollectionCount { get; set; }

    public long KillCount { get; set; }

    /// <summary>Extra troops in each of the next <see cref="ExternTrainPlies"/> trainings.</summary>
    public long ExternTrainCounts { get; set; }

    public long ExternTrainPlies { get; set; }

    public bool isPlayerAttrActivityCommand5Reward { get; set; }

    /// <summary>The highest level of barbarians that the player has beaten.</summary>
    public long BarbarianLevel { get; set; }

    /// <summary>A bit for each finished stage of the guide; <see cref="NoviceGuideStepEx"/> continues it.</summary>
    public long NoviceGuideStep { get; set; }

    public long NoviceGuideStepEx { get; set; }

    public TessivAssignedAgreements? AssignedAgreements { get; set; }

    public ConfigDefine ConfigDefine => Data.Config;

    public List<StatusInfo> CityBuff => Proxy<CityBuffProxy>().lst_CityBuffs;

    public override void OnRegister()
    {
        CoreUtils.logService.Info(" PlayerProxy register");
        ClearLoadingFlags();
    }

    public override void OnRemove()
    {
        CoreUtils.logService.Info(" PlayerProxy remove");
        ClearLoadingFlags();
        m_checkCacheTimer?.Cancel();
    }

    /// <summary>The number of the kingdom, as positions name it.</summary>
    public long GetGameNode() => TessivSDK.shareInstance().getServerID();

    public long GetResNumByType(int type) => (CurrencyType)type switch
    {
        CurrencyType.KCurrencyTypeEmoney => Denar + PayDenar,
        CurrencyType.KCurrencyTypeGold => Gold,
        CurrencyType.KCurrencyTypeFood => Food,
        CurrencyType.KCurrencyTypeWood => Wood,
        CurrencyType.KCurrencyTypeStone => Stone,
        _ => 0,
    };

    /// <param name="type">0 for all gems, 1 for the free ones, 2 for the paid ones.</param>
    public long GetAllGemNum(int type) => type switch
    {
        0 => Denar + PayDenar,
        1 => Denar,
        2 => PayDenar,
        _ => 0,
    };

    public string? GetClientLocalData(ClientLocalDataType type) => m_clientLocalDatas?.ElementAtOrDefault((int)type);

    /// <summary>Has the server keep a text for the client. A slot that the server has not given is ignored.</summary>
    public void SetClientLocalData(ClientLocalDataType type, string value)
    {
        if (m_clientLocalDatas == null || GetClientLocalData(type) == null)
            return;

        m_clientLocalDatas[(int)type] = value;
        Send(new MsgCL2GSUpdateClientLocalDataRequest { Type = type, Data = value });
    }

    /// <summary>The id that profiles show for a role; 0 stands for the player's own.</summary>
    public long GetEncryptId(long id) => ((id != 0 ? id : Rid) ^ key) + Key1;

    public long GetDecodeId(long id) => (id - Key1) ^ key;

    public void SendQueryPlayerLordInfo(long rid) => Send(new MsgCL2GSQueryPlayerLordInfoRequest { PlayerId = (ulong)rid });

    public void SendQueryPlayerByName(string name) => Send(new MsgCL2GSQueryPlayerByNameRequest { Name = name });

    private static int? ParseInt(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    private static string Digits(long number) => number.ToString(CultureInfo.InvariantCulture);

    private static void Track(EnumEventTracking kind, string value = "") =>
        Notify(CmdConstant.EventTracking, new EventTrackingData(kind, value));
}
