/*
 * Holds the presets in two forms: m_presets by id, which Store sends to the server as a whole, and
 * m_groups by type, which the views read. Init fills both from the server's text, once until Clear
 * is called. Add keeps the two in step when a preset comes in, but removal takes two calls:
 * DeleteSave for the first and DeletSaveType for the second. InsertSave, if asked to, and
 * UpdateSave also write the copy in PresetMirror. Views learn of changes through Notify.
 */
using System.Text.Json;
using Protomsg;

namespace Client;

/// <summary>The player's march presets, which the server keeps as one text, and two choices of the march window.</summary>
public sealed class TroopSave
{
    public const int SaveNum = 15;

    private const int DefaultSortType = 5;
    private const double FirstGroupDelay = 0.2;

    private readonly OrderedDictionary<int, SaveData> m_presets = [];
    /// <summary>
    /// Each list is in order of id. A list stays when its last preset is removed, so an emptied
    /// group differs from one that never existed: GetNextTroopSaveNumType looks on in the other
    /// groups for the first and gives null for the second.
    /// </summary>
    private readonly OrderedDictionary<TroopSaveNumType, List<SaveData>> m_groups = [];
    private TroopSaveType m_troopSaveType;
    private bool m_curIsDelete;
    private bool m_isInit;
    private Timer? m_firstGroupTimer;

    /// <summary>
    /// Ids 1 to 5 are blue, and so is any id outside 6 to 15.
    /// </summary>
    public static TroopSaveNumType GetTroopSaveNumType(int id) => id switch
    {
        >= 6 and <= 10 => TroopSaveNumType.Yellow,
        >= 11 and <= SaveNum => TroopSaveNumType.Red,
        _ => TroopSaveNumType.Blue,
    };

    /// <summary>Loads the presets, once. A broken text counts as none and stays with the server until the player stores a preset.</summary>
    public void Init()
    {
        if (m_isInit)
            return;

        // Set before the text is read, so an empty or broken text also counts as loaded and
        // InsertSave may store from then on.
        m_isInit = true;
        var text = Proxy<PlayerProxy>().GetClientLocalData(ClientLocalDataType.Troop);
        if (text == "")
            return;

        foreach (var preset in Parse(text))
            Add(preset);
        // Drops any selection that came in with the text.
        Select(null);
        AnnounceGroup(TroopSaveNumType.Blue);
        Notify(CmdConstant.OnRefreshTroopSave);
    }

    /// <summary>Forgets the presets; the server's text stays.</summary>
    public void Clear()
    {
        m_presets.Clear();
        m_groups.Clear();
        // Lets the next Init read the server's text again.
        m_isInit = false;
        m_firstGroupTimer?.Cancel();
        Notify(CmdConstant.OnRefreshTroopSave);
    }

    public SaveData? GetData(int id) => m_presets.GetValueOrDefault(id);

    public int GetDataCount() => m_presets.Count;

    /// <summary>How many groups hold a preset.</summary>
    public int GetDataTypeCount() => m_groups.Values.Count(group => group.Count > 0);

    /// <summary>Adds a preset and selects it. False if the server does not keep it.</summary>
    public bool InsertSave(int id, TroopSaveNumType type, int heroId, int viceId, IReadOnlyDictionary<int, int> solds, bool isSerialization)
    {
        // Takes over the current delete mode, so that a preset added while it is on behaves like
        // the others.
        var preset = new SaveData { id = id, type = type, isShow = true, isDelete = m_curIsDelete };
        Fill(preset, heroId, viceId, solds);
        Add(preset);
        Select(id);
        Notify(CmdConstant.OnRefreshTroopSave);
        if (isSerialization)
        {
            AnnounceGroup(type);
            PresetMirror.Write(preset);
        }
        else
        {
            // Inserts that are not serialised may come in a row, so only the first starts the
            // timer; later ones find the field set. The short delay lets them all arrive before a
            // group is announced.
            m_firstGroupTimer ??= Timer.Start(FirstGroupDelay, () => AnnounceFirstGroup(type));
        }

        // Until Init has run the set may be incomplete, so it is not sent and cannot replace the
        // presets that the server holds.
        return m_isInit && Store();
    }

