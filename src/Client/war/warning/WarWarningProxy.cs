/*
 * Keeps the warnings about marches, scouts and caravans, in one list per target. InitWarWarning
 * replaces them all, UpdateWarWarning adds or renews those of one target, and RemoveWarWarning
 * takes some away. Incoming alarms pass through the two Apply methods, which parse the content,
 * find or create the warning and fill it in. Changes made by the server or the player are
 * announced with WarWarningInfoChanged, after the state is complete, because listeners read the
 * lists again at once. LastPlayerOpen has to point to a warning that is in the lists and not
 * ignored, or be null.
 */
using Google.Protobuf;
using Protomsg;
using static Protomsg.MapAlarmType;

namespace Client;

/// <summary>What is on its way to the player's city and troops. Ignoring a warning is known to this client alone.</summary>
public sealed class WarWarningProxy : GameProxy
{
    public const string ProxyNAME = nameof(WarWarningProxy);

    /// <summary>By target.</summary>
    private readonly OrderedDictionary<long, List<WarWarningData>> m_warWarningList = [];

    /// <summary>
    /// Clear does not reset it, so a number that a window still remembers from before a reload
    /// cannot match a new warning.
    /// </summary>
    private int m_nextIndex;

    /// <summary>The warning that the player has last stopped ignoring, which the main screen prefers until a new one comes.</summary>
    public WarWarningData? LastPlayerOpen { get; set; }

    /// <summary>Somebody is on his way to attack or to scout, whether the player ignores him or not.</summary>
    public bool IsEnemyComing => Warnings.Any(static warning => IsHostile(warning.WarningType));

    /// <summary>
    /// Evaluated anew at each use, straight from the live lists. Copy it before adding or removing
    /// warnings in a loop over it.
    /// </summary>
    private IEnumerable<WarWarningData> Warnings => m_warWarningList.Values.SelectMany(warnings => warnings);

    public static bool IsHostile(WarWarningType type) => type is WarWarningType.Scout or WarWarningType.War;

    /// <summary>
    /// Scouts and caravans have no army data and count 0.
    /// </summary>
    public static long GetSoldierCount(WarWarningData warning) => warning.WarData?.SoldierData.Sum(troop => troop.Count) ?? 0;

    public static string GetWarningSkinName(WarWarningType type, bool isRally) => type switch
    {
        WarWarningType.Scout => "ui_mainmenu[btn_mmu_1020_4]",
        WarWarningType.War => isRally ? "ui_mainmenu[btn_mmu_1020_5]" : "ui_mainmenu[btn_mmu_1020_3]",
        WarWarningType.Reinforce => "ui_mainmenu[btn_mmu_1020_2]",
        WarWarningType.Transport => "ui_mainmenu[btn_mmu_1020_1]",
        _ => "",
    };

    /// <summary>
    /// White stands in both for a type without a colour and for a ColorHelper that does not exist
    /// yet.
    /// </summary>
    public static Color GetWarningEffectColor(WarWarningType type) => type switch
    {
        WarWarningType.Scout or WarWarningType.War => ColorHelper.Instance?.GetColor(ColorEnumType.WarWarningRed),
        WarWarningType.Reinforce => ColorHelper.Instance?.GetColor(ColorEnumType.WarWarningBlue),
        WarWarningType.Transport => ColorHelper.Instance?.GetColor(ColorEnumType.WarWarningGreen),
        _ => null,
    } ?? Color.White;

    public override void OnRemove() => Clear();

    /// <summary>A new list, target by target.</summary>
    public List<WarWarningData> GetWarWarningInfoList() => [.. Warnings];

    /// <summary>
    /// The highest number is the newest warning; null if there are none.
    /// </summary>
    public WarWarningData? GetLastWarning() => Warnings.MaxBy(warning => warning.Index);

    public WarWarningData? GetLastNotIgnoreWarning() => Warnings.Where(warning => !warning.IsShied).MaxBy(warning => warning.Index);

    public void InitWarWarning(IEnumerable<MapAlarmDatas> targets)
    {
        // Everything is built anew, so ignored warnings are heeded again and get new numbers.
        Clear();
        foreach (var target in targets)
            Apply(target, mayMerge: false);
        Notify(CmdConstant.WarWarningInfoChanged);
    }

    /// <summary>An alarm about a known source renews its warning, which keeps its number and stays ignored.</summary>
    public void UpdateWarWarning(MapAlarmDatas? target)
    {
        if (target == null)
            return;

        Apply(target, mayMerge: true);
        Notify(CmdConstant.WarWarningInfoChanged);
    }

    /// <summary>
    /// Scouts are matched by player id and the others by entity id, because the two kinds of number
    /// may coincide: a 7 among the scout players removes the scout of player 7, but not an army
    /// whose entity is 7. A warning without a source id is not matched and stays until Clear.
    /// </summary>
    public void RemoveWarWarning(long targetEntityId, IEnumerable<long> sourceEntityIds, IEnumerable<long> scoutPlayerIds)
    {
        if (!m_warWarningList.TryGetValue(targetEntityId, out var warnings))
            return;

        warnings.RemoveAll(warning =>
            warning.SourceId is { } source
                && (warning.WarningType == WarWarningType.Scout ? scoutPlayerIds : sourceEntityIds).Contains(source));
        // The preferred warning may be among those just removed, and must not outlive them.
        if (!Warnings.Contains(LastPlayerOpen))
            LastPlayerOpen = null;
        Notify(CmdConstant.WarWarningInfoChanged);
    }

