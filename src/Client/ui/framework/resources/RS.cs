using Protomsg;

namespace Client;

/// <summary>The names, colours and numbers that many features share.</summary>
public static partial class RS
{
    // Keys of the preference store. The last is a prefix, to which an id is appended.
    public const string BGMVolume = "BGMVolume";
    public const string SfxVolume = "SfxVolume";
    public const string StoredKey_HasShownChargePop = "hasShownChargePop";

    public static readonly int VipStoreMinimumOpenLv = 2;
    public static readonly int StagingShowDxf = 500;
    public static readonly int[] AllianceTerrtriyHeadTitle = [732002, 732092, 732004, 732037];
    public static readonly int[] AllianceTerrtriyTagTitle = [732068, 732069, 732003, 732070];
    public static readonly int[] GuildResPointIDs = [4, 5, 6, 7];
    public static readonly CurrencyType[] GuildCurrencyIDs =
        [CurrencyType.KCurrencyTypeFood, CurrencyType.KCurrencyTypeWood, CurrencyType.KCurrencyTypeStone, CurrencyType.KCurrencyTypeGold];

    /// <summary>Takes one of <see cref="Road_Style"/>.</summary>
    public static readonly string Road_SharedPath = "build_road[{0}]";

    public static readonly string[] Road_Style = [.. Enumerable.Range(1, 16).Select(number => $"_{number}")];
    public static readonly string[] TransportNameIndex = ["A", "B", "C", "D", "E"];
    public static readonly string CurCurrencyDisplay = "$";

    public static string NoticeBoardUrl => GameSettings.Current.NoticeBoardUrl;
}
