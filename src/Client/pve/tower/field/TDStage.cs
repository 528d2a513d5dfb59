/*
 * Turns the text rows of one stage into spawn data for the enemy camp. Find gathers the level,
 * layout and wave rows; the two iterators then split each entry at '*', turn its pool number into
 * an army through the level row, and its grid position into a world position. Both iterators are
 * lazy, so parsing and logging happen while the caller enumerates, and happen again on a second
 * enumeration.
 */
using System.Globalization;

namespace Client;

/// <summary>Reads the enemies of a stage from its rows. An entry that cannot be read is logged and does not stop the rest.</summary>
public sealed class TDStage
{
    /// <summary>
    /// The same number with two uses: a pool slot that holds no army, and a wave entry that is to
    /// be left out.
    /// </summary>
    private const int EmptySlot = -1, NoTick = -1;

    private readonly TdStageLevelDefine m_level;
    private readonly TdStageLayoutDefine m_layout;
    private readonly TdStageWaveDefine m_waves;

    internal TDStage(TdStageLevelDefine level, TdStageLayoutDefine layout, TdStageWaveDefine waves) =>
        (m_level, m_layout, m_waves) = (level, layout, waves);

    /// <summary>Null for a stage without all its rows.</summary>
    public static TDStage? Find(int level) => Data.Find<TdStageLevelDefine>(level) is { } row
        && Data.Find<TdStageLayoutDefine>(row.layoutId) is { } layout && Data.Find<TdStageWaveDefine>(row.waveId) is { } waves
            ? new TDStage(row, layout, waves)
            : null;

    /// <summary>What stands there from the beginning.</summary>
    public IEnumerable<CreateTDObjectData> CreateStageLevelLayout()
    {
        foreach (var entry in m_layout.enemySpawn)
        {
            // At least three fields are needed, and further ones are ignored: "3*5*2" gives pool
            // 3, column 5, row 2. A shorter entry is skipped without a log line.
            if (entry.Split('*') is not [var poolText, var x, var y, ..])
                continue;

            // A failed read logs and leaves pool at 0, so the entry goes on with the first slot of
            // the pool.
            if (!TryRead(poolText, out int pool))
                LogUnread(nameof(CreateStageLevelLayout), 1, entry);
            if (!TryGetArmy(pool, out var army))
            {
                Log.Error($"CreateStageLevelLayout 1 poolId {pool} not get");
                continue;
            }

            if (!TryPlace(x, y, out var place))
                LogUnread(nameof(CreateStageLevelLayout), 2, entry);
            yield return new CreateTDObjectData(army, place, isAlly: false);
        }
    }

    /// <summary>What comes later, in the order of the table.</summary>
    public IEnumerable<TickCmd> CreateStageLevelWave()
    {
        foreach (var entry in m_waves.enemySpawn)
        {
            if (entry.Split('*') is not [var tickText, var poolText, var y, ..])
                continue;

            if (!TryRead(tickText, out int tick))
                LogUnread(nameof(CreateStageLevelWave), 1, entry);
            // Only a tick that reads as -1 drops the entry. An unreadable one is 0 by now and
            // passes.
            if (tick == NoTick)
                continue;

            if (!TryRead(poolText, out int pool))
                LogUnread(nameof(CreateStageLevelWave), 2, entry);
            if (!TryGetArmy(pool, out var army))
            {
                Log.Error($"CreateStageLevelWave 3 poolId {pool} not get");
                continue;
            }

            // A wave entry has no column of its own, so the entry column goes in as text, because
            // TryPlace parses both. Its result is not looked at: an unreadable row puts the enemy
            // in the middle.
            TryPlace($"{TDUtils.LogicXMax}", y, out var place);
            yield return new TickCmd(tick, new CreateTDObjectData(army, place, isAlly: false));
        }
    }

    private static void LogUnread(string step, int part, string entry) =>
        Log.Error($"{step} {part} {entry} convert fail");

    private static bool TryRead<T>(string text, out T value) where T : struct, ISpanParsable<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out value);

    /// <summary>The middle of the field if either cannot be read.</summary>
    private static bool TryPlace(string x, string y, out Vector2 place)
    {
        // The single & runs both reads, so row is assigned on every path; with && the next line
        // would not compile.
        var isRead = TryRead(x, out float column) & TryRead(y, out float row);
        place = isRead ? TDBattleProxy.ConvertConfigPosToTDWorld(column, row) : Vector2.Zero;
        return isRead;
    }

    private bool TryGetArmy(int pool, out int army)
    {
        // The cast turns a negative pool into a huge number (-1 becomes 4294967295), so one
        // comparison rules out both ends. An index outside the list and a slot of -1 end alike, as
        // no army.
        army = (uint)pool < m_level.mosterIdPool.Count ? m_level.mosterIdPool[pool] : EmptySlot;
        return army != EmptySlot;
    }
}