    /// <summary>False if there is no such preset or the server does not keep it.</summary>
    public bool UpdateSave(int id, int heroId, int viceId, IReadOnlyDictionary<int, int> solds)
    {
        if (GetData(id) is not { } preset)
            return false;

        // Fill keeps the old path if it finds no hero, so without this a preset whose deputy was
        // taken out would still show that deputy's icon.
        preset.iconVicePath = "";
        Fill(preset, heroId, viceId, solds);
        var isStored = Store();
        Notify(CmdConstant.OnRefreshTroopSave);
        PresetMirror.Write(preset);
        return isStored;
    }

    /// <summary>It stays in its group until <see cref="DeletSaveType"/>.</summary>
    public void DeleteSave(int id)
    {
        if (!m_presets.Remove(id))
            return;

        PresetMirror.Delete(id);
        Store();
        Notify(CmdConstant.OnRefreshTroopSave);
    }

    public void DeletSaveType(TroopSaveNumType type, SaveData preset)
    {
        if (GetSaveDataByType(type) is not { } group)
            return;

        group.Remove(preset);
        AnnounceGroup(type);
        Notify(CmdConstant.OnAutoRefreshSaveIndexView, type);
    }

    /// <summary>Drops the special soldiers of other civilisations from a preset; true if it had any.</summary>
    public bool CheckFeatureArmys(int id)
    {
        if (GetData(id) is not { } preset)
            return false;

        var kept = preset.solds.FindAll(kind => !Proxy<SoldierProxy>().IsDelSpecialArmy(kind.id));
        if (kept.Count == preset.solds.Count)
            return false;

        // Going through UpdateSave brings the total, the server's text, the mirror and the views
        // up to date as well. The ids are distinct and the counts fit an int, because they come
        // from Fill or have passed IsSound.
        UpdateSave(id, preset.heroId, preset.viceId, kept.ToDictionary(kind => kind.id, kind => (int)kind.num));
        return true;
    }

    public void SetSelect(TroopSaveNumType type, int id)
    {
        Select(id);
        AnnounceGroup(type);
    }

    public void RestSave() => Select(null);

    /// <summary>Switches the mode in which a tap deletes a preset.</summary>
    public void UpdateAllSave(bool isDelete)
    {
        m_curIsDelete = isDelete;
        foreach (var preset in m_presets.Values)
            preset.isDelete = isDelete;
        Notify(CmdConstant.OnRefreshTroopSave);
    }

    public bool GetIsDelete() => m_curIsDelete;

    public void SetSaveType(TroopSaveType type) => m_troopSaveType = type;

    public TroopSaveType GetSaveType() => m_troopSaveType;

    /// <summary>By id.</summary>
    public List<SaveData>? GetSaveDataByType(TroopSaveNumType type) => m_groups.GetValueOrDefault(type);

    /// <summary>
    /// A group that does not exist gives null, but an index outside an existing group throws, so
    /// callers stay below GetLsSaveCount.
    /// </summary>
    public SaveData? GetLsSave(TroopSaveNumType type, int index) => GetSaveDataByType(type)?[index];

    public int GetLsSaveCount(TroopSaveNumType type) => GetSaveDataByType(type)?.Count ?? 0;

    public bool IsContainsData(TroopSaveNumType type) => GetLsSaveCount(type) > 0;

    /// <summary>The first preset of a group; once that has been emptied, the first of any.</summary>
    public SaveData? GetNextTroopSaveNumType(TroopSaveNumType type) =>
        GetSaveDataByType(type) is { } group ? group.Concat(m_groups.Values.SelectMany(other => other)).FirstOrDefault() : null;

    /// <summary>The order in which the march window lists heroes.</summary>
    public void SetSerializationSelectSortType(int type) => Preferences.SetInt(Key("SelectSortType"), type);

    /// <summary>
    /// A stored 0 counts as no choice and gives the default of 5.
    /// </summary>
    public int GetSerializationSelectSortType() => Preferences.GetInt(Key("SelectSortType")) is not 0 and var type ? type : DefaultSortType;