    /// <summary>Ignores a warning, or stops ignoring it.</summary>
    public void ShieldWarningByIndex(int index)
    {
        if (Warnings.FirstOrDefault(warning => warning.Index == index) is not { } found)
            return;

        // Heeding a warning again makes it the preferred one; ignoring it gives up that preference
        // only if it held it.
        found.IsShied = !found.IsShied;
        if (!found.IsShied)
            LastPlayerOpen = found;
        else if (LastPlayerOpen == found)
            LastPlayerOpen = null;
        Notify(CmdConstant.WarWarningInfoChanged);
    }

    public void ShieldAllWarning()
    {
        LastPlayerOpen = null;
        // ToList is needed here: a lazy query would run again for the count below, find nothing
        // left unignored, and no notice would be sent.
        var heeded = Warnings.Where(warning => !warning.IsShied).ToList();
        heeded.ForEach(warning => warning.IsShied = true);
        if (heeded.Count > 0)
            Notify(CmdConstant.WarWarningInfoChanged);
    }

    /// <summary>Tells nobody.</summary>
    public void Clear()
    {
        m_warWarningList.Clear();
        LastPlayerOpen = null;
    }

    private static WarWarningType AlarmTypeToWarWarningType(MapAlarmType type) => type switch
    {
        KMapAlarmMarchAttack or KMapAlarmGuildMarchAttack => WarWarningType.War,
        KMapAlarmReenforce => WarWarningType.Reinforce,
        KMapAlarmScout => WarWarningType.Scout,
        KMapAlarmTransport => WarWarningType.Transport,
        _ => WarWarningType.None,
    };

    /// <summary>
    /// Chooses the message type by the alarm's type. Malformed bytes make ParseFrom throw, which
    /// the outer Apply catches; an alarm of an unlisted type gives null.
    /// </summary>
    private static IMessage? ConvertBytesToContent(MapAlarmData alarm) => AlarmTypeToWarWarningType(alarm.AlarmType) switch
    {
        WarWarningType.War or WarWarningType.Reinforce => MarchAlarmData.Parser.ParseFrom(alarm.AlarmContent),
        WarWarningType.Scout => ScoutAlarmData.Parser.ParseFrom(alarm.AlarmContent),
        WarWarningType.Transport => TransportAlarmData.Parser.ParseFrom(alarm.AlarmContent),
        _ => null,
    };

    /// <summary>
    /// Must pick the same ids as WarWarningData.SourceId, since merging compares the two.
    /// </summary>
    private static long? GetFromId(IMessage? content) => content switch
    {
        MarchAlarmData march => (long)march.EntityId,
        ScoutAlarmData scout => (long)scout.PlayerId,
        TransportAlarmData transport => (long)transport.EntityId,
        _ => null,
    };

    /// <summary>
    /// The position and speed hold for the moment the alarm is handled, so StartTime is set to the
    /// server's present time along with them. ArrivalTime is left as it was until
    /// CalculateArrivalTime is called.
    /// </summary>
    private static void UpdateWarWarningData(WarWarningData warning, MapAlarmType type, IMessage? content)
    {
        switch (content)
        {
            case MarchAlarmData march:
                warning.WarData = new WarWarningWarData(march, isRally: type == KMapAlarmGuildMarchAttack);
                SetOff(march.Pos, march.Speed);
                break;
            case ScoutAlarmData scout:
                warning.ScoutData = new WarWarningScoutData((long)scout.PlayerId, scout.PlayerName);
                SetOff(scout.Pos, scout.Speed);
                break;
            case TransportAlarmData transport:
                warning.TransportData = new WarWarningTransportData(transport);
                SetOff(transport.Pos, transport.Speed);
                break;
        }

        void SetOff(vector2d? pos, ulong speed)
        {
            // Zero marks a missing origin, for which CalculateArrivalTime does nothing.
            warning.FromPos = pos == null ? Vector2.Zero : PosHelper.ServerPosToClientV2(pos);
            (warning.MoveSpeed, warning.StartTime) = (PosHelper.ServerUnitToClientUnit((float)speed), ServerNow);
        }
    }

    private void Apply(MapAlarmDatas target, bool mayMerge)
    {
        foreach (var alarm in target.Datas)
        {
            // The try is inside the loop, so that one unreadable alarm costs only itself and the
            // target's other alarms still count.
            try
            {
                Apply((long)target.TargetEntityId, alarm, mayMerge);
            }
            catch (InvalidProtocolBufferException error)
            {
                Log.Warning($"An alarm about {target.TargetEntityId} cannot be read: {error.Message}");
            }
        }
    }

    private void Apply(long targetEntityId, MapAlarmData alarm, bool mayMerge)
    {
        // Parsing comes before any change, so an alarm that throws leaves the lists and the
        // numbering untouched.
        var (type, content) = (AlarmTypeToWarWarningType(alarm.AlarmType), ConvertBytesToContent(alarm));
        m_warWarningList.TryAdd(targetEntityId, []);
        var warnings = m_warWarningList[targetEntityId];
        // Both type and source must agree. An army known as a reinforcement that is now reported
        // as attacking gets a warning of its own, with a new number.
        var warning = mayMerge && GetFromId(content) is { } source
            ? warnings.Find(known => known.WarningType == type && known.SourceId == source)
            : null;
        if (warning == null)
        {
            warnings.Add(warning = new WarWarningData(m_nextIndex++, targetEntityId, type));
            // A new warning takes precedence over the one the player last chose.
            LastPlayerOpen = null;
        }

        UpdateWarWarningData(warning, alarm.AlarmType, content);
    }
}
