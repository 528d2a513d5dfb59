/*
 * Holds the kinds offered in the search, the limits of their levels and the player's last choices.
 * Init fills the choices and the resource limit from config, while SetValue works out the
 * barbarian limit and must run before MaxBarbarianLevel is relied on. Levels are read from
 * preferences at first use and written back on every set, under keys that begin with the player's
 * stored name.
 */
namespace Client;

/// <summary>What the search offers, and what the player chose in it last.</summary>
public sealed class SearchProxy : GameProxy
{
    public int MaxBarbarianLevel = 25;

    /// <summary>The highest level of a resource point.</summary>
    public int MaxCurrLevel = 6;
    /// <summary>
    /// Starts as Barbarian, the enum's zero, and is kept in memory only.
    /// </summary>
    public SearchType searchType;

    private const int BarbariansName = 500200, FirstResourceName = 500000, FirstDescription = 500302;

    private readonly Dictionary<int, SearchData> m_choices = [];
    private int? m_resourceLevel, m_barbarianLevel;
    private bool? m_searchOccupied;

    /// <summary>The level that is chosen for all kinds of resource.</summary>
    public int currCurrLevel
    {
        get => m_resourceLevel ??= Preferences.GetInt(Key(nameof(currCurrLevel)), 1);
        set => m_resourceLevel = Store(nameof(currCurrLevel), value);
    }

    public int currBarbarianLevel
    {
        get => m_barbarianLevel ??= Preferences.GetInt(Key(nameof(currBarbarianLevel)), 1);
        set => m_barbarianLevel = Store(nameof(currBarbarianLevel), value);
    }

    /// <summary>Whether points that somebody holds are found too. Only <see cref="SaveSearchOccupied"/> keeps it for good.</summary>
    public bool SearchOccupied
    {
        get => m_searchOccupied ??= Preferences.GetInt(Key(nameof(SearchOccupied))) == 1;
        set => m_searchOccupied = value;
    }

    public override void OnRegister()
    {
        Log.Info(" SearchProxy register");
        Init();
    }

    public override void Init()
    {
        var config = Data.Config;
        // The order has to follow SearchType, since the index becomes the id: Gold is 4 and gets
        // name 500003 and description 500306.
        string[] icons =
            [config.searchMonsterIcon, config.searchFoodIcon, config.searchWoodIcon, config.searchStoneIcon, config.searchGoldIcon];
        for (var id = 0; id < icons.Length; id++)
        {
            var name = Text(id == 0 ? BarbariansName : FirstResourceName + id - 1);
            m_choices[id] = new SearchData(id, name, icons[id], Text(FirstDescription + id));
        }

        MaxCurrLevel = config.resourceGatherPointLevelMax;
    }

    public override void OnRemove()
    {
        Log.Info(" SearchProxy remove");
        m_choices.Clear();
    }

    /// <summary>Works out the highest barbarians that appear in the city's province on this day of the kingdom.</summary>
    public void SetValue()
    {
        var (clock, city) = (ServerTimeModule.Instance, Proxy<CityBuildingProxy>().RolePos);
        var opened = clock.ConvertToUTCTime(Proxy<PlayerProxy>().OpenTime);
        var day = Math.Max(1, ClientUtils.TimeSpanDays(opened, clock.ConvertToUTCTime(ServerNow)));
        var zone = TerrainManager.Instance?.GetMapZone(city.X, city.Y);
        var rows = Data.All<RefreshBarbarianDefine>().Where(row => row.kingdom_refresh_id == zone).ToList();
        // Rows must stand in ascending order of parameter: with 1, 5 and 10, day 7 falls between 5
        // and 10 and takes the row of 5. From day 10 on no pair fits, and the last row is used.
        var today = rows.Zip(rows.Skip(1)).FirstOrDefault(pair => pair.First.parameter <= day && day < pair.Second.parameter).First;
        // The last weight entry is taken as the highest, and its level is the part before the
        // asterisk, so an entry 12*300 gives 12. Without a row, or if the number does not parse,
        // the former limit stays.
        if ((today ?? rows.LastOrDefault())?.weight is [.., var highest] && int.TryParse(highest.Split('*')[0], out var level))
            MaxBarbarianLevel = level;
    }

    public SearchData? GetSearchData(int id) => m_choices.GetValueOrDefault(id);

    public SearchData? GetSearchData(SearchType type) => GetSearchData((int)type);

    /// <summary>
    /// Empty for a kind that has no choice, such as None.
    /// </summary>
    public string GetNameByType(SearchType type) => GetSearchData(type)?.name ?? "";

    public void SaveSearchOccupied(bool enable) => SearchOccupied = Store(nameof(SearchOccupied), enable ? 1 : 0) == 1;

    private static string Key(string name) => $"{Proxy<PlayerProxy>().StoredName}{name}";

    private static int Store(string name, int value)
    {
        Preferences.SetInt(Key(name), value);
        return value;
    }
}