    /// <summary>1 if marches stay where they have fought.</summary>
    public void SetSituStationType(int type) => Preferences.SetInt(Key("SituStation"), type);

    public int GetSituStationType() => Preferences.GetInt(Key("SituStation"));

    private static string Key(string name) => $"{Proxy<PlayerProxy>().StoredName}_{name}";

    private static IEnumerable<SaveData> Parse(string? text)
    {
        try
        {
            // Null entries and unsound presets are dropped one by one, whereas unreadable JSON
            // loses the whole set. Only the deserialising happens inside the try: the filters are
            // lazy and run in Init's loop.
            return JsonUtil.DeserializeStringToDictionary<int, SaveData?>(text).Values.OfType<SaveData>().Where(IsSound);
        }
        catch (JsonException error)
        {
            Log.Warning($"The march presets cannot be read: {error.Message}");
            return [];
        }
    }

    /// <summary>
    /// Keeps out what CheckFeatureArmys could not convert: a missing list, a null entry, a count
    /// below 0 or too large for an int, or the same soldier id twice. One such entry drops the
    /// whole preset; an empty list passes.
    /// </summary>
    private static bool IsSound(SaveData preset) => preset.solds?.TrueForAll(kind => kind is { num: >= 0 and <= int.MaxValue }) == true
        && preset.solds.DistinctBy(kind => kind.id).Count() == preset.solds.Count;

    private static void Fill(SaveData preset, int heroId, int viceId, IReadOnlyDictionary<int, int> solds)
    {
        (preset.heroId, preset.viceId) = (heroId, viceId);
        // If the hero is not found, the path already in the preset stays.
        preset.iconPath = Proxy<HeroProxy>().GetHeroByID(heroId)?.config.heroIcon ?? preset.iconPath;
        preset.iconVicePath = Proxy<HeroProxy>().GetHeroByID(viceId)?.config.heroIcon ?? preset.iconVicePath;
        preset.solds = [.. solds.Select(kind => new SaveSoldiersData { id = kind.Key, num = kind.Value })];
        preset.soldierNum = preset.solds.Sum(kind => kind.num);
    }

    private static void AnnounceGroup(TroopSaveNumType type)
    {
        if (type == TroopSaveNumType.Blue)
            Notify(CmdConstant.OnRefreshSaveIndexViewBule);
        else if (type == TroopSaveNumType.Yellow)
            Notify(CmdConstant.OnRefreshSaveIndexViewYellow);
        else if (type == TroopSaveNumType.Red)
            Notify(CmdConstant.OnRefreshSaveIndexViewRed);
        Notify(CmdConstant.OnRefreshSaveNumView);
    }

    private void AnnounceFirstGroup(TroopSaveNumType type)
    {
        // The group may have been emptied during the delay, so the first preset still there
        // decides which group is announced.
        if (GetNextTroopSaveNumType(type) is { } first)
            AnnounceGroup(first.type);
    }

    private void Add(SaveData preset)
    {
        // The replaced preset leaves the group of its own type, which need not be that of the new
        // one; otherwise the id would be listed twice.
        if (GetData(preset.id) is { } replaced)
            GetSaveDataByType(replaced.type)?.Remove(replaced);
        m_presets[preset.id] = preset;
        m_groups.TryAdd(preset.type, []);
        var group = m_groups[preset.type];
        // Inserts after the last smaller id, which keeps the group sorted: 4 goes into 1, 3, 5 at
        // index 2. If no id is smaller, the search gives -1 and the preset goes to the front.
        group.Insert(group.FindLastIndex(other => other.id < preset.id) + 1, preset);
    }

    private void Select(int? id)
    {
        // Selects at most one preset, as ids are unique here. Null equals no id, so it clears the
        // selection.
        foreach (var preset in m_presets.Values)
            preset.isSelect = preset.id == id;
    }

    private bool Store()
    {
        var player = Proxy<PlayerProxy>();
        player.SetClientLocalData(ClientLocalDataType.Troop, JsonUtil.SerializeDictionaryToJsonString(m_presets.ToDictionary()));
        // Success is judged by reading the value back: null means that it was not kept.
        return player.GetClientLocalData(ClientLocalDataType.Troop) != null;
    }
}
