using SQLite;

namespace Server;

/// <summary>
/// The shared clock plus a stored offset. It never runs back, since all that is timed would stand still until the clock has caught up:
/// what the clock shows less than before is its lag, which is added until the clock has been put right.
/// </summary>
internal sealed class WorldTime
{
    private const long LongestPause = 60_000;

    /// <summary>What a clock that is put right may still lack: a time zone, and no more than a part of its leap.</summary>
    private const long LongestLack = 86_400_000, LackingPart = 10;

    private readonly TimeProvider _clock;
    private readonly SQLiteConnection _db;
    private long _offset;
    private long _lag;
    private long _latest;

    public WorldTime(TimeProvider clock, SQLiteConnection db)
    {
        var kingdom = db.Get<Kingdom>(Kingdom.Only);
        (_clock, _db, _offset, _lag, _latest) = (clock, db, kingdom.TimeOffset, kingdom.ClockLag, kingdom.LatestTime * 1000);
    }

    /// <summary>The second in which the server was started, or the computer has last woken up.</summary>
    public long AwakeSince { get; private set; }

    /// <summary>It is asked ten times a second, so after a long pause the computer must have slept.</summary>
    public long NowMilliseconds
    {
        get
        {
            var time = _clock.GetUtcNow().ToUnixTimeMilliseconds() + (_offset * 1000);
            var behind = Math.Max(0, _latest - time);

            // A clock that leaps to nearly where it had been has been put right. Hardly any pause ends so near.
            var leap = (_lag * 1000) - behind;
            if (leap > LongestPause && behind < Math.Max(LongestPause, Math.Min(LongestLack, leap / LackingPart)))
                _lag = behind / 1000;
            _lag = behind > 0 ? _lag : 0;
            time += _lag * 1000;

            // Less than a second is waited for.
            if (time < _latest)
                _lag += (_latest - time) / 1000;
            if (time - _latest > LongestPause)
                AwakeSince = time / 1000;
            return _latest = Math.Max(_latest, time);
        }
    }

    public void Skip(long seconds) => (_offset, _latest) = (_offset + seconds, _latest + (seconds * 1000));

    /// <summary>Written with whatever happens, so that nothing in the file is ever in the future.</summary>
    public void Store()
    {
        var now = NowMilliseconds / 1000;
        _db.Execute("update kingdom set TimeOffset = ?, ClockLag = ?, LatestTime = ?", _offset, _lag, now);
    }
}
